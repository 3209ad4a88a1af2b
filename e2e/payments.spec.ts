/*
 * Checks the payment history of customers and hosts, and the way from one payment to its menu. The
 * sandbox is given prepared pages of payments, which the list loads one after another as it is
 * scrolled. Rules for the same request depend on their order: a one-time failure is posted before
 * the lasting data, so that the first request fails and a repeated one succeeds.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from './support/sandbox';
import { expect, shown, test } from './support/test';

const PATH = '/api/public/payments';
const payments = (page: Page) => page.locator('item-billing-history');

/**
 * Posts one lasting rule per page and numbers the payments across pages. For 10, 10, 4 the pages
 * hold payments 1 to 10, 11 to 20 and 21 to 24, and hasNextPage is true, true, false.
 */
async function fill(sandbox: Sandbox, ...pages: number[]): Promise<void> {
  let number = 0;
  for (const [index, count] of pages.entries()) {
    const items = Array.from({ length: count }, () => ({
      id: ++number,
      description: `Payment ${number}`,
      amount: 0,
      dateAdded: '2027-01-15T05:30:00.000',
      status: 'success',
      last4: '4242',
      metaData: number === 1 ? '{"businessName":' : '{"businessName":"Sunday Table","billedCurrency":"EUR"}',
    }));
    const data = { items, hasNextPage: index < pages.length - 1 };
    await sandbox.control('POST', '/rules', { path: PATH, query: { pageNumber: String(index + 1) }, times: 0, data });
  }
}

test('the payments are scrolled to their end, and a page that failed is asked for again', async ({
  openApp,
  page,
  sandbox,
}) => {
  await sandbox.control('POST', '/rules', { path: PATH, query: { pageNumber: '2' }, http: 500 });
  await fill(sandbox, 10, 10, 4);
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Payments' }).click();
  await page.getByRole('button', { name: 'Payment History' }).click();
  await expect(payments(page)).toHaveCount(10);
  // The date has no zone and is taken as UTC: 05:30 on 15 January is shown eight hours earlier, as
  // 9:30 pm on the 14th.
  await expect(payments(page).first()).toHaveText(/^\s*Payment 1.*14 January 27, 9:30 pm.*\$ 0/s);

  await payments(page).last().scrollIntoViewIfNeeded();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await expect(payments(page)).toHaveCount(10);
  // Going back to the top makes the next scroll to the last payment a real movement, which can ask
  // for page 2 again.
  await payments(page).first().scrollIntoViewIfNeeded();
  for (const count of [20, 24]) {
    await payments(page).last().scrollIntoViewIfNeeded();
    await expect(payments(page)).toHaveCount(count);
  }
  // The word boundary keeps 'Payment 1' from matching 'Payment 10'. Together the patterns prove
  // that no payment is missing, doubled or out of order.
  const numbers = Array.from({ length: 24 }, (_, index) => new RegExp(`Payment ${index + 1}\\b`));
  await expect(payments(page)).toHaveText(numbers);
});

test('a failed first load does not look like an empty history; a host sees the payments of the host', async ({
  openApp,
  page,
  sandbox,
}) => {
  await sandbox.control('POST', '/rules', { path: '/api/business/payments', http: 500 });
  await openApp('as=host');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Payments' }).click();
  await page.getByRole('button', { name: 'Payment History' }).click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await expect(shown(page, 'No record found')).toBeHidden();

  await page.locator('page-billing-history').getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Payment History' }).click();
  await expect(payments(page).first()).toBeVisible();
  // An empty list of requests proves that the host's history never came from the customers' path.
  expect(await sandbox.control('GET', `/requests?path=${PATH}`)).toEqual([]);
});

test('a payment leads to the menu that it was for', async ({ openApp, page }) => {
  const transaction = {
    description: 'Your card was charged for purchasing Chicken Shawarma Plate',
    amount: 13.75,
    dateAdded: '2027-01-15T05:30:00.000',
    metaData: { offerId: '201', businessCurrency: 'USD', billedCurrency: 'EUR' },
  };
  // The transaction travels in the address as encoded JSON. Its metaData is an object here, not a
  // string as in the list, and the amount shows in dollars although billedCurrency is EUR.
  await openApp(`as=customer&open=BillingDetailPage&params=${encodeURIComponent(JSON.stringify({ transaction }))}`);
  await expect(shown(page, '$ 13.75')).toBeVisible();
  await page.getByRole('button', { name: 'Offer Details' }).click();
  await expect(page.locator('page-offer-detail')).toContainText('Chicken Shawarma Plate');
});
