/*
 * Serves a host's session record and the creation, editing, switching and removal of kitchens.
 * Creation works from a customer session and also makes the account a manager if it is not one
 * yet; the other routes need a host session and reach a kitchen through ownKitchen, which ties it
 * to that host. The manager record holds the id of the active kitchen, which creation, switching
 * and removal keep up to date and the status reply reads.
 */
import { amount, flag, json, nullable, number, recordList, text, utcOffset } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, hostOf, idOf } from '../http/requests';
import { type Resource } from '../server';
import { newKitchen, newManager } from '../store/defaults';
import { type Customer } from '../store/records';
import { findByEmail, kitchensOf } from '../town/accounts';
import { lastOfferCompletedId, waitingOrders } from '../town/derived';
import { categoriesOf, kitchenForHost, managerOf, ownKitchen } from '../town/kitchens';
import { type World } from '../world';

/** What a host may change later, too. */
const editable = {
  businessName: text,
  businessDescription: text,
  businessCurrency: text,
  address1: text,
  address2: text,
  city: text,
  state: text,
  zipCode: text,
  latitude: number,
  longitude: number,
  pickupActive: flag,
  deliveryActive: flag,
  deliveryHandler: text,
  deliveryFee: amount,
  deliveryRadius: amount,
  cashOnDeliveryActive: flag,
  seatingCapacity: amount,
  gender: text,
  workingHours: nullable(json),
  businessRules: recordList,
  dineInPhotos: recordList,
  profileCover: text,
};

/** The host's session and the kitchens of an account. */
export const hostKitchens: Resource = (app, world) => {
  const { store, clock } = world;

  // The ids that get stored come from the category records themselves and not from the request.
  const existing = (categories: number[]) => categories.map((id) => store.categories.need(id).id);

  app.get('/api/businesses/check-status', (request) => {
    const host = hostOf(request);
    return ok({
      BUSINESS_ACTIVATE_AFTERS_USERS: 5,
      lastOfferCompletedId: lastOfferCompletedId(world, host),
      info: {
        manager: managerRecord(world, host),
        businesses: kitchensOf(world, host).map((kitchen) => ({
          business: kitchenForHost(world, kitchen),
          categories: categoriesOf(world, kitchen).map((category) => ({ ...category, description: category.title })),
          ...waitingOrders(world, kitchen),
        })),
      },
    });
  });

  app.post('/api/business/managers/update-active-business', (request) => {
    const host = hostOf(request);
    const kitchen = ownKitchen(world, host, bodyOf(request).id('businessId'));
    // Ownership is settled first, so a kitchen of another host is reported as not found and never
    // as inactive.
    if (!kitchen.isActive) refuse('kitchen_inactive');
    Object.assign(managerOf(world, host), { activeBusinessId: kitchen.id, dateUpdated: clock.time() });
    return ok();
  });

  // The kitchen belongs to whoever is logged in; the accounts named in the body do not count.
  for (const path of ['/api/business/temp/update', '/api/businesses']) {
    // Both paths share one handler, so a first kitchen and a further one follow the same rules.
    app.post(path, (request) => {
      const customer = customerOf(request);
      const body = bodyOf(request);
      const holder = findByEmail(world, body.text('managerEmail', ''));
      // The address may be unused or the sender's own; only one held by a different account is
      // refused.
      if (holder && holder !== customer) refuse('email_exists');
      if (!customer.email) refuse('not_registered');
      const categories = existing(body.ids('categories', []));
      // Values are trimmed before the test, so a name of blanks counts as missing, and a field
      // left out becomes an empty string with the same result.
      const required = ['businessName', 'city', 'state', 'address1'].map((name) => body.text(name, '').trim());
      if (required.includes('') || !categories.length) refuse('missing_fields');

      // Fields listed here beside the editable ones can be given only at creation, since the later
      // update reads editable alone. The three taken out first are stored under another name or in
      // another form.
      const { phone, countryIso, googlePlaceId, ...told } = body.present({
        ...editable,
        profileThumb: nullable(text),
        firstName: text,
        lastName: text,
        businessEmail: text,
        phone: text,
        landLinePhone: text,
        googleRating: amount,
        googlePlaceId: text,
        webAddress: text,
        timezoneOffset: nullable(utcOffset),
        timezone: text,
        region: text,
        country: text,
        countryIso: text,
        localization: text,
      });
      // A country code left empty falls back to the customer's own. A place id that is missing,
      // empty or '-1' is stored as null.
      const kitchen = store.kitchens.add(
        newKitchen(world, {
          ...told,
          customerId: customer.id,
          businessPhone: phone ?? '',
          countryISO: countryIso || customer.countryISO,
          googlePlaceId: googlePlaceId && googlePlaceId !== '-1' ? googlePlaceId : null,
          categories,
        }),
      );
      const manager = store.managers.all().find(({ customerId }) => customerId === customer.id);
      // An existing manager keeps the active kitchen as long as its id is found in the store;
      // otherwise the new kitchen takes that place.
      if (!manager) store.managers.add(newManager(world, kitchen));
      else if (!store.kitchens.get(manager.activeBusinessId)) manager.activeBusinessId = kitchen.id;
      return ok({ id: kitchen.id, result: { id: kitchen.id } });
    });
  }

  app.put('/api/businesses/:id', (request) => {
    const kitchen = ownKitchen(world, hostOf(request), idOf(request));
    const body = bodyOf(request);
    // Only fields named in editable get through, so a sent isVerified has no effect on the
    // kitchen.
    const changes = body.present(editable);
    // A name that was not sent is undefined here and passes; only one sent blank is refused.
    if (changes.businessName?.trim() === '') refuse('missing_fields');
    // Categories are replaced only when the flag is set; a list sent without it is ignored.
    const categories = body.flag('isCategoryUpdated', false) ? existing(body.ids('categories')) : kitchen.categories;
    Object.assign(kitchen, changes, { categories, dateUpdated: clock.time() });
    return ok({ id: kitchen.id });
  });

  app.post('/api/business/managers/remove', (request) => {
    const host = hostOf(request);
    const kitchen = ownKitchen(world, host, bodyOf(request).id('businessId'));
    // The record stays in the store and is only marked. The mark must come before the search for a
    // successor below, or the removed kitchen could be picked again.
    kitchen.isDeleted = true;
    const manager = managerOf(world, host);
    // Removing a kitchen that is not active leaves the choice alone. With no kitchen left the id
    // becomes 0.
    if (manager.activeBusinessId === kitchen.id) manager.activeBusinessId = kitchensOf(world, host)[0]?.id ?? 0;
    return ok();
  });
};

function managerRecord(world: World, host: Customer) {
  // Taking relative and customerId out here keeps them from the reply.
  const { relative, customerId, ...manager } = managerOf(world, host);
  // The lookup may find nothing, for instance when no kitchen is left, so the address fields below
  // fall back to empty strings and locationId to 0.
  const kitchen = world.store.kitchens.get(manager.activeBusinessId);
  return {
    ...manager,
    locationId: kitchen?.locationId ?? 0,
    email: host.email,
    firstName: host.firstName,
    lastName: host.lastName,
    phone: host.phone,
    thumb: host.thumbUrl,
    address1: kitchen?.address1 ?? '',
    address2: kitchen?.address2 ?? '',
    city: kitchen?.city ?? '',
    state: kitchen?.state ?? '',
    zipCode: kitchen?.zipCode ?? '',
    isRoot: true,
    isSocialAccount: host.isSocialAccount,
    socialId: '',
    isLoggedOut: false,
    stripeCustomerId: '',
    billingActivationNotifiedAt: null,
  };
}
