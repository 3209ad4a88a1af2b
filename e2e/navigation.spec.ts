/*
 * Tests how pages, modals and tabs open and close, how the browser's history and the back key act
 * on them, and what happens when code arrives late or not at all. Most tests use small trial pages
 * whose titles and counters show which page is on top and which record it holds. After a step that
 * opens or closes a page, onPage usually waits before the next press, because press takes the last
 * matching button and could still meet the old page. Two helpers at the end hold back code and
 * record lifecycle events; both must be set up before the step they are meant for.
 */
import { type Locator, type Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

/** The last one is that of the page on top; the page beneath may still be leaving. */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();

/** Waits until this page stands alone on top. */
const onPage = (page: Page, title: string) =>
  expect(page.locator('ion-title').filter({ visible: true }).last()).toHaveText(title);

test('a page changes the record it was given, not a copy', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Count');
  await press(page, 'Back');
  await onPage(page, 'First');
  // The count starts at 1 and was raised on the pushed page. That the first page shows 2 means
  // both hold the same object.
  await expect(shown(page, 'Count: 2')).toBeVisible();
});

test('a modal hands back the value it is closed with, also from beneath another page', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  await press(page, 'Count');
  await press(page, 'Close with the count');
  await expect(shown(page, 'Answer: 2')).toBeVisible();

  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  await press(page, 'Push');
  await onPage(page, 'Next');
  // This closes the pushed page alone. The modal remains, and going back from it afterwards gives
  // no value.
  await press(page, 'Close with the count');
  await onPage(page, 'Modal');
  await page.goBack();
  await expect(shown(page, 'Answer: none')).toBeVisible();
});

test('a double tap opens a page once', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  const doublePress = (name: string) => page.getByRole('button', { name, exact: true }).last().dblclick();
  await doublePress('Open modal');
  await onPage(page, 'Modal');
  await doublePress('Push');
  await onPage(page, 'Next');
  // The first page, the modal's and the one pushed in it make three; a tap counted twice would
  // give more.
  await expect(page.locator('app-try-page')).toHaveCount(3);
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('the page beneath can be removed', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Remove the page beneath');
  await expect(page.locator('app-try-page')).toHaveCount(1);
  await expect(shown(page, 'Next')).toBeVisible();
  // The first page is gone from the stack, so going back from 'Next' leaves no trial page at all.
  await page.goBack();
  await expect(page.locator('app-try-page')).toHaveCount(0);
});

test('each tab keeps its stack', async ({ page, openApp }) => {
  const tab = (name: string) => page.getByRole('tab', { name });
  await openApp('open=TryTabsPage');
  await press(page, 'Count');
  await tab('Two').click();
  // The second tab has a record of its own, still at 1, while the first keeps its 2.
  await expect(shown(page, 'Count: 1')).toBeVisible();
  await tab('One').click();
  await expect(shown(page, 'Count: 2')).toBeVisible();

  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Back');
  // The first tab was entered at the start, on return from the second tab and on return from
  // 'Next': three visits.
  await expect(shown(page, 'Visits: 3')).toBeVisible();
});

test('a pushed page covers list and tab bar from its first frame, and the bar never blinks', async ({ page }) => {
  await page.goto('/?open=TryTabsPage');
  // A trial click waits until the button is visible and at rest but does not press it. Without
  // this, the bar's place could be measured while things still move.
  await page.getByRole('button', { name: 'Push', exact: true }).click({ trial: true }); // once the page stands still
  // The set stays in the page, where it goes on filling with each frame, and the handle lets the
  // test read it at the end. A set also keeps a fault seen in many frames to one entry.
  const faults = await page.evaluateHandle(() => {
    const found = new Set<string>();
    const bar = document.querySelector('.tab-bar')!;
    const place = JSON.stringify(bar.getBoundingClientRect());
    const look = () => {
      if (JSON.stringify(bar.getBoundingClientRect()) !== place) found.add('the bar moved');
      // Matches a page that directly follows another in the same stack, which is the pushed one,
      // from the moment it is no longer marked invisible.
      const pushed = document.querySelector('.stacks .ion-page + .ion-page:not(.ion-page-invisible)');
      if (pushed) {
        const { backgroundColor, opacity } = getComputedStyle(pushed);
        // Anything less than full opacity on white would let the list beneath be seen during the
        // transition.
        if (opacity !== '1' || backgroundColor !== 'rgb(255, 255, 255)') found.add('the old page showed through');
        if (pushed.getBoundingClientRect().bottom < innerHeight) found.add('the bar showed below');
      }
      requestAnimationFrame(look);
    };
    look();
    return found;
  });

  await press(page, 'Push');
  await onPage(page, 'Next');
  // While a page covers the bar, neither focus nor taps may reach it; it is freed again after
  // going back.
  await expect(page.locator('nav.tab-bar')).toHaveAttribute('inert');
  await press(page, 'Back');
  await expect(page.locator('app-try-page')).toHaveCount(1);
  await expect(page.locator('nav.tab-bar')).not.toHaveAttribute('inert');
  expect(await faults.evaluate((found) => [...found])).toEqual([]);
});

test('pages are told in order when they come and go', async ({ page, openApp }) => {
  await openApp('open=TryTabsPage');
  await page.getByRole('tab', { name: 'Two' }).click();
  await expect(shown(page, 'Visits: 1')).toBeVisible();
  const hooks = await recordHooks(page);

  await page.getByRole('tab', { name: 'One' }).click();
  await expect(shown(page, 'Visits: 2')).toBeVisible();
  // The old page is told first that it will leave, but that it has left only after the new one has
  // entered.
  expect(await hooks()).toEqual(['try-page WillLeave', 'try-page WillEnter', 'try-page DidEnter', 'try-page DidLeave']);

  await press(page, 'Push over all');
  await expect(shown(page, 'Over all')).toBeVisible();
  // Each call of hooks empties its list, so the poll gathers the parts here. While there is
  // nothing yet, push returns 0, which equals no list, and the poll goes on.
  const seen: string[] = [];
  await expect
    .poll(async () => seen.push(...(await hooks())) && seen)
    .toEqual([
      'try-tabs-page WillLeave',
      'try-page WillLeave',
      'try-page WillEnter',
      'try-page DidEnter',
      'try-tabs-page DidLeave',
      'try-page DidLeave',
    ]);

  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  // Throws away what opening the modal has logged, so that only its closing is compared.
  await hooks();
  await page.goBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  const ofPages = (await hooks()).filter((hook) => hook.startsWith('try-page'));
  // Only the modal's page is told. The page beneath was never left, so it must not hear that it is
  // entered again.
  expect(ofPages).toEqual(['try-page WillLeave', 'try-page DidLeave']);
});

test('the browser goes back: first in the modal, then in the pages, at last to where it was before', async ({
  page,
  openApp,
}) => {
  // Gives the history an entry from outside the app, to which the last step back must lead.
  await page.goto('/site/terms.html?p=privacy');
  await openApp('open=TryPage');
  const entries = () => page.evaluate(() => history.length);
  const untouched = await entries();
  await press(page, 'Push');
  expect(await entries()).toBe(untouched + 1); // browsers skip what was there before the first tap
  await onPage(page, 'Next');
  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  // Four steps back follow: out of the modal, from 'Next' to 'First', out of 'First', and to the
  // page visited before the app.
  await page.goBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  await expect(shown(page, 'First')).toBeVisible();
  await page.goBack();
  await expect(page.locator('app-try-page')).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL(/terms/);
});

test('the back key is meant for what lies beneath a modal that is closing', async ({ page }) => {
  await page.goto('/?open=TryPage');
  await press(page, 'Push');
  await onPage(page, 'Next');
  await press(page, 'Open modal');
  await onPage(page, 'Modal');
  // Sends the event by which Cordova reports the back key, at the very moment the modal begins to
  // close. With once, it is sent a single time.
  await page.evaluate(() => {
    const goBack = () => document.dispatchEvent(new Event('backbutton'));
    document.addEventListener('ionModalWillDismiss', goBack, { once: true });
  });
  await press(page, 'Close with the count');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // Of the two pages under the modal one is left: the key was not lost on the closing modal, it
  // closed 'Next'.
  await expect(page.locator('app-try-page')).toHaveCount(1);
});

test('a page with steps goes back through them before it is left', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  for (const [button, title] of [
    ['Push', 'Next'],
    ['Open modal', 'Modal'],
  ]) {
    await press(page, button);
    await onPage(page, title);
    // Two taps lead from step 1 to step 3. Going back then shows 2 and 1, and only the third time
    // leaves the page.
    for (let step = 1; step < 3; step++) await press(page, 'Next step');
    for (const step of [2, 1]) {
      await page.goBack();
      await expect(shown(page, `Step: ${step}`).last()).toBeVisible();
    }
    await onPage(page, title);
    await page.goBack();
    await onPage(page, 'First');
  }
});

test('a page whose code did not arrive opens when it is tapped again', async ({ page, openApp }) => {
  // Looks into each code file for the page of a dish and cuts off the one that has it; all others
  // are passed on as fetched.
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const isDish = (await response.text()).includes('page-offer-detail');
    await (isDish ? route.abort() : route.fulfill({ response }));
  });
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith('.js'));
  await openApp('as=customer&device=web'); // which asks no questions that cover the dishes
  await failed; // the app fetches likely pages in advance
  await page.unrouteAll({ behavior: 'ignoreErrors' });

  // Some browsers ask for lost code again, for others the app starts anew in between.
  const opened = shown(page, 'Additional Info');
  await expect(async () => {
    // Taps only while the page is not open, so that a repeated attempt does not tap again on what
    // an earlier one opened.
    if (!(await opened.isVisible())) await shown(page, 'Falafel Box').click({ timeout: 5_000 });
    await expect(opened).toBeVisible({ timeout: 2_000 });
  }).toPass();
});

test('a tab whose page did not arrive gets it when it is tapped again', async ({ page, openApp }) => {
  const dialogs = page.getByRole('tab', { name: 'Dialogs' });
  // The route stays in place and reads this at each request, so code can be let through later
  // without removing the route.
  let isLost = true;
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const isWanted = !isLost || !(await response.text()).includes('app-try-dialogs-page');
    await (isWanted ? route.fulfill({ response }) : route.abort());
  });
  await openApp('open=TryTabsPage');
  const failed = page.waitForEvent('requestfailed');
  await dialogs.click();
  await failed;
  isLost = false;
  // Some browsers never ask again for lost code: then the first tap fetches the whole app anew.
  await expect(async () => {
    await dialogs.click();
    await expect(page.locator('app-try-dialogs-page')).toBeVisible({ timeout: 3_000 });
  }).toPass();
  await page.evaluate(() => Object.assign(window, { appErrors: [] })); // the loss is reported, rightly
});

test('a new start leaves no modal over its pages', async ({ page, openApp }) => {
  const categories = page.locator('ion-modal page-categories-selection');
  await openApp('as=customer&open=TryRestartsPage');
  await expect(shown(page, 'Log out')).toBeVisible();
  // The trial page covers these buttons, so a normal click would be refused. The event is sent to
  // the button itself, and includeHidden finds it although it is hidden from assistive technology.
  await page.getByRole('button', { name: 'Filter', includeHidden: true }).dispatchEvent('click');
  await expect(categories).toBeVisible();
  // As a link does that opens the host's side.
  await page.getByRole('button', { name: 'Host mode', includeHidden: true }).dispatchEvent('click');
  await expect(page.locator('app-kitchen-tabs-page')).toBeVisible();
  await expect(categories).toHaveCount(0);
});

test('a page that has gone closes nothing else', async ({ page, openApp }) => {
  await openApp('open=TryPage');
  for (const title of ['Next', 'Next']) {
    await press(page, 'Push');
    await onPage(page, title);
  }
  await expect(page.locator('app-try-page')).toHaveCount(3);
  const close = page.getByRole('button', { name: 'Close with the count' }).last();
  // Both clicks happen in one go inside the page, so the second reaches a page that is already
  // closing.
  await close.evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await expect(page.locator('app-try-page')).toHaveCount(2);
  // The page now on top must still work, and the count after it shows that no late second closing
  // has followed.
  await press(page, 'Count');
  await expect(page.locator('app-try-page')).toHaveCount(2);
});

test('the back key leaves the page that comes over the tabs, not one in them', async ({ page }) => {
  await page.goto('/?open=TryTabsPage');
  await press(page, 'Push');
  await expect(shown(page, 'Next')).toBeVisible();
  await expect(page.locator('app-try-tabs-page app-try-page')).toHaveCount(2);
  await page.evaluate(() => {
    // Sends the back key as soon as the third page is in the document, while it is still on its
    // way in. The observer stops first, so the key is sent once.
    const comes = new MutationObserver(() => {
      if (document.querySelectorAll('app-try-page').length < 3) return;
      comes.disconnect();
      document.dispatchEvent(new Event('backbutton'));
    });
    comes.observe(document.body, { childList: true, subtree: true });
  });
  await press(page, 'Push over all');
  // The page must first have come, then gone. The second count alone could hold before it had even
  // appeared.
  await expect(page.locator('app-try-page')).toHaveCount(3);
  await expect(page.locator('app-try-page')).toHaveCount(2);
  await expect(shown(page, 'Next')).toBeVisible();
});

test.describe('while the code of a page is on its way', () => {
  const dialogs = (page: Page) => page.locator('app-try-dialogs-page');

  test('a second tap does not open it twice', async ({ page, openApp }) => {
    await openApp('open=TryDialogsPage');
    let arrive = await holdCode(page, dialogs(page));
    // Both taps fall into the time in which the code is missing, so no open sheet can catch the
    // second.
    await page.getByRole('button', { name: 'Wheel', exact: true }).dblclick();
    arrive();
    await expect(page.locator('ion-modal')).toHaveCount(1);
    await press(page, 'Cancel');
    await expect(page.locator('ion-modal')).toHaveCount(0);

    arrive = await holdCode(page, dialogs(page));
    // Two different buttons are tapped twice while the code is held. Each must take effect once:
    // one modal, and one page beneath it.
    await page.getByRole('button', { name: 'Modal', exact: true }).dblclick();
    await page.getByRole('button', { name: 'Next page', exact: true }).dblclick();
    arrive();
    const modal = page.locator('ion-modal');
    await expect(modal).toHaveCount(1);
    // The page beneath has such a button too.
    await modal.getByRole('button', { name: 'Close with the count' }).click();
    await expect(modal).toHaveCount(0);
    await expect(page.locator('app-try-page')).toHaveCount(1);
  });

  test('the back key leaves it, not the page before', async ({ page, openApp }) => {
    await openApp('open=TryDialogsPage');
    const arrive = await holdCode(page, dialogs(page));
    const hooks = await recordHooks(page);
    await press(page, 'Next page');
    // The page has not come yet, but going back already concerns it. It leaves again once its code
    // is there, and the page before stays.
    await page.goBack();
    arrive();
    await expect.poll(hooks).toContain('try-page DidLeave');
    await expect(dialogs(page)).toBeVisible();
  });

  test('the back key leaves the page under a modal alone', async ({ page, openApp }) => {
    await openApp('open=TryDialogsPage');
    const arrive = await holdCode(page, dialogs(page));
    await press(page, 'Modal');
    await page.goBack();
    arrive();
    await press(page, 'Close with the count');
    // The modal still opens and gives its count of 1 to the page that asked for it, so that page
    // was not taken away.
    await expect(shown(page, 'Result: resolved 1')).toBeVisible();
  });

  test('its tab may be left, and the page knows that nobody sees it', async ({ page, openApp }) => {
    await openApp('as=customer');
    const arrive = await holdCode(page, page.getByRole('tab', { name: 'Orders' }));
    const hooks = await recordHooks(page);
    await page.getByRole('tab', { name: 'Orders' }).click();
    await page.getByRole('tab', { name: 'Home', exact: true }).click();
    arrive();
    const seen: string[] = [];
    await expect
      .poll(async () => {
        // What each poll reads is gone from the recorder, so it is kept in seen. Only events of
        // the orders tab count, by the name after the space.
        seen.push(...(await hooks()));
        return seen.filter((hook) => ORDERS.test(hook)).map((hook) => hook.split(' ')[1]);
      })
      .toEqual(HOOKS);
  });

  test('its tab may go for good, and the page does not come to be', async ({ page, openApp }) => {
    await openApp('as=customer&open=TryRestartsPage');
    const arrive = await holdCode(page, shown(page, 'Log out'));
    await page.getByRole('tab', { name: 'Orders', includeHidden: true }).dispatchEvent('click');
    await press(page, 'English');
    // The change of language takes the tabs away. Only then may the code arrive, when its tab no
    // longer exists.
    await expect(page.locator('app-tab-frame')).toHaveCount(0);
    const made = await page.evaluateHandle(() => {
      const names: string[] = [];
      // Bound to the document, because the original fails when called without it.
      const create = document.createElement.bind(document);
      document.createElement = (name: string, options?: ElementCreationOptions) => {
        names.push(name);
        return create(name, options);
      };
      return names;
    });
    arrive();
    // Waits until the app stands again, so that the check for a page never made does not come too
    // early.
    await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
    expect(await made.evaluate((names) => names)).not.toContainEqual(expect.stringMatching(ORDERS));
  });
});

/** The page of the customer's second tab, or what stands in for it. */
const ORDERS = /my-offers/;
/**
 * In this order a page that comes and then goes hears its events. recordHooks puts 'ionView'
 * before each name to listen for it.
 */
const HOOKS = ['WillEnter', 'DidEnter', 'WillLeave', 'DidLeave'];

/** Once this stands, code that the app fetches arrives only when the returned function is called. */
async function holdCode(page: Page, standing: Locator): Promise<() => void> {
  // Code that the standing page itself needs must have arrived first, or it would be held as well
  // and the page would never come.
  await expect(standing).toBeVisible();
  // The promise sets this at once, which the type checker cannot see; hence the exclamation mark.
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/*.js', async (route) => {
    // After the release this wait is over at once, so later requests pass without delay.
    await released;
    await route.continue();
  });
  return release;
}

/** Returns a function that gives the hooks called since it was last asked. */
async function recordHooks(page: Page): Promise<() => Promise<string[]>> {
  const calls = await page.evaluateHandle((names) => {
    const seen: string[] = [];
    for (const hook of names) {
      const record = (event: Event) => seen.push(`${(event.target as Element).localName.replace('app-', '')} ${hook}`);
      // Listening in the capture phase lets the document see events of every page in it, even
      // those that do not bubble.
      document.addEventListener(`ionView${hook}`, record, { capture: true });
    }
    return seen;
  }, HOOKS);
  // Taking and emptying happen in one step inside the page, so no event is lost or told twice.
  return () => calls.evaluate((seen) => seen.splice(0));
}
