/*
 * Drives the customer's profile page, and the password page of a host, through the browser and
 * checks the outcome both on screen and in the sandbox's own records. The tests shape the server
 * through sandbox.control: they patch its state directly, or post rules that drop, delay or hold
 * the answers for a path. A rule has to be in place before the tap that should meet it, and a held
 * answer is released only after the steps that are meant to overtake it. Waits for requests,
 * responses and file choosers are likewise set up before the step that causes them.
 */
import { allowPosition, expect, shown, test } from './support/test';

interface Customer {
  id: number;
  email: string;
  isEmailVerified: boolean;
}

test('a new customer verifies step by step, and shows their photo', async ({ openApp, page, sandbox }) => {
  test.slow(); // a long way, for which a busy machine takes more than a minute
  await allowPosition(page);
  await openApp();
  // The exact match matters: as a mere part of a name, "Register" would also fit "Register as a
  // Customer" and "Register with Email", and a click on more than one match fails.
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await tap('Continue as Customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await tap('Register as a Customer');
  await tap('Register with Email');
  const texts = { 'First Name': 'Vera', 'Last Name': 'Lund', Email: 'vera@example.com', Password: 'olives' };
  for (const [name, text] of Object.entries(texts)) await page.getByRole('textbox', { name, exact: true }).fill(text);
  await tap('Register');
  await expect(shown(page, '3 Steps Left')).toBeVisible();
  // The link in her mail would also send a notice, which can do without the button.
  const customers = await sandbox.control<Customer[]>('GET', '/state/customers');
  // The server gave out the id, so the new customer is found by address; if the registration had
  // not arrived, the destructuring would fail here.
  const { id } = customers.find(({ email }) => email === 'vera@example.com')!;
  // This changes the server alone. The page learns of it through Refresh, after which the count
  // falls from 3 steps to 2.
  await sandbox.control('PATCH', `/state/customers/${id}`, { isEmailVerified: true });
  await tap('Refresh');
  await expect(shown(page, '2 Steps Left')).toBeVisible();

  await tap('Edit');
  await tap('Add photo');
  await tap('Browse Album');
  // The promise is created before the tap and awaited after it, since a chooser that opens during
  // the tap would otherwise be missed.
  const chooser = page.waitForEvent('filechooser');
  await tap('Allow');
  await (await chooser).setFiles('src/assets/pictures/paella.webp');
  await expect(page.locator('page-modify-customer img.avatar')).toHaveAttribute('src', /\/customer-media\/\d+\.jpg$/);
  // Waits for the PUT whose body mentions the uploaded photo, so that another PUT on the way to
  // Save is not taken for the saved profile. It is set up here and awaited only after Save.
  const saved = page.waitForRequest(
    (request) => request.method() === 'PUT' && /customer-media/.test(request.postData()!),
  );
  await page.getByRole('button', { name: 'Phone Verified' }).click();
  await page.getByPlaceholder('Enter your cell number').fill('5035550199');
  await tap('Send');
  const code = page.getByRole('textbox', { name: 'Enter Verification Code' });
  await expect(code).toBeVisible();
  // The code is read from the sandbox's list of messages once the field for it has appeared; with
  // an empty list, sms.code would throw.
  const [sms] = await sandbox.control<{ code: string }[]>('GET', '/sms');
  await code.fill(sms.code);
  await expect(code).toBeHidden();
  await tap('Save');
  expect((await saved).postDataJSON()).toMatchObject({ firstName: 'Vera' });
  await expect(shown(page, '1 Step Left')).toBeVisible();
});

test('what a saved profile says stands above the tabs', async ({ page }) => {
  await allowPosition(page);
  await page.goto('/?as=customer'); // with its animations: the tabs are there only after the page has gone
  const more = page.getByRole('tab', { name: 'More' });
  await more.click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  const message = page.locator('.toast-wrapper').filter({ hasText: 'Updated successfully' });
  // Pixels between the lower edge of the message and the upper edge of the tab. A message at y 600
  // with a height of 50 above a tab at y 660 gives 10; an overlap gives a negative number.
  const gap = async () => {
    const { y, height } = (await message.boundingBox())!;
    return (await more.boundingBox())!.y - y - height;
  };
  // Polled because the message and the tabs may still be moving when they are first measured.
  await expect.poll(gap).toBeGreaterThanOrEqual(0);
});

test('a profile that is saved here keeps the photo that came from another phone', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  // Saves the profile without touching a field, and waits until the page is gone so that the next
  // call starts from the tab again.
  const save = async () => {
    await page.getByRole('button', { name: 'Edit' }).click();
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.locator('page-modify-customer')).toHaveCount(0);
  };
  await save();
  const thumbUrl = '/assets/pictures/paella.webp';
  // The photo changes on the server after the first save, so the app still holds the customer as
  // it knew them before. The second save must not write that older photo back.
  await sandbox.control('PATCH', '/state/customers/1001', { thumbUrl });
  await save();
  expect(await sandbox.control('GET', '/state/customers/1001')).toMatchObject({ thumbUrl });
});

test('an e-mail address is changed once, unless it is taken or nobody answers', async ({ openApp, page, sandbox }) => {
  // Reads the customer from the server's state anew at each call, so that the check does not
  // depend on what the page shows.
  const find = async () =>
    (await sandbox.control<Customer[]>('GET', '/state/customers')).find(({ id }) => id === 1001)!;
  await sandbox.control('POST', '/customers/1001/email', { verified: false });
  await openApp('as=customer&open=ModifyCustomerPage');
  const email = page.getByRole('textbox', { name: 'Email' });
  const save = page.getByRole('button', { name: 'Save' });
  const change = async (address: string) => {
    // Other pages in the document may hold an Edit button too; the filter leaves the visible one,
    // as a click needs a single match.
    await page.getByRole('button', { name: 'Edit' }).filter({ visible: true }).click();
    await email.fill(address);
    await save.click();
  };
  await change('host@example.com');
  await expect(page.getByText('This email address is already associated with another account.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  // A refused address is taken back out of the field, whereas after the lost request below the
  // typed one stays for another try.
  await expect(email).toHaveValue('customer@example.com');

  const path = '/api/public/customers/update-email';
  await sandbox.control('POST', '/rules', { path, drop: true });
  await change('mia@example.com');
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  await expect(email).toHaveValue('mia@example.com');

  // Empties the log, so that the count below leaves out the two earlier attempts.
  await sandbox.control('DELETE', '/requests');
  await sandbox.control('POST', '/rules', { path, delay: 500, drop: 'after' }); // only the answer is lost
  // The delay of 500 ms keeps the first request open while the second click lands. Success must be
  // reported although the answer is lost, and the log must hold one update, so neither the second
  // click nor the loss may send another.
  await save.dblclick();
  await expect(page.getByText('Your email has been changes successfully.')).toBeVisible();
  expect(await sandbox.control('GET', `/requests?path=${path}`)).toHaveLength(1);
  expect(await find()).toMatchObject({ email: 'mia@example.com', isEmailVerified: false });
  await expect(email).toBeHidden();
});

test('after a log-out meanwhile, the next guest does not get the new address', async ({ openApp, page, sandbox }) => {
  await sandbox.control('POST', '/customers/1001/email', { verified: false });
  await openApp('as=customer&open=ModifyCustomerPage');
  await page.getByRole('button', { name: 'Edit' }).filter({ visible: true }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill('mia@example.com');
  // Holds the answer to the profile's PUT, so that the log-out below happens while the save is
  // still under way.
  const rule = { path: '/api/public/customers/*', method: 'PUT', hold: true };
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', rule);
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  // Matched exactly, because "Continue as Customer" contains this name as well.
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page.getByText('Continue as Customer')).toBeVisible();
  // Listening starts before the release, or the answer could pass unnoticed.
  const answer = page.waitForResponse((response) => response.url().endsWith('/api/public/customers/1001'));
  await sandbox.control('POST', `/rules/${id}/release`);
  // The whole body has to be in before the test goes on, so that the app can act on the late
  // answer.
  await (await answer).finished();
  await page.getByText('Continue as Customer').click();
  // Going on as far as the tabs leaves time for a request that the old save might still cause;
  // checked straight after the release, the empty log would prove little.
  await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
  expect(await sandbox.control('GET', '/requests?path=/api/public/customers/update-email')).toEqual([]);
});

test('a photo that was still on its way is saved, though the e-mail address is refused', async ({
  openApp,
  page,
  sandbox,
}) => {
  await sandbox.control('POST', '/customers/1001/email', { verified: false });
  // Holds the upload of the photo until the release below; the rule must exist before the file is
  // chosen.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/bucket/**', hold: true });
  await openApp('as=customer&open=ModifyCustomerPage');
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
  await tap('Edit');
  await page.getByRole('textbox', { name: 'Email' }).fill('host@example.com');
  await tap('Add photo');
  await tap('Browse Album');
  const chooser = page.waitForEvent('filechooser');
  await tap('Allow');
  const upload = page.waitForRequest((request) => request.url().includes('/bucket/'));
  await (await chooser).setFiles('src/assets/pictures/paella.webp');
  // Save has to fall into the time of the upload, so the test first makes sure that the upload has
  // begun.
  await upload;
  await tap('Save');
  await sandbox.control('POST', `/rules/${id}/release`);
  await expect(page.getByText('This email address is already associated with another account.')).toBeVisible();
  const photo = /\/customer-media\/\d+\.jpg$/;
  const { thumbUrl } = await sandbox.control<{ thumbUrl: string }>('GET', '/state/customers/1001');
  expect(thumbUrl).toMatch(photo);
  // The refusal concerns the address alone: the server and the user stored on the device must both
  // have the new photo, under the same path.
  expect(await page.evaluate(() => JSON.parse(localStorage.getItem('USER')!).thumbUrl)).toBe(thumbUrl);
});

test('the file picker does not wait until the sheet has closed: Safari would forget the tap', async ({
  openApp,
  page,
}) => {
  await openApp('as=customer&open=ModifyCustomerPage&device=web');
  await page.evaluate(() => {
    // An animation whose play() returns a promise that does not resolve, so the closing of the
    // sheet does not end.
    const endless = { duration: () => 0, beforeAddWrite: () => 0, play: () => new Promise(() => undefined) };
    // Ionic sends this event before it runs the leave animation, so the replacement still takes
    // effect. An app that waited for the sheet to close before it opened the picker would get no
    // further, and the chooser below would not come.
    const neverClose = ({ target }: Event) => Object.assign(target!, { leaveAnimation: () => endless });
    document.addEventListener('ionActionSheetWillDismiss', neverClose);
  });
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await tap('Add photo');
  const chooser = page.waitForEvent('filechooser');
  await tap('Browse Album');
  await (await chooser).setFiles('src/assets/pictures/paella.webp');
  await expect(page.locator('img.avatar')).toHaveAttribute('src', /\/customer-media\/\d+\.jpg$/);
});

test('the host logs in again with the password of the kitchen', async ({ openApp, page }) => {
  await openApp('as=host&open=BusinessLoginPage');
  const password = page.getByRole('textbox', { name: 'Password' });
  const signIn = page.getByRole('button', { name: 'Sign In' });
  await signIn.click();
  await expect(page.getByText('Please enter your password.')).toBeVisible();
  // Three attempts in a row on the same page: nothing typed, a wrong password, then the right one,
  // with a different outcome for each.
  await password.fill('home-fried');
  await signIn.click();
  await expect(page.getByText('Invalid credentials')).toBeVisible();
  await password.fill('home-cooked');
  await signIn.click();
  await expect(password).toBeHidden();
  // Searches everything in the local storage, under whatever key, for the password that was just
  // accepted.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('home-cooked');
});
