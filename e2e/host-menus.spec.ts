/*
 * Checks what a host does with the kitchen's menu, from reposting to deleting, and how the host is
 * asked to rate guests. Tests write menus, orders and the time straight into the sandbox server,
 * open the app as the host, and use rules to delay, fail or lose answers at a chosen moment. Where
 * the day matters, the page's clock and the server's are set alike before the app opens, because
 * the date decides whether a dish stands under today or in the history.
 */
import { type Page } from '@playwright/test';
import { pullToRefresh } from './support/home';
import { type Sandbox } from './support/sandbox';
import { comeBack, expect, shown, test } from './support/test';

/** 10 AM in the town. */
const MORNING = '2026-12-23T18:00:00Z';

/**
 * Sets both clocks; with only one of them set, page and server could disagree about what today is.
 */
async function setMorning(page: Page, sandbox: Sandbox): Promise<void> {
  await page.clock.setFixedTime(MORNING);
  await sandbox.control('POST', '/clock', { now: MORNING });
}

test('a host serves a dish of the history again, takes it off and deletes it', async ({ openApp, page, sandbox }) => {
  await setMorning(page, sandbox);
  await openApp('as=host');
  const rows = page.locator('item-list-kitchen-menu');
  const names = rows.locator('h3');
  await expect(names).toHaveText(['Chicken Shawarma Plate', 'Falafel Box', 'Lentil Soup']);
  // This dish has orders, so the button brings a message instead of the options.
  await rows.first().getByRole('button', { name: 'More' }).click();
  await expect(page.getByText('the menu is already reserved')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  const list = page.locator('page-offers-list');
  const falafel = rows.filter({ hasText: 'Falafel Box' });
  // Opens a row's options, picks one and confirms it. It does not wait for the outcome, which the
  // caller has to check.
  const choose = async (option: string, dish = falafel) => {
    await dish.getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: option }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
  };
  // Loses the first attempt only. The dish must stay where it was, and the same step must work
  // when it is repeated.
  await sandbox.control('POST', '/rules', { path: '/api/business/offers/SuspendOrActivate', drop: true });
  await choose("Remove from Today's Menu");
  await expect(page.getByText('Error, Please try again later')).toBeVisible();
  // The place of the heading tells the lists apart: a name before "History" is on today's menu, a
  // name after it is in the history. The `s` flag lets the dot run across line breaks.
  await expect(list).toHaveText(/Falafel.*History/s);
  await choose("Remove from Today's Menu");
  await expect(list).toHaveText(/History.*Falafel/s);
  // Two quick clicks must send one request, which the record of the server shows below.
  await falafel.getByRole('button', { name: 'Repost' }).dblclick();
  await expect(list).toHaveText(/Falafel.*History/s);
  expect(await sandbox.control('GET', '/requests?method=PUT&path=/api/business/offers/202')).toHaveLength(1);
  await choose("Remove from Today's Menu");
  await expect(list).toHaveText(/History.*Falafel/s);
  await sandbox.control('POST', '/rules', { method: 'DELETE', path: '/api/business/offers/*', code: 'not_found' });
  // The first deletion is refused, so the error shows and one row stays; the second goes through
  // and none is left.
  for (const count of [1, 0]) {
    await choose('Delete');
    await expect(page.getByText(count ? 'Error, Please try again later' : 'deleted successfully')).toBeVisible();
    await expect(falafel).toHaveCount(count);
  }
  // The server deletes the dish but its answer is lost. The row must go nevertheless, since the
  // dish no longer exists.
  await sandbox.control('POST', '/rules', { method: 'DELETE', path: '/api/business/offers/*', drop: 'after' });
  const soup = rows.filter({ hasText: 'Lentil Soup' });
  await choose('Delete', soup);
  await expect(soup).toHaveCount(0);
});

test('the start after each serving asks the host for stars for its guests', async ({ openApp, page, sandbox }) => {
  await setMorning(page, sandbox); // late in the evening, orders are for the next day
  // Makes a menu, gives it a completed order and ends it, in this order because the later calls
  // need the menu's id.
  const serve = async (title: string) => {
    const { id } = await sandbox.control<{ id: number }>('POST', '/state/menus', { businessId: 101, title });
    await sandbox.control('POST', '/state/orders', { customerId: 1001, offerId: id, status: 'completed' });
    await sandbox.control('POST', `/menus/${id}/end`);
  };
  await serve('Okra Stew');
  await openApp('as=host');
  const rating = page.locator('page-rate-a-guest');
  await expect(rating).toContainText('Okra Stew');
  await expect(rating).toContainText('Mia');
  await rating.getByRole('button', { name: '2 / 5' }).click();
  await rating.getByRole('textbox', { name: 'Mia' }).fill('Late');

  const path = '/api/business/rate-customer/*';
  await sandbox.control('POST', '/rules', { path, drop: true });
  await rating.getByRole('button', { name: 'Done' }).click();
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  // The marker is compared as raw text, so the app must write it without spaces.
  const marker = () => page.evaluate(() => localStorage.getItem('LAST_COMPLETED_MENU'));
  // A rating that failed must not count as done, or the host could not be asked again.
  expect(await marker()).toContain('"isProcessed":false');

  // Closed while the answer is on its way.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path, hold: true });
  // Set up before the click and awaited before closing, so that the request has surely left when
  // the page closes.
  const sent = page.waitForRequest((request) => request.url().includes('rate-customer'));
  await rating.getByRole('button', { name: 'Done' }).click();
  await sent;
  await rating.getByRole('button', { name: 'Close' }).click();
  await expect(rating).toHaveCount(0);
  // Still before the release: closing settles the matter without waiting for the server.
  await expect.poll(marker).toContain('"isProcessed":true');
  await sandbox.control('POST', `/rules/${id}/release`);
  const reviews = () => sandbox.control('GET', '/state/guestReviews');
  // Closing the page must not have cancelled the request; the stars and the comment reach the
  // server.
  await expect.poll(reviews).toContainEqual(expect.objectContaining({ rating: 2, comment: 'Late' }));

  await serve('Bean Soup');
  // Holds back the business until the list is on the screen, so the question has to come even when
  // that answer is late.
  const logIn = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/api/businesses/*', hold: true });
  await openApp();
  await page.locator('page-offers-list').waitFor();
  await sandbox.control('POST', `/rules/${logIn.id}/release`);
  await expect(rating).toContainText('Bean Soup');
});

test('today’s dishes do not wait for the history', async ({ openApp, page, sandbox }) => {
  const history = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/api/business/offers', hold: true });
  await openApp('as=host');
  const rows = page.locator('item-list-kitchen-menu');
  // Two dishes are of today; the third belongs to the history and comes with the release.
  await expect(rows).toHaveCount(2);
  await sandbox.control('POST', `/rules/${history.id}/release`);
  await expect(rows).toHaveCount(3);
});

test('menus that cannot be loaded are no empty kitchen', async ({ openApp, page, sandbox }) => {
  // Both lists fail until the rules are deleted, and the host must see an error, not a kitchen
  // without dishes.
  await sandbox.control('POST', '/rules', { path: '/api/business/offers/GetTodayMenu', http: 500, times: 0 });
  await sandbox.control('POST', '/rules', { path: '/api/business/offers', http: 500, times: 0 });
  await openApp('as=host');
  await expect(page.getByText('Unknown error occured.')).toBeVisible();

  await sandbox.control('DELETE', '/rules');
  await pullToRefresh(page, 'page-offers-list');
  await expect(page.locator('item-list-kitchen-menu')).toHaveCount(3);
});

test('a host who comes back the next morning sees that day’s menu', async ({ openApp, page, sandbox }) => {
  const setClock = async (now: string) => {
    await page.clock.setFixedTime(now);
    await sandbox.control('POST', '/clock', { now });
  };
  // By UTC this is already the 24th, in the town still the 23rd. A list that went by the UTC date
  // would put the dish into the history too early.
  await setClock('2026-12-24T02:00:00Z'); // 6 PM in the town
  // Nothing repeats this dish, so it belongs to the 23rd alone.
  const once = { postedOn: '2026-12-23', isRepeatable: false, repeatSchedule: 'off' };
  await sandbox.control('POST', '/state/menus', { businessId: 101, title: 'Okra Stew', ...once });
  await openApp('as=host');
  const list = page.locator('page-offers-list');
  await expect(list).toHaveText(/Okra.*History/s);
  // 9 AM of the next day in the town. The app is only brought back, not loaded again, so the
  // return itself must renew the list.
  await setClock('2026-12-24T17:00:00Z');
  await comeBack(page);
  await expect(list).toHaveText(/History.*Okra/s);
});

test('a dish that guests have reserved since the host saw the list can’t be changed', async ({
  openApp,
  page,
  sandbox,
}) => {
  await setMorning(page, sandbox);
  await openApp('as=host');
  const dish = page.locator('item-list-kitchen-menu', { hasText: 'Falafel Box' });
  // Places an order directly on the server, so the app learns of it only by loading again. Each
  // call adds one.
  const reserve = () =>
    sandbox.control('POST', '/state/orders', { customerId: 1001, offerId: 202, status: 'confirmed' });
  await expect(dish).toContainText('Today’s Orders: 0');

  await page.getByRole('tab', { name: 'Orders' }).click();
  await reserve();
  await page.getByRole('tab', { name: 'Menu' }).click();
  await expect(dish).toContainText('Today’s Orders: 1');
  await dish.getByRole('button', { name: 'Edit' }).click();
  // The refusal depends on the order that came in while the host was in the other tab.
  await expect(shown(page, /the menu is already reserved/)).toBeVisible();

  // This time the host never leaves the menu, so it is the return to the app that has to fetch the
  // new number.
  await reserve();
  await comeBack(page);
  await expect(dish).toContainText('Today’s Orders: 2');
});

test('a dish stands in one of the two lists, also when only one of them loads', async ({ openApp, page, sandbox }) => {
  const now = '2026-12-23T18:00:00Z'; // 10 AM in the town
  await page.clock.setFixedTime(now);
  await sandbox.control('POST', '/clock', { now });
  await openApp('as=host');
  const list = page.locator('page-offers-list');
  const dish = (name: string) => list.locator('item-list-kitchen-menu', { hasText: name });
  const [today, history] = ['/api/business/offers/GetTodayMenu', '/api/business/offers'];
  // Fails only the reading of a list, so changes to dishes still go through. Unless told otherwise
  // it lasts until the rules are deleted.
  const fail = (path: string, times = 0) =>
    sandbox.control('POST', '/rules', { method: 'GET', path, http: 500, times });
  // Counts how often today's list was asked for, failed loads included.
  const loads = async () => (await sandbox.control<unknown[]>('GET', `/requests?path=${today}`)).length;
  const choose = async (option: string, answer: string) => {
    await dish('Falafel').getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: option }).click();
    await page.locator('ion-alert').getByRole('button', { name: answer }).click();
  };
  const repost = dish('Falafel').getByRole('button', { name: 'Repost' });

  await expect(list).toHaveText(/Falafel.*History.*Lentil/s);
  await fail(history);
  await choose("Remove from Today's Menu", 'Continue');
  // The history could not be loaded, yet the dish that was taken off must appear there and not
  // vanish from both lists.
  await expect(list).toHaveText(/Shawarma.*History.*Falafel.*Lentil/s);
  await expect(page.getByText('This list may be out of date.')).toBeVisible();
  await repost.click();
  // The last part allows no "Falafel" after the heading. "Falafel, History, Lentil" passes, while
  // "Falafel, History, Falafel" does not, so the dish cannot stand in both lists.
  await expect(list).toHaveText(/Falafel.*History((?!Falafel).)*$/s);
  await sandbox.control('DELETE', '/rules');
  await choose("Remove from Today's Menu", 'Continue');
  await expect(list).toHaveText(/Shawarma.*History.*Falafel/s);

  // The answer to the repost is lost, and then today's list fails twice.
  await fail(today, 2);
  await sandbox.control('POST', '/rules', { method: 'PUT', path: '/api/business/offers/*', drop: 'after' });
  await repost.click();
  // Though the app got no confirmation, the dish must end up in today's list alone.
  await expect(list).toHaveText(/Falafel.*History((?!Falafel).)*$/s);

  await choose("Remove from Today's Menu", 'Continue');
  // At the start, after each of five steps, when the answer was lost, and once more for the load that failed.
  await expect.poll(loads).toBe(8);
  await choose('Delete', 'Cancel');
  // Waits until the alert has closed, so that a load started by cancelling would have had its
  // cause. Cancelling must leave the count at 8.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  expect(await loads()).toBe(8);
});

test('what a host changes on another phone stays', async ({ browser, openApp, page, sandbox }) => {
  await setMorning(page, sandbox);
  await openApp('as=host');
  const soup = page.locator('item-list-kitchen-menu', { hasText: 'Lentil Soup' });
  await expect(soup).toBeVisible();

  // A second page with a browser context of its own, so it shares no storage with the first, like
  // another phone.
  const other = await browser.newPage({ baseURL: sandbox.url });
  await other.clock.setFixedTime(MORNING);
  await other.goto('/?ionic:animated=false&as=host');
  // Two steps lead to the price and one more to the end. Waiting for the wizard to close makes
  // sure that the change is finished before the first page goes on.
  const changePrice = async (price: string) => {
    await other
      .locator('item-list-kitchen-menu', { hasText: 'Lentil Soup' })
      .getByRole('button', { name: 'Edit' })
      .click();
    const wizard = other.locator('page-create-dish');
    for (let step = 0; step < 2; step++) await wizard.getByRole('button', { name: 'Next' }).click();
    await wizard.getByLabel('Price').fill(price);
    await wizard.getByRole('button', { name: 'Next' }).click();
    await wizard.getByRole('button', { name: 'Post' }).click();
    await expect(wizard).toHaveCount(0);
  };
  const stored = () => sandbox.control<object>('GET', '/state/menus/203');

  await changePrice('12');
  const repost = soup.getByRole('button', { name: 'Repost' });
  // The first page still shows the old price, so a repost has to read the dish again. When that
  // fails it must say so; the next try reads the new price.
  await sandbox.control('POST', '/rules', { method: 'GET', path: '/api/business/offers/203', drop: true });
  await repost.click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await repost.click();
  await expect(soup).toContainText('12');
  // If the repost had sent what the first page knew, the old price would be back.
  expect(await stored()).toMatchObject({ price: 12 });

  await changePrice('13');
  await soup.getByRole('button', { name: 'Edit' }).click();
  const wizard = page.locator('page-create-dish');
  await wizard.getByLabel('Name of the Dish').fill('Lentil Soup with Mint');
  // Walks past the price without touching it, so 13 can survive only if the wizard was filled with
  // the newest record.
  for (let step = 0; step < 3; step++) await wizard.getByRole('button', { name: 'Next' }).click();
  await wizard.getByRole('button', { name: 'Post' }).click();
  await expect(wizard).toHaveCount(0);
  expect(await stored()).toMatchObject({ price: 13, title: 'Lentil Soup with Mint' });
});
