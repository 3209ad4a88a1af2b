/*
 * Drives the host's side of an order in a real browser, against a sandbox server that each test
 * steers while the page is open. Orders are seeded or patched under /state, rules make chosen
 * requests fail, hang or lose their answer, and pushes play the notice of a new order. The tests
 * then act through the shared locators and check the list, the detail page or the log of requests.
 * Order matters throughout: a rule must stand before the click whose request it should meet, and a
 * record patched after loading is what leaves the page with an outdated status.
 */
import { type Page } from '@playwright/test';
import { openDish } from './support/dish';
import { type Sandbox } from './support/sandbox';
import { allowPosition, comeBack, expect, shown, test } from './support/test';

const ORDERS = '/api/business/orders';

const list = (page: Page) => page.locator('page-deliverable-orders');
/**
 * A string matches any part of the row's text, while the patterns used with it carry the s flag so
 * that .* can run across line breaks between the name, the status and the buttons.
 */
const row = (page: Page, text: string | RegExp) => list(page).getByRole('article').filter({ hasText: text });
const detail = (page: Page) => page.locator('page-deliverable-order-detail');
/**
 * Ionic keeps earlier pages in the DOM beneath the open one, so a button there could match as
 * well. The exact name keeps 'Accept' from matching a longer label.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true });
/**
 * Reads the sandbox's log of POSTs to one order action. A request whose answer was dropped is
 * logged too, as the two update-status entries further down show, so the length counts attempts
 * and not successes.
 */
const sent = (sandbox: Sandbox, path: string) =>
  sandbox.control<object[]>('GET', `/requests?method=POST&path=${ORDERS}/${path}`);

async function openList(page: Page): Promise<void> {
  // The name is anchored only at its start, because the tab's text also carries the number of
  // waiting orders.
  await page.getByRole('tab', { name: /^Orders/ }).click();
}

test('what a host does with an order shows on the open page of its customer', async ({ browser, page, sandbox }) => {
  await openDish(page, sandbox, 201, { query: 'device=web' });
  await button(page, 'Pick Up').click();
  await button(page, 'Select Time').click();
  await button(page, 'Select').click();
  await button(page, 'Confirm').click();
  const panel = page.locator('page-order-detail .state-panel');
  await expect(panel).toContainText('Request Pending');

  // browser.newPage opens a context of its own, so host and customer share no storage while both
  // pages stay open. The baseURL lets the relative goto below reach this test's sandbox.
  const host = await browser.newPage({ baseURL: sandbox.url });
  // Must be set before goto, so that the app starts under this clock and the detail page can call
  // the pickup 'Today 1 PM'. The offset in the string fixes the instant, 20:00 UTC, whatever the
  // zone of the machine.
  await host.clock.setFixedTime('2027-01-15T12:00:00-08:00');
  await host.goto('/?ionic:animated=false&as=host');
  await openList(host);
  // Mia also has an order that is already confirmed in the sandbox's own data, so 'Accept' in the
  // pattern singles out the one still waiting.
  await row(host, /Mia.*Accept/s)
    .getByRole('button', { name: 'Mia' })
    .click();
  await expect(detail(host)).toContainText(/Chicken Shawarma Plate.*Today 1 PM.*Request Pending/s);
  // The double click tests that a second tap sends nothing: the log below must hold a single
  // confirm.
  await detail(host).getByRole('button', { name: 'Accept', exact: true }).dblclick();
  await expect(page.locator('page-order-detail .ticket')).toBeVisible();
  await expect(button(host, 'Accept')).toHaveCount(0);
  // This reads the log once, without retrying, so it has to follow the checks that wait for the
  // ticket and for the button to go.
  expect(await sent(sandbox, 'confirm')).toHaveLength(1);

  await button(host, 'Chat').click();
  await expect(host.locator('page-open-chat')).toContainText('Mia');
});

test('a customer in a browser hears of a step of the host, though its answer was lost', async ({
  browser,
  openApp,
  page,
  sandbox,
}) => {
  // The order is set to pending before the app opens, so the customer's first load already shows
  // it as waiting for the host.
  await sandbox.control('PATCH', '/state/orders/3003', { status: 'reserved' });
  await sandbox.control('DELETE', '/state/orders/3002');
  await openApp('device=web&as=customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await page.locator('page-my-offers').getByRole('button', { name: 'Chicken Shawarma Plate' }).click();
  const guest = page.locator('page-order-detail');
  await expect(guest).toContainText('Request Pending');

  const host = await browser.newPage({ baseURL: sandbox.url });
  await allowPosition(host);
  await host.goto('/?ionic:animated=false&as=host');
  await openList(host);
  await row(host, /Mia.*Accept/s)
    .getByRole('button', { name: 'Mia' })
    .click();
  // With drop: 'after' the server carries out the confirm and only its answer is lost. The guest
  // still gets the ticket, and the host's page has to arrive at 'Confirmed' without the response
  // to its own call.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/confirm`, drop: 'after' });
  await detail(host).getByRole('button', { name: 'Accept', exact: true }).click();
  await expect(guest.locator('.ticket')).toBeVisible();
  await expect(detail(host).locator('.order-status')).toHaveText('Confirmed');
  await button(host, 'Back').click();

  // The network is gone for longer, and the list shows what has become of the order.
  await sandbox.control('PATCH', '/state/orders/3003', { status: 'reserved' });
  // Leaving the segment and returning makes the list ask the server again. Without it the row
  // would still show the confirmed order and offer no Reject button.
  await list(host).getByRole('tab', { name: 'Delivery Orders' }).click();
  await list(host).getByRole('tab', { name: 'Pick Up Orders' }).click();
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/reject-order`, drop: 'after' });
  // This also loses the read of the order itself. After the confirm above the host could still
  // learn the outcome, but here both ways are cut, so the error must show.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/3003`, drop: true });
  await row(host, /Mia.*Accept/s)
    .getByRole('button', { name: 'Reject' })
    .click();
  await expect(shown(host, 'Error, Please try again later')).toBeVisible();
  // Checked before the list loads again: the guest is expected to hear of the cancellation once
  // the host's app has learned of it, which the last line of the test waits for.
  await expect(guest.locator('.ticket')).toBeVisible();
  await list(host).getByRole('tab', { name: 'Delivery Orders' }).click();
  await list(host).getByRole('tab', { name: 'Pick Up Orders' }).click();
  await expect(row(host, /Mia.*Cancelled/s)).toHaveCount(1);
  await expect(guest).toContainText('Cancelled');
});

test('a host who answers orders far down the list keeps the place, and sees how many wait', async ({
  openApp,
  page,
  sandbox,
}) => {
  // The record is spread last, so a caller can override the defaults. Status has no default here
  // and must be passed.
  const add = (record: object) =>
    sandbox.control('POST', '/state/orders', { customerId: 1001, offerId: 201, orderActionType: 'pickup', ...record });
  await add({ status: 'reserved', paymentMethod: 'credit_card', cardId: 102 });
  // The list loads 15 rows at a time with the newest on top. Sixteen completed orders therefore
  // fill the first page and push the card order, added before them, onto the second, where
  // scrolling finds it next to the waiting order the sandbox already had.
  for (let index = 0; index < 16; index++) await add({ status: 'completed' });
  await openApp('as=host');
  await openList(page);
  await expect(row(page, 'Completed')).toHaveCount(15);
  await row(page, 'Completed').last().scrollIntoViewIfNeeded();
  await expect(row(page, 'Accept')).toHaveCount(2);

  // Two rows offer Accept at this point, so the click has to go through Mia's row; a page-wide
  // locator would match twice and fail.
  await row(page, /Mia.*Accept/s)
    .getByRole('button', { name: 'Accept' })
    .click();
  // Being in the viewport is the point, not mere visibility: the row must change its status in
  // place without the list jumping back to the top.
  await expect(row(page, 'Transaction failed')).toBeInViewport();
  await expect(row(page, 'Transaction failed').getByRole('button')).toBeFocused(); // the answered buttons have gone
  // Two orders waited, one has been answered, so the tab says (1). After the next answer the
  // number disappears altogether, hence the exact name in the later check.
  await expect(list(page).getByRole('tab', { name: 'Pick Up Orders (1)' })).toBeVisible();
  await button(page, 'Reject').click();
  await expect(row(page, 'Cancelled')).toBeInViewport();
  await expect(list(page).getByRole('tab', { name: 'Pick Up Orders', exact: true })).toBeVisible();
  await expect(row(page, 'Transaction failed')).toBeInViewport();

  // No push goes out for this order, so the count can only come from the list asking again when
  // its tab is reopened.
  await add({ status: 'reserved' });
  await page.getByRole('tab', { name: 'Billing' }).click();
  await openList(page);
  await expect(list(page).getByRole('tab', { name: 'Pick Up Orders (1)' })).toBeVisible();
});

test('a host who comes back to the list finds it where it was, whatever came in above', async ({
  openApp,
  page,
  sandbox,
}) => {
  const add = async (count: number, record = {}) => {
    const order = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'completed', ...record };
    // Awaiting each call keeps the order of creation, which decides the place in the list: the
    // marked order ends up beneath 20 newer ones and above 5 older ones.
    for (let index = 0; index < count; index++) await sandbox.control('POST', '/state/orders', order);
  };
  await add(5);
  // The total serves as a marker, a text by which this one row can be found again after its status
  // has changed.
  await add(1, { orderTotal: 777, status: 'reserved' });
  await add(20);
  await openApp('as=host');
  await openList(page);
  // Reaching the last row loads the next 15, so the count goes 15, 30 and then 38: the 26 orders
  // added here and 12 that the sandbox already had.
  for (const loaded of [15, 30]) {
    await expect(row(page, '')).toHaveCount(loaded);
    await row(page, '').last().scrollIntoViewIfNeeded();
  }
  await expect(row(page, '')).toHaveCount(38);
  const watched = row(page, '777');
  await watched.scrollIntoViewIfNeeded();
  // boundingBox measures from the top of the viewport, not of the list. The same y later means
  // that the scroll position has made up for rows inserted above.
  const place = (await watched.boundingBox())!.y;

  await watched.getByRole('button').first().click();
  await detail(page).getByRole('button', { name: 'Reject' }).click();
  await expect(detail(page).locator('.order-status')).toHaveText('Cancelled');
  // These come in while the detail page covers the list, so the list must take in two rows on top
  // and still hold its place when it is shown again.
  await add(2);
  await button(page, 'Back').click();
  await expect(row(page, '')).toHaveCount(40);
  // A precision of -1 allows a difference of less than 10 / 2 = 5 pixels. It is polled because the
  // rows may arrive before the scroll position has been put right.
  await expect.poll(async () => (await watched.boundingBox())?.y).toBeCloseTo(place, -1);
  await expect(watched).toContainText('Cancelled');

  await page.getByRole('tab', { name: 'Billing' }).click();
  await add(20);
  await openList(page);
  // All 60 rows (40 and the 20 new ones) must be there without any scrolling. Reloading just the
  // first page of 15 would lose the watched row.
  await expect(row(page, '')).toHaveCount(60);
  await expect.poll(async () => (await watched.boundingBox())?.y).toBeCloseTo(place, -1);

  // A search is a new question, so here the kept place must be given up and the results shown from
  // their first row.
  await page.getByPlaceholder('e.g. Customer Name').fill('Mia');
  await expect(row(page, '').first()).toBeInViewport();
});

test('a guest who was checked in is shown so at once, and in the list, however far down', async ({
  openApp,
  page,
  sandbox,
}) => {
  const order = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'completed' };
  // Fifteen newer orders fill the first page, so Mia's confirmed order comes into the list only
  // after the scroll below.
  for (let index = 0; index < 15; index++) await sandbox.control('POST', '/state/orders', order);
  await openApp('device=web&as=host');
  await openList(page);
  await row(page, '').last().scrollIntoViewIfNeeded();
  await expect(row(page, /Mia.*Confirmed/s)).toHaveCount(1);
  // The scanner reads the order; the order's own page gets no answer.
  await page.route('**/orders/3003', () => undefined);
  // Playwright tries the route added last first, and times: 1 retires it after one request. The
  // scanner's read thus goes through, while later reads fall to the handler above, which neither
  // continues nor fulfils and so leaves them hanging.
  await page.route('**/orders/3003', (route) => route.continue(), { times: 1 });
  await page.getByRole('button', { name: 'Scan QR Code' }).click();
  // With the page's own read hanging, this status has to come from what the scan already brought.
  await expect(detail(page).locator('.order-status')).toHaveText('Checked In');
  await button(page, 'Back').click();
  await expect(row(page, /Mia.*Checked In/s)).toHaveCount(1);
});

test('an order that was accepted stays so when the list gets an older answer', async ({ openApp, page, sandbox }) => {
  await openApp('as=host');
  await openList(page);
  await expect(row(page, 'Accept')).toHaveCount(1);
  await page.getByRole('tab', { name: 'Billing' }).click();
  const order = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'completed', orderTotal: 777 };
  await sandbox.control('POST', '/state/orders', order);
  // Holds one function per intercepted request; calling it delivers that answer to the page at a
  // moment the test chooses.
  const answers: (() => Promise<void>)[] = [];
  await page.route('**/orders/active?*', async (route) => {
    // The answer is fetched at once and only its delivery is put off, so it describes the orders
    // as they were before the Accept below.
    const response = await route.fetch();
    answers.push(() => route.fulfill({ response }));
  });
  await openList(page);
  // The entry is pushed after the fetch has finished. Accepting before that could let the
  // confirmed status into the answer, and the test would no longer deliver an outdated one.
  await expect.poll(() => answers.length).toBe(1);
  await button(page, 'Accept').click();
  await expect(row(page, /Leila.*Confirmed/s)).toHaveCount(1);
  await answers[0]();
  // The new order's row proves that the late answer has been taken in. Only then does the next
  // check say anything about Leila's order having kept its status.
  await expect(row(page, '777')).toHaveCount(1);
  await expect(row(page, /Leila.*Confirmed/s)).toHaveCount(1);
});

test('the open page of an order shows what became of a step whose answer was lost', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  await openList(page);
  // The first button in a row opens the order's page; Accept and Reject come after it.
  await row(page, 'Accept').getByRole('button').first().click();
  await expect(detail(page)).toContainText('Request Pending');
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/reject-order`, drop: 'after' });
  // A rule without times is spent after one request. The read that follows the lost answer fails,
  // and the later one, set off by the push, gets through.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/3004`, drop: true });
  await detail(page).getByRole('button', { name: 'Reject' }).click();
  await expect(shown(page, 'Error, Please try again later')).toBeVisible();
  // The server has already cancelled the order, but the page knows neither outcome, so it must
  // keep offering the step rather than claim that it worked.
  await expect(detail(page).getByRole('button', { name: 'Reject' })).toBeVisible();
  // The push names 3005 while the open page shows 3004: any notice for the host must make the page
  // ask after its own order again.
  const payload = 'type=reserved,orderId=3005';
  await sandbox.control('POST', '/push', { customerId: 1002, side: 'host', message: 'A new order', payload });
  await expect(detail(page).locator('.order-status')).toHaveText('Cancelled');
  await expect(detail(page).getByRole('button', { name: 'Reject' })).toHaveCount(0);
});

test('an order cancelled while its host was away asks for no answer', async ({ openApp, page, sandbox }) => {
  await openApp('as=host');
  await openList(page);
  await row(page, 'Accept').getByRole('button').first().click();
  await expect(detail(page).getByRole('button', { name: 'Accept', exact: true })).toBeVisible();
  // Nothing tells the open page of this change, so it has to find out by itself on the return.
  await sandbox.control('PATCH', '/state/orders/3004', { status: 'cancelled' });
  await comeBack(page);
  await expect(detail(page).locator('.order-status')).toHaveText('Cancelled');
  await expect(button(page, 'Accept')).toHaveCount(0);
});

test('an order that moved on while its host wrote to the guest shows so after the chat', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  await openList(page);
  await row(page, 'Confirmed').getByRole('button').first().click();
  await button(page, 'Chat').click();
  // Waiting until the chat covers the detail page makes sure that the return to the app happens
  // there, and that the detail page has to catch up when it is shown again.
  await expect(detail(page)).toBeHidden();
  await sandbox.control('PATCH', '/state/orders/3003', { status: 'cancelled' });
  await comeBack(page);
  await page.goBack();
  await expect(detail(page).locator('.order-status')).toHaveText('Cancelled');
});

test('a delivery is accepted and brought, a pickup refused, and an order refused by the card is named so', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  await openList(page);
  await button(page, 'Reject').click();
  await expect(row(page, 'Cancelled')).toHaveCount(1);
  await expect(page.getByRole('tab', { name: 'Pick Up Orders', exact: true })).toBeVisible();
  // toMatchObject demands the same length for arrays but lets objects hold more fields, so this
  // also proves that a single refusal was sent.
  expect(await sent(sandbox, 'reject-order')).toMatchObject([{ body: { orderId: 3004, comments: '' } }]);

  await page.getByRole('tab', { name: 'Delivery Orders (1)' }).click();
  // The rule answers in place of the order action, so the order still waits afterwards and the
  // second Accept, with the rule spent, can confirm it.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/confirm`, code: 'payment_error' });
  await button(page, 'Accept').click();
  await expect(shown(page, /from Delivery to Transaction failed$/)).toBeVisible();
  await button(page, 'Accept').click();
  await row(page, 'Confirmed').getByRole('button').click();

  await sandbox.control('POST', '/rules', { path: `${ORDERS}/delivered`, drop: true });
  await button(page, 'Mark as Delivered').click();
  await expect(shown(page, 'Error, Please try again later')).toBeVisible();
  await button(page, 'Mark as Delivered').click();
  await expect(detail(page).locator('.status')).toHaveText('Delivered');
  // The short timeout matters: with a longer wait, a toast that merely ran out by itself would
  // pass as well.
  await expect(page.locator('ion-toast')).toHaveCount(0, { timeout: 1000 }); // the failure is over
  await expect(button(page, 'Mark as Delivered')).toHaveCount(0);
  // The slash in users/1016 is escaped so that the key stays one segment of the path.
  const signal = await sandbox.control('GET', '/state/documents/users%2F1016');
  expect(JSON.stringify(signal)).toContain('"delivered"');
});

test('an order that comes in joins the open list', async ({ openApp, page, sandbox }) => {
  await openApp('as=host');
  await openList(page);
  await expect(row(page, 'Accept')).toHaveCount(1);
  const tab = page.getByRole('tab', { name: /^Orders/ });
  // One pickup and one delivery wait at the start, which makes 2. The order pushed below raises it
  // to 3, although the list in view shows pickups only.
  await expect(tab).toHaveText(/2/);
  const order = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'reserved' };
  const { id } = await sandbox.control<{ id: number }>('POST', '/state/orders', order);
  const payload = `type=reserved,orderId=${id}`;
  await sandbox.control('POST', '/push', { customerId: 1002, side: 'host', message: 'A new order', payload });
  await expect(row(page, 'Accept')).toHaveCount(2);
  await expect(tab).toHaveText(/3/);
});

test('an order that has moved on is named by its true status, and a refusal for what it is', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=host');
  await openList(page);
  // The refusal comes while the order is still pending. There is no new status to name, so the
  // general error shows and the buttons stay.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/reject-order`, code: 'not_allowed' });
  await button(page, 'Reject').click();
  await expect(shown(page, 'Error, Please try again later')).toBeVisible();
  await expect(button(page, 'Accept')).toBeVisible();
  // Changed behind the page's back: the row still offers Accept, and the click has to discover
  // that the order has expired.
  await sandbox.control('PATCH', '/state/orders/3004', { status: 'expired' });
  await button(page, 'Accept').click();
  await expect(shown(page, /from Request Pending to Reservation has been expired\.$/)).toBeVisible();
  await expect(row(page, 'Reservation has been expired.')).toHaveCount(1);

  await page.getByRole('tab', { name: 'Delivery Orders' }).click();
  await row(page, 'Accept').getByRole('button').first().click();
  // Waits until the page has loaded the order as pending; patching earlier would let it open with
  // the new status and leave no Accept to click.
  await expect(detail(page)).toContainText('Came a little late');
  await sandbox.control('PATCH', '/state/orders/3005', { status: 'auto_cancel_reservation' });
  await detail(page).getByRole('button', { name: 'Accept', exact: true }).click();
  await expect(shown(page, /from Delivery to Cancelled beacause you didn't accept/)).toBeVisible();
  await expect(detail(page).locator('.order-status')).toContainText('Cancelled');
  await expect(button(page, 'Accept')).toHaveCount(0);
  // Neither Accept led to a confirm, so the app has to look up the current status before sending
  // and stop when the order no longer waits.
  expect(await sent(sandbox, 'confirm')).toEqual([]);
});

test('an answer to the instructions is kept until the server has it', async ({ openApp, page, sandbox }) => {
  await openApp('as=host');
  await openList(page);
  await page.getByRole('tab', { name: 'Delivery Orders' }).click();
  await row(page, 'Accept').getByRole('button').first().click();
  await expect(detail(page)).toContainText('The bell is broken, please knock.');
  await button(page, 'reply').click();
  await page.getByRole('textbox', { name: 'Type Here...' }).fill('I will knock twice');
  // The first attempt is refused and nothing is stored, so the typed text must come back when the
  // reply is opened again.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/add-action-order`, code: 'not_found' });
  await button(page, 'Send').click();
  await expect(shown(page, 'Error, Please try again later')).toBeVisible();

  await button(page, 'reply').click();
  await expect(page.getByRole('textbox', { name: 'Type Here...' })).toHaveValue('I will knock twice');
  // times: 0 keeps the rule in force without limit. The server stores each reply but no answer
  // returns, so the page can learn of the success only by reading the order.
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/add-action-order`, drop: 'after', times: 0 });
  await button(page, 'Send').click();
  await expect(button(page, 'reply')).toHaveCount(0);
  expect(await sandbox.control('GET', '/state/orders/3005')).toMatchObject({ actionDescription: 'I will knock twice' });
});

test('the list searches, filters and pages, and shows no late answer to an older question', async ({
  openApp,
  page,
  sandbox,
}) => {
  for (let index = 0; index < 15; index++) {
    const order = { customerId: 1001, offerId: 201, orderActionType: 'pickup', status: 'completed' };
    await sandbox.control('POST', '/state/orders', order);
  }
  await openApp('as=host');
  await openList(page);
  await expect(row(page, 'Completed')).toHaveCount(15);
  await row(page, '').last().scrollIntoViewIfNeeded();
  await expect(row(page, 'Accept')).toHaveCount(1);

  await page.getByPlaceholder('e.g. Customer Name').fill('nobody');
  await expect(list(page)).toContainText('Currently you don’t have orders!');
  await button(page, 'Clear').click();
  await expect(row(page, 'Completed')).toHaveCount(15);

  await button(page, 'Filters').click();
  await page.getByRole('radio', { name: 'Confirmed' }).click();
  await button(page, 'Apply').click();
  // An array makes toHaveText check the number of rows too: exactly one may be left.
  await expect(row(page, '')).toHaveText([/Mia.*Confirmed/s]);

  // The query limits the hold to pickup requests, so the delivery list can load while the older
  // question is still open. The id is needed to release it later.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', {
    path: `${ORDERS}/active`,
    query: { orderActionType: 'pickup' },
    hold: true,
  });
  // Started before the click and awaited after it; otherwise the request could leave before anyone
  // listened.
  const asked = page.waitForRequest((request) => /orders\/active\?.*orderActionType=pickup/.test(request.url()));
  await button(page, 'Filters').click();
  await button(page, 'Clear Filters').click();
  const late = await asked;
  await page.getByRole('tab', { name: 'Delivery Orders' }).click();
  await expect(row(page, 'Accept')).toHaveCount(1);
  const deliveries = await row(page, '').allTextContents();
  await sandbox.control('POST', `/rules/${id}/release`);
  // Whether the page takes the answer or has given it up
  await (await late.response())?.finished();
  // Gives the page a frame in which to draw the late answer, should it wrongly use it.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  // Compared once, without retrying, because the point is that nothing has changed since the
  // snapshot.
  expect(await row(page, '').allTextContents()).toEqual(deliveries);
});

test('an order is cancelled with a reason and a confirmation, and with the comment as typed', async ({
  openApp,
  page,
  sandbox,
}) => {
  const orderDetail = { orderId: 3004, customerId: 1014, offerId: 201, paymentMethod: 'credit_card' };
  const params = encodeURIComponent(JSON.stringify({ orderDetail, preSelect: 'CANCEL' }));
  await openApp(`as=host&open=ChangeShippingStatusPage&params=${params}`);
  // Two spaces must count as no reason, so the form asks for one instead of going on to the
  // confirmation.
  await page.getByRole('textbox', { name: 'Comment' }).fill('  ');
  await button(page, 'Update').click();
  await expect(shown(page, /^Let us know the reason/)).toBeVisible();
  await button(page, 'Ok').click();

  await page.getByRole('textbox', { name: 'Comment' }).fill('Out of rice ');
  // The box starts out ticked, so this one click leads to notify: false in the body below.
  await page.getByRole('checkbox', { name: 'Notify User' }).click();
  await sandbox.control('POST', '/rules', { path: `${ORDERS}/update-status`, drop: true });
  // The first round meets the drop rule, so the form stays open with its comment. In the second
  // the rule is spent, the update is taken and the form closes.
  for (const isTaken of [false, true]) {
    await button(page, 'Update').click();
    await expect(shown(page, /^By cancelling this order, customer will be refunded/)).toBeVisible();
    await button(page, 'Continue').click();
    await expect(page.getByRole('textbox', { name: 'Comment' })).toHaveCount(isTaken ? 0 : 1);
    const message = isTaken ? 'Delivery status changed to cancelled' : /^An error has occurred while updating/;
    await expect(shown(page, message)).toBeVisible();
    await expect(page.locator('ion-alert')).toHaveCount(0);
  }
  const body = { orderId: 3004, shipStatus: 'cancelled', comments: 'Out of rice ', notify: false };
  // Both attempts carry the same body, and the space after 'rice' shows that the comment is not
  // trimmed on its way.
  expect(await sent(sandbox, 'update-status')).toMatchObject([{ body }, { body }]);
});

test('a notice opens an order of another kitchen, whose customer hears from that kitchen', async ({
  openApp,
  page,
  sandbox,
}) => {
  const create = async (kind: string, record: object) =>
    (await sandbox.control<{ id: number }>('POST', `/state/${kind}`, record)).id;
  // The kitchen belongs to 1002, the customer to whom the push below goes as host. Kitchen, menu
  // and order are created in this sequence because each needs the id of the one before.
  const businessId = await create('kitchens', { customerId: 1002, businessName: 'Sunday Table' });
  const offerId = await create('menus', { businessId, title: 'Pancakes' });
  const orderId = await create('orders', { customerId: 1001, offerId, orderActionType: 'pickup', status: 'confirmed' });

  await openApp('as=host');
  await openList(page);
  await expect(row(page, 'Accept')).toHaveCount(1);
  const payload = `type=reserved,orderId=${orderId}`;
  await sandbox.control('POST', '/push', { customerId: 1002, side: 'host', message: 'A new order', payload });
  await shown(page, 'A new order').click();
  await expect(detail(page)).toContainText('Pancakes');
  await button(page, 'Chat').click();
  await page.getByRole('textbox', { name: 'Message' }).fill('It is ready');
  await button(page, 'Send').click();
  await expect(page.getByRole('img', { name: 'Sent', exact: true })).toBeVisible();

  const talks = page.locator('page-chatlist .entry-main');
  await openApp('as=host&open=ChatlistPage');
  await expect(talks.first()).toHaveText(/^\s*M?\s*Mia.*Sunday Table.*It is ready\s*$/s);
  await openApp('as=customer&open=ChatlistPage');
  // The lookahead (?!.*Sunday) fails if the kitchen's name appears a second time: the customer
  // sees it once, as the partner of the talk, whereas the host's entry names both Mia and the
  // kitchen.
  await expect(talks.first()).toHaveText(/^\s*S?\s*Sunday Table(?!.*Sunday).*It is ready\s*1\s*$/s);
});

test.describe('in Spanish', () => {
  // Set for the whole block, since the locale belongs to the browser context and must be known
  // before the page is created.
  test.use({ locale: 'es' });

  test('the reviews of a guest stand under a Spanish heading', async ({ openApp, page }) => {
    await openApp('as=host');
    await page.getByRole('tab', { name: /^Pedidos/ }).click();
    await list(page).getByRole('button', { name: 'Mia' }).first().click();
    await expect(detail(page).getByRole('heading', { name: 'Reseñas' })).toBeVisible();
  });
});
