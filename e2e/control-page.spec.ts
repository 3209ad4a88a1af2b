/*
 * Operates the sandbox's own page for people who try the app by hand, and checks through the
 * control calls that each button tested has its effect. The data is prepared first, so that there
 * is a kitchen, an identity, a code and an order to act on. A second test resets the sandbox under
 * a running app and expects its first question again.
 */
import { expect, test } from './support/test';

test('people approve kitchens, check identities, read codes and start over on one page', async ({ page, sandbox }) => {
  await sandbox.control('POST', '/reset', { seed: 'full' });
  // The tags in the name must appear as text on the page instead of being rendered.
  await sandbox.control('POST', '/state/kitchens', { customerId: 1015, businessName: '<b>New</b>', isVerified: false });
  // The selfie gives this customer a photo to check, which the Accept button below needs.
  await sandbox.control('PATCH', '/state/customers/1016', { selfie: '/cdn/people/tom.svg' });
  await sandbox.fetch('/sms/codes', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: '{"number":"+15035550100"}',
  });
  // Takes the first message, the one just requested. Its code is not known beforehand, so the page
  // is compared with what the sandbox reports.
  const [{ code }] = await sandbox.control<{ code: string }[]>('GET', '/sms');

  await page.goto('/_sandbox');
  await expect(page.getByText(code)).toBeVisible();
  await expect(page.getByText('<b>New</b>')).toBeVisible();
  await page.getByRole('button', { name: 'Approve' }).click();
  await expect(page.getByText('Every kitchen is approved.')).toBeVisible();

  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByText('No photos to check.')).toBeVisible();
  expect(await sandbox.control('GET', '/state/customers/1016')).toMatchObject({ isGovernmentIdVerified: true });

  const order = page.getByRole('listitem').filter({ hasText: '#3004' });
  await order.getByRole('button', { name: 'Confirm' }).click();
  await expect(order).toContainText('Confirmed');

  // An exact match, as a label is otherwise found by any part of it, whatever its case.
  await page.getByLabel('To', { exact: true }).selectOption('Omar Host, as host');
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByRole('status')).toHaveText('Push sent');
  const pushes = await sandbox.control<object[]>('GET', '/pushes');
  expect(pushes.at(-1)).toMatchObject({ customerId: 1002, side: 'host', message: 'Your order is ready' });

  await page.getByRole('button', { name: 'Start over' }).click();
  await page.getByRole('button', { name: 'Empty' }).click();
  await expect(page.getByText('No order waits for anybody.')).toBeVisible();
  // Empty has cleared the data, so the full set is put back at the end.
  await sandbox.control('POST', '/reset', { seed: 'full' });
});

test('after a new start the app begins anew, too', async ({ page, openApp, sandbox }) => {
  const choice = page.getByText('Continue as Customer');
  await openApp();
  await expect(choice).toBeVisible();
  await sandbox.control('POST', '/reset', { seed: 'full' });
  await page.reload();
  await expect(choice).toBeVisible();
});
