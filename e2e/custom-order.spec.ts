/*
 * Fills in a menu as a host, lets the server refuse it once, and sends it again unchanged. The
 * list must survive the refusal, and the second request shows what the typed texts have become.
 */
import { answer, askAgain } from './support/ask';
import { expect, test } from './support/test';

const PATH = '/api/business/offers/custom';

test('a host puts an order together, and a refusal costs none of it', async ({ openApp, page, sandbox }) => {
  await openApp(`as=host&open=TryPage&params=${encodeURIComponent('{"modal":"CustomMenuPage"}')}`);
  await askAgain(page);
  const menu = page.locator('page-custom-menu');
  const send = menu.getByRole('button', { name: 'Send' });
  await expect(send).toBeDisabled();
  // The third value is the price of the whole line, not of one piece.
  for (const [title, quantity, price] of [
    ['Chicken Korma', '4', '10'],
    ['Naan', '3', '12.3'],
    ['Salad', '1', '5'],
  ]) {
    await menu.getByLabel('Title').fill(title);
    await menu.getByLabel('Quantity').fill(quantity);
    await menu.getByLabel('Total Price').fill(price);
    await menu.getByRole('button', { name: 'Add Item' }).click();
  }
  await menu.getByRole('button', { name: 'Remove Salad' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  // Without the salad 10 + 12.3 remain. The removal has to be confirmed first.
  await expect(menu.locator('footer')).toContainText('$ 22.3');

  await sandbox.control('POST', '/rules', { path: PATH, code: 'missing_fields' });
  await send.click();
  await expect(page.getByText('Error, Please try again later')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(menu.getByRole('listitem')).toHaveText([/4 x\s*Chicken Korma\s*\$ 10/, /3 x\s*Naan\s*\$ 12\.3/]);
  await send.click();
  await expect(answer(page)).toContainText('"price": 22.3');
  // Skips the refused request and takes the second one.
  const [, { body }] = await sandbox.control<{ body: { metaData: string } }[]>('GET', `/requests?path=${PATH}`);
  expect(body).toMatchObject({ title: 'Custom Order', businessId: 101, qty: 500 });
  // The price is sent per piece: 10 for 4 gives 2.5. For the other item only its presence is
  // checked.
  expect(JSON.parse(body.metaData)).toMatchObject({ variations: [{ price: 2.5, qty: 4 }, {}], isGrabbed: false });
});
