/*
 * Checks the price rules of the menu editors, from the currency's limit to what stays in the field
 * while the host types.
 */
import { dropExcess, faultInPrice, limitOf, withoutExcess } from './menu-price';

// Limits below 10 are rounded to cents, so 0.499 gives 0.5; from 10 on they become whole numbers.
it.each([
  [undefined, 0.5],
  [0.499, 0.5],
  [12.6, 13],
])('takes the lowest price of the currency, %s, as %s', (lowest, limit) => expect(limitOf(lowest)).toBe(limit));

// The limit itself is too low, and an empty price counts as 0.
it.each([
  ['', 'MINIMUM_MENU_PRICE_ERROR'],
  ['0.5', 'MINIMUM_MENU_PRICE_ERROR'],
  ['0.51', undefined],
  ['12.', 'PLEASE_ENTER_NUMERIC_NUMBER'],
  ['.5', 'PLEASE_ENTER_NUMERIC_NUMBER'],
  ['12a', 'PLEASE_ENTER_NUMERIC_NUMBER'],
])('finds the fault of the price "%s"', (price, fault) => expect(faultInPrice(price, 0.5)).toBe(fault));

it.each([
  ['1.2.', '1.2'],
  ['12345', '1234'],
  ['1.23456', '1.2345'],
  ['1234.5', '1234.5'],
  ['9,5', '9.5'],
  ['9.5,', '9.5'],
])('keeps of %s what makes a price', (typed, kept) => expect(withoutExcess(typed)).toBe(kept));

it('lets whoever types within a price go on there', () => {
  const field = Object.assign(document.createElement('input'), { value: '1,5' });
  field.setSelectionRange(2, 2);
  // Setting a value would move the cursor to the end, so it has to be put back at 2.
  expect(dropExcess(field)).toBe('1.5');
  expect([field.value, field.selectionStart]).toEqual(['1.5', 2]);
});
