/*
 * Walks a customer through photographing an identity card and a selfie, and checks what the server
 * and the browser's stored user hold afterwards. The tests share photographCard, which calls shoot
 * for one picture at a time and relies on the fixed sequence front, back, face. One test lets the
 * upload succeed, one makes it fail until its rule is removed, and one checks the camera button on
 * a small screen.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

interface Customer {
  /**
   * JSON text of an array, not a plain address, so it has to be parsed before the photos can be
   * compared.
   */
  governmentIdPhotos: string | null;
  selfie: string | null;
  isGovernmentIdVerified: boolean | null;
}

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function shoot(page: Page, heading: string) {
  const review = page.getByRole('heading', { name: 'Review Photo' });
  await expect(review).toHaveCount(0); // of the photo before
  await expect(page.getByRole('heading', { name: heading })).toBeVisible();
  // toPass repeats the whole block. Checking for the review first keeps a retry from pressing the
  // button again when the picture was merely slow to appear.
  await expect(async () => {
    // The camera may still be turning round.
    if (!(await review.isVisible())) await page.getByRole('button', { name: 'Take Picture' }).click({ timeout: 1000 });
    await expect(review).toBeVisible({ timeout: 2000 });
  }).toPass();
}

async function photographCard(page: Page) {
  await tap(page, 'Proceed');
  await tap(page, 'Allow');
  await shoot(page, 'Capture front of your ID card');
  await tap(page, 'Retake');
  await shoot(page, 'Capture front of your ID card');
  // A second tap must not accept the next photo as well: the back of the card still has to be
  // asked for.
  await page.getByRole('button', { name: "It's Good" }).dblclick();
  await shoot(page, 'Capture back of your ID card');
  await tap(page, "It's Good");
  await shoot(page, 'Make sure your face is in circle');
  await tap(page, "It's Good");
}

test('two photos of a card and a selfie wait for their approval, under names that nobody guesses', async ({
  openApp,
  page,
  sandbox,
}) => {
  await sandbox.control('POST', '/customers/1001/identity', { accepted: false });
  await openApp('as=customer&open=PagesIdVerficationPage');
  await photographCard(page);
  await expect(page.getByText('Your identity verification is still in progress.')).toBeVisible();

  const customer = await sandbox.control<Customer>('GET', '/state/customers/1001');
  const photos = [...JSON.parse(customer.governmentIdPhotos!), customer.selfie];
  // Two sides and a selfie make three addresses, and a set of size 3 proves that no two are alike.
  expect(new Set(photos).size).toBe(3);
  for (const photo of photos) expect(photo).toMatch(/\/customer-media\/[\da-f]{32}\.jpg$/);
  const { governmentIdPhotos, selfie } = customer;
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('USER')!));
  expect(stored).toMatchObject({ governmentIdPhotos, selfie, isGovernmentIdVerified: null });
});

test('photos that the server did not take are handed in again, not taken anew', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer&open=PagesIdVerficationPage');
  // times: 0 keeps the uploads failing until the rules are deleted, so retries by the app itself
  // cannot slip through.
  await sandbox.control('POST', '/rules', { method: 'PUT', path: '/api/public/customers/*', times: 0, code: 'failed' });
  await photographCard(page);
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('USER')!));
  expect(stored).toMatchObject({ governmentIdPhotos: null, selfie: null });

  await sandbox.control('DELETE', '/rules');
  await tap(page, 'Try Again');
  await expect(page.getByText('Your identity verification is still in progress.')).toBeVisible();
});

test('the button that takes the picture stays in reach on a small phone with large texts', async ({
  openApp,
  page,
}) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await openApp('as=customer&open=PagesIdVerficationPage');
  await page.addStyleTag({ content: 'html { font-size: 130% !important }' });
  await tap(page, 'Proceed');
  await tap(page, 'Allow');
  // A ratio of 1 demands that the whole button is in view, not just an edge of it.
  await expect(page.getByRole('button', { name: 'Take Picture' })).toBeInViewport({ ratio: 1 });
});
