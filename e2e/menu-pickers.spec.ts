/*
 * Tests the pages on which a host picks slots, hours, serving style, guests and photos for a menu,
 * and the tutorial of the menu editor. Several are opened alone through ask, and the text that
 * answer finds shows the value they were closed with. Hours are chosen on a wheel in a sheet,
 * which a test must open before it calls turnTo. The clock stands at noon in the town, so times
 * written in UTC are eight hours ahead of those on the page.
 */
import type { Page } from '@playwright/test';
import { answer, ask, askAgain } from './support/ask';
import { expect, shown, test } from './support/test';

test.beforeEach(({ page }) => page.clock.setFixedTime('2026-12-23T20:00:00Z')); // noon in the town

/**
 * The last match is taken because a sheet or dialog on top comes after the page beneath it.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name }).last().click();

/**
 * Expects the sheet to be open. It waits for the slider to report the hour before 'Select', which
 * would otherwise take the hour before, and then for the sheet to go, so that the next tap meets
 * the page.
 */
async function turnTo(page: Page, hour: string): Promise<void> {
  await page.locator('app-wheel-sheet').getByText(hour).click();
  await expect(page.getByRole('slider')).toHaveAttribute('aria-valuetext', hour);
  await press(page, 'Select');
  await expect(page.locator('app-wheel-sheet')).toHaveCount(0);
}

test('a host adds, moves and removes the slots of a stored menu', async ({ openApp, page }) => {
  const slot = (id: number, start: string, end: string) => ({
    id,
    dineInStart: `2026-12-22T${start}:00.000`,
    dineInEnd: `2026-12-22T${end}:00.000`,
  });
  const menuSlots = [slot(1, '18:00', '19:59'), slot(2, '22:00', '23:59')]; // from 10 AM and 2 PM on
  await ask(page, openApp, 'MenuSlotsPage', { menuSlots, isMenuSlotsEditing: true });
  const slots = page.locator('menu-slots .slot');
  // A list of patterns checks the number of slots and their order as well. The s flag lets the dot
  // run across line breaks.
  await expect(slots).toHaveText([/10 AM.*11 AM.*12 PM.*10:00 AM.*11:59 AM/s, /02 PM.*03 PM.*04 PM/s]);

  await press(page, 'Add Slot');
  // 11 AM lies within the first slot, 10:00 to 11:59, so it is refused.
  await turnTo(page, '11 AM');
  await expect(page.getByText('already selected this time slot')).toBeVisible();
  await press(page, 'OK');
  await press(page, 'Add Slot');
  // 12 PM fits exactly between 11:59 AM and 2 PM, and the new slot is listed between the other
  // two.
  await turnTo(page, '12 PM');
  await expect(slots).toHaveText([/10:00 AM/, /12:00 PM/, /02:00 PM/]);
  // With three slots there is no room for a fourth, and the button goes.
  await expect(shown(page, 'Add Slot')).toHaveCount(0);

  const act = async (row: number, action: string) => {
    await slots.nth(row).getByRole('button', { name: 'More' }).click();
    await press(page, action);
  };
  await act(0, 'Delete');
  await press(page, 'Continue');
  await expect(slots).toHaveText([/12:00 PM/, /02:00 PM/]);
  await act(0, 'Edit');
  // The hour refused before is free now that the slot from 10 AM is deleted.
  await turnTo(page, '11 AM');
  await expect(slots).toHaveText([/11:00 AM/, /02:00 PM/]);
  await act(0, 'Delete');
  await press(page, 'Continue');
  // Only the slot from 2 PM is left, and the last one cannot be deleted.
  await act(0, 'Delete');
  await expect(page.getByText('atleast one slot available')).toBeVisible();
  await press(page, 'OK');
  await press(page, 'Done');
  // Slot 1 comes back marked as deleted instead of being left out. After slot 2 the pattern allows
  // no such mark up to the end.
  await expect(answer(page)).toContainText(/"id": 1,.*"isDeleted": true.*"id": 2,((?!isDeleted).)*$/s);
});

test('a menu ends later than it starts', async ({ openApp, page }) => {
  const hour = (time: string) => ({ time, formattedTime: '' });
  await ask(page, openApp, 'DeliveryTimeSelectorPage', { deliveryHours: [hour('11'), hour('22')] });
  const hours = page.locator('page-delivery-time-selector .row');
  await expect(hours).toHaveText([/11 AM/, /10 PM/]);
  await hours.last().click();
  await turnTo(page, '11 AM');
  await expect(shown(page, 'End time must be after start time')).toBeVisible();
  // An end equal to the start is not taken. The end becomes 1 PM, two hours after the start at 11
  // AM.
  await expect(hours).toHaveText([/11 AM/, /01 PM/]);

  await hours.first().click();
  // A start equal to the end raises no message yet; only 'Done' checks it and keeps the page open.
  await turnTo(page, '01 PM');
  await expect(shown(page, 'End time must be after start time')).toHaveCount(0);
  await press(page, 'Done');
  await expect(shown(page, 'End time must be after start time')).toBeVisible();
  await hours.first().click();
  await turnTo(page, '12 PM');
  await press(page, 'Done');
  // The end is handed back as the last minute before 1 PM, 20:59 in UTC, while the label says 01
  // PM.
  await expect(answer(page)).toContainText(
    /"12 PM-01 PM",\s+"dineInStart": "2026-12-23T20:00.*"dineInEnd": "2026-12-23T20:59/s,
  );

  // The hours are those first given again, so the earlier choices have not changed the question
  // itself.
  await askAgain(page);
  await expect(hours).toHaveText([/11 AM/, /10 PM/]);
  await page.goBack();
  await expect(answer(page)).toHaveText('Answer: none');
});

test("a menu's own page lists its slots in their order", async ({ openApp, page, sandbox }) => {
  const slots = [
    { id: 1, dineInStart: 'today 18:00', dineInEnd: 'today 19:59' },
    { id: 2, dineInStart: 'today 13:00', dineInEnd: 'today 14:59' },
  ];
  // The later slot is stored first, so the page has to sort them by time.
  await sandbox.control('PATCH', '/state/menus/203', { slots });
  await openApp('as=host');
  await page.getByRole('button', { name: 'Lentil Soup' }).click();
  const shownSlots = page.locator('page-offers-detail menu-slots .slot');
  await expect(shownSlots).toHaveText([/01:00 PM.*02:59 PM/s, /06:00 PM.*07:59 PM/s]);
  // Here the slots are only shown, with nothing to edit or delete them.
  await expect(shownSlots.getByRole('button')).toHaveCount(0);
});

test('a host chooses how a menu is served, and to whom', async ({ openApp, page }) => {
  await ask(page, openApp, 'SelectMenuStylePage');
  await expect(page.getByRole('radio', { name: 'Family' })).toBeChecked();
  await page.getByRole('radio', { name: 'Individual' }).click();
  await press(page, 'Done');
  await expect(answer(page)).toHaveText('Answer: "individual"');
  await ask(page, openApp, 'SelectMenuStylePage', { viewOnly: true });
  await expect(page.getByText('The food will be served')).toHaveCount(2);
  // Viewing only leaves neither a choice nor a way to confirm one.
  await expect(page.getByRole('radio').or(shown(page, 'Done'))).toHaveCount(0);

  await ask(page, openApp, 'SelectMenuGuestGenderPage', { preSelect: 'female' });
  await expect(page.getByRole('radio', { checked: true })).toHaveText('Female');
  await press(page, 'Done');
  await expect(answer(page)).toHaveText('Answer: "female"');
});

test('photos are cut to squares before they go into a new menu', async ({ openApp, page }) => {
  await openApp('as=host&device=web&open=CropImagesPage');
  // Taps a button and gives the file chooser the named pictures. The wait for the chooser begins
  // before the tap that opens it.
  const choose = async (button: string, ...names: string[]) => {
    const chooser = page.waitForEvent('filechooser');
    await press(page, button);
    await (await chooser).setFiles(names.map((name) => `src/assets/pictures/${name}.webp`));
  };
  const photos = page.locator('page-crop-images li');
  await choose('Browse Album', 'pasta', 'stew', 'pie');
  await expect(photos).toHaveCount(3);
  await choose('Take Photo', 'entry-host');
  await expect(photos).toHaveCount(4);
  // Four photos are the limit, so no more can be added until one is removed.
  await expect(page.getByRole('button', { name: 'Browse Album' })).toBeDisabled();
  await press(page, 'Crop photo');
  await expect(page.getByRole('button', { name: 'Crop photo' })).toHaveCount(0);
  await photos.nth(1).getByRole('button', { name: 'Remove' }).click();
  await expect(photos).toHaveCount(3);
  await press(page, 'Done');

  const editor = page.locator('page-add-offer');
  await press(page, 'Skip');
  await expect(page.locator('page-crop-images')).toHaveCount(0);
  // Reads the size of the pictures themselves, not the size at which the page displays them. A
  // picture that has not loaded counts as 0 x 0, hence the poll.
  const sizes = () =>
    editor.locator('img').evaluateAll((images) =>
      images.map((image) => {
        const { naturalWidth, naturalHeight } = image as HTMLImageElement;
        return `${naturalWidth} x ${naturalHeight}`;
      }),
    );
  await expect.poll(sizes).toEqual(Array(3).fill('256 x 256'));
});

test('the menu editor explains itself once', async ({ openApp, page }) => {
  await openApp('as=host&open=AddOffer');
  const tutorial = page.locator('page-create-menu-tutorial');
  const leave = tutorial.getByRole('button');
  await expect(leave).toHaveText('Skip');
  await page.getByText('pick food from your location').scrollIntoViewIfNeeded();
  await expect(leave).toHaveText('Continue');
  await page.getByText('Enter the name of your dish.').click();
  await expect(leave).toHaveText('Skip');
  await page.goBack();
  await expect(tutorial).toHaveCount(0);

  await page.reload();
  // The editor must be there first, since a count of zero would also hold on a page still loading.
  await expect(page.locator('page-add-offer')).toBeVisible();
  await expect(tutorial).toHaveCount(0);
  await page.getByRole('button', { name: /how it works/i }).click();
  await expect(tutorial).toBeVisible();
});
