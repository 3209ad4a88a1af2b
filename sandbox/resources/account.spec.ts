/*
 * Tests accounts through the HTTP interface: guests, sign-up, profile updates, a change of e-mail
 * and a forgotten password. One sandbox is started for the whole file, so the tests share its
 * accounts, mails and clock, and what one changes is still there for the next. Logging in returns
 * a function that sends requests as that person, which lets a test compare several sessions side
 * by side.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Ask, startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const SIGN_UP = 'POST /api/public/customers';
const mail = async (to: string) => {
  const { mails } = sandbox.world;
  // `sendMail` puts new mails at the front, so this finds the latest one to the address.
  return mails.find((one) => one.to === to);
};

/** All browsers send the same serial number. */
const asGuest = async (password: string): Promise<Ask> => {
  // An empty e-mail is what makes the new account a guest.
  const sent = { email: '', firstName: 'GUEST_', password, serialNumber: 'browser', latitude: 0, longitude: 0 };
  expect((await sandbox.guest(SIGN_UP, sent)).status).toBe('ok');
  return sandbox.logIn('customer', 'browser', password);
};

test('guests of one serial number are told apart by password, and start where their address is', async () => {
  // Same serial number, different passwords: the log-in has to find the right one of two accounts.
  const [first, second] = [await asGuest('one'), await asGuest('two')];
  const [a, b] = [await first('GET /api/public/customers'), await second('GET /api/public/customers')];
  expect(a.data.id).not.toBe(b.data.id);
  expect(a.data).toMatchObject({ email: '', latitude: 45.5231, countryISO: 'US', isGovernmentIdVerified: null });
  // A password that no guest of this serial number has must not open either account.
  await expect(sandbox.logIn('customer', 'browser', 'three')).rejects.toThrow();
});

test('a sign-up takes over what the guest marked, not what another account did', async () => {
  const guest = await asGuest('keeps');
  await guest('POST /api/public/subscriptions/add', { businessId: 103 });
  await guest('POST /api/public/wishlist', { offerId: 207 });
  const sent = { email: 'Ada@example.com', password: 'secret', firstName: 'Ada', serialNumber: 'browser' };
  // Sent with the guest's session, not by `sandbox.guest`, because the lists are taken from the
  // account that makes the request.
  const { data } = await guest(SIGN_UP, sent);
  expect(data).toMatchObject({ code: 'customer_create_success', result: { firstName: 'Ada', isEmailVerified: false } });
  // The reply contains the customer record, which must not carry the password along.
  expect(JSON.stringify(data)).not.toContain('secret');
  const ada = await sandbox.logIn('customer_email', 'ada@example.com', 'secret');
  expect((await ada('GET /api/public/subscriptions')).data.items).toMatchObject([{ id: 103, isSubscribed: true }]);
  expect((await ada('GET /api/public/wishlist')).data.items).toMatchObject([{ id: 207, isWishList: true }]);

  // The caller now has an e-mail and is no guest, so the third account starts with empty lists.
  await ada(SIGN_UP, { ...sent, email: 'second@example.com' });
  const second = await sandbox.logIn('customer_email', 'second@example.com', 'secret');
  expect((await second('GET /api/public/subscriptions')).data.items).toEqual([]);
  // The guest still has its own subscription: the lists were copied, not moved.
  expect((await guest('GET /api/public/subscriptions')).data.items).toHaveLength(1);
});

// The first address differs from an existing one only in case. The third is 61 × 4 + 12 = 256
// characters long.
test.each([
  [{ email: 'CUSTOMER@example.com', password: 'x' }, 'email_exists'],
  [{ email: 'nobody', password: 'x' }, 'invalid_email'],
  [{ email: `${'long'.repeat(61)}@example.com`, password: 'x' }, 'invalid_email'],
  [{ email: 'new@example.com' }, 'missing_fields'],
  [{ email: 'new@example.com', password: '' }, 'missing_fields'],
])('a sign-up with %o is refused as %s', async (fields, code) => {
  // A refusal still comes with HTTP status 200; the error is told in the body.
  expect(await sandbox.guest(SIGN_UP, fields)).toMatchObject({ http: 200, status: 'error', data: { code } });
});

test('an update changes what is sent, null clears, and the rest is not the app’s to decide', async () => {
  const update = 'PUT /api/public/customers/1001';
  const read = async () => (await sandbox.customer('GET /api/public/customers')).data;
  const photos = `["${sandbox.origin}/cdn/customer-media/1.jpg", "b"]`;
  const before = await read();

  // The second group holds fields that the app may not set, such as `id` and `email`. They are
  // ignored without an error, and so is `selected`.
  await sandbox.customer(update, {
    ...{ firstName: 'Mia-Lou', thumbUrl: null, countryIso: 'CA', governmentIdPhotos: photos, selected: true },
    ...{ id: 5, email: 'x@example.com', isEmailVerified: false, isGovernmentIdVerified: true, isActive: false },
  });
  // Comparing with the whole earlier record also catches a change to a field that isn't named
  // here. `countryIso` is sent but read back as `countryISO`, and null for a text becomes an empty
  // text.
  expect(await read()).toEqual({
    ...before,
    ...{ firstName: 'Mia-Lou', thumbUrl: '', countryISO: 'CA', governmentIdPhotos: photos },
  });

  // The decision comes from outside the app; a rejection also removes the photos.
  await sandbox.guest('POST /_sandbox/customers/1001/identity', { accepted: false });
  expect(await read()).toMatchObject({ isGovernmentIdVerified: false, governmentIdPhotos: null });
  // Null is the one value the app may send here: it puts the decision back to open.
  await sandbox.customer(update, { isGovernmentIdVerified: null });
  expect((await read()).isGovernmentIdVerified).toBeNull();

  for (const wrong of [{ latitude: 'north' }, { timezoneOffset: 1e12 }]) {
    // The valid name travels with a wrong value, and the last line of the test checks that it was
    // not saved.
    expect((await sandbox.customer(update, { firstName: 'Eve', ...wrong })).data.code).toBe('missing_fields');
  }
  expect((await sandbox.customer('PUT /api/public/customers/1002', { firstName: 'Eve' })).data.code).toBe('not_found');
  expect((await read()).firstName).toBe('Mia-Lou');
});

test('a new e-mail is the log-in name at once and has to be verified', async () => {
  const change = 'POST /api/public/customers/update-email';
  // A session of the business side is not accepted on a customer's route.
  expect((await sandbox.host(change, {})).http).toBe(401);
  const omar = await sandbox.logIn('customer_email', 'host@example.com');
  expect((await omar(change, { email: 'customer@example.com' })).data.code).toBe('email_exists');
  // Asked before the change, while the old address still counts as verified; the same request
  // succeeds at the end of the test.
  expect((await omar('POST /api/public/customers/resend-email')).data.code).toBe('already_verified');
  await omar(change, { email: 'omar@example.com' });
  // The new address works for the business log-in at once, without opening the link, and the
  // kitchen's own e-mail has followed.
  const host = await sandbox.logIn('business_manager', 'omar@example.com');
  const { info } = (await host('GET /api/businesses/check-status')).data;
  expect(info.businesses[0].business).toMatchObject({ businessEmail: 'omar@example.com', isEmailVerified: false });

  const { link } = (await mail('omar@example.com'))!;
  expect(link).toContain(`${sandbox.origin}/mail/verify/`);
  expect((await omar('POST /api/public/customers/resend-email')).status).toBe('ok');
});

test('a forgotten password is replaced with the mailed code, once and in time', async () => {
  const path = 'POST /api/public/customer-forgot-password';
  const email = 'customer@example.com';
  // Reduces a reply to `ok` or its refusal code. `fields` comes last, so a step can replace the
  // e-mail.
  const ask = async (step: string, fields: object) => {
    const { status, data } = await sandbox.guest(path + step, { email, ...fields });
    return status === 'ok' ? 'ok' : data.code;
  };
  expect(await ask('', { email: 'nobody@example.com' })).toBe('email_not_registered');
  // No code has been requested yet, so an empty one must not match the missing one.
  expect(await ask('/verify', { code: '' })).toBe('invalid_code');
  await ask('', {});
  const { code } = (await mail(email))!;
  expect(code).toMatch(/^\d{4}$/);
  expect(await ask('/verify', { code })).toBe('ok');
  // A refused password does not use up the code, which is why the next line can still succeed with
  // it.
  expect(await ask('/update-password', { code, password: '' })).toBe('invalid_password');
  expect(await ask('/update-password', { code, password: 'fresh' })).toBe('ok');
  // The successful change removed the code.
  expect(await ask('/update-password', { code, password: 'again' })).toBe('invalid_code');
  await sandbox.logIn('customer_email', email, 'fresh');
  await expect(sandbox.logIn('customer_email', email)).rejects.toThrow();

  await ask('', {});
  const late = (await mail(email))!.code;
  // One minute past the 30 for which a code is valid.
  await sandbox.guest('POST /_sandbox/clock', { now: new Date(Date.now() + 31 * 60_000).toISOString() });
  expect(await ask('/verify', { code: late })).toBe('invalid_code');
  // Null takes the clock back, so that later tests don't run in the shifted time.
  await sandbox.guest('POST /_sandbox/clock', { now: null });
});
