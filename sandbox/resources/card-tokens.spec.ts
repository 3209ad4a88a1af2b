/*
 * Sends card details to the token endpoint and checks both the reply and the record that the store
 * keeps. Each request starts from one valid card with a few fields changed, so a refusal can only
 * come from the changed part or from the key. Replies are read as raw HTTP status and body,
 * because this endpoint does not use the envelope of the other routes.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const card = { number: '4242424242424242', expMonth: 12, expYear: 99, cvc: '123', name: 'Mia Customer' };

const ask = (changes: object, key = 'pk_sandbox') => sandbox.asker(key)('POST /cards/tokens', { ...card, ...changes });

// Cards that are to fail later still get a token here; the last column is only recorded with it.
// The number made of nines has a valid check digit but matches no brand pattern, hence Unknown.
it.each([
  ['4242 4242 4242 4242', 'Visa', 'works'],
  ['5555555555554444', 'MasterCard', 'works'],
  ['378282246310005', 'American Express', 'works'],
  ['30569309025904', 'Diners Club', 'works'],
  ['6011111111111117', 'Discover', 'works'],
  ['3566002020360505', 'JCB', 'works'],
  ['9999999999999995', 'Unknown', 'works'],
  ['4000000000009995', 'Visa', 'refused'],
  ['4000000000009979', 'Visa', 'order_refused'],
  ['4000000000000341', 'Visa', 'charge_fails'],
])('%s becomes a token for a %s card that %s', async (number, brand, behaviour) => {
  const { http, body } = await ask({ number });
  expect([http, body]).toEqual([200, { id: expect.stringMatching(/^tok_/) }]);
  const kept = sandbox.world.store.cardTokens.all().at(-1);
  expect(kept).toMatchObject({ brand, behaviour, last4: number.slice(-4), expMonth: 12, expYear: 2099 });
  // Neither the card number nor the token itself may appear in the kept record. The spaces go
  // first, because a number kept by mistake could be there without them.
  expect(JSON.stringify(kept)).not.toMatch(new RegExp(`${number.replaceAll(' ', '')}|${body.id}`));
});

it.each([
  [{ number: '4242424242424241' }, 'Your card number is incorrect.'],
  [{ number: '4000000000000002' }, 'Your card was declined.'],
  [{ number: '4000000000000069' }, 'Your card has expired.'],
  [{ number: '4000000000000127' }, "Your card's security code is incorrect."],
  [{ expMonth: 13 }, "Your card's expiration month is invalid."],
  [{ expYear: 2001 }, "Your card's expiration year is invalid."],
  [{ cvc: '12' }, "Your card's security code is invalid."],
])('%j is refused', async (changes, message) => {
  expect(await ask(changes)).toMatchObject({ http: 402, body: { error: { message } } });
});

it('a card is good until the end of its month', async () => {
  const { clock } = sandbox.world;
  // On the last day of May 2031 a card for 5/31 is still good, while one for 4/31 is past.
  clock.set(Date.parse('2031-05-31T12:00:00Z'));
  expect((await ask({ expMonth: 5, expYear: 31 })).http).toBe(200);
  expect((await ask({ expMonth: 4, expYear: 31 })).http).toBe(402);
  clock.set(null);
});

it('another key is refused', async () => {
  expect(await ask({}, 'pk_other')).toMatchObject({
    http: 401,
    body: { error: { message: 'Invalid API key provided.' } },
  });
});
