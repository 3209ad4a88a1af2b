import { type Page, expect } from '@playwright/test';

/** An order that failed is reported once the customer has read so. */
export async function closeFailure(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toContainText(text);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  const reported = () => page.evaluate(() => (window as { appErrors?: string[] }).appErrors?.splice(0).join());
  await expect.poll(reported).toContain('Shopping Cart Checkout Error');
}
