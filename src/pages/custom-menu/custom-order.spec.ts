/*
 * Checks which typed field is refused first and that prices per piece add up to what was typed.
 */
import { faultIn, lineOf, totalOf } from './custom-order';

// With both quantity and price empty the quantity is named, as it is checked first. A price of 0
// is accepted.
it.each([
  [{ title: ' ', qty: '1', price: '5' }, 'title'],
  [{ title: 'Naan', qty: '0', price: '5' }, 'qty'],
  [{ title: 'Naan', qty: '-1', price: '5' }, 'qty'],
  [{ title: 'Naan', qty: '', price: '' }, 'qty'],
  [{ title: 'Naan', qty: '1', price: '' }, 'price'],
  [{ title: 'Naan', qty: '0.5', price: '0' }, undefined],
])('%j is refused for its %s', (typed, field) => {
  expect(faultIn(typed)?.field).toBe(field);
});

it('a line costs what was typed for it, also if a piece has no round price', () => {
  // 10 / 4 is 2.5 a piece; 12.3 / 3 times 3 may be off by a fraction, which the rounding removes.
  const lines = [lineOf({ title: 'Korma', qty: '4', price: '10' }), lineOf({ title: 'Naan', qty: '3', price: '12.3' })];
  expect(lines[0]).toEqual({ title: 'Korma', price: 2.5, qty: 4 });
  expect(totalOf(lines)).toBe(22.3);
});
