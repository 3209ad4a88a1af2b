/*
 * Checks the list of kitchens, the page of a single kitchen and the list of those followed, mostly
 * against answers that fail, get lost or come late. Rules posted to the sandbox decide what
 * happens to a request, and have to be there before the app sends it. A rule without `times` is
 * used up by one request, which is why a second attempt succeeds without any clearing. Names and
 * counts are read from the screen first and compared later, so the tests depend little on the
 * stored kitchens.
 */
import { pullToRefresh } from './support/home';
import { expect, test } from './support/test';

test('kitchens are found by name, followed ones first, and a refused follow is taken back', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  const cards = page.locator('list-place-item');
  await expect(cards.first().getByRole('button', { name: 'Unfollow' })).toBeVisible();
  await expect(page.locator('page-place-list ion-infinite-scroll')).toHaveCount(0); // all have come
  const names = await cards.locator('h2').allTextContents();
  // The search below expects one card for one name, which holds only if no two kitchens share a
  // name.
  expect(new Set(names).size).toBe(names.length);

  // Without `exact` the name would match as a part, and "Unfollow" contains "follow".
  const other = cards.filter({ has: page.getByRole('button', { name: 'Follow', exact: true }) }).first();
  const name = await other.locator('h2').innerText();
  const search = page.getByRole('textbox', { name: 'Search' }).filter({ visible: true });
  await search.fill(name);
  await expect(cards).toHaveCount(1);

  // Drops the first attempt to follow. The message is closed with OK, the button must offer Follow
  // again, and the second tap goes through as the rule is spent.
  await sandbox.control('POST', '/rules', { path: '/api/public/subscriptions/add', drop: true });
  await cards.getByRole('button', { name: 'Follow', exact: true }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await cards.getByRole('button', { name: 'Follow', exact: true }).click();
  await expect(cards.getByRole('button', { name: 'Unfollow' })).toBeVisible();

  await search.fill('');
  await expect(cards).toHaveCount(names.length);
  await expect(search).toBeFocused(); // for the next name
});

test('kitchens that cannot be loaded are no empty town, and come when the tab is opened again', async ({
  openApp,
  page,
  sandbox,
}) => {
  // Stays in force until the rules are deleted below, so that no repeated request can bring the
  // kitchens too early.
  await sandbox.control('POST', '/rules', { path: '/api/public/business-feed', http: 500, times: 0 });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await expect(page.getByText('Unknown error occured.')).toBeVisible();

  await sandbox.control('DELETE', '/rules');
  // Leaving the tab and coming back is all the customer does here; that alone has to load the list
  // again. `exact` keeps "Home Chefs" out.
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await expect(page.locator('list-place-item').first()).toBeVisible();
});

test('a followed kitchen shows so on its card, and its page keeps the place that was opened', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  const card = page.locator('list-place-item').first();
  // Read from the list, as the kitchen's page must still show it after the full record has
  // arrived. The check of the ticks below waits for that record.
  const distance = await card.locator('.distance').innerText();
  await card.locator('.open').click();
  const kitchen = page.locator('page-place-details');
  await expect(kitchen.locator('.ticks')).toContainText('Email Verified'); // the full record is there
  await expect(kitchen.locator('.where')).toContainText(distance);
  await kitchen.locator('.strip-card .price').first().click(); // any part of a dish opens it
  await expect(page.locator('page-offer-detail')).toBeVisible();
  await page.goBack();

  const path = '/api/public/subscriptions/delete';
  await sandbox.control('POST', '/rules', { path, drop: 'after' }); // only the answer is lost
  // The sandbox has carried out the unfollowing, so the button must not jump back to Unfollow as
  // it would after a refusal. The card in the list has to agree.
  await kitchen.getByRole('button', { name: 'Unfollow' }).click();
  await expect(kitchen.getByRole('button', { name: 'Follow', exact: true })).toBeVisible();
  await kitchen.getByRole('button', { name: 'Back' }).click();
  await expect(card.getByRole('button', { name: 'Follow', exact: true })).toBeVisible();
});

test('who follows no kitchen finds some to follow, and sees them followed', async ({ openApp, page, sandbox }) => {
  // Answers the first request for the followed kitchens with an empty list. By the second opening
  // the rule is spent, and the stored list must hold the new one.
  const none = { path: '/api/public/subscriptions', method: 'GET', data: { items: [], hasNextPage: false } };
  await sandbox.control('POST', '/rules', none);
  await openApp('as=customer&open=SubscribedPlacesPage');
  const followed = page.locator('page-subscribed-places');
  await expect(followed.getByRole('heading', { name: 'Dining Rooms' })).toBeVisible();
  const follow = page.getByRole('button', { name: 'Follow', exact: true });
  const kitchen = followed.locator('list-place-item').filter({ has: follow }).first();
  // Read before the click, because `kitchen` is looked up anew each time and means the first card
  // with a Follow button. Once followed, this card no longer fits, so it is found by its name
  // instead.
  const name = await kitchen.locator('h2').innerText();
  await kitchen.locator(follow).click();
  const card = followed.locator('list-place-item').filter({ hasText: name });
  await expect(card.getByRole('button', { name: 'Unfollow' })).toBeVisible();

  await openApp('as=customer&open=SubscribedPlacesPage');
  await expect(followed.locator('h2').filter({ hasText: name })).toBeVisible();
});

test('a page of kitchens that failed comes at the next scroll, and a log-in brings the kitchens followed', async ({
  openApp,
  page,
  sandbox,
}) => {
  const feed = '/api/public/business-feed';
  // Makes kitchens with ids in a row: from 1 with a count of 40 gives ids 1 to 40 and keys k1 to
  // k40.
  const kitchens = (from: number, count: number) =>
    Array.from({ length: count }, (_, index) => ({ id: from + index, key: `k${from + index}`, name: 'A kitchen' }));
  // The second page fails once, while the rule below fills the first with 40 kitchens. A count of
  // 40 therefore means that nothing but the first page has come.
  await sandbox.control('POST', '/rules', { path: feed, query: { pageNumber: '2' }, http: 500 });
  const first = { path: feed, query: { searchType: 'subscribed', pageNumber: '1' }, data: { items: kitchens(1, 40) } };
  await sandbox.control('POST', '/rules', first);
  await openApp('device=web');
  await page.getByRole('button', { name: 'Continue as Customer' }).click();
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  const cards = page.locator('list-place-item');
  await expect(cards).toHaveCount(40);
  // Waits from before the scroll that sends the request, as the failure could otherwise pass
  // unseen.
  const failed = page.waitForResponse((response) => response.status() === 500);
  await cards.last().scrollIntoViewIfNeeded();
  await failed;
  // Staying at the end of the list sends no new scroll event, so each round goes up and down
  // again. The short timeout lets a round that brought nothing give way to the next.
  await expect(async () => {
    await cards.first().scrollIntoViewIfNeeded();
    await cards.last().scrollIntoViewIfNeeded();
    await expect(cards).not.toHaveCount(40, { timeout: 1_000 });
  }).toPass();
  // Nobody is logged in yet, so no card may show as followed. After the log-in the same tab must
  // show at least one.
  await expect(page.getByRole('button', { name: 'Unfollow' })).toHaveCount(0);

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Already' }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill('customer@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill('home-cooked');
  await page.getByRole('button', { name: 'Log In' }).click();
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await expect(page.getByRole('button', { name: 'Unfollow' }).first()).toBeVisible();
});

test('a pull finds the kitchens around where the customer is now, and keeps the place without a position', async ({
  openApp,
  page,
  context,
  sandbox,
}) => {
  await openApp('as=customer&device=ios');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await expect(page.locator('list-place-item').first()).toBeVisible();
  // Gives the latitude of each feed request that the sandbox has recorded, the latest at the end.
  const places = async () => {
    const requests = await sandbox.control<{ query: string }[]>('GET', '/requests?path=/api/public/business-feed');
    return requests.map(({ query }) => new URLSearchParams(query).get('latitude'));
  };
  await context.setGeolocation({ latitude: 45.6, longitude: -122.6 });
  await pullToRefresh(page, 'page-place-list');
  await expect.poll(async () => (await places()).at(-1)).toBe('45.6');
  // The earlier requests already hold 45.6, so only those after this count can tell what the
  // second pull sent.
  const count = (await places()).length;
  // Takes the position away, and the app must go on with the last one it had.
  await context.setGeolocation(null);
  await pullToRefresh(page, 'page-place-list');
  await expect.poll(async () => (await places()).slice(count)).toContain('45.6');
});

test('the dishes of a kitchen that did not arrive come with a tap', async ({ openApp, page, sandbox }) => {
  // Loses only the dishes; the stars stand for the two parts of the path that name the kitchen.
  await sandbox.control('POST', '/rules', { path: '/api/public/business/*/*/feed', drop: true });
  await openApp('as=customer&device=web');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await page.locator('list-place-item .open').first().click();
  await page.getByRole('button', { name: 'Please try again.' }).click();
  await expect(page.locator('page-place-details article').first()).toBeVisible();
});

test('markup in a description stays within it', async ({ openApp, page, sandbox }) => {
  const businessDescription = 'Best in town! <a class="shade" href="https://elsewhere.example">More</a>';
  await sandbox.control('PATCH', '/state/kitchens/101', { businessDescription });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await page.getByRole('button', { name: "Omar's Home Kitchen" }).click();
  const kitchen = page.locator('page-place-details');
  // Playwright clicks a button only if nothing else would receive the click, so this also shows
  // that the link of the description does not lie over the page.
  await kitchen.getByRole('button', { name: 'Unfollow' }).click();
  await expect(kitchen.getByRole('button', { name: 'Follow', exact: true })).toBeVisible();
  await expect(kitchen.getByRole('link', { name: 'More' })).toHaveAttribute('target', '_blank');
});
