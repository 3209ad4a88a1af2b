/*
 * Checks the arithmetic between the amounts of an order, and that its lines can be read from JSON
 * text, from an array and from text that does not parse.
 */
import { amountPaid, deliveryFee, linesOf, orderPrice } from './order-record';

it('divides what was paid into menus, delivery and service', () => {
  // The fee arrives in hundredths: 250 is 2.5, which is part of the 12.5 and leaves 10 for the
  // menus. The service charge comes on top: 12.5 + 1.25 = 13.75.
  const order = { orderTotal: 12.5, shipPrice: 250, orderServiceCharges: 1.25 };
  expect([amountPaid(order), orderPrice(order), deliveryFee(order)]).toEqual([13.75, 10, 2.5]);
  expect(amountPaid({ orderTotal: 12.5 })).toBe(12.5);
});

it('reads the lines of an order in either form', () => {
  const lines = [{ offerTitle: 'Tacos' }];
  expect(linesOf({ items: JSON.stringify(lines) })).toEqual(lines);
  expect(linesOf({ items: lines as never })).toEqual(lines);
  expect(linesOf({ items: 'broken' })).toEqual([]);
});
