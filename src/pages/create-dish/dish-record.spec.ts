/*
 * Checks how `withChanges` merges the host's edits with a dish that another phone has changed
 * meanwhile. The cases open the same dish, edit it here, change the server's copy there and
 * compare the merged fields and the hours shown.
 */
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { Constants } from '../../consumer/services/backend/constants';
import { type IDish, dishOf, shownOf, withChanges } from './dish-record';

const row = (hour: number) => Constants.hours[hour - 1];
const slots = (start: number, end: number) => {
  // Built from local time, so the hours expected below hold in whatever time zone the tests run.
  // Month 11 is December.
  const [dineInStart, dineInEnd] = [start, end].map((hour) => new Date(2026, 11, 20, hour).toISOString());
  return JSON.stringify([{ id: 1, dineInStart, dineInEnd }]);
};
const opened = {
  title: 'Soup',
  price: 9,
  isRepeatable: true,
  repeatSchedule: 'daily',
  isShipable: true,
  isDeliverable: false,
  slots: slots(11, 15),
} as IHostOffer;
const pickup = '11:00,15:00';

it.each<{ case: string; there: Partial<IHostOffer>; here: (dish: IDish) => unknown; saved: object; hours?: string }>([
  {
    case: 'leaves what only the other has changed',
    there: { price: 12, isRepeatable: false, repeatSchedule: 'off', slots: slots(17, 20) },
    here: (dish) => (dish.title = 'Stew'),
    saved: { title: 'Stew', price: 12, isRepeatable: false, repeatSchedule: 'off' },
    hours: '17:00,20:00',
  },
  {
    case: 'goes before the other',
    there: { title: 'Broth', price: 12, slots: slots(17, 20) },
    here: (dish) => {
      dish.price = '10';
      dish.hours.setPickupEnd(row(16));
    },
    saved: { title: 'Broth', price: '10' },
    hours: '11:00,16:00',
  },
  {
    case: 'never mixes two schedules',
    there: { isRepeatable: false, repeatSchedule: 'off' },
    // Only the schedule is chosen here, yet `isRepeatable: true` must come along, or the merged
    // dish would be 'weekend' with repeating off.
    here: (dish) => (dish.repeatSchedule = 'weekend'),
    saved: { isRepeatable: true, repeatSchedule: 'weekend' },
  },
])('a change that meets one of another phone $case', ({ there, here, saved, hours = pickup }) => {
  const dish = dishOf(opened);
  const before = [shownOf(dish)];
  here(dish);
  // Comes after the snapshot and must not count as an edit: the first case still expects the other
  // phone's 17:00 to 20:00.
  dish.hours.listHours();
  const merged = withChanges({ ...opened, ...there }, dish, before);
  expect(merged).toMatchObject(saved);
  expect(merged.hours.shown).toContain(hours);
});

it('changes back what an update said whose answer was lost', () => {
  const dish = dishOf(opened);
  // The price went from 9 to 12 in an update and back to 9. It equals the first snapshot but
  // differs from the second, so it counts as changed and replaces the server's 12.
  const before = [shownOf(dish), shownOf({ ...dish, price: '12' })];
  expect(withChanges({ ...opened, price: 12 }, dish, before).price).toBe(9);
});
