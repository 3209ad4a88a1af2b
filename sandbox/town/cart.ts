/*
 * Turns a whole cart into one order. `orderCart` checks that the kitchen offers the chosen way of
 * handing over, has `priced` work out each entry, adds up the results and passes them to
 * `placeOrder`. The request says which variations and how many; what they cost is read from the
 * stored menu.
 */
import { toTime } from '../base/times';
import { type Fields, number, type Values } from '../http/fields';
import { refuse } from '../http/replies';
import { distance, type Point } from '../http/requests';
import { orderLine } from '../store/defaults';
import { type Customer, type Menu, type Order } from '../store/records';
import { type World } from '../world';
import { customerFee } from './kitchens';
import { offsetOfMenu } from './menus';
import { addressOf, orderable, paymentOf, placeOrder } from './ordering';
import { servingDayOf } from './servings';

const HOUR = 3_600_000;

/** What a courier takes for the way, in hundredths. */
export const courierFee = (from: Point, to: Point): number => 300 + 100 * Math.ceil(distance(from, to) / 1000);

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

/**
 * Both the stored menu and the cart entry are read this way. Anything but a list gives no
 * variations, and `Object` turns an entry such as null into an empty object, so that its fields
 * can be looked up without an error.
 */
function variationsIn(metaData: string): Values[] {
  const variations: unknown = JSON.parse(metaData || '{}')?.variations;
  return Array.isArray(variations) ? variations.map(Object) : [];
}

/** A cart entry as a line of the order, and what it costs at the stored prices. */
function priced(menu: Menu, item: Fields) {
  // The title finds the variation; the price sent along only chooses between several of the same
  // title. With "Large" stored at 900 and at 1100, a request for "Large" at 1100 costs 1100, and
  // one at 1 falls back to the first, 900.
  const stored = variationsIn(menu.metaData);
  const variations = variationsIn(item.json('metaData', '')).map(({ title, price, qty }) => {
    const named = stored.filter((variation) => variation['title'] === title);
    const known = named.find((variation) => variation['price'] === price) ?? named[0];
    // A missing quantity means one piece. One that cannot be read becomes 0 and is refused below,
    // like a negative one.
    const pieces = number.read(qty ?? 1) ?? 0;
    return known && pieces > 0
      ? { title, price: number.read(known['price']) ?? 0, qty: pieces }
      : refuse('invalid_item');
  });
  // An entry without variations is one piece at the discounted price. Otherwise two at 900 and one
  // at 600 give a quantity of 3 and a price of 2400.
  const pieces = variations.length ? variations : [{ price: menu.discountedPrice, qty: 1 }];
  const quantity = sum(pieces.map(({ qty }) => qty));
  return {
    quantity,
    price: sum(pieces.map(({ price, qty }) => price * qty)),
    line: orderLine(menu, quantity, JSON.stringify({ variations })),
  };
}

/** An order of everything in the cart. */
export function orderCart(world: World, customer: Customer, body: Fields): Order {
  const items = body.list('items');
  const { kitchen, menus } = orderable(world, customer, items, body.id('businessId'));
  const isDelivered = body.text('shipType', '') === 'delivery';
  if (!isDelivered && !kitchen.pickupActive) refuse('pickup_not_available');
  if (isDelivered && !kitchen.deliveryActive) refuse('delivery_not_available');

  // Entries are paired by position, so `orderable` has to return the menus in the order of the
  // items.
  const entries = menus.map((menu, index) => priced(menu, items[index]));
  const address = isDelivered ? addressOf(world, customer, body) : null;
  const byCourier = kitchen.deliveryHandler === 'kitchnest';
  // The host can only accept what lies ahead.
  const start = toTime(world.clock.now() + HOUR);
  // The order has one serving day, that of the first menu. The cart names no time, so start and
  // end are both an hour from now. A courier's fee depends on the way: a distance of 2400 is
  // rounded up to 3 and costs 300 + 300 = 600; otherwise the kitchen's own fee applies.
  return placeOrder(world, customer, {
    kind: isDelivered ? 'delivery' : 'pickup',
    quantity: sum(entries.map(({ quantity }) => quantity)),
    price: sum(entries.map(({ price }) => price)),
    servingDay: servingDayOf(menus[0], start, offsetOfMenu(world, menus[0], customer)),
    start,
    end: start,
    address,
    deliveryFee: address ? (byCourier ? courierFee(kitchen, address) : customerFee(world, kitchen)) : 0,
    payment: paymentOf(world, customer, kitchen, body),
    serviceCharge: 0,
    note: body.text('orderDescription', ''),
    lines: entries.map(({ line }) => line),
  });
}
