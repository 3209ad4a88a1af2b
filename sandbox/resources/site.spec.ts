/*
 * Checks what a browser gets outside the app itself, such as mailed links, legal pages, videos and
 * social profiles, and also the control routes for telemetry and pushes. The tests share one
 * sandbox and run in order. The first expects exactly one push in the whole list, so no test that
 * sends a push may come before it.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const read = async (path: string) => (await sandbox.guest(`GET ${path}`)).body as string;

it('a mailed link verifies the address it was sent to, and no later one', async () => {
  const { customer, guest, world } = sandbox;
  // Only the path is kept, since the test client adds the origin itself.
  const links = async () =>
    (await guest('GET /_sandbox/mail')).body.map((mail: { link: string }) => new URL(mail.link).pathname);
  await customer('POST /api/public/customers/update-email', { email: 'first@example.com' });
  await customer('POST /api/public/customers/update-email', { email: 'second@example.com' });
  // The newest mail comes first, so the link to the second address leads the list.
  const [second, first] = await links();

  // The address has changed since this mail went out, so its link must neither work nor verify the
  // new address.
  expect(await read(first)).toContain('This link is no longer valid.');
  expect(world.store.customers.need(1001).isEmailVerified).toBe(false);
  // Opening the link twice gives the same page, as mail programs and people do reload links. The
  // push list below must still hold one entry, so the second visit has no further effect.
  for (let time = 0; time < 2; time++) expect(await read(second)).toContain('Your e-mail address is verified.');
  expect(world.store.customers.need(1001).isEmailVerified).toBe(true);
  expect((await guest('GET /_sandbox/pushes')).body).toMatchObject([
    { customerId: 1001, payload: 'type=email_verified' },
  ]);
  expect(await read('/mail/verify/guess')).toContain('This link is no longer valid.');
});

it('the public site has its pages', async () => {
  // The same page shows either text, depending on the p parameter.
  expect(await read('/site/terms.html?p=termsconditions')).toContain('<h1 class="display">Terms and Conditions</h1>');
  expect(await read('/site/terms.html?p=privacy')).toContain('<h1 class="display">Privacy Policy</h1>');
  expect(await read('/site/privacypolicy.html')).toContain('Privacy Policy');
  expect(await read('/site/look.css')).toContain('--brand');
  expect(await read('/site/icons/add.svg')).toContain('<svg');
  expect((await sandbox.guest('GET /site/icons/nosuch.svg')).http).toBe(404);
});

it('videos come whole or in parts', async () => {
  const address = `${sandbox.origin}/site/videos/2.Post-Menu.mp4`;
  const whole = Buffer.from(await (await fetch(address)).arrayBuffer());
  // Both ends of a range count, so 4-7 is four bytes. In an MP4 file these hold the type of the
  // first box, ftyp, which proves that the right part was cut out.
  const part = await fetch(address, { headers: { Range: 'bytes=4-7' } });
  expect([part.status, part.headers.get('content-range')]).toEqual([206, `bytes 4-7/${whole.length}`]);
  expect(await part.text()).toBe('ftyp');
  expect(whole.subarray(4, 8).toString()).toBe('ftyp');
});

it('the social log-in offers a known and an unknown person, and one without e-mail', async () => {
  const { body } = await sandbox.guest('GET /social/profiles');
  expect(body).toMatchObject([
    {
      name: 'Clara Winter',
      email: 'clara@example.com',
      picture: { data: { url: `${sandbox.origin}/cdn/people/clara.svg` } },
    },
    { name: 'Hugo Marín' },
    { name: 'Sam Adeyemi', email: 'sam@example.com' },
  ]);
  // The key has to be absent and not just empty, so that the app meets a profile without an e-mail
  // address.
  expect(body[1]).not.toHaveProperty('email');
  // The profile has to be good for a real log-in, with its id in the place of the password.
  await expect(sandbox.logIn('customer_email', body[2].email, body[2].id)).resolves.toBeDefined();
});

it('reports of the app can be read by kind and name', async () => {
  await sandbox.guest('POST /telemetry', { kind: 'screen', name: 'Home' });
  await sandbox.guest('POST /telemetry', { kind: 'event', name: 'Order', value: 12 });
  expect((await sandbox.guest('GET /_sandbox/telemetry?kind=event')).body).toMatchObject([
    { name: 'Order', value: 12 },
  ]);
  expect((await sandbox.guest('GET /_sandbox/telemetry?name=Home')).body).toHaveLength(1);
  // Clears the reports of this test, and the empty list afterwards proves that the deletion works.
  await sandbox.guest('DELETE /_sandbox/telemetry');
  expect((await sandbox.guest('GET /_sandbox/telemetry')).body).toEqual([]);
});

it('the control door sends a push', async () => {
  // The payload is given as an object here, and has to arrive as the text of pairs that the app
  // reads, in the order of its keys.
  const push = { customerId: 1002, side: 'host', message: 'Hello', payload: { type: 'delivery', orderId: 3005 } };
  await sandbox.guest('POST /_sandbox/push', push);
  // Earlier tests have left pushes behind, so only the last one is looked at.
  expect((await sandbox.guest('GET /_sandbox/pushes')).body.at(-1)).toMatchObject({
    ...push,
    payload: 'type=delivery,orderId=3005',
  });
});
