/*
 * Turns a request from the booking page or the cart into a stored order. Both ways check the
 * account first, then the kitchen and its menus, then the kind of order, the address and the
 * payment, and only then add the order, so a refused request stores nothing. A call of refuse ends
 * the work, and the order of the checks decides which code the customer gets when several things
 * are wrong. Prices are in units of the currency and fees in hundredths, which is why fees are
 * divided by 100 wherever they join a total.
 */
import { isExpired } from './cards';
import { newOrder, orderLine } from './defaults';
import { seatsTaken, serviceCharge } from './derived';
import { type Fields, flag, time, type Values } from './fields';
import { customerFee, isVisible } from './kitchens';
import { availabilityFor, offsetOfMenu } from './menus';
import { roundToCents } from './money';
import { type Address, type Customer, type Kitchen, type Menu, type Order } from './records';
import { refuse } from './replies';
import { distance, type Point } from './requests';
import { servingDayOf, servingOn, slotAt } from './servings';
import { toTime } from './times';
import { type World } from './world';

/**
 * The limit for one delivery from the booking page, which takes the place of the free seats there:
 * 10 portions pass, 11 are refused.
 */
const MOST_DELIVERED = 10;
const HOUR = 3_600_000;

/** What a courier takes for the way, in hundredths. */
export const courierFee = (from: Point, to: Point): number => 300 + 100 * Math.ceil(distance(from, to) / 1000);

/**
 * Guests have no e-mail, so that is asked first; otherwise they would be told to verify an address
 * they never gave.
 */
function checkAccount({ email, isEmailVerified }: Customer): void {
  if (!email) refuse('not_registered');
  if (!isEmailVerified) refuse('email_not_verified');
}

/** The menus and their kitchen, when this customer may order them there now. */
function orderable(world: World, customer: Customer, ids: number[], businessId: number) {
  // One unfit menu refuses the whole request. A menu of another kitchen gets the same not_found as
  // a deleted or inactive one. The menus come back in the order of the ids, and orderCart relies
  // on that to pair them with its items.
  const { store } = world;
  const kitchen = store.kitchens.need(businessId);
  const menus = ids.map((id) => store.menus.need(id));
  if (menus.some((menu) => menu.businessId !== kitchen.id || menu.isDeleted || !menu.isActive)) refuse('not_found');
  if (kitchen.customerId === customer.id) refuse('own_kitchen');
  if (!isVisible(kitchen) || kitchen.closedForOrders) refuse('kitchen_closed');
  // Custom menus are left out of the check for time, so they can be ordered whenever the kitchen
  // is open.
  const isOver = (menu: Menu) => menu.offerType !== 'custom' && !availabilityFor(world, menu, customer).isAvailableNow;
  if (menus.some(isOver)) refuse('menu_expired');
  return { kitchen, menus };
}

/** The first house rule asks guests for a verified government ID. */
function asksForIdentity({ businessRules }: Kitchen): boolean {
  // An empty text counts as no rules, and JSON that is not a list asks for nothing. The rule is
  // found by its id 0, wherever it stands in the list; the id may be a number or the text "0".
  const rules: unknown = JSON.parse(businessRules || '[]');
  return Array.isArray(rules) && rules.some((rule) => Number(rule?.id) === 0 && flag.read(rule?.value));
}

function addressOf({ store }: World, customer: Customer, id: number): Address {
  // An address of somebody else gets the same answer as one that does not exist, so the reply does
  // not tell which ids are taken.
  const address = store.addresses.get(id);
  return address?.customerId === customer.id ? address : refuse('address_not_found');
}

/** How the order is paid; a card that comes with a cash order is not kept. */
function paymentOf(world: World, customer: Customer, kitchen: Kitchen, body: Fields) {
  // Cash depends on the kitchen alone: no card is looked up, and cardId is null.
  if (body.text('paymentMethod') === 'cash') {
    return kitchen.cashOnDeliveryActive
      ? ({ paymentMethod: 'cash', cardId: null } as const)
      : refuse('cash_not_accepted');
  }
  const card = world.store.cards.get(body.id('cardId', 0));
  // The card must be the customer's own, must not have expired and must not be one whose behaviour
  // is to fail at ordering. All of these end in the same invalid_card.
  const works = card?.customerId === customer.id && card.behaviour !== 'order_refused' && !isExpired(world, card);
  return works ? ({ paymentMethod: 'credit_card', cardId: card.id } as const) : refuse('invalid_card');
}

function addressCopy(address: Address | null): Pick<Order, 'address' | 'addressId'> {
  if (!address) return { address: null, addressId: null };
  // The order keeps the fields of the address next to its id, so it can be read without looking
  // the address up. The names picked out before the rest are dropped from the copy; the lint
  // rule's ignoreRestSiblings lets them stay unused.
  const { id, customerId, isDefault, relative, ...copy } = address;
  return { address: copy, addressId: id };
}

/** An order of one menu from the booking page. */
export function bookMenu(world: World, customer: Customer, body: Fields): Order {
  checkAccount(customer);
  // A booking is for one menu, so only the first item is read.
  const [item] = body.list('items');
  if (!item) refuse('missing_fields');
  const { kitchen, menus } = orderable(world, customer, [item.id('offerId')], body.id('businessId'));
  const [menu] = menus;
  if (asksForIdentity(kitchen) && !customer.isGovernmentIdVerified) refuse('government_id_required');

  const kind = kindOf(body.text('orderActionType', ''));
  const isDelivery = kind === 'delivery';
  // Pickup and delivery need the consent of both the menu and the kitchen; for pickup the menu's
  // flag is isShipable. A reservation passes without such a flag.
  if (kind === 'pickup' && !(menu.isShipable && kitchen.pickupActive)) refuse('pickup_not_available');
  if (isDelivery && !(menu.isDeliverable && kitchen.deliveryActive)) refuse('delivery_not_available');

  const offset = offsetOfMenu(world, menu, customer);
  // A missing start is not refused at once. The serving that is available now stands in for it, so
  // that the seats and the address are checked first and invalid_time comes after them.
  const start = time.read(body.values['dineInStart']);
  const quantity = body.id(isDelivery ? 'deliveryQuantity' : 'reservedSeats');
  const serving = start
    ? servingOn(menu, servingDayOf(menu, start, offset), offset)
    : availabilityFor(world, menu, customer).serving;
  // Seats are counted for the slot of the chosen time. With a capacity of 20 and 14 seats taken in
  // that slot, 6 are left: a party of 6 passes and one of 7 is refused.
  const seatsLeft =
    kitchen.seatingCapacity - seatsTaken(world, menu, serving)[slotAt(serving, start || serving.startDate)];
  if (quantity < 1 || quantity > (isDelivery ? MOST_DELIVERED : seatsLeft)) refuse('seats_not_available');

  const address = isDelivery ? addressOf(world, customer, body.id('addressId', 0)) : null;
  if (!start) return refuse('invalid_time');
  const payment = paymentOf(world, customer, kitchen, body);
  const deliveryFee = isDelivery ? customerFee(world, kitchen) : 0;
  // Three portions at 12.50 with a fee of 450 make 37.50 + 4.50 = 42.00. The service charge has a
  // field of its own outside this total and is 0 for cash. Seats and delivered portions exclude
  // each other: one of the two is always 0.
  return world.store.orders.add(
    newOrder(world, {
      ...payment,
      ...addressCopy(address),
      customerId: customer.id,
      offerId: menu.id,
      orderActionType: kind,
      servingDay: serving.day,
      dineInStart: start,
      dineInEnd: body.time('dineInEnd', '') || start,
      deliveryHour: isDelivery ? body.time('deliveryHour', '') || start : '',
      reservedSeats: isDelivery ? 0 : quantity,
      deliveryQuantity: isDelivery ? quantity : 0,
      deliveryFee,
      orderTotal: roundToCents(menu.discountedPrice * quantity + deliveryFee / 100),
      orderServiceCharges: payment.paymentMethod === 'cash' ? 0 : serviceCharge(world, kitchen),
      description: body.text('orderDescription', '').slice(0, 500),
    }),
  );
}

/** "" is an order from before there were kinds: somebody comes for it. */
function kindOf(text: string): Order['orderActionType'] {
  if (text === 'delivery' || text === 'reservation') return text;
  return text === 'pickup' || text === '' ? 'pickup' : refuse('missing_fields');
}

/**
 * A variation as it is ordered, with the price of one piece in units of the currency, not in
 * hundredths.
 */
interface Variation {
  title: string;
  price: number;
  qty: number;
}

/** The chosen variations at the stored prices. */
function chosenVariations(menu: Menu, item: Fields): Variation[] {
  // Menu and item both carry their variations as JSON text, so one reader serves both. An empty
  // text or a missing list gives no variations.
  const read = (metaData: string): Values[] => JSON.parse(metaData || '{}')?.variations ?? [];
  const stored = read(menu.metaData);
  return read(item.json('metaData', '')).map((chosen) => {
    // The title links the choice to the menu, and the price is taken from there. If the request
    // says 1 for a variation stored at 9, it costs 9. A missing qty means 1; an unknown title, or
    // a qty of 0 or less, refuses the order.
    const known = stored.find(({ title }) => title === chosen['title']);
    const qty = Number(chosen['qty'] ?? 1);
    return known && qty > 0
      ? { title: String(known['title']), price: Number(known['price']), qty }
      : refuse('invalid_item');
  });
}

/** An order of everything in the cart. */
export function orderCart(world: World, customer: Customer, body: Fields): Order {
  checkAccount(customer);
  const items = body.list('items');
  if (!items.length) refuse('missing_fields');
  const ids = items.map((item) => item.id('offerId'));
  const { kitchen, menus } = orderable(world, customer, ids, body.id('businessId'));
  const isDelivery = body.text('shipType', '') === 'delivery';
  if (!isDelivery && !kitchen.pickupActive) refuse('pickup_not_available');
  if (isDelivery && !kitchen.deliveryActive) refuse('delivery_not_available');

  // Two items of the same menu stay two lines, each with its own variations.
  const entries = menus.map((menu, index) => {
    const variations = chosenVariations(menu, items[index]);
    // Without variations the item is one piece at the menu's discounted price. With 2 pieces at 9
    // and 1 at 5, the quantity is 3 and the total 23.
    const pieces = variations.length ? variations : [{ price: menu.discountedPrice, qty: 1 }];
    const quantity = pieces.reduce((sum, { qty }) => sum + qty, 0);
    return {
      quantity,
      line: orderLine(menu, quantity, JSON.stringify({ variations })),
      total: pieces.reduce((sum, { price, qty }) => sum + price * qty, 0),
    };
  });
  const address = isDelivery ? addressOf(world, customer, body.id('addressId', 0)) : null;
  const payment = paymentOf(world, customer, kitchen, body);
  // With the handler kitchnest the fee grows with the way: a distance of 2300 counts as 3 started
  // thousands, 300 + 100 * 3 = 600. Otherwise the kitchen's own fee applies. Pickup has no
  // address, which turns either into 0.
  const ownFee =
    kitchen.deliveryHandler === 'kitchnest' ? address && courierFee(kitchen, address) : customerFee(world, kitchen);
  const deliveryFee = (address && ownFee) || 0;
  const quantity = entries.reduce((sum, entry) => sum + entry.quantity, 0);
  // The host can only accept what lies ahead.
  const start = toTime(world.clock.now() + HOUR);
  // The first menu stands for the whole cart in offerId and servingDay, while lines holds every
  // menu. The sum starts from the fee: items of 23 and a fee of 600 make 29.
  const order = newOrder(world, {
    ...payment,
    ...addressCopy(address),
    customerId: customer.id,
    offerId: menus[0].id,
    orderActionType: isDelivery ? 'delivery' : 'pickup',
    servingDay: servingDayOf(menus[0], start, offsetOfMenu(world, menus[0], customer)),
    dineInStart: start,
    dineInEnd: start,
    deliveryHour: isDelivery ? start : '',
    reservedSeats: isDelivery ? 0 : quantity,
    deliveryQuantity: isDelivery ? quantity : 0,
    deliveryFee,
    orderTotal: roundToCents(entries.reduce((sum, { total }) => sum + total, deliveryFee / 100)),
    description: body.text('orderDescription', '').slice(0, 500),
    lines: entries.map(({ line }) => line),
  });
  return world.store.orders.add(order);
}
