/*
 * Drives the pages where customers and hosts choose food categories, and compares the screen with
 * what the sandbox server and the page's local storage hold. Rules posted to the sandbox replace,
 * hold, drop or fail the answer for a path, so they must be in place before the click or page
 * opening that sends the request. Choices are followed from the tick to the stored result, and
 * from a chosen category to the query of the feed.
 */
import { type Page } from '@playwright/test';
import { answer, ask, askAgain } from './support/ask';
import { feedQueries } from './support/home';
import { expect, shown, test } from './support/test';

const LIST = '/api/public/category/subscription/';
const UPDATE = '/api/public/category/subscription';

/**
 * The tests expect data to be null as long as isSkipped is true. With no entry stored, JSON.parse
 * gets null and returns null, so destructuring the result would throw.
 */
const firstChoice = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('categoriesShowed')!) as { isSkipped: boolean; data: object[] });

test('a new customer follows the categories ticked, once the server has them', async ({ page, sandbox, openApp }) => {
  await openApp('device=web&as=customer&open=FirstSelectCategoryPage');
  const next = page.getByRole('button', { name: 'Next' });
  const tick = (name: string) => page.getByRole('checkbox', { name }).click();
  await tick('Indian');
  // The second click takes the tick away again, so Next is pressed with nothing chosen.
  await tick('Indian');
  await next.click();
  await expect(shown(page, 'Please select any category')).toBeVisible();

  await tick('Soups');
  await tick('Halal');
  // The rule is used up by one request, which is why the second press of Next succeeds without a
  // rule being deleted.
  await sandbox.control('POST', '/rules', { path: UPDATE, method: 'POST', drop: true });
  await next.click();
  // aria-busy could still be false from before the click. Waiting until the request has reached
  // the server makes the next check mean that the attempt is over.
  await sandbox.control('GET', `/requests/wait?method=POST&path=${UPDATE}`);
  await expect(next).toHaveAttribute('aria-busy', 'false');
  expect(await firstChoice(page)).toEqual({ isSkipped: true, data: null });

  await next.click();
  await expect(shown(page, 'Home Cooked Dishes')).toBeVisible();
  const { data, isSkipped } = await firstChoice(page);
  // Storage keeps the order of the ticks, while the server is expected to list 8 before 10.
  // objectContaining tolerates further fields beside the title.
  expect([isSkipped, data]).toEqual([false, [{ title: 'Soups' }, { title: 'Halal' }].map(expect.objectContaining)]);
  expect(await sandbox.control('GET', '/state/customers/1001')).toMatchObject({ followedCategories: [8, 10] });
});

test('to skip takes back a choice that is still on its way', async ({ page, sandbox, openApp }) => {
  await openApp('device=web&as=host&open=FirstSelectCategoryPage');
  await page.getByRole('checkbox', { name: 'Soups' }).click();
  await sandbox.control('POST', '/rules', { path: UPDATE, method: 'POST', hold: true });
  await page.getByRole('button', { name: 'Next' }).click();

  // The wait starts before Skip is pressed, because the abort may happen before the click returns.
  const cancelled = page.waitForEvent('requestfailed', (request) => request.url().endsWith(UPDATE));
  await page.getByRole('button', { name: 'Skip' }).click();
  await cancelled;
  await expect(page.locator('app-kitchen-tabs-page')).toBeVisible();
  expect(await firstChoice(page)).toEqual({ isSkipped: true, data: null });
});

test('the dishes of a category open from its tile and from the list', async ({ page, sandbox, openApp }) => {
  const data = [
    { id: 1, title: 'Asian', group: 'popular', parentId: null, iconUrl: '/cdn/icons/1.svg' },
    { id: 7, title: 'Vegetarian', group: 'popular,diet', parentId: null, iconUrl: '/cdn/icons/7.svg' },
    { id: 10, title: 'Soups', group: 'general', parentId: null, iconUrl: '/cdn/icons/10.svg' },
    { id: 9, title: 'Desserts', group: 'general', parentId: null, iconUrl: '/cdn/icons/9.svg' },
  ];
  // Vegetarian is in both popular and diet, and is expected neither among the tiles nor in the
  // list. Soups stands before Desserts although its id is higher, so the list has to follow the
  // order of the answer.
  await sandbox.control('POST', '/rules', { path: LIST, data });
  await openApp('device=web&as=customer&open=UserCatergorySelectionPage');
  const browser = page.locator('page-user-catergory-selection');
  await expect(browser.locator('.tile .one-line')).toHaveText(['Asian']);
  await browser.getByRole('tab', { name: 'All' }).click();
  await expect(browser.locator('.row')).toHaveText(['Asian', 'Soups', 'Desserts']);

  await browser.getByRole('button', { name: 'Search' }).click();
  await browser.getByPlaceholder('Search').fill('SOU');
  await expect(browser.locator('.row')).toHaveText(['Soups']);
  await browser.getByRole('button', { name: 'Soups' }).click();
  await expect(browser).toBeHidden();
  // The feed is queried some time after the page closes, hence the polling. The newest query must
  // carry the id of Soups as text.
  await expect.poll(async () => (await feedQueries(sandbox)).at(-1)?.filterCategories).toBe('10');

  await page.goBack();
  await browser.getByRole('tab', { name: 'Popular' }).click();
  await browser.getByRole('button', { name: 'Asian' }).click();
  await expect.poll(async () => (await feedQueries(sandbox)).at(-1)?.filterCategories).toBe('1');
});

test('categories that have not arrived take none away', async ({ page, sandbox, openApp }) => {
  const path = '/api/categories';
  // With times set to 0 the rule stays in force until the rules are deleted. Holding the answer
  // keeps the page loading, and the release turns it into the error.
  const late = await sandbox.control<{ id: number }>('POST', '/rules', { path, http: 500, hold: true, times: 0 });
  await ask(page, openApp, 'CategoriesSelectionPage', { preSelect: '7', actionBtnText: 'SELECT' });
  const list = page.locator('page-categories-selection');
  const select = list.getByRole('button', { name: 'Select' });
  await expect(list.getByRole('img', { name: 'Loading' })).toBeVisible();
  // Pressed before anything has loaded, Select must answer that nothing changed, not an empty
  // choice that would lose the preselected 7.
  await select.click();
  await expect(answer(page)).toHaveText('Answer: none');

  await askAgain(page);
  await sandbox.control('POST', `/rules/${late.id}/release`);
  await expect(list.getByText('Unknown error occured.')).toBeVisible();
  // From here on the categories can load, so the next opening shows the preselected 7 as a ticked
  // Vegetarian.
  await sandbox.control('DELETE', '/rules');
  await select.click();
  await expect(answer(page)).toHaveText('Answer: none');
  await askAgain(page);
  await expect(list.getByRole('checkbox', { name: 'Vegetarian', checked: true }).first()).toBeVisible();
  await select.click();
  await expect(answer(page)).toContainText('Vegetarian');
});
