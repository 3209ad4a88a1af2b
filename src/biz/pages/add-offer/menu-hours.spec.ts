/*
 * Checks how the hours of a menu are set up, moved to today, changed and turned into a serving
 * period. The zone is New York on the day summer time begins, so a stored hour must keep its local
 * time although its UTC time shifts. Expected values are in UTC: 15:00 there is 11 AM here.
 */
import type { IHostOffer, IMenuSlot } from '../../../consumer/interfaces/offer';
import { MenuHours } from './menu-hours';

/**
 * Times without a zone, as stored, are read as UTC.
 */
const slot = (start: string, end: string): IMenuSlot => ({ dineInStart: start, dineInEnd: end });
const stored = (menu: Partial<IHostOffer>) => new MenuHours('Midnight', menu as IHostOffer);

describe('the hours of a menu', () => {
  beforeEach(() => {
    vi.stubEnv('TZ', 'America/New_York');
    vi.useFakeTimers({ now: new Date('2027-03-14T15:00:00Z') }); // the clocks went forward this morning
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  it.each([false, true])('are 11 AM to the minute before 10 PM for a new one; delivered: %s', (isDeliverable) => {
    const hours = new MenuHours('Midnight');
    expect(hours.deliveryHours?.map(({ time }) => time).join()).toBe('11,12,13,14,15,16,17,18,19,20,21,22');
    expect(hours.offerSlots).toMatchObject([{ description: '11 AM', time: 11 }]);
    // A minute before 10 PM is 01:59 UTC on the next day. Delivery covers the same hours as the
    // meal, so it makes no difference here.
    expect(hours.servingToday(isDeliverable)).toMatchObject({
      startDate: '2027-03-14T15:00:00.000Z',
      endDate: '2027-03-15T01:59:00.000Z',
    });
  });

  it('move to today when a menu of another day is edited, to the start of the hour', () => {
    // 00:30 UTC on the 13th was 19:30 the evening before, so slot 2 now starts at 19:00, which is
    // 23:00 UTC. Slot 1 stays at noon, though that moves from 17:00 to 16:00 UTC, and goes first
    // as the earlier one.
    const slots = JSON.stringify([
      { id: 2, ...slot('2027-03-13T00:30:00.000', '2027-03-13T01:59:00.000') },
      { id: 1, ...slot('2027-03-12T17:00:00.000', '2027-03-12T18:59:00.000') },
    ]);
    // ALL_DAY matches no row, so the order hour falls back to 11.
    const hours = stored({ slots, deliveryHours: '[{"time":"11"},{"time":"18"}]', orderBeforeTime: 'ALL_DAY' });
    expect(hours.offerSlots).toEqual([
      { id: 1, ...slot('2027-03-14T16:00:00.000Z', '2027-03-14T17:59:00.000Z') },
      { id: 2, ...slot('2027-03-14T23:00:00.000Z', '2027-03-15T00:59:00.000Z') },
    ]);
    expect([hours.startLabel, hours.orderBefore.time]).toEqual(['12 PM', '11']);
    // From the earlier start to the later end of meals and delivery
    expect(hours.servingToday(true)).toEqual({
      startDate: '2027-03-14T15:00:00.000Z',
      endDate: '2027-03-15T00:59:00.000Z',
      isDeliverable: true,
      deliveryEndTime: '2027-03-14T21:59:00.000Z',
    });
    // Without delivery the meals alone count, and the start moves from 11 AM to noon.
    expect(hours.servingToday(false)).toEqual({
      startDate: '2027-03-14T16:00:00.000Z',
      endDate: '2027-03-15T00:59:00.000Z',
      isDeliverable: false,
    });
  });

  it.each([
    [0, false, 'ADD_TIME_FOR_MENU'],
    [1, true, 'PLEASE_SELECT_DELIVERY_TIME'],
    [1, false, undefined],
  ])('cannot be saved with %s slots and no delivery hours; delivered: %s', (count, isDeliverable, fault) => {
    // A missing slot is reported first; missing delivery hours matter once the menu is delivered.
    const slots = [slot('2027-03-12T17:00:00.000', '2027-03-12T18:59:00.000')].slice(0, count);
    expect(stored({ slots: JSON.stringify(slots) }).findFault(isDeliverable)).toBe(fault);
  });

  it('end with the day', () => {
    const hours = new MenuHours('Midnight');
    // The row of 11 PM, after which midnight is the last. From midnight there is no next row, so
    // delivery starts at the same one.
    hours.onOrderBeforeChange(hours.hours[22]);
    expect(hours.deliveryStartsAfter.formattedTime).toBe('Midnight');
    hours.onOrderBeforeChange(hours.hours[23]);
    expect(hours.deliveryStartsAfter.formattedTime).toBe('Midnight');

    // It is 11:10 PM: 23 plus 2 is capped at 23, and the end falls back to midnight, as no row
    // lies two further.
    vi.setSystemTime(new Date('2027-03-15T03:10:00Z'));
    hours.setDineInTime(false);
    expect(hours.offerSlots).toMatchObject([slot('2027-03-15T03:00:00.000Z', '2027-03-15T03:59:00.000Z')]);
  });

  it('take the id of the first stored slot, and remember which ones the server has to drop', () => {
    const slots = JSON.stringify([{ id: 4, ...slot('2027-03-12T17:00:00.000', '2027-03-12T18:59:00.000') }]);
    const hours = stored({ slots });
    const [first] = hours.offerSlots;
    const later = { ...slot('2027-03-14T23:00:00.000Z', '2027-03-15T00:59:00.000Z'), time: '19' };
    // The deleted slot leaves the offer but stays in the copy, which therefore counts two.
    hours.setSlots([{ ...first, isDeleted: true }, later]);
    expect([hours.offerSlots, hours.originalSLotsArr.length]).toEqual([[later], 2]);
    expect(hours.dineInTime).toMatchObject({ start: { time: '19' }, end: { time: '21' } });

    // The new slot has no id of its own, so it takes over the 4 of the slot in first place, and
    // the copy is emptied.
    hours.offerSlots = [first];
    hours.setTimings({ data: [later], deliveryHours: [] }, true);
    expect([hours.offerSlots, hours.originalSLotsArr]).toEqual([[{ ...later, id: 4, isDeleted: false }], []]);
  });
});
