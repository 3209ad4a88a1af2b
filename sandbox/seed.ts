/*
 * Gives a store its settings and, unless the seed is 'empty', two accounts, a kitchen with its
 * manager and one menu. The settings are written in both cases. The records refer to each other by
 * fixed ids: customer 1002 owns kitchen 101, which offers menu 201, so these numbers have to
 * change together.
 */
import { newCustomer, newKitchen, newMenu } from './defaults';
import { type Place } from './records';
import { hashPassword } from './secrets';
import { type World } from './world';

export interface SeedOptions {
  seed: 'full' | 'empty';
  place?: Partial<Place>;
}

const PORTLAND: Place = {
  latitude: 45.5231,
  longitude: -122.6765,
  city: 'Portland',
  state: 'Oregon',
  country: 'United States',
  countryISO: 'US',
  zipCode: '97205',
};

/** Fills an empty store. */
export function seed(world: World, options: SeedOptions): void {
  const { store } = world;
  // The place is merged field by field: given only { countryISO: 'AE' }, the city stays Portland.
  // Values in appSettings are all text, even numbers and the JSON of UPDATED_VERSIONS.
  store.settings = {
    place: { ...PORTLAND, ...options.place },
    feedRadius: 0,
    appSettings: {
      ORDER_SERVICE_CHARGES_IN_CENTS: '125',
      MIN_REQUEST_PAYOUT_USD: '25',
      EXPIRE_SERVICE_IN_DAYS: '7',
      UPDATED_VERSIONS: '{"android":"0.0.1","ios":"0.0.1"}',
      SUPPORT_PHONE: '',
    },
    stripeKey: 'pk_sandbox',
    webSmsCode: '000000',
    pendingSnapshots: false,
    feePerCent: 10,
  };
  if (options.seed === 'empty') return;

  // Hashed once, and both accounts share the result.
  const password = hashPassword(world.options.seedPassword ?? 'home-cooked');
  const verified = { password, isEmailVerified: true, isPhoneVerified: true };
  // The id comes after the spread, so 1001 wins over any id that newCustomer sets.
  store.customers.put({
    ...newCustomer(world, { ...verified, email: 'customer@example.com', firstName: 'Mia', lastName: 'Customer' }),
    id: 1001,
  });
  store.customers.put({
    ...newCustomer(world, { ...verified, email: 'host@example.com', firstName: 'Omar', lastName: 'Host' }),
    id: 1002,
  });
  store.kitchens.put({ ...newKitchen(world, { customerId: 1002, isVerified: true }), id: 101 });
  store.managers.add({
    customerId: 1002,
    activeBusinessId: 101,
    dateAdded: world.clock.time(),
    dateUpdated: world.clock.time(),
  });
  store.menus.put({ ...newMenu(world, { businessId: 101, title: 'Chicken Shawarma Plate', price: 12.5 }), id: 201 });
}
