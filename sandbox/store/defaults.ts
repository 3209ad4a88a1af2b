/*
 * Builds whole records from the few fields a caller knows. The builders read the store but add
 * nothing to it, and they leave out the id. What a record refers to must be stored first: the
 * owner before the kitchen, the kitchen before the menu, the menu before the order. Times come
 * from the clock of the world, not from the system.
 */
import { randomUUID } from 'node:crypto';
import { fromWallTime, localDate, toTime } from '../base/times';
import { type World } from '../world';
import { type Customer, type Kitchen, type Manager, type Menu, type Order, type OrderLine } from './records';

/** What a new record holds where nobody says otherwise: for sign-ups, the seed and the control door. */

export function newCustomer({ store }: World, given: Partial<Customer>): Omit<Customer, 'id'> {
  // The place comes first and `given` last, so the caller wins over every default. A field given
  // as undefined wins as well; leave out what is unknown. The lists are created on each call, so
  // customers do not share them.
  return {
    ...store.settings.place,
    key: randomUUID(),
    email: '',
    password: '',
    serialNumber: '',
    firstName: '',
    lastName: '',
    thumbUrl: '',
    localization: 'en',
    timezone: '',
    timezoneOffset: null,
    region: store.settings.place.state,
    isSocialAccount: false,
    socialId: '',
    source: 'default',
    isEmailVerified: false,
    isPhoneVerified: false,
    phone: '',
    governmentIdPhotos: null,
    selfie: null,
    isGovernmentIdVerified: null,
    isDoNotDisturbModeActive: false,
    doNotDisturbFrom: '',
    doNotDisturbTo: '',
    notifyOnFirstActiveDeal: false,
    paymentEmails: '[]',
    isActive: true,
    badge: 0,
    followedKitchens: [],
    followedCategories: [],
    wishList: [],
    savedMenus: [],
    hiddenMenus: [],
    blockedKitchens: [],
    ...given,
  };
}

export function newKitchen(
  { store, clock }: World,
  given: Partial<Kitchen> & { customerId: number },
): Omit<Kitchen, 'id'> {
  // Name, contact details and time zone are copied from the owner once; later changes of the
  // account do not reach the kitchen.
  const owner = store.customers.need(given.customerId);
  const now = clock.time();
  // A new kitchen is unverified and so waits on the control page. `locationId` is ten times the
  // following id plus one: a `lastId` of 4 gives 51.
  return {
    ...store.settings.place,
    key: randomUUID(),
    businessName: `${owner.firstName}'s Home Kitchen`,
    businessDescription: '',
    businessEmail: owner.email,
    businessPhone: owner.phone,
    landLinePhone: '',
    firstName: owner.firstName,
    lastName: owner.lastName,
    address1: '',
    address2: '',
    region: store.settings.place.state,
    timezone: owner.timezone,
    timezoneOffset: null,
    localization: 'en',
    businessCurrency: 'USD',
    deliveryFee: 0,
    cashOnDeliveryActive: true,
    pickupActive: true,
    deliveryActive: true,
    deliveryHandler: 'self',
    deliveryRadius: 0,
    seatingCapacity: 20,
    gender: 'any',
    workingHours: '[]',
    businessRules: '[]',
    dineInPhotos: '[]',
    profileCover: '',
    profileThumb: null,
    webAddress: '',
    isActive: true,
    isVerified: false,
    isDeleted: false,
    closedForOrders: false,
    googleRating: 0,
    yelpRating: 0,
    googlePlaceId: null,
    yelpId: null,
    categories: [],
    locationId: store.kitchens.lastId * 10 + 11,
    locationKey: randomUUID(),
    furtherLocations: [],
    dateAdded: now,
    dateUpdated: now,
    ...given,
  };
}

/**
 * Takes a stored kitchen, because its id is needed here.
 */
export function newManager({ clock }: World, kitchen: Kitchen): Omit<Manager, 'id'> {
  const now = clock.time();
  return { customerId: kitchen.customerId, activeBusinessId: kitchen.id, dateAdded: now, dateUpdated: now };
}

/**
 * Both ends count, hence the + 1: `hours(22, 23)` lists 22 and 23. An end before the start gives
 * an empty list.
 */
const hours = (from: number, to: number) =>
  JSON.stringify(
    Array.from({ length: to - from + 1 }, (_, index) => {
      const hour = from + index;
      const twoDigits = (value: number) => String(value).padStart(2, '0');
      // Hours 0 and 12 both leave 0 and become 12: 0 is '12 AM', 12 is '12 PM', 13 is '01 PM'.
      return { time: twoDigits(hour), formattedTime: `${twoDigits(hour % 12 || 12)} ${hour < 12 ? 'AM' : 'PM'}` };
    }),
  );

/** A dish that is on offer today from one hour to the other, local time, and every day after. */
export function newMenu(
  world: World,
  given: Partial<Menu> & { businessId: number },
  from = '01:00',
  to = '23:59',
): Omit<Menu, 'id'> {
  const kitchen = world.store.kitchens.need(given.businessId);
  const postedOffset = world.offsetOf(kitchen);
  // The day is the kitchen's, which near midnight can differ from the UTC day. The offset is
  // stored with it, so the times can be read later as they were meant.
  const postedOn = localDate(world.clock.now(), postedOffset);
  // `clock` is a text such as '01:00' here, not the clock of the world. It needs two-digit hours,
  // as it is pasted into a date.
  const at = (clock: string) => toTime(fromWallTime(`${postedOn}T${clock}:00.000`, postedOffset));
  const hourList = hours(Number(from.slice(0, 2)), Number(to.slice(0, 2)));
  // The discounted price follows a given price, so a dish for 15 does not sell for the default 10.
  // Pass `from` and `to` to move the times: a `startDate` in `given` leaves slots and hour lists
  // as they are.
  return {
    key: randomUUID(),
    title: 'Dish',
    description: '',
    price: 10,
    discountedPrice: given.price ?? 10,
    discountValue: 0,
    startDate: at(from),
    endDate: at(to),
    deliveryEndTime: '',
    slots: [{ id: 1, dineInStart: at(from), dineInEnd: at(to) }],
    deliveryHours: hourList,
    availabilityHours: hourList,
    orderBeforeTime: 'ALL_DAY',
    deliveryStartsAfter: 'ALL_DAY',
    isShipable: true,
    isDeliverable: true,
    isHostable: true,
    isRemoteLocation: false,
    isActive: true,
    isDeleted: false,
    remoteAddress: '',
    isRepeatable: true,
    repeatSchedule: 'daily',
    cancelRepeatAfterDays: 36_500,
    offerType: 'instant',
    latitude: kitchen.latitude,
    longitude: kitchen.longitude,
    categories: kitchen.categories.slice(0, 1),
    categoryId: kitchen.categories[0] ?? '',
    metaData: '{"variations":[]}',
    offerStyle: '',
    gender: 'any',
    minSeatsAllowed: 1,
    cookingTime: '',
    shippingPrice: 0,
    shippingDuration: '',
    servingCapacity: 0,
    tags: '',
    tagsSoundX: '',
    titleSoundX: '',
    carried: {},
    photos: [],
    postedOn,
    postedOffset,
    offOn: null,
    views: [],
    dateAdded: world.clock.time(),
    ...given,
  };
}

/**
 * Copies title and price, so later edits of the menu leave the order alone. The price is for one
 * piece, not for `qty`.
 */
export const orderLine = (menu: Menu, qty: number, metaData = menu.metaData): OrderLine => ({
  offerId: menu.id,
  offerTitle: menu.title,
  qty,
  price: menu.discountedPrice,
  metaData,
  orderBeforeTime: menu.orderBeforeTime,
  deliveryStartsAfter: menu.deliveryStartsAfter,
  cookingDuration: menu.cookingTime,
  SO: [{ imageUrl: menu.photos[0]?.mediaUrl ?? '', deliveryStartsAfter: menu.deliveryStartsAfter }],
});

/** An order of one piece for the next full hour but one. */
export function newOrder(
  world: World,
  given: Partial<Order> & { customerId: number; offerId: number },
): Omit<Order, 'id'> {
  const menu = world.store.menus.need(given.offerId);
  const kitchen = world.store.kitchens.need(menu.businessId);
  const now = world.clock.now();
  // Cuts to the full hour and adds two: 14:20 gives 16:00, and so does 14:00. The guest thus has
  // more than one hour and at most two.
  const start = now - (now % 3_600_000) + 2 * 3_600_000;
  const kind = given.orderActionType ?? 'pickup';
  // Uses || because 0 marks the field that does not apply: a delivery quantity of 0 with 3 seats
  // gives 3. With neither, it is 1.
  const quantity = given.deliveryQuantity || given.reservedSeats || 1;
  // The total is price times quantity, so 3 pieces at 10 make 30. Fields in `given` replace
  // results without recalculating the others: a given total changes no line.
  return {
    businessId: kitchen.id,
    servingDay: localDate(start, world.offsetOf(kitchen)),
    orderActionType: kind,
    status: kind === 'delivery' ? 'delivery' : 'reserved',
    shipStatus: 'pending',
    dateAdded: world.clock.time(),
    dineInStart: toTime(start),
    dineInEnd: toTime(start + 3_600_000),
    deliveryHour: kind === 'delivery' ? toTime(start) : '',
    reservedSeats: kind === 'delivery' ? 0 : quantity,
    deliveryQuantity: kind === 'delivery' ? quantity : 0,
    paymentMethod: 'cash',
    cardId: null,
    orderTotal: menu.discountedPrice * quantity,
    orderServiceCharges: 0,
    deliveryFee: 0,
    businessCurrency: kitchen.businessCurrency,
    description: '',
    actionDescription: '',
    address: null,
    addressId: null,
    customerAction: null,
    businessAction: null,
    lines: [orderLine(menu, quantity)],
    history: [{ shipStatus: 'pending', comments: '', dateAdded: world.clock.time() }],
    isSettled: false,
    ...given,
  };
}
