/*
 * Checks the live stream from end to end: tabs open event streams against a running sandbox,
 * register under a phone name, and then receive what sendPush sends to the customer. The tests
 * share one sandbox, so each closes the tabs it opened. The first covers delivery to open tabs and
 * the queue for absent ones, the second the greeting that follows a reset.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { sendPush } from '../post/boxes';
import { openTab } from '../testing/live-client';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const register = async (phone: string, client: string) => {
  // Two steps are needed: the first ties the tab to a token, the second stores that token with the
  // customer whom the pushes address.
  const { body } = await sandbox.guest('POST /push/register', { phone, client });
  await sandbox.customer('PUT /api/public/customer/devices/phone', { deviceToken: body.registrationId });
  return body.registrationId as string;
};

const push = (message: string) =>
  sendPush(sandbox.world, { customerId: 1001, side: 'customer', message, payload: 'type=order,orderId=3001' });

it('brings a push to every open tab of a phone, and keeps the last 20 for the next that listens', async () => {
  const tabs = [await openTab(sandbox.origin, 'first'), await openTab(sandbox.origin, 'second')];
  expect(await register('phone', 'first')).toBe(await register('phone', 'second'));
  push('Your order is ready');
  for (const tab of tabs) {
    expect(await tab.next('push')).toMatchObject({
      message: 'Your order is ready',
      payload: 'type=order,orderId=3001',
      waited: false,
    });
  }

  for (const tab of tabs) {
    // The listener is added before the tab closes, so the leave cannot be missed. Without the
    // wait, the pushes below could start while a tab still counts as open.
    const left = new Promise((resolve) => sandbox.world.live.onLeave.push(resolve));
    tab.close();
    await left;
  }
  // Of 25 pushes only 20 are kept, so late 1 to late 5 drop out and the first to arrive is late 6.
  for (let index = 1; index <= 25; index++) push(`late ${index}`);
  const next = await openTab(sandbox.origin, 'third');
  // The app opens its stream before it is ready for notices.
  await next.next('hello');
  expect(next.arrived).toEqual([]);
  await register('phone', 'third');
  expect(await next.next('push')).toMatchObject({ message: 'late 6', waited: true });
  next.close();
});

it('greets open tabs again after a new start', async () => {
  const tab = await openTab(sandbox.origin, 'reset');
  // Takes the first greeting off the tab, so the one awaited after the reset has to be a new one.
  await tab.next('hello');
  sandbox.world.reset({ seed: 'full' });
  expect(await tab.next('hello')).toMatchObject({ client: 'reset' });
  tab.close();
});
