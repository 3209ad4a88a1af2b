import { isDeepStrictEqual } from 'node:util';
import { type StoredDocument } from '../store/records';
import { type Keyed } from '../store/store';
import { type Query, find } from './query';
import { type Fields, InvalidArgument, type StoreTime, fillFields, toTime } from './values';

export interface Write {
  op: 'set' | 'update' | 'delete';
  path: string;
  data?: unknown;
  fields?: unknown;
}

/** A document as the app sees it; a missing one has no data. */
interface Doc {
  id: string;
  path: string;
  exists: boolean;
  version: number;
  data?: Fields;
}

/** A write that the present state of its document does not allow. */
export class Conflict extends Error {
  readonly statusCode: number;

  constructor(readonly code: 'not-found' | 'version-changed') {
    super(code);
    this.statusCode = code === 'not-found' ? 404 : 409;
  }
}

type Target = { path: string } | { query: Query };

interface Listener {
  client: string;
  target: Target;
  last: Doc[];
}

/** One document by its path, or undefined for a missing one. */
type Documents = Map<string, StoredDocument>;

const mostWrites = 500;
const parts = (path: string) => path.split('/');
/** Every write counts as a change there: the app takes the write itself for its signal. */
const isSignal = (path: string) => path.startsWith('users/');

function checkPath(path: unknown, kind: 'document' | 'collection'): string {
  const names = typeof path === 'string' ? parts(path) : [''];
  const isEven = names.length % 2 === 0;
  if (names.includes('') || isEven !== (kind === 'document')) throw new InvalidArgument(`no path of a ${kind}`);
  return path as string;
}

const toDoc = (path: string, document?: StoredDocument): Doc => ({
  id: parts(path).at(-1)!,
  path,
  exists: !!document,
  version: document?.version ?? 0,
  ...(document && { data: document.data }),
});

/** Documents in collections, with live listeners. */
export class DocumentStore {
  private readonly listeners = new Map<string, Listener>();
  private lastTime = 0;
  private lastVersion = 0;

  constructor(
    private readonly records: Keyed<StoredDocument>,
    private readonly now: () => number,
    /** Brings a report to a client's live stream. */
    private readonly report: (client: string, report: object) => void,
  ) {}

  get(path: unknown): Doc {
    const checked = checkPath(path, 'document');
    return toDoc(checked, this.records.get(checked));
  }

  query(query: Query): Doc[] {
    return this.read({ query }, this.snapshot());
  }

  /** Either all of the writes happen or none. */
  write(writes: Write[], ifVersion?: number): void {
    const after = this.apply(writes, this.storeTime(), ifVersion);
    for (const { path } of writes) {
      const document = after.get(path);
      if (document) this.records.put(document);
      else this.records.remove(path);
    }
    this.tell(after);
  }

  /** Shows a write to the client that makes it before it is stored; its store times are not known yet. */
  announce(writes: Write[], client: string, ifVersion?: number): void {
    // They count as now in queries all the same.
    const after = this.apply(writes, this.storeTime(), ifVersion);
    this.tell(after, { client, documents: this.apply(writes, null) });
  }

  listen(client: string, id: string, request: { path?: unknown } & Partial<Query>): void {
    const target =
      request.path === undefined ? { query: request as Query } : { path: checkPath(request.path, 'document') };
    const docs = this.read(target, this.snapshot());
    this.listeners.set(`${client} ${id}`, { client, target, last: docs });
    this.send(client, id, target, docs, []);
  }

  unlisten(client: string, id: string): void {
    this.listeners.delete(`${client} ${id}`);
  }

  /** A client that went away registers its listeners anew when it comes back. */
  forget(client: string): void {
    for (const [key, listener] of this.listeners) if (listener.client === client) this.listeners.delete(key);
  }

  private snapshot(): Documents {
    return new Map(this.records.all().map((document) => [document.id, document]));
  }

  /** Times of writes rise strictly, also within one millisecond; a clock that was put back counts. */
  private storeTime(): StoreTime {
    const now = this.now();
    const isSameMoment = now <= this.lastTime && this.lastTime - now < 1000;
    this.lastTime = isSameMoment ? this.lastTime + 1 : now;
    return toTime(new Date(this.lastTime));
  }

  /** The documents as they are after the writes; nothing is stored. */
  private apply(writes: Write[], now: StoreTime | null, ifVersion?: number): Documents {
    if (!Array.isArray(writes) || writes.length > mostWrites) throw new InvalidArgument('up to 500 writes');
    for (const write of writes) checkPath(Object(write).path, 'document');
    const [first] = writes;
    if (first && ifVersion !== undefined && this.get(first.path).version !== ifVersion) {
      throw new Conflict('version-changed');
    }
    const documents = this.snapshot();
    // Never the same again for one path, also after a restart.
    const version = (this.lastVersion = Math.max(Date.now(), this.lastVersion + 1));
    for (const write of writes) {
      const { path } = write;
      const before = documents.get(path);
      if (write.op === 'delete') {
        documents.delete(path);
        continue;
      }
      if (write.op !== 'set' && write.op !== 'update') throw new InvalidArgument('unknown write');
      if (write.op === 'update' && !before) throw new Conflict('not-found');
      const data =
        write.op === 'set' ? fillFields(write.data, now) : { ...before!.data, ...fillFields(write.fields, now) };
      const isSame = before && !isSignal(path) && isDeepStrictEqual(before.data, data);
      if (!isSame) documents.set(path, { id: path, version, data });
    }
    return documents;
  }

  private read(target: Target, documents: Documents): Doc[] {
    if ('path' in target) return [toDoc(target.path, documents.get(target.path))];
    const { query } = target;
    const collection = `${checkPath(query.collection, 'collection')}/`;
    const inside = [...documents.values()]
      .filter(({ id }) => id.startsWith(collection) && !id.slice(collection.length).includes('/'))
      .map((document) => toDoc(document.id, document) as Doc & { data: Fields });
    return find(inside, query);
  }

  private tell(documents: Documents, pending?: { client: string; documents: Documents }): void {
    for (const [key, listener] of this.listeners) {
      const { client, target, last } = listener;
      if (pending && pending.client !== client) continue;
      const docs = this.read(target, documents);
      if (docs.length === last.length && docs.every((doc, index) => isSameDoc(doc, last[index]!))) continue;
      listener.last = docs;
      this.send(client, key.slice(client.length + 1), target, docs, last, pending?.documents);
    }
  }

  private send(client: string, listen: string, target: Target, docs: Doc[], last: Doc[], pending?: Documents): void {
    const shown = (doc: Doc) => (pending && doc.exists ? toDoc(doc.path, pending.get(doc.path)) : doc);
    const pendingWrites = !!pending;
    if ('path' in target) {
      this.report(client, { listen, doc: shown(docs[0]!), pendingWrites });
      return;
    }
    const before = new Map(last.map((doc) => [doc.path, doc]));
    const after = new Set(docs.map((doc) => doc.path));
    const changed = docs.filter((doc) => !before.has(doc.path) || !isSameDoc(doc, before.get(doc.path)!));
    const changes = [
      ...last.filter((doc) => !after.has(doc.path)).map((doc) => ({ type: 'removed', doc })),
      ...changed.map((doc) => ({ type: before.has(doc.path) ? 'modified' : 'added', doc: shown(doc) })),
    ];
    this.report(client, { listen, docs: docs.map(shown), changes, pendingWrites });
  }
}

const isSameDoc = (a: Doc, b: Doc) => a.path === b.path && a.version === b.version;
