import type { Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

test.use({ geolocation: { latitude: 45.5231, longitude: -122.6765 }, permissions: ['geolocation'] });

const rows = (page: Page) => page.locator('page-shipping-addresses ion-item, page-shipping-addresses [role=radio]');
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const select = (page: Page) => page.getByRole('button', { name: 'Select this Location' });

async function dragMap(page: Page): Promise<void> {
  await expect(select(page)).toBeEnabled();
  await page.mouse.move(200, 400);
  await page.mouse.down();
  await page.mouse.move(120, 300, { steps: 5 });
  await page.mouse.up();
}

test('a place picked on the map becomes the default address', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'My Addresses' }).click();
  await expect(rows(page)).toHaveText([/1830 NW Flanders Street.*Default/, /520 SW Yamhill Street/]);

  await page.getByRole('button', { name: 'Add Delivery Address' }).click();
  await dragMap(page);
  await select(page).click();
  await expect(field(page, 'City')).toHaveValue('Portland');
  const street = await field(page, 'Address').inputValue();

  // Back on the map, and again.
  await page.getByRole('button', { name: 'Close' }).click();
  await select(page).click();
  await expect(field(page, 'Address')).toHaveValue(street);
  await field(page, 'Address').fill('  ');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(shown(page, 'Address required')).toBeVisible();
  await field(page, 'Address').fill(' 7 Mill Lane ');

  await sandbox.control('POST', '/rules', { path: '/api/public/addresses', method: 'POST', code: 'try_later' });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page)).toHaveText([/7 Mill Lane.*Default/, /1830 NW/, /520 SW/]);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});
