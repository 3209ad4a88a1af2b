/*
 * Checks an order request and turns it into a stored order. `orderable`, `addressOf` and
 * `paymentOf` test the request against the stored records and either return what they found or
 * refuse with a code. Their results reach `placeOrder` as a `Wish`; it checks nothing itself, so
 * the refusals have to come first.
 */
import { roundToCents } from '../base/money';
import { type Time } from '../base/times';
import { type Fields } from '../http/fields';
import { refuse } from '../http/replies';
import { newOrder } from '../store/defaults';
import { type Address, type Customer, type Kitchen, type Menu, type Order, type OrderLine } from '../store/records';
import { type World } from '../world';
import { isExpired } from './cards';
import { isVisible } from './kitchen-facts';
import { availabilityFor } from './menus';

/** What every order goes through, from the booking page and from the cart. */

/** The menus and their kitchen, when this customer may order them there now. */
export function orderable(world: World, customer: Customer, items: Fields[], businessId: number) {
  const { store } = world;
  if (!customer.email) refuse('not_registered');
  if (!customer.isEmailVerified) refuse('email_not_verified');
  if (!items.length) refuse('missing_fields');
  const kitchen = store.kitchens.need(businessId);
  // Keeps the order and the duplicates of `items`, so that `menus[i]` belongs to `items[i]`.
  const menus = items.map((item) => store.menus.need(item.id('offerId')));
  // One unfit menu refuses the whole order, also one that belongs to another kitchen.
  if (menus.some((menu) => menu.businessId !== kitchen.id || menu.isDeleted || !menu.isActive)) refuse('not_found');
  if (kitchen.customerId === customer.id) refuse('own_kitchen');
  if (!isVisible(kitchen) || kitchen.closedForOrders) refuse('kitchen_closed');
  // Only 0 counts as over: a menu that is served again later still passes. Custom offers skip the
  // hours.
  const isOver = (menu: Menu) => menu.offerType !== 'custom' && !availabilityFor(world, menu, customer).isAvailableNow;
  if (menus.some(isOver)) refuse('menu_expired');
  return { kitchen, menus };
}

export function addressOf({ store }: World, customer: Customer, body: Fields): Address {
  // Somebody else's address gets the same refusal as one that does not exist.
  const address = store.addresses.get(body.id('addressId', 0));
  return address?.customerId === customer.id ? address : refuse('address_not_found');
}

/** How the order is paid; a card that comes with a cash order is not kept. */
export function paymentOf(
  world: World,
  customer: Customer,
  kitchen: Kitchen,
  body: Fields,
): Pick<Order, 'paymentMethod' | 'cardId'> {
  // Anything but "cash" is taken as payment by card.
  if (body.text('paymentMethod') === 'cash') {
    return kitchen.cashOnDeliveryActive ? { paymentMethod: 'cash', cardId: null } : refuse('cash_not_accepted');
  }
  const card = world.store.cards.get(body.id('cardId', 0));
  const works = card?.customerId === customer.id && card.behaviour !== 'order_refused' && !isExpired(world, card);
  return works ? { paymentMethod: 'credit_card', cardId: card.id } : refuse('invalid_card');
}

interface Wish {
  kind: Order['orderActionType'];
  quantity: number;
  /** Of the food alone. */
  price: number;
  servingDay: string;
  start: Time;
  end: Time;
  /** Where to deliver it, and for how much in hundredths. */
  address: Address | null;
  deliveryFee: number;
  payment: ReturnType<typeof paymentOf>;
  serviceCharge: number;
  note: string;
  lines: OrderLine[];
}

export function placeOrder(world: World, customer: Customer, wish: Wish): Order {
  const { kind, quantity, price, start, address, deliveryFee } = wish;
  const isDelivery = kind === 'delivery';
  // Needs at least one line, as the first gives `offerId`. `price` is in whole units and the fee
  // in hundredths: 25.5 with a fee of 350 makes a total of 29. The service charge is stored beside
  // the total, not added to it.
  return world.store.orders.add(
    newOrder(world, {
      ...wish.payment,
      customerId: customer.id,
      offerId: wish.lines[0].offerId,
      orderActionType: kind,
      servingDay: wish.servingDay,
      dineInStart: start,
      dineInEnd: wish.end,
      deliveryHour: isDelivery ? start : '',
      reservedSeats: isDelivery ? 0 : quantity,
      deliveryQuantity: isDelivery ? quantity : 0,
      deliveryFee,
      orderTotal: roundToCents(price + deliveryFee / 100),
      orderServiceCharges: wish.serviceCharge,
      description: wish.note.slice(0, 500),
      address: address && copyOf(address),
      addressId: address?.id ?? null,
      lines: wish.lines,
    }),
  );
}

/** The order keeps the address as it was. */
function copyOf({ id, customerId, isDefault, relative, ...address }: Address): Order['address'] {
  // Without the id, the owner and the other fields taken out above; later changes to the stored
  // address's own fields do not reach this copy.
  return address;
}
