/*
 * Checks the routes for devices, chat messages, support and shared keys. All tests share one
 * sandbox, so devices, pushes and mails pile up from test to test, and a test looks only at its
 * own token, serial number or newly added pushes. Requests go out as the customer 1001 or the host
 * 1002, and results without a route of their own are read from sandbox.world.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Device } from '../store/records';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

test('a push token belongs to the last account that sent it, which keeps both of its sides', async () => {
  // The host's account, 1002, logged in on the customer side, so that one account has both sides.
  const omar = await sandbox.logIn('customer_email', 'host@example.com');
  const holders = async () => {
    const devices: Device[] = (await sandbox.guest('GET /_sandbox/state/devices')).body;
    return devices
      .filter(({ deviceToken }) => deviceToken === 'token')
      .map(({ customerId, side }) => [customerId, side]);
  };
  await sandbox.customer('PUT /api/public/customer/devices/phone', { deviceToken: 'token', appVersion: '1.0.0' });
  await sandbox.host('PUT /api/business/devices/phone', { deviceToken: 'token', utcOffset: 120 });
  await omar('PUT /api/public/customer/devices/phone', { deviceToken: 'token' });
  // The customer 1001 registered the token first and has lost it, while the two sides of 1002 hold
  // it together.
  expect(await holders()).toEqual([
    [1002, 'host'],
    [1002, 'customer'],
  ]);
  // Sending it again from 1001 takes it from both sides of the other account at once.
  await sandbox.customer('PUT /api/public/customer/devices/phone', { deviceToken: 'token' });
  expect(await holders()).toEqual([[1001, 'customer']]);
  const { info } = (await sandbox.host('GET /api/businesses/check-status')).data;
  // The utcOffset that the host's device sent has become the offset of the kitchen.
  expect(info.businesses[0].business.timezoneOffset).toBe(120);
});

test('each browser of an account gets its notices, though all have one serial number', async () => {
  // The serial number is the same in each call, so the cookie is all that tells the browsers
  // apart.
  const tell = (deviceToken: string, Cookie: string) =>
    sandbox.host('PUT /api/business/devices/shared', { deviceToken }, { Cookie });
  await tell('', 'world-1=x'); // before it is asked whether it takes notices
  await tell('first', 'world-1=x; phone-id=a');
  await tell('second', 'phone-id=b');
  await tell('second, renewed', 'phone-id=b');
  // Four calls leave two devices: the call without a token adds none of its own to the list, and
  // the renewed token takes the place of the second.
  const devices = sandbox.world.store.devices.all().filter(({ serialNumber }) => serialNumber === 'shared');
  expect(devices.map(({ deviceToken }) => deviceToken)).toEqual(['first', 'second, renewed']);
});

test('the relay brings chat messages to the other side of the conversation, and nothing else', async () => {
  const chat = (people: string, type = 'chat') => `type=${type},convId=conversation${people},username=Mia,thumbUrl=`;
  // Names the customer 1001, the kitchen owner 1002 and the kitchen 101.
  const own = chat('_C-1001_KC-1002_K-101');
  // Gives the code of a refusal, or else the status, so that one value can be compared in both
  // cases.
  const send = async (userId: number | string, payload: string) => {
    const { status, data } = await sandbox.customer('POST /api/public/push', { userId, message: 'Hi', payload });
    return data.code ?? status;
  };
  // Pushes are counted from here, as earlier ones may be in the same list.
  const sent = sandbox.world.pushes.length;
  expect(await send('1002', own)).toBe('ok');
  expect(sandbox.world.pushes.slice(sent)).toMatchObject([
    { customerId: 1002, side: 'customer', message: 'Hi', payload: own },
  ]);

  const question = 'type=order_still_at_confirmed_state,keyId=3003,isCustomer=True';
  // In turn: a receiver outside the conversation, twice; the sender as receiver; a payload over
  // the length limit; a conversation without the sender; another type; and payloads that hide a
  // second type or put the conversation in the wrong field.
  const refused: [userId: number, payload: string][] = [
    [1002, chat('_C-1001_KC-1003_K-102')],
    [1003, own],
    [1001, own],
    [1002, ' '.repeat(4096) + own],
    [1002, chat('_C-1_KC-1002_K-101')],
    [1002, chat('_C-1001_KC-1002_K-101', 'order')],
    // The app takes the last of several values, and the braces of a printed record for none.
    [1002, `${own},${question}`],
    [1002, `new { ${own}, type = order }`],
    [1002, `type=chat,convId=_C-1_KC-2_K-3,username=_C-1001_KC-1002_K-101`],
  ];
  for (const [userId, payload] of refused) expect(await send(userId, payload), payload).toBe('not_allowed');
  // Only the one allowed message has been added.
  expect(sandbox.world.pushes).toHaveLength(sent + 1);
});

test('support messages need a text and an address', async () => {
  const ask = (fields: object) => sandbox.customer('POST /api/public/support', fields);
  expect((await ask({ message: ' ', emailAddress: 'a@b.c' })).data.code).toBe('missing_fields');
  // The orderId is sent as text and arrives in the mail as a number.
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
