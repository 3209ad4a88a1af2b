/*
 * Drives the password and email forms in a browser against a sandbox server, and checks that
 * people can still log in when an answer is late, lost or refused. Most steps follow one path:
 * openApp shows a page, a rule posted to the sandbox spoils a coming request, the form is sent,
 * and a message or a fresh start of the app shows the outcome. A rule must be in place before the
 * click that sends its request. With drop set to true the server never takes the change; with
 * 'after' it does, and just the answer is lost.
 */
import { holdBack } from './support/hold-back';
import { logOutElsewhere } from './support/log-out';
import { expect, test } from './support/test';

test('a forgotten password is replaced with the mailed code', async ({ openApp, page, sandbox }) => {
  await openApp('open=ForgotPasswordPage');
  const email = page.getByRole('textbox', { name: 'Your email' });
  await email.fill('nobody');
  await page.getByRole('button', { name: 'Request Code' }).click();
  await expect(page.getByText('Please enter valid email address.')).toBeVisible();
  // The message alone could pass while the field itself stays unmarked, so the attribute is
  // checked too, and checked again once the address is corrected.
  await expect(email).toHaveAttribute('aria-invalid', 'true');

  await email.fill('customer@example.com');
  await expect(email).not.toHaveAttribute('aria-invalid', 'true');
  await page.getByRole('button', { name: 'Request Code' }).click();
  const code = page.getByRole('textbox', { name: 'Verification code' });
  await code.fill('0000 ');
  await page.getByRole('button', { name: 'Verify Code' }).click();
  await expect(page.getByText('The code you entered is incorrect.')).toBeVisible();
  // The mails to this address come as a list and the first is used. With no mail sent, mail is
  // undefined and the next line throws, so an empty code is never tried.
  const [mail] = await sandbox.control<{ code: string }[]>('GET', '/mail?to=customer@example.com');
  await code.fill(mail.code);
  await page.getByRole('button', { name: 'Verify Code' }).click();

  // Names match by substring unless exact is set, so 'Password' would also find 'Confirm Password'
  // and the locator would be ambiguous.
  await page.getByRole('textbox', { name: 'Password', exact: true }).fill('new olives');
  await page.getByRole('textbox', { name: 'Confirm Password' }).fill('new olives');
  // The server takes it, but only the second attempt hears so: the code is used up by then.
  const path = '/api/public/customer-forgot-password/update-password';
  await sandbox.control('POST', '/rules', { path, drop: 'after' });
  // A login with the new password could reveal that the change went through. This rule spoils one
  // token request as well, so the first attempt has to end in the error.
  await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 500 });
  await page.getByRole('button', { name: 'Change Password' }).click();
  await expect(page.getByText('An error has occured while changing your password.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Change Password' }).click();
  await expect(page.getByText('Password changed successfully.')).toBeVisible();
});

test('phones leave a password as it is typed, also while it is shown', async ({ openApp, page }) => {
  await openApp('as=customer&open=ChangeCustomerPasswordPage');
  await page.getByRole('button', { name: 'Show' }).click();
  // The selector finds the fields by type=text, so it matches them only after Show has been
  // clicked. The count guards the loop below, which would pass without checking anything on an
  // empty list.
  const fields = page.locator('page-change-customer-password input[type=text]');
  await expect(fields).toHaveCount(3);
  // Runs inside the browser through evaluate, so it may use its argument but nothing else from
  // this module. The property autocapitalize gives 'none' also where the attribute says 'off'.
  const helps = (field: HTMLInputElement) => [
    field.autocapitalize,
    field.getAttribute('autocorrect'),
    field.spellcheck,
  ];
  for (const field of await fields.all()) expect(await field.evaluate(helps)).toEqual(['none', 'off', false]);
});

test('a changed password is the one that the next start logs in with', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer&open=ChangeCustomerPasswordPage');
  const fill = async (current: string, next: string) => {
    await page.getByRole('textbox', { name: 'Current Password' }).fill(current);
    await page.getByRole('textbox', { name: 'New Password' }).fill(next);
    await page.getByRole('textbox', { name: 'Confirm Password' }).fill(next);
    await page.getByRole('button', { name: 'Change Password' }).click();
  };
  // The account's password is 'home-cooked', so this attempt is refused by the server and must
  // leave the old password in force for the attempts below.
  await fill('home-fried', 'new olives');
  await expect(page.getByText('Please enter the correct current password.')).toBeVisible();
  const path = '/api/public/customers/update-password';
  await sandbox.control('POST', '/rules', { path, drop: true });
  await fill('home-cooked', 'new olives');
  await expect(page.getByText('An error has occured while changing your password.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await sandbox.control('POST', '/rules', { path, drop: 'after' }); // only the answer is lost
  // The form is sent again without being filled in, so it has to keep its three values after the
  // error.
  await page.getByRole('button', { name: 'Change Password' }).click();
  await expect(page.getByText('Password changed successfully.')).toBeVisible();

  // The wait starts before the page is loaded and is awaited afterwards. Started later, it could
  // miss a login that is sent early in the start.
  const logIn = page.waitForRequest((request) => request.url().includes('/oauth/token'));
  await page.goto('/');
  // The body is compared as raw form data, in which the space of 'new olives' is written as %20.
  expect((await logIn).postData()).toContain('password=new%20olives');
});

test('a new password logs in though nothing was heard of the change', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer&open=ChangeCustomerPasswordPage');
  await page.getByRole('textbox', { name: 'Current Password' }).fill('home-cooked');
  await page.getByRole('textbox', { name: 'New Password' }).fill('new olives');
  await page.getByRole('textbox', { name: 'Confirm Password' }).fill('new olives');
  await sandbox.control('POST', '/rules', {
    path: '/api/public/customers/update-password',
    delay: 500,
    drop: 'after',
  });
  // With times at 0 the rule goes on failing token requests until the rules are deleted below, so
  // the app can't learn by logging in that the change was taken.
  await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 500, times: 0 });
  await page.getByRole('button', { name: 'Change Password' }).click();
  await expect(page.getByText('An error has occured while changing your password.')).toBeVisible();

  await sandbox.control('DELETE', '/rules');
  // The first start has to cope with not knowing which password counts. The second shows that the
  // first left behind a login that works again.
  for (const start of ['first', 'second']) {
    await page.goto(`/?${start}`);
    await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
  }
  await page.getByRole('tab', { name: 'More' }).click();
  // The address proves that the customer's own account is open, which the Home tab alone would not
  // tell from a guest's.
  await expect(page.getByText('customer@example.com')).toBeVisible();
});

test('a new password that is confirmed after a log-out in another tab is not that of the next guest', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer&open=ChangeCustomerPasswordPage');
  await page.getByRole('textbox', { name: 'Current Password' }).fill('home-cooked');
  await page.getByRole('textbox', { name: 'New Password' }).fill('new olives');
  await page.getByRole('textbox', { name: 'Confirm Password' }).fill('new olives');
  const rule = { path: '/api/public/customers/update-password', hold: true };
  // The held request waits until its rule is released by this id. That fixes the order: change
  // sent, log-out in the other tab, and only then the answer.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', rule);
  await page.getByRole('button', { name: 'Change Password' }).click();
  await logOutElsewhere(page);
  await sandbox.control('POST', `/rules/${id}/release`);
  await expect(page.getByText('Password changed successfully.')).toBeVisible();
  await openApp();
  // The choice to continue as a customer shows that the late success did not leave a login behind
  // for this start.
  await expect(page.getByText('Continue as Customer')).toBeVisible();
});

test('whoever closes the app while a new address or password is on its way still logs in', async ({
  openApp,
  page,
  sandbox,
}) => {
  const home = page.getByRole('tab', { name: 'Home', exact: true });
  const changeEmail = async (address: string) => {
    await page.getByRole('button', { name: 'Edit' }).filter({ visible: true }).click();
    const field = page.getByRole('textbox', { name: 'Email' });
    await field.clear();
    // Types key by key instead of setting the value at once, so the field meets the surrounding
    // spaces as a person would enter them.
    await field.pressSequentially(` ${address} `);
    await page.getByRole('button', { name: 'Save' }).click();
  };
  await sandbox.control('POST', '/customers/1001/email', { verified: false });
  await openApp('as=customer&open=ModifyCustomerPage');
  const path = '/api/public/customers/update-email';
  const newEmail = await holdBack(page, `**${path}`);
  await changeEmail('mia@example.com');
  // Waiting for the caught request makes sure that the change was sent before the app is opened
  // anew. Until fetch is called the server knows just the old address.
  const request = await newEmail.caught;
  await openApp();
  await expect(home).toBeVisible();
  await request.fetch(); // the server takes it only now

  await openApp('open=ModifyCustomerPage');
  await sandbox.control('POST', '/rules', { path, drop: true }); // this one it never takes
  await changeEmail('ana@example.com');
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'Change Password' }).click();
  await page.getByRole('textbox', { name: 'Current Password' }).fill('home-cooked');
  await page.getByRole('textbox', { name: 'New Password' }).fill('new olives');
  await page.getByRole('textbox', { name: 'Confirm Password' }).fill('new olives');
  const newPassword = await holdBack(page, '**/update-password');
  // The button that led to this page has the same name, so the last match is taken to send the
  // form.
  await page.getByRole('button', { name: 'Change Password' }).last().click();
  await (await newPassword.caught).fetch();
  await openApp();
  await expect(home).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(page.getByText('mia@example.com')).toBeVisible();
  // Spreading localStorage copies its entries into a plain object that can be searched as one
  // string. Neither the old nor the new password may be readable there.
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toMatch(/new olives|home-cooked/);
});
