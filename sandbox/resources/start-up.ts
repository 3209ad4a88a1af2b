/*
 * Registers read-only routes over the world's store: place, currencies, categories and the app
 * data of the calling customer. Every handler reads the store when the request comes, so a changed
 * setting shows in the next answer.
 */
import { ok } from '../http/replies';
import { customerOf } from '../http/requests';
import { type Resource } from '../server';
import { alertsCount, lastCompleteOrder } from '../town/derived';

/** What the app reads at its start. */
export const startUp: Resource = (app, world) => {
  const { store } = world;

  app.get('/api/geolocation', () => {
    const { latitude, longitude, countryISO, country } = store.settings.place;
    return ok({ latitude, longitude, country_code: countryISO, country_name: country });
  });

  // Both paths give the same full table, so a client may use either.
  for (const path of ['/api/currencies', '/api/currencies/get-all']) {
    app.get(path, () => ok(store.currencies.all()));
  }

  app.get('/api/categories', () => ok(store.categories.all()));

  app.get('/api/public/customers/app-data', (request) => {
    const customer = customerOf(request);
    const { appSettings, stripeKey } = store.settings;
    // The store keeps appSettings as an object, the app gets a list: { SUPPORT_PHONE: '123' }
    // becomes [{ key: 'SUPPORT_PHONE', value: '123' }].
    return ok({
      appSettings: Object.entries(appSettings).map(([key, value]) => ({ key, value })),
      stripeKey,
      alertsCount: alertsCount(world, customer),
      isEmailVerified: customer.isEmailVerified,
      isPhoneVerified: customer.isPhoneVerified,
      isActive: customer.isActive,
      isGovernmentIdVerified: customer.isGovernmentIdVerified,
      lastCompleteOrder: lastCompleteOrder(world, customer),
    });
  });
};
