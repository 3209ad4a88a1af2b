/*
 * Checks how the server treats requests in general, whatever the resource: broken or oversized
 * bodies, odd values, preflights, cancelled requests and packed replies. Plain `fetch` is used
 * where status codes, headers or raw bodies matter, the sandbox's own callers elsewhere. All tests
 * share one sandbox, so each must leave it able to answer the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { dish } from './testing/dish';
import { type Ask, startSandbox } from './testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const VERIFY = '/api/public/customer-forgot-password/verify';
const json = { 'Content-Type': 'application/json' };

// `invalid_code` with 200 means that the body passed the parser, an empty one as {}, and the
// handler answered. 400 and 413 come from before the handler. The large body is 20 MiB of "x" plus
// two quotes, just over the limit; the deep one has 10,000 levels where 100 are allowed.
test.each([
  ['a broken body', { body: '{"email":', headers: json }, 400, 'bad_request'],
  ['an empty body', { body: '', headers: json }, 200, 'invalid_code'],
  ['no body at all', {}, 200, 'invalid_code'],
  ['a body that is too deep', { body: '['.repeat(10_000) + ']'.repeat(10_000), headers: json }, 400, 'bad_request'],
  ['a body that is too large', { body: `"${'x'.repeat(20 * 1024 * 1024)}"`, headers: json }, 413, 'too_large'],
  ['an unknown token, where none is needed', { headers: { Authorization: 'Bearer old' } }, 200, 'invalid_code'],
])('%s', async (_, request, http, code) => {
  const response = await fetch(sandbox.origin + VERIFY, { method: 'POST', ...request });
  expect(response.status).toBe(http);
  expect(await response.json()).toEqual({ status: 'error', data: { code } });
  expect(response.headers.get('Access-Control-Allow-Origin')).toBe('*');
});

test('what is odd is refused before anything changes', async () => {
  const { customer, host, guest, world } = sandbox;
  const times = /\d{4}-\d\d-\d\dT[\d:.]+/g; // those of the seed follow the clock
  const state = () => JSON.parse(world.store['text']().replace(times, '')).records;
  // Cannot be turned into a string: `String(odd)` throws. A handler that converts before it checks
  // would end in the general error reply instead of `missing_fields`.
  const odd = { toString: 1 };
  const menu = dish('2030-01-01T10:00:00', '2030-01-01T20:00:00');
  const address = { address1: '1 Main St', city: 'Portland', state: 'Oregon' };
  const before = state();
  // "constructor" is a name that every plain object inherits, so a careless lookup in a table of
  // allowed words would find it.
  const requests: [ask: Ask, request: string, body: object][] = [
    [host, 'POST /api/business/orders/confirm', { orderId: 3004, notify: 'x' }],
    [host, 'POST /api/business/orders/reject-order', { orderId: 3004, notify: odd }],
    [host, 'POST /api/business/orders/update-status', { orderId: 3004, shipStatus: 'prepared', notify: 'constructor' }],
    [host, 'POST /api/business/offers/v2', { ...menu, notify: 'x' }],
    [host, 'POST /api/business/offers/v2', { ...menu, deliveryHours: '{"time":"10"}' }],
    [host, 'POST /api/business/offers/SuspendOrActivate', { action: 'activate', offers: [{ id: 202, time: odd }] }],
    [host, 'PUT /api/businesses/101', { dineInPhotos: '["photo.jpg"]' }],
    [host, 'PUT /api/businesses/101', { dineInPhotos: 5 }],
    [customer, 'POST /api/public/addresses', { ...address, isDefault: 'x' }],
    [customer, 'PUT /api/public/addresses/12', { ...address, isDefault: odd }],
    [guest, 'POST /api/public/customers', { email: '', password: 'x', deviceToken: odd }],
  ];
  for (const [ask, request, body] of requests) {
    expect((await ask(request, body)).data, request).toEqual({ code: 'missing_fields' });
  }
  // Compared once after all requests, with the times removed because they move with the clock.
  expect(state()).toEqual(before);
  // The same field accepts an empty text, so the refusals above were about the values. It comes
  // after the comparison, as this request may write.
  expect((await host('PUT /api/businesses/101', { dineInPhotos: '' })).status).toBe('ok');
});

test('browsers may ask from anywhere', async () => {
  const response = await fetch(`${sandbox.origin}/v2/api/businesses/101`, {
    method: 'OPTIONS',
    headers: { Origin: 'http://localhost:8100', 'Access-Control-Request-Method': 'PUT' },
  });
  expect(response.status).toBe(204);
  expect(response.headers.get('Access-Control-Allow-Methods')).toContain('PUT');
  // The pattern also fixes the order of the two names, which follows the `allowedHeaders` list in
  // server.ts.
  expect(response.headers.get('Access-Control-Allow-Headers')).toMatch(/Authorization.*X-Store-Key/);
});

test('a request that is cancelled half-way disturbs nobody', async () => {
  const rule = await sandbox.guest('POST /_sandbox/rules', { path: '/api/categories', hold: true });
  const leave = new AbortController();
  const left = fetch(`${sandbox.origin}/api/categories`, { signal: leave.signal });
  // Without this wait the abort could come before the request has reached the server, and nothing
  // would be tested.
  await sandbox.guest('GET /_sandbox/requests/wait?path=/api/categories');
  leave.abort();
  await expect(left).rejects.toThrow();
  // Only now does the held request go on, with its caller gone. The next line shows that the same
  // path still answers.
  await sandbox.guest(`POST /_sandbox/rules/${rule.body.id}/release`);
  expect((await sandbox.guest('GET /api/categories')).status).toBe('ok');
});

test('long replies travel packed to whoever can unpack them', async () => {
  // `fetch` unpacks the body itself, so the check for all 20 categories holds for both encodings
  // and only the header tells them apart.
  const ask = async (encoding: string) => {
    const response = await fetch(`${sandbox.origin}/api/categories`, { headers: { 'Accept-Encoding': encoding } });
    expect((await response.json()).data).toHaveLength(20);
    return response.headers.get('Content-Encoding');
  };
  expect(await ask('gzip, br')).toBe('gzip');
  expect(await ask('identity')).toBeNull();
});
