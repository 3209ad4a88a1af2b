/*
 * Presses the buttons of a page for trying out dialogs and checks what comes of each: an answer, a
 * closed dialog or something still standing. A test opens a dialog with `press`, answers it the
 * same way, and `result` waits for the page to print how the call ended, as in `Result: resolved
 * 1`. Messages, questions and notes run once per device profile, and the group 'the app' opens the
 * page without naming a device. The last test stays outside that group because it has to replace a
 * browser function before the page loads.
 */
import { type Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

/**
 * Without `exact`, 'Toast' would also find 'Host toast', and 'Modal' would find 'Modal from afar'.
 * `last()` settles for the match furthest down the document when a name occurs more than once,
 * where a plain click would fail on two matches.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
/** A dialog answers before it has gone. */
const result = async (page: Page, text: string) => {
  await expect(shown(page, `Result: ${text}`)).toBeVisible();
  // The next `press` could otherwise hit a button of the alert that is still closing. Other kinds
  // of dialog are not waited for here.
  await expect(page.locator('ion-alert')).toHaveCount(0);
};

/**
 * The same two answers reach the caller differently: 'android' settles without a value, 'web'
 * hands over a text both when it resolves and when it rejects.
 */
const PROFILES = [
  { device: 'android', accepted: 'resolved', refused: 'rejected' },
  { device: 'web', accepted: 'resolved "okay clicked"', refused: 'rejected "alert box cancel clicked"' },
];

for (const { device, accepted, refused } of PROFILES) {
  test(`a message waits to be read and a question for its answer (${device})`, async ({ page, openApp }) => {
    await openApp(`open=TryDialogsPage&device=${device}`);
    // Two quick taps must leave one alert. A second one would make the locator below ambiguous,
    // and would still stand after the single 'Ok', so that `result` fails on its count.
    await page.getByRole('button', { name: 'Alert', exact: true }).dblclick();
    await expect(page.getByRole('alertdialog', { name: 'Kitchnest' })).toContainText('waiting for approval');
    await press(page, 'Ok');
    await result(page, 'resolved');

    await press(page, 'Question');
    await press(page, 'Continue');
    await result(page, accepted);
    await press(page, 'Question');
    await press(page, 'Cancel');
    await result(page, refused);
    await press(page, 'Question');
    // Going back does not wait for a dialog, so the question has to be on screen first; otherwise
    // the step back would act on the page beneath.
    await expect(page.getByRole('alertdialog')).toBeVisible();
    // The back key counts as a refusal and ends the call just as 'Cancel' does.
    await page.goBack();
    await result(page, refused);
  });

  test(`a line of text is taken over unless the user cancels (${device})`, async ({ page, openApp }) => {
    await openApp(`open=TryDialogsPage&device=${device}`);
    // Both rounds type the same text, so the button alone decides. 'Cancel' drops the text and
    // still resolves, without a value, unlike the refused question above.
    for (const [button, outcome] of [
      ['Ok', 'resolved "No nuts"'],
      ['Cancel', 'resolved'],
    ]) {
      await press(page, 'Note');
      await page.getByRole('alertdialog', { name: 'Additional Notes' }).getByRole('textbox').fill('No nuts');
      await press(page, button);
      await result(page, outcome);
    }
  });
}

test.describe('the app', () => {
  test.beforeEach(({ openApp }) => openApp('open=TryDialogsPage'));

  test('keeps the markup of a popup, runs nothing in it and waits for its buttons', async ({ page }) => {
    await press(page, 'Business popup');
    await expect(page.getByRole('dialog', { name: 'Hey There!' })).toBeVisible();
    await expect(page.locator('ion-modal b')).toHaveText('Bold');
    // Neither the back key nor a click in the corner, at 5,5, may close this popup. 'Continue' can
    // be pressed afterwards only if it outlasted both.
    await page.goBack();
    await page.mouse.click(5, 5);
    await press(page, 'Continue');
    await result(page, 'resolved "okay clicked"');
    // Markup that ran would leave its trace as a global on `window`. Looking after the popup has
    // been answered covers the whole time it stood.
    expect(await page.evaluate(() => 'harmed' in window)).toBe(false);
  });

  test('asks for a short number with the keyboard for numbers', async ({ page }) => {
    await press(page, 'Prompt');
    const input = page.getByRole('textbox', { name: 'Seats' });
    await expect(input).toBeFocused();
    await expect(input).toHaveAttribute('inputmode', 'numeric');
    // The digits go in key by key, as from a user. Four are typed and the answer holds "123", so
    // the last one is not taken; the value also stays a string.
    await input.pressSequentially('1234');
    await press(page, 'Save');
    await result(page, 'resolved {"buttonIndex":1,"input1":"123"}');
  });

  test('shows a toast until its time is over or the page changes', async ({ page }) => {
    await press(page, 'Toast');
    await expect(page.locator('ion-toast')).toContainText('waiting for approval');
    await press(page, 'Close');
    await expect(page.locator('ion-toast')).toHaveCount(0);

    await press(page, 'Host toast');
    // This toast is not closed by hand: it has to go with the change of page that follows.
    await expect(page.locator('ion-toast')).toContainText('Yes');
    await press(page, 'Next page');
    await expect(page.locator('ion-toast')).toHaveCount(0);
  });

  test('lets the back key close a modal beneath a toast, but nothing that must be answered', async ({ page }) => {
    const toast = page.locator('ion-toast');
    await press(page, 'Host toast');
    await expect(toast).toBeVisible();
    await press(page, 'Business popup');
    await expect(page.getByRole('dialog', { name: 'Hey There!' })).toBeVisible();
    // With a toast and a popup both open, back must leave the popup alone, since it wants an
    // answer. 'Continue' then still finds its button.
    await page.goBack();
    await press(page, 'Continue');
    await expect(page.locator('ion-modal')).toHaveCount(0);

    await press(page, 'Modal');
    await expect(shown(page, 'Visits: 1')).toBeVisible();
    // The toast must still stand when back is pressed, or the step would not show that the key
    // reaches the modal beneath it.
    await expect(toast).toBeVisible();
    await page.goBack();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  });

  test('closes every loader at once', async ({ page }) => {
    // They stand for a moment only, which a busy machine may miss.
    const seen = await page.evaluateHandle(() => {
      // `evaluateHandle` gives the test a reference to this very set, so texts added later are
      // seen by the poll below. A plain `evaluate` would return a copy taken before the loaders
      // open.
      const texts = new Set<string>();
      const look = () =>
        document.querySelectorAll('app-loader').forEach(({ textContent }) => texts.add(textContent.trim()));
      // `subtree` is needed because a loader may be added at any depth, or get its text in a later
      // change than its element.
      new MutationObserver(look).observe(document.body, { childList: true, subtree: true });
      return texts;
    });
    await press(page, 'Two loaders');
    // A set drops repeats and keeps the order of arrival, so this asks for 'One' before 'Two'
    // however often `look` ran. The filter removes the empty text of a loader seen before it was
    // filled.
    await expect.poll(() => seen.evaluate((texts) => [...texts].filter(Boolean))).toEqual(['One', 'Two']);
    await expect(page.getByRole('status')).toHaveCount(0);
  });

  test('offers the slots that are free, beside a control', async ({ page }) => {
    await press(page, 'Slots');
    await expect(page.getByRole('button', { name: '01 PM - 03 PM' })).toBeDisabled();
    await press(page, '05 PM - 07 PM');
    await result(page, 'resolved 1');
    await press(page, 'Slots');
    // As with the question, the popover must be there before the step back. Leaving it this way
    // resolves without a value instead of rejecting.
    await expect(page.locator('page-popover')).toBeVisible();
    await page.goBack();
    await result(page, 'resolved');
  });

  test('explains a control until the explanation is tapped, which screen readers can do, too', async ({ page }) => {
    await press(page, 'Hint');
    // The explanation is found by the role of a button and by its text, which is what makes it
    // reachable for a screen reader.
    await press(page, 'Tap here to change the photos');
    await result(page, 'resolved');
  });

  test('is a column in a wide window, popovers included', async ({ page }) => {
    await page.setViewportSize({ width: 1200, height: 800 });
    await press(page, 'Slots');
    await expect(page.locator('page-popover')).toBeVisible();
    const { x, width } = (await page.locator('page-popover').boundingBox())!;
    // The limits lie 215 px to either side of the middle of a 1200 px window: 600 - 215 = 385 and
    // 600 + 215 = 815. A popover laid out against the window's edge instead of the column falls
    // outside them.
    expect(x).toBeGreaterThan(385);
    expect(x + width).toBeLessThan(815);
  });

  test('offers hours on a wheel, for fingers and keys', async ({ page }) => {
    const wheel = page.getByRole('slider', { name: 'Delivery At' });
    await press(page, 'Host toast'); // which stays, and would lie on the wheel
    await expect(page.locator('ion-toast')).toBeVisible();
    await press(page, 'Wheel');
    await expect(page.locator('ion-toast')).toHaveCount(0);
    await expect(wheel).toHaveAttribute('aria-valuetext', '07 PM');
    // One key press moves the wheel by one hour, from 07 PM to 08 PM. The answer counts from 0
    // with 05 PM first, so 08 PM comes out as index 3, and the tapped 06 PM further down as index
    // 1.
    await wheel.press('ArrowUp');
    await expect(wheel).toHaveAttribute('aria-valuetext', '08 PM');
    await press(page, 'Select');
    await result(page, 'resolved [{"index":3,"label":"08 PM"}]');

    await press(page, 'Wheel');
    await press(page, '06 PM');
    await press(page, 'Select');
    await result(page, 'resolved [{"index":1,"label":"06 PM"}]');

    await press(page, 'Wheel');
    await press(page, 'Cancel');
    await result(page, 'resolved');
  });

  test('shares through a sheet of its own', async ({ page, context }) => {
    // The test reads the clipboard back itself, which the browser refuses without this grant.
    await context.grantPermissions(['clipboard-read', 'clipboard-write']);
    await press(page, 'Share');
    // `%2F` is an encoded slash: the shared link travels inside the address of another one and
    // must be escaped there.
    await expect(page.getByRole('link', { name: 'WhatsApp' })).toHaveAttribute('href', /example\.com%2Fm%2F1/);
    await press(page, 'Copy');
    await result(page, 'resolved "OK"');
    const copied = () => page.evaluate(() => navigator.clipboard.readText());
    expect(await copied()).toBe('Try this\nhttps://example.com/m/1');

    // Emptying the clipboard keeps the first copy from passing for the second. From then on
    // `writeText` rejects, so the text can arrive only if the app copies it in some other way.
    await page.evaluate(async () => {
      await navigator.clipboard.writeText('');
      navigator.clipboard.writeText = () => Promise.reject(new DOMException('Denied', 'NotAllowedError'));
    });
    const copy = page.getByRole('button', { name: 'Copy' });
    // Taps right after a share are dropped.
    await expect(async () => {
      // The press is repeated together with its check, and the short timeout leads to a new tap
      // soon after one was dropped.
      await press(page, 'Share');
      await expect(copy).toBeVisible({ timeout: 1000 });
    }).toPass();
    await copy.click();
    await expect.poll(copied).toBe('Try this\nhttps://example.com/m/1');
  });

  test('learns of a permission that the user gives later, in the settings', async ({ page }) => {
    await press(page, 'Ask');
    await press(page, 'Don’t Allow');
    // A denied permission is an ordinary answer: the call resolves with "denied" and does not
    // reject.
    await result(page, 'resolved "denied"');
    await press(page, 'Settings');
    await page.getByRole('switch', { name: 'Location', exact: true }).click();
    await press(page, 'Done');
    // The status is asked for anew after the switch was turned, so an answer remembered from the
    // refusal would fail here.
    await press(page, 'Status');
    await result(page, 'resolved "authorized"');
  });

  test('lets a modal come and go in a way of its own', async ({ page }) => {
    for (const way of ['Modal', 'Modal from afar']) {
      await press(page, way);
      await press(page, 'Close with the count');
      await result(page, 'resolved 1');
    }
  });
});

test("shares through the browser's own sheet on the mobile web", async ({ page, openApp }) => {
  // An init script runs before the page's own scripts, but only on loads that follow, hence its
  // place ahead of `openApp`.
  await page.addInitScript(() => {
    // `void` makes the stub resolve with nothing, as the real function does. The "OK" expected
    // below therefore comes from the app.
    navigator.share = async (content) => void Object.assign(window, { shared: content });
  });
  await openApp('open=TryDialogsPage&device=web');
  await press(page, 'Share');
  await result(page, 'resolved "OK"');
  // Text and link are handed over apart. Put together they make the very string that 'Copy' leaves
  // on the clipboard in the app's own sheet, with the line break at the end of `text` between
  // them.
  const shared = { title: 'Kitchnest', text: 'Try this\n', url: 'https://example.com/m/1' };
  expect(await page.evaluate(() => (window as { shared?: unknown }).shared)).toEqual(shared);
});
