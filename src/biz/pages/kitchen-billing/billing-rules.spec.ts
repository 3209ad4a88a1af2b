/*
 * Checks the payout minimum, the fee and the payee's name, above all where the server's data is
 * missing or broken.
 */
import type { IPayout } from '../../../consumer/interfaces/billing';
import type { ICurrency } from '../../../consumer/interfaces/currency';
import { NOTHING_BILLED, beneficiaryOf, feeOf, minimumPayout } from './billing-rules';

const CURRENCIES = [
  { currencyCode: 'GBP', currentExchangeRate: 0.79 },
  { currencyCode: 'EUR', currentExchangeRate: 0.9 },
] as ICurrency[];

// 25 dollars at 0.79 are 19.75, rounded to 20; at 0.9 they are 22.5, rounded up to 23. PKR has no
// rate here, so the 25 stays.
it.each([
  ['GBP', 20, 'GBP 20'],
  ['EUR', 23, 'EUR 23'],
  ['PKR', 25, 'PKR 25'],
  ['', 25, '$25'],
])('the smallest payout of a kitchen in "%s" is %d', (code, amount, text) => {
  expect(minimumPayout(25, code, CURRENCIES)).toEqual({ amount, text });
});

it.each([
  ['{"value":{"value":12.5}}', 12.5],
  ['{"value":', 10],
])('the fee in %s is %d per cent', (Json, fee) => {
  expect(feeOf({ ...NOTHING_BILLED, billingMethod: { Json } })).toBe(fee);
});

// An empty account holder is passed over just like a missing one.
it.each([
  ['{"email":"omar@example.com","beneficiary_name":"Omar","account_holder_name":""}', 'Omar'],
  ['{"email":"omar@example.com"}', 'omar@example.com'],
  ['no record', ''],
])('%s is paid to "%s"', (metaData, name) => {
  expect(beneficiaryOf({ metaData } as IPayout)).toBe(name);
});
