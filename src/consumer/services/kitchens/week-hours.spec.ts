/*
 * Checks the rules for a kitchen's weekly hours: which range may be added, how stored text is
 * read, how ranges are grouped by day, and how the half hours are named. Times are four digits
 * such as "0930", and day 0 is Monday.
 */
import { SLOTS, groupIntoDays, readHours, refusalOf, withRange, withoutRange } from './week-hours';

const range = (text: string, day = 0) => {
  const [start, end] = text.split('-');
  return { day, start, end, is_overnight: false };
};

// Ranges may touch but not overlap. An overlap is named by how many ranges the day has: one gives
// INVALID_HOURS_SELECTION, more give TIME_OVERLAP_ERROR. Midnight as an end is 0, less than 2300,
// and so refused.
it.each([
  { open: [], added: '1100-1100', refusal: 'START_END_TIME_SAME_ERROR' },
  { open: [], added: '2300-0000', refusal: 'END_TIME_ERROR' },
  { open: ['0900-1200'], added: '0600-0900', refusal: undefined },
  { open: ['0900-1200'], added: '1200-1500', refusal: undefined },
  { open: ['0900-1200'], added: '1100-1300', refusal: 'INVALID_HOURS_SELECTION' },
  { open: ['0900-1000', '1200-1300'], added: '1000-1200', refusal: undefined },
  { open: ['0900-1000', '1200-1300'], added: '0930-1100', refusal: 'TIME_OVERLAP_ERROR' },
  { open: ['0900-1000', '1200-1300'], added: '0800-1400', refusal: 'TIME_OVERLAP_ERROR' },
])('answers $added beside $open with $refusal', ({ open, added, refusal }) => {
  // Tuesday is nearly full, which must not matter for a range on Monday.
  const others = [range('0000-2330', 1), ...open.map((text) => range(text))];
  expect(refusalOf(range(added), others)).toBe(refusal);
});

it('reads hours however often they were encoded, and keeps what it does not know', () => {
  const stored = { is_open_now: false, open: [range('1700-2100', 5), range('0900-1200')], holidays: 'none' };
  const once = JSON.stringify(stored);
  // Saturday was stored before Monday; reading sorts them.
  const hours = { ...stored, open: [...stored.open].reverse() };
  expect(readHours(once)).toEqual(hours);
  expect(readHours(JSON.stringify(once))).toEqual(hours);
  for (const text of [null, '', '[]', 'null', 'closed', '{}']) {
    expect(readHours(text)).toEqual({ is_open_now: true, open: [] });
  }
});

it('lists the days of the week that have hours, each in order', () => {
  let open = [range('0900-1200', 6)];
  // The later range goes in first, to show that `withRange` sorts.
  for (const added of [range('1700-2100', 2), range('0900-1200', 2)]) open = withRange(open, added);
  const hours = () => groupIntoDays(open).map(({ name, hours }) => `${name} ${hours.map(({ start }) => start)}`);
  expect(hours()).toEqual(['Wednesday 0900,1700', 'Sunday 0900']);
  // Adds an equal range once more: one removal takes out both.
  open = withoutRange([...open, range('0900-1200', 2)], range('0900-1200', 2));
  expect(hours()).toEqual(['Wednesday 1700', 'Sunday 0900']);
});

it('names the half hours of the day', () => {
  // Slots 0 and 24 fall on hours 0 and 12; both leave 0 after `% 12` and are shown as 12.
  expect([0, 1, 24, 47].map((slot) => Object.values(SLOTS[slot]).join())).toEqual([
    '0000,12:00 am',
    '0030,12:30 am',
    '1200,12:00 pm',
    '2330,11:30 pm',
  ]);
});
