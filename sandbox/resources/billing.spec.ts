/*
 * Follows one kitchen's money through a payout: the opening balance, refused and accepted
 * requests, then what is left once the payout is processed. It is a single test because each
 * balance builds on the step before.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const billing = async () => (await sandbox.host('GET /api/business/billing')).data;
const ask = (amount: number) =>
  sandbox.host('POST /api/business/payouts', {
    ...{ payoutType: 'paypal', metaData: '{"email":"host@example.com"}', is_default: false, status: 'pending' },
    amount,
  });

test('the platform keeps its fee, and a payout settles the orders it is for', async () => {
  const before = await billing();
  // The fee is 10 per cent of 190, so 19, and the cash is taken off as well: 190 - 19 - 42 = 129.
  expect(before).toMatchObject({
    remittance: { totalAmount: 190, payableAmount: 129 },
    remitanceDetails: { CashTotalAmount: 42, CreditCardTotalAmount: 148 },
    billableAmount: 19,
    pendingPayoutRequest: null,
  });
  expect(JSON.parse(before.billingMethod.Json).value.value).toBe(10);

  for (const amount of [0, 128.98, 190]) expect((await ask(amount)).data.code).toBe('invalid_amount');
  // The 0.004 above the payable 129 rounds to no difference, so the request passes, and the amount
  // is kept as sent.
  const { id } = (await ask(129.004)).data;
  expect((await ask(129)).data.code).toBe('request_exists');
  expect((await billing()).pendingPayoutRequest).toMatchObject({ payoutType: 'paypal', amount: 129.004 });

  // What is served after the request waits for the next payout.
  await sandbox.guest('POST /_sandbox/orders/3003/status', { status: 'checked_in' });
  await sandbox.guest(`POST /_sandbox/payouts/${id}/processed`);
  // Only order 3003 is open now: 12.5 less a fee of 1.25 leaves 11.25.
  expect(await billing()).toMatchObject({
    remittance: { totalAmount: 12.5, ordersCount: 1, payableAmount: 11.25 },
    pendingPayoutRequest: null,
    billedOrdersCount: before.remittance.ordersCount,
  });
});
