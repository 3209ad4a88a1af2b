/*
 * Checks the page of a single dish as a customer meets it: what it shows, which orders it offers
 * at a given time, and where its buttons lead. `openDish` prepares a dish by its id, with changed
 * fields, clock or user where a test needs them, and opens it. `addressOf` serves the tests that
 * must lay rules before the page sends its first request. What the page does later is tested by
 * moving the clock or letting requests fail, then returning with `goBack` or `comeBack`.
 */
import { type Page } from '@playwright/test';
import { addressOf, openDish } from './support/dish';
import { comeBack, expect, shown, test } from './support/test';

const dish = (page: Page) => page.locator('page-offer-detail');
const footer = (page: Page) => dish(page).locator('footer');
/**
 * `exact` applies to names given as strings; a regular expression is matched as it is.
 */
const button = (page: Page, name: string | RegExp) => dish(page).getByRole('button', { name, exact: true });

test('a dish shows its photos, host and kitchen, and only roughly where that is', async ({ page, sandbox }) => {
  // The first of pickup and delivery begins before both show.
  await openDish(page, sandbox, 201, { changes: { startDate: '2027-01-15T08:00:00.000' } });
  await expect(dish(page).getByRole('heading', { name: 'Chicken Shawarma Plate' })).toBeVisible();
  await expect(dish(page)).toContainText(/\$ 12\.5.*4\.7.*About 2625 ft/s);
  await expect(dish(page)).toContainText(/Pick Up Timing:\s*01 AM - 11 PM\s*Delivery Timing:\s*01 AM - 11 PM/);
  await expect(shown(page, 'Omar')).toBeVisible();
  await expect(shown(page, '+ 1')).toBeVisible();

  await dish(page).locator('.address').scrollIntoViewIfNeeded();
  // A string is compared with the whole text, so a street or house number next to the town would
  // fail here.
  await expect(dish(page).locator('.address')).toHaveText('Portland About 2625 ft');
  const map = () =>
    page.evaluate(() => {
      // Until a map has been drawn the list is missing or empty and `seen` is undefined. The
      // function then returns undefined, and the poll tries again.
      const [seen] = (window as { sandboxMaps?: { circles: object[]; markers: object[] }[] }).sandboxMaps ?? [];
      return seen && [seen.circles.length, seen.markers.length];
    });
  // Two circles and no marker: a marker would give away the exact spot.
  await expect.poll(map).toEqual([2, 0]);

  // An array must match in length too, so the view has to be reported exactly once, with the price
  // and the place.
  await expect
    .poll(() => sandbox.control('GET', '/requests?path=/api/public/offers/201/viewed'))
    .toMatchObject([{ body: { price: 12.5, latitude: 45.5231 } }]);
});

// Each row holds the dish, the words for the test's name, the buttons expected and the message
// that replaces them. The last entry is optional and sets the time or the user. Rows may share a
// dish, as 201 does, so the circumstances make the difference.
for (const [id, what, buttons, message, circumstances] of [
  [201, 'on offer for delivery and pickup', ['Get it Deliver', 'Pick Up'], ''],
  [207, 'to be picked up only', ['Pick Up'], ''],
  [210, 'that is delivered only', ['Get it Deliver'], ''],
  [201, 'after the last delivery hour has begun', ['Pick Up'], '', { now: '2027-01-15T23:00:00-08:00' }],
  [218, 'of a closed kitchen', [], 'Closed For Orders'],
  [203, 'of an earlier day', [], 'This menu has been expired.'],
  [201, 'to its own host', [], "You can't reserve menu hosted by your own Home Kitchen.", { as: 'host' }],
] as const) {
  test(`a dish ${what} offers ${buttons.join(' and ') || 'no order'}`, async ({ page, sandbox }) => {
    await openDish(page, sandbox, id, circumstances);
    // Message and buttons exclude each other in the footer: an empty message falls through to the
    // labels, giving 'Get it Deliver Pick Up' for the first row.
    await expect(footer(page)).toHaveText(message || buttons.join(' '));
    // An empty list asks for no button at all. The spread turns the read-only tuple of the table
    // into an array that the matcher accepts.
    await expect(footer(page).getByRole('button')).toHaveText([...buttons]);
    // With `visible: false` the check also passes when the button does not exist. The expired dish
    // cannot be shared, and the last row's host gets no chat with their own kitchen.
    await expect(button(page, 'Share')).toBeVisible({ visible: id !== 203 });
    await expect(button(page, 'Chat')).toBeVisible({ visible: circumstances?.as !== 'host' });
  });
}

test('an order tap leads to the booking, and coming back finds the hours as they are now', async ({
  page,
  sandbox,
}) => {
  // One minute before the last delivery hour begins, so delivery is still on offer; at 23:00 sharp
  // it no longer is.
  await openDish(page, sandbox, 201, { now: '2027-01-15T22:59:00-08:00' });
  await button(page, 'Get it Deliver').click();
  await expect(shown(page, 'Select Delivery Time')).toBeVisible();

  // Meanwhile the last delivery hour has begun.
  await page.clock.setFixedTime('2027-01-15T23:00:00-08:00');
  await page.goBack();
  await expect(footer(page).getByRole('button')).toHaveText(['Pick Up']);
  await expect(dish(page)).not.toContainText('Delivery Timing');
});

test('a dish that was left open overnight is offered with the hours of the new day', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 207);
  await expect(footer(page)).toHaveText('Pick Up');
  const now = '2027-01-16T10:00:00-08:00';
  // The offset is in minutes: -480 is the -08:00 of the time above. Sandbox and browser both move
  // to the next day.
  await sandbox.control('POST', '/clock', { now, timezoneOffset: -480 });
  await page.clock.setFixedTime(now);
  // Until the DELETE below, the dish cannot be loaded again. The page is left with yesterday's
  // copy, which it must call expired rather than go on offering.
  await sandbox.control('POST', '/rules', { path: '/api/public/offers/207', drop: true, times: 0 });
  await comeBack(page);
  await expect(footer(page)).toHaveText('This menu has been expired.');
  await sandbox.control('DELETE', '/rules');
  // This time the request gets through, and the new day's hours replace the expired message
  // without the page being reopened.
  await comeBack(page);
  await expect(footer(page)).toHaveText('Pick Up');
});

test('a dish of another day is ordered only after a question, for any of its hours', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 220, { now: '2027-01-15T20:30:00-08:00' });
  await button(page, 'Pick Up').click();
  const question = 'Jollof Rice will available on Jan 16, 2027, would you like to pick up it later?';
  await expect(shown(page, question)).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  // An absent page passes its check at once. Waiting for the question to go first makes sure that
  // 'Cancel' has taken effect before the booking is looked for.
  await expect(shown(page, question)).toHaveCount(0);
  await expect(page.locator('page-reserve-menu')).toHaveCount(0);

  await button(page, 'Pick Up').click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('page-reserve-menu')).toContainText('Date Tomorrow');
  await page.getByRole('button', { name: 'Select Time' }).click();
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  // It is 20:30, yet 01 AM can be chosen: the dish is for tomorrow, so hours that have passed
  // today are still open.
  await expect(page.locator('page-reserve-menu')).toContainText('01 AM');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.locator('page-order-detail')).toContainText(/time\s*1 AM\s*Date\s*Tomorrow/);
});

test('while the kitchen is unknown, the dish can be picked up but not delivered', async ({ page, sandbox }) => {
  const address = await addressOf(page, sandbox, 201);
  const rule = { path: '/api/public/business/*', hold: true };
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', rule);
  // The rule is in place by now, so the first request for the kitchen is already held back.
  await page.goto(address);
  // Delivery waits for the kitchen's answer and shows itself busy. Pickup does not depend on it
  // and can go as far as the booking.
  await expect(button(page, 'Get it Deliver')).toHaveAttribute('aria-busy', 'true');
  // The kitchen's name must show although the request for the kitchen is still unanswered.
  await expect(button(page, "Omar's Home Kitchen")).toBeVisible();
  await button(page, 'Pick Up').click();
  await expect(shown(page, 'Reserve Quantity')).toBeVisible();
  await page.goBack();

  await sandbox.control('POST', `/rules/${id}/release`);
  await expect(button(page, 'Get it Deliver')).toHaveAttribute('aria-busy', 'false');
  await expect(shown(page, 'Omar')).toBeVisible();
});

test('a dish stands without its kitchen, guests and photos, and gets them when the customer comes back', async ({
  page,
  sandbox,
}) => {
  // Two reserved seats mean that there are guests to ask for. The request for them fails below,
  // and the heading must then be left out instead of standing over nothing.
  const address = await addressOf(page, sandbox, 224, { query: 'device=web', changes: { reservedSeats: 2 } });
  await sandbox.control('POST', '/rules', { path: '/api/public/business/*', http: 500 });
  await sandbox.control('POST', '/rules', { path: '/api/public/offers/*/confirmed-customers', drop: true });
  await page.goto(address);
  await expect(dish(page)).toContainText('Free');
  // A failed request disables delivery, where a pending one only marks it busy. Pickup stays
  // possible in both cases.
  await expect(button(page, 'Get it Deliver')).toBeDisabled();
  await expect(button(page, 'Pick Up')).toBeEnabled();
  await expect(shown(page, 'Other Guests:')).toHaveCount(0);

  // Returning to the app loads again what is missing. The kitchen's answer arrives this time and
  // delivery opens up.
  await comeBack(page);
  await expect(button(page, 'Get it Deliver')).toBeEnabled();
});

test('photos are swiped in the direction of the language, and open in a gallery', async ({ browser, sandbox }) => {
  // The language belongs to the browser context, so this test makes a page of its own instead of
  // using the fixture's, and closes it at the end.
  const page = await browser.newPage({ baseURL: sandbox.url, locale: 'ar', viewport: { width: 390, height: 844 } });
  const photo = (name: string) => ({ mediaType: 'image', mediaUrl: `/assets/pictures/${name}.webp`, mimeType: null });
  // The dish keeps its pictures as a JSON string with the list under `data`, hence `stringify`
  // rather than an array.
  const images = JSON.stringify({ data: ['paella', 'tacos', 'pie'].map(photo) });
  await openDish(page, sandbox, 201, { changes: { images } });
  const dots = page.locator('photo-slider i');
  // The array holds one class per dot, which also fixes their number at three, one for each photo.
  await expect(dots).toHaveClass(['on', '', '']);
  const photos = page.locator('photo-slider img');
  await photos.nth(1).scrollIntoViewIfNeeded();
  await expect(dots).toHaveClass(['', 'on', '']);

  const [back, share] = [page.locator('.back-button'), dish(page).locator('header .icon-button')];
  // In a language read from right to left the header is mirrored: the back button lies to the
  // right of the share button.
  expect((await back.boundingBox())!.x).toBeGreaterThan((await share.boundingBox())!.x);

  await photos.nth(1).click();
  await expect(page.locator('page-gallery-view img')).toHaveCount(3);
  await page.close();
});

test('a dish is shared with its link, and leads to its kitchen, reviews and host', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 201);
  await button(page, 'Share').click();
  const sheet = page.locator('ion-modal');
  // The title is cut to five letters and dots in this line, while the next one carries the full
  // name.
  await expect(sheet).toContainText('Chick... for $ 12.5, at Kitchnest!');
  await expect(sheet).toContainText("Check out the Chicken Shawarma Plate at Omar's Home Kitchen.");
  await expect(sheet).toContainText(`${sandbox.url}/share/offers/`);
  // Back closes the sheet and stays on the dish, whose next button is pressed right after. The
  // pages opened below are left the same way.
  await page.goBack();

  await button(page, '(See Reviews)').click();
  await expect(page.locator('page-rating-reviews')).toContainText('Reviews');
  await page.goBack();
  await button(page, 'Chat').click();
  await expect(page.locator('page-open-chat').getByRole('heading')).toHaveText("Omar's Home Kitchen");
  await page.goBack();
  await button(page, "Omar's Home Kitchen").click();
  await expect(page.locator('page-place-details').getByRole('heading', { name: "Omar's Home Kitchen" })).toBeVisible();
});
