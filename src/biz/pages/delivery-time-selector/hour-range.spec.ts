/*
 * Checks how HourRange moves, refuses or drops an end, with rows taken from the real table of
 * hours.
 */
import { Constants } from '../../../consumer/services/backend/constants';
import { HourRange } from './hour-range';

/**
 * Hours count from 1 and the table from 0: row(14) is at index 13.
 */
const row = (hour: number) => Constants.hours[hour - 1];
const range = (start: number, end: number) => new HourRange([row(start), row(end)]);

// A start of 21 moves the end two rows on, to 23; from 22 there is no such row, so the last one,
// 23, is taken.
it.each([
  [15, 22, '22'],
  [21, 20, '23'],
  [22, 20, '23'],
  [20, 20, '20'],
])('keeps an end that is not before the new start: %i until %i', (start, end, kept) => {
  const hours = range(1, end);
  hours.setStart(row(start));
  expect(hours.end?.time).toBe(kept);
});

it('offers two hours at first and refuses an end that is not later than the start', () => {
  const hours = new HourRange(null);
  hours.setStart(row(14));
  expect([hours.setEnd(row(13)), hours.setEnd(row(14))]).toEqual([false, false]);
  expect(hours.rows.map(({ time }) => time)).toEqual(['14', '15', '16']);
});

it('leaves the end open for a menu that ends at midnight', () => {
  const hours = new HourRange([row(11), { time: '24', formattedTime: 'Midnight' }]);
  expect([hours.start?.time, hours.end, hours.rows]).toEqual(['11', undefined, []]);
});
