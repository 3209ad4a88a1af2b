/*
 * Tests the control door of the sandbox, the paths under /_sandbox with which other tests steer
 * it: rules for coming requests, offline mode, the log, records, clock and reset. One server
 * serves all the tests, so each must leave it usable for the next. Rules and log are cleared
 * before each test; clock and offline mode are put back by the tests that change them.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());
// A rule that met no request would otherwise catch one of the next test, and old entries would
// upset the test that expects an exact log.
beforeEach(async () => {
  await sandbox.guest('DELETE /_sandbox/rules');
  await sandbox.guest('DELETE /_sandbox/requests');
});

const PLACE = '/api/geolocation';
const BADGE = '/api/public/badge';

test('a rule refuses, answers, fails or cuts the next request only', async () => {
  // Sets a rule, sends one request that it may catch and then a second that must succeed, which
  // shows that the rule is used up. A cut connection makes the call reject, so it is turned into
  // the word "cut" to compare it like any reply.
  const meet = async (rule: object) => {
    await sandbox.guest('POST /_sandbox/rules', { path: '/api/*', ...rule });
    const met = await sandbox.guest(`GET /v2${PLACE}`).catch(() => 'cut');
    expect((await sandbox.guest(`GET ${PLACE}`)).status).toBe('ok');
    return met;
  };
  // A refusal travels with HTTP 200 and says "error" in its body, and the rule's data is merged
  // with the code.
  expect(await meet({ code: 'no_luck', data: { msg: 'Later' } })).toMatchObject({
    http: 200,
    body: { status: 'error', data: { code: 'no_luck', msg: 'Later' } },
  });
  expect(await meet({ data: [1] })).toMatchObject({ status: 'ok', data: [1] });
  expect(await meet({ http: 503, body: { sorry: true } })).toMatchObject({ http: 503, body: { sorry: true } });
  expect(await meet({ drop: true })).toBe('cut');
  expect(await meet({ drop: 'after' })).toBe('cut');
  // A rule for POST lets both GET requests pass. It stays unspent until the next test clears the
  // rules.
  expect(await meet({ method: 'POST', code: 'x' })).toMatchObject({ status: 'ok' });
  expect(await meet({ method: ['GET'], code: 'x' })).toMatchObject({ status: 'ok' }); // that rule was refused
});

test('a held request waits until it is released', async () => {
  const { body } = await sandbox.guest('POST /_sandbox/rules', { path: BADGE, hold: true });
  const answers: string[] = [];
  // Not awaited here, because this request gets its answer only after the release further down.
  const held = sandbox.guest(`POST ${BADGE}`, { badge: 0 }).then(() => answers.push('held'));
  // Waits until the held request is in the log; its empty reply shows that it has arrived but is
  // not answered yet. Without this step the second request could come first and be the one that is
  // held.
  expect((await sandbox.guest(`GET /_sandbox/requests/wait?path=${BADGE}`)).body).toMatchObject({ reply: {} });
  await sandbox.guest(`POST ${BADGE}`, { badge: 0 }).then(() => answers.push('later'));
  await sandbox.guest(`POST /_sandbox/rules/${body.id}/release`);
  // The held answer has to be in the list before the order is compared.
  await held;
  expect(answers).toEqual(['later', 'held']);
});

test('offline cuts everything but the control door', async () => {
  await sandbox.guest('POST /_sandbox/offline', { offline: true });
  await expect(sandbox.guest(`GET ${PLACE}`)).rejects.toThrow();
  // This call has to get through while all else is cut, or nothing could bring the sandbox back.
  await sandbox.guest('POST /_sandbox/offline', { offline: false });
  expect((await sandbox.guest(`GET ${PLACE}`)).status).toBe('ok');
});

test('the log tells who asked what, and keeps no secret', async () => {
  await sandbox.customer('POST /v1/api/public/customers/update-email', {
    email: 'customer@example.com',
    password: 'x-1',
  });
  await sandbox.logIn('customer_email', 'customer@example.com');
  const { body } = await sandbox.guest('GET /_sandbox/requests?method=post&path=/**');
  // An array must match in length too, so these are the only two POST requests in the log. The
  // path is kept without /v1, the token is shown as the side and id of its owner, and the password
  // is masked.
  expect(body).toMatchObject([
    {
      method: 'POST',
      path: '/api/public/customers/update-email',
      headers: { authorization: 'customer:1001', contentType: 'application/json' },
      body: { email: 'customer@example.com', password: '***' },
      reply: { http: 200, status: 'ok' },
    },
    { path: '/oauth/token', query: 'user_type=customer_email', headers: { authorization: 'none' } },
  ]);
  // Looks through the whole log as text, so a secret in a field that nobody thought of is found
  // too.
  expect(JSON.stringify(body)).not.toMatch(/home-cooked|sandbox-key|x-1/);
});

test('records can be looked at, made, changed and deleted', async () => {
  const made = await sandbox.guest('POST /_sandbox/state/customers', { email: 'new@example.com', password: 'secret' });
  expect(made.body).toMatchObject({ id: expect.any(Number), email: 'new@example.com' });
  // The password goes in as plain text and does not come back, yet the login further down works
  // with it.
  expect(made.body).not.toHaveProperty('password');
  const path = `/_sandbox/state/customers/${made.body.id}`;
  expect((await sandbox.guest(`PATCH ${path}`, { firstName: 'Ada' })).body).toMatchObject({ firstName: 'Ada' });
  const ada = await sandbox.logIn('customer_email', 'new@example.com', 'secret');
  expect((await ada('GET /api/public/customers')).data).toMatchObject({ firstName: 'Ada', isEmailVerified: true });
  await sandbox.guest(`DELETE ${path}`);
  expect((await sandbox.guest(`GET ${path}`)).http).toBe(404);
  // The token was valid a moment ago; with its account deleted it is turned down.
  expect((await ada('GET /api/public/customers')).http).toBe(401);
  expect((await sandbox.guest('GET /_sandbox/state/secrets')).http).toBe(404);
});

test('documents are written for their listeners too', async () => {
  const path = '/_sandbox/state/documents';
  // The id of a document is a path with a slash in it, and it goes into the address as it is. A
  // single part such as "users" is refused with 400.
  await sandbox.guest(`POST ${path}`, { id: 'users/7', data: { a: 1 } });
  // The change is merged into the data, so a: 1 is still there beside b: 2.
  await sandbox.guest(`PATCH ${path}/users/7`, { data: { b: 2 } });
  expect((await sandbox.guest('POST /store/get', { path: 'users/7' })).body.data).toEqual({ a: 1, b: 2 });
  expect((await sandbox.guest(`GET ${path}/users/7`)).body).toMatchObject({ id: 'users/7', data: { a: 1, b: 2 } });
  await sandbox.guest(`DELETE ${path}/users/7`);
  expect((await sandbox.guest(`PATCH ${path}/users/7`, { data: {} })).http).toBe(404);
  expect((await sandbox.guest(`POST ${path}`, { id: 'users' })).http).toBe(400);
});

test('times may be told from now', async () => {
  await sandbox.guest('POST /_sandbox/clock', { now: '2030-05-01T10:20:00Z', timezoneOffset: 60 });
  const { body } = await sandbox.guest('PATCH /_sandbox/state/orders/3004', {
    dineInStart: 'today 18:00',
    dateAdded: '-3d',
  });
  // The clock stands one hour east of UTC, so 18:00 there is 17:00 in the record. Three days
  // before 10:20 on May 1 is April 28 at 10:20. The pattern leaves the last digit of the seconds
  // open, because the clock runs on after it is set.
  expect(body).toMatchObject({
    dineInStart: '2030-05-01T17:00:00.000',
    dateAdded: expect.stringMatching(/^2030-04-28T10:20:0/),
  });
  // Back to real time for the tests that follow.
  await sandbox.guest('POST /_sandbox/clock', { now: null });
});

// Stands last because the empty seed leaves no accounts, and the tests above need the customer.
test('a new start forgets everything', async () => {
  await sandbox.guest('PATCH /_sandbox/settings', { feedRadius: 5, place: { city: 'Salem' } });
  const { body } = await sandbox.guest('POST /_sandbox/reset', { seed: 'empty' });
  expect(body).toEqual({ customers: [], kitchens: [], menus: [], orders: [] });
  expect((await sandbox.guest('GET /_sandbox/settings')).body).toMatchObject({
    feedRadius: 0,
    place: { city: 'Portland' },
  });
  // The token from the start of the sandbox no longer belongs to anyone.
  expect((await sandbox.customer('GET /api/public/customers')).http).toBe(401);
});
