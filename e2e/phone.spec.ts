/*
 * Runs the app in a browser that passes for an Android phone, and checks what it asks of the
 * native plugins and how it takes their events. A fake native side is installed before the app
 * loads; it records calls, answers from a table and keeps stored values in sessionStorage. The
 * tests then read the recorded calls or dispatch events as a plugin would. Data in sessionStorage
 * outlives a reload, whereas the list of calls starts anew with each page.
 */
import { type Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

type Answers = Record<string, object>;

/** What an Android answers. It also keeps what it is given, and answers anything else with nothing. */
const ANSWERS: Answers = {
  'App.getInfo': { version: '1.0.0', build: '1' },
  'Device.getId': { identifier: 'phone-1' },
  'Device.getLanguageTag': { value: 'en-US' },
  'Geolocation.checkPermissions': { location: 'granted', coarseLocation: 'granted' },
  'Geolocation.getCurrentPosition': { coords: { latitude: 45.5231, longitude: -122.6765 } },
  'Network.getStatus': { connected: false, connectionType: 'wifi' }, // not checked yet
  'PushNotifications.checkPermissions': { receive: 'granted' },
};

test('an Android keeps the password in its keystore, and its back key leaves the app from the first page', async ({
  page,
  openApp,
}) => {
  // Must come before openApp, because the script runs ahead of the page's own code on each load.
  // The function is sent to the browser as text, so it gets ANSWERS as an argument and can't reach
  // this module.
  await page.addInitScript(pretendToBeAndroid, ANSWERS);
  await openApp('as=customer');
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  const calls = await callsOf(page);
  // Exactly one recorded call may contain the password, and it has to be the one to the secure
  // storage. A copy written to Preferences would add a second entry and fail here.
  expect(calls.filter((call) => call.includes('home-cooked'))).toEqual([
    expect.stringMatching(/^SecureStoragePlugin.set /),
  ]);
  expect(calls.some((call) => call.startsWith('Preferences.set {"key":"USER"'))).toBe(true);

  await shown(page, 'Falafel Box').click();
  await expect(shown(page, 'Additional Info')).toBeVisible();
  await pressBack(page);
  await expect(shown(page, 'Additional Info')).toHaveCount(0);
  // The first press may only close the detail page. Minimizing is allowed from the first page,
  // which the second press tests.
  expect(await callsOf(page)).not.toContain('App.minimizeApp {}');
  await pressBack(page);
  await expect.poll(() => callsOf(page)).toContain('App.minimizeApp {}');
});

test('an Android is online on a Wi-Fi that it has not checked yet', async ({ page, openApp }) => {
  await page.addInitScript(pretendToBeAndroid, ANSWERS);
  await openApp('as=customer');
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  await tell(page, 'Network.networkStatusChange', { connected: false, connectionType: 'none' });
  await expect(shown(page, 'No Internet Connection')).toBeVisible();
  // Both events say connected: false, so the connection type decides: 'none' is offline, 'wifi'
  // counts as online.
  await tell(page, 'Network.networkStatusChange', { connected: false, connectionType: 'wifi' });
  await expect(shown(page, 'No Internet Connection')).toHaveCount(0);
});

test('each link opens its kitchen once: that of a campaign and a plain one', async ({ page, openApp, sandbox }) => {
  const campaign = 'https://kitchnest.example/abc';
  // Three digits complete the last group of a key to twelve characters, so key(102) ends in
  // 000000000102.
  const key = (end: number) => `00000000-0000-4000-8000-000000000${end}`;
  const referringParams = {
    '+clicked_branch_link': true,
    '+click_timestamp': 1,
    '~referring_link': campaign,
    '~campaign': 'share_business',
    businessKey: key(102),
  };
  const answers = {
    'App.getLaunchUrl': { url: campaign },
    'BranchDeepLinks.getLatestReferringParams': { referringParams },
  };
  await page.addInitScript(pretendToBeAndroid, { ...ANSWERS, ...answers });
  await openApp('as=customer');
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  // Lists the last path segment of each request for a kitchen, in order. A kitchen that was opened
  // twice would appear twice.
  const opened = async () => {
    const requests = await sandbox.control<{ path: string }[]>('GET', '/requests?path=/api/public/business/*');
    return requests.map(({ path }) => path.split('/').at(-1));
  };
  await tell(page, 'BranchDeepLinks.init', {});
  // The campaign link arrives both as launch URL and through the referring parameters, yet it must
  // lead to a single request.
  await expect.poll(opened).toEqual([key(102)]);

  await tell(page, 'BranchDeepLinks.init', {}); // as on each return to the app
  await tell(page, 'App.appUrlOpen', { url: `https://www.example.com/share/business/${key(101)}` });
  // The repeated init reports the same click as before and adds nothing; the plain link adds 101.
  // The exact list also fixes the order.
  await expect.poll(opened).toEqual([key(102), key(101)]);
});

test('a keystore that fails costs no account', async ({ page, openApp }) => {
  await page.addInitScript(pretendToBeAndroid, ANSWERS);
  await openApp('as=customer');
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  // The fake secure storage reads this flag and refuses to hand out values while it is set. It
  // lasts through the next openApp, so the app starts with a failing keystore.
  await page.evaluate(() => sessionStorage.setItem('locked', 'yes'));
  await openApp();
  const tryAgain = page.getByRole('button', { name: 'Try Again' });
  await tryAgain.waitFor();

  await page.evaluate(() => sessionStorage.removeItem('locked'));
  await tryAgain.click();
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  // Calls are counted from the latest load, so the address found here shows that the customer's
  // account was in use after the failure and not a new guest.
  expect((await callsOf(page)).join()).toContain('customer@example.com');
});

test('a log-out leaves the next person neither a Facebook session nor a verified number', async ({ page, openApp }) => {
  // The log-out asks for confirmation through the native dialog, and this entry answers yes.
  await page.addInitScript(pretendToBeAndroid, { ...ANSWERS, 'Dialog.confirm': { value: true } });
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  const signOuts = ['FacebookLogin.logout {}', 'FirebaseAuthentication.signOut {}'];
  // Other calls may come in between and the order is free; only these two must be among them.
  await expect.poll(() => callsOf(page)).toEqual(expect.arrayContaining(signOuts));
});

const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

/** The native side of a plugin reports something. */
const tell = (page: Page, event: string, data: object) =>
  page.evaluate(([name, detail]) => dispatchEvent(new CustomEvent(name, { detail })), [event, data] as const);

const callsOf = (page: Page) => page.evaluate(() => (window as { nativeCalls?: string[] }).nativeCalls ?? []);

/** Puts the native side of the plugins into a browser, as the phone's web view has it. */
function pretendToBeAndroid(answers: Answers): void {
  const calls: string[] = [];
  const answer = async (plugin: string, method: string, { key, value }: { key?: string; value?: string } = {}) => {
    // JSON.stringify leaves out undefined fields, so a call with neither key nor value is recorded
    // as 'App.minimizeApp {}'. The tests compare against this form.
    calls.push(`${plugin}.${method} ${JSON.stringify({ key, value })}`);
    // It outlives the page, as a phone's own storage does.
    const stored = JSON.parse(sessionStorage.getItem(plugin) ?? '{}');
    // Merges the new value into what the plugin already holds. Each plugin has its own entry in
    // sessionStorage, so equal keys of two plugins don't collide.
    if (method === 'set') sessionStorage.setItem(plugin, JSON.stringify({ ...stored, [key!]: value }));
    if (method === 'keys') return { value: Object.keys(stored) };
    // A method without an entry in the table gives undefined, and so does 'set' once it has stored
    // its value.
    if (method !== 'get') return answers[`${plugin}.${method}`];
    const isSecret = plugin === 'SecureStoragePlugin';
    const isFound = key! in stored && !(isSecret && sessionStorage.getItem('locked'));
    // The secure storage throws for a missing key where Preferences answers null. A locked one
    // throws the same error although 'keys' still lists the entry, so the error alone doesn't
    // prove that nothing is stored.
    if (isSecret && !isFound) throw new Error('Item with given key does not exist');
    return { value: isFound ? stored[key!] : null };
  };
  const listen = (
    plugin: string,
    method: string,
    { eventName }: { eventName?: string },
    callback: (data: unknown) => void,
  ) => {
    // Listening is tied to a window event and gives no answer of its own. Other methods called
    // this way are recorded without their options.
    if (method === 'addListener')
      addEventListener(`${plugin}.${eventName}`, (event) => callback((event as CustomEvent).detail));
    return answer(plugin, method);
  };
  // Each plugin has every method. Listeners are called back, all others answer once.
  const find = (isWanted: (method: { name: string }) => boolean) => ({
    rtype: isWanted({ name: 'addListener' }) ? 'callback' : 'promise',
  });
  // Stands in for the list of plugin headers: any search finds a plugin, and any search for a
  // method finds one. Trying the caller's condition on 'addListener' tells which kind of call is
  // wanted.
  const PluginHeaders = { find: () => ({ methods: { find } }) };
  const Capacitor = { PluginHeaders, nativePromise: answer, nativeCallback: listen };
  // Capacitor takes the platform for Android when window.androidBridge exists, so an empty object
  // is enough. The calls array is shared with the page, where callsOf reads it.
  Object.assign(window, { androidBridge: {}, nativeCalls: calls, Capacitor });
}
