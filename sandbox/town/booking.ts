/*
 * Turns the form of the booking page into an order for one menu. `bookMenu` checks in turn the
 * guest's identity, the way of handing over, the quantity, the address and the time, and the first
 * check that fails decides the refusal. Prices and fees come from the stored records, not from the
 * request. Only when everything holds does `placeOrder` get the finished values.
 */
import { type Fields, flag, id, time } from '../http/fields';
import { refuse } from '../http/replies';
import { orderLine } from '../store/defaults';
import { type Customer, type Kitchen, type Order } from '../store/records';
import { type World } from '../world';
import { seatsTaken, serviceCharge } from './derived';
import { customerFee } from './kitchens';
import { availabilityFor, offsetOfMenu } from './menus';
import { addressOf, orderable, paymentOf, placeOrder } from './ordering';
import { isServedAt, servingDayOf, servingOn, slotAt } from './servings';

const MOST_DELIVERED = 10;

/** The first house rule asks guests for a verified government ID. */
function asksForIdentity({ businessRules }: Kitchen): boolean {
  // The rule is recognised by its id 0, wherever it stands in the list. An empty text counts as no
  // rules.
  const rules: unknown = JSON.parse(businessRules || '[]');
  return Array.isArray(rules) && rules.some((rule) => id.read(rule?.id) === 0 && flag.read(rule?.value));
}

/** "" comes from before there were kinds: somebody picks it up. */
function kindOf(text: string): Order['orderActionType'] {
  if (text === 'delivery' || text === 'reservation') return text;
  return text === 'pickup' || text === '' ? 'pickup' : refuse('missing_fields');
}

/** An order of one menu from the booking page. */
export function bookMenu(world: World, customer: Customer, body: Fields): Order {
  // Only the first item counts; any others in the request are dropped.
  const { kitchen, menus } = orderable(world, customer, body.list('items').slice(0, 1), body.id('businessId'));
  const [menu] = menus;
  if (asksForIdentity(kitchen) && !customer.isGovernmentIdVerified) refuse('government_id_required');

  const kind = kindOf(body.text('orderActionType', ''));
  const isDelivered = kind === 'delivery';
  // A reservation passes both of these checks, as it is neither picked up nor delivered.
  if (kind === 'pickup' && !(menu.isShipable && kitchen.pickupActive)) refuse('pickup_not_available');
  if (isDelivered && !(menu.isDeliverable && kitchen.deliveryActive)) refuse('delivery_not_available');

  // A missing time becomes "" and is not refused yet: the quantity is checked first, against the
  // serving the customer sees. A full serving is therefore reported as such, even to someone who
  // has not chosen a time.
  const start = time.read(body.values['dineInStart']) ?? '';
  const offset = offsetOfMenu(world, menu, customer);
  // Without a time, the one that the customer sees.
  const serving = start
    ? servingOn(menu, servingDayOf(menu, start, offset), offset)
    : availabilityFor(world, menu, customer).serving;
  const slot = slotAt(serving, start || serving.startDate);
  // With a capacity of 8 and 5 seats taken in this slot, 3 are left and a request for 4 is
  // refused. Deliveries take no seats and have a fixed limit instead.
  const most = isDelivered ? MOST_DELIVERED : kitchen.seatingCapacity - seatsTaken(world, menu, serving)[slot];
  const quantity = body.id(isDelivered ? 'deliveryQuantity' : 'reservedSeats');
  if (quantity < 1 || quantity > most) refuse('seats_not_available');

  const address = isDelivered ? addressOf(world, customer, body) : null;
  // Here a booking without a time ends, so `start` is filled in everything below.
  if (!start || !isServedAt(menu, serving, start, world.clock.now(), offset)) refuse('invalid_time');
  const payment = paymentOf(world, customer, kitchen, body);
  // At a discounted price of 1200, two pieces make a price of 2400; the delivery fee and the
  // service charge are handed over separately.
  return placeOrder(world, customer, {
    kind,
    quantity,
    price: menu.discountedPrice * quantity,
    servingDay: serving.day,
    start,
    end: body.time('dineInEnd', start) || start,
    address,
    deliveryFee: isDelivered ? customerFee(world, kitchen) : 0,
    payment,
    serviceCharge: payment.paymentMethod === 'cash' ? 0 : serviceCharge(world, kitchen),
    note: body.text('orderDescription', ''),
    lines: [orderLine(menu, quantity)],
  });
}
