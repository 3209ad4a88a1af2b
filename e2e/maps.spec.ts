/*
 * Checks the map script that the sandbox serves, on a bare page without the app around it. Before
 * a test, the page gets a search field above a map, the script is loaded, and a map centred on one
 * point begins to log four of its events in window.heard. The tests then act with mouse, fingers
 * or keys, or call the API inside the page, and read the result from window.sandboxMaps or
 * window.heard. The pixel positions they use rest on that layout, so a change to it moves them
 * all.
 */
import { type Page } from '@playwright/test';
import { expect, test } from './support/test';

const portland = { lat: 45.5231, lng: -122.6765 };

declare global {
  interface Window {
    // Only the stand-in's own tests touch the map service directly.
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    google: any;
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    sandboxMaps: any[];
    heard: string[];
  }
}

test.beforeEach(async ({ page, sandbox }) => {
  // The page keeps this address when its content is replaced, so the relative script and icon
  // addresses below lead to the sandbox.
  await page.goto(`${sandbox.url}/maps/places`);
  // The field takes the top 50 px and the map the next 500, so the middle of the map is at y = 50
  // + 250 = 300. On a page 390 px wide it is at x = 195.
  await page.setContent(
    '<meta name="viewport" content="width=device-width"><body style="margin:0">' +
      '<input aria-label="Search" style="width:100%;height:50px;box-sizing:border-box"><div id="map" style="height:500px"></div>',
  );
  await page.addScriptTag({ url: `/maps/api/js?v=3.exp&key=${'k'.repeat(39)}&libraries=places,geometry,drawing` });
  // The function runs in the browser and cannot see this file's constants, so the centre is handed
  // over as an argument.
  await page.evaluate((center) => {
    const { maps } = window.google;
    const map = new maps.Map(document.getElementById('map'), { center, zoom: 14, disableDefaultUI: true });
    window.heard = [];
    for (const name of ['projection_changed', 'dragend', 'idle', 'click']) {
      // The listener looks up window.heard at each event, so a test may put another array in its
      // place.
      map.addListener(name, () => window.heard.push(name));
    }
  }, portland);
});

/**
 * toJSON makes plain data of the position, as an object with methods would not survive the way out
 * of the page.
 */
const center = (page: Page): Promise<{ lat: number; lng: number }> =>
  page.evaluate(() => window.sandboxMaps[0].map.getCenter().toJSON());
const zoom = (page: Page): Promise<number> => page.evaluate(() => window.sandboxMaps[0].map.getZoom());

test('a drag moves the centre by as much as the finger, and arrow keys move it too', async ({ page }) => {
  expect(await center(page)).toEqual(portland);
  // Every matcher called on this polls anew, so it serves both before and after the drag.
  const heard = expect.poll(() => page.evaluate(() => window.heard));
  await heard.toEqual(['projection_changed', 'idle']);
  await page.clock.install();
  await page.mouse.move(200, 300);
  await page.mouse.down();
  await page.mouse.move(150, 300, { steps: 5 });
  await page.clock.runFor(300); // longer than the map takes to come to rest
  await page.mouse.up();

  // The finger went 50 px to the left, which brings the centre east by 50 * 360 / 4194304, about
  // 0.00429 degrees.
  const dragged = await center(page);
  // 256 * 2^14 pixels go around the world.
  expect(dragged.lng - portland.lng).toBeCloseTo((50 * 360) / (256 * 2 ** 14), 6);
  expect(dragged.lat).toBeCloseTo(portland.lat, 6);
  // A drag ends before the map rests again, and it does not count as a click, which would be in
  // this list too.
  await heard.toEqual(['projection_changed', 'idle', 'dragend', 'idle']);

  await page.getByRole('application', { name: 'Map' }).press('ArrowUp');
  expect((await center(page)).lat).toBeGreaterThan(portland.lat);
});

test('the wheel zooms around the pointer, two fingers zoom around their middle', async ({ page }) => {
  // This is the middle of the map, so zooming around the pointer must leave the centre where it
  // is.
  await page.mouse.move(195, 300);
  await page.mouse.wheel(0, -200);
  await expect.poll(() => zoom(page)).toBeGreaterThan(14);
  const wheeled = await zoom(page);
  expect((await center(page)).lat).toBeCloseTo(portland.lat, 5);

  // Playwright's own touchscreen only taps, so two fingers need the DevTools protocol, which only
  // Chromium browsers speak.
  const session = await page.context().newCDPSession(page);
  // A spread of 0 sends no touch points, as the end of a touch demands.
  const touch = (type: string, spread: number) =>
    session.send('Input.dispatchTouchEvent', {
      type: type as 'touchStart',
      touchPoints: spread
        ? [
            { x: 195 - spread, y: 300, id: 1 },
            { x: 195 + spread, y: 300, id: 2 },
          ]
        : [],
    });
  await touch('touchStart', 100);
  for (const spread of [90, 80, 70, 60, 50]) await touch('touchMove', spread);
  await touch('touchEnd', 0);
  // The fingers went from 200 px apart to 100. Half the distance is one zoom level less.
  await expect.poll(() => zoom(page)).toBeCloseTo(wheeled - 1, 1);
  expect((await center(page)).lng).toBeCloseTo(portland.lng, 3);
});

test('a fixed map neither moves nor keeps the page from scrolling, but hears taps', async ({ page }) => {
  await page.evaluate(() => window.sandboxMaps[0].map.setOptions({ draggable: false }));
  await page.mouse.move(200, 300);
  await page.mouse.down();
  await page.mouse.move(100, 350, { steps: 3 });
  await page.mouse.up();
  await page.mouse.wheel(0, 100);
  expect(await center(page)).toEqual(portland);
  expect(await zoom(page)).toBe(14);
  await page.mouse.click(200, 300);
  expect(await page.evaluate(() => window.heard)).toContain('click');
});

test('circles and markers lie on the map until they are taken off', async ({ page }) => {
  const seen = await page.evaluate((middle) => {
    const { Circle, Marker, Point, Size } = window.google.maps;
    const [{ map }] = window.sandboxMaps;
    const circle = new Circle({ map, center: middle, radius: 400 });
    const marker = new Marker({
      map,
      position: middle,
      icon: { url: '/cdn/people/mia.svg', scaledSize: new Size(32, 40), anchor: new Point(16, 40) },
    });
    // Gives the number of circles, then of markers: '1,1' while both are on the map, '0,1' once
    // the circle is off.
    const list = () => [window.sandboxMaps[0].circles, window.sandboxMaps[0].markers].map((all) => all.length).join();
    const before = list();
    circle.setRadius(600);
    const radius = window.sandboxMaps[0].circles[0].getRadius();
    circle.setMap(null);
    return { before, radius, after: list(), position: marker.getPosition().toJSON() };
  }, portland);
  expect(seen).toEqual({ before: '1,1', radius: 600, after: '0,1', position: portland });

  // The tip of the pin stands on the position: the middle of the map.
  const box = await page.locator('#map img').boundingBox();
  // The anchor is 16 px from the left and 40 px from the top of the icon, so a box at 179, 260
  // puts its tip at 195, 300.
  expect([box!.x + 16, box!.y + 40]).toEqual([195, 300]);
});

test('the search field suggests places and hands back their point', async ({ page }) => {
  await page.evaluate(() => {
    const field = document.querySelector('input');
    const search = new window.google.maps.places.Autocomplete(field, { componentRestrictions: { country: 'us' } });
    search.addListener('place_changed', () => {
      const { name, formatted_address: address, geometry } = search.getPlace();
      // A place without geometry is told apart by 'no point'. The new array also drops the map
      // events logged so far.
      window.heard = [name, address, geometry ? geometry.location.lat().toFixed(2) : 'no point'];
    });
  });
  // A plain input has the role of a textbox, so this finds the field only after Autocomplete has
  // changed its role.
  const field = page.getByRole('combobox', { name: 'Search' });
  await field.pressSequentially('seat');
  await expect(page.getByRole('option')).toHaveCount(5);
  await page.getByRole('option', { name: 'Seattle, Washington, United States' }).first().click();
  const heard = () => page.evaluate(() => window.heard);
  expect(await heard()).toEqual(['Seattle', 'Seattle, Washington, United States', '47.61']);
  await expect(field).toHaveValue('Seattle, Washington, United States');
  await expect(page.getByRole('listbox')).toBeHidden();

  await field.fill('nowhere');
  // A text that fits no place still brings one suggestion, and Enter then yields a name and an
  // address but no point.
  await expect(page.getByRole('option')).toHaveCount(1);
  await field.press('Enter');
  expect(await heard()).toEqual(['Nowhere', 'Nowhere', 'no point']);
});

test('the geocoder tells the address, or that there is none', async ({ page }) => {
  // Wraps the geocoder's callback in a promise that evaluate can wait for. With null results the
  // optional chain ends early and the locality is undefined.
  const ask = (lat: number, lng: number) =>
    page.evaluate(
      ([latitude, longitude]) =>
        new Promise((resolve) => {
          const request = { location: { lat: latitude, lng: longitude } };
          new window.google.maps.Geocoder().geocode(
            request,
            (results: { address_components: { long_name: string; types: string[] }[] }[] | null, status: string) =>
              resolve([
                status,
                results?.[0]!.address_components.find(({ types }) => types[0] === 'locality')?.long_name,
              ]),
          );
        }),
      [lat, lng],
    );
  expect(await ask(portland.lat, portland.lng)).toEqual(['OK', 'Portland']);
  expect(await ask(0, 0)).toEqual(['ZERO_RESULTS', undefined]);
});
