/*
 * Follows a menu from the host's editor into the sandbox's records and on to the customer. One
 * test makes a new menu, the other edits a stored one while some requests fail. Both work through
 * the page as a host would, set up faults with rules in the sandbox, and compare what was stored
 * by reading the sandbox's state. Browser and sandbox are set to the same instant first.
 */
import { expect, shown, test } from './support/test';

/**
 * Noon there is 20:00 UTC, so the town is eight hours behind.
 */
const NOON = '2026-12-23T20:00:00Z'; // in the town

/**
 * Holds just the fields that the tests read, both from the stored state and from the app's own
 * menu request.
 */
interface StoredMenu {
  id: number;
  title: string;
  photos: { mediaUrl: string }[];
}

test.beforeEach(async ({ page, sandbox }) => {
  // Both clocks are needed: with only one of them set, page and sandbox would disagree about which
  // day it is.
  await page.clock.setFixedTime(NOON);
  await sandbox.control('POST', '/clock', { now: NOON });
});

test('a host posts a menu from one page, and customers find it', async ({ openApp, page, sandbox }) => {
  await openApp('as=host&open=AddOffer');
  await page.getByRole('button', { name: 'Skip' }).click();
  const editor = page.locator('page-add-offer');
  const post = editor.getByRole('button', { name: 'Post' });
  await post.click();
  await expect(shown(page, /cool name/)).toBeVisible();
  const title = editor.getByLabel('Title');
  // The spaces at both ends must not be stored, because the filter below compares the title with
  // 'Okra Stew' exactly.
  await title.fill(' Okra Stew ');
  await title.press('Enter'); // puts the keypad away, no more
  await expect(title).not.toBeFocused();
  const delivery = editor.getByRole('switch', { name: 'Self Delivery' });
  await expect(delivery).toBeVisible();
  await editor.getByRole('button', { name: 'How it Works' }).focus();
  await expect(delivery).toBeVisible(); // only the field needs room for a keypad
  await post.click();
  await expect(shown(page, 'Please add menu price')).toBeVisible();
  await editor.getByLabel('Price').fill('9.25');

  // The name matches in part, and a row's name contains its present value, as in 'Photos 2'.
  const row = (name: string) => editor.locator('option-sheet').getByRole('button', { name });
  await row('Photos').click();
  // Waiting starts before the tap, or the event could be over before anyone listens.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  await (await chooser).setFiles(['stew', 'pasta'].map((name) => `src/assets/pictures/${name}.webp`));
  await expect(shown(page, 'Tap here to Add or Remove Photos')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(row('Photos 2')).toBeVisible();
  await row('Timings').click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(row('Timings 11 AM-10 PM')).toBeVisible();
  await delivery.click();

  // The first attempt to post is refused, and the form must keep its content so that the next one
  // succeeds.
  await sandbox.control('POST', '/rules', { method: 'POST', path: '/api/business/offers', code: 'not_found' });
  await post.click();
  await expect(shown(page, /Error adding/)).toBeVisible();
  // Two quick taps must still make a single menu, which the count of headings and the list of
  // photo counts both check.
  await post.dblclick();
  await expect(page.getByText('Share Okra Stew with your friends')).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(editor).toHaveCount(0);
  await expect(page.locator('item-list-kitchen-menu h3', { hasText: 'Okra Stew' })).toHaveCount(1);

  // Gives one number for each menu of that title, so [2] means one menu with two photos.
  const photos = async () => {
    const menus = await sandbox.control<StoredMenu[]>('GET', '/state/menus');
    return menus.filter(({ title }) => title === 'Okra Stew').map((menu) => menu.photos.length);
  };
  await expect.poll(photos).toEqual([2]);
  await openApp('as=customer');
  await page.locator('page-offers').getByText('Okra Stew').first().click();
  await expect(page.locator('page-offer-detail')).toContainText(/Okra Stew.*9.25/s);
  await expect(page.getByRole('button', { name: 'Get it Deliver' })).toBeVisible();
});

test('an edited menu keeps what its host leaves alone', async ({ openApp, page, sandbox }) => {
  const menuOf = () => sandbox.control<StoredMenu & Record<string, unknown>>('GET', '/state/menus/202');
  const before = await menuOf();
  // Listens before the app opens, since the request goes out during its start.
  const reply = page.waitForResponse(/GetTodayMenu/);
  await openApp('as=host');
  const { data } = (await (await reply).json()) as { data: { item: StoredMenu[] } };
  // The editor gets the record just as the app received it, not as the sandbox stores it.
  const params = { isEditing: true, editOfferDate: data.item.find(({ id }) => id === 202) };

  // Neither its photos nor its categories arrive.
  await sandbox.control('POST', '/rules', { path: '/api/business/offers-media/202/media', http: 500 });
  // With both requests failing, the editor knows neither list and must not save empty ones over
  // the stored ones.
  await sandbox.control('POST', '/rules', { method: 'GET', path: '/api/business/offers/202', http: 500 });
  await openApp(`as=host&open=AddOffer&params=${encodeURIComponent(JSON.stringify(params))}`);
  await page.getByRole('button', { name: 'Skip' }).click();
  const editor = page.locator('page-add-offer');
  await editor.getByLabel('Title').fill('Falafel Feast');
  await page.goBack();
  await expect(page.getByText('changes will be discarded')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await editor.getByLabel('Title').blur(); // brings the whole sheet back
  await editor.getByRole('button', { name: 'Add Content' }).click();
  await editor.getByRole('button', { name: 'Auto Repeat Everyday' }).click();
  await page.getByRole('radio', { name: 'Weekend' }).click();
  // The editor beneath has a 'Done' of its own, so the last one is that of the page on top.
  await page.getByRole('button', { name: 'Done' }).last().click();
  await editor.getByRole('button', { name: 'Done' }).click();
  await expect(editor).toHaveCount(0);
  await expect(page.locator('item-list-kitchen-menu h3', { hasText: 'Falafel Feast' })).toBeVisible();

  const after = await menuOf();
  expect(after).toMatchObject({ title: 'Falafel Feast', repeatSchedule: 'weekend' });
  // The name passed as second argument says in a failure which field has changed.
  for (const name of ['price', 'description', 'categories', 'metaData', 'availabilityHours', 'isDeliverable']) {
    expect(after[name], name).toEqual(before[name]);
  }
  expect(after.photos.map(({ mediaUrl }) => mediaUrl)).toEqual(before.photos.map(({ mediaUrl }) => mediaUrl));
});
