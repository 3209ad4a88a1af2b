/*
 * Tries a map, a photo gallery and a picture kept on the device, all opened from the same
 * LookPage. The map is judged by the objects that the sandbox's maps record on the window, the
 * gallery by the images on screen and the kept picture by the local storage.
 */
import { type Page } from '@playwright/test';
import { expect, test } from './support/test';

interface MapWindow {
  sandboxMaps?: { map: { getCenter(): { lat(): number } }; circles: object[]; markers: object[] }[];
}

const KITCHEN_LATITUDE = 45.5231;

/**
 * Gives undefined as long as no map is recorded, which the polling callers simply ask about again.
 */
const shownOnMap = (page: Page) =>
  page.evaluate(() => {
    const [shown] = (window as MapWindow).sandboxMaps ?? [];
    return (
      shown && { circles: shown.circles.length, pins: shown.markers.length, latitude: shown.map.getCenter().lat() }
    );
  });

test('a kitchen is shown roughly, exactly, and roughly again', async ({ page, openApp }) => {
  await openApp('device=web&open=LookPage');
  // Two circles and no pin, with a centre that is visibly off: closeTo with 3 digits accepts a
  // difference below 0.0005, so a centre at 45.5233 would still count as the exact place and fail.
  const roughly = { circles: 2, pins: 0, latitude: expect.not.closeTo(KITCHEN_LATITUDE, 3) };
  await expect.poll(() => shownOnMap(page)).toEqual(roughly);

  await page.getByRole('button', { name: 'Exact place' }).click();
  await expect.poll(() => shownOnMap(page)).toEqual({ circles: 0, pins: 1, latitude: KITCHEN_LATITUDE });

  await page.getByRole('button', { name: 'Rough place' }).click();
  await expect.poll(() => shownOnMap(page)).toEqual(roughly);
});

test("the gallery takes photos out of the editor's own list", async ({ page, openApp }) => {
  await openApp('device=web&open=LookPage');
  await page.getByRole('button', { name: 'Edit photos' }).click();
  const photos = page.locator('page-gallery-view img');
  await expect(photos).toHaveCount(3);
  await expect(page.getByRole('button', { name: 'Add Photos' })).toBeHidden();

  // With three photos there is no button to add more; removing one has to bring it back.
  await page.getByRole('button', { name: 'Remove' }).first().click();
  await expect(photos).toHaveCount(2);
  await expect(page.getByRole('button', { name: 'Add Photos' })).toBeVisible();

  await page.getByRole('button', { name: 'Close' }).click();
  // The gallery is opened anew, so two photos here mean that the removal reached the list of the
  // editor and not just the view.
  await page.getByRole('button', { name: 'Edit photos' }).click();
  await expect(photos).toHaveCount(2);
});

test('a picture is kept on the device as a JPEG', async ({ page, openApp }) => {
  await openApp('device=web&open=LookPage');
  const picture = page.getByAltText('Korma');
  await expect(picture).toHaveAttribute('src', 'assets/pictures/curry.webp');
  await page.getByRole('button', { name: 'Keep a copy' }).click();
  await expect(picture).toHaveAttribute('src', /^data:image\/jpeg;base64,/);

  // The key is the encoded path, assets%2Fpictures%2Fcurry.webp, and the value is JSON, hence the
  // parsing before the comparison.
  const kept = await page.evaluate(() => localStorage.getItem(encodeURIComponent('assets/pictures/curry.webp')));
  expect(JSON.parse(kept!)).toBe(await picture.getAttribute('src'));
});
