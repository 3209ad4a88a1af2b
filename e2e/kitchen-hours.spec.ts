/*
 * Edits a kitchen's opening hours in a modal and compares the page with the kitchen's stored
 * record. The three parts build on each other: hours saved despite a failed log-in, hours changed
 * elsewhere and read anew, and a save whose answer is lost.
 */
import { askAgain } from './support/ask';
import { expect, test } from './support/test';

test('opening hours that were saved count as saved, and are read back before the next change', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp(`as=host&open=TryPage&params=${encodeURIComponent('{"modal":"KitchenHoursPage"}')}`);
  await askAgain(page);
  const hours = page.locator('page-kitchen-hours');
  const ranges = hours.locator('.hours-line');
  // count() does not wait, so without this check the loop below could end before the hours have
  // loaded.
  await expect(ranges).not.toHaveCount(0);
  while (await ranges.count()) await ranges.first().getByRole('button', { name: 'Remove' }).click();
  await hours.getByRole('button', { name: 'Add Time' }).click();
  await expect(ranges).toHaveText(/09:00 AM - 05:30 PM/);

  const logIn = { path: '/oauth/token', query: { user_type: 'business_manager' } };
  // One failed log-in must stay unseen: the save still succeeds, no toast appears, and the double
  // click yields a single PUT.
  await sandbox.control('POST', '/rules', { ...logIn, http: 503 });
  await hours.getByRole('button', { name: 'Update' }).dblclick();
  await expect(hours).toHaveCount(0);
  await expect(page.locator('ion-toast')).toHaveCount(0);
  expect(await sandbox.control('GET', '/requests?method=PUT&path=/api/businesses/101')).toHaveLength(1);

  // Another phone of the host lets it close earlier.
  const { workingHours } = await sandbox.control<{ workingHours: string }>('GET', '/state/kitchens/101');
  expect(workingHours).toContain('"end":"1730"');
  // Replacing 1730 with 1600 turns the closing time from 05:30 PM into 04:00 PM, which the
  // reopened page must show.
  await sandbox.control('PATCH', '/state/kitchens/101', { workingHours: workingHours.replace('1730', '1600') });
  await askAgain(page);
  await expect(ranges).toHaveText(/09:00 AM - 04:00 PM/);

  // The next change arrives, its answer doesn't, and the host leaves.
  await sandbox.control('POST', '/rules', { method: 'PUT', path: '/api/businesses/101', drop: 'after' });
  await ranges.getByRole('button', { name: 'Remove' }).click();
  await hours.getByRole('button', { name: 'Add Time' }).click();
  await hours.getByRole('button', { name: 'Update' }).click();
  await expect(page.locator('ion-toast')).toHaveCount(1);
  await hours.getByRole('button', { name: 'Back' }).click();
  await expect(hours).toHaveCount(0);
  await askAgain(page);
  // The host saw an error, yet the server had stored the change, so reopening shows 05:30 PM
  // again.
  await expect(ranges).toHaveText(/09:00 AM - 05:30 PM/);
});
