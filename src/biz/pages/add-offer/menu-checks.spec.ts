/*
 * Runs both checks over tables of input and compares the returned key, where undefined means no
 * fault.
 */
import { Constants } from '../../../consumer/services/backend/constants';
import { faultInPrice, validateStep2 } from './menu-checks';

// The number 0 counts as no price, but the text 0 is one and fails on the limit. The limit itself
// is still too low: 0.5 fails, 0.51 passes.
it.each([
  ['', 'ADD_MENU_PRICE'],
  [0, 'ADD_MENU_PRICE'],
  ['.', 'PLEASE_ENTER_VALID_PRICE'],
  ['12.', 'PLEASE_ENTER_NUMERIC_NUMBER'],
  ['abc', 'PLEASE_ENTER_NUMERIC_NUMBER'],
  ['0', 'MINIMUM_MENU_PRICE_ERROR'],
  ['0.5', 'MINIMUM_MENU_PRICE_ERROR'],
  ['0.51', undefined],
  [9, undefined],
])('checks the price %j', (price, fault) => expect(faultInPrice(price, 0.5)).toBe(fault));

// The first row has both faults, and the hours are reported first. Equal hours pass.
it.each([
  [11, 10, 0, true, 'DELIVERY_AFTER_INVALID'],
  [10, 10, 0, true, 'ADD_VARIATION_ITEMS_ERROR'],
  [10, 11, 0, false, undefined],
  [10, 11, 1, true, undefined],
])('checks order hours and items: %#', (orderBefore, deliveryStartsAfter, items, hasVariations, fault) => {
  const { hours } = Constants;
  const times = { orderBefore: hours[orderBefore], deliveryStartsAfter: hours[deliveryStartsAfter] };
  const lstVariations = [{ title: 'Plate', price: 1 }].slice(0, items);
  expect(validateStep2(times, { hasVariations, lstVariations })).toBe(fault);
});
