/*
 * Opens a dish in the app with the offer that the sandbox serves, which a test may alter. The
 * sandbox is reset and its clock and the page's are set first; then a login fetches the offer,
 * which travels in the address as JSON.
 */
import { type Page } from '@playwright/test';
import { type Sandbox } from './sandbox';
import { allowPosition } from './test';

const NOON = '2027-01-15T12:00:00-08:00';

interface Circumstances {
  as?: 'customer' | 'host';
  now?: string;
  /** What is different about the menu. */
  changes?: object;
  /** More of the app's address. */
  query?: string;
}

export async function openDish(...dish: Parameters<typeof addressOf>): Promise<void> {
  const [page] = dish;
  // An init script runs only in documents loaded after it was added, so this comes before the
  // navigation.
  await allowPosition(page);
  await page.goto(await addressOf(...dish));
}

/** Starts over and gives the address that opens a seeded dish with the record that its customer gets from the server. */
export async function addressOf(
  page: Page,
  sandbox: Sandbox,
  id: number,
  { as = 'customer', now = NOON, changes, query = '' }: Circumstances = {},
): Promise<string> {
  await sandbox.control('POST', '/reset', { seed: 'full' });
  // In minutes: -480 is the -08:00 of NOON, and stays so for any other `now`.
  await sandbox.control('POST', '/clock', { now, timezoneOffset: -480 });
  await page.clock.setFixedTime(now);
  // The merge is shallow: a nested object in `changes` replaces the fetched one whole.
  const offer = { ...(await menuFor(as, sandbox, id)), ...changes };
  const params = encodeURIComponent(JSON.stringify({ offer }));
  return `/?ionic:animated=false&as=${as}&open=OfferDetailPage&params=${params}&${query}`;
}

async function menuFor(as: string, sandbox: Sandbox, id: number): Promise<object> {
  const account = { username: `${as}@example.com`, password: 'home-cooked' };
  const body = new URLSearchParams({
    ...account,
    client_id: '1001',
    client_secret: 'sandbox-key',
    grant_type: 'password',
  });
  // Given URLSearchParams, fetch sets the form content type itself.
  const login = await sandbox.fetch('/oauth/token?user_type=customer_email', { method: 'POST', body });
  const { access_token } = (await login.json()) as { access_token: string };
  const headers = { Authorization: `Bearer ${access_token}` };
  const reply = await sandbox.fetch(`/api/public/offers/${id}`, { headers });
  const { data } = (await reply.json()) as { data: { offer: object } };
  return data.offer;
}
