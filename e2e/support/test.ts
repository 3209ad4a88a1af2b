import { type ConsoleMessage, type Page, test as base, expect } from '@playwright/test';
import { Sandbox } from './sandbox';

interface AppWindow {
  appErrors?: string[];
}

/** Browser tests get a sandbox each worker and a page that fails them when the app reports an error. */
export const test = base.extend<{ openApp: (query?: string) => Promise<void> }, { sandbox: Sandbox }>({
  sandbox: [
    async ({}, use, { project }) => {
      // In the browsers' time zone: what the control door makes for "today" has to be today on the page.
      const sandbox = await Sandbox.start('dist/app/browser', { TZ: project.use.timezoneId! });
      await use(sandbox);
      await sandbox.stop();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ sandbox }, use) => use(sandbox.url),
  page: async ({ browser, page, sandbox }, use) => {
    // Each test finds the town as it was seeded, whatever others did there.
    await sandbox.control('POST', '/reset', { seed: 'full' });
    const complaints: string[] = [];
    page.on('console', (message) => {
      if (isFault(message)) complaints.push(message.text());
    });
    await use(page);
    // Other people's phones would go on asking the sandbox during later tests.
    const others = browser.contexts().filter((context) => context !== page.context());
    await Promise.all(others.map((context) => context.close()));
    if (!page.isClosed()) complaints.push(...(await reportedErrors(page)));
    expect(complaints, 'errors reported by the app').toEqual([]);
  },
  openApp: async ({ page }, use) => {
    await use(async (query = '') => {
      if (query.includes('as=')) await allowPosition(page);
      await page.goto(`/?ionic:animated=false&${query}`);
    });
  },
});

export { expect };

/** The home tab asks for the position after a while, above whatever a test does there. */
export const allowPosition = (page: Page) =>
  page.addInitScript((answers) => {
    if (!document.cookie.includes('phone-permissions=')) document.cookie = `phone-permissions=${answers}; path=/`;
  }, encodeURIComponent('{"location":"authorized"}'));

/** As whoever has looked at another app does. */
export const comeBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

/** The visible ones among equal texts: pages beneath and in other tabs stay in the document, hidden. */
export const shown = (page: Page, text: string | RegExp) =>
  page.getByText(text, { exact: true }).filter({ visible: true });

// A refused request gives the browser's own line; the app deals with the refusal.
const isFault = (message: ConsoleMessage) =>
  message.type() === 'error' && !message.text().startsWith('Failed to load resource');

const reportedErrors = (page: Page): Promise<string[]> => page.evaluate(() => (window as AppWindow).appErrors ?? []);
