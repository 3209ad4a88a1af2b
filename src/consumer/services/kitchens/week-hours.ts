import type { IOpenRange, IWorkingHours } from '../../interfaces/working-hours';

export const DAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

/** The half hours of a day as they are stored and shown. */
export const SLOTS = Array.from({ length: 48 }, (_, slot) => {
  const hour = Math.floor(slot / 2);
  const minutes = slot % 2 ? '30' : '00';
  return {
    time: String(hour).padStart(2, '0') + minutes,
    formattedTime: `${hour % 12 || 12}:${minutes} ${hour < 12 ? 'am' : 'pm'}`,
  };
});

export interface DayHours {
  name: string;
  hours: IOpenRange[];
}

/** Reads a kitchen's opening hours: the stored text, which some versions have encoded twice. Nothing readable: closed all week. */
export function readHours(text: string | null | undefined): IWorkingHours {
  const hours = decode(decode(text)) as Partial<IWorkingHours> | undefined;
  if (!Array.isArray(hours?.open)) return { is_open_now: true, open: [] };
  return { ...hours, is_open_now: !!hours.is_open_now, open: sorted(hours.open.filter(({ day }) => day in DAYS)) };
}

/** Why the range can't be added; undefined if it can. */
export function refusalOf({ day, start, end }: IOpenRange, open: IOpenRange[]): string | undefined {
  if (start === end) return 'START_END_TIME_SAME_ERROR';
  if (+end < +start) return 'END_TIME_ERROR';
  const sameDay = open.filter((range) => range.day === day);
  if (sameDay.every((range) => +end <= +range.start || +start >= +range.end)) return undefined;
  return sameDay.length > 1 ? 'TIME_OVERLAP_ERROR' : 'INVALID_HOURS_SELECTION';
}

export function withRange(open: IOpenRange[], range: IOpenRange): IOpenRange[] {
  return sorted([...open, range]);
}

/** Equal ranges go together. */
export function withoutRange(open: IOpenRange[], { day, start, end }: IOpenRange): IOpenRange[] {
  return open.filter((range) => range.day !== day || range.start !== start || range.end !== end);
}

export function groupIntoDays(open: IOpenRange[]): DayHours[] {
  return DAYS.map((name, day) => ({ name, hours: open.filter((range) => range.day === day) })).filter(
    ({ hours }) => hours.length,
  );
}

function sorted(open: IOpenRange[]): IOpenRange[] {
  return [...open].sort((one, other) => one.day - other.day || one.start.localeCompare(other.start));
}

function decode(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}
