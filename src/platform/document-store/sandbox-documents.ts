import { Injectable, inject } from '@angular/core';
import { newGUID } from '../../base/new-guid';
import { LiveStream } from '../live-stream';
import { type DocumentChange, type DocumentQuery, type Documents, type StoredDocument } from './document-store';
import { Outbox, PAUSE } from './outbox';
import { batchesOf, written } from './writes';

interface Doc {
  id: string;
  exists: boolean;
  version: number;
  data?: unknown;
}

/** The present state: of a query, or of one document. */
interface Report {
  listen: string;
  docs?: Doc[];
  doc?: Doc;
  pendingWrites: boolean;
}

interface Listener {
  request: object;
  report: (changes: DocumentChange<unknown>[]) => void;
  /** What was reported last, by id. */
  known?: Map<string, Doc>;
  nextTry?: ReturnType<typeof setTimeout>;
}

/** A request that did not get through, other than one that the store has refused. */
class Lost extends Error {}

const isLost = (error: unknown) => error instanceof Lost;

/** The document store of the sandbox. */
@Injectable({ providedIn: 'root' })
export class SandboxDocuments implements Documents {
  private readonly stream = inject(LiveStream);
  private readonly listeners = new Map<string, Listener>();
  private writes = new Outbox(isLost);
  private key?: string;

  constructor() {
    this.stream.on<Report>('store').subscribe((report) => this.pass(report));
    // Also after a lost connection: the server has forgotten the listeners then.
    this.stream.on('hello').subscribe(() => this.listeners.forEach((_, id) => this.register(id)));
  }

  async signIn(): Promise<void> {
    const { key } = await this.send<{ key: string }>('sign-in', {});
    this.key = key;
  }

  async get<Data>(path: string): Promise<StoredDocument<Data> | undefined> {
    const doc = await this.send<Doc>('get', { path });
    return doc.exists ? stored<Data>(doc) : undefined;
  }

  async query<Data>(query: DocumentQuery): Promise<StoredDocument<Data>[]> {
    const { docs } = await this.send<{ docs: Doc[] }>('query', sent(query));
    return docs.map((doc) => stored<Data>(doc));
  }

  set(path: string, data: object): Promise<void> {
    return this.write('set', { path, data: toStore(data) });
  }

  update(path: string, fields: object): Promise<void> {
    return this.write('update', { path, fields: toStore(fields) });
  }

  updateWith<Data>(path: string, change: (data: Data) => Partial<Data>): Promise<void> {
    const attempt = async (): Promise<void> => {
      const { exists, data, version } = await this.send<Doc>('get', { path });
      if (!exists) throw new Error('not-found');
      const fields = toStore(change(read(data) as Data));
      await this.send('update', { path, fields, ifVersion: version }).catch((error) => {
        if (error.message !== 'version-changed') throw error;
        return attempt();
      });
    };
    return this.writes.add(attempt);
  }

  async delete(...paths: string[]): Promise<void> {
    const batches = batchesOf(paths).map((some) => some.map((path) => ({ op: 'delete', path })));
    await Promise.all(batches.map((writes) => this.write('batch', { writes })));
  }

  listen<Data>(query: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void {
    return this.start({ request: sent(query), report: report as Listener['report'] });
  }

  follow<Data>(path: string, report: (doc?: StoredDocument<Data>) => void): () => void {
    return this.start({
      request: { path },
      report: ([change]) => report(change?.type === 'removed' ? undefined : (change?.doc as StoredDocument<Data>)),
    });
  }

  close(): void {
    this.writes.close();
    this.writes = new Outbox(isLost);
    this.listeners.forEach((_, id) => this.end(id));
  }

  private start(listener: Listener): () => void {
    const id = newGUID();
    this.listeners.set(id, listener);
    this.register(id);
    return () => this.end(id);
  }

  /** Until it gets through, if only this request is lost and no "hello" comes to repeat it. */
  private register(id: string): void {
    const listener = this.listeners.get(id);
    if (!listener) return;
    clearTimeout(listener.nextTry);
    const request = { client: this.stream.client, listen: id, ...listener.request };
    this.send('listen', request).catch((error) => {
      if (isLost(error)) listener.nextTry = setTimeout(() => this.register(id), PAUSE);
    });
  }

  private end(id: string): void {
    this.listeners.delete(id);
    this.send('unlisten', { client: this.stream.client, listen: id }).catch(() => undefined);
  }

  /** Finds out itself what has changed, because something may have while the connection was lost. */
  private pass({ listen, docs, doc, pendingWrites }: Report): void {
    const listener = this.listeners.get(listen);
    if (!listener) return;
    const isFirst = !listener.known;
    const before = listener.known ?? new Map<string, Doc>();
    const present = (docs ?? [doc!]).filter(({ exists }) => exists);
    listener.known = new Map(present.map((found) => [found.id, found]));

    const gone = [...before.values()].filter(({ id }) => !listener.known!.has(id));
    const changed = present.filter(({ id, version }) => before.get(id)?.version !== version);
    const changes = [
      ...gone.map((found) => ({ type: 'removed' as const, doc: stored(found) })),
      ...changed.map((found) => ({
        type: before.has(found.id) ? ('modified' as const) : ('added' as const),
        doc: stored(found, pendingWrites),
      })),
    ];
    if (isFirst || changes.length > 0) listener.report(changes);
  }

  /** The name of the client has the store report the write to it at once, if the sandbox is set so. */
  private write(operation: string, body: object): Promise<void> {
    return this.writes.add(() => this.send(operation, { ...body, client: this.stream.client }));
  }

  private async send<Reply>(operation: string, body: object): Promise<Reply> {
    const request = {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...(this.key && { 'X-Store-Key': this.key }) },
      body: JSON.stringify(body),
    };
    const { status, reply } = await fetch(`/store/${operation}`, request)
      .then(async (response) => ({ status: response.status, reply: await response.json() }))
      .catch((cause) => {
        throw new Lost('no answer', { cause });
      });
    if (status >= 500) throw new Lost(reply.error);
    if (status >= 400) throw new Error(reply.error);
    return reply;
  }
}

const toStore = (value: unknown) => written(value, { now: { $now: true }, from: (time) => ({ $time: time }) });

function sent({ where = [], ...query }: DocumentQuery): object {
  return { ...query, where: where.map(([field, op, value]) => ({ field, op, value: toStore(value) })) };
}

function stored<Data>({ id, data }: Doc, isPending = false): StoredDocument<Data> {
  return { id, data: read(data) as Data, isPending };
}

function read(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(read);
  if (typeof value !== 'object' || value === null) return value;
  if ('$time' in value) return value.$time;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, read(field)]));
}
