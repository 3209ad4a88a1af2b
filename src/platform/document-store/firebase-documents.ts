import { Injectable, NgZone, inject } from '@angular/core';
import { getApps, initializeApp } from 'firebase/app';
import { getAuth, signInAnonymously } from 'firebase/auth';
import {
  type Query,
  collection,
  doc,
  getDoc,
  getDocs,
  getFirestore,
  limit,
  onSnapshot,
  orderBy,
  query,
  serverTimestamp,
  setDoc,
  updateDoc,
  where,
} from 'firebase/firestore';
import { settings } from '../../settings/settings';
import {
  type DocumentChange,
  type DocumentQuery,
  type Documents,
  STORE_TIME,
  type StoredDocument,
} from './document-store';

/** The document store of released apps. */
@Injectable({ providedIn: 'root' })
export class FirebaseDocuments implements Documents {
  private readonly app = getApps()[0] ?? initializeApp(settings.firebase);
  private readonly store = getFirestore(this.app);
  private readonly zone = inject(NgZone);

  async signIn(): Promise<void> {
    const auth = getAuth(this.app);
    await auth.authStateReady();
    if (!auth.currentUser) await signInAnonymously(auth);
  }

  async get<Data>(path: string): Promise<StoredDocument<Data> | undefined> {
    const found = await getDoc(doc(this.store, path));
    return found.exists() ? { id: found.id, data: found.data() as Data } : undefined;
  }

  set(path: string, data: object): Promise<void> {
    return setDoc(doc(this.store, path), written(data) as object);
  }

  update(path: string, fields: object): Promise<void> {
    return updateDoc(doc(this.store, path), written(fields) as object);
  }

  async query<Data>(asked: DocumentQuery): Promise<StoredDocument<Data>[]> {
    const { docs } = await getDocs(this.prepare(asked));
    return docs.map((found) => ({ id: found.id, data: found.data() as Data }));
  }

  listen<Data>(asked: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void {
    return onSnapshot(this.prepare(asked), (snapshot) => {
      const changes = snapshot
        .docChanges()
        .map(({ type, doc: found }) => ({ type, doc: { id: found.id, data: found.data() as Data } }));
      this.zone.run(() => report(changes));
    });
  }

  private prepare(asked: DocumentQuery): Query {
    return query(
      collection(this.store, asked.collection),
      ...(asked.where ?? []).map(([field, operator, value]) => where(field, operator, value)),
      ...(asked.orderBy ? [orderBy(asked.orderBy.field, asked.orderBy.direction)] : []),
      ...(asked.limit ? [limit(asked.limit)] : []),
    );
  }
}

/** Puts the store's own marker where the app's stands. */
function written(value: unknown): unknown {
  if (value === STORE_TIME) return serverTimestamp();
  if (Array.isArray(value)) return value.map(written);
  if (typeof value !== 'object' || value === null || value instanceof Date) return value;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, written(field)]));
}
