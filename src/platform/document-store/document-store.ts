import { Injectable, Injector, inject } from '@angular/core';

export interface StoredDocument<Data> {
  id: string;
  data: Data;
  /** Holds a write of this device that the store has not confirmed yet; its store times are null until then. */
  isPending: boolean;
}

/** A time as documents hold it. */
export interface StoreTime {
  seconds: number;
  nanoseconds: number;
}

/** In the place of a field's value: the store's own time, when it writes. */
export const STORE_TIME = Symbol('store time');

export interface DocumentQuery {
  /** For instance "conversations/…/messages". */
  collection: string;
  /** A time to compare with is a `Date`, or one that was read from a document. */
  where?: [field: string, operator: '==' | 'array-contains' | '>=', value: unknown][];
  orderBy?: { field: string; direction: 'asc' | 'desc' };
  limit?: number;
}

export interface DocumentChange<Data> {
  type: 'added' | 'modified' | 'removed';
  doc: StoredDocument<Data>;
}

/** Reads need a network. Writes that find none go out in their order when it is back, and resolve only then. */
export interface Documents {
  signIn(): Promise<void>;
  get<Data>(path: string): Promise<StoredDocument<Data> | undefined>;
  query<Data>(query: DocumentQuery): Promise<StoredDocument<Data>[]>;
  /** Replaces the whole document. */
  set(path: string, data: object): Promise<void>;
  /** Changes these fields; rejects if there is no such document. */
  update(path: string, fields: object): Promise<void>;
  /** Changes the fields that `change` makes of the present ones, and asks it again if another device was faster. */
  updateWith<Data>(path: string, change: (data: Data) => Partial<Data>): Promise<void>;
  /** Deletes them together. What lies beneath a document stays. */
  delete(...paths: string[]): Promise<void>;
  /** Reports first everything that is there, as "added", also if that is nothing; then what changes. Returns what ends it. */
  listen<Data>(query: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void;
  /** Reports one document at first and whenever it changes; undefined while it is missing. Returns what ends it. */
  follow<Data>(path: string, report: (doc?: StoredDocument<Data>) => void): () => void;
  /** For a log-out: ends all listeners and drops the writes that have not gone out. The sign-in stays. */
  close(): void;
}

/** Shared documents with live listeners. The code behind it is fetched with the first use. */
@Injectable({ providedIn: 'root' })
export class DocumentStore implements Documents {
  private readonly injector = inject(Injector);
  private opened?: Promise<Documents>;

  async signIn(): Promise<void> {
    return (await this.documents()).signIn();
  }

  async get<Data>(path: string): Promise<StoredDocument<Data> | undefined> {
    return (await this.documents()).get(path);
  }

  async query<Data>(query: DocumentQuery): Promise<StoredDocument<Data>[]> {
    return (await this.documents()).query(query);
  }

  async set(path: string, data: object): Promise<void> {
    return (await this.documents()).set(path, data);
  }

  async update(path: string, fields: object): Promise<void> {
    return (await this.documents()).update(path, fields);
  }

  async updateWith<Data>(path: string, change: (data: Data) => Partial<Data>): Promise<void> {
    return (await this.documents()).updateWith(path, change);
  }

  async delete(...paths: string[]): Promise<void> {
    return (await this.documents()).delete(...paths);
  }

  listen<Data>(query: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void {
    return this.start((documents) => documents.listen(query, report));
  }

  follow<Data>(path: string, report: (doc?: StoredDocument<Data>) => void): () => void {
    return this.start((documents) => documents.follow(path, report));
  }

  close(): void {
    this.opened?.then(
      (documents) => documents.close(),
      () => undefined,
    );
  }

  private start(listen: (documents: Documents) => () => void): () => void {
    let stop: (() => void) | undefined;
    let isOver = false;
    this.documents().then(
      (documents) => {
        if (!isOver) stop = listen(documents);
      },
      () => undefined,
    );
    return () => {
      isOver = true;
      stop?.();
    };
  }

  private documents(): Promise<Documents> {
    this.opened ??= this.open().catch((error) => {
      this.opened = undefined;
      throw error;
    });
    return this.opened;
  }

  private async open(): Promise<Documents> {
    if (SANDBOX) return this.injector.get((await import('./sandbox-documents')).SandboxDocuments);
    return this.injector.get((await import('./firebase-documents')).FirebaseDocuments);
  }
}
