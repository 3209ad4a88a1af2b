/*
 * Runs the app in a browser against a sandbox server and checks what incoming notices do: where a
 * tap leads, what changes on screen without a tap, and what is refreshed when the user comes back.
 * Tests reach the server through sandbox.control: paths under /state read or set records, and
 * /push sends a notice. Most tests start with openAs, which returns only once a device with a
 * token is registered, so a push sent afterwards has somewhere to go. Going away and coming back
 * is simulated in the page by setAway.
 */
import type { Page } from '@playwright/test';
import { test as base, expect, shown } from './support/test';

type Side = 'customer' | 'host';

/**
 * The fixture hands over a function instead of an opened app, so a test can first prepare the
 * sandbox state that the app should find when it starts.
 */
const test = base.extend<{ openAs: (side: Side) => Promise<void> }>({
  /** Opens the app and waits until notices reach it. */
  openAs: async ({ openApp, sandbox }, use) => {
    await use(async (side) => {
      await openApp(`as=${side}`);
      // Any token of at least one character will do, and other fields of the device are ignored.
      const device = expect.objectContaining({ side, deviceToken: expect.stringMatching(/./) });
      await expect.poll(() => sandbox.control('GET', '/state/devices')).toContainEqual(device);
    });
  },
});

/**
 * Each payload is paired with the element name of the page it must open. The test of many notices
 * takes the chat notice by its index 2, so changing the order here changes what that test pushes.
 */
const USERS = {
  customer: {
    id: 1001,
    notices: [
      { payload: 'type=order,orderId=3003', opens: 'page-my-offers' },
      { payload: 'type=review,orderId=3001', opens: 'page-order-detail' },
      { payload: 'type=chat,convId=parlavo_C-1001_KC-1002_K-101,username=Omar', opens: 'page-open-chat' },
    ],
  },
  host: { id: 1002, notices: [{ payload: 'type=delivery,orderId=3005', opens: 'page-deliverable-order-detail' }] },
};

/** Whether the user looks at another app. */
const setAway = (page: Page, isAway: boolean) =>
  page.evaluate((hidden) => {
    // An own property hides the browser's getter for document.hidden. It must be configurable, or
    // the second call, with another value, would throw.
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
    // Redefining the property fires no event, so listeners have to be told by hand.
    document.dispatchEvent(new Event('visibilitychange'));
  }, isAway);

for (const side of ['customer', 'host'] as const) {
  for (const isAway of [false, true]) {
    const place = isAway ? 'that came while the app was in the background' : 'in the open app';
    test(`a notice ${place} leads the ${side} to what it tells of, once`, async ({ openAs, page, sandbox }) => {
      const { id: customerId, notices } = USERS[side];
      // In the background case the notice is pushed and shown while the page counts as hidden, and
      // the tap comes only after the return. Otherwise it is tapped directly.
      const tapNotice = async (message: string, payload: string) => {
        if (isAway) await setAway(page, true);
        await sandbox.control('POST', '/push', { customerId, side, message, payload });
        await expect(shown(page, message)).toBeVisible();
        if (isAway) await setAway(page, false);
        await shown(page, message).click();
      };
      await openAs(side);
      for (const { payload, opens } of notices) {
        // The page name makes every message different, so the tap cannot land on the card of an
        // earlier notice.
        await tapNotice(`Look at ${opens}`, payload);
        // Only visible pages count, as covered ones may still be in the document.
        const opened = page.locator(opens).filter({ visible: true });
        await expect(opened).toHaveCount(1);
        await expect(page.locator('.loader')).toHaveCount(0); // while it covers the app, nothing goes back
        await page.goBack();
        // This is the "once" of the title: had the notice opened the page twice, one step back
        // would still leave a visible copy.
        await expect(opened).toHaveCount(0);
      }

      const isCustomer = side === 'customer' ? 'True' : 'False';
      await tapNotice('Was it completed?', `type=order_still_at_confirmed_state,keyId=3003,isCustomer=${isCustomer}`);
      const asks = page.locator('.custom-order-popup').filter({ hasText: 'Was it completed?' });
      // The same payload ends differently: after a return from the background the question pops
      // up, while in the open app the alerts page appears.
      await expect(isAway ? asks : page.locator('page-alerts')).toBeVisible();
    });
  }
}

test('what a customer sees follows a notice without a tap on it', async ({ openAs, page, sandbox }) => {
  await sandbox.control('PATCH', '/state/customers/1001', { isEmailVerified: false });
  await sandbox.control('PATCH', '/state/orders/3001', { status: 'reserved' });
  await openAs('customer');
  await page.getByRole('tab', { name: 'Orders' }).click();
  const list = page.locator('page-my-offers');
  const row = list.getByRole('article').filter({ hasText: 'Lamb Karahi' });
  await expect(row).toContainText('Request Pending');
  await sandbox.control('POST', '/orders/3001/status', { status: 'confirmed' });
  await expect(row).toContainText('Confirmed');

  // Two orders have this dish; the first in the list is 3003, whose status changes below while its
  // page is open.
  await list.getByRole('button', { name: 'Chicken Shawarma Plate' }).first().click();
  const order = page.locator('page-order-detail');
  await expect(order.locator('.ticket')).toBeVisible();
  await sandbox.control('POST', '/orders/3003/status', { status: 'checked_in' });
  await expect(order.locator('.state-panel')).toContainText('Checked In');
  await page.goBack();

  await page.getByRole('tab', { name: 'More' }).click();
  const hint = shown(page, 'Your email address is not verified yet.');
  await expect(hint).toBeVisible();
  await sandbox.control('POST', '/customers/1001/email', { verified: true });
  await expect(shown(page, /^Your account has been verified/)).toBeVisible();
  await expect(hint).toHaveCount(0);
});

test('the order of a notice comes above what the host is writing to another guest', async ({
  openAs,
  page,
  sandbox,
}) => {
  await openAs('host');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await page.getByRole('button', { name: /Leila/ }).first().click();
  await page.getByRole('button', { name: 'reply' }).click();
  const answer = page.getByRole('alertdialog').getByRole('textbox');
  await answer.fill('With pickles');
  const payload = 'type=delivery,orderId=3005';
  await sandbox.control('POST', '/push', { customerId: 1002, side: 'host', message: 'A new order', payload });
  await shown(page, 'A new order').click();
  // The number tells this page from the order of the other guest, which was opened before.
  const order = page.locator('page-deliverable-order-detail', { hasText: '#3005' });
  // A trial click checks that the button can be reached at its position but does not press it, so
  // the order stays unaccepted.
  await order.getByRole('button', { name: 'Accept' }).click({ trial: true }); // nothing lies over it
  await page.goBack();
  await expect(order).toHaveCount(0);
  await expect(answer).toHaveValue('With pickles');
});

test('the orders that a notice brings above a question lead back to it', async ({ openAs, page, sandbox }) => {
  await openAs('customer');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  const answer = page.getByRole('button', { name: 'Continue' });
  await expect(answer).toBeVisible();
  const notice = { customerId: 1001, side: 'customer', message: 'Accepted', payload: 'type=order,orderId=3003' };
  await sandbox.control('POST', '/push', notice);
  await shown(page, notice.message).click();
  await page.locator('page-my-offers').getByRole('button', { name: 'Back' }).click();
  // The trial leaves the logout question unanswered and only proves that it can be reached again.
  await answer.click({ trial: true }); // nothing lies over it
});

test('a host hears at once whether the kitchen is approved', async ({ openAs, page, sandbox }) => {
  await openAs('host');
  const unapproved = shown(page, /will be visible as soon as your Home Kitchen is approved/);
  // Refusal comes first, so the approval that follows has a visible message to remove.
  for (const approved of [false, true]) {
    await sandbox.control('POST', '/kitchens/101/approval', { approved });
    await expect(unapproved).toHaveCount(approved ? 0 : 1);
  }
});

test('a host who comes back sees how many orders wait now, and whether the kitchen is approved', async ({
  openAs,
  page,
  sandbox,
}) => {
  await openAs('host');
  // The count is part of the tab's accessible name, and the exact match keeps "Orders 1" from also
  // finding "Orders 10".
  const orders = (count: number) => page.getByRole('tab', { name: `Orders ${count}`, exact: true });
  await expect(orders(2)).toBeVisible();
  await setAway(page, true);
  await sandbox.control('PATCH', '/state/orders/3004', { status: 'cancelled' });
  await sandbox.control('PATCH', '/state/kitchens/101', { isVerified: false });
  await setAway(page, false);
  await expect(orders(1)).toBeVisible();
  await expect(shown(page, /will be visible as soon as your Home Kitchen is approved/)).toBeVisible();
});

test('whoever comes back finds the app up to date: account, permissions, number on the icon', async ({
  context,
  openApp,
  page,
  sandbox,
}) => {
  const allow = (notifications: 'authorized' | 'denied_always') => {
    // JSON contains quotes and commas, which do not belong in a cookie value, hence the encoding.
    const value = encodeURIComponent(JSON.stringify({ location: 'authorized', notifications }));
    return context.addCookies([{ name: 'phone-permissions', value, url: sandbox.url }]);
  };
  await allow('denied_always');
  await sandbox.control('PATCH', '/state/customers/1001', { isEmailVerified: false });
  // Not openAs: with notifications denied no device is registered, and openAs would wait for one
  // in vain.
  await openApp('as=customer');
  await page.getByRole('tab', { name: 'More' }).click();
  const hint = shown(page, 'Your email address is not verified yet.');
  await expect(hint).toBeVisible();
  expect(await sandbox.control('GET', '/state/devices')).toEqual([]);

  await setAway(page, true);
  await allow('authorized');
  // The badge and time zone are set to values the app has to overwrite: 3 must become 0, and Tokyo
  // must become a Pacific zone.
  await sandbox.control('PATCH', '/state/customers/1001', { isEmailVerified: true, badge: 3, timezone: 'Asia/Tokyo' });
  await setAway(page, false);
  await expect(hint).toHaveCount(0);
  const account = { badge: 0, timezone: expect.stringContaining('Pacific') };
  await expect.poll(() => sandbox.control('GET', '/state/customers/1001')).toMatchObject(account);
  await expect.poll(() => sandbox.control('GET', '/state/devices')).toMatchObject([{ customerId: 1001 }]);
  const notice = { customerId: 1001, side: 'customer', message: 'Your order was accepted', payload: 'type=order' };
  await sandbox.control('POST', '/push', notice);
  await expect(shown(page, notice.message)).toBeVisible();
});

test('many notices at once look like a few', async ({ openAs, page, sandbox }) => {
  await openAs('customer');
  const { id: customerId, notices } = USERS.customer;
  const { payload } = notices[2];
  for (const message of ['One', 'Two', 'Three', 'Four']) {
    await sandbox.control('POST', '/push', { customerId, side: 'customer', message, payload });
  }
  const cards = page.locator('top-notification .card');
  await expect(cards).toHaveCount(4);
  // All four cards stay in the document, but the visible ones must be exactly the last two, in the
  // order they were sent.
  await expect(cards.filter({ visible: true })).toHaveText([/Three/, /Four/]);
});
