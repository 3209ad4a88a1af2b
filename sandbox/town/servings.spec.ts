/*
 * Tests through HTTP requests on which day and at which hours a dish is served. A test sets the
 * clock and the host's UTC offset with `at`, posts a dish, moves the clock and reads the dish
 * again as a customer or from the host's list. The offset must be set before posting, because the
 * hours are kept relative to it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { dish } from '../testing/dish';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
// A new sandbox per test, so no clock or dish carries over. `void` drops the assigned value, as
// Vitest would run a returned function as teardown.
beforeEach(async () => void (sandbox = await startSandbox()));
afterEach(() => sandbox.close());

/** Sets the clock, and where the host's phone is: minutes east of UTC. */
async function at(now: string, utcOffset: number) {
  await sandbox.guest('POST /_sandbox/clock', { now });
  await sandbox.host('PUT /api/business/devices/phone', { utcOffset });
}

const post = async (menu: object): Promise<number> =>
  (await sandbox.host('POST /api/business/offers/v2', menu)).data.item.offer.id;
const seen = async (id: number) => (await sandbox.customer(`GET /api/public/offers/${id}`)).data;
const isOnTodaysList = async (id: number) =>
  (await sandbox.host('GET /api/business/offers/GetTodayMenu')).data.item.some(
    (menu: { id: number }) => menu.id === id,
  );

// 17:00 UTC at offset 60 is 18:00 at the kitchen. A day later, at offset 120, 18:00 there is 16:00
// UTC, so the hours move by 23 hours and not 24.
test('a dish keeps its hours on the kitchen clock when summer time begins', async () => {
  await at('2025-03-29T12:00:00Z', 60);
  const id = await post(dish('2025-03-29T17:00:00.000Z', '2025-03-29T19:00:00.000Z'));

  await at('2025-03-30T12:00:00Z', 120);
  expect(await seen(id)).toMatchObject({
    isAvailableNow: 2,
    startDate: '2025-03-30T16:00:00.000',
    endDate: '2025-03-30T18:00:00.000',
    dineInStart: '2025-03-30T16:00:00.000',
  });
});

test('an evening that ends after midnight UTC belongs to one local day', async () => {
  // Offset -420 is seven hours behind UTC: the dish runs from 17:00 to 21:00 on 10 June there,
  // though its UTC times fall on 11 June.
  await at('2025-06-10T19:00:00Z', -420);
  const id = await post(dish('2025-06-11T00:00:00.000Z', '2025-06-11T04:00:00.000Z'));
  const once = await post(dish('2025-06-11T00:00:00.000Z', '2025-06-11T04:00:00.000Z', { isRepeatable: false }));
  expect(await seen(id)).toMatchObject({ isAvailableNow: 2, startDate: '2025-06-11T00:00:00.000' });

  // 11 in the evening there: over for customers, still today's for the host.
  await at('2025-06-11T06:00:00Z', -420);
  expect(await seen(id)).toMatchObject({
    isAvailableNow: 1,
    startDate: '2025-06-12T00:00:00.000',
    nextAvailableOn: '2025-06-11T17:00:00.000',
  });
  expect(await seen(once)).toMatchObject({ isAvailableNow: 0, endDate: '2025-06-11T04:00:00.000' });
  expect(await isOnTodaysList(once)).toBe(true);

  // Half past midnight there: the single serving now belongs to yesterday, while the repeating
  // dish has a new one today.
  await at('2025-06-11T07:30:00Z', -420);
  expect(await isOnTodaysList(once)).toBe(false);
  expect(await isOnTodaysList(id)).toBe(true);
});

test('a guest who comes after midnight sits at the table of the evening before', async () => {
  await at('2025-06-10T12:00:00Z', 0);
  const night = ['2025-06-10T22:00:00.000Z', '2025-06-11T02:00:00.000Z'] as const;
  const id = await post(dish(...night));
  await sandbox.customer('POST /api/public/orders/v2', {
    businessId: 101,
    items: [{ offerId: id }],
    orderActionType: 'reservation',
    reservedSeats: 3,
    dineInStart: '2025-06-11T00:30:00.000Z',
    paymentMethod: 'cash',
  });
  // 00:30 lies before the end of the evening of 10 June and before the start of the next one at
  // 22:00, so the seats count for 10 June.
  expect(await seen(id)).toMatchObject({ reservedSeats: 3, offerStatus: 'reserved' });
  await at('2025-06-11T12:00:00Z', 0);
  expect(await seen(id)).toMatchObject({ reservedSeats: 0, offerStatus: '' });
});

// 13 June 2025 is a Friday, so "weekday" skips to Monday the 16th. A limit of 0 days allows no
// repeat, and "off" matches no schedule.
test.each([
  ['weekday', 30, 1, '2025-06-16T17:00:00.000'],
  ['weekend', 30, 1, '2025-06-14T17:00:00.000'],
  ['daily', 30, 1, '2025-06-14T17:00:00.000'],
  ['daily', 1e99, 1, '2025-06-14T17:00:00.000'],
  ['daily', 0, 0, null],
  ['off', 30, 0, null],
])('a dish of Friday that repeats "%s" for %i days', async (repeatSchedule, cancelRepeatAfterDays, available, next) => {
  await at('2025-06-13T12:00:00Z', 0);
  const hours = ['2025-06-13T17:00:00.000Z', '2025-06-13T21:00:00.000Z'] as const;
  const id = await post(dish(...hours, { repeatSchedule, cancelRepeatAfterDays }));
  // Exactly the end of the serving, which already counts as over.
  await at('2025-06-13T21:00:00Z', 0);
  expect(await seen(id)).toMatchObject({ isAvailableNow: available, nextAvailableOn: next });
});

test('long after the last repeat, the menu shows its last serving', async () => {
  await at('2025-06-13T12:00:00Z', 0);
  const hours = ['2025-06-13T17:00:00.000Z', '2025-06-13T21:00:00.000Z'] as const;
  const id = await post(dish(...hours, { repeatSchedule: 'weekend', cancelRepeatAfterDays: 4 }));
  await at('2025-08-01T12:00:00Z', 0);
  // Four days of repeating end on Tuesday 17 June; looking back from there, the last weekend day
  // is Sunday the 15th.
  expect(await seen(id)).toMatchObject({ isAvailableNow: 0, endDate: '2025-06-15T21:00:00.000' });
});
