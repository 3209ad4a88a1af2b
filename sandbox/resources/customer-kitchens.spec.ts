/*
 * Exercises the customer's view of kitchens: the feed with its searches and orders, one kitchen's
 * page, its menus, reviews and ratings, and following. The tests share one sandbox and run in
 * order, and some leave changes behind, so an expected list holds only for the state at its place
 * in the file. Some paths take a kitchen's number and others its long key, which is built from the
 * number here.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => {
  sandbox = await startSandbox();
  sandbox.world.clock.set(new Date().setHours(12)); // in the last minute of a day no dish is left
});
afterAll(() => sandbox.close());

/**
 * Padding to twelve digits completes the UUID form: 106 becomes
 * 00000000-0000-4000-8000-000000000106.
 */
const key = (id: number) => `00000000-0000-4000-8000-${String(id).padStart(12, '0')}`;
/**
 * Minus one for both values turns paging off, and the whole list comes as one page.
 */
const everything = 'pageSize=-1&pageNumber=-1';

/** Ids of a list, in order. */
const ids = async (path: string) =>
  (await sandbox.customer(`GET ${path}`)).data.items.map(({ id }: { id: number }) => id);

// A page past the end is empty, not an error. Descending distance starts with the same kitchens as
// the default, because the direction counts only for names. Search words match in any order and
// case, and daniel finds 112 twice because each of its two locations is a row.
test.each([
  ['pageSize=3', [101, 102, 103]],
  ['pageSize=3&pageNumber=2', [112, 104, 105]],
  ['pageSize=40&pageNumber=2', []],
  ['pageSize=2&orderBy=distance&orderByDirection=desc', [101, 102]],
  ['pageSize=2&orderBy=name&orderByDirection=asc', [102, 110]],
  ['pageSize=2&orderBy=date&orderByDirection=desc', [101, 102]],
  ['pageSize=2&latitude=undefined&longitude=null&searchTerm=', [101, 102]],
  ['searchTerm=%20%20kitchen%20PRIYA%20', [107]],
  ['searchTerm=daniel', [112, 112]],
  ['searchTerm=nobody', []],
  ['searchType=subscribed', [101, 102]],
  ['searchInCategories=17', [103]],
])('the kitchen feed with %s', async (query, expected) => {
  expect(await ids(`/api/public/business-feed?${query}`)).toEqual(expected);
});

test('the feed starts at the point of the query, with one row for each location', async () => {
  // Nearest first from this point puts a location of kitchen 112 last. The 13 rows have 13
  // different location keys, although that kitchen appears twice.
  const { data } = await sandbox.customer(
    `GET /api/public/business-feed?${everything}&latitude=45.6&longitude=-122.68`,
  );
  expect(data).toMatchObject({ totalRecords: 13, hasNextPage: false });
  expect(data.items.at(-1).id).toBe(112);
  expect(new Set(data.items.map(({ locationKey }: { locationKey: string }) => locationKey)).size).toBe(13);
});

test('a kitchen shows what customers need, with the fee in hundredths', async () => {
  const { data } = await sandbox.customer(`GET /v1/api/public/business/${key(106)}`);
  // The fee stays in hundredths even for the yen, which has no smaller unit in use: 30000 stands
  // for 300 yen.
  expect(data).toMatchObject({
    ...{ id: 106, businessCurrency: 'JPY', deliveryFee: 30000, activeOffers: 2, googlePlaceId: null, code: null },
    shareUrl: `${sandbox.origin}/share/business/${key(106)}`,
  });
  expect(JSON.parse(data.categoriesList).data[0]).toEqual({
    categoryId: expect.any(Number),
    categoryTitle: expect.any(String),
  });
  const { business, locations } = (await sandbox.customer(`GET /api/public/business/v2/${key(112)}`)).data;
  expect([business.id, locations.length]).toEqual([112, 2]);
  expect((await sandbox.customer('GET /api/public/business/nothing')).data.code).toBe('not_found');
});

// Approval is given back before the removal, so the final not_found comes from isDeleted alone.
// Kitchen 104 stays removed afterwards, which is why the feed cases that expect it have to run
// before this test.
test('blocked and unapproved kitchens are in no list, but can be read; removed ones cannot', async () => {
  const path = '/_sandbox/kitchens/104';
  await sandbox.guest(`POST ${path}/approval`, { approved: false });
  expect(await ids(`/api/public/business-feed?${everything}`)).not.toContain(104);
  expect((await sandbox.customer(`GET /api/public/business/${key(104)}`)).status).toBe('ok');
  await sandbox.guest(`POST ${path}/approval`, { approved: true });
  await sandbox.guest('PATCH /_sandbox/state/kitchens/104', { isDeleted: true });
  expect((await sandbox.customer(`GET /api/public/business/${key(104)}`)).data.code).toBe('not_found');
});

test('its menus are either still to come or history', async () => {
  // Sorted before comparing, since only membership matters here and not the order of the feed.
  expect((await ids(`/api/public/business/101/${key(1011)}/feed`)).sort()).toEqual([201, 202]);
  expect(await ids(`/api/public/business/101/${key(1011)}/history-feed`)).toEqual([203]);
});

test('reviews come newest first until a page is empty, and ratings are counted', async () => {
  // The 23 reviews fill two pages of ten and leave 3 for the third. Page 4 is empty but still a
  // normal reply, so the app can ask on until nothing comes.
  const page = async (number: number) =>
    (await sandbox.customer(`GET /api/public/business/${key(102)}/reviews?pageNumber=${number}&pageSize=10`)).data;
  const [first, third, fourth] = [await page(1), await page(3), await page(4)];
  expect([first.items.length, third.items.length, fourth.items.length]).toEqual([10, 3, 0]);
  expect([first.hasNextPage, third.hasNextPage]).toEqual([true, false]);
  expect(first.items[0].dateAdded > first.items[9].dateAdded).toBe(true);
  const { ratings, totalCount } = (await sandbox.customer(`GET /api/public/business/${key(102)}/ratings`)).data;
  const counted = ratings.reduce((sum: number, one: { rating: number; count: number }) => sum + one.count, 0);
  expect([counted, totalCount]).toEqual([23, expect.any(Number)]);
});

test('following is idempotent and ends', async () => {
  const follow = (what: string) => sandbox.customer(`POST /api/public/subscriptions/${what}`, { businessId: 105 });
  const count = async () => (await sandbox.customer(`GET /api/public/business/${key(105)}`)).data.subscribersCount;
  const before = await count();
  // Following by number and then by key reaches the same kitchen, so the count rises by one and
  // not by two.
  await follow('add');
  await follow(`key/${key(105)}`);
  expect(await count()).toBe(before + 1);
  expect(await ids('/api/public/subscriptions?orderby=name&pageSize=40')).toEqual([102, 105, 101]);
  // The page asks for the newest ones this way.
  const newest = '/api/public/subscriptions?orderByDirection=asc&orderby=date&pageSize=40';
  // The direction does not turn this round: ordering by date puts the newest kitchen first even
  // with asc.
  expect(await ids(newest)).toEqual([101, 102, 105]);
  await follow('delete');
  await follow('delete');
  expect(await count()).toBe(before);
  expect((await sandbox.customer('POST /api/public/subscriptions/add', { businessId: 1 })).data.code).toBe('not_found');
});
