/*
 * Fills the store in layers: settings, then categories and currencies, then the people, kitchens,
 * orders and the rest that refer to them. With `empty` it stops after the second layer.
 */
import { randomUUID } from 'node:crypto';
import { type Place } from '../store/records';
import { type World } from '../world';
import { seedBelongings } from './belongings';
import { seedDocuments } from './documents';
import { seedKitchens } from './menus';
import { seedOrders } from './orders';
import { seedPeople } from './people';
import { seedReviews } from './reviews';
import { categories, currencies } from './tables';

export interface SeedOptions {
  seed: 'full' | 'empty';
  /**
   * Replaces the default place field by field; what is left out keeps its Portland value.
   */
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
  store.settings = {
    worldId: randomUUID(),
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
  // Rows are copied, so the store never holds the shared constants themselves, which a later seed
  // reads again.
  for (const category of categories) store.categories.put({ ...category });
  for (const currency of currencies) store.currencies.add({ ...currency });
  if (options.seed === 'empty') return;

  // The order matters: reviews, for one, look up customers and kitchens that must already exist.
  seedPeople(world);
  seedKitchens(world);
  seedBelongings(world);
  seedOrders(world);
  seedReviews(world);
  seedDocuments(world);
}
