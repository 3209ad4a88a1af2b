/*
 * Leads a host through the wizard that creates and edits a dish, then checks the result in the
 * sandbox's stored menus as well as on the page. Browser and sandbox get the same fixed time
 * before each test, and `stepsOf` supplies the moves the tests share. Failures are arranged as
 * rules through `sandbox.control`, so a rule has to be laid before the tap whose request it should
 * catch. Photos upload apart from the dish itself, which is why the tests poll for them after the
 * wizard has closed.
 */
import type { Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

/**
 * 20:00 UTC is 12:00 at UTC-8.
 */
const NOON = '2026-12-23T20:00:00Z'; // in the town

const photos = (...names: string[]) => names.map((name) => `src/assets/pictures/${name}.webp`);

test.beforeEach(async ({ page, sandbox }) => {
  // Page and sandbox must agree on the time, or they could disagree on what today's menu is. A
  // fixed time stops the date but not the timers, so toasts and polling still work.
  await page.clock.setFixedTime(NOON);
  await sandbox.control('POST', '/clock', { now: NOON });
});

/**
 * Locators search only when they are used, so this can be called before the wizard, or even the
 * app, is open.
 */
const stepsOf = (page: Page) => {
  const wizard = page.locator('page-create-dish');
  const next = () => wizard.getByRole('button', { name: 'Next' }).click();
  const choosePhotos = async (open: () => Promise<void>, ...names: string[]) => {
    // Listening starts before the tap, since a chooser that opens in between would be missed.
    const chooser = page.waitForEvent('filechooser');
    await open();
    await (await chooser).setFiles(photos(...names));
  };
  return { wizard, next, choosePhotos, pictures: wizard.locator('figure') };
};

test('a host publishes a dish, and customers find it with its photos, hours and price', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  const plus = page.locator('app-kitchen-tabs-page .tab-plus');
  await plus.click();
  const { wizard, next, choosePhotos, pictures } = stepsOf(page);

  await next();
  await expect(shown(page, 'Please enter name of the dish.')).toBeVisible();
  await page.goBack();
  await expect(wizard).toBeHidden();
  // A click waits until nothing covers its target. The short timeout makes the test fail if the
  // message lies over the button, instead of waiting for the message to go away.
  await plus.click({ timeout: 1500 }); // the message still stands, but not over it
  // The blanks around the name must be trimmed on the way: `menu` below compares the title with
  // 'Okra Stew' exactly.
  await wizard.getByLabel('Name of the Dish').fill(' Okra Stew ');
  await wizard.getByRole('button', { name: 'Browse Album' }).click();
  // The first use of the album asks for permission, and the chooser opens on 'Allow' rather than
  // on the album button.
  await choosePhotos(() => page.getByRole('button', { name: 'Allow', exact: true }).click(), 'stew', 'pasta');
  await expect(pictures).toHaveCount(2);
  await next();
  await wizard.getByRole('radiogroup', { name: 'Can You Deliver?' }).getByRole('radio', { name: 'Yes' }).click();
  await next();
  await wizard.getByLabel('Price').fill('0.5');
  await next();
  await expect(shown(page, /minimum price .* 0.5/)).toBeVisible();
  // From this step back leads to the one before it, whereas on the first step it closed the
  // wizard. `next` then returns to the price.
  await page.goBack();
  await next();
  await wizard.getByLabel('Price').fill('9.25');
  await next();
  // The `s` flag lets `.` run across line breaks, so the pattern checks the order of name, price
  // and the two ranges of hours on the last step.
  await expect(wizard).toContainText(/Okra Stew.*\$ 9.25.*11 AM - 10 PM.*11 AM - 10 PM/s);

  // First it is refused, then posted without the host's hearing of it.
  for (const fault of [{ code: 'not_found' }, { drop: 'after' }]) {
    // Each rule is met by the one 'Post' that follows it. The round ends with its toast gone, so
    // that the next round cannot mistake the old toast for its own.
    await sandbox.control('POST', '/rules', { method: 'POST', path: '/api/business/offers/v2', ...fault });
    await wizard.getByRole('button', { name: 'Post' }).click();
    const toast = page.locator('ion-toast', { hasText: 'Error adding' });
    await toast.getByRole('button', { name: 'Close' }).click();
    await expect(toast).toHaveCount(0);
  }
  // The dropped answer came after the sandbox had taken the dish, so this is already a repeat, and
  // tapped twice at that. The host's list must still show the dish once.
  await wizard.getByRole('button', { name: 'Post' }).dblclick();
  await expect(wizard).toBeHidden();
  await expect(page.locator('item-list-kitchen-menu h3', { hasText: 'Okra Stew' })).toHaveCount(1);

  const menu = async () => {
    const menus = await sandbox.control<{ title: string; photos: unknown[] }[]>('GET', '/state/menus');
    return menus.filter(({ title }) => title === 'Okra Stew');
  };
  // One entry stands for one dish and its value for the photos: [2] is a single dish with both,
  // while a dish stored twice would give two entries.
  await expect.poll(async () => (await menu()).map((dish) => dish.photos.length)).toEqual([2]);
  await openApp('as=customer');
  await page.locator('page-offers').getByText('Okra Stew').first().click();
  const dish = page.locator('page-offer-detail');
  await expect(dish).toContainText(/Okra Stew.*9.25/s);
  await expect(dish).toContainText(/11 AM.*10 PM/s);
});

test('a dish shows its photo while it uploads, and an edit takes the upload over', async ({
  openApp,
  page,
  sandbox,
}) => {
  // The hold stops uploads to the bucket until the release near the end, which gives the test time
  // to edit the dish in between. The id is needed to release this rule.
  const upload = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/bucket/**', hold: true });
  await openApp('as=host');
  await page.locator('app-kitchen-tabs-page .tab-plus').click();
  const { wizard, next, choosePhotos, pictures } = stepsOf(page);
  await wizard.getByLabel('Name of the Dish').fill('Okra Stew');
  const album = wizard.getByRole('button', { name: 'Browse Album' });
  await album.click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  // Name and type say PNG, but the four bytes are no image. The failure must leave the wizard
  // usable and add no picture, as the count of 3 further down confirms.
  await (await chooser).setFiles({ name: 'half.png', mimeType: 'image/png', buffer: Buffer.from('half') });
  await expect(shown(page, 'Error while selecting photo.')).toBeVisible();
  await choosePhotos(() => album.click(), 'stew', 'pasta', 'pie');
  await next();
  await next();
  await wizard.getByLabel('Price').fill('9');
  await next();
  // The new dish is there, though the list that should name it fails to load.
  await sandbox.control('POST', '/rules', { path: '/api/business/offers/GetTodayMenu', http: 500, times: 2 });
  await wizard.getByRole('button', { name: 'Post' }).click();

  const row = page.locator('item-list-kitchen-menu').first();
  await expect(row).toContainText('Okra Stew');
  // A `data:` address carries the picture in itself, so the row can show it while nothing has
  // reached the bucket yet.
  await expect(row.locator('img')).toHaveAttribute('src', /^data:/);
  await row.getByRole('button', { name: 'Edit' }).click();
  await expect(pictures).toHaveCount(3);
  // Once the first picture is removed, the second moves up and must become the one in the row. Its
  // address is noted now because the wizard will be closed by then.
  const second = await pictures.nth(1).locator('img').getAttribute('src');
  await pictures.first().getByRole('button', { name: 'Remove' }).click();
  for (let step = 0; step < 3; step++) await next();
  await wizard.getByRole('button', { name: 'Post' }).click();
  await expect(wizard).toBeHidden();
  await expect(row.locator('img')).toHaveAttribute('src', second!);

  // Released only after the edit was saved, the uploads finish for a dish that has changed
  // meanwhile. Of three photos one was removed, so two must arrive; a count of 3 would mean that
  // the removed one came back.
  await sandbox.control('POST', `/rules/${upload.id}/release`);
  const photosOf = async () => {
    const menus = await sandbox.control<{ title: string; photos: unknown[] }[]>('GET', '/state/menus');
    return menus.find(({ title }) => title === 'Okra Stew')?.photos.length;
  };
  await expect.poll(photosOf).toBe(2);
});

test('an edited dish keeps what its host leaves alone', async ({ openApp, page, sandbox }) => {
  const menuOf = () => sandbox.control<Record<string, unknown>>('GET', '/state/menus/202');
  // Taken before the app opens, as the measure for what the edit must not touch.
  const before = await menuOf();
  await openApp('as=host');
  const { wizard, next, pictures } = stepsOf(page);
  const edit = (title: string) =>
    page.locator('item-list-kitchen-menu', { hasText: title }).getByRole('button', { name: 'Edit' }).click();
  const post = () => wizard.getByRole('button', { name: 'Post' }).click();

  // Its photos cannot be loaded: none can be added then, and the save leaves them alone.
  await sandbox.control('POST', '/rules', { path: '/api/business/offers-media/202/media', http: 500, times: 3 });
  await edit(String(before['title']));
  await wizard.getByRole('button', { name: 'Browse Album' }).click();
  await expect(shown(page, /photos of this dish could not be loaded/)).toBeVisible();
  await wizard.getByLabel('Name of the Dish').fill('Falafel Feast');
  await next();
  await next();
  await wizard.getByRole('radio', { name: 'Weekends Only' }).click();
  await next();
  await post();
  await expect(wizard).toBeHidden();
  // The fields this host does not change. Each must exist in the menu, for `JSON.stringify` gives
  // undefined for a missing one and `replace` would then throw.
  const kept = ['price', 'photos', 'description', 'isDeliverable', 'isShipable'];
  // Ids and mime types may differ after a save, so they are cut out before comparing:
  // {"id":7,"mediaUrl":"x"} becomes {,"mediaUrl":"x"}. The result is no longer JSON, and serves
  // for comparison only.
  const pick = (menu: Record<string, unknown>) =>
    kept.map((name) => JSON.stringify(menu[name]).replace(/"(id|mimeType)":[^,}]+/g, ''));
  const after = await menuOf();
  expect(after).toMatchObject({ title: 'Falafel Feast', repeatSchedule: 'weekend' });
  expect(pick(after)).toEqual(pick(before));

  await edit('Falafel Feast');
  // `count` does not wait. Without this line the loop below could find 0 pictures in a wizard
  // still loading and end at once.
  await expect(pictures.first()).toBeVisible();
  while (await pictures.count()) await pictures.first().getByRole('button', { name: 'Remove' }).click();
  for (let step = 0; step < 3; step++) await next();
  await post();
  // An empty list is a real change here, because the host removed the photos after seeing them. In
  // the first edit they could not be loaded, and the same lack of pictures had to leave them as
  // they were.
  await expect.poll(async () => (await menuOf())['photos']).toEqual([]);
});

test('an edited dish keeps what another phone changes meanwhile', async ({ openApp, page, sandbox }) => {
  const { wizard, next } = stepsOf(page);
  await openApp('as=host');
  await page.locator('item-list-kitchen-menu', { hasText: 'Falafel' }).getByRole('button', { name: 'Edit' }).click();
  await wizard.getByLabel('Name of the Dish').fill('Falafel Feast');
  // The wizard is already open with the old values when price and schedule change in the sandbox.
  // The host touches nothing but the name.
  await sandbox.control('PATCH', '/state/menus/202', { price: 12, repeatSchedule: 'weekend' });
  for (let step = 0; step < 3; step++) await next();

  const post = wizard.getByRole('button', { name: 'Post' });
  // The rule catches a GET: posting an edit first reads the dish as it is now. If that fails, the
  // save has to stop with a message, since the wizard's old values could overwrite the newer ones.
  await sandbox.control('POST', '/rules', { method: 'GET', path: '/api/business/offers/202', drop: true });
  await post.click();
  await expect(page.locator('ion-toast', { hasText: 'Error adding' })).toBeVisible();
  await post.click();
  await expect(wizard).toBeHidden();
  // The title comes from this host, price and schedule from the other phone.
  const saved = { title: 'Falafel Feast', price: 12, repeatSchedule: 'weekend' };
  expect(await sandbox.control('GET', '/state/menus/202')).toMatchObject(saved);
});
