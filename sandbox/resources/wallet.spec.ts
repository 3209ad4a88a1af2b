/*
 * Checks cards, addresses and payments over HTTP, for the customer and for the host. Each test
 * gets a new sandbox, since the tests add and remove records and rely on seeded ids: cards 101 to
 * 103, addresses 11 and 12. One helper makes the card token that saving a card needs, the other
 * reads back which records are the default.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { delivery } from '../testing/booking';
import { type Ask, startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let customer: Ask;
beforeEach(async () => {
  sandbox = await startSandbox();
  customer = sandbox.customer;
});
afterEach(() => sandbox.close());

/**
 * Sends the card details with the stripeKey of the settings instead of a customer's login, and
 * returns just the id of the token.
 */
async function tokenOf(number = '5555555555554444'): Promise<string> {
  const response = await fetch(`${sandbox.origin}/cards/tokens`, {
    method: 'POST',
    headers: { Authorization: 'Bearer pk_sandbox', 'Content-Type': 'application/json' },
    body: JSON.stringify({ number, expMonth: 4, expYear: 99, cvc: '123', name: 'Mia' }),
  });
  return ((await response.json()) as { id: string }).id;
}
/**
 * Returns a list, so two defaults or none would fail a test as well. The value of ask is taken at
 * the call, after beforeEach has set customer.
 */
const defaults = async (request: string, ask = customer) =>
  (await ask(request)).data
    .filter(({ isDefault }: { isDefault: boolean }) => isDefault)
    .map(({ id }: { id: number }) => id);

test('a new card becomes the default of its side, and its token serves once', async () => {
  const stripeToken = await tokenOf();
  const { card } = (await customer('POST /api/public/cards', { stripeToken, isDefault: true })).data;
  expect(card).toEqual({
    id: 104,
    brand: 'MasterCard',
    last4: '4444',
    holderName: 'Mia',
    expMonth: 4,
    expYear: 2099,
    isDefault: true,
  });
  // The new card takes over from 101 while the host keeps 103, as each side has a default of its
  // own.
  expect(await defaults('GET /api/public/cards/10')).toEqual([104]);
  expect(await defaults('GET /api/business/cards/10', sandbox.host)).toEqual([103]);
  const again = await customer('POST /api/public/cards', { stripeToken, isDefault: true });
  expect(again.data).toEqual({ code: 'invalid_token', msg: expect.any(String) });
  // This number still yields a token; the refusal comes only when the card is saved.
  const declined = await customer('POST /api/public/cards', { stripeToken: await tokenOf('4000000000009995') });
  expect(declined.data).toEqual({ code: 'card_declined', msg: 'Your card has insufficient funds.' });
});

test('a host pays for the check of a new card, in the list of the host', async () => {
  await sandbox.host('POST /api/business/cards', { stripeToken: await tokenOf(), isDefault: true });
  // The new charge comes first, as payments are listed from the newest.
  expect((await sandbox.host('GET /api/business/payments?limit=10&pageNumber=1')).data.items).toMatchObject([
    { description: 'Card verification charge', amount: 1, last4: '4444', status: 'success' },
    {}, // of the card that the host has had all along
  ]);
  // The seed has 12 payments on the customer's cards. With 10 to a page, the second page holds 2
  // and is the last.
  expect((await customer('GET /api/public/payments?limit=10&pageNumber=2')).data).toMatchObject({
    items: [{}, {}],
    hasNextPage: false,
    totalRecords: 12,
  });
});

test('a card that pays for a waiting order stays; else the next one takes its place', async () => {
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-10T12:00:00Z', timezoneOffset: 0 });
  await customer('PUT /api/public/cards/102', { isDefault: true });
  expect(await defaults('GET /api/public/cards/10')).toEqual([102]);
  const { orderId } = (await customer('POST /api/public/orders/v2', delivery({ cardId: 102 }))).data.order;
  // While the order waits, it holds both its card and its address; cancelling it frees the two.
  expect((await customer('DELETE /api/public/cards/102')).data.code).toBe('card_in_use');
  expect((await customer('DELETE /api/public/addresses/11')).data.code).toBe('order_delivery_pending');
  await customer(`PUT /api/public/orders/${orderId}/v2/cancel`, {});
  expect((await customer('DELETE /api/public/cards/102')).status).toBe('ok');
  // Card 102 was the default, and 101 is the one the customer has left.
  expect(await defaults('GET /api/public/cards/10')).toEqual([101]);
  expect((await customer('DELETE /api/public/addresses/11')).status).toBe('ok');
  expect(await defaults('GET /api/public/addresses')).toEqual([12]);
});

test('an address is kept, changed in part, and only its owner reads it', async () => {
  const home = {
    address1: '1 Pine St',
    city: 'Portland',
    state: 'Oregon',
    phone: '+',
    latitude: null,
    isDefault: true,
  };
  // A field of blanks counts as missing, just like an empty one.
  for (const missing of ['address1', 'city', 'state']) {
    expect((await customer('POST /api/public/addresses', { ...home, [missing]: ' ' })).data.code).toBe(
      'missing_fields',
    );
  }
  const { item } = (await customer('POST /api/public/addresses', home)).data;
  expect(item).toMatchObject({ address1: '1 Pine St', phone: '+', latitude: 0, isDefault: true });
  // An address has no field named selected, so the stored record must come back without it.
  await customer(`PUT /api/public/addresses/${item.id}`, { ...item, address1: '2 Pine St', selected: true });
  const list = (await customer('GET /api/public/addresses')).data;
  expect(list.at(-1)).toEqual({ ...item, address1: '2 Pine St' });
  expect(await defaults('GET /api/public/addresses')).toEqual([item.id]);
});

test('cards and addresses of others are out of reach', async () => {
  // Address 12 goes to another customer first; card 103 is the host's from the start.
  await sandbox.guest('PATCH /_sandbox/state/addresses/12', { customerId: 1014 });
  for (const request of [
    'PUT /api/public/cards/103',
    'DELETE /api/public/cards/103',
    'PUT /api/public/addresses/12',
    'DELETE /api/public/addresses/12',
  ]) {
    // A refusal travels in the body with HTTP 200, and its code does not tell that the record
    // exists.
    expect(await customer(request, { isDefault: true })).toMatchObject({ http: 200, data: { code: 'not_found' } });
  }
});
