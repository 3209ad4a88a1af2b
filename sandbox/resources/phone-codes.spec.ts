/*
 * Checks log-in codes by SMS: ask for a code, read it from the sandbox's list of sent messages,
 * then verify it. The tests share one sandbox and its list of codes, so each uses phone numbers of
 * its own. They cover single use, expiry, and verifying without an id.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const invalid = { http: 400, body: { error: { message: 'The SMS verification code is invalid.' } } };

const send = async (number: string) => {
  const { verificationId } = (await sandbox.guest('POST /sms/codes', { number, timeout: 60 })).body;
  // The newest message comes first, so the first entry is the one just sent. Encoding matters
  // because a bare + in a query is read as a space.
  const [{ code }] = (await sandbox.guest(`GET /_sandbox/sms?number=${encodeURIComponent(number)}`)).body;
  return { verificationId, code, number };
};
const verify = (body: object) => sandbox.guest('POST /sms/verify', body);

it('a code works once, for the number that got it', async () => {
  const first = await send('+1 503 555 0101');
  await send('+1 503 555 0102');
  expect(first.code).toMatch(/^\d{6}$/);
  // A wrong guess must not use up the code, which still works on the next line.
  expect(await verify({ ...first, code: 'no' })).toMatchObject(invalid);
  expect(await verify(first)).toMatchObject({ http: 200, body: {} });
  expect(await verify(first)).toMatchObject(invalid);
});

it('a code lasts ten minutes', async () => {
  const sent = await send('+15035550103');
  // Eleven minutes is just past the ten that a code lasts.
  sandbox.world.clock.set(Date.now() + 11 * 60_000);
  expect((await verify(sent)).body.error.message).toBe('The SMS verification code has expired.');
  sandbox.world.clock.set(null);
});

it('without an id the newest code of the number counts, else the fixed one', async () => {
  const number = '+15035550104';
  expect(await verify({ verificationId: '', code: '000000', number })).toMatchObject({ http: 200 });
  const { code } = await send(number);
  // Once a real code has been sent to the number, the fixed one no longer counts.
  expect(await verify({ verificationId: '', code: '000000', number })).toMatchObject(invalid);
  expect(await verify({ verificationId: '', code, number })).toMatchObject({ http: 200 });
});

// 3, 0 and 16 digits, while 7 to 15 are allowed.
it.each(['+123', '', '+1234567890123456'])('no code is sent to %j', async (number) => {
  expect((await sandbox.guest('POST /sms/codes', { number })).http).toBe(400);
});
