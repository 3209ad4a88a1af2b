import { expect, test } from './support/test';

interface Sms {
  number: string;
  code: string;
}

test('a code by SMS verifies the number, which both sides then know', async ({ openApp, page, sandbox }) => {
  const newestCode = async () => (await sandbox.control<Sms[]>('GET', '/sms?number=%2B4479460018'))[0].code;
  await openApp('as=customer&open=PhoneAuthenticationPage');
  await page.getByRole('button', { name: 'Select Country' }).click();
  await page.getByRole('button', { name: /^United Kingdom/ }).click();
  await page.getByPlaceholder('Enter your cell number').fill('79460018');
  await page.getByRole('button', { name: 'Send' }).click();

  const code = page.getByRole('textbox', { name: 'Enter Verification Code' });
  await code.fill('12345');
  await code.fill('123456'); // the sixth digit asks
  await expect(page.getByText('The SMS verification code is invalid.')).toBeVisible();

  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect(page.getByText('Code sent successfully')).toBeVisible();
  const update = page.waitForRequest((request) => request.method() === 'PUT');
  await code.fill(await newestCode());
  expect((await update).postDataJSON()).toEqual({ isPhoneVerified: true, phone: '+4479460018' });
  await expect(code).toBeHidden();
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('USER')!));
  expect(stored).toMatchObject({ isPhoneVerified: true, phone: '+4479460018' });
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
  await code.fill('000000');
  expect((await update).postDataJSON()).toEqual({ isPhoneVerified: true, phone: '+15035550199' });
});
