/*
 * Starts the server on a local port over a small app folder in the temporary directory and asks it
 * for paths that no route answers with that method. The table checks status, content and caching;
 * the last test follows the world cookie through a reset. Both share one server.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createServer } from '../server';

const folder = mkdtempSync(join(tmpdir(), 'app-'));
const appDir = join(folder, 'browser');
let server: Awaited<ReturnType<typeof createServer>>;
let origin = '';

beforeAll(async () => {
  mkdirSync(appDir);
  // Lies beside the app folder, not in it, as the target for the path that climbs out with "..".
  writeFileSync(join(folder, 'private.txt'), 'private');
  writeFileSync(join(appDir, 'index.html'), '<p>First page</p>');
  writeFileSync(join(appDir, 'main-ABCD1234.js'), 'start()');
  writeFileSync(join(appDir, 'logo.png'), 'image');
  server = await createServer({}, appDir);
  origin = await server.app.listen({ port: 0, host: '127.0.0.1' });
});
afterAll(async () => {
  await server.app.close();
  rmSync(folder, { recursive: true });
});

// The slash after ".." is encoded because fetch resolves a plain "/../" before it sends the
// request. A null at the end means that the reply has no Cache-Control.
test.each([
  ['GET', '/', 200, '<p>First page</p>', 'no-cache'],
  ['GET', '/kitchens/12?open=OfferDetailPage', 200, '<p>First page</p>', 'no-cache'],
  ['GET', '/main-ABCD1234.js', 200, 'start()', 'public, max-age=31536000, immutable'],
  ['GET', '/logo.png', 200, 'image', 'no-cache'],
  ['GET', '/missing.js', 404, 'unknown_path', null],
  ['GET', '/..%2fprivate.txt', 404, 'unknown_path', null],
  ['GET', '/v2/api/nothing', 404, 'unknown_path', null],
  ['POST', '/nothing', 404, 'unknown_path', null],
  ['GET', '/oauth/token', 405, 'method_not_allowed', null],
  ['POST', '/v1/api/currencies', 405, 'method_not_allowed', null],
  ['GET', '/%zz', 400, 'not a valid url', null],
])('%s %s is answered with %i', async (method, path, status, content, caching) => {
  const response = await fetch(origin + path, { method });
  expect(response.status).toBe(status);
  expect(await response.text()).toContain(content);
  expect(response.headers.get('Cache-Control')).toBe(caching);
});

test('a browser that comes from another world forgets what it kept there', async () => {
  const open = async (cookie = '') => {
    const { headers } = await fetch(`${origin}/`, { headers: { cookie } });
    return { cookie: headers.get('Set-Cookie')?.split(';')[0], clears: headers.get('Clear-Site-Data') };
  };
  const first = await open();
  expect(first).toEqual({ cookie: expect.stringContaining(new URL(origin).port), clears: null });
  expect(await open(first.cookie)).toEqual({ cookie: undefined, clears: null });
  // From here on the cookie names a world that is gone. The other cookie in front of it shows that
  // ours is found among several.
  server.world.reset({ seed: 'full' });
  expect(await open(`other=1; ${first.cookie}`)).toEqual({ cookie: expect.any(String), clears: '"storage"' });
});
