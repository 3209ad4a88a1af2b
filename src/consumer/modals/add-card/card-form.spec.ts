/*
 * Checks the form's rules on one good card, changed a little in each row, with a fixed day in
 * place of the clock.
 */
import { detailsOf, refusalOf } from './card-form';

const CARD = { name: ' Mia Customer ', number: '4242 4242 4242 4242', expiry: '12 / 26', cvc: '123' };
/**
 * Months count from 0, so this is 23 December 2026: "12 / 26" still holds, "11 / 26" is over.
 */
const TODAY = new Date(2026, 11, 23);

// The last row breaks three fields and expects the name's message, which pins the order of the
// checks.
it.each([
  [{}, undefined],
  [{ name: '  ' }, 'NAME_REQUIRED'],
  [{ number: '' }, 'CARD_NUMBER_REQUIRED'],
  [{ number: '4242 4242 4242 4' }, 'INVALID_CARD_NUMBER'],
  [{ number: '3056 9309 0259 04' }, undefined],
  [{ expiry: '12 / 2' }, 'INVALID_EXPIRY_DATE'],
  [{ expiry: '11 / 26' }, 'INVALID_EXPIRY_DATE'],
  [{ expiry: '12 / 25' }, 'INVALID_EXPIRY_DATE'],
  [{ expiry: '01 / 27' }, undefined],
  [{ cvc: '12' }, 'INVALID_CCV'],
  [{ name: '', number: '', cvc: '' }, 'NAME_REQUIRED'],
])('a card with %j: %s', (change, message) => {
  expect(refusalOf({ ...CARD, ...change }, TODAY)?.message).toBe(message);
});

it('hands the processor digits without separators', () => {
  expect(detailsOf(CARD)).toEqual({
    name: 'Mia Customer',
    number: '4242424242424242',
    expMonth: 12,
    expYear: 26,
    cvc: '123',
  });
});
