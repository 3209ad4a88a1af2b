import { ok } from '../replies';
import { customerOf } from '../requests';
import { type Resource } from '../server';

const COMPLETE = ['checked_in', 'delivered', 'completed', 'auto_complete_after_no_check_in'];

/** What the app reads at its start. */
export const startUp: Resource = (app, { store }) => {
  app.get('/api/geolocation', () => {
    const { latitude, longitude, countryISO, country } = store.settings.place;
    return ok({ latitude, longitude, country_code: countryISO, country_name: country });
  });

  for (const path of ['/api/currencies', '/api/currencies/get-all']) {
    app.get(path, () => ok(store.currencies.all()));
  }

  app.get('/api/categories', () => ok(store.categories.all()));

  app.get('/api/public/customers/app-data', (request) => {
    const customer = customerOf(request);
    const { appSettings, stripeKey } = store.settings;
    const completed = store.orders
      .all()
      .filter(({ customerId, status }) => customerId === customer.id && COMPLETE.includes(status));
    return ok({
      appSettings: Object.entries(appSettings).map(([key, value]) => ({ key, value })),
      stripeKey,
      alertsCount: store.alerts.all().filter(({ customerId, isSeen }) => customerId === customer.id && !isSeen).length,
      isEmailVerified: customer.isEmailVerified,
      isPhoneVerified: customer.isPhoneVerified,
      isActive: customer.isActive,
      isGovernmentIdVerified: customer.isGovernmentIdVerified,
      lastCompleteOrder: completed.at(-1)?.id ?? null,
    });
  });
};
