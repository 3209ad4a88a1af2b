/*
 * Exercises the dishes a host offers: posting, editing, reposting, suspending, photos, orders made
 * to measure and the border between hosts. Every test gets a new sandbox with the clock set to
 * noon, so the seeded dishes and expected dates are the same each time and the tests do not depend
 * on their order. Changes are made through the host session and checked through the host's lists,
 * the public customer view or the stored record.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { dish } from '../testing/dish';
import { type Ask, startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let host: Ask;
// The offset of 0 makes local time equal to UTC, which lets the tests compare hours directly.
beforeEach(async () => {
  sandbox = await startSandbox();
  host = sandbox.host;
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-10T12:00:00Z', timezoneOffset: 0 });
});
afterEach(() => sandbox.close());

/**
 * Six hours after the clock set above, so a dish with these times is still to come today.
 */
const EVENING = ['2025-06-10T18:00:00.000Z', '2025-06-10T21:00:00.000Z'] as const;

type Menu = { id: number };
/**
 * Keeps the order of the reply, because several tests check which dish stands first.
 */
const today = async (): Promise<number[]> =>
  (await host('GET /api/business/offers/GetTodayMenu')).data.item.map(({ id }: Menu) => id);
/**
 * The optional text is appended to the address as it is, so it must begin with an ampersand.
 */
const history = async (query = ''): Promise<number[]> =>
  (await host(`GET /api/business/offers?pageNumber=1&pageSize=10${query}`)).data.items.map(({ id }: Menu) => id);
const alertsOf = async (ask: Ask) => (await ask('GET /api/public/customer-alerts')).data.items;

test('a new dish stands first on the list of today, and its followers hear of it', async () => {
  const posted = await host('POST /api/business/offers/v2', dish(...EVENING, { notify: true, cookingTime: 25 }));
  const { offer } = posted.data.item;
  // Dates come back without the trailing Z that was sent. With an offset of 0 the hour stays 18.
  expect(offer).toMatchObject({
    title: 'Okra Stew',
    price: 9.5,
    discountedPrice: 9.5,
    qty: 500,
    cookingTime: 25,
    startDate: '2025-06-10T18:00:00.000',
    initDate: '2025-06-10T18:00:00.000',
    terminateDate: '2025-06-10T21:00:00.000',
    imageUrl: null,
    totalOrders: 0,
  });
  // Slots travel as JSON text inside the record. A start at 18:00 gives the number 18 and the
  // label '6 PM'.
  expect(JSON.parse(offer.slots)).toMatchObject([{ id: 1, description: '6 PM', time: 18 }]);
  expect(await today()).toEqual([offer.id, 201, 202]);
  // The first alert is read, so the new one must be at the head of the customer's list.
  expect((await alertsOf(sandbox.customer))[0]).toMatchObject({
    type: 'offer',
    keyId: offer.id,
    message: "Omar's Home Kitchen serves <b>Okra Stew</b> today.",
  });
});

test('a new dish is refused for what is missing or wrong', async () => {
  const refusals: [code: string, fields: object][] = [
    ['missing_fields', { title: '  ' }],
    ['missing_fields', { offerSlots: [] }],
    ['missing_fields', { offerSlots: undefined }],
    ['missing_fields', { startDate: 'soon' }],
    ['missing_fields', { metaData: '{variations' }],
    ['invalid_price', { price: 'nine' }],
    ['invalid_price', { discountedPrice: -1 }],
    ['not_found', { businessId: 102 }],
  ];
  // Both creation paths must refuse alike. A refusal is still an HTTP 200, with the reason in the
  // code, and the fields are passed as the message to show which case failed.
  for (const [code, fields] of refusals) {
    for (const path of ['/api/business/offers/v2', '/api/business/offers']) {
      const reply = await host(`POST ${path}`, dish(...EVENING, fields));
      expect(reply, JSON.stringify(fields)).toMatchObject({ http: 200, data: { code } });
    }
  }
  // None of the refused dishes may have been stored along the way.
  expect(await today()).toEqual([201, 202]);
});

test('an editor sends the whole record back: slots change, and what it may not change stays', async () => {
  const { item } = (await host('POST /api/business/offers/v2', dish(...EVENING))).data;
  // The first slot is sent back with its id and an earlier end, the second has no id and so counts
  // as new.
  const [slot] = JSON.parse(item.offer.slots);
  const offerSlots = [
    { ...slot, dineInEnd: '2025-06-10T19:00:00.000' },
    { dineInStart: EVENING[0], dineInEnd: EVENING[1] },
  ];
  // id, key and totalOrders are falsified on purpose and must be ignored, while the price of 11 is
  // accepted.
  const sent = { ...item.offer, id: 7, key: 'x', totalOrders: 99, isTodayMenuItem: true, price: 11, offerSlots };
  const changed = (await host(`PUT /api/business/offers/v2/${item.offer.id}`, sent)).data.item.offer;
  expect(changed).toMatchObject({ id: item.offer.id, key: item.offer.key, totalOrders: 0, price: 11 });
  // The known slot keeps id 1 and takes the new end; the added one receives the next id, 2.
  expect(JSON.parse(changed.slots)).toMatchObject([{ id: 1, dineInEnd: '2025-06-10T19:00:00.000' }, { id: 2 }]);

  // A slot is removed by sending its id with isDeleted. The one that stays keeps id 2 and is not
  // renumbered.
  const fewer = {
    ...changed,
    offerSlots: [
      { id: 1, isDeleted: true },
      { ...offerSlots[1], id: 2 },
    ],
  };
  const { slots } = (await host(`PUT /api/business/offers/${item.offer.id}`, fewer)).data.item.offer;
  expect(JSON.parse(slots)).toMatchObject([{ id: 2 }]);
});

test('a past dish comes back to the list of today by a repost, and leaves it when it is taken off', async () => {
  expect(await history()).toEqual([203]);
  const { offer, offerCategories, orderAndSales } = (await host('GET /api/business/offers/203')).data.item;
  expect(offerCategories).toContainEqual({ categoryId: 10 });
  expect(orderAndSales.totalOrders).toBeGreaterThan(0);
  // The old slot is moved to this evening with its id kept, so the repost changes an existing slot
  // and adds none.
  const offerSlots = [{ ...JSON.parse(offer.slots)[0], dineInStart: EVENING[0], dineInEnd: EVENING[1] }];
  const repost = { ...offer, startDate: EVENING[0], endDate: EVENING[1], offerSlots, oldStartDate: offer.startDate };
  expect((await host('PUT /api/business/offers/203', repost)).status).toBe('ok');
  // The reposted dish moves ahead of 201 and 202 although it is an old record.
  expect(await today()).toEqual([203, 201, 202]);

  const entry = { id: 203, time: '16', deliveryStartsAfter: '17' };
  await host('POST /api/business/offers/SuspendOrActivate', { offers: [entry], action: 'suspend' });
  expect(await today()).toEqual([201, 202]);
  // Taking a dish off removes it from today's list only; it can still be found in the history of
  // active offers.
  expect(await history('&offerType=active')).toContain(203);

  // Two days later the dish is put back with no dates in the request. It keeps its start hour of
  // 18 and moves to the new day, 12 June, while the two times in the entry are stored as sent.
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-12T12:00:00Z', timezoneOffset: 0 });
  await host('POST /api/business/offers/SuspendOrActivate', { offers: [entry], action: 'activate' });
  expect((await host('GET /api/business/offers/GetTodayMenu')).data.item[0]).toMatchObject({
    id: 203,
    startDate: '2025-06-12T18:00:00.000',
    orderBeforeTime: '16',
    deliveryStartsAfter: '17',
  });
});

test('a dish that ended early today is served at its usual hours once it is put back', async () => {
  // The sandbox ends the dish at noon, so its stored end is earlier than usual and activation has
  // to restore it.
  await sandbox.guest('POST /_sandbox/menus/201/end');
  const seen = async () => (await sandbox.customer('GET /api/public/offers/201')).data;
  expect(await seen()).toMatchObject({ isAvailableNow: 1 });
  await host('POST /api/business/offers/SuspendOrActivate', { offers: [{ id: 201 }], action: 'activate' });
  // Activation brings back the end at 23:59, and the value customers see goes from 1 to 2.
  expect(await seen()).toMatchObject({ isAvailableNow: 2, endDate: '2025-06-10T23:59:00.000' });
});

test('the photo list is replaced as a whole; photos that were not uploaded are left out', async () => {
  const stored = { mediaType: 'image', mediaUrl: `${sandbox.origin}/cdn/offers-media/a.jpg`, mimeType: 'jpeg' };
  // The second entry carries its picture inline instead of an uploaded address, so it must be
  // dropped.
  const media = [stored, { id: 'new', mediaType: 'image', mediaUrl: 'data:image/jpeg;base64,xx', base64URL: 'data:' }];
  await host('PUT /api/business/offers/media/202', { media });
  expect((await host('GET /api/business/offers-media/202/media')).data).toEqual([{ id: 203, ...stored }]);
  expect((await sandbox.customer('GET /api/public/offers/202')).data.offerImageUrl).toBe(stored.mediaUrl);
  // The store keeps '~' in place of the sandbox's origin, and replies put the current origin back.
  expect(sandbox.world.store.menus.need(202).photos[0].mediaUrl).toBe('~/cdn/offers-media/a.jpg');

  const { offer } = (await host('GET /api/business/offers/202')).data.item;
  // Sending the record back with a null imageUrl empties the photo list too.
  await host('PUT /api/business/offers/v2/202', { ...offer, imageUrl: null });
  expect((await host('GET /api/business/offers-media/202/media')).data).toEqual([]);
});

test('an order made to measure is in no list, and can be opened by both', async () => {
  // Two portions at 20 make the price of 40 sent below. The text must come back unchanged to the
  // host and the customer.
  const metaData = JSON.stringify({ variations: [{ title: 'Feast', price: 20, qty: 2 }], currency: 'USD' });
  // Start and end are the same moment as the clock, and no slots are sent, which an ordinary dish
  // would be refused for.
  const now = '2025-06-10T12:00:00.000Z';
  const order = { title: 'Custom Order', offerSlots: undefined, price: 40, discountedPrice: 40, metaData };
  const { data } = await host('POST /api/business/offers/custom', dish(now, now, order));
  expect(data).toMatchObject({ price: 40, metaData, offerType: 'custom' });
  // Today's list and both forms of the history are joined, so one check covers them all.
  expect([...(await today()), ...(await history()), ...(await history('&offerType=active'))]).not.toContain(data.id);
  expect((await host(`GET /api/business/offers/${data.id}`)).data.item.offer.id).toBe(data.id);
  expect((await sandbox.customer(`GET /api/public/offers/${data.id}`)).data).toMatchObject({ metaData });
});

test('the menus of other hosts are out of reach', async () => {
  for (const request of [
    'GET /api/business/offers/204',
    'PUT /api/business/offers/v2/204',
    'DELETE /api/business/offers/204',
    'GET /api/business/offers-media/204/media',
    'PUT /api/business/offers/media/204',
    'POST /api/business/offers/204/SuspendOrActivate',
    'GET /api/business/offers/offer-confirmed-customers/204',
  ]) {
    // One body serves every changing request: isActive is for the suspension and media for the
    // photo list.
    const body = request.startsWith('GET') ? undefined : { isActive: false, media: [] };
    expect(await host(request, body), request).toMatchObject({ http: 200, data: { code: 'not_found' } });
    // A customer session is turned away with a 401, whereas a host gets a 200 with not_found.
    expect(await sandbox.customer(request, body), request).toMatchObject({ http: 401 });
  }
  const entries = { offers: [{ id: 204 }], action: 'suspend' };
  expect((await host('POST /api/business/offers/SuspendOrActivate', entries)).data.code).toBe('not_found');
  // The dish does exist and customers can open it, so the refusals above come from ownership.
  const { data } = await sandbox.customer('GET /api/public/offers/204');
  expect(data).toMatchObject({ isAvailableNow: 2, offerImageUrl: expect.stringContaining('/cdn/') });
});
