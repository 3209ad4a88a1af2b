/*
 * Checks the seeded data as the app meets it, mostly through HTTP and in places straight from the
 * store. One sandbox serves all tests, so they share its clock and its data. The first group sets
 * the clock to three moments in different time zones, and the second sets `now` back to null
 * before each test. The last test seeds the world anew around another city, so tests that count on
 * Portland belong before it.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

interface Menu {
  id: number;
  businessId: number;
  offerTitle: string;
  discountedPrice: number;
  isAvailableNow: number;
  offerImageUrl: string;
  endDate: string;
  dineInStart: string;
  reservedSeats: number;
  slots: string;
  offers: Menu[];
}

const portland = 'latitude=45.5231&longitude=-122.6765';
/**
 * Nested `offers` are lifted up beside the menu that holds them, one level deep, so counts and
 * searches cover both.
 */
const feed = async (): Promise<Menu[]> => {
  const query = `searchTerm=&${portland}&pageNumber=1&pageSize=30&orderBy=distance&groupDeals=true`;
  const { items } = (await sandbox.customer(`GET /api/public/offers-feed/v4?${query}`)).data;
  return items.flatMap((item: Menu) => [item, ...item.offers]);
};
const find = async (id: number) => (await feed()).find((menu) => menu.id === id)!;

// What a customer sees must not depend on when and where somebody tries the app.
describe.each([
  ['2030-01-15T20:00:00Z', -480],
  ['2030-07-15T04:00:00Z', 330],
  ['2031-02-28T23:30:00Z', 60],
])('at %s, %i minutes east', (now, timezoneOffset) => {
  // Gives the local wall time of a UTC time written without its "Z". With 60 minutes,
  // 2031-02-28T23:30:00 becomes 2031-03-01T00:30:00.000Z; the "Z" in the result is mere notation.
  const wall = (time: string) => new Date(Date.parse(`${time}Z`) + timezoneOffset * 60_000).toISOString();

  beforeEach(async () => {
    await sandbox.guest('POST /_sandbox/clock', { now, timezoneOffset });
    await sandbox.customer('PUT /api/public/customers/1001', { timezoneOffset });
  });

  it('all dishes are on offer, at their local hours', async () => {
    const menus = await feed();
    expect(menus).toHaveLength(31);
    expect(menus.filter(({ isAvailableNow }) => isAvailableNow !== 2).map(({ id }) => id)).toEqual([220]);
    // The "Z" is cut off because `wall` adds its own. The local day counts, not the UTC day: in
    // the third case it is already 2031-03-01.
    const today = wall(now.slice(0, -1)).slice(0, 10);
    const wide = await find(201);
    expect([wall(wide.dineInStart), wall(wide.endDate)]).toEqual([`${today}T01:00:00.000Z`, `${today}T23:59:00.000Z`]);
    expect(wall((await find(202)).dineInStart)).toBe(`${today}T17:00:00.000Z`);
  });

  it('the full table is full, the waiting orders lie ahead', async () => {
    expect((await find(222)).reservedSeats).toBe(20);
    const { items } = (
      await sandbox.host('GET /api/business/orders/active?shipType=all&orderStatus=all&pageNumber=1&pageSize=15')
    ).data;
    const ahead = items.filter(({ orderId }: { orderId: number }) => [3003, 3004, 3005].includes(orderId));
    // Counted from the start of the current hour: at 23:30 that is 23:00, so an order two hours
    // ahead starts at 01:00. The list may come in any order, hence the sort before comparing.
    const hour = Math.floor(Date.parse(now) / 3_600_000) * 3_600_000;
    const hours = ahead.map(
      (order: { dineInStart: string }) => (Date.parse(`${order.dineInStart}Z`) - hour) / 3_600_000,
    );
    expect(hours.sort()).toEqual([2, 3, 3]);
  });
});

describe('the seeded world', () => {
  beforeEach(() => sandbox.guest('POST /_sandbox/clock', { now: null }));

  it('has a picture for every photo that it names', async () => {
    const state = JSON.stringify([
      sandbox.world.store.kitchens.all(),
      sandbox.world.store.menus.all(),
      sandbox.world.store.customers.all(),
    ]);
    // A path ends at a quote or backslash, as the state is JSON text, and loses its "~". The
    // minimum of 50 keeps the loop from passing because nothing matched.
    const paths = new Set([...state.matchAll(/~(\/cdn\/[^"\\]+)/g)].map(([, path]) => path!));
    expect(paths.size).toBeGreaterThan(50);
    for (const path of paths) expect((await fetch(sandbox.origin + path)).status, path).toBe(200);
  });

  // The parts must add up: 42 in cash and 148 by card make 190. A change to the seeded orders can
  // move every figure here.
  it('leaves the ready host 129.00 to be paid out', async () => {
    expect((await sandbox.host('GET /api/business/billing')).data).toMatchObject({
      remittance: { totalAmount: 190, ordersCount: 12, payableAmount: 129 },
      remitanceDetails: { CashTotalAmount: 42, CreditCardTotalAmount: 148 },
    });
  });

  it('has reviews for three pages', async () => {
    const path = `/api/public/business/${sandbox.world.store.kitchens.need(102).key}/reviews`;
    // All four pages are asked for at once; `Promise.all` keeps their order. The page past the end
    // is an empty list, not an error.
    const sizes = [1, 2, 3, 4].map(
      async (page) => (await sandbox.customer(`GET ${path}?pageNumber=${page}&pageSize=10`)).data.items.length,
    );
    expect(await Promise.all(sizes)).toEqual([10, 10, 3, 0]);
  });

  it('opens without prompts: the rated orders and dishes are marked', async () => {
    const { lastCompleteOrder } = (await sandbox.customer('GET /api/public/customers/app-data')).data;
    const { lastOfferCompletedId } = (await sandbox.host('GET /api/businesses/check-status')).data;
    for (const path of [
      `ratings-review/${lastCompleteOrder}-RATE-A-KITCHEN`,
      `ratings-review/${lastOfferCompletedId}-RATE-A-GUEST`,
    ]) {
      expect((await sandbox.guest('POST /store/get', { path })).body, path).toMatchObject({ exists: true });
    }
  });

  it('can stand anywhere', async () => {
    await sandbox.guest('POST /_sandbox/reset', {
      seed: 'full',
      place: { latitude: 40.4168, longitude: -3.7038, city: 'Madrid' },
    });
    // The kitchen lies slightly north of the given 40.4168, so this shows that it moved along with
    // the centre.
    expect(sandbox.world.store.kitchens.need(101)).toMatchObject({
      city: 'Madrid',
      latitude: expect.closeTo(40.424, 3),
    });
  });
});
