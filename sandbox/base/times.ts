/** UTC without a zone, "2025-06-01T12:30:00.000": the form of every reply. Such texts sort like the times they name. */
export type Time = string;

const MINUTE = 60_000;
const UNITS = { m: MINUTE, h: 60 * MINUTE, d: 24 * 60 * MINUTE };

export const toTime = (ms: number): Time => new Date(ms).toISOString().slice(0, -1);
export const toMs = (time: Time): number => Date.parse(`${time}Z`);

/** Reads a time of a request: our own form, or ISO 8601 with "Z" or an offset. Without a zone it is UTC. */
export function parseTime(text: string): Time | undefined {
  const parts = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)(Z|[+-]\d\d:?\d\d)?)?$/i.exec(text.trim());
  if (!parts) return undefined;
  const [, day, clock = '00:00', zone = 'Z'] = parts;
  const ms = Date.parse(`${day}T${clock}${zone.replace(/^([+-]\d\d)(\d\d)$/, '$1:$2')}`);
  return Number.isNaN(ms) ? undefined : toTime(ms);
}

/** The wall clock of a place, `offset` minutes east of UTC, as a time without zone. */
export const wallTime = (ms: number, offset: number): Time => toTime(ms + offset * MINUTE);
/** The instant at which the clock of that place shows this wall time. */
export const fromWallTime = (wall: Time, offset: number): number => toMs(wall) - offset * MINUTE;
export const localDate = (ms: number, offset: number): string => wallTime(ms, offset).slice(0, 10);
export const addDays = (date: string, days: number): string =>
  toTime(toMs(`${date}T00:00:00.000`) + days * UNITS.d).slice(0, 10);

/**
 * Times that are told from now: "+2h", "-3d", "today 18:00", "-1d 09:30", "hour +2h" (from the start of this hour).
 * A clock time is local. Anything else is read as a plain time.
 */
export function resolveTime(text: string, now: number, offset: number): Time | undefined {
  let at = now;
  for (const word of text.trim().split(/\s+/)) {
    const step = /^([+-]\d+)([mhd])$/.exec(word);
    if (step) at += Number(step[1]) * UNITS[step[2] as keyof typeof UNITS];
    else if (word === 'hour') at -= at % UNITS.h;
    else if (/^\d\d:\d\d$/.test(word)) at = fromWallTime(`${localDate(at, offset)}T${word}:00.000`, offset);
    else if (word !== 'today') return parseTime(text);
  }
  return toTime(at);
}

/** The time of this server. Tests set it together with the browser's clock; it runs on from there. */
export class Clock {
  private ahead = 0;
  private setOffset: number | null = null;

  now(): number {
    return Date.now() + this.ahead;
  }

  time(): Time {
    return toTime(this.now());
  }

  /** Minutes east of UTC where nobody told theirs. */
  get timezoneOffset(): number {
    return this.setOffset ?? -new Date(this.now()).getTimezoneOffset();
  }

  set(now: number | null, timezoneOffset: number | null = null): void {
    this.ahead = now === null ? 0 : now - Date.now();
    this.setOffset = timezoneOffset;
  }
}
