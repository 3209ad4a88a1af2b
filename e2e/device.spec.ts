/*
 * Tries out position, notifications, photos and camera on a test page, as an Android phone, an
 * iPhone and the mobile web. The test page prints the outcome of each action as a result, and the
 * helpers press buttons, flip switches in the imitated settings and feed files to the browser's
 * picker. Permissions carry over from step to step within a test, so the order of the presses
 * decides whether a question, the settings or the picker comes next.
 */
import { type Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

const DISH = 'src/assets/pictures/tacos.webp';
const SOUP = 'src/assets/pictures/stew.webp';
/**
 * This is the position set for the browser below, while the other is the one the server tells. The
 * two differ, so a result reveals its source.
 */
const MEASURED = 'resolved [45.6,-122.5]';
const TOLD_BY_SERVER = 'resolved [45.5231,-122.6765]';

test.use({ geolocation: { latitude: 45.6, longitude: -122.5 } });

/**
 * The exact name keeps Position apart from New position. If a dialog repeats a name that the page
 * also has, the last match is pressed.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const result = (page: Page, text: string) => expect(shown(page, `Result: ${text}`)).toBeVisible();

/**
 * Expects the settings to be open already, and leaves them with Done.
 */
async function flip(page: Page, name: string): Promise<void> {
  await page.getByRole('switch', { name }).click();
  await press(page, 'Done');
}

/** Taps what opens the browser's file picker, and chooses there. */
async function choose(page: Page, name: string, ...files: string[]): Promise<void> {
  // The wait begins before the press, because the picker may open before the press returns.
  const chooser = page.waitForEvent('filechooser');
  await press(page, name);
  await (await chooser).setFiles(files);
}

/**
 * Makes an empty picture of 1600 by 1200 in the given format, as bytes for the picker. The quality
 * of 0.5 matters to JPEG and is ignored for PNG.
 */
async function draw(page: Page, kind: string): Promise<Buffer> {
  const url = await page.evaluate((type) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1600, height: 1200 });
    return canvas.toDataURL(type, 0.5);
  }, kind);
  // A data address has its base64 part after the comma.
  return Buffer.from(url.split(',')[1], 'base64');
}

/** A browser keeps them in a database. */
const keptPhotos = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string[]>((resolve) => {
        indexedDB.open('Disc').onsuccess = ({ target }) => {
          const database = (target as IDBOpenDBRequest).result;
          const keys = database.transaction('FileStorage').objectStore('FileStorage').getAllKeys();
          keys.onsuccess = () => resolve(keys.result.map(String).filter((path) => path.endsWith('.jpg')));
          // Closing lets the running transaction finish, so the keys still arrive, and no open
          // connection stays behind to block a later deletion.
          database.close();
        };
      }),
  );

/**
 * Expects the count as the result, and as many pictures with the given width. Each is also fetched
 * again, to check what was really stored.
 */
async function expectUploads(page: Page, count: number, width = 512): Promise<void> {
  await result(page, `resolved ${count}`);
  const photos = page.getByRole('img', { name: 'Uploaded' });
  await expect(photos).toHaveCount(count);
  for (const photo of await photos.all()) {
    // The natural width is 0 until the image has loaded, hence the polling.
    await expect.poll(() => photo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(width);
    const stored = await page.request.get((await photo.getAttribute('src'))!);
    // The chosen files can be WebP, yet JPEG must be stored.
    expect(stored.headers()['content-type']).toBe('image/jpeg');
  }
}

test('an Android measures its position once it may, and offers the settings when it is switched off', async ({
  page,
  openApp,
}) => {
  await openApp('open=TryDevicePage');
  await press(page, 'Position');
  // Before the permission is given, the position from the server is used.
  await result(page, TOLD_BY_SERVER);
  await press(page, 'Ask for position');
  await press(page, 'Allow');
  await result(page, 'resolved "OK"');
  await press(page, 'Position');
  await result(page, MEASURED);

  await press(page, 'Settings of the app');
  // Switches off the location of the phone while the app keeps its permission, which is a
  // different case from a refusal.
  await flip(page, 'Location of the whole phone');
  await press(page, 'New position');
  await expect(page.getByRole('alertdialog')).toContainText('turn on your location service');
  await press(page, 'Settings');
  // The same switch again, this time turning the location back on.
  await flip(page, 'Location of the whole phone');
  await press(page, 'Position');
  await result(page, MEASURED);
});

test('an iPhone measures its position at most every two hours unless a page needs it now', async ({
  page,
  context,
  openApp,
}) => {
  await openApp('open=TryDevicePage&device=ios');
  await press(page, 'Ask for position');
  await press(page, 'Don’t Allow');
  await result(page, 'resolved "ERROR"');
  await press(page, 'Ask for position');
  // After a refusal the second request leads to the settings instead of asking again, and the
  // switch there settles it.
  await flip(page, 'Location');
  await result(page, 'resolved "OK"');

  await press(page, 'New position');
  await result(page, MEASURED);
  // The phone moves, but a plain request after the restart must still give the position kept from
  // before. Only New position measures again.
  await context.setGeolocation({ latitude: 45.7, longitude: -122.5 });
  await openApp('open=TryDevicePage&device=ios');
  await press(page, 'Position');
  await result(page, MEASURED);
  await press(page, 'New position');
  await result(page, 'resolved [45.7,-122.5]');
});

test('an iPhone asks about notifications once and then shows its settings', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage&device=ios');
  await press(page, 'Ask for notifications');
  await press(page, 'Don’t Allow');
  await result(page, 'resolved');
  await press(page, 'Ask for notifications');
  // The second request brings up the settings, where the permission can still be given.
  await flip(page, 'Notifications');
  await press(page, 'Permissions');
  await expect(page.getByText('"notification":{"hasPermission":true,"alreadyRequested":true}')).toBeVisible();
});

test('an Android lets the user pick photos, after a change of mind in its settings too', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage');
  const browse = async () => {
    await press(page, 'Kitchen photos');
    await press(page, 'Browse Album');
  };
  await browse();
  await press(page, 'Don’t Allow');
  await result(page, 'resolved 0');
  await browse();
  await press(page, 'Don’t Allow');
  // After the second refusal the app offers the way to the settings.
  await press(page, 'Continue');
  await flip(page, 'Photos');
  // The switch does not resume this attempt, which ends with no photos. The next one goes straight
  // to the picker.
  await result(page, 'resolved 0');

  await press(page, 'Kitchen photos');
  await choose(page, 'Browse Album', DISH, SOUP);
  await expectUploads(page, 2);
});

test('an iPhone goes on with the photos when the user comes back from its settings', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage&device=ios');
  await press(page, 'Profile photo');
  await press(page, 'Browse Album');
  await press(page, 'Don’t Allow');
  await result(page, 'resolved');

  await press(page, 'Profile photo');
  await press(page, 'Browse Album');
  await press(page, 'Continue');
  // Not done with flip, which would press Done itself. Here that press opens the picker, so
  // something must already be waiting for it.
  await page.getByRole('switch', { name: 'Photos' }).click();
  await choose(page, 'Done', DISH);
  await expectUploads(page, 1);
});

test('the camera is asked for once, then takes photos and shows what it sees', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage');
  await press(page, 'Kitchen photos');
  await press(page, 'Take Photo');
  // The picker opens only once the camera is allowed. The profile photo below needs no such step,
  // as the permission holds by then.
  await choose(page, 'Allow', DISH);
  await expectUploads(page, 1, 800);

  await press(page, 'Profile photo');
  await choose(page, 'Take Picture', DISH);
  await expectUploads(page, 1);

  await press(page, 'Picture of the web');
  await expectUploads(page, 1, 800);

  await press(page, 'Front camera');
  await expectUploads(page, 1, 800);
  // No video element may stay on the page after the picture has been taken.
  await expect(page.locator('video')).toHaveCount(0);
});

test('a photo is uploaded with its own data; another picture becomes one of 1280 pixels', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage');
  for (const [kind, width] of [
    ['image/jpeg', 1600],
    ['image/png', 1280],
  ] as const) {
    const buffer = await draw(page, kind);
    await press(page, 'Kitchen photos');
    // The wait covers both ways to the picker: through Allow in the first round, and directly in
    // the second, when the permission is there.
    const chooser = page.waitForEvent('filechooser');
    await press(page, 'Take Photo');
    if (kind === 'image/jpeg') await press(page, 'Allow');
    await (await chooser).setFiles({ name: 'photo', mimeType: kind, buffer });
    await expectUploads(page, 1, width);
    const address = await page.getByRole('img', { name: 'Uploaded' }).getAttribute('src');
    const stored = await (await page.request.get(address!)).body();
    // The JPEG must arrive byte for byte and keep its 1600 pixels. The PNG is converted and scaled
    // to 1280, so its bytes have to differ.
    expect(stored.equals(buffer)).toBe(kind === 'image/jpeg');
  }
});

test('a host uploads a photo at once, or keeps several on the phone', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage');
  await press(page, 'Cover photo');
  await choose(page, 'Browse Album', DISH);
  await expectUploads(page, 1, 800);
  await expect(page.getByRole('img', { name: 'Uploaded' })).toHaveAttribute('src', /business-media/);

  await press(page, 'Dish photos');
  await press(page, 'Browse Album');
  // Three files are chosen, the first and the last being the same, and two are expected to come
  // out.
  await choose(page, 'Allow', DISH, SOUP, DISH);
  await result(page, 'resolved 2');
  const photos = page.getByRole('img', { name: 'Uploaded' });
  await expect(photos).toHaveCount(2);
  await expect.poll(() => photos.last().evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(500);
});

test('a log-out deletes the photos that were kept on the phone', async ({ page, openApp }) => {
  await openApp('open=TryDevicePage');
  await press(page, 'Profile photo');
  await press(page, 'Take Picture');
  await choose(page, 'Allow', DISH);
  await expectUploads(page, 1);
  // Makes sure that there is a photo to delete, or the empty list at the end would prove nothing.
  expect(await keptPhotos(page)).toHaveLength(1);

  await openApp('open=TryRestartsPage');
  await press(page, 'Log out');
  // The deletion may still be running after the press, so the list is read until it is empty.
  await expect.poll(() => keptPhotos(page)).toEqual([]);
});

test.describe('the mobile web', () => {
  test('has the position of the browser, a camera, and no permissions of a phone', async ({ page, openApp }) => {
    await openApp('open=TryDevicePage&device=web');
    await press(page, 'Position');
    await result(page, MEASURED);
    await press(page, 'Ask for position');
    // Asking reports an error here although the position itself could be read just before, so a
    // caller cannot conclude from it that there is none.
    await result(page, 'resolved "ERROR"');

    await press(page, 'Profile photo');
    await choose(page, 'Take Picture', DISH);
    await expectUploads(page, 1);
    await press(page, 'Kitchen photos');
    await choose(page, 'Browse Album', DISH, SOUP);
    await expectUploads(page, 2);
    await press(page, 'Dish photos');
    await choose(page, 'Browse Album', DISH);
    await result(page, 'resolved 1');
  });

  test('makes do with the position that the server told', async ({ page, context, openApp }) => {
    // Takes back the browser's permission for the position, leaving only what the server knows.
    await context.clearPermissions();
    await openApp('open=TryDevicePage&device=web');
    await press(page, 'Position');
    await result(page, TOLD_BY_SERVER);
  });
});

test('the upload grant is asked for once, before the log-in', async ({ sandbox, openApp, page }) => {
  // Clears the log, so that only requests of this start are counted.
  await sandbox.control('DELETE', '/requests');
  // Slows down the log-in, so that a grant asked for before it clearly goes out without a token.
  await sandbox.control('POST', '/rules', { path: '/oauth/token', delay: 500 });
  await openApp('open=TryDevicePage');
  await result(page, 'none');
  const log = await sandbox.control<{ path: string; headers: { authorization: string } }[]>('GET', '/requests');
  const grants = log.filter(({ path }) => path === '/api/aws');
  // Comparing the whole list checks two things at once: there was exactly one request, and the log
  // shows no authorization for it.
  expect(grants.map(({ headers }) => headers.authorization)).toEqual(['none']);
});
