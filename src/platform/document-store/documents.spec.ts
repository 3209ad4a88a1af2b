import { TestBed } from '@angular/core/testing';
import { EventSource } from 'eventsource';
import { deleteApp, initializeApp } from 'firebase/app';
import { connectFirestoreEmulator, getFirestore, setLogLevel } from 'firebase/firestore';
import { startFirestore } from '../../testing/firestore.mjs';
import { startProcess } from '../../testing/sandbox-process.mjs';
import { type DocumentChange, type Documents, STORE_TIME } from './document-store';
import { FirebaseDocuments } from './firebase-documents';
import { SandboxDocuments } from './sandbox-documents';

interface Store {
  open: () => Documents;
  stop: () => unknown;
}

async function startOfSandbox(): Promise<Store> {
  const { origin, stop } = await startProcess();
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', (path: string, request?: RequestInit) => fetch(origin + path, request));
  const FromSandbox = class extends EventSource {
    constructor(path: string) {
      super(origin + path, { fetch });
    }
  };
  vi.stubGlobal('EventSource', FromSandbox);
  return { open: () => TestBed.inject(SandboxDocuments), stop };
}

async function startOfFirebase(): Promise<Store> {
  const { port, stop } = await startFirestore();
  const app = initializeApp({ projectId: 'kitchnest-tests' });
  setLogLevel('silent');
  connectFirestoreEmulator(getFirestore(app), '127.0.0.1', port);
  return { open: () => TestBed.inject(FirebaseDocuments), stop: () => deleteApp(app).then(stop) };
}

interface Dish {
  name: string;
  price?: number;
  tags?: string[];
  cook?: { id: number };
  updated?: { seconds: number };
}

describe.each([
  ['the sandbox', startOfSandbox],
  ['Firebase', startOfFirebase],
])('the documents of %s', (_, start) => {
  let store: Store;
  let documents: Documents;

  beforeAll(async () => void (store = await start()));
  afterAll(async () => {
    await store.stop();
    vi.unstubAllGlobals();
  });
  beforeEach(() => void (documents = store.open()));

  it('are replaced as a whole or changed field by field', async () => {
    expect(await documents.get('users/1')).toBeUndefined();

    await documents.set('users/1', { name: 'Soup', price: 4 });
    await documents.set('users/1', { name: 'Stew', tags: ['hot'] });
    await documents.update('users/1', { price: 6 });

    expect(await documents.get('users/1')).toEqual({ id: '1', data: { name: 'Stew', tags: ['hot'], price: 6 } });
    await expect(documents.update('users/none', { price: 6 })).rejects.toThrow();
    expect(await documents.get('users/none')).toBeUndefined();
  });

  it('get the time at which the store writes them', async () => {
    await documents.set('users/2', { name: 'Soup', updated: STORE_TIME });
    const written = await documents.get<Dish>('users/2');
    expect(Math.abs(written!.data.updated!.seconds - Date.now() / 1000)).toBeLessThan(60);
  });

  it('are found by their fields, in order', async () => {
    const dishes: Record<string, Dish> = {
      a: { name: 'Soup', price: 4, tags: ['hot'], cook: { id: 7 } },
      b: { name: 'Stew', price: 9, tags: ['hot', 'late'], cook: { id: 8 } },
      c: { name: 'Salad', price: 6, cook: { id: 7 } },
      d: { name: 'Bread', cook: { id: 70 } },
    };
    const collection = 'users/3/dishes';
    for (const [id, dish] of Object.entries(dishes)) await documents.set(`${collection}/${id}`, dish);
    const found = async (query: object) => {
      const answer = await documents.query<Dish>({ collection, ...query });
      return answer.map(({ id, data }) => (expect(data).toEqual(dishes[id]), id)).join('');
    };

    expect(await found({})).toBe('abcd');
    expect(await found({ where: [['cook.id', '==', 7]] })).toBe('ac');
    expect(await found({ where: [['cook.id', '==', '7']] })).toBe('');
    expect(await found({ where: [['tags', 'array-contains', 'hot']] })).toBe('ab');
    expect(await found({ where: [['price', '>=', 6]] })).toBe('cb');
    expect(await found({ orderBy: { field: 'price', direction: 'desc' }, limit: 2 })).toBe('bc');
  });

  it('are reported when they change, until one stops listening', async () => {
    const collection = 'users/4/dishes';
    await documents.set(`${collection}/old`, { name: 'Soup', price: 4 });
    const reports: string[] = [];
    const report = (changes: DocumentChange<Dish>[]) =>
      reports.push(...changes.map(({ type, doc }) => `${type} ${doc.id}: ${doc.data.price}`));
    const stop = documents.listen({ collection, where: [['price', '>=', 1]] }, report);
    const next = (line: string) => vi.waitFor(() => expect(reports.at(-1)).toBe(line), { timeout: 4000 });

    await next('added old: 4');
    await documents.set(`${collection}/new`, { name: 'Stew', price: 9 });
    await next('added new: 9');
    await documents.update(`${collection}/old`, { price: 5 });
    await next('modified old: 5');
    await documents.update(`${collection}/new`, { price: 0 });
    await next('removed new: 9');

    stop();
    const heard = reports.length;
    await documents.update(`${collection}/old`, { price: 6 });
    await documents.get(`${collection}/old`);
    expect(reports).toHaveLength(heard);
  });
});
