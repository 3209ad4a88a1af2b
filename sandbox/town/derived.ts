/*
 * Works out ratings, seat use, counters, sales and list visibility by reading through the stored
 * records on each call, so nothing here has to be updated when an order or a review changes. Which
 * order states count is decided by the predicates of order-life or by the status lists below, and
 * these groupings differ on purpose of the question asked. Anything that depends on a day or an
 * hour goes through the functions of servings with the kitchen's offset. The functions only read;
 * none of them writes to the store.
 */
import { roundToCents } from '../base/money';
import { toMs } from '../base/times';
import { type Customer, type Kitchen, type Menu, type Order } from '../store/records';
import { type World } from '../world';
import { currencyOf, isVisible } from './kitchen-facts';
import { isAccepted, isServed, isWaiting } from './order-life';
import { availability, type Serving, servingOn, slotAt } from './servings';

/** Values that follow from the records and are never stored. */

function mean(ratings: number[]): number {
  // Ratings below 1 are left out instead of pulling the average down: 5, 4, 4 and 0 give 13 / 3 =
  // 4.33, which is rounded to 4.3. With no rating left the result is 0, which avoids a division by
  // zero.
  const given = ratings.filter((rating) => rating >= 1);
  return given.length ? Math.round((given.reduce((sum, rating) => sum + rating, 0) / given.length) * 10) / 10 : 0;
}

export const kitchenRating = ({ store }: World, kitchen: Kitchen): number =>
  mean(
    store.reviews
      .all()
      .filter(({ businessId }) => businessId === kitchen.id)
      .map(({ rating }) => rating),
  );

export const guestRating = ({ store }: World, customer: Customer): number =>
  mean(
    store.guestReviews
      .all()
      .filter(({ customerId }) => customerId === customer.id)
      .map(({ rating }) => rating),
  );

export const subscribersCount = ({ store }: World, kitchen: Kitchen): number =>
  store.customers.all().filter(({ followedKitchens }) => followedKitchens.includes(kitchen.id)).length;

export function ratingCounts({ store }: World, kitchen: Kitchen) {
  const counts = new Map<number, number>();
  for (const { businessId, rating } of store.reviews.all()) {
    if (businessId === kitchen.id) counts.set(rating, (counts.get(rating) ?? 0) + 1);
  }
  const ratings = [...counts].map(([rating, count]) => ({ rating, count })).sort((a, b) => b.rating - a.rating);
  // Entries below 1 stay in the list but not in the total: three fives, one four and two zeros
  // give three rows and a totalCount of 4.
  const withStars = ratings.filter(({ rating }) => rating >= 1);
  return { ratings, totalCount: withStars.reduce((sum, { count }) => sum + count, 0) };
}

/** Orders that wait for the host. They never overlap: the app adds the three. */
export function waitingOrders({ store }: World, kitchen: Kitchen) {
  const waiting = store.orders.all().filter((order) => order.businessId === kitchen.id && isWaiting(order));
  // The kind is a single field of the order, so a waiting order is never counted under two of the
  // names.
  const count = (kind: Order['orderActionType']) =>
    waiting.filter(({ orderActionType }) => orderActionType === kind).length;
  return { pendingOrders: count('reservation'), deliveryOrders: count('delivery'), pickupOrders: count('pickup') };
}

/**
 * A reservation takes its seats while it still waits for an answer. Once an order is cancelled,
 * rejected or disputed, its seats are free again.
 */
const HOLDS_SEATS = ['reserved', 'confirmed', 'checked_in', 'completed'];

/** Seats taken in each slot of a serving. */
export function seatsTaken({ store }: World, menu: Menu, serving: Serving): number[] {
  // One number per slot, in the order of serving.slots; menuForCustomer pairs the two lists by
  // index.
  const taken = serving.slots.map(() => 0);
  for (const { offerId, servingDay, status, dineInStart, reservedSeats } of store.orders.all()) {
    if (offerId !== menu.id || servingDay !== serving.day || !HOLDS_SEATS.includes(status)) continue;
    // An order names its start, not its slot, so slotAt finds the index. Orders of 2 and 3 seats
    // for the second of three slots give [0, 5, 0].
    taken[slotAt(serving, dineInStart)] += reservedSeats;
  }
  return taken;
}

const FELL_THROUGH = ['cancelled', 'rejected', 'payment_cancelled'];
const REDEEMED = ['checked_in', 'delivered', 'completed'];

/** The counters of a menu: of one day's serving, or of all time. */
export function menuCounts({ store }: World, menu: Menu, day?: string) {
  const ever = store.orders.all().filter(({ offerId }) => offerId === menu.id);
  const orders = day ? ever.filter(({ servingDay }) => servingDay === day) : ever;
  const views = day ? menu.views.filter((view) => view.day === day) : menu.views;
  const withStatus = (list: Order[], words: string[]) => list.filter(({ status }) => words.includes(status)).length;
  // With a day given, the orders and views are those of that day, while redeemCount still covers
  // the whole life of the menu. Of five orders with one cancelled, totalOrders is 4.
  return {
    totalOrders: orders.length - withStatus(orders, FELL_THROUGH),
    viewCount: views.length,
    uniqueViewCount: new Set(views.map(({ customerId }) => customerId)).size,
    checkInCount: withStatus(orders, ['checked_in']),
    confirmedCount: withStatus(orders, ['confirmed']),
    redeemCount: withStatus(ever, REDEEMED),
  };
}

/**
 * A disputed order stays in the sum because isAccepted includes it; orders that still wait or were
 * cancelled add nothing.
 */
export const menuSales = ({ store }: World, menu: Menu): number =>
  roundToCents(
    store.orders
      .all()
      .filter((order) => order.offerId === menu.id && isAccepted(order))
      .reduce((sum, { orderTotal }) => sum + orderTotal, 0),
  );

/** What a card order costs on top, in the kitchen's currency. */
export function serviceCharge(world: World, kitchen: Kitchen): number {
  // A setting that is absent or not a number becomes NaN and then 0, so there is no charge.
  const cents = Number(world.store.settings.appSettings['ORDER_SERVICE_CHARGES_IN_CENTS']) || 0;
  // The rate is applied to the cents and rounded before the division: 30 cents at a rate of 1.25
  // are 37.5, rounded to 38, so 0.38. A kitchen whose currency is not found gets the rate 1.
  return Math.round(cents * (currencyOf(world, kitchen)?.currentExchangeRate ?? 1)) / 100;
}

/** Unseen alerts of both sides: the app shows one number in either mode. */
export const alertsCount = ({ store }: World, customer: Customer): number =>
  store.alerts.all().filter(({ customerId, isSeen }) => customerId === customer.id && !isSeen).length;

/**
 * On equal dates the later entry of the list wins, because only a strictly greater date keeps the
 * earlier one. An empty list gives undefined, which the callers turn into null.
 */
const newest = (orders: Order[]): Order | undefined =>
  orders.reduce<Order | undefined>(
    (last, order) => (last && last.dateAdded > order.dateAdded ? last : order),
    undefined,
  );

/** The order whose kitchen the customer may rate next. */
export const lastCompleteOrder = ({ store }: World, customer: Customer): number | null =>
  newest(store.orders.all().filter((order) => order.customerId === customer.id && isServed(order)))?.id ?? null;

/** The menu whose guests the host may rate next. */
export function lastOfferCompletedId(world: World, owner: Customer): number | null {
  const { store, clock } = world;
  const ended = store.orders.all().filter((order) => {
    const kitchen = store.kitchens.get(order.businessId);
    const menu = store.menus.get(order.offerId);
    // An order belongs to the host through its kitchen. Orders whose menu is gone are passed over,
    // as their end could not be worked out.
    if (kitchen?.customerId !== owner.id || !menu || !isServed(order)) return false;
    // The end is taken for the day that was ordered, not from the menu's present dates, which may
    // have moved on. A serving that ends at this very moment counts as ended.
    return toMs(servingOn(menu, order.servingDay, world.offsetOf(kitchen, owner)).endDate) <= clock.now();
  });
  return newest(ended)?.offerId ?? null;
}

/** Whether a customer's lists may show this menu. */
export function isListed({ store }: World, menu: Menu, asker: Customer): boolean {
  const kitchen = store.kitchens.get(menu.businessId);
  if (!kitchen || !isVisible(kitchen) || asker.blockedKitchens.includes(kitchen.id)) return false;
  // This test is what keeps the menus made by createCustomMenu out of the lists. Hours play no
  // part here, so a listed menu need not be available now.
  return menu.isActive && !menu.isDeleted && menu.offerType !== 'custom' && !asker.hiddenMenus.includes(menu.id);
}

/** Menus on offer right now, as this customer finds them. */
export function activeOffers(world: World, kitchen: Kitchen, asker: Customer): number {
  // Clock and offset are read once, so all menus of the kitchen are judged at the same moment.
  const now = world.clock.now();
  const offset = world.offsetOf(kitchen, asker);
  return world.store.menus
    .all()
    .filter((menu) => menu.businessId === kitchen.id && isListed(world, menu, asker))
    .filter((menu) => availability(menu, now, offset).isAvailableNow === 2).length;
}
