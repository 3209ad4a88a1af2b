/*
 * Checks what customers see of menus: the feed with its filters, orders and groups, the details of
 * one menu, and the guests of a serving. The clock is fixed before the first test, so what is on
 * offer and the dates in the replies do not depend on the day of the run. The sandbox is shared,
 * and the test about suspending and removing takes menus 201 and 202 away, so the tests that
 * expect them must come before it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => {
  sandbox = await startSandbox();
  // The slots on 10 June and the return of menu 220 on 11 June are both counted from this time.
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-10T12:00:00Z', timezoneOffset: 0 });
});
afterAll(() => sandbox.close());

/**
 * In a grouped feed, offers holds the further menus of the same kitchen, and a menu inside a group
 * has an empty list of its own.
 */
interface Item {
  id: number;
  offers: Item[];
}

/**
 * Paging is turned off with minus one, so each case sees the complete order.
 */
const feed = async (query: string) =>
  (await sandbox.customer(`GET /v2/api/public/offers-feed/v4?pageSize=-1&pageNumber=-1&${query}`)).data;
const ids = ({ items }: { items: Item[] }) => items.map(({ id }) => id);

// Search ignores case, word order and outer spaces. Ordering by date follows the direction, so 201
// and 202 swap places, while descending distance still puts 201 before 202, as plain distance
// does.
test.each([
  ['searchTerm=%20KARAHI%20lamb%20', [204]],
  ['searchTerm=amina', [204, 205]],
  ['searchTerm=lebanese&orderBy=distance', [201, 202]],
  ['filterCategories=15,13&searchTerm=tofu', [210]],
  ['radiusInMeters=1000', [202, 201]],
  ['orderBy=distance&orderByDirection=desc&radiusInMeters=2000', [201, 202, 204, 205, 207, 208]],
  ['orderBy=date&orderByDirection=asc&radiusInMeters=1000', [202, 201]],
  ['orderBy=date&orderByDirection=desc&radiusInMeters=1000', [201, 202]],
  // Off today, so it comes after everything that is on offer now.
  ['orderBy=expiring_soon&searchTerm=r&radiusInMeters=5000', expect.arrayContaining([220])],
  ['searchTerm=nothing%20like%20this', []],
])('the feed with %s', async (query, expected) => {
  // An expected value may also be the arrayContaining matcher, which toEqual accepts; that case
  // checks only that 220 is present.
  expect(ids(await feed(query))).toEqual(expected);
});

test('the feed shows what ends first, and dishes of later days last', async () => {
  const found = ids(await feed('orderBy=expiring_soon'));
  expect(found[0]).toBe(202);
  expect(found.at(-1)).toBe(220);
});

test('menus of one kitchen come as one item, and pages count items', async () => {
  const path = 'GET /v1/api/public/offers-feed/v4?pageSize=5&orderBy=distance&groupDeals=true&pageNumber=';
  // Twelve items in pages of five make 5, 5 and 2, so page 3 is the last and page 4 is empty but
  // still ok. The total counts groups, not the menus inside them.
  const [first, third, fourth] = await Promise.all([1, 3, 4].map((page) => sandbox.customer(path + page)));
  expect(first.data).toMatchObject({ hasNextPage: true, totalRecords: 12 });
  expect(first.data.items[0]).toMatchObject({ id: 201, offers: [{ id: 202, offers: [] }] });
  expect(third.data).toMatchObject({ hasNextPage: false, items: [{ id: 226 }, { id: 241 }] });
  expect(fourth).toMatchObject({ status: 'ok', data: { items: [], hasNextPage: false } });
});

test('a menu tells what an order needs', async () => {
  const { data } = await sandbox.customer('GET /api/public/offers/215');
  expect(data).toMatchObject({
    isAvailableNow: 2,
    isHostable: true,
    isShipable: true,
    isDeliverable: true,
    deliveryActive: true,
    discountedPrice: 1400,
    businessCurrency: 'JPY',
    deliveryFee: 30_000,
    chatId: 1007,
    seatingCapacity: 20,
    reservedSeats: 0,
    offer: { id: 215 },
    shareUrl: `${sandbox.origin}/share/offers/${data.offer.shareUrl.slice(-36)}`,
  });
  // The slots are a JSON text inside the JSON reply and need a parse of their own, as the images
  // do below.
  expect(JSON.parse(data.slots)).toEqual([
    { id: 1, dineInStart: '2025-06-10T01:00:00.000', dineInEnd: '2025-06-10T23:59:00.000', reservedSeats: 0 },
  ]);
  expect(JSON.parse(data.images).data[0].mediaUrl).toBe(data.offerImageUrl);
  // The share address ends in the menu's key, 36 characters as in a UUID, and reading by that key
  // leads back to the same menu.
  const shared = await sandbox.customer(`GET /api/public/offers/key/${data.shareUrl.slice(-36)}`);
  expect(shared.data).toMatchObject({ id: 215, businessKey: data.businessKey });
});

// Only the named fields are compared, so each row pins what is special about one menu. Menu 203 is
// over, with 0 and no next date, while 220 has 1 because it is off today but returns tomorrow.
// Menu 224 has no image, which shows as empty texts and not as null.
test.each([
  [204, { offerStatus: '', isWishList: true, isSubscribed: true }],
  [201, { offerStatus: 'confirmed', isSubscribed: true }],
  [203, { isAvailableNow: 0, nextAvailableOn: null }],
  [207, { deliveryActive: false }],
  [210, { isShipable: false }],
  [218, { closedForOrders: true }],
  [220, { isAvailableNow: 1, nextAvailableOn: '2025-06-11T01:00:00.000' }],
  [222, { reservedSeats: 20 }],
  [224, { discountedPrice: 0, offerImageUrl: '', images: '' }],
])('menu %i is %o', async (id, expected) => {
  expect((await sandbox.customer(`GET /api/public/offers/${id}`)).data).toMatchObject(expected);
});

test('what its host suspends or removes is gone, and what a customer hides leaves only that feed', async () => {
  const found = async (ask = sandbox.customer) =>
    ids((await ask('GET /api/public/offers-feed/v4?radiusInMeters=1000&pageNumber=1&pageSize=30')).data);
  await sandbox.customer('POST /api/public/offers/202/block', {});
  expect(await found()).toEqual([201]);
  const email = 'other@example.com';
  // A second customer is needed to tell the two effects apart: hiding 202 changed only the first
  // one's feed, while suspending it changes this one's too.
  await sandbox.guest('POST /_sandbox/state/customers', { email, password: 'other-1' });
  const other = await sandbox.logIn('customer_email', email, 'other-1');
  expect(await found(other)).toEqual([202, 201]);

  await sandbox.host('POST /api/business/offers/202/SuspendOrActivate', { isActive: false });
  expect(await found(other)).toEqual([201]);
  // A menu that is gone still answers with HTTP 200 and puts not_found in the data, unlike a call
  // without a customer, which gets 401.
  expect(await other('GET /api/public/offers/202')).toMatchObject({ http: 200, data: { code: 'not_found' } });
  await sandbox.host('DELETE /api/business/offers/201');
  expect(await other('GET /api/public/offers/201')).toMatchObject({ data: { code: 'not_found' } });
  expect((await other('GET /api/public/offers-feed/get-total-offers-feed-count?latitude=45')).data).toBe(29);
  const categories = ids({ items: (await other('GET /api/public/offer-categories')).data });
  // The copy is needed because sort works in place and would compare the list with itself. The
  // comparator is needed because plain sort compares numbers as text.
  expect(categories).toEqual([...categories].sort((a, b) => a - b));
});

test('guests of a serving are shown to others, not to themselves', async () => {
  const guests = await sandbox.customer('GET /api/public/offers/222/confirmed-customers');
  // The array is compared as a whole, so there must be exactly one entry, and its 20 seats are the
  // 20 reserved seats of menu 222 above.
  expect(guests.data).toEqual([expect.objectContaining({ reservedSeats: 20, rating: expect.any(Number) })]);
});

test('every call needs a customer', async () => {
  // A host is logged in but not as a customer, so it gets the same 401 as a guest.
  for (const ask of [sandbox.guest, sandbox.host]) {
    expect(await ask('GET /api/public/offers/204')).toMatchObject({ http: 401, data: { code: 'unauthorized' } });
  }
});
