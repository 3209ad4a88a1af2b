import { Injectable, NgZone, inject } from '@angular/core';
import { getApps, initializeApp } from 'firebase/app';
import { getAuth, signInAnonymously } from 'firebase/auth';
import {
  type DocumentSnapshot,
  type Query,
  type QueryDocumentSnapshot,
  type SnapshotListenOptions,
  Timestamp,
  collection,
  doc,
  getDoc,
  getDocsFromServer,
  getFirestore,
  limit,
  onSnapshot,
  orderBy,
  query,
  runTransaction,
  serverTimestamp,
  setDoc,
  snapshotEqual,
  terminate,
  updateDoc,
  waitForPendingWrites,
  where,
  writeBatch,
} from 'firebase/firestore';
import { settings } from '../../settings/settings';
import { type DocumentChange, type DocumentQuery, type Documents, type StoredDocument } from './document-store';
import { Outbox } from './outbox';
import { batchesOf, written } from './writes';

/** Confirmed writes are reported, too. */
const options: SnapshotListenOptions = { includeMetadataChanges: true };

/** The document store of released apps. */
@Injectable({ providedIn: 'root' })
export class FirebaseDocuments implements Documents {
  private readonly app = getApps()[0] ?? initializeApp(settings.firebase);
  private readonly zone = inject(NgZone);
  private store = getFirestore(this.app);
  private transactions = new Outbox(isLost);

  async signIn(): Promise<void> {
    const auth = getAuth(this.app);
    await auth.authStateReady();
    if (!auth.currentUser) await signInAnonymously(auth);
  }

  async get<Data>(path: string): Promise<StoredDocument<Data> | undefined> {
    const found = await getDoc(doc(this.store, path));
    return found.exists() ? stored(found) : undefined;
  }

  async query<Data>(asked: DocumentQuery): Promise<StoredDocument<Data>[]> {
    // The other way of asking takes what this device happens to know for the whole answer when there is no network.
    const { docs } = await getDocsFromServer(this.prepare(asked));
    return docs.map((found) => stored(found));
  }

  set(path: string, data: object): Promise<void> {
    return setDoc(doc(this.store, path), toStore(data) as object);
  }

  update(path: string, fields: object): Promise<void> {
    return updateDoc(doc(this.store, path), toStore(fields) as object);
  }

  updateWith<Data>(path: string, change: (data: Data) => Partial<Data>): Promise<void> {
    // Other than its writes, the SDK gives up transactions without a network and lets them overtake each other.
    return this.transactions.add(async () => {
      await waitForPendingWrites(this.store);
      await runTransaction(this.store, async (transaction) => {
        const found = await transaction.get(doc(this.store, path));
        if (!found.exists()) throw new Error('not-found');
        transaction.update(found.ref, toStore(change(found.data() as Data)) as object);
      });
    });
  }

  async delete(...paths: string[]): Promise<void> {
    const commits = batchesOf(paths).map((some) => {
      const batch = writeBatch(this.store);
      for (const path of some) batch.delete(doc(this.store, path));
      return batch.commit();
    });
    await Promise.all(commits);
  }

  listen<Data>(asked: DocumentQuery, report: (changes: DocumentChange<Data>[]) => void): () => void {
    let hasReported = false;
    return onSnapshot(this.prepare(asked), options, (snapshot) => {
      const changes = snapshot.docChanges(options).map(({ type, doc: found }) => ({ type, doc: stored<Data>(found) }));
      // An empty result counts once, and only if it is the store's own.
      if (changes.length === 0 && (hasReported || snapshot.metadata.fromCache)) return;
      hasReported = true;
      this.zone.run(() => report(changes));
    });
  }

  follow<Data>(path: string, report: (doc?: StoredDocument<Data>) => void): () => void {
    let last: DocumentSnapshot | undefined;
    return onSnapshot(doc(this.store, path), options, (snapshot) => {
      if (last && snapshotEqual(last, snapshot)) return;
      if (!snapshot.exists() && snapshot.metadata.fromCache) return;
      last = snapshot;
      this.zone.run(() => report(snapshot.exists() ? stored(snapshot) : undefined));
    });
  }

  close(): void {
    this.transactions.close();
    this.transactions = new Outbox(isLost);
    void terminate(this.store);
    this.store = getFirestore(this.app);
  }

  private prepare(asked: DocumentQuery): Query {
    return query(
      collection(this.store, asked.collection),
      ...(asked.where ?? []).map(([field, operator, value]) => where(field, operator, toStore(value))),
      ...(asked.orderBy ? [orderBy(asked.orderBy.field, asked.orderBy.direction)] : []),
      ...(asked.limit ? [limit(asked.limit)] : []),
    );
  }
}

const isLost = (error: unknown) => ['unavailable', 'deadline-exceeded'].includes(Object(error).code);

const toStore = (value: unknown) =>
  written(value, {
    now: serverTimestamp(),
    from: ({ seconds, nanoseconds }) => new Timestamp(seconds, nanoseconds),
  });

function stored<Data>(found: QueryDocumentSnapshot): StoredDocument<Data> {
  return { id: found.id, data: found.data() as Data, isPending: found.metadata.hasPendingWrites };
}
