/*
 * Follows a customer's orders through the app: their page and list, cancelling, rating, and
 * recovery from lost requests. A test prepares records in the sandbox, opens the app, and then
 * checks the screen or the requests that the sandbox logged. Status changes arrive in two ways:
 * move signals them to the running app, while a PATCH under /state is mostly followed by comeBack,
 * which has to bring the app up to date. Failures are planned with /rules before the request they
 * should hit; a rule applies once unless times is 0, which keeps it until the rules are deleted.
 */
import { type Page } from '@playwright/test';
import jsQR from 'jsqr';
import { openHome } from './support/home';
import type { Sandbox } from './support/sandbox';
import { comeBack, expect, shown, test } from './support/test';

/**
 * Serves both as the path of a failure rule and as the filter for the request log; the asterisk
 * stands for the last part of the path.
 */
const RATINGS = '/api/public/rate-business/*';

const list = (page: Page) => page.locator('page-my-offers');
const order = (page: Page) => page.locator('page-order-detail');
const panel = (page: Page) => order(page).locator('.state-panel');
/**
 * The exact match matters because names overlap, such as "Cancel" and "Cancel Order", or "Select"
 * and "Select Time".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** As a host does it; without a notice, only the live document tells the app. */
const move = (sandbox: Sandbox, id: number, status: string) =>
  sandbox.control('POST', `/orders/${id}/status`, { status, notify: false, signal: true });

/**
 * The dish must name a single order in the list, since Playwright refuses to click when several
 * elements match. Tests that open "Chicken Shawarma Plate" therefore delete order 3003 first,
 * which leaves 3002.
 */
async function openOrder(page: Page, openApp: (query: string) => Promise<void>, dish: string): Promise<void> {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await list(page).getByRole('button', { name: dish }).click();
}

test('the page of an order follows its host, and the list knows afterwards', async ({ openApp, page, sandbox }) => {
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'reserved' });
  await openOrder(page, openApp, 'Lamb Karahi');
  await expect(panel(page)).toHaveText(/Status\s*Request Pending/);
  await expect(button(page, 'Cancel Order')).toBeVisible();
  await expect(button(page, 'Get Directions')).toHaveCount(0);

  await move(sandbox, 3001, 'confirmed');
  await expect(order(page).locator('.ticket')).toContainText('Show QR Code');
  await expect(button(page, 'Cancel Order')).toHaveCount(0);
  await expect(button(page, 'Get Directions')).toBeVisible();
  // Polled because the image may not be drawn yet; readCode gives undefined until a code can be
  // read. The text starts with the order's id.
  await expect.poll(() => readCode(page)).toBe('3001-00000000-0000-4000-8000-000000000102');

  await move(sandbox, 3001, 'checked_in');
  await expect(panel(page)).toHaveText(/Status\s*Checked In/);
  await expect(button(page, 'Get Directions')).toBeVisible();

  // What happens while the customer is away shows on the return.
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'completed' });
  await comeBack(page);
  await expect(panel(page)).toHaveText(/Status\s*Completed/);

  // A live change after the return shows that the page still follows the order and did not merely
  // reload once.
  await move(sandbox, 3001, 'rejected');
  await expect(panel(page)).toHaveText(/Status\s*Rejected/);
  await expect(button(page, 'Get Directions')).toHaveCount(0);

  await order(page).getByRole('button', { name: 'Back' }).click();
  // The list was loaded before all these changes, so "Rejected" proves that it was updated behind
  // the page.
  await expect(list(page).getByRole('article').filter({ hasText: 'Lamb Karahi' })).toContainText('Rejected');
});

test('a delivery tells its price, fee and charge, and when it was accepted and brought', async ({
  openApp,
  page,
  sandbox,
}) => {
  // The total includes the fee, and the fee is given in hundredths: 300 is £ 3, so the order price
  // is 8.3 - 3 = 5.3. With the service charge of 1.25 the customer pays 5.3 + 3 + 1.25 = 9.55.
  const changes = { status: 'delivery', orderTotal: 8.3, deliveryFee: 300, businessCurrency: 'GBP' };
  await sandbox.control('PATCH', '/state/orders/3002', changes);
  await sandbox.control('DELETE', '/state/orders/3003');
  await openOrder(page, openApp, 'Chicken Shawarma Plate');
  await expect(panel(page)).toContainText('Request for delivery');
  await expect(order(page).locator('.panel')).toHaveText(
    /Order Price:\s*£ 5\.3\s*Delivery Fee:\s*£ 3\s*Service Charges:\s*£ 1\.25\s*Total Amount\s*£ 9\.55/,
  );
  await move(sandbox, 3002, 'confirmed');
  await expect(panel(page)).toHaveText('Order has been accepted');
  await move(sandbox, 3002, 'delivered');
  await expect(panel(page)).toContainText('Delivered');
});

for (const { kind, dish, id, waiting } of [
  { kind: 'pickup', dish: 'Lamb Karahi', id: 3001, waiting: ['reserved', 'Request Pending'] },
  { kind: 'delivery', dish: 'Chicken Shawarma Plate', id: 3002, waiting: ['delivery', 'Request for delivery'] },
]) {
  test(`customers learn where a kitchen is only once its host has accepted: ${kind}`, async ({
    openApp,
    page,
    sandbox,
  }) => {
    await sandbox.control('DELETE', '/state/orders/3003');
    await openOrder(page, openApp, dish);
    const street = order(page).getByText('815 NE Couch Street');
    // Each row holds a status, words that the page then shows, and whether the kitchen's location
    // may be known. The page stays open through the whole list, so the location must also
    // disappear again when an accepted order is later rejected or cancelled.
    for (const [status, words, isAccepted] of [
      [...waiting, false],
      ['confirmed', kind === 'pickup' ? 'Show QR Code' : 'Order has been accepted', true],
      ['checked_in', 'Checked In', true],
      ['delivered', 'Delivered', true],
      ['completed', 'Completed', true],
      ['auto_complete_after_no_check_in', 'Complete without check-in', true],
      ['disputed', 'Disputed', true],
      ['payment_cancelled', 'Transaction failed', true],
      ['rejected', 'Rejected', false],
      ['cancelled', 'Cancelled', false],
      ['auto_cancel_reservation', "host didn't accept", false],
      ['expired', 'expired', false],
    ] as [string, string, boolean][]) {
      await move(sandbox, id, status);
      // The words come first so that the counts below are not compared with the page of the
      // previous status. The locator must find one element: the ticket of a confirmed pickup, or
      // otherwise the status panel.
      await expect(order(page).locator('.ticket, .state-panel')).toContainText(words);
      // The status is passed as a message, so a failure names the row it happened in.
      await expect(button(page, 'Get Directions'), status).toHaveCount(isAccepted ? 1 : 0);
      // Directions are offered for both kinds once accepted, but the street is written out only
      // for a pickup.
      await expect(street, status).toHaveCount(isAccepted && kind === 'pickup' ? 1 : 0);
    }
  });
}

test('an order is cancelled with a reason, unless its host accepts it meanwhile', async ({
  openApp,
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'reserved' });
  await openOrder(page, openApp, 'Lamb Karahi');
  // Stops with the reasons open and none chosen. Waiting for the alert to go and for the focus to
  // arrive keeps the next step from acting on a sheet that is still opening.
  const openReasons = async () => {
    await button(page, 'Cancel Order').click();
    await button(page, 'Continue').click();
    await expect(button(page, 'Done')).toBeDisabled();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expect(page.getByRole('radiogroup', { name: 'Cancel Order' })).toBeFocused();
  };
  await openReasons();
  // Acceptance by the host must close the open reasons, as there is nothing left to cancel.
  await move(sandbox, 3001, 'confirmed');
  await expect(button(page, 'Done')).toHaveCount(0);
  await expect(order(page).locator('.ticket')).toBeVisible();
  await move(sandbox, 3001, 'reserved');

  await openReasons();
  // A click beside the sheet closes it without cancelling anything.
  await page.mouse.click(195, 300);
  await expect(button(page, 'Done')).toHaveCount(0);
  await openReasons();
  await page.getByRole('radio', { name: 'Cancelling myself' }).click();
  // Only the first attempt is lost, so the second one below reaches the server.
  await sandbox.control('POST', '/rules', { path: '/api/public/orders/*/v2/cancel', drop: true });
  await button(page, 'Done').click();
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  await button(page, 'Cancel Order').click();
  await button(page, 'Continue').click();
  // From here on the order cannot be read again, so "Cancelled" has to appear without a successful
  // reload.
  await sandbox.control('POST', '/rules', { method: 'GET', path: '/api/public/orders/3001', times: 0, drop: true });
  // No reason is picked this time. The button is enabled only if the choice from the failed
  // attempt was kept, and the logged body confirms it.
  await button(page, 'Done').click();
  await expect(panel(page)).toHaveText(/Status\s*Cancelled/);
  await expect(order(page).locator('footer')).toHaveCount(0);
  const requests = await sandbox.control('GET', '/requests?method=PUT&path=/api/public/orders/3001/v2/cancel');
  // The array must have exactly two entries: the empty object accepts the lost attempt whatever it
  // holds, and the second must carry the reason and succeed.
  expect(requests).toMatchObject([{}, { body: { comments: 'Cancelling myself' }, reply: { status: 'ok' } }]);
});

test('the host is answered in the chat, the order is up to date after it, and a navigation app leads to the kitchen', async ({
  openApp,
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH', '/state/orders/3001', {
    description: 'Mild, please',
    actionDescription: 'It will be!',
  });
  await openOrder(page, openApp, 'Lamb Karahi');
  await button(page, 'Get Directions').click();
  await expect(page.getByText('Select App for Navigation')).toBeVisible();
  await button(page, 'Cancel').click();
  await button(page, 'reply').click();
  await expect(page.locator('page-open-chat')).toBeVisible();

  // What the host did meanwhile, and does from now on.
  await move(sandbox, 3001, 'checked_in');
  // The status changed while the chat covered the order, so the page must show it on return and
  // then keep following, as the next move checks.
  await page.goBack();
  await expect(panel(page)).toContainText('Checked In');
  await move(sandbox, 3001, 'completed');
  await expect(panel(page)).toContainText('Completed');
});

test('the list shows ten orders at a time, and asks again for what did not come', async ({
  openApp,
  page,
  sandbox,
}) => {
  const offerId = 201;
  // Nine more orders beside the existing three make 12: a first page of ten and a second of two.
  for (let index = 0; index < 9; index++) {
    await sandbox.control('POST', '/state/orders', { customerId: 1001, offerId, orderActionType: 'pickup' });
  }
  const orders = '/api/public/orders';
  // Every request for a page of ten fails until the rules are deleted, so the list starts with an
  // error and no rows.
  await sandbox.control('POST', '/rules', { path: orders, query: { pageSize: '10' }, drop: true, times: 0 });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await expect(list(page)).toContainText('Unknown error occured. Please try again.');
  await sandbox.control('DELETE', '/rules');

  // Set before the refresh, because the second page may be requested as soon as the first one is
  // shown.
  await sandbox.control('POST', '/rules', { path: orders, query: { pageNumber: '2' }, drop: true });
  await pull(page);
  await expect(list(page).getByRole('article')).toHaveCount(10);
  const scrollToEnd = () => list(page).locator('article').last().scrollIntoViewIfNeeded();
  await scrollToEnd();
  const asked = () => sandbox.control<unknown[]>('GET', `/requests?path=${orders}`);
  // The log also holds failed requests. Three means the failed first load, the refresh and the
  // lost second page, so the loss has happened before the list is scrolled again.
  await expect.poll(async () => (await asked()).length).toBeGreaterThanOrEqual(3);
  // Leaving the end and reaching it anew is what makes the list ask for the second page again.
  await list(page).locator('article').first().scrollIntoViewIfNeeded();
  await scrollToEnd();
  await expect(list(page).getByRole('article')).toHaveCount(12);
});

for (const [tab, path, row] of [
  ['Orders', '/api/public/orders', 'page-my-offers article'],
  ['Home Chefs', '/api/public/business-feed', 'list-place-item'],
] as const) {
  test(`what did not come in the tab "${tab}" is there when the customer comes back to the app`, async ({
    openApp,
    page,
    sandbox,
  }) => {
    // Lasts until the rules are deleted, so a repeated request cannot succeed before the customer
    // returns.
    await sandbox.control('POST', '/rules', { path, http: 500, times: 0 });
    await openApp('as=customer');
    await page.getByRole('tab', { name: tab }).click();
    await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
    await sandbox.control('DELETE', '/rules');
    await comeBack(page);
    await expect(page.locator(row).first()).toBeVisible();
  });
}

test('the list tells what hosts did while the app was in the background, and keeps its place', async ({
  openApp,
  page,
  sandbox,
}) => {
  const past = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'cancelled' };
  for (let index = 0; index < 9; index++) await sandbox.control('POST', '/state/orders', past);
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'reserved' });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  const rows = list(page).getByRole('article');
  // Reaching the end loads the second page. The row watched below must still be in view after the
  // return, which fails if the list jumps to the top or shrinks to its first ten.
  await rows.last().scrollIntoViewIfNeeded();
  await expect(rows).toHaveCount(12);

  const row = rows.filter({ hasText: 'Lamb Karahi' });
  await expect(row).toContainText('Request Pending');
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'confirmed' });
  await comeBack(page);
  await expect(row).toContainText('Confirmed');
  await expect(row).toBeInViewport();

  // Now the app returns with another tab in front, and the list must be current once it is opened.
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'checked_in' });
  await comeBack(page);
  await page.getByRole('tab', { name: 'Orders' }).click();
  await expect(row).toContainText('Checked In');
});

test('a screen with room for more orders than come at a time is filled, also after a refresh', async ({
  openApp,
  page,
  sandbox,
}) => {
  // The screen is tall enough to show more than ten rows, so the user has no reason to scroll and
  // the list must fetch the second page unasked.
  await page.setViewportSize({ width: 700, height: 1366 });
  const past = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'cancelled' };
  for (let index = 0; index < 9; index++) await sandbox.control('POST', '/state/orders', past);
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  const rows = list(page).getByRole('article');
  await expect(rows).toHaveCount(12);

  await sandbox.control('POST', '/state/orders', past);
  await pull(page);
  // A refresh starts again from the first page, so the list has to fill the screen a second time:
  // 12 orders and the new one.
  await expect(rows).toHaveCount(13);
});

test('a first order is in the list when it is shown again', async ({ openApp, page, sandbox }) => {
  for (const id of [3001, 3002, 3003]) await sandbox.control('DELETE', `/state/orders/${id}`);
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await expect(list(page)).toContainText('Currently, you have not made');
  // The wait starts before the return, or the request could pass unnoticed. Once it is seen, the
  // app has reacted to the return, and the count of list requests below means something.
  const isBack = page.waitForRequest(/\/api\/public\/badge/);
  await comeBack(page);
  await isBack;
  expect(await sandbox.control('GET', '/requests?method=GET&path=/api/public/orders')).toHaveLength(1); // nothing flickers
  await page.getByRole('tab', { name: 'Home', exact: true }).click();

  const fields = { customerId: 1001, offerId: 201, orderActionType: 'pickup' };
  // The sandbox assigns the id, which the payload needs in order to open this very order.
  const { id } = await sandbox.control<{ id: number }>('POST', '/state/orders', fields);
  const payload = `type=review,orderId=${id}`;
  await sandbox.control('POST', '/push', { customerId: 1001, side: 'customer', message: 'An order', payload });
  await shown(page, 'An order').click();
  await order(page).getByRole('button', { name: 'Back' }).click();
  await page.getByRole('tab', { name: 'Orders' }).click();
  await expect(list(page).getByRole('article')).toHaveCount(1);
});

test('an order whose answer was lost is in the list when it is shown again', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  await page.getByRole('tab', { name: 'Orders' }).click();
  await expect(list(page).getByRole('article')).toHaveCount(3);
  await page.getByRole('tab', { name: 'Home', exact: true }).click();

  await page.getByRole('button', { name: 'Chicken Tinga Tacos' }).first().click();
  await button(page, 'Pick Up').click();
  await button(page, 'Select Time').click();
  await button(page, 'Select').click();
  await expect(page.locator('app-wheel-sheet')).toHaveCount(0);
  // With "after" the order is made and only the answer gets lost. The app sees an error, yet the
  // list must grow from three to four.
  await sandbox.control('POST', '/rules', { path: '/api/public/orders/v2', drop: 'after' });
  await button(page, 'Confirm').click();
  await button(page, 'Ok').click();
  // Exactly one error is expected. The splice takes it out of the page's list while reading, so it
  // does not remain there.
  await expect
    .poll(() => page.evaluate(() => (window as { appErrors?: string[] }).appErrors?.splice(0)))
    .toHaveLength(1);
  await page.goBack();
  await expect(page.locator('page-reserve-menu')).toHaveCount(0);
  await page.goBack();
  await page.getByRole('tab', { name: 'Orders' }).click();
  await expect(list(page).getByRole('article')).toHaveCount(4);
});

test('a kitchen is rated once', async ({ openApp, page, sandbox }) => {
  // This document records that order 3001 has already been asked about; without it the app asks on
  // opening. The slash in its id is encoded to keep it a single path segment.
  await sandbox.control('DELETE', '/state/documents/ratings-review%2F3001-RATE-A-KITCHEN');
  await openApp('as=customer');
  await expect(page.getByText('How was your experience with Amina')).toBeVisible();
  await page.getByRole('radio', { name: '3' }).click();
  // The second choice replaces the first, so the request must carry 4.
  await page.getByRole('radio', { name: '4' }).click();
  await page.getByLabel('Write a comment (Optional)').fill('Still warm');
  // The first attempt is refused. The form must stay open with its contents, since "Done" is
  // pressed again without filling anything in.
  await sandbox.control('POST', '/rules', { path: RATINGS, code: 'not_found' });
  await button(page, 'Done').click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await button(page, 'Done').click();
  await expect(page.getByText('How was your experience')).toHaveCount(0);
  // The error message has to be gone within a second of the success, so one that lingers fails the
  // test.
  await expect(page.locator('ion-toast')).toHaveCount(0, { timeout: 1000 });
  const ratings = () => sandbox.control<object[]>('GET', `/requests?path=${RATINGS}`);
  const body = { rating: 4, comments: 'Still warm', orderId: 3001, isAnonymous: false };
  // The log contains the refused attempt too, so the last entry is the one that counts.
  expect((await ratings()).at(-1)).toMatchObject({ body, reply: { status: 'ok' } });
  // Other devices ask no more.
  const documents = () => sandbox.control<{ id: string }[]>('GET', '/state/documents');
  await expect.poll(async () => JSON.stringify(await documents())).toContain('3001-RATE-A-KITCHEN');
});

/**
 * Pulls the list down to refresh it. The touches go through the DevTools protocol, which needs a
 * Chromium browser, because Playwright's own touchscreen offers taps and this needs a drag.
 */
async function pull(page: Page): Promise<void> {
  const client = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] });
  await touch('touchStart', 250);
  // Twelve small moves, from 260 to 480, make a drag of 230 pixels from the start at 250 instead
  // of a single jump.
  for (let y = 260; y < 500; y += 20) await touch('touchMove', y);
  // Without a y the list of touch points is empty, as the protocol requires at the end of a touch.
  await touch('touchEnd');
}

/** What a scanner reads from the code on the screen. */
async function readCode(page: Page): Promise<string | undefined> {
  // The code is drawn 300 pixels wide with a margin of 30 on each side, because a scanner needs a
  // quiet border around it.
  const SIZE = 360;
  const pixels = await page.locator('reservation-code img').evaluate((image, size) => {
    const canvas = new OffscreenCanvas(size, size).getContext('2d')!;
    // A new canvas is transparent black, so without the white fill the margin would count as dark.
    canvas.fillStyle = 'white';
    canvas.fillRect(0, 0, size, size);
    canvas.drawImage(image as HTMLImageElement, 30, 30, size - 60, size - 60);
    // Spread into a plain array to leave the page as four numbers per pixel; it is wrapped again
    // for the scanner below.
    return [...canvas.getImageData(0, 0, size, size).data];
  }, SIZE);
  // The scanner returns null when it finds no code, which becomes undefined here and lets a
  // polling caller try again.
  return jsQR(new Uint8ClampedArray(pixels), SIZE, SIZE)?.data;
}
