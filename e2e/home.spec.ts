/*
 * Drives the home tab in a browser against a sandbox server and checks its list of dishes: paging,
 * refreshing, search, categories, failures and the prompts for permissions. Tests post rules that
 * hold, fail or drop the answers for a path, act on the page, and then read from the server's
 * record which requests really arrived. A rule has to stand before the request it is meant for, so
 * tests that meddle with the first load call `startOver`, post their rules and only then navigate.
 */
import { type Page } from '@playwright/test';
import { FEED, addressOfHome, feedQueries, fillFeed, openHome, pullToRefresh, startOver } from './support/home';
import { comeBack, expect, shown, test } from './support/test';

/**
 * Ionic scrolls an inner element, not `ion-content` itself, whose own `scrollTop` would tell
 * nothing.
 */
interface IonContent extends HTMLElement {
  getScrollElement(): Promise<HTMLElement>;
}

const dishes = (page: Page) => page.locator('dish-list .dish-card');
/**
 * Matches a part of the card's whole text, so a title must not occur in another card.
 */
const dish = (page: Page, title: string) => dishes(page).filter({ hasText: title });
/**
 * Looks only inside the home page and for the exact name; buttons of modals and other tabs need a
 * locator of their own.
 */
const button = (page: Page, name: string) => page.locator('page-offers').getByRole('button', { name, exact: true });
const CAPSULES = '/api/public/offer-categories';
const COUNT = '/api/public/offers-feed/get-total-offers-feed-count';
const placeholders = (page: Page) => page.locator('page-offers skeleton-nearby-menu');
const scrolled = (page: Page) =>
  page.locator('page-offers ion-content').evaluate(async (content) => {
    const { scrollTop } = await (content as IonContent).getScrollElement();
    return scrollTop;
  });

test('today’s dishes stand with all that a choice needs', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  const tacos = dish(page, 'Chicken Tinga Tacos');
  // The order in the pattern is checked too, while `\s*` allows for whatever space the markup
  // leaves between the parts.
  await expect(tacos).toContainText(/Available\s*01 AM - 11 PM\s*Chicken Tinga Tacos\s*\$ 11\s*Rosa's Home Kitchen/);
  await expect(tacos).toContainText(/4\.7\s*About 1 Mile/);
  await expect(dish(page, 'Jollof Rice')).toContainText('Available Tomorrow');
  await expect(dish(page, 'Salmon Bento')).toContainText('¥ 1,400');
  await expect(dish(page, 'Tasting Portion')).toContainText('Free');
  await expect(dish(page, 'Tasting Portion').locator('.logo-mark')).toBeAttached();
});

test('a dish opens with its own record, and the list waits at the same place', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  const lasagne = dish(page, 'Lasagne');
  await lasagne.scrollIntoViewIfNeeded();
  const place = await scrolled(page);
  // A list that had not scrolled would make the later comparisons 0 with 0, which prove nothing.
  expect(place).toBeGreaterThan(1000);
  await lasagne.click();
  await expect(page.locator('page-offer-detail').getByRole('heading', { name: 'Lasagne' })).toBeVisible();
  await page.goBack();
  // `scrolled` reads once and does not retry, so the tab must be back on the screen first.
  await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
  expect(await scrolled(page)).toBe(place);

  await page.getByRole('tab', { name: 'Orders' }).click();
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await expect(lasagne).toBeInViewport();
  expect(await scrolled(page)).toBe(place);
});

test('the list grows to the last dish, and starts over when it is pulled', async ({ page, sandbox }) => {
  await startOver(sandbox);
  // Three pages, 67 dishes: the list shows 30, then 60, then 67.
  await fillFeed(sandbox, 30, 30, 7);
  await page.goto(addressOfHome());
  await expect(dishes(page)).toHaveCount(30);
  for (const count of [60, 67]) {
    await dishes(page).last().scrollIntoViewIfNeeded();
    await expect(dishes(page)).toHaveCount(count);
  }
  await expect(dishes(page).last()).toContainText('Dish 67');
  await dishes(page).last().scrollIntoViewIfNeeded();
  // Once the last page has come, the element that loads more is gone, so scrolling to the end
  // again asks for nothing. The refresh below has to bring it back.
  await expect(page.locator('page-offers ion-infinite-scroll')).toHaveCount(0);

  await dishes(page).first().scrollIntoViewIfNeeded();
  await pullToRefresh(page);
  await expect(dishes(page)).toHaveCount(30);
  await expect(page.locator('page-offers ion-infinite-scroll')).toBeAttached();
  await expect(page.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
  // The full sequence matters: a page asked for twice, or a fourth one after the short third,
  // would show up here.
  expect((await feedQueries(sandbox)).map(({ pageNumber }) => pageNumber)).toEqual(['1', '2', '3', '1']);
});

test('whoever comes back on a later day gets that day’s dishes, from the first on', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  await dish(page, 'Lasagne').scrollIntoViewIfNeeded();
  // A return on the same day must not load anything. If it did, the count below would be 3 instead
  // of 2: one load at the start and one for the new day.
  await comeBack(page);
  await page.clock.fastForward('24:00:00');
  await comeBack(page);
  const asked = async () => (await feedQueries(sandbox)).length;
  await expect.poll(asked).toBe(2);
  await expect(dishes(page).first()).toBeInViewport();

  // If they don't come, the tab asks again when it is opened.
  await sandbox.control('POST', '/rules', { path: FEED, http: 500 });
  await page.clock.fastForward('24:00:00');
  await comeBack(page);
  await expect.poll(asked).toBe(3);
  // A switch of tabs that comes before the app has dealt with the failure may ask for nothing, so
  // the switch is repeated until the fourth request is there. A fifth would never pass.
  await expect(async () => {
    await page.getByRole('tab', { name: 'Orders' }).click();
    await page.getByRole('tab', { name: 'Home', exact: true }).click();
    expect(await asked()).toBe(4);
  }).toPass();
});

test('the first dishes are asked for once, though the user leaves the app meanwhile', async ({ page, sandbox }) => {
  await startOver(sandbox);
  // Keeps the first request unanswered, so that the return to the app falls into the time of
  // waiting.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: FEED, hold: true });
  await page.goto(addressOfHome());
  await expect(placeholders(page).first()).toBeVisible();
  await expect.poll(async () => (await feedQueries(sandbox)).length).toBe(1);
  // Set up before the return, or the request could slip by unseen. It is the sign that the app has
  // noticed the return; only then does it mean something that no second feed request was sent.
  const isBack = page.waitForRequest(/\/api\/public\/badge/);
  await comeBack(page);
  await isBack;
  await sandbox.control('POST', `/rules/${id}/release`);
  await expect(dishes(page).first()).toBeVisible();
  expect(await feedQueries(sandbox)).toHaveLength(1);
});

test('dishes do not wait for ever for a browser that still asks where the user is', async ({ page, sandbox }) => {
  // The replacement calls neither callback, like a question that the user leaves open. It has to
  // be installed before the page loads.
  await page.addInitScript(() => (navigator.geolocation.getCurrentPosition = () => undefined));
  await openHome(page, sandbox);
  await expect(placeholders(page).first()).toBeVisible();
  // This is time on the page's clock, so the test itself does not wait five seconds.
  await page.clock.runFor(5_000);
  await expect(dish(page, 'Lasagne')).toBeAttached();
});

test('a search starts with the third letter and ends with its row', async ({ page, sandbox }) => {
  // On a screen this narrow a button may be pushed out of the bar; the checks with `ratio: 1` want
  // it wholly in view.
  await page.setViewportSize({ width: 320, height: 568 });
  await openHome(page, sandbox);
  await button(page, 'Search').click();
  const bar = page.getByPlaceholder('Search');
  await expect(bar).toBeFocused();
  const terms = async () => (await feedQueries(sandbox)).map(({ searchTerm }) => searchTerm);

  await bar.pressSequentially('jo');
  // Gives a delayed search the time to start, so the single empty term, from the first load, shows
  // that two letters send nothing.
  await page.clock.runFor(1_000);
  expect(await terms()).toEqual(['']);
  await bar.pressSequentially('llof');
  await expect(dishes(page)).toHaveText([/Jollof Rice/]);
  // The steps in between, such as "jol" or "jollo", must not have been sent.
  expect(await terms()).toEqual(['', 'jollof']);
  await expect(button(page, 'Close')).toBeInViewport({ ratio: 1 });

  await button(page, 'Clear').click();
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();
  await bar.fill('no such dish');
  await expect(shown(page, 'Yes, notify me')).toBeVisible();
  await bar.fill('');
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();
  await bar.fill('jollof');
  await expect(dishes(page)).toHaveCount(1);
  await button(page, 'Close').click();
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();
  // One term for each step: the first load, the typed search, Clear, the search without a result,
  // the emptied field, the second search and Close. An extra or missing request changes the list.
  expect(await terms()).toEqual(['', 'jollof', '', 'no such dish', '', 'jollof', '']);

  await button(page, 'Search').click();
  // Going back while the search is open must close the search and stay on the tab.
  await page.goBack();
  await expect(bar).not.toBeFocused();
  await expect(button(page, 'Search')).toBeInViewport({ ratio: 1 });
});

test('the list keeps its place while dishes and capsules arrive', async ({ page, sandbox }) => {
  await startOver(sandbox);
  const hold = (path: string) => sandbox.control<{ id: number }>('POST', '/rules', { path, hold: true });
  // Two rules with ids of their own, so that the dishes can be let in first and the capsules after
  // them.
  const [feed, capsules] = [await hold(FEED), await hold(CAPSULES)];
  await page.goto(addressOfHome());
  // Within its page, which may still be coming in.
  const heading = page.locator('page-offers').getByRole('heading', { level: 1 });
  // The top moves if something above the heading grows, the height changes if the heading itself
  // wraps differently.
  const placeOf = () => heading.evaluate((element: HTMLElement) => [element.offsetTop, element.offsetHeight]);
  await expect(placeholders(page).first()).toBeVisible();
  const place = await placeOf();

  await sandbox.control('POST', `/rules/${feed.id}/release`);
  await expect(dishes(page).first()).toBeVisible();
  expect(await placeOf()).toEqual(place);
  await sandbox.control('POST', `/rules/${capsules.id}/release`);
  await expect(button(page, 'Asian')).toBeVisible();
  expect(await placeOf()).toEqual(place);
});

test('a mouse pushes the capsules, and clicks one only where it stands still', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  const first = button(page, 'Asian');
  await first.hover(); // once the page stands still
  const { x, y } = (await first.boundingBox())!;
  // The push goes from x + 30 to x - 10, which is 40 pixels to the left; the capsule must
  // therefore end at x - 40.
  await page.mouse.move(x + 30, y + 20);
  await page.mouse.down();
  await page.mouse.move(x - 10, y + 20, { steps: 4 });
  await page.mouse.up();
  await expect.poll(async () => (await first.boundingBox())!.x).toBe(x - 40);
  // Letting go of the mouse after a push must not count as a click on the capsule beneath it.
  await expect(first).toHaveAttribute('aria-pressed', 'false');
  await first.click();
  await expect(first).toHaveAttribute('aria-pressed', 'true');
});

test('capsules narrow the list, which begins at its top again, until it is pulled', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  // Starts from further down, so that the first dish is in view later only if the list has gone
  // back to its top.
  await dish(page, 'Moussaka').scrollIntoViewIfNeeded();
  await button(page, 'Asian').click();
  await expect(dish(page, 'Moussaka')).toHaveCount(0);
  await expect(dishes(page).first()).toBeInViewport();
  // With this many dishes left, the list is not simply too short to be scrolled.
  expect(await dishes(page).count()).toBeGreaterThan(10);

  // The second click lets go of the category, so that the next one filters alone.
  await button(page, 'Asian').click();
  await button(page, 'Latin American').click();
  await expect(dishes(page)).toHaveText([/Chicken Tinga Tacos/, /Black Bean Enchiladas/]);
  await expect(button(page, 'Latin American')).toHaveAttribute('aria-pressed', 'true');

  await pullToRefresh(page);
  await expect(dish(page, 'Moussaka')).toBeAttached();
  await expect(button(page, 'Latin American')).toHaveAttribute('aria-pressed', 'false');
  const filters = (await feedQueries(sandbox)).map(({ filterCategories }) => filterCategories);
  // Requests without a category are left out here, so the check says nothing of how many there
  // were. Asian has the id 1 and Latin American 3, and they were never sent together.
  expect(filters.filter(Boolean)).toEqual(['1', '3']);
  // The pull has to clear the filter in the request too, not just the look of the capsule.
  expect(filters.at(-1)).toBe('');
});

test('a category chosen on the page before filters the first list, and leads back until that is there', async ({
  page,
  sandbox,
}) => {
  await startOver(sandbox);
  // Covers two feed requests, so a second one sent during the start is held as well and cannot
  // bring the dishes early.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: FEED, hold: true, times: 2 });
  // Runs before the app's own scripts, so the app finds the choice in the storage when it starts.
  await page.addInitScript(() => {
    localStorage.setItem('TABS_PARAMS', JSON.stringify({ cat: [{ id: 3, title: 'Latin American' }], canGoBack: true }));
  });
  await page.goto(addressOfHome());
  await expect(button(page, 'Back')).toBeVisible();
  await sandbox.control('POST', `/rules/${id}/release`);
  await expect(dishes(page)).toHaveText([/Chicken Tinga Tacos/, /Black Bean Enchiladas/]);
  await expect(button(page, 'Back')).toHaveCount(0);
});

test('in an empty town the customer is told of the first dishes, once the server has agreed', async ({
  page,
  sandbox,
}) => {
  await startOver(sandbox, { seed: 'empty' });
  await page.goto('/?ionic:animated=false&device=web');
  await shown(page, 'Continue as Customer').click();
  // With `times: 0` the rule stays in force until it is deleted, however often the app tries.
  const refusal = { method: 'PUT', path: '/api/public/customers/*', code: 'no', times: 0 };
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', refusal);
  // Looks at the body, because other requests may go to the same customer. It is set up before the
  // click so that a quick answer is not missed.
  const refused = page.waitForResponse((reply) => !!reply.request().postData()?.includes('notifyOnFirstActiveDeal'));
  await button(page, 'Yes, notify me').click();
  await refused;
  // A count of zero is true at once, so this means something only after the refusal has arrived.
  // The button must still be there for the second try below.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await sandbox.control('DELETE', `/rules/${id}`);

  await button(page, 'Yes, notify me').click();
  await expect(button(page, 'You will be notified')).toBeDisabled();
  // After a reload the page's memory is gone, so the agreement must have been stored.
  await page.reload();
  await expect(button(page, 'You will be notified')).toBeDisabled();
  // Where there are no dishes the feed itself is not asked for at all.
  expect(await feedQueries(sandbox)).toEqual([]);
});

test('the first dishes wait for nothing that they do not need', async ({ page, sandbox }) => {
  await startOver(sandbox);
  // These answers stay away until the rules are deleted, and the dishes must show all the same.
  for (const path of ['/api/public/offer-categories', '/api/currencies/get-all', '/api/geolocation']) {
    await sandbox.control('POST', '/rules', { path, hold: true, times: 0 });
  }
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: FEED, hold: true });
  await page.goto(addressOfHome());
  await expect(placeholders(page)).toHaveCount(4);
  await sandbox.control('POST', `/rules/${id}/release`);
  // Text checks shorten white space but do not remove it, so "$14" and "$ 14" differ. The first is
  // the price without the held answers, the second the price after they were let go.
  await expect(dish(page, 'Lamb Karahi')).toContainText('$14');
  await expect(placeholders(page)).toHaveCount(0);
  await sandbox.control('DELETE', '/rules');
  await expect(dish(page, 'Lamb Karahi')).toContainText('$ 14');
});

test('answers that fail leave nothing busy', async ({ page, sandbox }) => {
  await startOver(sandbox);
  // Two side requests fail in different ways, one with an error status and one without an answer;
  // the dishes must come nonetheless.
  await sandbox.control('POST', '/rules', { path: COUNT, http: 500 });
  await sandbox.control('POST', '/rules', { path: '/api/public/offer-categories', drop: true });
  await page.goto(addressOfHome());
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();

  await sandbox.control('POST', '/rules', { path: FEED, http: 500 });
  await pullToRefresh(page);
  // Waits for the failing request first, since the refresher is also inactive before the pull has
  // begun.
  await expect.poll(async () => (await feedQueries(sandbox)).length).toBe(2);
  await expect(page.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
  // A refresh that fails leaves the dishes that were there.
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();

  await button(page, 'Latin American').click();
  await expect(dishes(page)).toHaveCount(2);
  // Here the failure follows a change of category, and the error takes the place of the list. The
  // rule serves one request, so the pull afterwards succeeds.
  await sandbox.control('POST', '/rules', { path: FEED, http: 500 });
  await button(page, 'Asian').click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await expect(button(page, 'Filter')).toBeVisible();
  await pullToRefresh(page);
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();
  await expect(page.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
});

test('dishes that did not come are asked for once, however often the customer comes back to the tab', async ({
  page,
  sandbox,
}) => {
  await startOver(sandbox);
  await sandbox.control('POST', '/rules', { path: FEED, http: 500, times: 0 });
  await page.goto(addressOfHome());
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await sandbox.control('DELETE', '/rules');
  // Empties the server's record, so that the count at the end covers only the returns to the tab.
  await sandbox.control('DELETE', '/requests');
  // While this answer is held the load cannot finish, so all three returns fall into the same load
  // and must share its single request.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: COUNT, hold: true, times: 0 });
  for (let round = 0; round < 3; round++) {
    await page.getByRole('tab', { name: 'Orders' }).click();
    await page.getByRole('tab', { name: 'Home', exact: true }).click();
  }
  await sandbox.control('POST', `/rules/${id}/release`);
  await expect(dish(page, 'Lamb Karahi')).toBeVisible();
  expect(await sandbox.control('GET', `/requests?path=${COUNT}`)).toHaveLength(1);
});

test('without a position the one that the server told is used', async ({ page, sandbox, context }) => {
  // Has to come before the app opens, because the position is asked for during the start.
  await context.clearPermissions();
  await openHome(page, sandbox);
  await expect(dish(page, 'Lamb Karahi')).toContainText('About 3937 ft');
  // Query values arrive as text. Other parameters may be there too, but there must be exactly one
  // request.
  expect(await feedQueries(sandbox)).toMatchObject([{ latitude: '45.5231', longitude: '-122.6765' }]);
});

// Each device with the headings of its prompts, in the order in which they are expected.
for (const [device, prompts] of [
  ['android', ['Allow Access']],
  ['ios', ['Allow Access', 'Push Notification']],
  ['web', []],
] as const) {
  test(`on ${device} the customer is asked for ${prompts.join(', then ') || 'nothing'}`, async ({ page, sandbox }) => {
    await openHome(page, sandbox, { query: `device=${device}` });
    await expect(dish(page, 'Lamb Karahi')).toBeAttached();
    const place = button(page, 'Please tap here to share your location.');
    await expect(place).toBeVisible({ visible: device !== 'web' });

    const question = page.locator('ion-modal').getByRole('heading');
    await page.clock.runFor(5_000);
    // Expects the first prompt alone. For the web the slice is empty, and an empty list means that
    // no heading may be there.
    await expect(question).toHaveText(prompts.slice(0, 1));
    if (prompts.length) {
      // The names of the two buttons differ only in case, and `exact` is what tells them apart.
      await page.getByRole('button', { name: 'ALLOW', exact: true }).click();
      await page.getByRole('button', { name: 'Allow', exact: true }).click();
      await expect(place).toBeHidden();
    }
    // Not while the customer types, nor in another tab.
    await button(page, 'Search').click();
    await page.clock.runFor(20_000);
    await page.getByRole('tab', { name: 'More' }).click();
    await page.clock.runFor(2_000);
    await expect(question).toHaveCount(0);
    // Back on the tab, the prompt that was put off must come within a second: for ios `slice(1)`
    // is "Push Notification", for the other two it is empty.
    await page.getByRole('tab', { name: 'Home', exact: true }).click();
    await page.clock.runFor(1_000);
    await expect(question).toHaveText(prompts.slice(1));
  });
}

test('in Arabic the tab is mirrored, but hours and prices are not', async ({ browser, sandbox }) => {
  await startOver(sandbox);
  // The language is fixed when a browser context is made, so this test needs a page of its own,
  // which it also closes.
  const page = await browser.newPage({ baseURL: sandbox.url, locale: 'ar', viewport: { width: 390, height: 844 } });
  await page.goto(addressOfHome({ query: '' }));
  const card = dishes(page).first();
  await expect(card.locator('.hanging.start')).toHaveText('متاح');
  // Compares centres: a part at x = 300 that is 60 wide has its centre at 330. In a mirrored card
  // the start lies further right than the end.
  const middle = async (part: string) => {
    const { x, width } = (await card.locator(part).boundingBox())!;
    return x + width / 2;
  };
  for (const [start, end] of [
    ['.hanging.start', '.hanging.end'],
    ['.name', '.price'],
    ['.kitchen', '.distance'],
  ]) {
    expect(await middle(start)).toBeGreaterThan(await middle(end));
  }
  // Without a direction of their own, hours and prices would take on the order of the Arabic text
  // around them.
  await expect(card.locator('bdi')).toHaveCSS('direction', 'ltr');
  await expect(card.locator('.price')).toHaveCSS('direction', 'ltr');
  await page.close();
});

test('the filter shows the dishes of the ticked categories, until it is cleared', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  await page.getByRole('button', { name: 'Filter' }).click();
  // The name can match more than one checkbox; the last is the one to tick.
  await page.getByRole('checkbox', { name: 'Latin American' }).last().click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(dish(page, 'Chicken Tinga Tacos')).toBeAttached();
  // The tacos may stand in the unfiltered list as well, so it is this dish's absence that proves
  // the filter, and its return that proves the clearing.
  await expect(dish(page, 'Lamb Karahi')).toHaveCount(0);

  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(dish(page, 'Lamb Karahi')).toBeAttached();
});
