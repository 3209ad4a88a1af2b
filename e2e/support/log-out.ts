import { type Page, expect } from '@playwright/test';

/** Logs out in another tab while this one is at work, and waits until it has heard so. */
export async function logOutElsewhere(page: Page): Promise<void> {
  const other = await page.context().newPage();
  await other.goto('/?ionic:animated=false&open=TryRestartsPage');
  await other.getByRole('button', { name: 'Log out' }).click();
  await expect(page.getByText('Continue as Customer')).toBeVisible();
}
