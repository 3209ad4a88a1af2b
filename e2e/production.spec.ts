/*
 * Runs the built production bundle in a browser against a sandbox server that the fixture starts
 * before the test and stops after it. Requests to other origins are sent on to that sandbox with
 * path and query unchanged, so the app can get from its entry page to a dish while uncaught page
 * errors are collected.
 */
import { expect, test as base } from '@playwright/test';
import { Sandbox } from './support/sandbox';

const test = base.extend<{ sandbox: Sandbox }>({
  sandbox: async ({}, use) => {
    const sandbox = await Sandbox.start('dist/production/browser');
    await use(sandbox);
    await sandbox.stop();
  },
});

test('the production build starts in a browser and brings the notices of its packages', async ({ page, sandbox }) => {
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.message));
  // Whatever backend the build was made for, here the sandbox answers.
  await page.route(
    (url) => url.origin !== sandbox.url,
    async (route) => {
      const { pathname, search } = new URL(route.request().url());
      // The lookahead stops before the last &grant, so the rest of the form stays as sent; a
      // request without a body gives undefined.
      const postData = route
        .request()
        .postData()
        ?.replace(/client_id=.*(?=&grant)/, 'client_id=1001&client_secret=sandbox-key');
      await route.fulfill({ response: await route.fetch({ url: sandbox.url + pathname + search, postData }) });
    },
  );
  await page.goto(sandbox.url);
  await page.getByRole('button', { name: 'Continue as Customer' }).click();
  await expect(page.getByText('Lamb Karahi')).toBeVisible();
  expect(errors).toEqual([]);
  expect(await (await page.request.get(`${sandbox.url}/3rdpartylicenses.txt`)).text()).toContain('MIT License');
});
