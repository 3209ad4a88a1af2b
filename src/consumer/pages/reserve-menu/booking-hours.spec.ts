/*
 * Checks hoursOf with two tables: menus with their own list of hours, where the clock decides what
 * is left, and menus whose hours come from their slots. Each case compares just the first and the
 * last hour offered.
 */
import { dayjs } from '../../../base/dates';
import { EOrderActionType } from '../../interfaces/enums';
import type { IMenuSlot } from '../../interfaces/offer';
import { Constants } from '../../services/backend/constants';
import { hoursOf } from './booking-hours';

const { Delivery, Pickup } = EOrderActionType;
/**
 * The table begins with 01 AM, so index 11 is 12 PM and index 17, the last one taken, is 06 PM.
 */
const NOON_TO_SIX = Constants.hours.slice(11, 18);
const slot = (start: Date, end: Date) =>
  ({ dineInStart: start.toISOString(), dineInEnd: end.toISOString() }) as IMenuSlot;
/**
 * Months count from 0, so this is 15 January in local time. Hour 24 rolls over to the next
 * midnight, which one of the slots below relies on.
 */
const onDay = (hour: number, minute = 0) => new Date(2027, 0, 15, hour, minute);

describe('hoursOf', () => {
  afterEach(() => vi.useRealTimers());

  // An hour that begins right now is gone: at 15:00 the list starts with 04 PM. At 18:05 all have
  // begun, so the whole list returns.
  it.each([
    { at: onDay(14, 30), kind: Delivery, hours: '03 PM to 06 PM' },
    { at: onDay(15), kind: Delivery, hours: '04 PM to 06 PM' },
    { at: onDay(18, 5), kind: Delivery, hours: '12 PM to 06 PM' },
    { at: onDay(14, 30), kind: Pickup, hours: '03 PM to 06 PM' },
    { at: onDay(14, 30), kind: Pickup, daysAhead: 1, hours: '12 PM to 06 PM' },
  ])('offers $hours at $at', ({ at, kind, daysAhead = 0, hours }) => {
    vi.useFakeTimers({ now: at });
    // Only the pickup list holds this row. The expected end of 06 PM shows that it is left out.
    const midnight = { time: '24', formattedTime: 'Midnight' };
    const availabilityHours = JSON.stringify([...NOON_TO_SIX, midnight]);
    const offered = hoursOf(
      { deliveryHours: NOON_TO_SIX, availabilityHours, isShipable: true },
      kind,
      dayjs().add(daysAhead, 'day'),
    );
    expect(`${offered[0].formattedTime} to ${offered.at(-1)?.formattedTime}`).toBe(hours);
  });

  // The end hour itself is not offered: a slot until 22:00 ends with 09 PM. Two slots count as one
  // stretch, including the gap between them.
  it.each([
    { is: 'a day', slots: [slot(onDay(11), onDay(22))], hours: '11 AM to 09 PM' },
    { is: 'two slots', slots: [slot(onDay(11), onDay(13)), slot(onDay(18), onDay(20))], hours: '11 AM to 07 PM' },
    { is: 'midnight to midnight', slots: [slot(onDay(0), onDay(24))], hours: '01 AM to 11 PM' },
    { is: 'nothing', slots: [], hours: 'undefined to undefined' },
  ])('takes the hours of a menu without its own from its slots: $is', ({ slots, hours }) => {
    const offered = hoursOf(
      { deliveryHours: null, availabilityHours: null, isShipable: true, offerSlots: slots },
      Pickup,
      dayjs(),
    );
    expect(`${offered[0]?.formattedTime} to ${offered.at(-1)?.formattedTime}`).toBe(hours);
  });
});
