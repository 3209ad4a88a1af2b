/*
 * Puts the saved state through kills, interrupts, races and damage, and checks what is left on
 * disk. Some tests run the built server as a child process, since only a separate process can be
 * killed; others call `createServer` or `startSandbox` here to reach the store directly. They
 * share one state file in a temporary folder and run in order, so a test starts from what the one
 * before it left.
 */
import { type ChildProcess, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { setTimeout as sleep } from 'node:timers/promises';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { projectFolder } from '../base/project';
import { createServer } from '../server';
import { openTab } from '../testing/live-client';
import { startSandbox } from '../testing/sandbox';

const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
const file = join(folder, 'state.json');

// The child processes run the bundle in `dist`, not the sources, so it has to be built before the
// first `start()`.
beforeAll(() => void spawnSync(process.execPath, ['scripts/build-sandbox.mjs'], { cwd: projectFolder }));
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * Port 0 lets the system choose a free one, so the origin is known only from the first line the
 * server prints. Waiting for that line also means that it is ready to be asked. Each start uses
 * the same DATA_FILE and so goes on from the last save.
 */
async function start(): Promise<{ server: ChildProcess; origin: string }> {
  const env = { ...process.env, PORT: '0', DATA_FILE: file };
  const server = spawn(process.execPath, ['dist/sandbox/main.mjs'], { cwd: projectFolder, env });
  onTestFinished(() => void server.kill('SIGKILL'));
  const [first] = await once(createInterface({ input: server.stdout! }), 'line');
  return { server, origin: first.replace('SANDBOX ', '') };
}

/**
 * The picture's address contains the origin of the running server, which changes with the port.
 * The end of the first test depends on that.
 */
const signUp = (origin: string, email: string) =>
  fetch(`${origin}/_sandbox/state/customers`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ email, password: 'very secret', thumbUrl: `${origin}/cdn/people/1.svg` }),
  });

test('whatever was answered a second ago survives a kill in the middle of writes', async () => {
  for (const round of [1, 2]) {
    const { server, origin } = await start();
    const { length } = await (await fetch(`${origin}/_sandbox/state/customers`)).json();
    // Round 1 needs at least 20 customers, round 2 at least 21: the sign-up of round 1 must have
    // outlived the kill.
    expect(length).toBeGreaterThanOrEqual(20 + round - 1);
    const email = `round-${round}@example.com`;
    await signUp(origin, email);
    // A save starts 300 ms after the first change, so the file is polled for up to a second. Once
    // the address is in it, no later state may lose it.
    await vi.waitFor(() => expect(readFileSync(file, 'utf8')).toContain(email), { timeout: 1000 });
    let isRunning = true;
    // Not awaited here, so that sign-ups keep arriving while the kill falls. The `catch` lets the
    // loop run on over broken connections until `isRunning` ends it.
    const writes = (async () => {
      for (let n = 0; isRunning; n++) await signUp(origin, `${round}-${n}@example.com`).catch(() => {});
    })();
    // 337 ms in round 1 and 374 ms in round 2: just past the save delay, at a different moment of
    // the writing each time.
    await sleep(300 + round * 37);
    server.kill('SIGKILL');
    isRunning = false;
    await writes;
    expect(readFileSync(file, 'utf8')).toContain(email);
  }

  const { origin } = await start();
  const customers = await (await fetch(`${origin}/_sandbox/state/customers`)).json();
  const kept = customers.find(({ email }: { email: string }) => email === 'round-1@example.com');
  // This third process has an origin of its own, so an address saved under the origin of round 1
  // has to come back under the present one.
  expect(kept.thumbUrl).toBe(`${origin}/cdn/people/1.svg`);
});

// On Windows no process can press it for another.
test.skipIf(process.platform === 'win32')('Ctrl-C saves what was answered last', async () => {
  const { server, origin } = await start();
  await signUp(origin, 'last@example.com');
  // Listens before the first signal; an exit that came earlier than the listener would leave the
  // test waiting.
  const ended = once(server, 'exit');
  // Ctrl-C reaches this process and its parent, which passes it on.
  for (let times = 0; times < 5; times++) {
    server.kill('SIGINT');
    await sleep(1);
  }
  await ended;
  const saved = readFileSync(file, 'utf8');
  expect(saved).toContain('last@example.com');
  // Neither the password of the sign-up nor the one that the ready accounts log in with may stand
  // in the file as plain text.
  expect(saved).not.toMatch(/very secret|home-cooked/);
});

test('a change during a save is the last thing saved', async () => {
  const { app, world } = await createServer({ dataFile: file });
  const { store } = world;
  // Fifty million characters make the write slow enough to catch it halfway.
  store.documents.put({ id: 'long/text', version: 1, data: { text: 'x'.repeat(50_000_000) } });
  store.changed();
  // The `.new` file appears after the state was turned into text, so the removal below comes too
  // late for this save and needs a second one.
  while (!existsSync(`${file}.new`)) await sleep(1);
  store.documents.remove('long/text');
  store.changed();
  await app.close();
  // As long as the save delay, so that a late write of the older, longer state would still show.
  await sleep(300);
  expect(readFileSync(file, 'utf8').length).toBeLessThan(50_000_000);
});

test('what a request changed is saved although its connection broke, and nothing of it stays open', async () => {
  const { origin, world, customer, guest, close } = await startSandbox({ dataFile: file });
  onTestFinished(close);
  await guest('POST /_sandbox/rules', { path: '/api/public/wishlist', drop: 'after' });
  await world.store.close(); // or the save of the rule would bring the wish along
  await expect(customer('POST /api/public/wishlist', { offerId: 212 })).rejects.toThrow();
  const tab = await openTab(origin, 'tab');
  await tab.next('hello');
  // The tab had its "hello", so its stream was really open before it is closed; afterwards nothing
  // may be left in `rules.open`.
  tab.close();
  await vi.waitFor(() => expect(JSON.parse(readFileSync(file, 'utf8')).records.customers[0].wishList).toContain(212));
  expect(world.rules.open.size).toBe(0);
});

test.each([
  ['a folder as DATA_FILE', { DATA_FILE: folder }, 'directory'],
  ['a PORT that does not exist', { PORT: '99999' }, '65536'],
])('%s is refused in a sentence', (_, settings, reason) => {
  const env = { ...process.env, PORT: '0', DATA_FILE: '', ...settings };
  const options = { cwd: projectFolder, env, encoding: 'utf8', timeout: 30_000 } as const;
  const { status, stderr } = spawnSync(process.execPath, ['dist/sandbox/main.mjs'], options);
  expect(status).toBe(1);
  // The dot matches no line break, so the whole output must be a single line; a stack trace would
  // fail here.
  expect(stderr).toMatch(new RegExp(`^The sandbox cannot start: .*${reason}.*\n$`));
  // `load()` renames only what it could read but not use. A folder fails at the reading and has to
  // stay where it is.
  expect(existsSync(folder)).toBe(true);
});

test('a state that cannot be read is put aside', async () => {
  // JSON that breaks off halfway makes `load()` move the file to `.old`, report it once and return
  // false; customer 1001 then shows that the server started with a fresh world.
  writeFileSync(file, '{"version":1,"rec');
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { app, world } = await createServer({ dataFile: file });
  expect(world.store.customers.get(1001)).toBeDefined();
  expect(readFileSync(`${file}.old`, 'utf8')).toBe('{"version":1,"rec');
  expect(told).toHaveBeenCalledOnce();
  await app.close();
});
