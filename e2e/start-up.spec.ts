/*
 * Covers what happens from the opening of the app to its first usable page, and whatever makes it
 * start again: a change of language or mode, a log-out, a lost network, a link or a notice. The
 * tests pass a query to openApp to choose the user and the page, and sandbox rules or blocked code
 * files disturb the start at a chosen point. Some count the requests in the sandbox's log to tell
 * how many starts took place. Storage lasts from one openApp to the next within a test, so a later
 * call without a user goes on with the one before.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { basename } from 'node:path';
import type { Page, Route } from '@playwright/test';
import { comeBack, expect, shown, test } from './support/test';

/**
 * Ionic keeps earlier pages in the document beneath the current one, so the last match is taken as
 * the one on top.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const kitchenWizard = (page: Page) => page.locator('page-modify-kitchen-profile');
/**
 * Allows for a badge after the name: "Orders" fits "Orders 2" and "More" fits "More !", but "Home"
 * does not fit "Home Chefs".
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`^${name}( [\\d!]+)?$`) });

/** Opens the customer's tabs and waits until the app listens to the phone, which it does last. */
async function openTabs(page: Page, openApp: (query: string) => Promise<void>, more = '') {
  // The wait begins before the app opens, since the answer may arrive before openApp is done.
  const registered = page.waitForResponse('**/api/public/customer/devices/**');
  await openApp(`as=customer${more}`);
  await registered;
}

/** Finds the files of the app's code that hold these words. */
function codeWith(words: RegExp): (url: URL) => boolean {
  // The files are searched on disk, because a piece of code is known here by the words in it and
  // not by the name that the build gave it.
  const folder = 'dist/app/browser';
  const isCode = (name: string) => name.endsWith('.js') && words.test(readFileSync(`${folder}/${name}`, 'utf8'));
  const names = readdirSync(folder).filter(isCode);
  // Without this, words that no longer occur in the build would block nothing, and the tests would
  // no longer try the loss at all.
  expect(names).not.toEqual([]);
  return ({ pathname }) => names.includes(basename(pathname));
}

/** Lets no file of the app's code that holds these words arrive, until the answer is called. */
async function loseCode(page: Page, words: RegExp): Promise<() => Promise<void>> {
  // Kept in a constant because unroute finds the route by the very same function; a second call of
  // codeWith would make another one and leave the block in place.
  const isLost = codeWith(words);
  await page.route(isLost, (route) => route.abort());
  return () => page.unroute(isLost);
}

test('a new device gets a silent guest and the entry page, later starts go to the tabs', async ({ page, openApp }) => {
  await openApp();
  await press(page, 'Continue as Customer');
  await expect(tab(page, 'Home')).toHaveAttribute('aria-selected', 'true');
  for (const name of ['Orders', 'Home Chefs', 'More']) await expect(tab(page, name)).toBeVisible();

  // The second start finds the stored guest and has to skip the entry page.
  await page.reload();
  await expect(tab(page, 'Home')).toBeVisible();
  await expect(shown(page, 'Continue as Customer')).toHaveCount(0);
});

test('a refused log-in offers to try again', async ({ page, openApp, sandbox }) => {
  // The rule refuses one log-in, so the attempt after "Try Again" gets through.
  await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 400, body: { error: 'invalid_grant' } });
  await openApp();
  await press(page, 'Try Again');
  await expect(shown(page, 'Continue as Customer')).toBeVisible();
});

test('an account whose password was changed elsewhere makes room for a guest', async ({ page, openApp, sandbox }) => {
  await openTabs(page, openApp);
  // The third refusal is that of the guest.
  const refusal = { path: '/oauth/token', times: 3, http: 400, body: { error: 'invalid_grant' } };
  // Posted only after the first start, which needs a working log-in. The refusals then meet the
  // new start, the first "Try Again" and the guest's log-in; the second "Try Again" makes the
  // fourth attempt, which succeeds.
  await sandbox.control('POST', '/rules', refusal);
  await openApp();
  await press(page, 'Try Again');
  await expect(shown(page, /password was changed on another device/)).toBeVisible();
  await press(page, 'Ok');
  await press(page, 'Try Again');
  await expect(shown(page, 'Continue as Customer')).toBeVisible();
  // The stored user must now be the guest, or the next start would fail with the old password
  // again.
  expect(await page.evaluate(() => localStorage.getItem('USER'))).not.toContain('customer@example.com');
});

test('further taps on "Try Again" do nothing until the new attempt has ended', async ({ page, openApp, sandbox }) => {
  await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 400, body: { error: 'invalid_grant' } });
  await openApp();
  // Keeps the new attempt open for half a second, so that the further clicks fall into it.
  await sandbox.control('POST', '/rules', { path: '/oauth/token', delay: 500 });
  // The clicks are made inside the page in one go. Playwright's own clicks would each wait for the
  // button to be ready and could come too late to overlap.
  await page.getByRole('button', { name: 'Try Again' }).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
    button.click();
  });
  await expect(shown(page, 'Continue as Customer')).toBeVisible();
  // One request is the refused first start, the other the new attempt; more would mean that a
  // further click got through.
  expect(await sandbox.control('GET', '/requests?path=/oauth/token')).toHaveLength(2);
});

test('who leaves while the first page comes in finds the dishes of the day of the return', async ({
  page,
  openApp,
  sandbox,
}) => {
  // The clock has to be installed before the app opens, so that the app reads its dates from it
  // and the test can move the day.
  await page.clock.install();
  // Imitates a phone that puts the app in the background just as its tabs appear. The document
  // says that it is hidden, and frames asked for meanwhile are queued, not drawn, until the
  // return.
  await page.addInitScript(() => {
    let isAway = false;
    const draw = window.requestAnimationFrame;
    const frames: FrameRequestCallback[] = []; // none is drawn in the background
    window.requestAnimationFrame = (frame) => (isAway ? frames.push(frame) : draw(frame));
    Object.defineProperty(document, 'hidden', { get: () => isAway });
    // Each such event flips the state: the first one, sent by the observer below, sends the app
    // away, and the next one brings it back.
    document.addEventListener('visibilitychange', () => {
      isAway = !isAway;
      // The timeout lets the other listeners of this event run before the queued frames are drawn;
      // splice empties the queue so that no frame is drawn twice.
      if (!isAway) setTimeout(() => frames.splice(0).forEach(draw));
    });
    new MutationObserver((_, observer) => {
      if (!document.querySelector('app-tabs-page')) return;
      // Disconnected first, since a second event from here would bring the app back at once.
      observer.disconnect();
      document.dispatchEvent(new Event('visibilitychange'));
    }).observe(document, { childList: true, subtree: true });
  });
  const loads = () => sandbox.control('GET', '/requests?path=/api/public/offers-feed/v4');
  await openApp('as=customer');
  await page.waitForFunction(() => document.hidden);
  await expect.poll(loads).toHaveLength(1);
  // 24 * 60 * 60,000 ms is one full day, so the return falls on another date and the dishes that
  // were loaded before are out of date.
  await page.clock.setSystemTime(Date.now() + 24 * 60 * 60_000);
  await comeBack(page);
  await expect.poll(loads).toHaveLength(2);
});

/**
 * Each entry names a piece of code by words in it; /^/ fits any file, so the first case loses them
 * all. Where "then" is missing, the start is expected to end on the entry page.
 */
const LOST_CODE = [
  { what: 'any code', words: /^/ },
  { what: 'the texts', words: /Authorization failed\./ },
  { what: 'the icons', words: /bicycle-outline/ },
  { what: 'the first page', words: /app-entry-point-page/ },
  { what: 'the page in the first tab', words: /page-offers-list/, query: 'as=host', then: 'Falafel Box' },
];
for (const { what, words, query, then = 'Continue as Customer' } of LOST_CODE) {
  test(`a start that did not get ${what} gets it on "Try Again"`, async ({ page, openApp }) => {
    const find = await loseCode(page, words);
    await openApp(query);
    const tryAgain = page.getByRole('button', { name: 'Try Again' });
    await tryAgain.waitFor();
    // The block has to be lifted before the tap, or the new attempt would fail like the first.
    await find();
    await tryAgain.click();
    await expect(shown(page, then)).toBeVisible();
  });
}

test('the place of a map whose code is lost stands still', async ({ page, openApp }) => {
  // These words pick the code that draws the map. Without it the place for the map stays empty,
  // and an animation that ran on would promise something that does not come.
  await loseCode(page, /fillOpacity/);
  await openApp('as=customer&device=web');
  await shown(page, 'Falafel Box').click();
  const map = page.locator('page-offer-detail .map');
  await map.scrollIntoViewIfNeeded();
  await expect(map).toHaveCSS('animation-name', 'none');
});

test('a tab whose code was lost opens at the next tap', async ({ page, openApp }) => {
  for (const { as, name, words, opened } of [
    { as: 'customer', name: 'Home Chefs', words: /page-place-list/, opened: 'page-place-list' },
    { as: 'host', name: 'Billing', words: /page-kitchen-billing/, opened: 'page-kitchen-billing' },
  ]) {
    const find = await loseCode(page, words);
    await openApp(`as=${as}&device=web`);
    // Listening before the tap makes sure that the failed request is noticed; the message is
    // looked for after it.
    const lost = page.waitForEvent('requestfailed');
    await tab(page, name).click();
    await lost;
    await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
    // The tab itself was not reloaded, so this second tap shows whether the app can recover after
    // a failed load.
    await find();
    await tab(page, name).click(); // older browsers ask for it again only after a new start, which the app makes
    await expect(page.locator(opened)).toBeVisible();
    await expect(tab(page, name)).toHaveAttribute('aria-selected', 'true');
    await page.reload();
    // The tab is opened across a new start only for the tap that asked for it; an ordinary reload
    // must begin at the first tab.
    await expect(tab(page, name)).toHaveAttribute('aria-selected', 'false');
  }
});

test('"Become Home Chef" leads a host who logs in on to host mode', async ({ page, openApp }) => {
  await openApp('device=web&open=EatCookDecisionPage');
  // Looked up within this page, because the entry page beneath may have a button of the same name.
  await page.locator('app-eat-cook-decision-page').getByRole('button', { name: 'Become Home Chef' }).click();
  await press(page, 'Login');
  await page.getByRole('textbox', { name: 'Email' }).fill('host@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill('home-cooked');
  await press(page, 'Log In');
  await expect(tab(page, 'Billing')).toBeVisible();
});

test('a start that was overtaken by a newer one does nothing more', async ({ page, openApp, sandbox }) => {
  const logIn = { path: '/oauth/token', query: { user_type: 'customer_email' } };
  // A request for the location is used as the sign of a start, so the length of this list is the
  // number of starts.
  const starts = () => sandbox.control<unknown[]>('GET', '/requests?path=/api/geolocation');
  await openApp('as=customer&device=web&open=TryRestartsPage');
  await expect(shown(page, 'Host mode')).toBeVisible();
  // Holds the log-in of the start that "Host mode" is about to make, which leaves it hanging while
  // a newer one goes past.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { ...logIn, hold: true });
  await press(page, 'Host mode');
  await expect(shown(page, 'Switching to Host Mode')).toBeVisible();
  // Both events in direct succession let the app believe that the network went and came back,
  // which sets off the newer start.
  await page.evaluate(() => ['offline', 'online'].forEach((change) => dispatchEvent(new Event(change))));
  await expect(page.getByRole('dialog', { name: 'Cash on Pick Up / Delivery' })).toBeVisible();
  // One request is from the opening and one from the newer start; the held start has not come that
  // far.
  await expect.poll(async () => (await starts()).length).toBe(2);

  const late = page.waitForResponse('**/oauth/token**');
  // The old start now gets its answer after all. It must neither go on nor close what the newer
  // one has opened, which the unchanged count of 2 and the working dialog show.
  await sandbox.control('POST', `/rules/${id}/release`);
  await late;
  await press(page, 'Enable Now');
  await expect(kitchenWizard(page)).toBeVisible();
  expect(await starts()).toHaveLength(2);
});

test('two quick taps on a restart make one', async ({ page, openApp, sandbox }) => {
  await openApp('as=customer&device=web&open=TryRestartsPage');
  await page.getByRole('button', { name: 'Arabic' }).dblclick();
  await expect(tab(page, 'الرئيسية')).toBeVisible();
  await shown(page, 'Falafel Box').click();
  await expect(page.locator('page-offer-detail')).toBeVisible();
  // One start for the opening and one for the two taps together.
  expect(await sandbox.control('GET', '/requests?path=/api/geolocation')).toHaveLength(2);
});

test('the app works in a browser that lets nothing be stored', async ({ page, openApp }) => {
  // Runs before the app's own code, so that the very first access to the storage already fails.
  // Merely reading window.localStorage throws, as it does in browsers that block it, and so does
  // opening a database.
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    Object.defineProperty(window, 'localStorage', { get: refuse });
    IDBFactory.prototype.open = refuse;
  });
  await openApp('open=TryRestartsPage');
  await press(page, 'Arabic');
  // The app could not store the chosen language, yet it has to hold through the restart.
  await shown(page, 'المتابعة كزبون').click();
  await expect(tab(page, 'الرئيسية')).toBeVisible();
});

test('without the texts of its language the app speaks English', async ({ page, openApp }) => {
  await openApp('as=customer&device=web&open=TryRestartsPage');
  await loseCode(page, /(\\u06..){4}/);
  await press(page, 'Arabic');
  await expect(tab(page, 'Home')).toBeVisible();
});

test('a start in another language says nothing in English first', async ({ page, openApp }) => {
  // The value is JSON, hence the quotation marks within the string.
  await page.addInitScript(() => localStorage.setItem('appLanguage', '"es"'));
  // The promise hands over the request for the Spanish texts unanswered, so the app waits for them
  // until the test lets it continue.
  const texts = new Promise<Route>((take) => void page.route(codeWith(/Descubre de verdad/), take));
  await openApp();
  const dictionary = await texts;
  await expect(page.locator('app-initializing-page .spinner')).toBeVisible();
  // While the texts are missing there must be a spinner but no paragraph, as that could only be in
  // the wrong language.
  await expect(page.locator('app-initializing-page p')).toHaveCount(0);
  await dictionary.continue();
  await expect(shown(page, 'Continuar como cliente')).toBeVisible();
});

test('a change of language and a log-out start again, and the language stays', async ({ page, openApp }) => {
  await openApp('as=customer&open=TryRestartsPage');
  await press(page, 'Arabic');
  await expect(tab(page, 'الرئيسية')).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');

  // Opened without naming a user, so the app goes on with the stored one and the stored language,
  // and the log-out must clear only the former.
  await openApp('open=TryRestartsPage');
  await press(page, 'Log out');
  await expect(shown(page, 'المتابعة كزبون')).toBeVisible();
});

test('a log-out and a sign-in in one tab of the browser hold in the others', async ({ page, openApp, sandbox }) => {
  await openApp('as=customer&device=web');
  await expect(shown(page, 'Falafel Box')).toBeVisible();
  // A page of the same context shares the local storage with the first one, like a second tab of
  // the browser.
  const other = await page.context().newPage();
  await other.goto('/?device=web&open=TryRestartsPage');
  await press(other, 'Log out');
  for (const one of [other, page]) await expect(shown(one, 'Continue as Customer')).toBeVisible();
  // Both tabs end up without a user, but they have to share one new guest instead of creating one
  // each.
  expect(await sandbox.control('GET', '/requests?method=POST&path=/api/public/customers')).toHaveLength(1);

  await other.goto('/?device=web&as=host');
  // The first page is not touched: it has to follow the sign-in made in the other.
  for (const one of [other, page]) await expect(tab(one, 'Billing')).toBeVisible();
});

test('a host switches to customer mode and back', async ({ page, openApp }) => {
  await openApp('as=host&open=TryRestartsPage');
  await press(page, 'Customer mode');
  await expect(tab(page, 'Home Chefs')).toBeVisible();

  await openApp('open=TryRestartsPage');
  await press(page, 'Host mode');
  await expect(shown(page, "Omar's Home Kitchen")).toBeVisible();
  // The badge shows that the orders of the host were loaded, and not just the tabs.
  await expect(tab(page, 'Orders')).toContainText('2');
});

test('the tabs count the cart and mark what is unread, from the first moment', async ({ page, openApp, sandbox }) => {
  await openApp('as=customer&device=web&open=TryRestartsPage');
  // The opened page lies over the tabs and hides them from the search by role, so hidden ones are
  // included.
  await expect(page.getByRole('tab', { name: /^More/, includeHidden: true })).toContainText('!');
  // The app data do not arrive after this, so the mark on the tab must come from what the app
  // already knows.
  await sandbox.control('POST', '/rules', { path: '/api/public/customers/app-data', hold: true });
  await press(page, 'English');
  await expect(tab(page, 'More')).toContainText('!');
  // The badge adds up the quantities, not the lines: 2 and 3 of the same dish make 5.
  const variations = [{ qty: 2 }, { qty: 3 }];
  const cart = JSON.stringify({ 101: { status: '', offers: [{ id: 201, variations }] } });
  await page.evaluate((stored) => localStorage.setItem('CART_ITEMS', stored), cart);
  await openApp();
  await expect(tab(page, 'Orders')).toContainText('5');
});

test('a push shows a banner that leads to its page', async ({ page, openApp, sandbox }) => {
  await openTabs(page, openApp);
  const push = {
    customerId: 1001,
    side: 'customer',
    message: 'Your order was accepted',
    payload: 'type=order,orderId=3003',
  };
  // Sent only after openTabs has seen the device registered; a push before that might have no
  // phone to go to.
  await sandbox.control('POST', '/push', push);
  await shown(page, 'Your order was accepted').click();
  await expect(page.getByRole('heading', { name: 'Orders' })).toBeVisible();
});

test('a notice that came while the app was closed waits for its next start', async ({ page, openApp, sandbox }) => {
  await openTabs(page, openApp);
  // The notice can be meant for this phone later only if the server already knows the device and
  // its customer.
  await expect.poll(() => sandbox.control('GET', '/state/devices')).toMatchObject([{ customerId: 1001 }]);
  await page.goto('about:blank');
  const streams = () => sandbox.control('GET', '/requests?path=/live');
  // The entry for the live connection gets its duration when it ends. Until then the app could
  // still receive the notice directly, and the test would not show what waits for the next start.
  await expect.poll(streams).toMatchObject([{ ms: expect.any(Number) }]);

  const payload = 'type=order,orderId=3003';
  await sandbox.control('POST', '/push', { customerId: 1001, message: 'Your order was accepted', payload });
  await openTabs(page, openApp);
  await shown(page, 'Your order was accepted').click();
  await expect(page.getByRole('heading', { name: 'Orders' })).toBeVisible();
});

test('notices and a lost network open their pages above a modal, which stays', async ({ page, openApp, sandbox }) => {
  const modals = page.locator('ion-modal');
  await openTabs(page, openApp, '&open=TryPage');
  await press(page, 'Open modal');
  await expect(modals).toHaveCount(1);
  const push = {
    customerId: 1001,
    side: 'customer',
    message: 'Accepted. '.repeat(100),
    payload: 'type=order,orderId=3003',
  };
  await sandbox.control('POST', '/push', push);
  const notice = page.locator('top-notification .body');
  await expect(notice).toBeVisible();
  expect((await notice.boundingBox())!.height).toBeLessThan(120);
  await notice.click();
  // The page of the notice is a second modal above the first, so going back closes that one alone.
  await expect(page.locator('ion-modal.show-modal')).toHaveCount(2);
  await page.goBack();
  await expect(modals).toHaveCount(1);

  // Only the events are sent, while the network itself stays up; the offline page must come and go
  // without touching the modal beneath.
  await page.evaluate(() => dispatchEvent(new Event('offline')));
  const offline = page.locator('ion-modal').getByText('No Internet Connection');
  await expect(offline).toBeVisible();
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(offline).toHaveCount(0);
  await press(page, 'Close with the count');
  // The answer comes from the first modal, which has therefore outlasted both pages that lay over
  // it.
  await expect(shown(page, 'Answer: 1')).toBeVisible();
});

test('a short link opens its kitchen, however long the server looks it up', async ({ page, openApp, sandbox }) => {
  const address = `${sandbox.url}/l/00000000-0000-4000-8000-000000000102`;
  const { id } = await sandbox.control<{ id: string }>('POST', '/links', { address });
  // With 2.5 seconds for the look-up, the app may have finished its start before it knows where
  // the link leads, and it must still go there.
  await sandbox.control('POST', '/rules', { path: '/api/common/*', delay: 2500 });
  await openApp(`as=customer&link=${id}`);
  await expect(shown(page, /Amina's Home Kitchen/).first()).toBeVisible();
});

test('a host hears of an order from the first start on', async ({ page, openApp, sandbox }) => {
  await openApp('as=host');
  // getTimezoneOffset counts the other way round, so two hours ahead of UTC give -120 there and
  // 120 here.
  const utcOffset = await page.evaluate(() => -new Date().getTimezoneOffset());
  const device = { side: 'host', deviceToken: expect.stringMatching(/./), utcOffset };
  const devices = () => sandbox.control('GET', '/state/devices');
  // Polled, because the device is registered in the background after the app has opened; other
  // devices in the list do not matter.
  await expect.poll(devices).toContainEqual(expect.objectContaining(device));
  const push = { customerId: 1002, side: 'host', message: 'A new order', payload: 'type=pickup,orderId=3003' };
  await sandbox.control('POST', '/push', push);
  await shown(page, 'A new order').click();
  await expect(shown(page, /3003/)).toBeVisible();
});

test('after a log-out the phone gets no more notices, also without a next guest', async ({
  page,
  openApp,
  sandbox,
}) => {
  type Device = { customerId: number; deviceToken: string };
  // The tokens that the server holds for this customer, one for each device record, in the order
  // of the list.
  const tokens = async () => {
    const devices = await sandbox.control<Device[]>('GET', '/state/devices');
    return devices.filter(({ customerId }) => customerId === 1002).map(({ deviceToken }) => deviceToken);
  };
  await openApp('as=host&open=TryRestartsPage');
  await expect.poll(tokens).toEqual([expect.stringMatching(/./), expect.stringMatching(/./)]);
  // Holds the registration of the next guest, so the tokens have to be taken back by the log-out
  // itself and not by the guest who would take over the phone.
  await sandbox.control('POST', '/rules', { method: 'POST', path: '/api/public/customers', hold: true });
  await press(page, 'Log out');
  await expect.poll(tokens).toEqual(['', '']);
});

test('a shared kitchen opens from its link', async ({ page, openApp, sandbox }) => {
  const businessKey = '00000000-0000-4000-8000-000000000102';
  // This link names the kitchen by its key and a campaign, unlike the short link above, which
  // carries a full address.
  const { id } = await sandbox.control<{ id: string }>('POST', '/links', { campaign: 'share_business', businessKey });
  await openApp(`as=customer&link=${id}`);
  await expect(shown(page, /Amina's Home Kitchen/).first()).toBeVisible();
});

test('without a network the offline page covers the app until it is back', async ({ page, openApp, context }) => {
  await openTabs(page, openApp);
  await page.waitForLoadState('networkidle'); // Ionic fetches some of its own code when the phone has time
  // Here the browser really loses its network, where the test with the modal only sends the
  // events.
  await context.setOffline(true);
  await expect(shown(page, 'No Internet Connection')).toBeVisible();
  await context.setOffline(false);
  await expect(shown(page, 'No Internet Connection')).toHaveCount(0);
  await expect(tab(page, 'Home')).toBeVisible();
});

test('a blocked account ends on its page, whatever link opened the app', async ({ page, openApp, sandbox }) => {
  // Blocked before the app opens, so the start itself has to notice it; the link is there to tempt
  // the app away from that page.
  await sandbox.control('POST', '/customers/1001/active', { active: false });
  const businessKey = '00000000-0000-4000-8000-000000000102';
  const { id } = await sandbox.control<{ id: string }>('POST', '/links', { campaign: 'share_business', businessKey });
  await openTabs(page, openApp, `&link=${id}`);
  await expect(shown(page, 'You have been Blocked')).toBeVisible();
});

test('a host at the first run goes straight to the kitchen', async ({ page, openApp }) => {
  await openApp('as=host');
  await expect(tab(page, 'Orders')).toBeVisible();
  // Without this key the next opening offers the choice of the first run again, while the host
  // stays logged in.
  await page.evaluate(() => localStorage.removeItem('categoriesShowed'));
  await openApp();
  await press(page, 'Become Home Chef');
  await expect(shown(page, "Omar's Home Kitchen")).toBeVisible();
});

test('a host who goes on as a customer at the first run stays one', async ({ page, openApp }) => {
  await openApp('as=host');
  await expect(tab(page, 'Orders')).toBeVisible();
  await page.evaluate(() => localStorage.removeItem('categoriesShowed'));
  await openApp();
  await press(page, 'Continue as Customer');
  await expect(tab(page, 'Home Chefs')).toBeVisible();
  // The reload shows that the choice was kept and does not fall back to host mode.
  await page.reload();
  await expect(tab(page, 'Home Chefs')).toBeVisible();
});

test('in host mode without a kitchen, cash on delivery leads to a first one', async ({ page, openApp }) => {
  await openApp('as=customer&open=TryRestartsPage');
  // This customer has no kitchen yet, so the switch brings up the question about cash first, and
  // accepting it opens the form for a kitchen.
  await press(page, 'Host mode');
  await press(page, 'Enable Now');
  await expect(kitchenWizard(page)).toBeVisible();
});

test('a host who opens a shared dish is asked to switch, and then sees it', async ({ page, openApp, sandbox }) => {
  const offerKey = '00000000-0000-4000-8000-000000000204';
  const { id } = await sandbox.control<{ id: string }>('POST', '/links', { campaign: 'share_offer', offerKey });
  await openApp(`as=host&link=${id}`);
  // Agrees to the switch to customer mode; the link must survive the restart that comes with it.
  await press(page, 'Continue');
  // The feed beneath may list the dish, too.
  await expect(page.getByRole('heading', { name: 'Lamb Karahi', level: 1 })).toBeVisible();
  await page.goBack();
  // Beneath the dish lie the tabs of a customer, so the switch was complete and not just a page
  // shown in host mode.
  await expect(tab(page, 'Home Chefs')).toBeVisible();
});

test('a link to host mode opens the app there', async ({ page, openApp, sandbox }) => {
  await openApp('as=customer');
  await expect(tab(page, 'Home')).toBeVisible();
  const { id } = await sandbox.control<{ id: string }>('POST', '/links', { campaign: 'host_mode' });
  // No user is named here: the stored customer goes on, and the link alone has to change the mode.
  await openApp(`link=${id}`);
  await expect(page.getByRole('dialog', { name: 'Cash on Pick Up / Delivery' })).toBeVisible();
});
