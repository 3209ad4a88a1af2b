/*
 * Checks what the app remembers between starts and what it reports back, by watching its requests
 * and the sandbox's state. The first test compares the password of two log-ins around a reload.
 */
import type { Request } from '@playwright/test';
import { expect, test } from './support/test';

const isRegistration = (request: Request) =>
  request.method() === 'POST' && request.url().endsWith('/api/public/customers');
const isLogIn = (request: Request) => request.url().includes('/oauth/token');
const passwordOf = (logIn: Request) => new URLSearchParams(logIn.postData()!).get('password');

test('a later start logs the same guest in, whose secrets lie nowhere in the clear', async ({ page, openApp }) => {
  const registrations: Request[] = [];
  page.on('request', (request) => isRegistration(request) && registrations.push(request));

  // The wait has to begin before the app opens, or the request could be over before anyone
  // listens.
  const firstLogIn = page.waitForRequest(isLogIn);
  await openApp();
  const password = passwordOf(await firstLogIn)!;
  const { access_token } = await (await (await firstLogIn).response())!.json();

  const stored = () => page.evaluate(() => JSON.stringify(localStorage));
  // Waiting for the guest's name shows that the account has been stored; on a still empty storage
  // the two checks below would pass without proving anything.
  await expect.poll(stored).toMatch(/Guest_\d+/);
  expect(await stored()).not.toContain(password);
  expect(await stored()).not.toContain(access_token);

  const nextLogIn = page.waitForRequest(isLogIn);
  await page.reload();
  expect(passwordOf(await nextLogIn)).toBe(password);
  // The listener survives the reload, so this counts both starts.
  expect(registrations).toHaveLength(1);
});

test('a chat message that reaches the app counts as delivered', async ({ openApp, sandbox }) => {
  const message = async () => {
    const documents = await sandbox.control<{ id: string; data: { delivered: boolean } }[]>('GET', '/state/documents');
    return documents.find(({ id }) => id.endsWith('/messages/00000000-0000-4000-8000-000000000904'));
  };
  expect((await message())!.data.delivered).toBe(false);
  await openApp('as=customer');
  await expect.poll(async () => (await message())!.data.delivered).toBe(true);
});
