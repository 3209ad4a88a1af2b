/*
 * Words the messages about orders and menus and passes each to tell, which stores an alert, sends
 * a push, or does both, depending on what the notice holds. The functions for orders first get the
 * names and account ids of both sides from about. They do not move an order themselves: orderMoved
 * and orderShipped choose their words by the state they find, so the caller has to change the
 * order first. Only menuPosted alters a customer, by using up the wish to hear of a first dish.
 */
import { entryOf } from '../http/fields';
import { sendPush } from '../post/boxes';
import { type Menu, type Order, type Side } from '../store/records';
import { type World } from '../world';
import { isListed } from './derived';

/** Who hears what: an alert in the list and a push go out together. */

interface Notice {
  /**
   * Plain text: tell escapes it for the alert and sends it unchanged in the push.
   */
  message: string;
  /** The part of the message that the alert shows in bold. */
  dish: string;
  /**
   * keyId is the id of a menu in an offer alert and of an order in the others.
   */
  alert?: [type: string, keyId: number];
  push?: { [key: string]: string | number };
}

/**
 * One pass over the text, so the signs it writes are not escaped again: Fish & Chips becomes Fish
 * &#38; Chips.
 */
const escape = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

function tell(world: World, customerId: number, side: Side, { message, dish, alert, push }: Notice): void {
  if (alert) {
    const [type, keyId] = alert;
    // Escaped like the message; otherwise a dish with one of these signs would not be found in the
    // escaped text.
    const name = escape(dish);
    // The name is replaced through a function, because in a plain replacement text a $ could be
    // read as a pattern. Only the first occurrence becomes bold.
    world.store.alerts.add({
      customerId,
      side,
      type,
      keyId,
      message: escape(message).replace(name, () => `<b>${name}</b>`),
      isSeen: false,
      dateAdded: world.clock.time(),
    });
  }
  // The type order with orderId 7 becomes type=order,orderId=7. Nothing is escaped here, so keys
  // and values must do without commas and equals signs.
  const payload = Object.entries(push ?? {}).map(([key, value]) => `${key}=${value}`);
  if (push) sendPush(world, { customerId, side, message, payload: payload.join(',') });
}

/** What messages about an order speak of. */
function about({ store }: World, order: Order) {
  const kitchen = store.kitchens.need(order.businessId);
  // The first line names the whole order, however many dishes it has. A guest without a record or
  // a first name is called "A guest".
  return {
    guestId: order.customerId,
    hostId: kitchen.customerId,
    guest: store.customers.get(order.customerId)?.firstName || 'A guest',
    kitchen: kitchen.businessName,
    dish: order.lines[0]?.offerTitle ?? 'your order',
  };
}

/**
 * Keyed by orderActionType. The type goes into the push and differs from the key for a
 * reservation, which is sent as reserved.
 */
const wishes = {
  pickup: { type: 'pickup', wants: 'wants to pick up' },
  delivery: { type: 'delivery', wants: 'wants a delivery of' },
  reservation: { type: 'reserved', wants: 'wants to come and eat' },
};

export function orderPlaced(world: World, order: Order): void {
  const { hostId, guest, dish } = about(world, order);
  const { type, wants } = wishes[order.orderActionType];
  const message = `${guest} ${wants} ${dish}.`;
  tell(world, hostId, 'host', { message, dish, alert: ['redeemed', order.id], push: { type, orderId: order.id } });
}

export function orderCancelled(world: World, order: Order): void {
  const { hostId, guest, dish } = about(world, order);
  // There is no push in this notice, so the host finds the cancellation only in the list of
  // alerts.
  tell(world, hostId, 'host', { message: `${guest} cancelled ${dish}.`, dish, alert: ['redeemed', order.id] });
}

/** What the customer reads between the kitchen's name and the dish. */
const moves: { [status: string]: string } = {
  confirmed: 'confirmed your order of',
  cancelled: 'cannot take your order of',
  rejected: 'cannot take your order of',
  payment_cancelled: 'could not charge your card for',
  auto_cancel_reservation: 'did not answer in time to your order of',
  checked_in: 'checked you in for',
  delivered: 'delivered',
  disputed: 'says that something went wrong with',
};
const steps: { [shipStatus: string]: string } = {
  preparing: 'is preparing',
  prepared: 'has prepared',
  dispatched: 'has sent out',
};

/**
 * The default steps in when entryOf finds no words for a state, so the sentence stays whole: the
 * kitchen "has news about" the dish.
 */
function tellGuest(world: World, order: Order, change = 'has news about'): void {
  const { guestId, kitchen, dish } = about(world, order);
  const message = `${kitchen} ${change} ${dish}.`;
  const push = { type: 'order', orderId: order.id };
  tell(world, guestId, 'customer', { message, dish, alert: ['order', order.id], push });
}

/** After somebody else than the customer moved the order on. */
export function orderMoved(world: World, order: Order): void {
  // A completed order has no words in moves; the guest is asked for a review instead.
  if (order.status === 'completed') return askForReview(world, order);
  tellGuest(world, order, entryOf(moves, order.status));
  // Running out of time is the one move told to both sides here; after any other the host hears
  // nothing.
  if (order.status !== 'auto_cancel_reservation') return;
  const { hostId, guest, dish } = about(world, order);
  const message = `The order of ${dish} for ${guest} was cancelled: nobody answered in time.`;
  const push = { type: order.status, orderId: order.id };
  tell(world, hostId, 'host', { message, dish, alert: ['redeemed', order.id], push });
}

export const orderShipped = (world: World, order: Order): void =>
  tellGuest(world, order, entryOf(steps, order.shipStatus));

export function askForReview(world: World, order: Order): void {
  const { guestId, kitchen, dish } = about(world, order);
  const push = { type: 'review', orderId: order.id };
  const message = `How was ${dish}? Rate ${kitchen}.`;
  tell(world, guestId, 'customer', { message, dish, alert: ['review', order.id], push });
}

/** Asks both sides what became of an order that was confirmed and never finished. */
export function orderStillConfirmed(world: World, order: Order): void {
  const { guestId, hostId, guest, kitchen, dish } = about(world, order);
  const type = 'order_still_at_confirmed_state';
  // Both sides get the same type and order id, and each message names the other side. isCustomer
  // is sent as a word because the payload is text.
  const ask = (customerId: number, side: Side, other: string) =>
    tell(world, customerId, side, {
      message: `Was the order of ${dish} ${other} completed?`,
      dish,
      alert: [type, order.id],
      push: { type, keyId: order.id, isCustomer: side === 'customer' ? 'True' : 'False' },
    });
  ask(guestId, 'customer', `from ${kitchen}`);
  ask(hostId, 'host', `for ${guest}`);
}

/** For followers, and once for everybody who waits for a first dish. */
export function menuPosted(world: World, menu: Menu): void {
  const kitchen = world.store.kitchens.need(menu.businessId);
  for (const customer of world.store.customers.all()) {
    const { id, followedKitchens, notifyOnFirstActiveDeal } = customer;
    const isWaiting = notifyOnFirstActiveDeal || followedKitchens.includes(kitchen.id);
    // Skipping comes before the wish is cleared, so a customer who may not see this menu goes on
    // waiting for a first dish. The owner is not told of the kitchen's own menu.
    if (!isWaiting || id === kitchen.customerId || !isListed(world, menu, customer)) continue;
    // Cleared for followers too. Who does not follow the kitchen hears of this menu and not of the
    // next.
    customer.notifyOnFirstActiveDeal = false;
    const message = `${kitchen.businessName} serves ${menu.title} today.`;
    tell(world, id, 'customer', { message, dish: menu.title, alert: ['offer', menu.id] });
  }
}
