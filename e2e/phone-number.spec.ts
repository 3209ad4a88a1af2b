/*
 * Takes a customer through verifying a phone number: enter it, receive a code, type the code, and
 * have the result saved on the server and in the browser. The codes are read from the messages
 * that the sandbox keeps. The later tests hold or drop single requests to check that a late
 * answer, a corrected number or a log-out never ties a verification to the wrong number or person.
 * Waits for a request or response are set up before the action that causes it.
 */
import { logOutElsewhere } from './support/log-out';
import { expect, test } from './support/test';

interface Sms {
  number: string;
  code: string;
}

test('a code by SMS verifies the number, which both sides then know', async ({ openApp, page, sandbox }) => {
  // The plus sign is written as %2B, since a bare plus in a query can be read as a space. The
  // first message in the list is taken as the newest, which matters after a resend.
  const newestCode = async () => (await sandbox.control<Sms[]>('GET', '/sms?number=%2B4479460018'))[0].code;
  await openApp('as=customer&open=PhoneAuthenticationPage');
  await page.getByRole('button', { name: 'Select Country' }).click();
  await page.getByRole('button', { name: /^United Kingdom/ }).click();
  await page.getByPlaceholder('Enter your cell number').fill('79460018');
  await page.getByRole('button', { name: 'Send' }).click();

  const code = page.getByRole('textbox', { name: 'Enter Verification Code' });
  // Five digits must not send anything yet, so the field is filled in two steps.
  await code.fill('12345');
  await code.fill('123456'); // the sixth digit asks
  await expect(page.getByText('The SMS verification code is invalid.')).toBeVisible();

  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect(page.getByText('Code sent successfully')).toBeVisible();
  const update = page.waitForRequest((request) => request.method() === 'PUT');
  // Read only after 'Code sent successfully' has appeared, otherwise the list could still begin
  // with the earlier message.
  await code.fill(await newestCode());
  expect((await update).postDataJSON()).toEqual({ isPhoneVerified: true, phone: '+4479460018' });
  await expect(code).toBeHidden();
  // The app keeps its own copy of the user under this key. It must agree with what the PUT told
  // the server.
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('USER')!));
  expect(stored).toMatchObject({ isPhoneVerified: true, phone: '+4479460018' });
});

test('a number that is verified after a log-out is not that of the next guest', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer&open=PhoneAuthenticationPage');
  await page.getByPlaceholder('Enter your cell number').fill('5035550199');
  await page.getByRole('button', { name: 'Send' }).click();
  const code = page.getByRole('textbox', { name: 'Enter Verification Code' });
  await expect(code).toBeVisible();
  const [sms] = await sandbox.control<Sms[]>('GET', '/sms');
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/sms/verify', hold: true });
  // Set up before the code is typed, as the sixth digit sends the request. The answer itself stays
  // held until after the log-out.
  const verified = page.waitForResponse('**/sms/verify');
  await code.fill(sms.code);
  await logOutElsewhere(page);
  await sandbox.control('POST', `/rules/${id}/release`);
  // Waits for the whole body, so the late answer has reached the browser before the next guest
  // starts.
  await (await verified).finished();
  await page.getByText('Continue as Customer').click();
  await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
  const guest = await page.evaluate(() => JSON.parse(localStorage.getItem('USER')!));
  expect(guest.phone).not.toBe('+15035550199');
});

test('in a browser the number is set without asking for a code', async ({ openApp, page }) => {
  await openApp('device=web&as=customer&open=PhoneAuthenticationPage');
  const number = page.getByPlaceholder('Enter your cell number');
  await number.fill('5035550199');
  await page.getByRole('button', { name: 'Send' }).click();
  const code = page.getByRole('textbox', { name: 'Enter Verification Code' });
  await expect(code).toBeVisible();
  await page.goBack(); // to look at the number again
  await expect(number).toHaveValue('5035550199');
  await page.getByRole('button', { name: 'Send' }).click();
  const update = page.waitForRequest((request) => request.method() === 'PUT');
  // No message is read in this test: six zeros are enough to set off the update.
  await code.fill('000000');
  // No country was selected, so the number goes out with +1 in front: 5035550199 becomes
  // +15035550199.
  expect((await update).postDataJSON()).toEqual({ isPhoneVerified: true, phone: '+15035550199' });
});

test('only the code for the corrected number counts, and the server is told the number again', async ({
  openApp,
  page,
  sandbox,
}) => {
  const sms = async (number: string) => (await sandbox.control<Sms[]>('GET', `/sms?number=%2B1${number}`))[0].code;
  await openApp('as=customer&open=PhoneAuthenticationPage');
  const number = page.getByPlaceholder('Enter your cell number');
  const code = page.getByRole('textbox', { name: 'Enter Verification Code' });
  // Each call posts a new rule that holds one request for a code. The first catches Send, the
  // second catches Resend, and the Send for the corrected number then passes freely.
  const hold = () => sandbox.control<{ id: number }>('POST', '/rules', { path: '/sms/codes', hold: true });
  await number.fill('5035550198');
  const first = await hold();
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(number).not.toBeEditable(); // the next step names the number that got the code
  await sandbox.control('POST', `/rules/${first.id}/release`);
  // An unfinished code is left in the field on purpose: it belongs to the old number and must be
  // gone when the corrected one is sent.
  await code.fill('123');
  const { id } = await hold();
  await page.getByRole('button', { name: 'Resend Code' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await number.fill('5035550199');
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText(/code to .*5035550199/)).toBeVisible();
  await expect(code).toHaveValue('');
  const late = page.waitForResponse('**/sms/codes');
  // Lets the resend for the old number be answered after the code for the new one was sent. This
  // late answer must not make the old number count again.
  await sandbox.control('POST', `/rules/${id}/release`);
  await (await late).finished();
  await expect(page.getByRole('button', { name: 'Resend Code' })).toBeEnabled();
  await code.fill(await sms('5035550198'));
  await expect(page.getByText('The SMS verification code is invalid.')).toBeVisible();

  // Answers one check with a body that is not JSON, although the status is a success. That must
  // show as an unknown error and not as a verified number.
  await page.route('**/sms/verify', (route) => route.fulfill({ body: '<html>' }), { times: 1 });
  await code.fill(await sms('5035550199'));
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();

  // The code is accepted now, but the PUT that tells the server is lost once. The page closes all
  // the same, and the server's state is polled because the number arrives there only with a later
  // request.
  await sandbox.control('POST', '/rules', { path: '/api/public/customers/*', method: 'PUT', drop: true });
  await page.getByRole('button', { name: 'Verify Code' }).click();
  await expect(code).toBeHidden();
  await expect
    .poll(() => sandbox.control('GET', '/state/customers/1001'))
    .toMatchObject({ isPhoneVerified: true, phone: '+15035550199' });
});
