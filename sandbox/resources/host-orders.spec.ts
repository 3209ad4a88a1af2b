/*
 * Drives the host's order routes end to end, against a sandbox started afresh for each test.
 * Orders are placed as a customer with place and moved along as the host with act, while news
 * tells which alerts came since its last call, together with the latest push. Because news moves
 * its own mark, a call made just before a step clears away what is not of interest. Orders such as
 * 3003 and 3005 exist as soon as the sandbox runs.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { booking, delivery } from '../testing/booking';
import { type Ask, startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let host: Ask;
beforeEach(async () => {
  sandbox = await startSandbox();
  host = sandbox.host;
  // A fixed noon in UTC keeps serving days and the 18:00 booking below the same on each run.
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-10T12:00:00Z', timezoneOffset: 0 });
});
afterEach(() => sandbox.close());

const place = async (body: object): Promise<number> =>
  (await sandbox.customer('POST /api/public/orders/v2', body)).data.order.orderId;
/**
 * Extra fields are spread last, so a test can override notify or comments. Order ids may go as
 * numbers or as text.
 */
const act = (action: string, orderId: number | string, more: object = {}) =>
  host(`POST /api/business/orders/${action}`, { orderId, customerId: 1001, notify: true, comments: '', ...more });
const statusOf = async (id: number) => (await sandbox.customer(`GET /api/public/orders/${id}`)).data.order.offerStatus;

/** What both sides have heard since the last call, alerts and pushes. */
let heard: number;
beforeEach(() => void (heard = 0));
async function news() {
  const { body: pushes } = await sandbox.guest('GET /_sandbox/pushes');
  const { body: alerts } = await sandbox.guest('GET /_sandbox/state/alerts');
  // Alert ids rise, so those above the mark are new. The mark then moves to the last alert, which
  // needs at least one alert to be present.
  const fresh = alerts.filter(({ id }: { id: number }) => id > heard);
  heard = alerts.at(-1).id;
  const last = fresh.map(({ side, type, keyId }: Record<string, unknown>) => `${side} ${type} ${keyId}`);
  return { alerts: last, push: pushes.at(-1)?.payload };
}

test('a pickup is ordered, accepted, paid and checked in', async () => {
  // Swallows the alerts that are there from the start, as heard begins at 0.
  await news();
  const id = await place(booking());
  expect(await news()).toEqual({ alerts: [`host redeemed ${id}`], push: `type=pickup,orderId=${id}` });

  expect((await act('check-in-confirmed', id)).data.code).toBe('order_changed');
  expect((await act('confirm', id)).data).toEqual({ status: 'confirmed' });
  expect(await news()).toEqual({ alerts: [`customer order ${id}`], push: `type=order,orderId=${id}` });
  expect((await sandbox.customer('GET /api/public/payments?limit=1')).data.items).toMatchObject([
    { amount: 26.25, status: 'success', last4: '4242', description: expect.stringContaining('charged for purchasing') },
  ]);

  // A second confirm gets HTTP 409, because status error under HTTP 200 means that the card
  // refused. A confirmed pickup cannot be marked delivered; it ends with the check-in.
  expect(await act('confirm', id)).toMatchObject({ http: 409 });
  expect((await act('delivered', id)).data.code).toBe('order_changed');
  expect((await act('check-in-confirmed', id)).data).toEqual({ status: 'checked_in' });
  expect(await news()).toEqual({ alerts: [`customer order ${id}`], push: `type=order,orderId=${id}` });
  expect(await statusOf(id)).toBe('checked_in');
});

test('a delivery is accepted, prepared, sent out and delivered', async () => {
  const id = await place(delivery({ paymentMethod: 'cash' }));
  expect((await news()).push).toBe(`type=delivery,orderId=${id}`);
  await act('confirm', id);
  expect((await act('check-in-confirmed', id)).data.code).toBe('order_changed');
  await act('update-status', id, { shipStatus: 'preparing', comments: 'In the oven' });
  // One alert comes from confirm and one from the status change, as act asks for notify unless
  // told otherwise.
  expect((await news()).alerts.slice(-2)).toEqual([`customer order ${id}`, `customer order ${id}`]);
  await act('update-status', id, { shipStatus: 'dispatched', notify: false });
  expect((await news()).alerts).toEqual([]);
  // The history begins at pending and keeps the dispatched step too, although nobody was notified
  // of it.
  expect((await host(`GET /api/business/shipping-history/${id}`)).data).toMatchObject([
    { shipStatus: 'pending' },
    { shipStatus: 'preparing', comments: 'In the oven' },
    { shipStatus: 'dispatched' },
  ]);
  expect((await act('delivered', id)).data).toEqual({ status: 'delivered' });
  // Order status and shipping status move apart: delivered leaves shipStatus at dispatched.
  expect((await sandbox.customer(`GET /api/public/orders/${id}`)).data.order).toMatchObject({
    offerStatus: 'delivered',
    shipStatus: 'dispatched',
  });
});

test('a card that refuses ends the order', async () => {
  // Card 102 is one that the sandbox refuses. The failed payment is recorded, the order ends as
  // payment_cancelled, and the customer is alerted even though the host gets an error.
  const id = await place(booking({ cardId: 102 }));
  await news();
  expect(await act('confirm', id)).toMatchObject({ http: 200, status: 'error', data: { code: 'payment_error' } });
  expect(await statusOf(id)).toBe('payment_cancelled');
  expect((await news()).alerts).toEqual([`customer order ${id}`]);
  expect((await sandbox.customer('GET /api/public/payments?limit=1')).data.items).toMatchObject([{ status: 'failed' }]);
});

test('a host rejects only what waits', async () => {
  // Order 3005 waits, so the first rejection goes through and the second finds it cancelled
  // already. Order 3003 is confirmed and so past rejecting.
  expect((await act('reject-order', '3005')).data).toEqual({ status: 'cancelled' });
  expect((await act('reject-order', 3005)).data.code).toBe('order_changed');
  expect((await act('reject-order', 3003)).data.code).toBe('order_changed');
});

// The columns are who answers, the answer, the status that follows and the alerts. A yes from
// either side completes the order and asks the customer for a review. A no disputes it, and the
// customer is alerted when it was the host who said so.
test.each([
  ['customer', true, 'completed', ['customer review 3003']],
  ['customer', false, 'disputed', []],
  ['host', true, 'completed', ['customer review 3003']],
  ['host', false, 'disputed', ['customer order 3003']],
] as const)('the %s says %s to "was it completed?"', async (side, reply, status, alerts) => {
  await sandbox.guest('POST /_sandbox/orders/3003/still-confirmed');
  const asked = await news();
  expect(asked.alerts.slice(-2)).toEqual([
    'customer order_still_at_confirmed_state 3003',
    'host order_still_at_confirmed_state 3003',
  ]);
  expect(asked.push).toBe('type=order_still_at_confirmed_state,keyId=3003,isCustomer=False');

  const path = side === 'host' ? '/api/business' : '/api/public';
  const answer = () =>
    sandbox[side](`POST ${path}/orders/confirmed-order-reply`, { orderId: '3003', customerId: 1002, reply });
  expect((await answer()).status).toBe('ok');
  expect(await statusOf(3003)).toBe(status);
  expect((await news()).alerts).toEqual(alerts);
  // One answer settles it. The code is order_already_disputed even after a yes.
  expect((await answer()).data.code).toBe('order_already_disputed');
});

test('nobody answers in time: both sides hear of it', async () => {
  await news();
  await sandbox.guest('POST /_sandbox/orders/3004/status', { status: 'auto_cancel_reservation', signal: true });
  expect(await news()).toEqual({
    alerts: ['customer order 3004', 'host redeemed 3004'],
    push: 'type=auto_cancel_reservation,orderId=3004',
  });
  expect((await sandbox.guest('GET /_sandbox/state/documents')).body).toContainEqual(
    expect.objectContaining({ data: { customer_order_status_changed: 'auto_cancel_reservation' } }),
  );
});

// A waiting delivery has the status delivery, and a waiting pickup the status reserved. A search
// that fits no guest gives an empty list, not an error.
test.each([
  ['orderActionType=delivery&orderStatus=delivery', [3005]],
  ['orderActionType=pickup&orderStatus=reserved', [3004]],
  ['orderActionType=pickup&orderStatus=confirmed&search=mi%20cust', [3003]],
  ['search=nobody', []],
])('the orders of a kitchen with %s', async (query, expected) => {
  const { items } = (await host(`GET /api/business/orders/active?shipType=all&${query}`)).data;
  expect(items.map(({ orderId }: { orderId: number }) => orderId)).toEqual(expected);
});

test('the record of an order names the guest and the dish, and leads to the guest', async () => {
  const id = await place(delivery());
  const { order, items } = (await host(`GET /api/business/orders/${id}`)).data.item.order;
  const { body: home } = await sandbox.guest('GET /_sandbox/state/addresses/11');
  expect(order).toMatchObject({
    ...{ status: 'delivery', customerId: 1001, firstName: 'Mia', shipType: 'delivery', isEmailVerified: true },
    ...{ latitude: home.latitude, longitude: home.longitude, isGovernmentIdVerified: false },
  });
  // The same lines travel twice, as JSON text inside the order and as a list beside it.
  expect(JSON.parse(order.items)).toEqual(items);
  expect(items[0].offerTitle).toBe('Chicken Shawarma Plate');
});

test('hosts rate their guests, one rating an order', async () => {
  const { customerKey } = (await host('GET /api/business/orders/3003')).data.item.order.order;
  const path = `/api/business/rate-customer/${customerKey}`;
  const before = (await host(`GET ${path}/reviews?pageSize=20`)).data.totalRecords;
  // Both ratings are for order 3003, so 5 replaces 1 and the total grows by one.
  for (const rating of [1, 5]) await host(`POST ${path}`, { rating, comments: `${rating}`, orderId: 3003 });
  const { items, totalRecords } = (await host(`GET ${path}/reviews?pageSize=20`)).data;
  expect(totalRecords).toBe(before + 1);
  expect(items[0]).toEqual({ name: "Omar's Home Kitchen", rating: 5, comment: '5' });
  expect((await host(`POST ${path}`, { rating: 5, orderId: 3001 })).data.code).toBe('not_found');
});

test('the orders of other kitchens are out of reach', async () => {
  const before = await sandbox.guest('GET /_sandbox/state/orders/3017');
  const actions = ['confirm', 'reject-order', 'delivered', 'check-in-confirmed', 'add-action-order', 'update-status'];
  for (const action of actions) {
    // The shipStatus is sent so that update-status fails on the kitchen and not on a missing
    // field.
    const reply = await act(action, 3017, { shipStatus: 'prepared' });
    expect(reply, action).toMatchObject({ http: 200, data: { code: 'not_found' } });
    expect(await sandbox.customer(`POST /api/business/orders/${action}`, { orderId: 3003 }), action).toMatchObject({
      http: 401,
    });
  }
  // The stored order must equal the copy taken at the start: a refusal writes nothing.
  expect((await sandbox.guest('GET /_sandbox/state/orders/3017')).body).toEqual(before.body);
});

test('once a serving has ended, its host may rate the guests', async () => {
  const last = async () => (await host('GET /api/businesses/check-status')).data.lastOfferCompletedId;
  const id = await place(booking({ dineInStart: '2025-06-10T18:00:00.000Z' }, 202));
  await act('confirm', id);
  await act('check-in-confirmed', id);
  // The booking is for 18:00 and the clock stands at noon, so the serving has not ended until the
  // sandbox ends it.
  expect(await last()).not.toBe(202);
  await sandbox.guest('POST /_sandbox/menus/202/end');
  expect(await last()).toBe(202);
  expect((await sandbox.customer('GET /api/public/offers/202')).data.isAvailableNow).toBe(1);
  const { customers } = (await host('GET /api/business/offers/offer-confirmed-customers/202')).data;
  expect(customers).toMatchObject([{ firstName: 'Mia', orderId: id }]);
});
