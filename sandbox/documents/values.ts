/**
 * Checks and fills the values that documents hold, and gives them one order for queries. Data for
 * a write enters through fillFields, which insists on a record and lets fill swap each $now marker
 * for the time it was handed. Times are kept as $time records of whole seconds and nanoseconds, so
 * they can be compared and tested for equality as plain data.
 */
export type Fields = Record<string, unknown>;

/** A request that the document store cannot understand. */
export class InvalidArgument extends Error {
  readonly statusCode = 400;
}

export interface StoreTime {
  $time: { seconds: number; nanoseconds: number };
}

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const isTime = (value: unknown): value is StoreTime => isRecord(value) && '$time' in value;

const isTimeParts = (value: unknown) =>
  isRecord(value) && Number.isInteger(value['seconds']) && Number.isInteger(value['nanoseconds']);

export function toTime(date: Date): StoreTime {
  const milliseconds = date.getTime();
  // Rounding down keeps nanoseconds from going negative before 1970: -1 ms becomes -1 second and
  // 999,000,000 nanoseconds.
  const seconds = Math.floor(milliseconds / 1000);
  return { $time: { seconds, nanoseconds: (milliseconds - seconds * 1000) * 1_000_000 } };
}

/** Puts a value in the place of each store time marker and refuses what no document may hold. */
export function fill(value: unknown, now: unknown, inArray = false): unknown {
  // Once inside a list, inArray stays true for everything nested there, so $now is refused at any
  // depth below it.
  if (Array.isArray(value)) return value.map((entry) => fill(entry, now, true));
  if (!isRecord(value)) return value;
  const names = Object.keys(value);
  const marker = names.find((name) => name.startsWith('$'));
  if (!marker)
    return Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, fill(entry, now, inArray)]));
  // The time may be null, as it is for a write announced before it is stored; the field then holds
  // null.
  if (names.length === 1 && marker === '$now' && value['$now'] === true && !inArray) return now;
  if (names.length === 1 && marker === '$time' && isTimeParts(value['$time'])) return value;
  throw new InvalidArgument(`${marker} is not allowed here`);
}

export function fillFields(value: unknown, now: unknown): Fields {
  if (!isRecord(value)) throw new InvalidArgument('a document is a record');
  return fill(value, now) as Fields;
}

/** Values of different kinds never compare: their kinds do, in this order. */
function kindOf(value: unknown): number {
  if (value === null) return 0;
  if (isTime(value)) return 3;
  // Objects are not in the lookup, so the fallback tells lists (5) from other records (6).
  return { boolean: 1, number: 2, string: 4 }[typeof value as string] ?? (Array.isArray(value) ? 5 : 6);
}

export function compare(a: unknown, b: unknown): number {
  const kind = kindOf(a);
  // A number against a text gives 2 - 4 = -2, so the number sorts first whatever the values are.
  if (kind !== kindOf(b)) return kind - kindOf(b);
  if (isTime(a) && isTime(b)) return a.$time.seconds - b.$time.seconds || a.$time.nanoseconds - b.$time.nanoseconds;
  // Lists and records are compared by their JSON text, so [10] comes before [9], and the order of
  // names in a record matters.
  const [left, right] = kind > 4 ? [JSON.stringify(a), JSON.stringify(b)] : [a as string, b as string];
  if (left === right) return 0;
  return left < right ? -1 : 1;
}

export const sameKind = (a: unknown, b: unknown) => kindOf(a) === kindOf(b);
