import { type Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

/** The last one is that of the page on top; the page beneath may still be leaving. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** Waits until this page stands alone on top. */
const onPage = (page: Page, title: string) =>
  expect(page.locator('ion-title').filter({ visible: true }).last()).toHaveText(title);

test('a page changes the record it was given, not a copy', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Count');
  await press(page, 'Back');
  await expect(shown(page, 'Count: 2')).toBeVisible();
});

test('a modal hands back the value it is closed with, also from beneath another page', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  await press(page, 'Count');
  await press(page, 'Close with the count');
  await expect(shown(page, 'Answer: 2')).toBeVisible();

  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Close with the count');
  await onPage(page, 'Modal');
  await page.goBack();
  await expect(shown(page, 'Answer: none')).toBeVisible();
});

test('a double tap opens a page once', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  const doublePress = (name: string) => page.getByRole('button', { name, exact: true }).last().dblclick();
  await doublePress('Open modal');
  await onPage(page, 'Modal');
  await doublePress('Push');
  await onPage(page, 'Next');
  await expect(page.locator('app-try-page')).toHaveCount(3);
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('the page beneath can be removed', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Remove the page beneath');
  await expect(page.locator('app-try-page')).toHaveCount(1);
  await expect(shown(page, 'Next')).toBeVisible();
  await page.goBack();
  await expect(page.locator('app-try-page')).toHaveCount(0);
});

test('each tab keeps its stack, and its bar hides under a pushed page', async ({ page, openApp }) => {
  const tab = (name: string) => page.getByRole('tab', { name });
  await openApp('open=TryTabsPage');
  await press(page, 'Count');
  await tab('Two').click();
  await expect(shown(page, 'Count: 1')).toBeVisible();
  await tab('One').click();
  await expect(shown(page, 'Count: 2')).toBeVisible();

  await press(page, 'Push');
  await expect(tab('One')).toBeHidden();
  await press(page, 'Back');
  await expect(tab('One')).toBeVisible();
  await expect(shown(page, 'Visits: 3')).toBeVisible();
});

test('pages are told in order when they come and go', async ({ page, openApp }) => {
  await openApp('open=TryTabsPage');
  await page.getByRole('tab', { name: 'Two' }).click();
  await expect(shown(page, 'Visits: 1')).toBeVisible();
  const hooks = await recordHooks(page);

  await page.getByRole('tab', { name: 'One' }).click();
  await expect(shown(page, 'Visits: 2')).toBeVisible();
  expect(await hooks()).toEqual(['try-page WillLeave', 'try-page WillEnter', 'try-page DidEnter', 'try-page DidLeave']);

  await press(page, 'Push over all');
  await expect(shown(page, 'Over all')).toBeVisible();
  const seen: string[] = [];
  await expect
    .poll(async () => seen.push(...(await hooks())) && seen)
    .toEqual([
      'try-tabs-page WillLeave',
      'try-page WillLeave',
      'try-page WillEnter',
      'try-page DidEnter',
      'try-tabs-page DidLeave',
      'try-page DidLeave',
    ]);
});

test('the browser goes back: first in the modal, then in the pages', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  await page.goBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  await expect(shown(page, 'First')).toBeVisible();
});

test('a page whose code did not arrive opens once the app was fetched anew', async ({ page, openApp }) => {
  let isLost = true;
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const isDish = (await response.text()).includes('page-offer-detail');
    await (isLost && isDish ? route.abort() : route.fulfill({ response }));
  });
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith('.js'));
  await openApp('as=customer');
  await failed; // the app fetches likely pages in advance
  isLost = false;

  const dish = shown(page, 'Falafel Box');
  await dish.click();
  const anew = page.waitForEvent('load');
  await dish.click();
  await anew;
  await dish.click();
  await expect(shown(page, 'Additional Info')).toBeVisible();
});

/** Returns a function that gives the hooks called since it was last asked. */
async function recordHooks(page: Page): Promise<() => Promise<string[]>> {
  const calls = await page.evaluateHandle(() => {
    const seen: string[] = [];
    for (const hook of ['WillEnter', 'DidEnter', 'WillLeave', 'DidLeave']) {
      const record = (event: Event) => seen.push(`${(event.target as Element).localName.replace('app-', '')} ${hook}`);
      document.addEventListener(`ionView${hook}`, record, { capture: true });
    }
    return seen;
  });
  return () => calls.evaluate((seen) => seen.splice(0));
}
