/*
 * Tests how the feed unpacks grouped menus, labels a photo with the next serving time and reads a
 * menu's slots. The records come from one helper and hold little more than the fields a case
 * needs. Times are counted from the present day, so no case depends on a fixed date.
 */
import { dayjs } from '../../../base/dates';
import type { IOffer } from '../../interfaces/offer';
import { processFeedItems, setCurrentSlot, setExpired } from './feed-items';

const menu = (fields: Partial<IOffer>) => ({ slots: '[]', ...fields }) as IOffer;

it('unpacks a group in its order, without the list on its first menu', () => {
  // The group is a menu itself, so 2 comes before its own 3 and 4; 5 has an empty list and stays a
  // single menu.
  const group = menu({ id: 2, offers: [menu({ id: 3 }), menu({ id: 4 })] });
  const menus = processFeedItems([menu({ id: 1 }), group, menu({ id: 5, offers: [] })]);
  expect(menus.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5]);
  expect(menus[1]).toMatchObject({ offers: [], isBlocked: false, isComingSoon: false });
});

describe('the label on the photo', () => {
  const at = (days: number) => dayjs().add(days, 'day');
  // Tomorrow at 23:30 is usually more than 24 hours away, so the label has to go by the calendar
  // day, not by the hours left.
  const time = (days: number) => at(days).hour(23).minute(30).format('YYYY-MM-DDTHH:mm:ss.SSS');

  it.each([
    ['now', 2, null, 'AVAILABLE'],
    ['no more', 0, time(1), ''],
    ['late tomorrow', 1, time(1), 'AVAILABLE_TOMORROW'],
    ['later today', 1, time(0), `NEXT_AVAIL_AT ${at(0).format('dddd')}`],
    ['in three days', 1, time(3), `NEXT_AVAIL_AT ${at(3).format('dddd')}`],
    ['at no known time', 1, null, ''],
  ])('for a menu on offer %s', (_, isAvailableNow, nextAvailableOn, label) => {
    const offer = menu({ isAvailableNow, nextAvailableOn });
    setExpired(offer, (key) => key);
    expect(offer.bannerText).toBe(label);
  });
});

it('reads the slots for the pages that follow, and leaves a menu without any as it is', () => {
  const slots = JSON.stringify([{ dineInStart: 'noon' }, { dineInStart: 'evening' }]);
  // 20 seats less 3 reserved leave 17, and the start is taken from the last slot, not the first.
  const offer = menu({ slots, seatingCapacity: 20, reservedSeats: 3, endDate: 'night' });
  setCurrentSlot(offer);
  expect(offer).toMatchObject({ offerStartTime: 'evening', offerRemainingSeats: 17, offerEndTime: 'night' });
  expect(offer.parseSlots).toHaveLength(2);

  // No text, an empty list and broken JSON all end before anything is written, so slots stays the
  // only field.
  for (const text of ['', '[]', '[{']) {
    const other = menu({ slots: text });
    setCurrentSlot(other);
    expect(other).toEqual({ slots: text });
  }
});
