/*
 * Follows what the More tab offers: open verifications, the switch between customer and host, and
 * logging out. Much of it is about requests that fail, come late or never come. For these, the
 * sandbox gets a rule for one path before the step that sends the request, and the test then sees
 * whether the app recovers without losing its way. The last tests take away code or the network
 * itself.
 */
import { comeBack, expect, shown, test } from './support/test';

test('the account and its open verifications are followed from the More tab', async ({ openApp, page, sandbox }) => {
  const customers = await sandbox.control<{ id: number; email: string }[]>('GET', '/state/customers');
  const { id, email } = customers.find((customer) => customer.email === 'customer@example.com')!;
  // Leaves only the email open, which is the one step the page then counts.
  await sandbox.control('PATCH', `/state/customers/${id}`, { isEmailVerified: false, isPhoneVerified: true });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(shown(page, '1 Step Left')).toBeVisible();

  await page.getByRole('button', { name: 'Resend Email' }).click();
  await expect(page.getByText('Verification email has been re-sent.')).toBeVisible();
  // One tap sends one mail, so a second in the box would be a fault.
  expect(await sandbox.control('GET', `/mail?to=${email}`)).toHaveLength(1);
  // The link in it would also send a notice, which can do without the button.
  await sandbox.control('PATCH', `/state/customers/${id}`, { isEmailVerified: true });
  // The first refresh gets no reply and shows an error; the second goes through, so the button
  // must still be there after a failure.
  await sandbox.control('POST', '/rules', { path: '/api/public/customers/app-data', drop: true });
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(shown(page, '1 Step Left')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Refresh' })).toBeHidden();
});

test('a card counts though the app was closed before the log-in had brought it', async ({ openApp, page, sandbox }) => {
  await openApp('device=web');
  await page.getByRole('button', { name: 'Continue as Customer' }).click();
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Already have' }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill('customer@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill('home-cooked');
  const path = '/api/public/cards/10';
  // The log-in asks for the card, but its reply is held back, so the app is closed before it can
  // know the card.
  await sandbox.control('POST', '/rules', { path, hold: true });
  const asked = page.waitForRequest(`**${path}`);
  await page.getByRole('button', { name: 'Log In' }).click();
  // Only when the request has gone out is the log-in known to have come this far.
  await asked;

  await openApp('device=web');
  await page.getByRole('tab', { name: 'More' }).click();
  // Waits for a sign that the account is loaded, because the absence checked next would hold on an
  // empty page too.
  await expect(page.getByRole('button', { name: 'Logout' })).toBeVisible();
  await expect(shown(page, '1 Step Left')).toHaveCount(0);
});

test('a host goes to the other mode and back, and logs out', async ({ openApp, page }) => {
  await openApp('as=host');
  const more = page.getByRole('tab', { name: 'More' });
  await more.click();
  await page.getByRole('button', { name: 'Switch if you are a Customer' }).click();
  // Each side is known by a tab that the other lacks: 'Home Chefs' for customers, 'Billing' for
  // hosts.
  await expect(page.getByRole('tab', { name: 'Home Chefs' })).toBeVisible();
  await more.click();
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();

  await more.click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('button', { name: 'Continue as Customer' })).toBeVisible();
});

test('a host whose log-in to the kitchen failed at the start gets on as soon as it succeeds', async ({
  openApp,
  page,
  sandbox,
}) => {
  // The name only has to begin this way, so a tab may carry more text after its label.
  const tab = (name: string) => page.getByRole('tab', { name: new RegExp(`^${name}`) });
  const switchMode = (mode: string) => page.getByRole('button', { name: `Switch if you are a ${mode}` }).click();
  // The query limits the rule to the log-in of the host's side; other log-ins at the same path go
  // through. The returned id serves to delete or release the rule later.
  const failLogIn = (fault: object) =>
    sandbox.control<{ id: number }>('POST', '/rules', {
      path: '/oauth/token',
      query: { user_type: 'business_manager' },
      ...fault,
    });
  await openApp('as=host');
  // The first start must have succeeded, as the next ones pass no account and rely on what it left
  // behind.
  await expect(shown(page, 'Falafel Box')).toBeVisible();

  // With times at 0 the rule holds for every attempt until it is deleted, so all three tabs meet
  // the failure.
  const refusal = await failLogIn({ http: 503, times: 0 });
  await openApp();
  for (const name of ['Menu', 'Orders', 'Billing']) {
    await tab(name).click();
    await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  }
  await sandbox.control('DELETE', `/rules/${refusal.id}`);
  // Billing was opened last and is still in front. It must fill without being tapped again.
  await comeBack(page);
  await expect(shown(page, 'Remittance')).toBeVisible();
  await tab('Menu').click();
  await expect(shown(page, 'Falafel Box')).toBeVisible();

  // This time the log-in neither fails nor succeeds until released, so the tapped row stays busy
  // and then opens the settings by itself.
  const slowness = await failLogIn({ hold: true });
  await openApp();
  await tab('More').click();
  const settings = page.locator('page-more button.row').first();
  await settings.click();
  await expect(settings).toHaveAttribute('aria-busy', 'true');
  await sandbox.control('POST', `/rules/${slowness.id}/release`);
  await expect(page.locator('page-modify-kitchen-profile').getByRole('textbox').first()).toHaveValue(
    "Omar's Home Kitchen",
  );
  await page.goBack();

  // The way to the customer's side does not need it, the way back is not the one to a second kitchen.
  await failLogIn({ http: 503 });
  await switchMode('Customer');
  await expect(tab('Home Chefs')).toBeVisible();
  await tab('More').click();
  await switchMode('Home Cook');
  await expect(tab('Billing')).toBeVisible();
});

// Going back from the first step of making a kitchen must close the modal and leave the customer's
// side as it was.
test('a customer without a kitchen is led to make one', async ({ openApp, page }) => {
  await openApp('as=customer&device=ios');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  await expect(page.getByRole('textbox', { name: 'Enter your Dining Room Name' })).toBeFocused();
  await page.goBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Switch if you are a Home Cook' })).toBeVisible();
});

test('the way to the other mode stays open when code for it was lost', async ({ openApp, page }) => {
  // The name of a code file does not tell what is in it, so each is fetched and searched. Only the
  // one with the page for the kitchen is cut off.
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const isWizard = (await response.text()).includes('page-modify-kitchen-profile');
    await (isWizard ? route.abort() : route.fulfill({ response }));
  });
  await openApp('as=customer&device=web');
  const wayToHost = page.getByRole('button', { name: 'Switch if you are a Home Cook' });
  // Set up before the taps, since the file may be asked for at either of them.
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith('.js'));
  await page.getByRole('tab', { name: 'More' }).click();
  await wayToHost.click();
  await failed;
  // Handlers still at work when the routes are removed may fail, and that is no concern of this
  // test.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  // Some browsers ask for lost code again, for others the app starts anew in between.
  await expect(async () => {
    await page.getByRole('tab', { name: 'More' }).click({ timeout: 2_000 });
    await wayToHost.click({ timeout: 2_000 });
    await expect(page.locator('page-modify-kitchen-profile')).toBeVisible({ timeout: 3_000 });
  }).toPass();
  await page.evaluate(() => Object.assign(window, { appErrors: [] })); // the loss is reported, rightly
});

for (const [who, selector] of [
  ['customer', 'page-my-offers'],
  ['host', 'page-deliverable-orders'],
]) {
  test(`a ${who} whose network has gone finds no blank tab`, async ({ openApp, page, sandbox }) => {
    // Finds the file that holds the tab's page by its content while the app loads, before the tab
    // is opened.
    const code = page.waitForResponse(
      async (response) => response.url().endsWith('.js') && (await response.text()).includes(selector),
    );
    await openApp(`as=${who}&device=web`);
    const address = (await code).url();
    // Once the import is done the browser has the page's code, so with the network gone only its
    // data is missing.
    await page.evaluate((module) => import(module), address); // and what it needs
    await sandbox.control('POST', '/offline', { offline: true });
    await page.getByRole('tab', { name: 'Orders' }).click();
    // The page itself must stand there and say what went wrong.
    await expect(page.locator(selector)).toContainText('Unknown error occured. Please try again.');
  });
}
