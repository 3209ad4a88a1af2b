/*
 * Checks the rules that DineInSlots keeps: the distance between starts, the end of a slot, and
 * what goes back to the caller after changes. The clock and the time zone are fixed first, since
 * the class reads hours in local time and dates new slots today. Stored slots lie on the day
 * before, so a date in an answer tells an untouched slot from a moved one.
 */
import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import type { IMenuSlot } from '../../../consumer/interfaces/offer';
import { Constants } from '../../../consumer/services/backend/constants';
import { DineInSlots } from './dine-in-slots';

const row = (hour: number): IHourOption => Constants.hours[hour - 1];

describe('DineInSlots', () => {
  beforeEach(() => {
    vi.stubEnv('TZ', 'America/Los_Angeles');
    // Noon of 23 December in Los Angeles, eight hours behind UTC. Hour 20 of that day is therefore
    // 04:00Z on the 24th.
    vi.useFakeTimers({ now: new Date('2026-12-23T20:00:00Z') });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  /** Slots of yesterday, from these hours on, as the server keeps them. */
  const stored = (...hours: number[]): IMenuSlot[] =>
    hours.map((hour) => ({
      id: hour,
      dineInStart: new Date(2026, 11, 22, hour).toISOString().replace('Z', ''),
      dineInEnd: new Date(2026, 11, 22, hour + 1, 59).toISOString().replace('Z', ''),
    }));
  const hoursOf = (slots: IMenuSlot[] | null) => slots?.map(({ time }) => time);

  // With starts at 10 and 16, hour 11 is one hour from 10 and hour 15 one hour from 16, so both
  // are refused. Hours 12 and 14 are exactly two away from their nearest start, which is enough.
  it.each([
    [9, false],
    [11, false],
    [12, true],
    [14, true],
    [15, false],
  ])('leaves two hours between the starts: %i', (hour, isFree) => {
    expect(new DineInSlots(stored(10, 16), true).isFree(row(hour))).toBe(isFree);
  });

  // From 21 the end is 23:00 less a minute. From 22 and 23 it is capped at 24:00, so both end at
  // 23:59 local time, 07:59Z.
  it.each([
    [21, '2026-12-24T06:59:00.000Z'],
    [22, '2026-12-24T07:59:00.000Z'],
    [23, '2026-12-24T07:59:00.000Z'],
  ])('ends a slot two hours after %i, at the latest with the day', (hour, end) => {
    const slots = new DineInSlots([], false);
    slots.add(row(hour));
    expect(slots.handBack()).toMatchObject([{ time: hour, dineInEnd: end }]);
  });

  it('moves and removes slots without touching the list of the menu', () => {
    const list = stored(18, 10, 14);
    const slots = new DineInSlots(list, true);
    expect(slots.hasRoom).toBe(false);
    slots.remove(slots.shown[0]);
    slots.add(row(10));
    const [, second] = slots.shown;
    // The slot at 14 would block 15, unless it is itself the one being moved.
    expect([slots.isFree(row(15), second), slots.isFree(row(15))]).toEqual([true, false]);
    slots.move(second, row(20));
    slots.remove(slots.shown[0]);

    const answer = slots.handBack();
    // The stored slot at 10 stays, marked as deleted, while the new one at 10 has no id and
    // vanishes. The moved slot keeps the wheel's text '20', where an added one would get a number.
    expect(hoursOf(answer)).toEqual([10, 18, '20']);
    expect(answer).toMatchObject([
      { id: 10, isDeleted: true, dineInStart: '2026-12-22T18:00:00.000Z' },
      { id: 18 },
      { id: 14, dineInStart: '2026-12-24T04:00:00.000Z' },
    ]);
    expect(list).toEqual(stored(18, 10, 14));
  });

  it('hands back null when no slot is left', () => expect(new DineInSlots([], false).handBack()).toBeNull());
});
