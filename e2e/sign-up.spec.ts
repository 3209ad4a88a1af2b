/*
 * Follows guests through registration, log-in, password reset and Facebook, each time from the
 * entry page by way of "Become Home Chef". The helpers above the tests fill the forms and read the
 * user whom the app keeps in the local storage, which tells who is logged in without relying on
 * the screen. Sandbox rules make single requests fail or lose their answers, and the tests then
 * repeat the step to see what the app kept. A wait made with registration() has to start before
 * the tap that sends the request.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

const openSignup = async (page: Page) => {
  await page.getByRole('button', { name: 'Become Home Chef' }).click();
  // Waiting for the heading keeps the next tap from landing while the entry page is still in
  // front.
  await expect(page.getByRole('heading', { name: 'Do You Love' })).toBeVisible();
};
/**
 * Exact, since "Password" is also a part of "Confirm Password" and "Email" of "Your email".
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const user = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem('USER')!));
/**
 * The method and the end of the address keep out other calls, such as those to customers/app-data.
 */
const registration = (page: Page) =>
  page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/api/public/customers'));

async function register(page: Page, email: string) {
  // Written in small letters on purpose: the app is expected to send and store "Vera Maria".
  await field(page, 'First Name').fill('vera maria');
  await field(page, 'Last Name').fill('Lund');
  await field(page, 'Email').fill(email);
  await field(page, 'Password').fill('olives');
  await tap(page, 'Register');
}

for (const query of ['', 'device=web']) {
  // The query is part of the title because Playwright refuses two tests of the same title in one
  // file.
  test(`a guest signs up by e-mail and goes on as the new customer ${query}`, async ({ openApp, page, sandbox }) => {
    await openApp(query);
    await openSignup(page);
    await tap(page, 'Register with Email');
    const sent = registration(page);
    await register(page, 'vera@example.com');
    expect((await sent).postDataJSON()).toMatchObject({ firstName: 'Vera Maria', password: 'olives', socialId: '' });

    await expect(page.getByRole('heading', { name: 'Phone Verification' })).toBeVisible();
    expect(await user(page)).toMatchObject({ email: 'vera@example.com', firstName: 'Vera Maria', loggedOut: false });
    // The user is stored on the device, but the password that was sent must not be stored with
    // them.
    expect(JSON.stringify(await user(page))).not.toContain('olives');
    expect(await sandbox.control('GET', '/mail?to=vera@example.com')).toHaveLength(1);
  });
}

test('before the registration, too, the mark stands in for pictures that do not load', async ({ openApp, page }) => {
  // Set before the app opens, so that even the first pictures fail and the marks have to take
  // their place.
  await page.route('**/assets/pictures/*.webp', (route) => route.abort());
  await openApp();
  await expect(page.locator('app-entry-point-page .logo-mark')).toHaveCount(2);
  await openSignup(page);
  await expect(page.locator('page-signup .logo-mark')).toHaveCount(1);
});

test('who has an account is led to the log-in, and from there into host mode', async ({ openApp, page }) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Register with Email');
  await register(page, 'host@example.com');
  const hint = page.getByText('Account already registered with this email. Please log in.');
  await expect(hint).toBeVisible();
  await page.goBack();
  // Playwright clicks only where the button itself would receive the tap, so a hint still lying
  // over it would hold this step up.
  await tap(page, 'Login'); // where the hint lay
  await expect(hint).toHaveCount(0);

  await field(page, 'Email').fill('host@example.com');
  // A wrong password first. Its toast has to go when the guest leaves the pages, which is checked
  // after the second step back.
  await field(page, 'Password').fill('home-fried');
  await tap(page, 'Log In');
  await expect(page.getByText('The e-mail or password is incorrect.')).toBeVisible();
  await expect(page.locator('ion-toast')).toHaveCount(1);
  await page.goBack();
  await expect(field(page, 'Password')).toHaveCount(0);
  await page.goBack();
  // The short limit asks that the toast goes along with the page, instead of staying until its own
  // time is up.
  await expect(page.locator('ion-toast')).toHaveCount(0, { timeout: 1000 });

  await openSignup(page);
  await tap(page, 'Login');
  await field(page, 'Email').fill('host@example.com');
  await field(page, 'Password').fill('home-cooked');
  await tap(page, 'Log In');
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();
  await expect(page.locator('ion-toast')).toHaveCount(0, { timeout: 1000 });
});

test('who forgot the password logs in with the new one', async ({ openApp, page, sandbox }) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Login');
  // Typed before the detour through the reset, to see that this old password is not in the field
  // on return.
  await field(page, 'Password').fill('home-fried');
  await tap(page, 'Forgot password');
  await field(page, 'Your email').fill('host@example.com');
  await tap(page, 'Request Code');
  await expect(field(page, 'Verification code')).toBeVisible();
  // The mail is read after the field for the code has appeared; the sandbox stands in for the
  // mailbox and hands out the code directly.
  const [mail] = await sandbox.control<{ code: string }[]>('GET', '/mail?to=host@example.com');
  await field(page, 'Verification code').fill(mail.code);
  await tap(page, 'Verify Code');
  await field(page, 'Confirm Password').fill('parsley');
  // The log-in page beneath has a field of this name too. The last visible one belongs to the page
  // on top.
  await field(page, 'Password').filter({ visible: true }).last().fill('parsley');
  await tap(page, 'Change Password');
  await tap(page, 'Ok');
  // The address was typed on the reset page and not on this one, so the app has to carry it over.
  await expect(field(page, 'Email')).toHaveValue('host@example.com');
  await expect(field(page, 'Password')).toHaveValue('');
  await field(page, 'Password').fill('parsley');
  await tap(page, 'Log In');
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();
});

test('a log-in whose account does not load leaves the guest as they were', async ({ openApp, page, sandbox }) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Login');
  const before = await user(page);
  // The log-in itself succeeds, but loading the account fails once. The guest kept in before must
  // then still be the stored user.
  await sandbox.control('POST', '/rules', { method: 'GET', path: '/api/public/customers', http: 500 });
  await field(page, 'Email').fill('customer@example.com');
  await field(page, 'Password').fill('home-cooked');
  await tap(page, 'Log In');
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  expect(await user(page)).toEqual(before);
  // Nothing is typed again, so the form has to have kept both fields after the failure.
  await tap(page, 'Log In');
  await expect.poll(() => user(page)).toMatchObject({ email: 'customer@example.com' });
});

test('a verified address counts as such though the app data after the log-in are lost', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Login');
  // This rule goes on failing the app data for the rest of the test, so the verified mark must
  // reach the stored user by another way.
  await sandbox.control('POST', '/rules', { path: '/api/public/customers/app-data', http: 500, times: 0 });
  await field(page, 'Email').fill('customer@example.com');
  await field(page, 'Password').fill('home-cooked');
  await tap(page, 'Log In');
  await expect.poll(() => user(page)).toMatchObject({ email: 'customer@example.com', isEmailVerified: true });
});

test('a registration without a network ends, and goes on later where it was', async ({ openApp, page, sandbox }) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Register with Email');
  await sandbox.control('POST', '/rules', { method: 'POST', path: '/api/public/customers', drop: true });
  await register(page, 'vera@example.com');
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  // The failed attempt ends on the entry page, from where the guest opens the form once more; it
  // still knows the address but not the password.
  await openSignup(page);
  await tap(page, 'Register with Email');
  await expect(field(page, 'Email')).toHaveValue('vera@example.com');
  await expect(field(page, 'Password')).toHaveValue('');

  // This time the account is made, and only the app does not hear of it.
  await sandbox.control('POST', '/rules', { method: 'POST', path: '/api/public/customers', drop: 'after' });
  await register(page, 'vera@example.com');
  await openSignup(page);
  await tap(page, 'Register with Email');
  // The server already has this account from the attempt whose answer was lost. The same address
  // and password must now lead on to the phone, not to the hint that the address is registered.
  await register(page, 'vera@example.com');
  await expect(page.getByRole('heading', { name: 'Phone Verification' })).toBeVisible();
});

test('a new customer from Facebook gets a copy of the photo there', async ({ openApp, page }) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Register with Facebook');
  await tap(page, 'Clara Winter (clara@example.com)');
  await expect(page.getByRole('heading', { name: 'Phone Verification' })).toBeVisible();
  // Polled, because the copy of the photo may be stored only after the next page has appeared. The
  // path shows that it is the app's own copy and not the address at Facebook.
  await expect.poll(async () => (await user(page)).thumbUrl).toMatch(/\/customer-media\/\d+\.jpg$/);
  expect(await user(page)).toMatchObject({ firstName: 'Clara', isSocialAccount: true });
});

test('Facebook without an e-mail address asks for that alone', async ({ openApp, page }) => {
  await openApp();
  await openSignup(page);
  await tap(page, 'Login');
  await tap(page, 'Login with Facebook');
  await tap(page, 'Hugo Marín (-)');
  // The log-in through Facebook takes the place of a password, so the form must not ask for one.
  await expect(field(page, 'Password')).toBeHidden();
  await field(page, 'Email').fill('hugo@example.com');
  const sent = registration(page);
  await tap(page, 'Register');
  // The first name and the social id come from Facebook and only the address from the form; all of
  // them have to meet in one request.
  expect((await sent).postDataJSON()).toMatchObject({
    firstName: 'Hugo',
    email: 'hugo@example.com',
    socialId: 'social-7002',
  });
  await expect(page.getByRole('heading', { name: 'Phone Verification' })).toBeVisible();
});

// Only the refused case names a message to wait for; in the other two, the test goes straight on
// to the registration.
for (const { end, person, says } of [
  { end: 'cancelled', person: 'Cancel' },
  { end: 'failed', person: 'Fail' },
  { end: 'refused', person: 'Clara Winter (clara@example.com)', says: 'The e-mail or password is incorrect.' },
]) {
  test(`a ${end} Facebook log-in leaves nothing to the next registration`, async ({ openApp, page, sandbox }) => {
    // An account with this address and a password exists beforehand, which is why the log-in of
    // the third case is refused.
    await sandbox.control('POST', '/state/customers', { email: 'clara@example.com', password: 'parsley' });
    await openApp();
    await openSignup(page);
    await tap(page, 'Register with Facebook');
    await tap(page, person);
    if (says) await expect(page.getByText(says)).toBeVisible();
    await tap(page, 'Register with Email');
    const sent = registration(page);
    await register(page, 'vera@example.com');
    // Details left over from the Facebook attempt would turn this into a social account, so the
    // request must carry the password from the form and no trace of that attempt.
    expect((await sent).postDataJSON()).toMatchObject({ password: 'olives', socialId: '', isSocialAccount: false });
  });
}
