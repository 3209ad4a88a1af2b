import { type Dayjs, fromServer } from '../../../base/dates';
import { parseJson } from '../../../base/texts';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IMenuSlot, ITimeLimit } from '../../interfaces/offer';

/** Today at this hour of the device's clock; 24 is midnight at the end of the day. */
export function todayAt(hour: number, minute = 0): Date {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate(), hour, minute);
}

/** A stored time at the same hour of today: days added to a UTC text would miss a change of summer time. */
export function movedToToday(time: string | Date): Date {
  const stored = fromServer(time);
  return todayAt(stored.hour(), stored.minute());
}

/** The same for the end of what begins at `start`: midnight is the end of today, and on a journey it may come later. */
export function endMovedToToday(time: string | Date, start: string | Date): Date {
  const end = movedToToday(time);
  const [hour, minute] = [end.getHours(), end.getMinutes()];
  const isTomorrow = end < movedToToday(start) || (!hour && !minute);
  return isTomorrow ? todayAt(24 + hour, minute) : end;
}

/** The slots that the host has not removed. */
export function slotsOf({ slots }: { slots?: string | null }): IMenuSlot[] {
  return (parseJson<IMenuSlot[]>(slots) ?? []).filter(({ isDeleted }) => !isDeleted);
}

export function slotsToday(slots: IMenuSlot[]): IMenuSlot[] {
  return slots.map((slot) => ({
    ...slot,
    dineInStart: movedToToday(slot.dineInStart).toISOString(),
    dineInEnd: endMovedToToday(slot.dineInEnd, slot.dineInStart).toISOString(),
  }));
}

/** A slot of today, from one hour to the minute before another. */
export function slotBetween(start: IHourOption, end: IHourOption, description: string): IMenuSlot {
  const hour = Number(start.time);
  return {
    description,
    dineInStart: todayAt(hour).toISOString(),
    dineInEnd: todayAt(Number(end.time), -1).toISOString(),
    time: hour,
  };
}

/** The hours that a slot begins with and ends at. Its end is stored a minute before the full hour. */
export function timeLimitOf({ dineInStart, dineInEnd }: IMenuSlot): ITimeLimit {
  const label = (time: Dayjs) => time.format('hh A');
  const start = fromServer(dineInStart);
  return {
    startLimit: label(start),
    middleLimit: label(start.add(1, 'hour')),
    endLimit: label(fromServer(dineInEnd).add(1, 'minute')),
  };
}

/** Hours as a menu holds them: none, a text, or parsed by a page before. */
export function hoursOf(hours: string | IHourOption[] | null | undefined): IHourOption[] | null {
  return typeof hours === 'string' ? (parseJson<IHourOption[]>(hours) ?? null) : (hours ?? null);
}
