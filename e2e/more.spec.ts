import { expect, shown, test } from './support/test';

test('the account and its open verifications are followed from the More tab', async ({ openApp, page, sandbox }) => {
  const customers = await sandbox.control<{ id: number; email: string }[]>('GET', '/state/customers');
  const { id, email } = customers.find((customer) => customer.email === 'customer@example.com')!;
  await sandbox.control('PATCH', `/state/customers/${id}`, { isEmailVerified: false, isPhoneVerified: true });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(shown(page, '1 Step Left')).toBeVisible();

  await page.getByRole('button', { name: 'Resend Email' }).click();
  await expect(page.getByText('Verification email has been re-sent.')).toBeVisible();
  expect(await sandbox.control('GET', `/mail?to=${email}`)).toHaveLength(1);
  // The link in it would also send a notice, which can do without the button.
  await sandbox.control('PATCH', `/state/customers/${id}`, { isEmailVerified: true });
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(shown(page, '1 Step Left')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Refresh' })).toBeHidden();
});

test('a host goes to the other mode and back, and logs out', async ({ openApp, page }) => {
  await openApp('as=host');
  const more = page.getByRole('tab', { name: 'More' });
  await more.click();
  await page.getByRole('button', { name: 'Switch if you are a Customer' }).click();
  await expect(page.getByRole('tab', { name: 'Home Chefs' })).toBeVisible();
  await more.click();
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();

  await more.click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('button', { name: 'Continue as Customer' })).toBeVisible();
});

test('a host whose log-in to the kitchen failed is not asked for a second kitchen', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  const more = page.getByRole('tab', { name: 'More' });
  await more.click();
  await page.getByRole('button', { name: 'Switch if you are a Customer' }).click();
  await expect(page.getByRole('tab', { name: 'Home Chefs' })).toBeVisible();

  const query = { user_type: 'business_manager' };
  await sandbox.control('POST', '/rules', { path: '/oauth/token', query, http: 503 });
  const refused = page.waitForResponse((response) => response.status() === 503);
  await openApp();
  await refused;
  await more.click();
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();
});

test('a customer without a kitchen is led to make one', async ({ openApp, page }) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  await expect(page.locator('ion-modal.show-modal')).toHaveCount(1);
  await page.goBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Switch if you are a Home Cook' })).toBeVisible();
});

test('the way to the other mode stays open when code for it was lost', async ({ openApp, page }) => {
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const isWizard = (await response.text()).includes('page-modify-kitchen-profile');
    await (isWizard ? route.abort() : route.fulfill({ response }));
  });
  await openApp('as=customer&device=web');
  const wayToHost = page.getByRole('button', { name: 'Switch if you are a Home Cook' });
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith('.js'));
  await page.getByRole('tab', { name: 'More' }).click();
  await wayToHost.click();
  await failed;
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  // Some browsers ask for lost code again, for others the app starts anew in between.
  await expect(async () => {
    await page.getByRole('tab', { name: 'More' }).click({ timeout: 2_000 });
    await wayToHost.click({ timeout: 2_000 });
    await expect(page.locator('page-modify-kitchen-profile')).toBeVisible({ timeout: 3_000 });
  }).toPass();
  await page.evaluate(() => Object.assign(window, { appErrors: [] })); // the loss is reported, rightly
});
