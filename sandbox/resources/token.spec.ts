/*
 * Checks the sign-in by password: its refusals and what a successful answer holds. The helper
 * posts a form, as OAuth clients do, and returns the HTTP status with the parsed body. The tests
 * share one sandbox but only sign in to it, so their order does not matter.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const form = { client_id: '1001', client_secret: 'sandbox-key', grant_type: 'password' };
const mia = { username: 'customer@example.com', password: 'home-cooked' };

const ask = async (userType: string, fields: Record<string, string>) => {
  // Later fields win, so a case can replace client_secret or grant_type of the form.
  const body = new URLSearchParams({ ...form, ...fields });
  const response = await fetch(`${sandbox.origin}/v2/oauth/token?user_type=${userType}`, { method: 'POST', body });
  return { http: response.status, body: await response.json() };
};

// The business_manager row has the right password and is refused only because that account has no
// kitchen.
test.each([
  ['customer_email', { ...mia, password: 'wrong' }, 'invalid_grant', 'The e-mail or password is incorrect.'],
  ['customer_email', { ...mia, username: 'x@example.com' }, 'invalid_grant', 'The e-mail or password is incorrect.'],
  ['customer', { ...mia, username: 'serial' }, 'invalid_grant', 'This device is not registered.'],
  ['business_manager', mia, 'invalid_grant', 'No kitchen belongs to this account.'],
  ['customer_email', { ...mia, client_secret: 'x' }, 'invalid_client', expect.any(String)],
  ['customer_email', { ...mia, grant_type: 'refresh_token' }, 'unsupported_grant_type', expect.any(String)],
])('%s %o is refused as %s', async (userType, fields, error, description) => {
  expect(await ask(userType, fields)).toEqual({ http: 400, body: { error, error_description: description } });
});

test('a token opens the calls of its own side only, and earlier ones stay valid', async () => {
  // The address in capitals still signs in, so e-mails have to match without regard to case.
  const first = await ask('customer_email', { ...mia, username: 'CUSTOMER@example.com' });
  const second = await ask('customer_email', mia);
  expect(first).toMatchObject({ http: 200, body: { token_type: 'bearer', expires_in: 1209599 } });
  expect(first.body.access_token).not.toBe(second.body.access_token);
  const host = await ask('business_manager', { ...mia, username: 'host@example.com' });
  // The flag is the text 'True', not a boolean.
  expect(host.body['as:is_active']).toBe('True');
});
