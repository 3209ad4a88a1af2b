/*
 * Places, cancels and rates orders through the sandbox's routes and checks the replies. Each test
 * gets a sandbox of its own with the clock set to noon UTC on 10 June 2025, so the dates are fixed
 * and changed records don't reach the next test. The helpers booking and delivery supply whole
 * bodies, of which a test overrides the fields it is about. Seeded records are read and changed
 * through the state routes, while the orders themselves take the customer's routes.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { booking, delivery } from '../testing/booking';
import { type Ask, startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let customer: Ask;
beforeEach(async () => {
  sandbox = await startSandbox();
  customer = sandbox.customer;
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-10T12:00:00Z', timezoneOffset: 0 });
});
afterEach(() => sandbox.close());

const change = (record: string, fields: object) => sandbox.guest(`PATCH /_sandbox/state/${record}`, fields);
/**
 * The default for ask is evaluated at each call, so it is the customer that beforeEach has just
 * assigned.
 */
const order = (body: object, ask = customer) => ask('POST /v2/api/public/orders/v2', body);

test('the server counts the price itself', async () => {
  // Two seats for 25 put the menu at 12.50 each, and the service charge of 1.25 is 5% of the
  // total.
  expect((await order(booking())).data.order).toMatchObject({
    offerStatus: 'reserved',
    shipStatus: 'pending',
    orderActionType: 'pickup',
    dineInStart: '2025-06-10T18:00:00.000',
    reservedSeats: 2,
    orderTotal: 25,
    orderServiceCharges: 1.25,
    shipPrice: 0,
    description: 'No onions, please.',
    businessName: "Omar's Home Kitchen",
    chatId: 1002,
  });
  // The deliveryFee of 1 in the body changes nothing. shipPrice is in hundredths while orderTotal
  // is not: 3 × 12.50 + 2.50 = 40.
  expect((await order(delivery({ paymentMethod: 'cash', deliveryFee: 1 }))).data.order).toMatchObject({
    offerStatus: 'delivery',
    deliveryHour: '2025-06-10T18:00:00.000',
    reservedSeats: 0,
    deliveryQuantity: 3,
    orderTotal: 40,
    orderServiceCharges: 0,
    shipPrice: 250,
    cardId: null,
    shippingAddress1: '1830 NW Flanders Street',
  });
  // shipPrice stays in hundredths for yen too: 30_000 is 300 of the 4500 in the total.
  const yen = { businessId: 106, paymentMethod: 'credit_card' };
  expect((await order({ ...delivery(yen), items: [{ offerId: 215 }] })).data.order).toMatchObject({
    orderTotal: 4500,
    orderServiceCharges: 181.25,
    shipPrice: 30_000,
    currency: 'JPY',
  });
});

/**
 * The optional record and fields are a change to make in the store before the order is sent;
 * without them the body alone causes the refusal.
 */
type Refusal = [code: string, body: object, record?: string, fields?: object];

test('an order is refused for the first thing that is in its way', async () => {
  const seats = { orderActionType: 'reservation' };
  // Each row is meant to run into one obstacle. A menu has to belong to the kitchen that the body
  // names: 204 is not_found with the default kitchen, but with businessId 102 it gets as far as
  // the check for cash. The card that ends in May 2025 has expired because the clock stands in
  // June.
  const refusals: Refusal[] = [
    ['not_registered', booking(), 'customers/1001', { email: '' }],
    ['email_not_verified', booking(), 'customers/1001', { isEmailVerified: false }],
    ['missing_fields', booking({ items: [] })],
    ['not_found', booking({}, 204)],
    ['not_found', booking(), 'menus/201', { isActive: false }],
    ['own_kitchen', booking(), 'kitchens/101', { customerId: 1001 }],
    ['kitchen_closed', booking(), 'kitchens/101', { closedForOrders: true }],
    ['kitchen_closed', booking(), 'kitchens/101', { isVerified: false }],
    ['menu_expired', booking({}, 203)],
    ['government_id_required', booking({ businessId: 105 }, 212)],
    ['pickup_not_available', booking(), 'menus/201', { isShipable: false }],
    ['pickup_not_available', booking({ orderActionType: '' }), 'kitchens/101', { pickupActive: false }],
    ['delivery_not_available', delivery(), 'kitchens/101', { deliveryActive: false }],
    ['seats_not_available', booking({ reservedSeats: 0 })],
    ['seats_not_available', booking({ reservedSeats: 21 })],
    ['seats_not_available', booking({ ...seats, businessId: 109, reservedSeats: 1 }, 222)],
    ['seats_not_available', delivery({ deliveryQuantity: 11 })],
    ['address_not_found', delivery({ addressId: 0 })],
    ['address_not_found', delivery(), 'addresses/11', { customerId: 1014 }],
    ['invalid_time', booking({ dineInStart: 'Invalid date' })],
    ['cash_not_accepted', booking({ paymentMethod: 'cash', businessId: 102 }, 204)],
    ['invalid_card', booking({ cardId: null })],
    ['invalid_card', booking({ cardId: 103 })],
    ['invalid_card', booking(), 'cards/101', { expYear: 2025, expMonth: 5 }],
    ['invalid_card', booking(), 'cards/101', { behaviour: 'order_refused' }],
  ];
  for (const [index, [code, body, record, fields = {}]] of refusals.entries()) {
    // The record is read before it is changed, so that its old values can be put back after the
    // order.
    const { body: before } = record ? await sandbox.guest(`GET /_sandbox/state/${record}`) : { body: {} };
    if (record) await change(record, fields);
    // Refusals come with HTTP 200 and carry their code in data. The index in the message tells
    // apart rows that expect the same code.
    expect(await order(body), `${code} (${index})`).toMatchObject({ http: 200, status: 'error', data: { code } });
    // Only the changed fields are restored. Without this step a later row would be refused for the
    // obstacle of an earlier one.
    if (record) await change(record, Object.fromEntries(Object.keys(fields).map((name) => [name, before[name]])));
  }
  // These three are the customer's seeded orders, so no refused call has left one behind.
  expect((await customer('GET /api/public/orders')).data.totalRecords).toBe(3);
});

// The clock stands at noon on Tuesday 10 June. The menu below is served on weekdays from Monday 9
// June and lists the hours 09 and 14; 14 June is a Saturday, and 18 June lies eight days ahead. An
// hour of today that has passed is accepted, and so is 14:00, although the serving ends at 13:59.
// An undefined code stands for an order that went through.
test.each([
  ['yesterday', '2025-06-09T18:00', 'invalid_time'],
  ['an hour of today that has passed', '2025-06-10T09:00', undefined],
  ['before the kitchen opens', '2025-06-10T08:59', 'invalid_time'],
  ['the last hour of the list, at which the kitchen closes', '2025-06-10T14:00', undefined],
  ['after it', '2025-06-10T15:00', 'invalid_time'],
  ['the next day of the schedule', '2025-06-11T11:00', undefined],
  ['a day off', '2025-06-14T11:00', 'invalid_time'],
  ['a day that nobody can see yet', '2025-06-18T11:00', 'invalid_time'],
])('an order for %s', async (_, dineInStart, code) => {
  await change('menus/201', {
    ...{ postedOn: '2025-06-09', startDate: '2025-06-09T09:00', endDate: '2025-06-09T13:59' },
    ...{ repeatSchedule: 'weekday', deliveryHours: null, availabilityHours: '[{"time":"09"},{"time":"14"}]' },
  });
  expect((await order(booking({ dineInStart: `${dineInStart}:00.000Z` }))).data.code).toBe(code);
});

test('seats that are taken are not sold again, and free ones are', async () => {
  // With the seeded two, this makes 17 of 20, which leaves 3: the next order for 4 is refused.
  expect((await order(booking({ reservedSeats: 15 }))).status).toBe('ok');
  // Two of the twenty are of seeded orders.
  expect((await order(booking({ reservedSeats: 4 }))).data.code).toBe('seats_not_available');
  // Takes exactly the last three seats.
  expect((await order(booking({ reservedSeats: 3 }))).status).toBe('ok');
  // Tomorrow's table is free again.
  const tomorrow = { dineInStart: '2025-06-11T18:00:00.000Z', dineInEnd: '2025-06-11T20:00:00.000Z' };
  // Seats are counted for each day, so all twenty can be had in a single order here.
  expect((await order(booking({ reservedSeats: 20, ...tomorrow }))).status).toBe('ok');
});

test('the cart is one order with a line for each menu, at the stored prices', async () => {
  const metaData = JSON.stringify({ variations: [{ title: 'Large', price: 15 }] });
  await change('menus/201', { metaData });
  // The line claims a price of 1, which the server must pass over for the stored price of the
  // variation with that title.
  const item = (offerId: number, title: string, qty: number) => {
    return { offerId, metaData: JSON.stringify({ variations: [{ title, price: 1, qty, inCart: true }] }) };
  };
  const cart = (items: object[], more: object = {}) =>
    customer('POST /api/public/orders', {
      ...{ businessId: 101, items, shipType: 'delivery', addressId: 11, cardId: 0, paymentMethod: 'cash' },
      ...more,
    });
  // 2 × 15 for the Large, 9 for menu 202 and 2.50 for delivery make 41.50. The line without
  // variations counts as one, hence a quantity of 3. No time is sent, and the order gets 13:00, an
  // hour after the clock.
  const placed = await cart([item(201, 'Large', 2), { offerId: 202, metaData: '{}' }]);
  expect(placed.data.order).toMatchObject({
    offerStatus: 'delivery',
    orderTotal: 41.5,
    shipPrice: 250,
    deliveryQuantity: 3,
    dineInStart: expect.stringContaining('2025-06-10T13:00'),
  });
  const { items } = (await customer(`GET /api/public/orders/${placed.data.order.orderId}`)).data;
  expect(items).toMatchObject([
    { offerTitle: 'Chicken Shawarma Plate', qty: 2 },
    { offerTitle: 'Falafel Box', qty: 1 },
  ]);
  // What is kept is the stored price and the quantity; the client's price and its inCart mark are
  // gone.
  expect(JSON.parse(items[0].metaData).variations).toEqual([{ title: 'Large', price: 15, qty: 2 }]);
  // A title that the menu doesn't have is refused, and so is a menu of another kitchen, on the
  // next line.
  expect((await cart([item(201, 'Huge', 1)])).data.code).toBe('invalid_item');
  expect((await cart([{ offerId: 204 }])).data.code).toBe('not_found');

  // Lines made to measure may share a title.
  const lines = [12, 15].map((price) => ({ title: 'Cake', price, qty: 1 }));
  // Both lines are called Cake, so finding the price by title alone would charge one of them
  // twice, as 24 or 30. The right sum is 12 + 15 = 27, with no fee for pickup.
  await change('menus/201', { metaData: JSON.stringify({ variations: lines }) });
  const both = { offerId: 201, metaData: JSON.stringify({ variations: lines }) };
  expect((await cart([both], { shipType: 'pickup' })).data.order.orderTotal).toBe(27);

  // A courier takes the way into account.
  await change('kitchens/101', { deliveryHandler: 'kitchnest' });
  // The fee rises from the 250 above to 400, so the total is 9 + 4 = 13.
  const courier = await cart([{ offerId: 202 }]);
  expect(courier.data.order).toMatchObject({ shipPrice: 400, orderTotal: 13 });
});

test('a customer cancels while nobody has answered, and reads only the own orders', async () => {
  const { orderId } = (await order(booking())).data.order;
  // The list gives the items of an order as text, whereas reading a single order gives an array of
  // lines.
  expect((await customer('GET /api/public/orders?status=reserved')).data.items).toMatchObject([
    { orderId, items: expect.stringContaining('Chicken Shawarma Plate') },
  ]);
  expect((await customer(`PUT /api/public/orders/${orderId}/v2/cancel`, { comments: 'Sorry' })).status).toBe('ok');
  // The first order has just been cancelled, and the seeded 3003 is past the point where its
  // customer can cancel.
  for (const id of [orderId, 3003]) {
    const again = await customer(`PUT /api/public/orders/${id}/v2/cancel`, { comments: '' });
    expect(again.data.code).toBe('not_cancellable');
  }
  // The host's alert has the type redeemed even for a cancellation; the message is what tells it.
  expect((await sandbox.host('GET /api/business/business-alerts')).data.items[0]).toMatchObject({
    type: 'redeemed',
    keyId: orderId,
    message: 'Mia cancelled <b>Chicken Shawarma Plate</b>.',
  });
  // Order 3004 is another customer's. The answer is the same as for an order that doesn't exist,
  // for reading and for cancelling.
  expect((await customer('GET /api/public/orders/3004')).data.code).toBe('not_found');
  expect((await customer('PUT /api/public/orders/3004/v2/cancel', {})).data.code).toBe('not_found');
});

test('a second rating of an order replaces the first', async () => {
  const key = '00000000-0000-4000-8000-000000000102';
  const rate = (rating: number, orderId = 3001) =>
    customer(`POST /api/public/rate-business/${key}`, { rating, comments: 'Lovely', orderId, isAnonymous: false });
  const count = async () => (await sandbox.guest('GET /_sandbox/state/reviews')).body.length;
  // The count stays the same even after the first call below, because order 3001 has a seeded
  // review already.
  const before = await count();
  expect((await rate(1)).status).toBe('ok');
  expect((await rate(4)).status).toBe('ok');
  expect(await count()).toBe(before);
  // The highest rating is 5.
  expect((await rate(6)).data.code).toBe('invalid_rating');
  // An order of another kitchen, and one of another customer.
  for (const id of [3002, 3004]) expect((await rate(5, id)).data.code).toBe('not_found');
});

test('a courier asks 3 and 1 for every kilometre begun', async () => {
  // The points lie 0.02 degrees of latitude apart, about 2.2 km, so three kilometres are begun: 3
  // + 3 × 1 = 6, which is 600 in hundredths.
  const way = 'PickupLatitude=45.5&PickupLongitude=-122.6&DropoffLatitude=45.52&DropoffLongitude=-122.6';
  const quote = await customer(`GET /api/public/customer/deliveries/qoute?${way}&PickupAddress=null`);
  expect(quote.data).toEqual({ fee: 600 });
});
