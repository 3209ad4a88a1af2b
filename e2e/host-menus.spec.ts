import { expect, test } from './support/test';

test('a host serves a dish of the history again, takes it off and deletes it', async ({ openApp, page, sandbox }) => {
  await page.clock.setFixedTime(new Date('2026-12-23T18:00:00Z')); // 10 AM in the town
  await sandbox.control('POST', '/clock', { now: '2026-12-23T18:00:00Z' });
  await openApp('as=host');
  const rows = page.locator('item-list-kitchen-menu');
  const names = rows.locator('h3');
  await expect(names).toHaveText(['Chicken Shawarma Plate', 'Falafel Box', 'Lentil Soup']);
  await rows.first().getByRole('button', { name: 'More' }).click();
  await expect(page.getByText('the menu is already reserved')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  const choose = async (row: number, option: string) => {
    await rows.nth(row).getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: option }).click();
  };
  await sandbox.control('POST', '/rules', { path: '/api/business/offers/SuspendOrActivate', drop: true });
  for (const left of [/Today.*Falafel/s, /History.*Falafel/s]) {
    await choose(1, "Remove from Today's Menu");
    await page.getByRole('button', { name: 'Continue' }).click();
    await expect(page.locator('page-offers-list')).toHaveText(left);
  }
  const old = rows.filter({ hasText: 'Falafel Box' });
  await sandbox.control('POST', '/rules', { method: 'DELETE', path: '/api/business/offers/*', code: 'not_found' });
  for (const count of [1, 0]) {
    await old.getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
    await expect(page.getByText(count ? 'Error, Please try again later' : 'deleted successfully')).toBeVisible();
    await expect(old).toHaveCount(count);
  }
});

test('menus that cannot be loaded are no empty kitchen', async ({ openApp, page, sandbox }) => {
  await sandbox.control('POST', '/rules', { path: '/api/business/offers/GetTodayMenu', http: 500, times: 0 });
  await sandbox.control('POST', '/rules', { path: '/api/business/offers', http: 500, times: 0 });
  await openApp('as=host');
  await expect(page.getByText('Unknown error occured.')).toBeVisible();
});
