import { type Page, type Route } from '@playwright/test';

/**
 * Keeps the next request to this address on its way. `fetch()` of what is caught lets it reach the server, whose answer
 * the app never gets, also when the app has given up or was closed meanwhile.
 */
export async function holdBack(page: Page, url: string): Promise<{ caught: Promise<Route> }> {
  let take: (route: Route) => void;
  const caught = new Promise<Route>((resolve) => (take = resolve));
  await page.route(url, (route) => take(route), { times: 1 });
  return { caught };
}
