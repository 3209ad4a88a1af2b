import { type Page, expect } from '@playwright/test';
import { type Sandbox } from './sandbox';

const NOON = '2027-01-15T12:00:00-08:00';

interface Circumstances {
  seed?: 'full' | 'empty';
  /** More of the app's address. */
  query?: string;
}

/** Starts over at noon and opens the home tab of the ready customer, until it stands alone. */
export async function openHome(page: Page, sandbox: Sandbox, circumstances: Circumstances = {}): Promise<void> {
  await startOver(sandbox, circumstances);
  await page.clock.install({ time: NOON });
  await page.goto(addressOfHome(circumstances));
  await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
  await expect(page.locator('app-initializing-page')).toHaveCount(0);
}

export async function startOver(sandbox: Sandbox, { seed = 'full' }: Circumstances = {}): Promise<void> {
  await sandbox.control('POST', '/reset', { seed });
  await sandbox.control('POST', '/clock', { now: NOON, timezoneOffset: -480 });
}

export const addressOfHome = ({ query = 'device=web' }: Circumstances = {}) =>
  `/?ionic:animated=false&as=customer&${query}`;

/** Has the feed answer with pages of these many dishes, named after their numbers: "Dish 1", "Dish 2" and so on. */
export async function fillFeed(sandbox: Sandbox, ...pages: number[]): Promise<void> {
  let number = 0;
  for (const [index, count] of pages.entries()) {
    const items = Array.from({ length: count }, () => dish(++number));
    const query = { pageNumber: String(index + 1) };
    await sandbox.control('POST', '/rules', { path: FEED, query, times: 0, data: { items } });
  }
}

export const FEED = '/api/public/offers-feed/v4';

/** The queries that the feed has been asked with. */
export async function feedQueries(sandbox: Sandbox): Promise<Record<string, string>[]> {
  const requests = await sandbox.control<{ query: string }[]>('GET', `/requests?path=${FEED}`);
  return requests.map(({ query }) => Object.fromEntries(new URLSearchParams(query)));
}

/** Drags the list down as a finger does, once it stands still. */
export async function pullToRefresh(page: Page, name = 'page-offers'): Promise<void> {
  const refresher = page.locator(`${name} ion-refresher:not(.refresher-active)`);
  const pulls = await refresher.evaluateHandle((element) => {
    const seen = { count: 0 };
    element.addEventListener('ionRefresh', () => seen.count++, { once: true });
    return seen;
  });
  // A page that is still coming in takes no pull.
  await expect(async () => {
    await pull(page);
    await expect.poll(() => pulls.evaluate(({ count }) => count), { timeout: 1000 }).toBe(1);
  }).toPass();
}

async function pull(page: Page): Promise<void> {
  const client = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] });
  await touch('touchStart', 250);
  for (let y = 260; y < 500; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
}

function dish(number: number) {
  return {
    id: 5000 + number,
    offerTitle: `Dish ${number}`,
    offerImageUrl: '/assets/pictures/pasta.webp',
    discountedPrice: 9,
    businessCurrency: 'USD',
    businessId: 101,
    businessName: "Omar's Home Kitchen",
    gwRating: 4.5,
    startDate: '2027-01-15T18:00:00.000',
    endDate: '2027-01-16T02:00:00.000',
    isAvailableNow: 2,
    slots: '[]',
    latitude: 45.53,
    longitude: -122.67,
  };
}
