/*
 * Checks the list of alerts for customers and hosts: where a tap leads, how deletions behave when
 * the server is slow or fails, and how the badge on the More tab keeps count. Alerts are put into
 * the sandbox directly, and its rules then hold, drop or refuse the app's requests. Most
 * expectations compare the number of rows with what the server still has, so the order of rule,
 * tap and refresh matters within each test.
 */
import type { Page } from '@playwright/test';
import { pullToRefresh } from './support/home';
import { expect, shown, test } from './support/test';

const rows = (page: Page) => page.locator('page-alerts article');
/**
 * Pages beneath the current one can stay in the DOM with buttons of the same name, so only visible
 * ones count.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true });

async function openAlerts(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Notifications' }).click();
}

test('alerts lead to what they are about, and are deleted', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer');
  await openAlerts(page);
  await expect(rows(page)).toHaveCount(5);
  // One alert of each kind: about a dish, about an order, and one with nothing but its text.
  for (const [text, target] of [
    ['serves Lamb Karahi today', 'page-offer-detail'],
    ["Omar's Home Kitchen confirmed your order of Chicken Shawarma Plate.", 'page-order-detail'],
    ['Your address list has grown up. You can now keep', 'page-alert-detail'],
  ]) {
    await rows(page).filter({ hasText: text }).getByRole('button').first().click();
    await expect(page.locator(target)).toBeVisible();
    await page.locator(target).getByRole('button', { name: 'Back' }).click();
    // The page has to be gone before the next round, or it could lie over the list and take the
    // click.
    await expect(page.locator(target)).toHaveCount(0);
  }
  // Reading an alert does not remove it.
  await expect(rows(page)).toHaveCount(5);

  // The alert outlives its dish, so the tap has to end in a message and not on an empty page.
  await sandbox.control('DELETE', '/state/menus/204');
  await rows(page).filter({ hasText: 'serves Lamb Karahi' }).getByRole('button').first().click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  await rows(page).filter({ hasText: 'serves Lamb Karahi' }).getByRole('button', { name: 'Delete' }).click();
  await expect(rows(page)).toHaveCount(4);
  // Each row has a Delete of its own; the one in the header clears the whole list.
  const deleteAll = page.locator('page-alerts header').getByRole('button', { name: 'Delete' });
  await deleteAll.click();
  await button(page, 'Continue').click();
  await expect(shown(page, 'No alerts found')).toBeVisible();
  await expect(deleteAll).toBeDisabled();
  // The empty list on the screen is not enough: the server must have no alert left for this
  // customer, while those of others may stay.
  await expect
    .poll(async () =>
      (await sandbox.control<{ customerId: number }[]>('GET', '/state/alerts')).map((a) => a.customerId),
    )
    .not.toContain(1001);
});

test('a host whom an alert leads to a dish reads how far it is', async ({ openApp, page, sandbox }) => {
  const alert = { customerId: 1002, side: 'host', type: 'offer', keyId: 204, message: 'A dish for you' };
  await sandbox.control('POST', '/state/alerts', alert);
  await openApp('as=host');
  await openAlerts(page);
  await rows(page).filter({ hasText: alert.message }).getByRole('button').first().click();
  await expect(page.locator('page-offer-detail')).toContainText('About 3937 ft');
});

test('alerts that cannot be loaded are not "none"', async ({ openApp, page, sandbox }) => {
  await sandbox.control('POST', '/rules', { path: '/api/business/business-alerts', http: 500, times: 0 });
  await openApp('as=host');
  await openAlerts(page);
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await expect(shown(page, 'No alerts found')).toBeHidden();
});

test('who did not get the order says why, once', async ({ openApp, page, sandbox }) => {
  // This puts a question about the order at the top of the customer's alerts.
  await sandbox.control('POST', '/orders/3003/still-confirmed', {});
  await openApp('as=customer');
  await openAlerts(page);
  await rows(page).first().getByRole('button').first().click();
  await button(page, 'No').click();
  await page.getByRole('radio', { name: 'I’ve changed my mind' }).click();
  await button(page, 'Submit').click();
  await expect(shown(page, 'Thank You for your review.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  const sent = await sandbox.control<{ body: string }[]>(
    'GET',
    '/requests?path=/api/public/orders/confirmed-order-reply',
  );
  // Comparing the whole list also proves that the reply was sent exactly once.
  expect(sent.map(({ body }) => body)).toEqual([{ orderId: 3003, comments: 'I’ve changed my mind', reply: false }]);

  // Once answered, the same alert opens as plain text instead of asking again.
  await rows(page).first().getByRole('button').first().click();
  await expect(page.locator('page-alert-detail')).toBeVisible();
});

test('an alert reads as one text, without pictures that cannot be had', async ({ openApp, page }) => {
  const message = 'Omar serves <b>Okra Stew</b> today.<img src="/nothing.png">';
  await openApp(
    `as=customer&open=AlertDetailPage&params=${encodeURIComponent(JSON.stringify({ alert: { message } }))}`,
  );
  const text = page.locator('page-alert-detail .prose');
  // The picture's address leads nowhere, so the element has to be taken out and leave no gap or
  // broken image.
  await expect(text.locator('img')).toHaveCount(0);
  expect(await text.innerText()).toBe('Omar serves Okra Stew today.');
});

test('an alert leaves the list for good, unless its deletion fails', async ({ openApp, page, sandbox }) => {
  const path = '/api/public/customer-alerts/*';
  // While the deletion is held, the server still lists the alert. A refresh therefore returns
  // five, of which the app must show four.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path, method: 'DELETE', hold: true });
  await openApp('as=customer');
  await openAlerts(page);
  const remove = (text: string) => rows(page).filter({ hasText: text }).getByRole('button', { name: 'Delete' }).click();
  await remove('serves Lamb Karahi');
  await pullToRefresh(page, 'page-alerts');
  await expect(rows(page)).toHaveCount(4);
  await sandbox.control('POST', `/rules/${id}/release`);

  await sandbox.control('POST', '/rules', { path, method: 'DELETE', drop: 'after' }); // only the answer is lost
  // The question mark picks the request for the list, since a deletion has a slash and an id
  // there. The wait begins before the tap so that the request cannot slip by.
  const asked = page.waitForRequest(/customer-alerts\?/);
  await remove('Your address list has grown up');
  // After the lost answer the app asks for the list anew and learns that the alert is really gone,
  // so no error appears below.
  await asked;
  await pullToRefresh(page, 'page-alerts');
  await expect(rows(page)).toHaveCount(3);
  await expect(shown(page, 'Unknown error occured. Please try again.')).toHaveCount(0);

  await sandbox.control('POST', '/rules', { path, method: 'DELETE', http: 500 });
  await remove('confirmed your order of Chicken Shawarma Plate');
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  // The row stays away at first although the deletion failed; the refresh then brings it back,
  // from two rows to three.
  await expect(rows(page)).toHaveCount(2);
  await pullToRefresh(page, 'page-alerts');
  await expect(rows(page)).toHaveCount(3);

  await sandbox.control('POST', '/rules', { path, method: 'DELETE', drop: true });
  await page.locator('page-alerts header').getByRole('button', { name: 'Delete' }).click();
  await button(page, 'Continue').click();
  // The message from the deletion before may still be there, so the last one is meant.
  await expect(shown(page, 'Unknown error occured. Please try again.').last()).toBeVisible();
  // Nothing was deleted on the server, so the list must not claim to be empty.
  await expect(shown(page, 'No alerts found')).toBeHidden();
});

test('the More tab counts the alerts that have come meanwhile', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer');
  const number = page.getByRole('button', { name: 'Notifications' }).locator('.badge');
  await page.getByRole('tab', { name: 'More' }).click();
  const count = Number(await number.textContent());
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  const alert = { customerId: 1001, type: 'text', message: 'A word from us' };
  // The alert arrives while the customer is on another tab, and returning to More has to fetch the
  // new count.
  await sandbox.control('POST', '/state/alerts', alert);
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(number).toHaveText(String(count + 1));

  await sandbox.control('POST', '/rules', { path: '/api/public/customers/app-data', http: 500 });
  const failed = page.waitForResponse((response) => response.status() === 500);
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await page.getByRole('tab', { name: 'More' }).click();
  // Only after the failed answer does the check mean anything: the old number must stay and not
  // fall to zero or vanish.
  await failed;
  await expect(number).toHaveText(String(count + 1));
});

test("a host's alerts come though the log-in failed at the start", async ({ openApp, page, sandbox }) => {
  // The first start succeeds before the rule exists, so only the second one meets the failing
  // log-in.
  await openApp('as=host');
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  // The query limits the rule to the log-in of hosts; others still go through.
  const logIn = { path: '/oauth/token', query: { user_type: 'business_manager' } };
  await sandbox.control('POST', '/rules', { ...logIn, http: 503, times: 0 });
  await openApp();
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Notifications' }).click();
  await expect(page.locator('page-alerts')).toContainText('Unknown error occured. Please try again.');
  await sandbox.control('DELETE', '/rules');
  // A refresh alone has to be enough: it must make up for the missing log-in without another start
  // of the app.
  await pullToRefresh(page, 'page-alerts');
  await expect(rows(page)).not.toHaveCount(0);
});
