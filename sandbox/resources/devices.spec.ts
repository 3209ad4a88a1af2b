import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

test('a push token belongs to the last account that sent it, on each side', async () => {
  const omar = await sandbox.logIn('customer_email', 'host@example.com');
  await sandbox.customer('PUT /api/public/customer/devices/phone', { deviceToken: 'token', appVersion: '1.0.0' });
  await sandbox.host('PUT /api/business/devices/phone', { deviceToken: 'token', utcOffset: 120 });
  await omar('PUT /api/public/customer/devices/phone', { deviceToken: 'token' });
  const { body } = await sandbox.guest('GET /_sandbox/state/devices');
  const tokens = body.map((device: Record<string, unknown>) => [device.customerId, device.side, device.deviceToken]);
  expect(tokens.filter(([, , token]: string[]) => token === 'token')).toEqual([
    [1002, 'host', 'token'],
    [1002, 'customer', 'token'],
  ]);
  const { info } = (await sandbox.host('GET /api/businesses/check-status')).data;
  expect(info.businesses[0].business.timezoneOffset).toBe(120);
});

test.each([
  ['1002', 'conversation_C-1001_KC-1002_K-101', 'ok'],
  [1002, 'conversation_C-1001_KC-1003_K-102', 'not_allowed'],
  [1003, 'conversation_C-1001_KC-1002_K-101', 'not_allowed'],
  [1001, 'conversation_C-1001_KC-1002_K-101', 'not_allowed'],
  [1002, 'conversation_C-1_KC-1002_K-101', 'not_allowed'],
])('a chat message to %s in %s: %s', async (userId, conversation, answer) => {
  const sent = sandbox.world.pushes.length;
  const payload = `type=chat,convId=${conversation},username=Mia,thumbUrl=`;
  const { status, data } = await sandbox.customer('POST /api/public/push', { userId, message: 'Hi', payload });
  expect(data.code ?? status).toBe(answer);
  expect(sandbox.world.pushes.slice(sent)).toMatchObject(
    answer === 'ok' ? [{ customerId: 1002, side: 'customer', message: 'Hi', payload }] : [],
  );
});

test('support messages need a text and an address', async () => {
  const ask = (fields: object) => sandbox.customer('POST /api/public/support', fields);
  expect((await ask({ message: ' ', emailAddress: 'a@b.c' })).data.code).toBe('missing_fields');
  expect((await ask({ message: 'Help', emailAddress: 'a@b.c', orderId: '3001' })).data).toEqual({});
  expect(sandbox.world.mails[0]).toMatchObject({ to: 'support', from: 'a@b.c', text: 'Help', orderId: 3001 });
});

test('a shared key names a kitchen or a menu', async () => {
  const lookUp = async (key: string) => (await sandbox.guest(`GET /api/common/${key}`)).data;
  const key = (id: string) => `00000000-0000-4000-8000-000000000${id}`;
  expect(await lookUp(key('101'))).toEqual({ type: 'business', business: { key: key('101') } });
  expect(await lookUp(key('201'))).toEqual({ type: 'offer', offer: { key: key('201') } });
  expect(await lookUp('nothing')).toEqual({ code: 'not_found' });
});
