import { afterAll, beforeAll, expect, it } from 'vitest';
import { sendPush } from '../boxes';
import { openTab } from '../testing/live-client';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const register = async (client: string) => {
  const { body } = await sandbox.guest('POST /push/register', { client });
  await sandbox.customer('PUT /api/public/customer/devices/phone', { deviceToken: body.registrationId });
  return body.registrationId as string;
};

const push = (message: string) =>
  sendPush(sandbox.world, { customerId: 1001, side: 'customer', message, payload: 'type=order,orderId=3001' });

it('gives a tab the same push token every time', async () => {
  expect(await register('a')).toBe(await register('a'));
  expect(await register('a')).not.toBe(await register('b'));
});

it('brings a push to the open tab of the account, and keeps the last 20 for one that is closed', async () => {
  await register('phone');
  const tab = await openTab(sandbox.origin, 'phone');
  expect(await tab.next('hello')).toMatchObject({ client: 'phone' });
  push('Your order is ready');
  expect(await tab.next('push')).toMatchObject({
    message: 'Your order is ready',
    payload: 'type=order,orderId=3001',
    waited: false,
  });

  const left = new Promise((resolve) => sandbox.world.live.onLeave.push(resolve));
  tab.close();
  await left;
  for (let index = 1; index <= 25; index++) push(`late ${index}`);
  const again = await openTab(sandbox.origin, 'phone');
  expect(await again.next('push')).toMatchObject({ message: 'late 6', waited: true });
  again.close();
});

it('greets open tabs again after a new start', async () => {
  const tab = await openTab(sandbox.origin, 'reset');
  await tab.next('hello');
  sandbox.world.reset({ seed: 'full' });
  expect(await tab.next('hello')).toMatchObject({ client: 'reset' });
  tab.close();
});
