import { Injectable, inject } from '@angular/core';
import { LiveStream } from '../live-stream';
import {
  type DocumentChange,
  type DocumentQuery,
  type Documents,
  STORE_TIME,
  type StoredDocument,
} from './document-store';

interface Doc {
  id: string;
  path: string;
  exists: boolean;
  version: number;
  data?: unknown;
}

interface Report {
  listen: string;
  changes: { type: 'added' | 'modified' | 'removed'; doc: Doc }[];
}

interface Listener {
  query: object;
  /** Versions of the documents that were reported, to tell a repetition after a lost connection. */
  versions: Map<string, number>;
  report: (changes: DocumentChange<unknown>[]) => void;
}

/** The document store of the sandbox. */
@Injectable({ providedIn: 'root' })
export class SandboxDocuments implements Documents {
  private readonly stream = inject(LiveStream);
  private readonly listeners = new Map<string, Listener>();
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

  async set(path: string, data: object): Promise<void> {
    await this.send('set', { path, data: written(data) });
  }

  async update(path: string, fields: object): Promise<void> {
    await this.send('update', { path, fields: written(fields) });
  }

  async query<Data>(query: DocumentQuery): Promise<StoredDocument<Data>[]> {
    const { docs } = await this.send<{ docs: Doc[] }>('query', sent(query));
    return docs.map((doc) => stored<Data>(doc));
  }

  listen<Data>(query: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void {
    const id = crypto.randomUUID();
    this.listeners.set(id, { query: sent(query), versions: new Map(), report: report as Listener['report'] });
    this.register(id);
    return () => {
      this.listeners.delete(id);
      this.send('unlisten', { client: this.stream.client, listen: id }).catch(() => undefined);
    };
  }

  /** A request that fails is sent again with the next "hello". */
  private register(id: string): void {
    const query = this.listeners.get(id)?.query;
    if (query) this.send('listen', { client: this.stream.client, listen: id, ...query }).catch(() => undefined);
  }

  private pass({ listen, changes }: Report): void {
    const listener = this.listeners.get(listen);
    const fresh = changes.filter(
      ({ type, doc }) => type === 'removed' || listener?.versions.get(doc.id) !== doc.version,
    );
    for (const { type, doc } of fresh) {
      if (type === 'removed') listener?.versions.delete(doc.id);
      else listener?.versions.set(doc.id, doc.version);
    }
    if (fresh.length > 0) listener?.report(fresh.map(({ type, doc }) => ({ type, doc: stored(doc) })));
  }

  private async send<Reply>(operation: string, body: object): Promise<Reply> {
    const response = await fetch(`/store/${operation}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...(this.key && { 'X-Store-Key': this.key }) },
      body: JSON.stringify(body),
    });
    const reply = await response.json();
    if (!response.ok) throw new Error(reply.error);
    return reply;
  }
}

function sent({ where = [], ...query }: DocumentQuery): object {
  return { ...query, where: where.map(([field, op, value]) => ({ field, op, value })) };
}

/** Ready for JSON, which knows no times. */
function written(value: unknown): unknown {
  if (value === STORE_TIME) return { $now: true };
  if (Array.isArray(value)) return value.map(written);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, written(field)]));
}

function stored<Data>({ id, data }: Doc): StoredDocument<Data> {
  return { id, data: read(data) as Data };
}

function read(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(read);
  if (typeof value !== 'object' || value === null) return value;
  if ('$time' in value) return value.$time;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, read(field)]));
}
