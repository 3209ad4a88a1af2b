import { parseTime, type Time } from '../base/times';
import { refuse } from './replies';

/** How a value arrives (undefined = not of this kind) and what null makes of it. */
export interface Kind<T> {
  read(value: unknown): T | undefined;
  readonly empty: T;
}

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);

/** What stands under a name from outside; "constructor" and the like, which every object has, name nothing. */
export const entryOf = <T>(table: { [name: string]: T }, name: unknown): T | undefined =>
  typeof name === 'string' && Object.hasOwn(table, name) ? table[name] : undefined;

const numeric = (value: unknown) =>
  typeof value === 'number' || (typeof value === 'string' && value.trim() !== '') ? Number(value) : NaN;

function readJson(value: unknown): string | undefined {
  if (typeof value === 'object') return JSON.stringify(value);
  if (typeof value !== 'string') return undefined;
  try {
    if (value !== '') JSON.parse(value);
    return value;
  } catch {
    return undefined;
  }
}

export const text: Kind<string> = {
  read: (value) => (typeof value === 'string' ? value : typeof value === 'number' ? String(value) : undefined),
  empty: '',
};
/** A text or a number, kept as it came. */
export const plain: Kind<string | number> = {
  read: (value) => (typeof value === 'string' || typeof value === 'number' ? value : undefined),
  empty: '',
};
export const number: Kind<number> = {
  read: (value) => (Number.isFinite(numeric(value)) ? numeric(value) : undefined),
  empty: 0,
};
/** Also from an input that was left empty. */
export const amount: Kind<number> = { read: (value) => (value === '' ? 0 : number.read(value)), empty: 0 };
export const id: Kind<number> = {
  read: (value) => (Number.isSafeInteger(numeric(value)) ? numeric(value) : undefined),
  empty: 0,
};
/** Minutes east of UTC. */
export const utcOffset: Kind<number> = {
  read: (value) => [id.read(value)].find((minutes) => minutes !== undefined && minutes >= -720 && minutes <= 840),
  empty: 0,
};
export const flag: Kind<boolean> = {
  read(value) {
    if (typeof value === 'boolean') return value;
    return typeof value === 'string' ? entryOf({ true: true, false: false }, value.toLowerCase()) : undefined;
  },
  empty: false,
};
export const time: Kind<Time | ''> = {
  read: (value) => (value === '' ? '' : typeof value === 'string' ? parseTime(value) : undefined),
  empty: '',
};
export const ids: Kind<number[]> = {
  read(value) {
    const read = Array.isArray(value) ? value.map(id.read) : [undefined];
    return read.includes(undefined) ? undefined : (read as number[]);
  },
  empty: [],
};
/** Text that holds JSON, kept as it came; a real array or object is turned into text. */
export const json: Kind<string> = { read: readJson, empty: '' };
/** The same for a list of records, which may be empty or missing. */
export const recordList: Kind<string> = {
  read(value) {
    const read = readJson(value);
    const list = JSON.parse(read || '[]') ?? [];
    return Array.isArray(list) && list.every(isRecord) ? read : undefined;
  },
  empty: '',
};

/** The same kind, but null stays null. */
export const nullable = <T>(kind: Kind<T>): Kind<T | null> => ({ read: kind.read, empty: null });

export type Values = { [name: string]: unknown };

/** The fields of a body or a query. A field that is missing or of the wrong kind is refused as "missing_fields". */
export class Fields {
  constructor(readonly values: Values) {}

  has(name: string): boolean {
    return this.values[name] !== undefined;
  }

  /** Absent and null take `otherwise`; without it the field is required. */
  get<T>(kind: Kind<T>, name: string, otherwise?: T): T {
    const value = this.values[name];
    if (value == null) return otherwise === undefined ? refuse('missing_fields') : otherwise;
    return kind.read(value) ?? refuse('missing_fields');
  }

  text = (name: string, otherwise?: string) => this.get(text, name, otherwise);
  number = (name: string, otherwise?: number) => this.get(number, name, otherwise);
  id = (name: string, otherwise?: number) => this.get(id, name, otherwise);
  flag = (name: string, otherwise?: boolean) => this.get(flag, name, otherwise);
  time = (name: string, otherwise?: Time | '') => this.get(time, name, otherwise);
  json = (name: string, otherwise?: string) => this.get(json, name, otherwise);
  ids = (name: string, otherwise?: number[]) => this.get(ids, name, otherwise);

  /** Records in a list, each with fields of its own. */
  list(name: string, otherwise?: Values[]): Fields[] {
    const value = this.values[name] ?? otherwise;
    if (!Array.isArray(value)) return refuse('missing_fields');
    return value.map((entry) => new Fields(Object(entry)));
  }

  /**
   * The named fields that are present, null turned into the kind's empty value: what a partial update changes.
   * All are read before anything is written, so a refused request leaves the record as it was.
   */
  present<T>(kinds: { [K in keyof T]: Kind<T[K]> }): Partial<T> {
    const found: Partial<T> = {};
    for (const name of Object.keys(kinds) as (keyof T & string)[]) {
      if (this.has(name)) found[name] = this.values[name] === null ? kinds[name].empty : this.get(kinds[name], name);
    }
    return found;
  }
}
