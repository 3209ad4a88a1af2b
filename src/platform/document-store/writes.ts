import { STORE_TIME, type StoreTime } from './document-store';

interface Times {
  /** What asks the store for its own time. */
  now: unknown;
  from: (time: StoreTime) => unknown;
}

const isTime = (value: object): value is StoreTime => 'seconds' in value && 'nanoseconds' in value;

function toTime(date: Date): StoreTime {
  const seconds = Math.floor(date.getTime() / 1000);
  return { seconds, nanoseconds: (date.getTime() - seconds * 1000) * 1_000_000 };
}

/** A value as one store takes it: with times in its own form, and without the fields that are undefined. */
export function written(value: unknown, times: Times): unknown {
  if (value === STORE_TIME) return times.now;
  if (Array.isArray(value)) return value.map((entry) => written(entry, times));
  if (typeof value !== 'object' || value === null) return value;
  if (value instanceof Date) return times.from(toTime(value));
  if (isTime(value)) return times.from({ seconds: value.seconds, nanoseconds: value.nanoseconds });
  const fields = Object.entries(value).filter(([, field]) => field !== undefined);
  return Object.fromEntries(fields.map(([name, field]) => [name, written(field, times)]));
}

/** A batch takes no more than 500 writes. */
export function batchesOf<Write>(writes: Write[]): Write[][] {
  const count = Math.ceil(writes.length / 500);
  return Array.from({ length: count }, (_, index) => writes.slice(index * 500, (index + 1) * 500));
}
