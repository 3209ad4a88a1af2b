/*
 * Tests the customer's lists through the API. One sandbox serves the whole run, so a change made
 * in one test lasts into the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

const ids = async (path: string) =>
  (await sandbox.customer(`GET ${path}`)).data.items.map(({ id }: { id: number }) => id);

test('the followed categories are exactly the marked ones', async () => {
  const path = '/api/public/category/subscription';
  const followed = async () =>
    (await sandbox.customer(`GET ${path}/`)).data
      .filter(({ isSubscribed }: { isSubscribed: boolean }) => isSubscribed)
      .map(({ id }: { id: number }) => id);
  expect(await followed()).toEqual([1, 16]);
  // Category 2 is marked, 1 is unmarked, 3 has no flag and 16 is not sent at all. Just 2 remains,
  // because the choice is replaced as a whole and a missing flag counts as no.
  const categoryList = [{ id: 2, isSubscribed: true }, { id: 1, isSubscribed: false }, { id: 3 }];
  await sandbox.customer(`POST ${path}`, { categoryList });
  expect(await followed()).toEqual([2]);
});

test('the wish list holds ended menus too, newest entry first', async () => {
  await sandbox.customer('POST /api/public/wishlist', { offerId: 203 });
  // Adding 203 again, this time as text, makes no second entry.
  await sandbox.customer('POST /api/public/wishlist', { offerId: '203' });
  expect(await ids('/api/public/wishlist')).toEqual([203, 204]);
  await sandbox.customer('DELETE /api/public/wishlist/204');
  expect(await ids('/api/public/wishlist')).toEqual([203]);
  expect((await sandbox.customer('POST /api/public/wishlist', { offerId: 9 })).data.code).toBe('not_found');
});

test('a hidden menu leaves the feed until it is shown again', async () => {
  const feed = '/api/public/offers-feed/v4?pageSize=-1&pageNumber=-1';
  await sandbox.customer('POST /api/public/offers/201/block');
  // toEqual fails on extra fields, so an entry of the hidden list is held to these three.
  expect((await sandbox.customer('GET /api/public/offers/blocked')).data.items).toEqual([
    { id: 201, title: 'Chicken Shawarma Plate', imageUrl: expect.stringContaining(`${sandbox.origin}/cdn/`) },
  ]);
  expect(await ids(feed)).not.toContain(201);
  await sandbox.customer('POST /api/public/offers/201/unblock');
  expect(await ids(feed)).toContain(201);
});

test('a kitchen can be blocked once no order is open there', async () => {
  const block = (businessId: number) => sandbox.customer('POST /api/public/block-business', { businessId });
  // An order still open at kitchen 101 stops the block; 102 has none.
  expect((await block(101)).data.code).toBe('transaction_in_progress');
  expect((await block(102)).status).toBe('ok');
  expect(await ids('/api/public/block-business?pageSize=-1&pageNumber=-1')).toEqual([102]);
  expect(await ids('/api/public/business-feed?pageSize=-1&pageNumber=-1')).not.toContain(102);
  // Blocking a kitchen also takes it off the followed ones, so 102 must not be listed here.
  expect(await ids('/api/public/subscriptions')).toEqual([101]);
  await sandbox.customer('POST /api/public/block-business/delete', { businessId: 102 });
  expect(await ids('/api/public/business-feed?pageSize=-1&pageNumber=-1')).toContain(102);
});
