/*
 * Finds menus for a host or a customer and builds the two answers that describe one. Both answers
 * rest on a serving, which is the menu's hours placed on one day; the functions of servings work
 * it out from the clock and the offset of the menu's kitchen. Seats, counters and the customer's
 * own order are then looked up for the day of that serving, so figures of different days do not
 * mix. Nothing here changes a record.
 */
import { type Time, toMs, wallTime } from '../base/times';
import { refuse } from '../http/replies';
import { type Customer, type Menu } from '../store/records';
import { type World } from '../world';
import { isListed, kitchenRating, menuCounts, seatsTaken } from './derived';
import { customerFee, locationsOf, ownKitchen } from './kitchens';
import { availability, lastServing, todaysServing } from './servings';

/** A menu of one of this host's kitchens, or the refusal "not_found". */
export function ownMenu(world: World, host: Customer, id: number): Menu {
  const menu = world.store.menus.get(id);
  if (!menu || menu.isDeleted) return refuse('not_found');
  // Called for its refusal alone: a menu whose kitchen is deleted or belongs to another account is
  // not handed out.
  ownKitchen(world, host, menu.businessId);
  return menu;
}

/** Minutes east of UTC where the menu is cooked. */
export const offsetOfMenu = (world: World, menu: Menu, asker: Customer): number =>
  world.offsetOf(world.store.kitchens.need(menu.businessId), asker);

/**
 * State and serving come from the same clock reading. menuForCustomer calls this by default,
 * unless its caller passes a result it already has.
 */
export const availabilityFor = (world: World, menu: Menu, asker: Customer) =>
  availability(menu, world.clock.now(), offsetOfMenu(world, menu, asker));

/** The menus that a customer's lists may show. */
export const listedMenus = (world: World, asker: Customer): Menu[] =>
  world.store.menus.all().filter((menu) => isListed(world, menu, asker));

/** The menu as its host reads it. */
export function menuForHost(world: World, menu: Menu, host: Customer) {
  // The names before the rest do not go out under their own name: photos are reduced to imageUrl,
  // views to counts, and carried is spread separately. Any other field of the record reaches the
  // host through stored.
  const { relative, isDeleted, carried, photos, postedOn, postedOffset, offOn, endedAt, views, dateAdded, ...stored } =
    menu;
  const now = world.clock.now();
  const offset = offsetOfMenu(world, menu, host);
  const today = todaysServing(menu, now, offset);
  // Without a serving today the last one supplies initDate and terminateDate, while startDate and
  // endDate keep their stored values.
  const { startDate, endDate } = today ?? lastServing(menu, now, offset);
  const link = `~/share/offers/${menu.key}`;
  // Later spreads win: stored fields over carried ones of the same name, then today's hours over
  // the stored ones. Without a serving today, menuCounts gets no day and counts over all time.
  return {
    ...carried,
    ...stored,
    ...(today && { startDate, endDate, deliveryEndTime: today.deliveryEndTime }),
    slots: JSON.stringify((today ?? menu).slots),
    imageUrl: photos[0]?.mediaUrl ?? null,
    shortUrl: link,
    shareUrl: link,
    initDate: startDate,
    terminateDate: endDate,
    ...menuCounts(world, menu, today?.day),
  };
}

/** What the customer's own orders and lists say about the menu. */
function relationTo({ store }: World, menu: Menu, day: string, asker: Customer): string {
  // Only orders for the day of this serving count, so yesterday's order does not mark today's
  // menu. If the customer has several for that day, the last in the list gives the word.
  const order = store.orders
    .all()
    .filter(({ offerId, customerId }) => offerId === menu.id && customerId === asker.id)
    .filter(({ servingDay }) => servingDay === day)
    .at(-1);
  // The menu page reads the word of a waiting delivery as "already delivered".
  if (order) return order.status === 'delivery' ? 'reserved' : order.status;
  // Reached only without an order for the day, so any order, even a cancelled one, outranks the
  // saved mark.
  return asker.savedMenus.includes(menu.id) ? 'saved' : '';
}

/** The menu as customers read it. */
export function menuForCustomer(
  world: World,
  menu: Menu,
  asker: Customer,
  { isAvailableNow, serving } = availabilityFor(world, menu, asker),
  offers: object[] = [],
) {
  const kitchen = world.store.kitchens.need(menu.businessId);
  const { locationId, locationName, locationKey } = locationsOf(kitchen)[0];
  const { startDate, endDate } = serving;
  // Counted for the serving in hand, not for the menu's stored dates. The list runs parallel to
  // serving.slots, so the index below is enough to join them.
  const taken = seatsTaken(world, menu, serving);
  // Customers get the id, the hours and the seats taken of each slot; the other slot fields stay
  // behind.
  const slots = serving.slots.map(({ id, dineInStart, dineInEnd }, index) => {
    return { id, dineInStart, dineInEnd, reservedSeats: taken[index] };
  });
  const images = menu.photos.map(({ mediaType, mediaUrl, mimeType }) => ({ mediaType, mediaUrl, mimeType }));
  const gwRating = kitchenRating(world, kitchen);
  const link = `~/share/offers/${menu.key}`;
  // Puts a moment into the kitchen's local time. It is used for nextAvailableOn alone; startDate
  // and endDate go out as the serving has them.
  const local = (time: Time) => wallTime(toMs(time), world.offsetOf(kitchen, asker));
  // Several values are sent under two names, such as the coordinates, the link and the rating, so
  // a change has to reach both. Slots and images travel as JSON text, and without photos images is
  // an empty text, not an empty list. Pickup needs the consent of menu and kitchen together; for
  // delivery the menu's isDeliverable and the kitchen's deliveryActive are sent side by side. The
  // chat partner is the account that owns the kitchen, and dineInStart falls back to the start of
  // the serving when it has no slots.
  return {
    id: menu.id,
    offerTitle: menu.title,
    offerDescription: menu.description,
    offerImageUrl: images[0]?.mediaUrl ?? '',
    images: images.length ? JSON.stringify({ data: images }) : '',
    offerPrice: menu.price,
    discountedPrice: menu.discountedPrice,
    offerLatitude: menu.latitude,
    offerLongitude: menu.longitude,
    latitude: menu.latitude,
    longitude: menu.longitude,
    startDate,
    endDate,
    dineInStart: slots[0]?.dineInStart ?? startDate,
    slots: JSON.stringify(slots),
    isAvailableNow,
    nextAvailableOn: isAvailableNow === 1 ? local(startDate) : null,
    isShipable: menu.isShipable && kitchen.pickupActive,
    isDeliverable: menu.isDeliverable,
    isHostable: true,
    deliveryHours: menu.deliveryHours,
    availabilityHours: menu.availabilityHours,
    orderBeforeTime: menu.orderBeforeTime,
    deliveryStartsAfter: menu.deliveryStartsAfter,
    isRemoteLocation: menu.isRemoteLocation,
    remoteAddress: menu.remoteAddress,
    shippingPrice: menu.shippingPrice,
    shippingDuration: menu.shippingDuration,
    minSeatsAllowed: menu.minSeatsAllowed,
    cookingTime: menu.cookingTime,
    metaData: menu.metaData,
    offerType: menu.offerType,
    gender: menu.gender,
    offerStyle: menu.offerStyle,
    seatingCapacity: kitchen.seatingCapacity,
    reservedSeats: taken.reduce((sum, seats) => sum + seats, 0),
    offerStatus: relationTo(world, menu, serving.day, asker),
    isWishList: asker.wishList.includes(menu.id),
    isSubscribed: asker.followedKitchens.includes(kitchen.id),
    businessId: kitchen.id,
    businessKey: kitchen.key,
    businessName: kitchen.businessName,
    businessDescription: kitchen.businessDescription,
    businessPhone: kitchen.businessPhone,
    businessCurrency: kitchen.businessCurrency,
    profileThumb: kitchen.profileThumb,
    profileCover: kitchen.profileCover,
    locationId,
    locationName,
    locationKey,
    webAddress: kitchen.webAddress,
    workingHours: kitchen.workingHours,
    address1: kitchen.address1,
    address2: kitchen.address2,
    city: kitchen.city,
    state: kitchen.state,
    zipCode: kitchen.zipCode,
    country: kitchen.country,
    closedForOrders: kitchen.closedForOrders,
    deliveryActive: kitchen.deliveryActive,
    cashOnDeliveryActive: kitchen.cashOnDeliveryActive,
    deliveryFee: customerFee(world, kitchen),
    gwRating,
    googleRating: kitchen.googleRating,
    yelpRating: kitchen.yelpRating,
    rating: gwRating,
    chatId: kitchen.customerId,
    shortUrl: link,
    shareUrl: link,
    offers,
  };
}
