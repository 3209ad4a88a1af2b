import { addDays, localDate, type Time, toMs, toTime, wallTime } from '../base/times';
import { text } from '../http/fields';
import { type Menu, type Slot } from '../store/records';

/** The hours of a menu on one day. */
export interface Serving {
  /** Local date. */
  day: string;
  startDate: Time;
  endDate: Time;
  deliveryEndTime: Time | '';
  slots: Slot[];
}

export interface Availability {
  /** 2 = today's serving has not ended, 1 = served again within a week, 0 = neither. */
  isAvailableNow: 0 | 1 | 2;
  /** The one that `isAvailableNow` speaks of; with 0 the last one. */
  serving: Serving;
}

const DAY = 86_400_000;
const WEEK = 7;

const weekday = (day: string) => new Date(`${day}T00:00:00Z`).getUTCDay();
const schedules = new Map<string, (day: string) => boolean>([
  ['daily', () => true],
  ['weekend', (day) => [0, 6].includes(weekday(day))],
  ['weekday', (day) => ![0, 6].includes(weekday(day))],
]);

const daysSincePosted = (menu: Menu, day: string) => (Date.parse(day) - Date.parse(menu.postedOn)) / DAY;

function repeatsOn(menu: Menu, day: string): boolean {
  const days = daysSincePosted(menu, day);
  return (
    menu.isRepeatable && days > 0 && days <= menu.cancelRepeatAfterDays && !!schedules.get(menu.repeatSchedule)?.(day)
  );
}

const servedOn = (menu: Menu, day: string) => day === menu.postedOn || (menu.isActive && repeatsOn(menu, day));

/** The stored hours on another day: the clock at the kitchen shows the same, also after a change to summer time. */
export function servingOn(menu: Menu, day: string, offset: number): Serving {
  const days = daysSincePosted(menu, day);
  const shift = days && days * DAY + (menu.postedOffset - offset) * 60_000;
  const move = (time: Time) => (shift ? toTime(toMs(time) + shift) : time);
  const wasEnded = !!menu.endedAt && localDate(toMs(menu.endedAt), offset) === day;
  const untilEnded = (time: Time) => (wasEnded && menu.endedAt! < time ? menu.endedAt! : time);
  return {
    day,
    startDate: untilEnded(move(menu.startDate)),
    endDate: untilEnded(move(menu.endDate)),
    deliveryEndTime: menu.deliveryEndTime && move(menu.deliveryEndTime),
    slots: menu.slots.map((slot) => ({
      ...slot,
      dineInStart: move(slot.dineInStart),
      dineInEnd: move(slot.dineInEnd),
    })),
  };
}

/** Today's serving, also after it ended. While there is one, the menu is on the host's list of today. */
export function todaysServing(menu: Menu, now: number, offset: number): Serving | undefined {
  const today = localDate(now, offset);
  return menu.offOn !== today && servedOn(menu, today) ? servingOn(menu, today, offset) : undefined;
}

function nextServing(menu: Menu, now: number, offset: number): Serving | undefined {
  const today = localDate(now, offset);
  for (let ahead = 1; ahead <= WEEK; ahead++) {
    const day = addDays(today, ahead);
    if (servedOn(menu, day)) return servingOn(menu, day, offset);
  }
  return undefined;
}

/** The newest serving of today or earlier; the posted one when none has come yet. */
export function lastServing(menu: Menu, now: number, offset: number): Serving {
  const today = localDate(now, offset);
  const latest = menu.offOn === today ? addDays(today, -1) : today;
  const days = daysSincePosted(menu, latest);
  // The repeating may have ended long ago: look back from its last day.
  const overdue = Math.min(days, Math.max(0, days - menu.cancelRepeatAfterDays));
  for (let back = 0; back < WEEK; back++) {
    const day = addDays(latest, -overdue - back);
    if (repeatsOn(menu, day)) return servingOn(menu, day, offset);
  }
  return servingOn(menu, menu.postedOn, offset);
}

export function availability(menu: Menu, now: number, offset: number): Availability {
  const today = todaysServing(menu, now, offset);
  if (today && toMs(today.endDate) > now) return { isAvailableNow: 2, serving: today };
  const next = nextServing(menu, now, offset);
  if (next) return { isAvailableNow: 1, serving: next };
  return { isAvailableNow: 0, serving: today ?? lastServing(menu, now, offset) };
}

function listedHours({ availabilityHours, deliveryHours }: Menu): unknown[] {
  const lists: unknown[] = [availabilityHours, deliveryHours].map((list) => JSON.parse(list || '[]'));
  return lists.flatMap((list) => (Array.isArray(list) ? list.map((row) => text.read(row?.time)) : []));
}

/**
 * Whether somebody may come at this time of a serving. The last hour of a list is the one at which the serving ends. An
 * hour that has passed today counts, too: late in the day the app offers no other, and the host decides.
 */
export function isServedAt(menu: Menu, { day, startDate, endDate }: Serving, time: Time, now: number, offset: number) {
  const today = localDate(now, offset);
  const isOver = day < today && toMs(endDate) <= now;
  if (isOver || day > addDays(today, WEEK) || day === menu.offOn || !servedOn(menu, day)) return false;
  const hour = wallTime(toMs(time), offset).slice(11, 13);
  return (startDate <= time && time <= endDate) || listedHours(menu).includes(hour);
}

/** The slot of a serving that a time falls into; the first when it is outside all of them. */
export function slotAt({ slots }: Serving, time: Time): number {
  return Math.max(
    0,
    slots.findIndex(({ dineInStart, dineInEnd }) => dineInStart <= time && time <= dineInEnd),
  );
}

/** The serving that a time belongs to: after midnight still the one of the evening before, while it runs. */
export function servingDayOf(menu: Menu, time: Time, offset: number): string {
  const day = localDate(toMs(time), offset);
  const eve = addDays(day, -1);
  const isLate = servedOn(menu, eve) && time <= servingOn(menu, eve, offset).endDate;
  return isLate && time < servingOn(menu, day, offset).startDate ? eve : day;
}
