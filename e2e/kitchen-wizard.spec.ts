/*
 * Takes the kitchen wizard through the browser, from its first step to the record that the sandbox
 * keeps in the end. The tests move on with `next` and use sandbox.control for what a user cannot
 * do: hold, drop or release an answer, change a kitchen as another phone would, and read what was
 * stored. A rule must be posted before the click that sends its request, and a held answer comes
 * only when it is released with the id that posting the rule returned.
 */
import type { Page } from '@playwright/test';
import { expect, shown, test } from './support/test';

interface StoredKitchen {
  id: number;
  customerId: number;
}

/**
 * Only clicks, and does not wait for the step that follows, so callers go on with an assertion or
 * action that waits by itself.
 */
const next = (page: Page) => page.getByRole('button', { name: 'Next' }).click();

test('a customer makes a kitchen and finds it on the host’s side; a change brings all fields back', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  const name = page.getByRole('textbox', { name: 'Enter your Dining Room Name' });
  await expect(name).toHaveValue(/'s Home Kitchen$/);
  // Blanks alone must count as no name, and the wizard must stay on this step, as the same field
  // is filled again below.
  await name.fill('   ');
  await next(page);
  await expect(page.getByText('Please enter your Dining Room name.')).toBeVisible();
  await name.fill('Mia’s Table');
  await next(page);

  await page.getByRole('button', { name: 'Vegetarian' }).click();
  await page.goBack(); // a step, not the whole wizard
  await expect(name).toHaveValue('Mia’s Table');
  await next(page);
  await expect(page.getByRole('button', { name: 'Vegetarian' })).toHaveAttribute('aria-pressed', 'true');
  await next(page);

  // Held, so that the street can be typed while the map's answer is still on its way. Without this
  // the answer could come first, and the order would prove nothing.
  const answer = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/maps/geocode', hold: true });
  await page.getByRole('button', { name: 'Tap to select location' }).click();
  await page.getByRole('button', { name: 'Select this Location' }).click();
  const city = page.getByRole('textbox', { name: 'City' });
  const street = page.getByRole('textbox', { name: 'Address 1' });
  await street.fill('Main St 1');
  await sandbox.control('POST', `/rules/${answer.id}/release`);
  // The city is filled by the answer, so from here on the answer has been applied, and the check
  // of the street below means something.
  await expect(city).not.toHaveValue('');
  await expect(street).toHaveValue('Main St 1'); // what is typed goes before what the map says
  await page.getByRole('textbox', { name: 'Address 2' }).fill('Door 3');
  // Kept to compare when the wizard is opened again, which spares the test from knowing what place
  // the map gives.
  const place = [await city.inputValue(), await page.getByRole('textbox', { name: 'State' }).inputValue()];
  await next(page);

  await page.getByRole('switch', { name: 'Self Delivery' }).click();
  await page.getByRole('button', { name: 'Delivery Fee' }).click();
  const dialog = page.getByRole('alertdialog').or(page.getByRole('dialog')).filter({ hasText: 'Delivery Fee ($)' });
  // The comma must be taken as a decimal mark: 2,3 is stored as 230 and later shown as $ 2.3.
  await dialog.getByRole('textbox').fill('2,3');
  await dialog.getByRole('button', { name: 'OK' }).click();
  // The slider takes metres and the button shows kilometres, so 4500 must read as 4.5 km.
  const deliverUpTo = async (metres: string, shownAs: string) => {
    await page.getByRole('button', { name: 'Delivery Range' }).click();
    await page.getByRole('slider', { name: 'Delivery Area' }).fill(metres);
    await page.getByRole('button', { name: 'Done' }).click();
    await expect(page.getByRole('button', { name: `Delivery Range ${shownAs}` })).toBeVisible();
  };
  await deliverUpTo('4500', '4.5 km');

  // The kitchen is stored but its answer is lost, so the wizard reports an error for something
  // that has in fact happened. The second Finish has to change that kitchen and not add another.
  await sandbox.control('POST', '/rules', { path: '/api/business/temp/update', drop: 'after' });
  const finish = page.getByRole('button', { name: 'Finish' });
  await finish.click();
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  await deliverUpTo('2500', '2.5 km'); // the kitchen is there already
  await finish.click();
  await expect(page.getByText('Customers will see them once your kitchen is approved.')).toBeVisible();
  for (const title of ['Cash on Pick Up / Delivery', 'Hey There!']) {
    await page.locator('ion-modal', { hasText: title }).getByRole('button', { name: 'Close' }).last().click();
  }
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();

  const all = await sandbox.control<StoredKitchen[]>('GET', '/state/kitchens');
  const mine = all.filter(({ customerId }) => customerId === 1001);
  const options = { deliveryActive: true, deliveryFee: 230, deliveryRadius: 2500, pickupActive: true };
  // An array given to toMatchObject must also agree in length, so a second kitchen of this
  // customer would fail here. The radius is that of the second attempt, 2500 and not 4500.
  expect(mine).toMatchObject([{ businessName: 'Mia’s Table', businessCurrency: 'USD', categories: [7], ...options }]);

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Home Kitchen Settings' }).click();
  await expect(name).toHaveValue('Mia’s Table');
  await name.fill('Mia’s New Table');
  await next(page);
  await expect(page.getByRole('button', { name: 'Vegetarian' })).toHaveAttribute('aria-pressed', 'true');
  await next(page);
  await expect(page.getByRole('textbox', { name: 'Address 2' })).toHaveValue('Door 3');
  await expect(city).toHaveValue(place[0]);
  await expect(page.getByRole('textbox', { name: 'State' })).toHaveValue(place[1]);
  await next(page);
  await expect(page.getByRole('button', { name: 'Delivery Fee $ 2.3' })).toBeVisible();
  const cash = page.getByRole('switch', { name: 'Cash on Pick Up / Delivery' });
  await cash.click();
  await expect(page.getByRole('textbox', { name: 'Card number' })).toBeVisible();
  await page.goBack(); // no card, no cash
  await expect(cash).not.toBeChecked();
  await finish.click();
  await expect(shown(page, 'Edit Home Kitchen')).toBeHidden();
  const saved = await sandbox.control('GET', `/state/kitchens/${mine[0].id}`);
  // All but the name and the date must equal the first record, so a field that the wizard loses or
  // resets on editing shows up here. The cash switch was turned back and leaves no trace either.
  expect(saved).toEqual({ ...mine[0], businessName: 'Mia’s New Table', dateUpdated: expect.anything() });
});

test('a customer who has made a kitchen on another phone is asked for no second one', async ({
  openApp,
  page,
  sandbox,
}) => {
  // Set up before the app opens, since a response that came earlier would be missed.
  const logIn = page.waitForResponse(/business_manager/);
  await openApp('as=customer');
  expect((await logIn).ok()).toBe(false);
  await page.getByRole('tab', { name: 'More' }).click();
  // Stored after the app has asked and been refused, so the app does not know of this kitchen when
  // the button is tapped.
  await sandbox.control('POST', '/state/kitchens', { customerId: 1001, businessName: 'Mia’s Table' });
  await page.getByRole('button', { name: 'Switch if you are a Home Cook' }).click();
  await expect(page.locator('app-kitchen-tabs-page')).toContainText('Mia’s Table');
});

test('settings open at once; what another phone has changed before or meanwhile stays', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  await page.getByRole('tab', { name: 'More' }).click();
  const other = { businessName: 'Omar’s Table', deliveryFee: 450 };
  // Changed after the app has opened, so what the app holds is out of date when the settings open.
  await sandbox.control('PATCH', '/state/kitchens/101', other);
  const kitchens = { path: '/api/businesses/check-status' };
  const keepWaiting = () => sandbox.control<{ id: number }>('POST', '/rules', { ...kitchens, hold: true });
  const release = ({ id }: { id: number }) => sandbox.control('POST', `/rules/${id}/release`);
  const opening = await keepWaiting();
  const settings = page.getByRole('button', { name: 'Home Kitchen Settings' });
  await settings.click();
  const wizard = page.locator('page-modify-kitchen-profile');
  const name = wizard.getByRole('textbox', { name: 'Enter your Dining Room Name' });
  // The old name stands there while the answer is held, which shows that the wizard does not wait
  // for it. The new name takes its place after the release.
  await expect(name).toHaveValue("Omar's Home Kitchen");
  await release(opening);
  await expect(name).toHaveValue('Omar’s Table');

  for (let step = 0; step < 3; step++) await next(page);
  const delivery = wizard.getByRole('switch', { name: 'Self Delivery' });
  const cash = wizard.getByRole('switch', { name: 'Cash on Pick Up / Delivery' });
  await expect(cash).toBeChecked();
  // The wizard still shows cash as switched on, and the host does not touch it. Finish must not
  // write that old value back over this change.
  await sandbox.control('PATCH', '/state/kitchens/101', { cashOnDeliveryActive: false });
  await delivery.click();
  // Finish asks for the state again, and losing that answer makes the first attempt fail. The
  // switch for delivery has to keep the host's choice for the second.
  await sandbox.control('POST', '/rules', { ...kitchens, drop: true });
  const finish = page.getByRole('button', { name: 'Finish' });
  await finish.click();
  await expect(page.getByText('Unknown error occured. Please try again.')).toBeVisible();
  await expect(delivery).not.toBeChecked();
  await finish.click();
  await expect(wizard).toBeHidden();
  const changes = { ...other, deliveryActive: false, cashOnDeliveryActive: false };
  expect(await sandbox.control('GET', '/state/kitchens/101')).toMatchObject(changes);

  const reopening = await keepWaiting();
  await settings.click();
  // Typed while the answer is held, so the release must not put the stored name back, though it
  // still brings the other fields.
  await name.fill('Chez Omar');
  await release(reopening);
  for (let step = 0; step < 3; step++) await next(page);
  await expect(cash).not.toBeChecked();
  await finish.click();
  await expect(wizard).toBeHidden();
  expect(await sandbox.control('GET', '/state/kitchens/101')).toMatchObject({ ...changes, businessName: 'Chez Omar' });
});
