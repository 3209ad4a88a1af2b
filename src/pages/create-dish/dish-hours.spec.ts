/*
 * Checks how DishHours moves, refuses, lists and combines the hours of pickup and delivery, for
 * new dishes and for stored ones. The clock is fixed at 8 AM on 23 December 2026 in UTC, so that
 * local hours and ISO strings agree. A new DishHours starts at 11 to 22 for both, and the cases
 * count on these defaults. Rows of the common table are passed in, and the results are read back
 * as plain hours.
 */
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { Constants } from '../../consumer/services/backend/constants';
import { DishHours } from './dish-hours';

/**
 * The table starts at 1 AM, so hour 11 has index 10.
 */
const row = (hour: number) => Constants.hours[hour - 1];
/**
 * Month 11 is December. Hour 24 rolls over to midnight of the next day, which the midnight case
 * needs.
 */
const today = (hour: number) => new Date(2026, 11, 23, hour).toISOString();
const pickupOf = ({ slot }: DishHours) => [slot.dineInStart, slot.dineInEnd].map((it) => new Date(it).getHours());
const deliveryOf = ({ startTime, endTime }: DishHours) => [startTime, endTime].map(({ time }) => Number(time));

const MIDNIGHT = { time: '24', formattedTime: 'Midnight' };

/** Served on an earlier day. */
const stored = (fields: Partial<IHostOffer> = {}) =>
  ({
    isShipable: true,
    isDeliverable: true,
    slots: JSON.stringify([{ id: 5, dineInStart: '2026-12-20T17:30:00.000', dineInEnd: '2026-12-20T21:00:00.000' }]),
    deliveryHours: JSON.stringify([row(18), row(19), row(20)]),
    availabilityHours: null,
    ...fields,
  }) as IHostOffer;

describe('the hours of a dish', () => {
  beforeEach(() => {
    vi.stubEnv('TZ', 'UTC');
    vi.useFakeTimers({ now: new Date('2026-12-23T08:00:00Z') });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  // Each row gives the end and the start to set, then the pickup expected. A start at 15 is past
  // the end at 13, so the end becomes 15 + 2 = 17. From 22 on the sum is capped at 23, and a start
  // at 23 therefore equals its end.
  it.each([
    ['an earlier start keeps the end', [20, 15], [15, 20]],
    ['a later start moves the end two hours behind it', [13, 15], [15, 17]],
    ['a start at 10 PM ends at 11 PM', [20, 22], [22, 23]],
    ['a start at 11 PM leaves no time', [20, 23], [23, 23]],
  ])('of the pickup: %s', (_, [end, start], expected) => {
    const hours = new DishHours(true);
    // The end is set first, while the start is still 11, so that each one is accepted.
    expect(hours.setPickupEnd(row(end))).toBe(true);
    hours.setPickupStart(row(start));
    expect(pickupOf(hours)).toEqual(expected);
    expect(hours.findFault()).toBe(start === 23 ? 'PLEASE_SELECT_VALID_TIME_FORPICKUP' : undefined);
  });

  // The delivery moves by rows of the table instead: 22 has no second row after it, so the last
  // row, 23, is taken.
  it.each([
    ['a later start moves the end two hours behind it', [13, 15], [15, 17]],
    ['a start at 10 PM ends at 11 PM', [20, 22], [22, 23]],
  ])('of the delivery: %s', (_, [end, start], expected) => {
    const hours = new DishHours(true);
    expect(hours.setDeliveryEnd(row(end))).toBe(true);
    hours.setDeliveryStart(row(start));
    expect(deliveryOf(hours)).toEqual(expected);
  });

  it('refuse an end that is not after the start', () => {
    const hours = new DishHours(true);
    // 11 equals the default start, and an equal end is refused as well.
    expect([hours.setPickupEnd(row(11)), hours.setDeliveryEnd(row(11))]).toEqual([false, false]);
    expect([pickupOf(hours), deliveryOf(hours)]).toEqual([
      [11, 22],
      [11, 22],
    ]);
  });

  it('need a pickup or a delivery', () => {
    const hours = new DishHours(false);
    expect(hours.findFault()).toBe('PLEASE_SELECT_ONE_OPT');
    hours.deliverySegment = 'YES';
    expect(hours.findFault()).toBeUndefined();
    // The end stays at 22, as the start is not past it, and both are now the same.
    hours.setDeliveryStart(row(22));
    expect(hours.findFault()).toBe('PLEASE_SELECT_VALID_TIME_FOR_Delivery');
  });

  // With the pickup at 11 to 14, a delivery from 12 to 22 gives 11 to 14: the earlier start and
  // the earlier end. Its own end, 22, is still reported apart.
  it.each([
    ['without delivery', 'NO', [12, 20], [11, 14]],
    ['until the earlier end', 'YES', [12, 22], [11, 14]],
    ['from the earlier start', 'YES', [9, 13], [9, 13]],
  ] as const)('make the serving of today %s', (_, deliverySegment, [start, end], [first, last]) => {
    const hours = new DishHours(true);
    hours.setPickupEnd(row(14));
    // Written directly, past the setters, so that no time moves another. listHours() must follow,
    // because servingToday() reads the listed delivery hours.
    Object.assign(hours, { deliverySegment, startTime: row(start), endTime: row(end) });
    hours.listHours();
    expect(hours.servingToday()).toEqual({
      startDate: today(first),
      endDate: today(last),
      isDeliverable: deliverySegment === 'YES',
      ...(deliverySegment === 'YES' && { deliveryEndTime: today(end) }),
    });
  });

  it('of a stored dish are those of today, and the hours left alone stay as they are', () => {
    // The kitchen has no pickup, but the stored dish's own answer counts. Its start at 17:30 keeps
    // the half hour and moves to today.
    const hours = new DishHours(false, stored());
    expect([hours.pickupSegment, pickupOf(hours), deliveryOf(hours)]).toEqual(['YES', [17, 21], [18, 20]]);
    expect(hours.slot).toMatchObject({ id: 5, dineInStart: '2026-12-23T17:30:00.000Z' });
    hours.pickupSegment = 'NO';
    hours.listHours();
    expect(hours.availabilityHours).toBeNull();
  });

  it('may end at midnight, which the common table lacks', () => {
    const slots = JSON.stringify([{ dineInStart: '2026-12-20T17:00:00.000', dineInEnd: '2026-12-21T00:00:00.000' }]);
    // The midnight row among the delivery hours is what adds a 24 to the end hours, for the pickup
    // as well.
    const hours = new DishHours(true, stored({ slots, deliveryHours: JSON.stringify([row(23), MIDNIGHT]) }));
    hours.listHours();
    expect(hours.pickupEndRow).toEqual(MIDNIGHT);
    expect(hours.availabilityHours?.map(({ time }) => time)).toEqual(['17', '18', '19', '20', '21', '22', '23', '24']);
    expect(hours.servingToday().endDate).toBe(today(24));

    // 23:59 plus one minute is midnight too, but this dish has no midnight row, so the last row is
    // 23.
    const lateSlots = slots.replace('21T00:00', '20T23:59');
    expect(new DishHours(true, stored({ slots: lateSlots })).pickupEndRow).toEqual(row(23));
  });

  it('are compared by the clock, also when the wizard stays open past midnight', () => {
    const hours = new DishHours(true);
    // The slot made before still carries the 23rd. By full date, 10 AM on the 24th would come
    // after its start at 11; by the clock it does not. A start at 22 then equals the old end at
    // 22, though a day lies between them.
    vi.setSystemTime(new Date('2026-12-24T00:10:00Z'));
    expect(hours.setPickupEnd(row(10))).toBe(false);
    hours.setPickupStart(row(22));
    expect(hours.findFault()).toBe('PLEASE_SELECT_VALID_TIME_FORPICKUP');
  });
});
