import { Injectable, Injector, inject } from '@angular/core';

export interface StoredDocument<Data> {
  id: string;
  data: Data;
}

export interface DocumentQuery {
  /** For instance "conversations/…/messages". */
  collection: string;
  where?: [field: string, operator: '==' | 'array-contains' | '>=', value: unknown][];
  orderBy?: { field: string; direction: 'asc' | 'desc' };
  limit?: number;
}

export interface DocumentChange<Data> {
  type: 'added' | 'modified' | 'removed';
  doc: StoredDocument<Data>;
}

/** In the place of a field's value: the store's own time, when it writes. */
export const STORE_TIME = Symbol('store time');

export interface Documents {
  signIn(): Promise<void>;
  get<Data>(path: string): Promise<StoredDocument<Data> | undefined>;
  /** Replaces the whole document. */
  set(path: string, data: object): Promise<void>;
  /** Changes these fields; rejects if there is no such document. */
  update(path: string, fields: object): Promise<void>;
  query<Data>(query: DocumentQuery): Promise<StoredDocument<Data>[]>;
  /** First everything that is there, as "added"; then what changes. Returns what ends it. */
  listen<Data>(query: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void;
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

  async set(path: string, data: object): Promise<void> {
    return (await this.documents()).set(path, data);
  }

  async update(path: string, fields: object): Promise<void> {
    return (await this.documents()).update(path, fields);
  }

  async query<Data>(query: DocumentQuery): Promise<StoredDocument<Data>[]> {
    return (await this.documents()).query(query);
  }

  listen<Data>(query: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void {
    let stop: (() => void) | undefined;
    let isOver = false;
    this.documents().then(
      (documents) => {
        if (!isOver) stop = documents.listen(query, report);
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
