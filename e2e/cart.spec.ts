/*
 * Orders a filled shopping cart in the browser and checks what the server was sent. openCart puts
 * the same two sizes into the server's dish and the browser's storage, then opens the cart; the
 * tests change it, make answers fail by rules, and check out. sentOrders counts requests in the
 * server's log, including those that failed, so the expected totals grow with every attempt that
 * was sent.
 */
import type { Page } from '@playwright/test';
import { closeFailure } from './support/failed-order';
import type { Sandbox } from './support/sandbox';
import { expect, shown, test } from './support/test';

const ORDERS = '/api/public/orders';
const SIZES = [
  { title: 'Small', price: 8.3, qty: 1, inCart: true },
  { title: 'Large', price: 12, qty: 1, inCart: true },
];

const cart = (page: Page) => page.locator('page-shopping-cart');
const control = (page: Page, name: string) => cart(page).getByRole('button', { name });
const sentOrders = (sandbox: Sandbox) =>
  sandbox.control<{ body: Record<string, unknown> }[]>('GET', `/requests?method=POST&path=${ORDERS}`);

/** Opens the cart with two sizes of a dish. */
async function openCart(
  page: Page,
  openApp: (query: string) => Promise<void>,
  sandbox: Sandbox,
  dish: { id: number; businessId: number; offerTitle: string },
): Promise<void> {
  await sandbox.control('PATCH', `/state/menus/${dish.id}`, { metaData: JSON.stringify({ variations: SIZES }) });
  // Nine zeros and the id must make the twelve digits that end a UUID, so businessId needs exactly
  // three digits.
  const businessKey = `00000000-0000-4000-8000-000000000${dish.businessId}`;
  const offer = { ...dish, businessKey, businessCurrency: 'USD', cashOnDeliveryActive: true, variations: SIZES };
  const stored = JSON.stringify({ [dish.businessId]: { status: '', offers: [offer] } });
  await page.addInitScript((items) => {
    // An init script runs at each load of the page, reloads included. The mark in sessionStorage
    // survives a reload, so the cart is filled once; without it, a reload would bring back the
    // first contents over whatever the app has stored since.
    if (!sessionStorage.getItem('filled')) localStorage.setItem('CART_ITEMS', items);
    sessionStorage.setItem('filled', 'yes');
  }, stored);
  await openApp('device=web&as=customer&open=ShoppingCartPage');
}

test('the cart is changed and ordered as a whole', async ({ openApp, page, sandbox }) => {
  const dish = { id: 201, businessId: 101, offerTitle: 'Chicken Shawarma Plate' };
  await openCart(page, openApp, sandbox, dish);
  await control(page, 'More').first().click();
  // Two small at 8.3 are 16.6, and one large at 12 makes 28.6; the delivery fee of 2.5 brings it
  // to 31.1. Picking up drops the fee, and 'Less' on a single large removes that row, which leaves
  // 16.6.
  await expect(cart(page)).toContainText(
    /Small\s*2\s*\$ 16\.6.*Subtotal\s*\$ 28\.6.*Delivery Fee\s*\$ 2\.5.*\$ 31\.1/s,
  );
  await control(page, 'Less').last().click();
  await expect(cart(page)).not.toContainText('Large');
  await cart(page).getByLabel('Add your notes here').fill('Mild');

  await cart(page).getByRole('tab', { name: 'Pick Up' }).click();
  await expect(cart(page)).toContainText(/Delivery Fee\s*-\s*Total\s*\$ 16\.6.*Distance: .* Away/s);
  // The host has accepted nothing yet.
  await expect(cart(page)).toContainText(/Pick Up Location\s*Portland\s*Distance/);
  await control(page, 'View Map').click();
  await expect(cart(page).locator('google-map')).toBeInViewport({ ratio: 1 });
  await control(page, 'Payment Method').click();
  await page.getByRole('radio', { name: 'Cash' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(control(page, 'Payment Method')).toContainText('Cash');
  await control(page, 'Checkout').click();
  await expect(page.locator('page-order-detail')).toContainText('$ 16.6');
  expect(await sentOrders(sandbox)).toMatchObject([
    { body: { shipType: 'pickup', paymentMethod: 'cash', cardId: 0, addressId: 0, deliveryFee: 0 } },
  ]);

  await page.goBack();
  await expect(shown(page, 'Your cart is empty.')).toBeVisible();
});

test('a courier is asked for the price before anything is ordered', async ({ openApp, page, sandbox }) => {
  const path = '/api/public/customer/deliveries/qoute';
  // times: 0 keeps the quote failing until the rules are deleted, so no repeated request of the
  // app can get a price in the meantime.
  await sandbox.control('POST', '/rules', { path, times: 0, http: 500 });
  await openCart(page, openApp, sandbox, { id: 241, businessId: 112, offerTitle: 'Smoked Brisket' });
  await control(page, 'Checkout').click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();
  expect(await sentOrders(sandbox)).toEqual([]);

  await sandbox.control('DELETE', '/rules');
  await control(page, 'Checkout').click();
  await expect(page.locator('page-order-detail')).toContainText(/Delivery Fee:\s*\$ 15/);
  // The fee is sent in hundredths: 1500 is the $ 15 on the order's page.
  expect(await sentOrders(sandbox)).toMatchObject([
    { body: { shipType: 'delivery', addressId: 11, deliveryFee: 1500 } },
  ]);
});

test('an order whose answer was lost is found, and one that was never placed is sent again', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openCart(page, openApp, sandbox, { id: 201, businessId: 101, offerTitle: 'Chicken Shawarma Plate' });
  // With true the order is lost on its way, with 'after' only its answer is. The app shows the
  // same message for both and keeps the cart, so it must find out from the server which of them
  // happened.
  const fail = async (drop: true | 'after') => {
    await sandbox.control('POST', '/rules', { path: ORDERS, method: 'POST', drop });
    await control(page, 'Checkout').click();
    await closeFailure(page, 'An error has occured while placing your order.');
    await expect(cart(page)).toContainText('Chicken Shawarma Plate');
  };
  const expectOrder = async (text: RegExp, sent: number) => {
    await expect(page.locator('page-order-detail')).toContainText(text);
    expect(await sentOrders(sandbox)).toHaveLength(sent);
    await page.goBack();
  };
  // The first order never counted, so the second attempt sends it again: 2 requests. Raising the
  // small size then makes the cart differ, which brings the question, and 'Cancel' shows the
  // earlier order: 8.3 + 12 + 2.5 = 22.8.
  await fail(true);
  await fail('after');
  await control(page, 'More').first().click();
  await control(page, 'Checkout').click();
  await expect(page.locator('ion-alert')).toContainText('Your earlier order was placed.');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expectOrder(/Quantity\s*2.*\$ 22\.8/s, 2);

  await expect(cart(page)).toContainText(/Small\s*2/);
  await fail('after');
  // The cart is unchanged since the third request, so that order is opened without a question and
  // nothing is sent: the total stays 3.
  await control(page, 'Checkout').click();
  await expectOrder(/Quantity\s*3.*\$ 31\.1/s, 3);
  await expect(shown(page, 'Your cart is empty.')).toBeVisible();
});

test('a phone whose clock is fast asks before it orders a cart again', async ({ openApp, page, sandbox }) => {
  await sandbox.control('POST', '/clock', { now: '2027-01-15T12:00:00-08:00' });
  // The page runs ten minutes ahead of the server, so an order just placed carries a server time
  // that looks older than the attempt. The app cannot be sure it is the same one and asks,
  // although the cart is unchanged.
  await page.clock.setFixedTime('2027-01-15T12:10:00-08:00');
  await openCart(page, openApp, sandbox, { id: 201, businessId: 101, offerTitle: 'Chicken Shawarma Plate' });
  await sandbox.control('POST', '/rules', { path: ORDERS, method: 'POST', drop: 'after' });
  await control(page, 'Checkout').click();
  await closeFailure(page, 'An error has occured while placing your order.');
  await control(page, 'Checkout').click();
  await expect(page.locator('ion-alert')).toContainText('Your earlier order was placed.');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.locator('page-order-detail')).toContainText('$ 20.3');
  expect(await sentOrders(sandbox)).toHaveLength(1);

  await page.goBack();
  await expect(shown(page, 'Your cart is empty.')).toBeVisible();
});

test('a cart whose order had no answer asks before it is ordered again after the app was closed', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openCart(page, openApp, sandbox, { id: 201, businessId: 101, offerTitle: 'Chicken Shawarma Plate' });
  await sandbox.control('POST', '/rules', { path: ORDERS, method: 'POST', drop: 'after' });
  await control(page, 'Checkout').click();
  await closeFailure(page, 'An error has occured while placing your order.');
  await page.reload();
  await control(page, 'Checkout').click();
  await expect(page.locator('ion-alert')).toContainText('Your earlier order was placed.');
  // 'Continue' places the unchanged cart a second time, hence 2 requests, where 'Cancel' would
  // only open the earlier order.
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('page-order-detail')).toContainText('$ 20.3');
  expect(await sentOrders(sandbox)).toHaveLength(2);
});
