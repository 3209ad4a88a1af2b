/*
 * Answers a query over documents already gathered from one collection: it filters, sorts and then
 * cuts to the limit. Conditions are checked and turned into tests before any document is looked
 * at, so a malformed query fails even for an empty collection. Filtering and sorting share read
 * for dotted fields and compare for order.
 */
import { isDeepStrictEqual } from 'node:util';
import { entryOf } from '../http/fields';
import { type Fields, InvalidArgument, compare, fill, sameKind, toTime } from './values';

interface Condition {
  /** A name, or names joined by dots that lead inside. */
  field: string;
  op: '==' | 'array-contains' | '>=';
  value: unknown;
}

export interface Query {
  collection: string;
  where?: Condition[];
  orderBy?: { field: string; direction?: 'asc' | 'desc' };
  limit?: number;
}

/**
 * Object() turns null or undefined into an empty object, so following "a.b" through { a: null }
 * does not throw on the way.
 */
const read = (data: Fields, field: string) =>
  field.split('.').reduce<unknown>((value, name) => entryOf(Object(value), name), data);

/**
 * A range holds only within one kind: a text is never >= a number, although compare would place it
 * higher.
 */
const tests: Record<Condition['op'], (value: unknown, wanted: unknown) => boolean> = {
  '==': isDeepStrictEqual,
  'array-contains': (value, wanted) => Array.isArray(value) && value.some((entry) => isDeepStrictEqual(entry, wanted)),
  '>=': (value, wanted) => sameKind(value, wanted) && compare(value, wanted) >= 0,
};

/** Texts with a date mean that time; everything else stands for itself. */
function wantedValue(value: unknown): unknown {
  const text = (value as { $date?: unknown } | null)?.$date;
  // The last argument makes fill act as if inside a list, where $now is refused, so a condition
  // cannot ask for the time of a write.
  if (text === undefined) return fill(value, null, true);
  // A $date that is not text becomes NaN and fails the check below, so a plain number is not taken
  // as milliseconds.
  const date = new Date(typeof text === 'string' ? text : NaN);
  if (Number.isNaN(date.getTime())) throw new InvalidArgument('$date is no time');
  return toTime(date);
}

/** The documents of a collection that a query finds, in its order. */
export function find<T extends { id: string; data: Fields }>(documents: T[], query: Query): T[] {
  const { where = [], limit } = query;
  if (!Array.isArray(where)) throw new InvalidArgument('conditions stand in a list');
  if (limit !== undefined && !Number.isInteger(limit)) throw new InvalidArgument('a limit is a whole number');
  const conditions = where.map((condition) => {
    // Object() lets a null condition reach the check below, which refuses it as an invalid
    // argument.
    const { field, op, value } = Object(condition) as Condition;
    const test = entryOf(tests, op);
    if (typeof field !== 'string' || !test) throw new InvalidArgument('unknown condition');
    const wanted = wantedValue(value);
    return ({ data }: T) => test(read(data, field), wanted);
  });
  const range = where.find(({ op }) => op === '>=');
  // Without an orderBy, the first >= condition lends its field for sorting; without that too, ids
  // decide.
  const order: Query['orderBy'] = query.orderBy ?? (range && { field: range.field });
  if (order && typeof order.field !== 'string') throw new InvalidArgument('an order names its field');

  const found = documents.filter((document) => conditions.every((holds) => holds(document)));
  const byId = (a: T, b: T) => compare(a.id, b.id);
  if (!order) return found.sort(byId).slice(0, limit);

  const { field, direction } = order;
  const sign = direction === 'desc' ? -1 : 1;
  // Documents that lack the order field drop out even if the conditions hold. Equal values are
  // ordered by id, and the sign applies to that as well, so desc also reverses ties.
  return found
    .filter(({ data }) => read(data, field) !== undefined)
    .sort((a, b) => sign * (compare(read(a.data, field), read(b.data, field)) || byId(a, b)))
    .slice(0, limit);
}
