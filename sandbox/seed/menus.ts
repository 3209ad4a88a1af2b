/*
 * Turns the kitchen list into kitchen, manager and menu records and puts them in the world's
 * stores. A kitchen is built in layers, from defaults through seed values to its entry in special,
 * and is stored before its dishes. Dates are given in relative as offsets such as -3d, not as
 * fixed days.
 */
import { move } from '../maps/cities';
import { newKitchen, newMenu } from '../store/defaults';
import { type Kitchen, type Menu } from '../store/records';
import { type World } from '../world';
import { type SeedDish, type SeedKitchen, kitchens } from './kitchens';
import { keyOf } from './people';

/** What makes each kitchen worth trying. */
const special: Record<number, Partial<Kitchen>> = {
  101: { deliveryFee: 250, cashOnDeliveryActive: true },
  102: { googlePlaceId: 'place-102', googleRating: 4.6, yelpId: 'home-102', yelpRating: 4.5 },
  103: { deliveryActive: false, cashOnDeliveryActive: true, googlePlaceId: 'place-103', googleRating: 4.8 },
  104: { pickupActive: false, deliveryFee: 300 },
  105: { businessRules: JSON.stringify([{ id: 0, value: true }]), deliveryFee: 200 },
  106: { businessCurrency: 'JPY', deliveryFee: 300 },
  107: { closedForOrders: true },
  110: { profileCover: '', deliveryFee: 150 },
  112: { deliveryHandler: 'kitchnest' },
};

const photo = (mediaUrl: string) => ({ mediaType: 'image', mediaUrl, mimeType: 'image/webp' });
/**
 * Call it only for a dish with a picture, as an empty name would still give a path,
 * ~/cdn/seed/.webp.
 */
const dishPhoto = (dish: SeedDish) => photo(`~/cdn/seed/${dish.picture}.webp`);

/**
 * Covers days 0 to 6 with the same hours that menuRecord gives an all-day dish, so change both
 * together.
 */
const everyDay = JSON.stringify({
  is_open_now: true,
  open: Array.from({ length: 7 }, (_, day) => ({ day, start: '0100', end: '2359', is_overnight: false })),
});

/**
 * Later spreads win, so special can replace a value set above it: kitchen 110 loses its cover and
 * kitchen 101 accepts cash. Kitchens without an entry, such as 108, spread undefined, which adds
 * nothing.
 */
function kitchenRecord(world: World, kitchen: SeedKitchen): Kitchen {
  const { id, owner, name, description, address1, away, categories, dishes } = kitchen;
  const cover = `~/cdn/seed/kitchens/${owner.face}.webp`;
  const withPhotos = dishes.filter(({ picture }) => picture);
  return {
    ...newKitchen(world, { customerId: owner.id }),
    ...move(world.store.settings.place, ...away),
    id,
    key: keyOf(id),
    businessName: name,
    businessDescription: description,
    address1,
    cashOnDeliveryActive: false,
    deliveryRadius: 8000,
    workingHours: everyDay,
    profileCover: cover,
    profileThumb: `~/cdn/people/${owner.face}.svg`,
    dineInPhotos: withPhotos.length ? JSON.stringify([photo(cover), ...withPhotos.slice(0, 3).map(dishPhoto)]) : '[]',
    isVerified: true,
    categories,
    locationId: id * 10 + 1,
    locationKey: keyOf(id * 10 + 1),
    ...special[id],
    relative: { dateAdded: `-${id}d 10:00`, dateUpdated: '-8d 10:00' },
  };
}

function menuRecord(world: World, businessId: number, dish: SeedDish): Menu {
  const { id, title, description, price, categories, tags, cookingTime } = dish;
  const [from, to] = dish.evening ? ['17:00', '21:00'] : ['01:00', '23:59'];
  // The later a dish stands in its kitchen's list, the earlier it was posted.
  const posted = dish.past ? `-${5 + (id % 4)}d` : '-3d';
  // Stays between 10 and 59, and falls by one from each dish to the next: 201 gives 58, 202 gives
  // 57.
  const minute = String(59 - (id % 50)).padStart(2, '0');
  return {
    ...newMenu(world, { businessId, price }, from, to),
    id,
    key: keyOf(id),
    title,
    description,
    categories,
    categoryId: categories[0]!,
    tags,
    cookingTime,
    servingCapacity: 20,
    isRepeatable: !dish.past,
    repeatSchedule: dish.past ? 'off' : 'daily',
    photos: dish.picture ? [{ id, ...dishPhoto(dish) }] : [],
    relative: {
      postedOn: posted,
      startDate: `${posted} ${from}`,
      endDate: `${posted} ${to}`,
      'slots.0.dineInStart': `${posted} ${from}`,
      'slots.0.dineInEnd': `${posted} ${to}`,
      dateAdded: `${posted} 09:${minute}`,
      // Taken off until its host puts it back.
      ...(id === 220 && { offOn: 'today' }),
    },
  };
}

/**
 * The market stall is assigned to the record that need returns, with no second put. Its spread of
 * move comes after place so that the shifted position, 2.1 km north, replaces the original one.
 */
export function seedKitchens(world: World): void {
  const { store, clock } = world;
  for (const kitchen of kitchens) {
    store.kitchens.put(kitchenRecord(world, kitchen));
    store.managers.add({
      customerId: kitchen.owner.id,
      activeBusinessId: kitchen.id,
      dateAdded: clock.time(),
      dateUpdated: clock.time(),
    });
    for (const dish of kitchen.dishes) store.menus.put(menuRecord(world, kitchen.id, dish));
  }
  const { countryISO, ...place } = store.settings.place;
  store.kitchens.need(112).furtherLocations = [
    {
      ...place,
      ...move(place, 2.1, 0),
      locationId: 1122,
      locationKey: keyOf(1122),
      locationName: 'Daniel at the Market',
      address1: '2105 N Killingsworth Street',
      address2: 'Stall 7',
    },
  ];
}
