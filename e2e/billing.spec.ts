/*
 * Follows a host's money from the sums on the Billing tab to a requested payout, including the
 * e-mail addresses a payout can go to. The customer record and the settings in the sandbox are
 * changed behind the app's back, as another phone or the server would do. Failing, held and
 * dropped requests then show whether the app tells a payout that was made from one that was not,
 * and whether it loads again when the host returns.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from './support/sandbox';
import { comeBack, expect, shown, test } from './support/test';

const BILLING = '/api/business/billing';
const billing = (page: Page) => page.locator('page-kitchen-billing');
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });

const setMinimum = (sandbox: Sandbox, MIN_REQUEST_PAYOUT_USD: string) =>
  sandbox.control('PATCH', '/settings', { appSettings: { MIN_REQUEST_PAYOUT_USD } });

/**
 * The addresses lie in the customer's record as JSON text within a field, so they are parsed
 * before a comparison.
 */
const payoutEmails = async (sandbox: Sandbox) => {
  const { paymentEmails } = await sandbox.control<{ paymentEmails: string }>('GET', '/state/customers/1002');
  return JSON.parse(paymentEmails);
};

test('a host asks for a payout, from the minimum on and with an address', async ({ openApp, page, sandbox }) => {
  // One dollar above the $ 129 that can be paid out, so the request must be turned down; below, a
  // minimum of exactly 129 lets it through.
  await setMinimum(sandbox, '130');
  await openApp('as=host');
  await page.getByRole('tab', { name: 'Billing' }).click();
  // The fee is a tenth of the total: 190 less 19 leaves 171.
  await expect(billing(page)).toContainText(/Total\s*12\s*\$ 190\s*Kitchnest Fee\s*10%\s*-\s*\$ 19\s*\$ 171/);
  await expect(billing(page)).toContainText(/Remittance\s*\$ 129/);
  await button(page, 'Request Payment').click();
  await expect(shown(page, /should be greater than USD 130/)).toBeVisible();

  await setMinimum(sandbox, '129');
  // The app is started again so that it reads the changed minimum.
  await openApp('as=host');
  await page.getByRole('tab', { name: 'Billing' }).click();
  await button(page, 'Request Payment').click();
  // The amount is enough now, but no address is known yet, so this has to fail as well.
  await page.locator('page-payout-request').getByRole('button', { name: 'Request' }).click();
  await expect(shown(page, 'Please enter valid email address').last()).toBeVisible();

  await button(page, 'Paypal Email').click();
  const field = page.getByRole('textbox', { name: 'Please enter valid email address' });
  await field.fill('omar@example');
  await button(page, 'Save').click();
  await expect(shown(page, 'Please provide a valid email address.')).toBeVisible();
  await field.clear();
  await field.pressSequentially(' omar@example.com '); // as phones suggest it, or as it was copied
  await sandbox.control('POST', '/rules', { method: 'PUT', path: '/api/public/customers/1002', http: 500 });
  await button(page, 'Save').click();
  await expect(shown(page, 'Error, Please try again later')).toBeVisible();
  // The spaces are gone and the text is still there after the failed save, so the next tap can
  // send it unchanged.
  await expect(field).toHaveValue('omar@example.com');
  await button(page, 'Save').click();
  await expect(field).toBeHidden();
  await page.locator('page-payout-emails-ls').getByRole('button', { name: 'Back' }).click();

  await expect(page.locator('page-payout-request')).toContainText('omar@example.com');
  // The payout is held so that the host can try to leave while it is still under way.
  const slow = { method: 'POST', path: '/api/business/payouts', hold: true };
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', slow);
  await page.locator('page-payout-request').getByRole('button', { name: 'Request' }).click();
  await page.goBack(); // too early
  // From here on the sums cannot be loaded. That the payout shows as pending below must then come
  // from the app's own knowledge of the successful request.
  const reload = await sandbox.control<{ id: number }>('POST', '/rules', { path: BILLING, http: 500, times: 0 });
  // The wait starts before the release, since the reload may follow the payout's answer at once.
  const reloaded = page.waitForResponse(`**${BILLING}`);
  await sandbox.control('POST', `/rules/${id}/release`);
  await reloaded;
  await expect(shown(page, /request to draw payment has been received/)).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(billing(page)).toContainText('Your payout request is pending.');
  // The payout succeeded, so the failed reload behind it must not raise an error message.
  await expect(page.locator('ion-toast')).toHaveCount(0);

  await sandbox.control('DELETE', `/rules/${reload.id}`);
  // Leaving the tab and returning loads the sums again, now with the details of the payout from
  // the server.
  await page.getByRole('tab', { name: 'Menu' }).click();
  await page.getByRole('tab', { name: 'Billing' }).click();
  await expect(billing(page)).toContainText(/omar@example\.com\s*Payout Type\s*Paypal\s*Amount\s*\$ 129/);
  await expect(button(page, 'Request Payment')).toHaveCount(0);
});

test('one payout address is removed alone, and the first one left takes its place', async ({
  openApp,
  page,
  sandbox,
}) => {
  // The default stands in the middle, so its removal shows both that the first one left becomes
  // the default and that the last one stays as it was.
  const entries = ['a', 'b', 'c'].map((name) => ({ email: `${name}@example.com`, isDefault: name === 'b' }));
  await sandbox.control('PATCH', '/state/customers/1002', { paymentEmails: JSON.stringify(entries) });
  await openApp('as=host&open=PayoutEmailsLsPage');
  const rows = page.locator('page-payout-emails-ls li');
  await expect(rows).toHaveText(['a@example.com', 'b@example.com', 'c@example.com']);
  await button(page, 'Delete b@example.com').click();
  await expect(shown(page, 'Are you sure you want to delete this b@example.com')).toBeVisible();
  await button(page, 'Continue').click();
  await expect(rows).toHaveText(['a@example.com', 'c@example.com']);
  // Read from the sandbox and not from the screen, because the new default has to be saved too.
  expect(await payoutEmails(sandbox)).toEqual([
    { email: 'a@example.com', isDefault: true },
    { email: 'c@example.com', isDefault: false },
  ]);
});

test('a payout goes to the address that the host has chosen on another phone', async ({ openApp, page, sandbox }) => {
  await openApp('as=host');
  const choose = (email: string) => {
    const paymentEmails = JSON.stringify([{ email, isDefault: true }]);
    return sandbox.control('PATCH', '/state/customers/1002', { paymentEmails });
  };
  const request = page.locator('page-payout-request');
  // The second round is the real test: an address remembered from the first one would show up
  // here.
  for (const email of ['old@example.com', 'new@example.com']) {
    await choose(email);
    await page.getByRole('tab', { name: 'Menu' }).click();
    await page.getByRole('tab', { name: 'Billing' }).click();
    await button(page, 'Request Payment').click();
    await expect(request).toContainText(email);
    await page.goBack();
    // The request page must be gone before the next round uses the tabs beneath it.
    await expect(request).toHaveCount(0);
  }

  await choose('third@example.com');
  // Here the app returns from the background with the request page closed; the second time the
  // page is open and has to change in place.
  await comeBack(page);
  await button(page, 'Request Payment').click();
  await expect(request).toContainText('third@example.com');
  await choose('fourth@example.com');
  await comeBack(page);
  await expect(request).toContainText('fourth@example.com');
});

test('a payout that was asked for shows as pending, though the answer was lost', async ({ openApp, page, sandbox }) => {
  const paymentEmails = JSON.stringify([{ email: 'omar@example.com', isDefault: true }]);
  await sandbox.control('PATCH', '/state/customers/1002', { paymentEmails });
  await openApp('as=host');
  await page.getByRole('tab', { name: 'Billing' }).click();
  await button(page, 'Request Payment').click();
  // The server records the payout, but to the app it looks like a failure, so the host first sees
  // an error.
  await sandbox.control('POST', '/rules', { method: 'POST', path: '/api/business/payouts', drop: 'after' });
  const request = page.locator('page-payout-request');
  await request.getByRole('button', { name: 'Request' }).click();
  await expect(shown(page, 'Error, Please try again later')).toBeVisible();
  await page.goBack();
  await expect(request).toHaveCount(0);
  // Going back must load the sums again, which is how the app learns of the payout and keeps the
  // host from asking twice.
  await expect(billing(page)).toContainText('Your payout request is pending.');
});

test('sums that cannot be loaded are no empty account', async ({ openApp, page, sandbox }) => {
  await sandbox.control('POST', '/rules', { path: BILLING, http: 500, times: 0 });
  await openApp('as=host');
  await page.getByRole('tab', { name: 'Billing' }).click();
  await expect(billing(page)).toContainText('Unknown error occured.');
  // An invoice without real sums would look like an account with no income.
  await expect(billing(page)).not.toContainText('Invoice');

  await sandbox.control('DELETE', '/rules');
  // Returning to the app is enough to load again; the host does not have to tap anything.
  await comeBack(page);
  await expect(billing(page)).toContainText(/Remittance\s*\$ 129/);
});
