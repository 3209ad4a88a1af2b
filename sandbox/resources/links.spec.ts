/*
 * Checks what the app is told about the link that opened it, for campaign links, plain share paths
 * and ids that nobody made.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

it('a campaign link tells its keys once the app has opened with it', async () => {
  const made = await sandbox.guest('POST /_sandbox/links', { campaign: 'share_offer', offerKey: 'k-1' });
  expect(made.body.url).toBe(`${sandbox.origin}/?link=${made.body.id}`);
  expect((await sandbox.guest(`GET /links/${made.body.id}`)).body).toEqual({
    '+clicked_branch_link': true,
    '~campaign': 'share_offer',
    offerKey: 'k-1',
  });
});

it.each(['/share/business/k-1', '/share/offers/k-2', '/l/k-3'])('%s opens the app as a plain link', async (path) => {
  // Following the redirect would lose the location header, which carries the id under which the
  // link was stored.
  const response = await fetch(sandbox.origin + path, { redirect: 'manual' });
  const id = /^\/\?link=(.+)$/.exec(response.headers.get('location')!)![1];
  expect((await sandbox.guest(`GET /links/${id}`)).body).toEqual({
    '+clicked_branch_link': false,
    '+non_branch_link': sandbox.origin + path,
  });
});

it('an unknown link is none', async () => {
  // An unknown id counts as a start without a link, not as an error.
  expect((await sandbox.guest('GET /links/other')).body).toEqual({ '+clicked_branch_link': false });
});
