/*
 * Tests two lists of a kitchen's menus that load in pages: the full list, where a menu can be
 * deleted, and the modal in which the host picks today's menus. Both first meet a failing request
 * and then a working one. Menus are seeded beforehand so that some lie beyond the first page.
 */
import type { Page } from '@playwright/test';
import { answer, askAgain } from './support/ask';
import type { Sandbox } from './support/sandbox';
import { expect, test } from './support/test';

const KITCHEN = 101;
const ACTIVE = { path: '/api/business/offers', query: { offerType: 'active' } };

/**
 * Takes the last match because a dialog comes later in the DOM than the page beneath it, which may
 * have a button of the same name.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

async function addMenus(sandbox: Sandbox, count: number): Promise<void> {
  for (let number = 1; number <= count; number++) {
    await sandbox.control('POST', '/state/menus', { businessId: KITCHEN, title: `Dish ${number}` });
  }
}

test('the list of all menus grows, and keeps a menu until the server has deleted it', async ({
  openApp,
  page,
  sandbox,
}) => {
  await addMenus(sandbox, 9);
  await sandbox.control('PATCH', '/state/kitchens/101', { isVerified: false });
  await sandbox.control('POST', '/rules', { path: '/api/business/ratings/unique', data: 3 });
  await openApp('as=host&open=KitchenMenuPage');
  const list = page.locator('page-kitchen-menu');
  const rows = list.locator('item-list-kitchen-menu');
  await expect(list).toContainText('You will need at least 5 reviews');
  await expect(list).toContainText('3/5');
  // Nine added menus and three that were there make 12. The first page holds 10, and the wheel
  // brings the other two.
  await expect(rows).toHaveCount(10);
  await rows.last().hover();
  await page.mouse.wheel(0, 3000);
  await expect(rows).toHaveCount(12);

  await sandbox.control('POST', '/rules', { method: 'DELETE', path: '/api/business/offers/*', code: 'not_found' });
  // The first round uses up the not_found rule, so all 12 rows must still be there when the second
  // begins. That one really deletes, which leaves 11.
  for (const outcome of ['Error, Please try again later', 'Kitchnest Menu deleted successfully']) {
    await expect(rows).toHaveCount(12);
    await rows.filter({ hasText: 'Dish 4' }).getByRole('button', { name: 'More' }).click();
    await tap(page, 'Delete');
    await tap(page, 'Continue');
    await expect(page.getByRole('alertdialog').last()).toContainText(outcome);
    await tap(page, 'Ok');
  }
  await expect(rows).toHaveCount(11);
  await expect(rows.filter({ hasText: 'Dish 4' })).toHaveCount(0);
});

test("a host chooses today's menus; those further down the list stay", async ({ openApp, page, sandbox }) => {
  await addMenus(sandbox, 20);
  const menus = await sandbox.control<{ id: number; title: string }[]>('GET', '/state/menus');
  const preSelect = menus.filter(({ title }) => ['Dish 20', 'Falafel Box'].includes(title));
  const params = { modal: 'SelectMenuItemsPage', modalParams: { preSelect } };
  // The delayed failure hits the first load. Done must stay disabled then, since an answer given
  // without the list could lose the earlier choice.
  await sandbox.control('POST', '/rules', { ...ACTIVE, http: 500, delay: 500 });
  await openApp(`as=host&open=TryPage&params=${encodeURIComponent(JSON.stringify(params))}`);
  await askAgain(page);
  await expect(page.getByText('An error has occurred.')).toBeVisible();
  await tap(page, 'Ok');
  await expect(page.getByRole('button', { name: 'Done' })).toBeDisabled();
  await tap(page, 'Close');
  await askAgain(page);

  const ticked = page.getByRole('checkbox', { checked: true });
  // Two menus were preselected, but Falafel Box lies further down and is not loaded yet, so just
  // one ticked box is found.
  await expect(ticked).toHaveText('Dish 20');
  await ticked.click();
  await page.getByRole('checkbox', { name: 'Dish 19' }).click();
  const dish = page.locator('section').filter({ hasText: 'Dish 19' });
  const choose = async (field: string, hour: string) => {
    await dish.getByRole('button', { name: field }).click();
    await page.locator('app-wheel-sheet').getByText(hour, { exact: true }).click();
    // Waits until the wheel has settled on the hour; pressing Select earlier could take the
    // previous value.
    await expect(page.getByRole('slider')).toHaveAttribute('aria-valuetext', hour);
    await tap(page, 'Select');
    await expect(page.locator('app-wheel-sheet')).toHaveCount(0);
  };
  await choose('Order Before', '2:00 AM');
  // Choosing 2 AM as the order limit moves the start of delivery to 3 AM by itself, until the next
  // step sets it by hand.
  await expect(dish).toContainText(/Order Before\s*02 AM\s*Delivery Starts At\s*03 AM/);
  await choose('Delivery Starts At', '1:00 AM');
  await tap(page, 'Done');
  await expect(answer(page)).not.toHaveText('Answer: none');
  const chosen = JSON.parse((await answer(page).textContent())!.replace('Answer: ', ''));
  // Dish 20 was unticked and is gone, while Falafel Box must survive although its row was never
  // touched. The array has to match in length, so nothing else may be in it.
  expect(chosen).toMatchObject([
    { title: 'Dish 19', orderBeforeTime: '02', deliveryStartsAfter: '01' },
    { title: 'Falafel Box' },
  ]);
});
