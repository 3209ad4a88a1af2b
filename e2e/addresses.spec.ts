/*
 * Walks through the address pages as a customer does: picking a place on the map, completing the
 * form, choosing a default, deleting, and handing an address back to an order. The sandbox's rules
 * make single requests fail, wait or lose their answer, which shows whether the app goes by what
 * the server really did. Rules have to be set before the tap that sends the request. Pages that
 * return a value are opened through ask, and the tests then read that value from the screen.
 */
import type { Page } from '@playwright/test';
import { answer, ask, askAgain } from './support/ask';
import { openDish } from './support/dish';
import { expect, shown, test } from './support/test';

// Every test here starts at the same known position, so the map can find Portland without a
// question about permission.
test.use({ geolocation: { latitude: 45.5231, longitude: -122.6765 }, permissions: ['geolocation'] });

/**
 * The list shows plain items when it manages addresses and radios when one is to be chosen; this
 * matches both, and an element that fits both parts counts once.
 */
const rows = (page: Page) => page.locator('page-shipping-addresses ion-item, page-shipping-addresses [role=radio]');
/**
 * Without exact, Playwright also accepts a part of a name in any case, so "Address" could match
 * longer labels.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const select = (page: Page) => page.getByRole('button', { name: 'Select this Location' });

async function dragMap(page: Page): Promise<void> {
  // The button is enabled only once the map has loaded; an earlier drag would move nothing.
  await expect(select(page)).toBeEnabled();
  await page.mouse.move(200, 400);
  await page.mouse.down();
  // The steps send five moves on the way, 80 pixels left and 100 up in all, so that the map sees a
  // drag and not a jump.
  await page.mouse.move(120, 300, { steps: 5 });
  await page.mouse.up();
}

test('a place picked on the map becomes the default address', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'My Addresses' }).click();
  // A list of patterns checks number and order too: exactly two rows, the default first.
  await expect(rows(page)).toHaveText([/1830 NW Flanders Street.*Default/, /520 SW Yamhill Street/]);

  await page.getByRole('button', { name: 'Add Delivery Address' }).click();
  await dragMap(page);
  await select(page).click();
  await expect(field(page, 'City')).toHaveValue('Portland');
  // The street depends on where the drag ended, so it is read instead of written here. The city
  // has its value by now, which shows that the map's answer has arrived.
  const street = await field(page, 'Address').inputValue();

  // Back on the map, and again.
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  // The map was not moved in between, so the same place must give the same street again.
  await select(page).click();
  await expect(field(page, 'Address')).toHaveValue(street);
  // Blanks alone have to count as an empty field.
  await field(page, 'Address').fill('  ');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(shown(page, 'Address required')).toBeVisible();
  await field(page, 'Address').fill(' 7 Mill Lane ');

  // The rule refuses one save. The form must stay open with its contents, as the second tap on
  // Save sends them without any new typing.
  await sandbox.control('POST', '/rules', { path: '/api/public/addresses', method: 'POST', code: 'try_later' });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page)).toHaveText([/7 Mill Lane.*Default/, /1830 NW/, /520 SW/]);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('an address is made the default, and another one deleted, unless an order still needs it', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer&open=ShippingAddressesPage');
  await rows(page).last().click();
  await page.getByRole('button', { name: 'Set as default' }).click();
  await expect(rows(page)).toHaveText([/520 SW.*Default/, /1830 NW/]);

  const swipe = async () => {
    // A dialog or a row that is still open would catch the mouse, so everything from the step
    // before has to be gone first.
    await expect(page.locator('ion-modal, ion-alert, .item-sliding-active-slide')).toHaveCount(0);
    // 30 pixels below its upper edge the pointer is inside the last row; from there it goes 150
    // pixels to the left, which uncovers Delete.
    await page.mouse.move(300, (await rows(page).last().boundingBox())!.y + 30);
    await page.mouse.down();
    await page.mouse.move(150, (await rows(page).last().boundingBox())!.y + 30, { steps: 5 });
    await page.mouse.up();
    await page.getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
  };
  const path = '/api/public/addresses/*';
  await sandbox.control('POST', '/rules', { path, method: 'DELETE', code: 'order_delivery_pending' });
  await swipe();
  await expect(shown(page, 'Shipping address associated with pending order cannot be deleted.')).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
  // After the refusal the row slides shut again, and the address stays in the list.
  await expect(page.getByRole('button', { name: 'Delete' })).toBeHidden();
  await sandbox.control('POST', '/rules', { path, method: 'DELETE', drop: 'after' }); // only the answer is lost
  await swipe();
  await expect(rows(page)).toHaveText([/520 SW/]);
});

test('an address has become the default if only the answer was lost', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer&open=ShippingAddressesPage');
  const path = '/api/public/addresses/*';
  const failure = shown(page, 'Error, Please try again later');
  const setAsDefault = page.getByRole('button', { name: 'Set as default' });
  await rows(page).last().click();
  // In both cases the server keeps the old default: it refuses the first request, and the second
  // is lost before it takes effect.
  for (const fault of [{ code: 'try_later' }, { drop: true }]) {
    await sandbox.control('POST', '/rules', { path, method: 'PUT', ...fault });
    await setAsDefault.click();
    await expect(failure).toBeVisible();
    // The message must go before the next round, or that round would take the old message for its
    // own.
    await expect(failure).toBeHidden();
  }
  // Now the change is made and only its answer is missing, so the list must show the new default
  // and not a failure.
  await sandbox.control('POST', '/rules', { path, method: 'PUT', drop: 'after' });
  await setAsDefault.click();
  await expect(rows(page)).toHaveText([/520 SW.*Default/, /1830 NW/]);
  await expect(setAsDefault).toBeHidden();
});

test('a booking complains of its address only if the default has stayed another', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 204, { query: 'device=web' });
  await page.getByRole('button', { name: 'Get it Deliver' }).click();
  // The button bears the address chosen so far, so the name given here also checks what the
  // booking currently holds.
  const open = (chosen: string) => page.locator('page-reserve-menu').getByRole('button', { name: chosen }).click();
  // With true the request is lost and the default stays 1830 NW; with 'after' the server changes
  // it and only the answer is lost.
  const choose = async (drop: true | 'after') => {
    await sandbox.control('POST', '/rules', { path: '/api/public/addresses/*', method: 'PUT', drop });
    await page.getByRole('radio', { name: '520 SW' }).click();
  };
  const failure = shown(page, 'Error, Please try again later');
  await open('1830 NW');
  await choose(true);
  await expect(failure).toBeVisible();
  await expect(failure).toBeHidden();

  // Despite the complaint the booking keeps the address that was tapped, although the default is
  // still the other one.
  await open('520 SW');
  await choose('after');
  await open('520 SW');
  await expect(rows(page)).toHaveText([/520 SW/, /1830 NW/]);
  // This looks once and does not wait: toBeHidden would let a wrong message pass as soon as it
  // faded.
  expect(await failure.isVisible()).toBe(false);
});

test('an order gets the address that was tapped, or a new one at once', async ({ openApp, page }) => {
  await ask(page, openApp, 'ShippingAddressesPage', { mode: 'SELECT' });
  await expect(page.getByRole('radio', { checked: true })).toHaveText(/1830 NW/);
  await page.getByRole('radio', { name: '520 SW' }).click();
  // The word boundary keeps an id such as 120 from matching.
  await expect(answer(page)).toHaveText(/"id": 12\b/);

  await askAgain(page);
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(answer(page)).toHaveText('Answer: none');

  await askAgain(page);
  await page.getByRole('button', { name: 'Add Delivery Address' }).click();
  await select(page).click();
  await expect(field(page, 'City')).toHaveValue('Portland');
  await field(page, 'Address').fill('7 Mill Lane');
  await page.getByRole('button', { name: 'Save' }).click();
  // The answer is printed over several lines, and the s flag lets the dot run across them.
  await expect(answer(page)).toHaveText(/7 Mill Lane.*"isDefault": true/s);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('the map fills only fields that the customer has not touched', async ({ openApp, page, sandbox }) => {
  // Holding the map's answer leaves time to type first, which is the order of events this test is
  // about.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/maps/geocode', hold: true });
  const params = { coords: { latitude: 45.5231, longitude: -122.6765 } };
  await openApp(
    `as=customer&open=SelectLocationPage&params=${encodeURIComponent(JSON.stringify({ openPageAfter: 'AddShippingAddressPage', openedAs: 'page', ...params }))}`,
  );
  await select(page).click();
  await field(page, 'Address').fill('7 Mill Lane');
  await field(page, 'State').fill('x');
  // Filled and emptied again, the field is blank but touched, so the late answer must leave it
  // blank.
  await field(page, 'State').fill('');
  await sandbox.control('POST', `/rules/${id}/release`);
  // The city was left alone and gets its value from the map. Waiting for it proves that the answer
  // has come before the other two fields are checked.
  await expect(field(page, 'City')).toHaveValue('Portland');
  await expect(field(page, 'Address')).toHaveValue('7 Mill Lane');
  await expect(field(page, 'State')).toHaveValue('');

  // Both pages go together.
  await field(page, 'State').fill('Oregon');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('tab', { name: 'Home', exact: true })).toBeVisible();
  await expect(page.locator('page-select-location')).toHaveCount(0);
});

test('the picker waits for the map, starts where it is told, and finds places', async ({ openApp, page, sandbox }) => {
  // This differs from the browser's position above, so the answer tells which of the two the
  // picker started from.
  const businessLoc = { latitude: 45.5, longitude: -122.6 };
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/maps/api/js', hold: true });
  await ask(page, openApp, 'SelectLocationPage', { businessLoc, openPageAfter: 'AddShippingAddressPage' });
  await expect(select(page)).toBeDisabled();
  // Typing before the map's script is there must neither break the search nor move the starting
  // place.
  await page.getByLabel('Enter your address.').fill('seat');
  await sandbox.control('POST', `/rules/${id}/release`);
  await select(page).click();
  // The comma and the space after the numbers matter: the browser's own -122.6765 would otherwise
  // match as well.
  await expect(answer(page)).toHaveText(/"latitude": 45\.5,\s+"longitude": -122\.6\s/);

  await askAgain(page);
  await page.locator('ion-modal:focus-within').waitFor(); // which it takes once it stands, also from who types already
  // Suggestions follow the typing, so the keys are sent one by one, where fill would set the whole
  // text in one go.
  await page.getByLabel('Enter your address.').pressSequentially('seat');
  await page.getByRole('option', { name: 'Seattle, Washington, United States' }).first().click();
  await select(page).click();
  await expect(answer(page)).toHaveText(/"latitude": 47\.6/);

  await askAgain(page);
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling the picker returns this word, unlike closing the address list, which returns
  // nothing.
  await expect(answer(page)).toHaveText('Answer: "CANCELLED"');
});

test('the older address book saves what its map finds, and its button hands an address back', async ({
  openApp,
  page,
}) => {
  await ask(page, openApp, 'AddressesListPage', { mode: 'SELECT' });
  await page.getByRole('button', { name: 'Add Delivery Address' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  const addresses = page.getByRole('radio');
  // The two addresses of the customer and the one that was just saved.
  await expect(addresses).toHaveCount(3);
  await addresses.first().click();
  await page.getByRole('button', { name: 'Select this Address' }).click();
  await expect(answer(page)).toHaveText(/"city": "Portland".*"isDefault": true/s);
});

test('a country and a type of address are handed back', async ({ openApp, page }) => {
  await ask(page, openApp, 'CountrySelectionPage');
  await page.getByRole('radio', { name: 'Afghanistan' }).click();
  // The second tap must replace the first, for one country is handed back.
  await page.getByRole('radio', { name: 'Albania' }).click();
  await page.getByRole('button', { name: 'Select' }).click();
  await expect(answer(page)).toHaveText(/"status": "OK".*"d": "355",\s+"isSelected": true/s);

  await ask(page, openApp, 'AddressPopoverPage');
  await page.getByRole('button', { name: 'Work', exact: true }).click();
  await expect(answer(page)).toHaveText('Answer: "work"');
});

test('addresses that did not come are not "none", and can be asked for again', async ({ openApp, page, sandbox }) => {
  // With times at 0 the rule holds for every request until it is deleted below.
  await sandbox.control('POST', '/rules', { path: '/api/public/addresses', http: 500, times: 0 });
  await openApp('as=customer&open=ShippingAddressesPage');
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  // The error is awaited first, so this looks at a finished load and not at a page that is still
  // waiting.
  await expect(shown(page, 'You have not added any address yet')).toBeHidden();
  await sandbox.control('DELETE', '/rules');
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(rows(page)).toHaveText([/1830 NW.*Default/, /520 SW/]);
});
