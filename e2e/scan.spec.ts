/*
 * Takes a host from the scanner to the order that shows "Checked In", with the guest's code either
 * held up to the browser's camera or given as a picture. holdUp decides what the camera sees,
 * while sandbox rules refuse the check-in or lose its answer. Codes are changed while a dialog is
 * open, so the scanner finds the next one when it goes on. The order page and the server's state
 * show whether the check-in took effect.
 */
import type { Page } from '@playwright/test';
import { CAMERA, holdUp } from './support/film';
import { allowPosition, expect, test } from './support/test';

const KITCHEN = '00000000-0000-4000-8000-000000000101';

test.use({
  launchOptions: [({ launchOptions }, use) => use({ ...launchOptions, args: CAMERA }), { scope: 'worker' }],
});

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const orderPage = (page: Page) => page.locator('page-deliverable-order-detail');

test('a host scans until a code is that of a guest who is to come', async ({ openApp, page, sandbox }) => {
  holdUp('hello');
  await openApp('as=host');
  await tap(page, 'Scan QR Code');
  await tap(page, 'Don’t Allow');
  await expect(page.getByText('Your Camera Services need to be turned on')).toBeVisible();
  await tap(page, 'Continue');
  await page.getByRole('switch', { name: 'Camera' }).click();
  await tap(page, 'Done');

  // This rule stays in force through repeated reads of the right code, and has to be deleted below
  // before a check-in can succeed.
  const refusal = { path: '/api/business/orders/check-in-confirmed', code: 'order_changed', times: 0 };
  await sandbox.control('POST', '/rules', refusal);
  // Each pair has the message for the code now in view and the code to hold up next: "hello" leads
  // to the first message, the code ending in 102 to the second.
  const codes = [
    // No text twice in a row: the dialog before could pass for the next one.
    ['An error has occured while scanning QRCode.', '3003-00000000-0000-4000-8000-000000000102'],
    ['This menu is not hosting by your kitchen.', '3003'],
    ['An error has occured while scanning QRCode.', `9999-${KITCHEN}`],
    ['An error has occurred while check in your guests 3', `3004-${KITCHEN}`],
    ["You've already sacnned this order.", `3003-${KITCHEN}`],
  ];
  // Tries again until the expected message shows, closing a dialog with another message on the
  // way. The limits of 2 seconds end a stuck attempt early enough for a new one.
  const readsOf = (problem: string) =>
    expect(async () => {
      // The camera may have seen the code before once more.
      const other = page.locator('ion-alert').filter({ hasNotText: problem }).getByRole('button', { name: 'Ok' });
      if (await other.isVisible()) await other.click({ timeout: 2000 });
      await expect(page.getByText(problem)).toBeVisible({ timeout: 2000 });
    }).toPass();
  for (const [problem, next] of codes) {
    await readsOf(problem);
    // The code is changed before the dialog closes, or the scanner would go on with the old one.
    holdUp(next);
    await tap(page, 'Ok');
  }
  await readsOf('Error, Please try again later'); // the server refuses
  await sandbox.control('DELETE', '/rules');
  await tap(page, 'Ok');

  await expect(orderPage(page)).toContainText('Checked In');
  await expect(page.locator('video')).toHaveCount(0);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Orders' })).toBeVisible();
  await expect(page.locator('page-scan')).toHaveCount(0);
  expect(await sandbox.control('GET', '/state/orders/3003')).toMatchObject({ status: 'checked_in' });
});

test('without a camera, a picture of the code will do; the guest sees that it was read, though the answer is lost', async ({
  browser,
  openApp,
  page,
  sandbox,
}) => {
  // A page made by the browser itself has its own context, so guest and host do not share their
  // storage.
  const guest = await browser.newPage();
  await allowPosition(guest);
  await guest.goto('/?ionic:animated=false&as=customer');
  await guest.getByRole('tab', { name: 'Orders' }).click();
  await guest.getByRole('button', { name: 'Chicken Shawarma' }).first().click();
  await expect(guest.getByRole('img', { name: 'QR Code' })).toBeVisible();
  // A picture of the guest's whole page, so the code has to be found among everything else on it.
  const code = { name: 'code.png', mimeType: 'image/png', buffer: await guest.screenshot() };

  await page.addInitScript(() => (navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error('No camera'))));
  await openApp('as=host&open=ScanPage');
  await tap(page, 'Allow');
  // The host's own page serves as a picture without a code.
  await page.locator('input[type=file]').setInputFiles({ ...code, buffer: await page.screenshot() });
  await expect(page.getByText('There is no QR code in this picture.')).toBeVisible();
  await sandbox.control('POST', '/rules', { path: '/api/business/orders/check-in-confirmed', drop: 'after' });
  await page.locator('input[type=file]').setInputFiles(code);
  await expect(orderPage(page)).toContainText('Checked In');
  // The guest's page is not reloaded: it has to hear of the check-in by itself.
  await expect(guest.locator('.state-panel')).toContainText('Checked In');
});

test('a check-in of which nothing was heard is taken for done when the code is read again', async ({
  openApp,
  page,
  sandbox,
}) => {
  const answer = (path: string, drop?: true | 'after') =>
    sandbox.control('POST', '/rules', { path: `/api/business/orders/${path}`, drop });
  await openApp('device=web&as=host');
  // This rule without a drop takes the first read of the order, so that the loss two lines below
  // meets the second read. The check-in between them is done, but its answer is lost.
  await answer('3003');
  await answer('check-in-confirmed', 'after');
  await answer('3003', true);
  await tap(page, 'Scan QR Code');
  await expect(page.getByText('Error, Please try again later')).toBeVisible();
  await tap(page, 'Ok');
  await tap(page, 'Close');
  // The server already has the check-in, so reading the same code again must lead to the order and
  // not to an error.
  await tap(page, 'Scan QR Code');
  await expect(orderPage(page)).toContainText('Checked In');
});
