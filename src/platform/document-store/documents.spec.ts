import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EventSource } from 'eventsource';
import { deleteApp, initializeApp } from 'firebase/app';
import { deleteDoc, disableNetwork, doc, enableNetwork, getFirestore, setLogLevel } from 'firebase/firestore';
import { startFirestore } from '../../testing/firestore.mjs';
import { startProcess } from '../../testing/sandbox-process.mjs';
import { type DocumentChange, type Documents, STORE_TIME, type StoreTime } from './document-store';
import { FirebaseDocuments } from './firebase-documents';
import { SandboxDocuments } from './sandbox-documents';

interface Store {
  adapter: new () => Documents;
  setOnline: (isOnline: boolean) => Promise<unknown>;
  /** Only the next listener's start fails, where that is a request of its own. */
  refuseNextStart?: () => Promise<unknown>;
  /** Another device deletes a document. */
  remove: (path: string) => Promise<unknown>;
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
  const control = (method: string, path: string, body = {}) =>
    fetch(`${origin}/_sandbox${path}`, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
  await control('PATCH', '/settings', { pendingSnapshots: true });
  const setOnline = (isOnline: boolean) => control('POST', '/offline', { offline: !isOnline });
  const remove = (path: string) => control('DELETE', `/state/documents/${path}`);
  const refuseNextStart = () => control('POST', '/rules', { path: '/store/listen', http: 500 });
  return { adapter: SandboxDocuments, setOnline, refuseNextStart, remove, stop };
}

async function startOfFirebase(): Promise<Store> {
  const { port, stop } = await startFirestore();
  vi.stubGlobal('__FIREBASE_DEFAULTS__', { emulatorHosts: { firestore: `127.0.0.1:${port}` } });
  const options = { projectId: 'kitchnest-tests' };
  const app = initializeApp(options);
  const other = initializeApp(options, 'other');
  setLogLevel('silent');
  return {
    adapter: FirebaseDocuments,
    setOnline: (isOnline) => (isOnline ? enableNetwork : disableNetwork)(getFirestore(app)),
    remove: (path) => deleteDoc(doc(getFirestore(other), path)),
    stop: () => Promise.all([app, other].map(deleteApp)).then(stop),
  };
}

interface Dish {
  name: string;
  price?: number;
  tags?: string[];
  cook?: { id: number };
  updated?: StoreTime | null;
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
  beforeEach(() => {
    // Each adapter is a tab of its own for the sandbox.
    sessionStorage.clear();
    documents = TestBed.inject(store.adapter);
    return () => documents.close();
  });

  /** What a listener reports, a line a change: "added a: 4", with "…" while the store has not confirmed it. */
  function listenTo(collection: string) {
    const reports: string[][] = [];
    const describe = ({ type, doc }: DocumentChange<Dish>) =>
      `${type} ${doc.id}: ${doc.data.price}${doc.isPending ? '…' : ''}`;
    const query = { collection, where: [['price', '>=', 1]] as [string, '>=', number][] };
    const stop = documents.listen<Dish>(query, (changes) => reports.push(changes.map(describe)));
    const next = (...lines: string[]) => vi.waitFor(() => expect(reports.flat().slice(-lines.length)).toEqual(lines));
    return { reports, next, stop };
  }

  it('are replaced as a whole or changed field by field', async () => {
    expect(await documents.get('users/1')).toBeUndefined();

    await documents.set('users/1', { name: 'Soup', price: 4 });
    await documents.set('users/1', { name: 'Stew', tags: ['hot'], cook: undefined });
    const stew = { name: 'Stew', tags: ['hot'] };
    expect(await documents.get('users/1')).toEqual({ id: '1', data: stew, isPending: false });

    await documents.update('users/1', { price: 6 });
    expect(await documents.get('users/1')).toMatchObject({ data: { ...stew, price: 6 } });
    await expect(documents.update('users/none', { price: 6 })).rejects.toThrow();
    expect(await documents.get('users/none')).toBeUndefined();
  });

  it('get the time at which the store writes them, which can be written and asked for again', async () => {
    const collection = 'users/2/dishes';
    await documents.set(`${collection}/a`, { name: 'Soup', updated: STORE_TIME });
    await documents.set(`${collection}/b`, { name: 'Stew', updated: STORE_TIME, last: { updated: STORE_TIME } });
    const { updated, last } = (await documents.get<Dish & { last: Dish }>(`${collection}/b`))!.data;
    expect(Math.abs(updated!.seconds - Date.now() / 1000)).toBeLessThan(60);
    expect(last.updated).toEqual(updated);

    await documents.set(`${collection}/c`, { name: 'Salad', updated });
    const since = async (time: unknown) => {
      const found = await documents.query({ collection, where: [['updated', '>=', time]] });
      return found.map(({ id }) => id).join('');
    };
    expect(await since(updated)).toBe('bc');
    expect(await since(new Date(Date.now() - 60_000))).toBe('abc');
    expect(await since(new Date(Date.now() + 60_000))).toBe('');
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

  it('are deleted one by one or many at once', async () => {
    const collection = 'users/4/dishes';
    for (const id of ['0', '1', '600', 'last']) await documents.set(`${collection}/${id}`, { name: 'Soup' });
    await documents.delete(`${collection}/1`);
    await documents.delete(...Array.from({ length: 601 }, (_, id) => `${collection}/${id}`));
    expect((await documents.query({ collection })).map(({ id }) => id)).toEqual(['last']);
  });

  it('are changed from what they hold, also when another device is faster', async () => {
    await documents.set('users/5', { name: 'Soup', price: 0 });
    const other = Injector.create({ providers: [store.adapter], parent: TestBed.inject(Injector) }).get(store.adapter);
    let attempts = 0;
    let changes = 0;
    const raise = ({ price }: { price: number }) => (attempts++, { price: price + 1 });
    while (attempts === changes) {
      changes += 2;
      await Promise.all([documents, other].map((device) => device.updateWith('users/5', raise)));
    }
    expect(await documents.get('users/5')).toMatchObject({ data: { name: 'Soup', price: changes } });
    await expect(documents.updateWith('users/none', raise)).rejects.toThrow();
    const stumble = () => {
      throw new Error('stumbled');
    };
    await expect(documents.updateWith('users/5', stumble)).rejects.toThrow('stumbled');
  });

  it('are reported when they change, until one stops listening', async () => {
    const collection = 'users/6/dishes';
    await documents.set(`${collection}/old`, { name: 'Soup', price: 4 });
    const { reports, next, stop } = listenTo(collection);

    await next('added old: 4');
    await documents.set(`${collection}/new`, { name: 'Stew', price: 9 });
    await next('added new: 9…', 'modified new: 9');
    await documents.update(`${collection}/old`, { price: 5 });
    await next('modified old: 5…', 'modified old: 5');
    await documents.delete(`${collection}/new`);
    await next('removed new: 9');

    stop();
    const heard = reports.length;
    await documents.update(`${collection}/old`, { price: 6 });
    await documents.get(`${collection}/old`);
    expect(reports).toHaveLength(heard);
  });

  it('are reported as none when there are none', async () => {
    const { reports, next } = listenTo('users/7/dishes');
    await vi.waitFor(() => expect(reports).toEqual([[]]));
    await documents.set('users/7/dishes/a', { name: 'Soup', price: 4 });
    await next('modified a: 4');
  });

  it('are reported also if the listener could not start at first', async () => {
    const collection = 'users/11/dishes';
    await documents.set(`${collection}/a`, { name: 'Soup', price: 4 });
    const early = listenTo(collection);
    await early.next('added a: 4');
    await store.refuseNextStart?.();
    await listenTo(collection).next('added a: 4');
  });

  it('are followed one by one, also while they are missing', async () => {
    const reports: unknown[] = [];
    const stop = documents.follow<Dish>('users/8', (doc) =>
      reports.push(doc && [doc.data.name, doc.data.updated && 'time', doc.isPending]),
    );
    const next = (...last: unknown[]) => vi.waitFor(() => expect(reports.slice(-last.length)).toEqual(last));
    await next(undefined);
    await documents.set('users/8', { name: 'Soup', updated: STORE_TIME });
    await next(undefined, ['Soup', null, true], ['Soup', 'time', false]);
    await documents.delete('users/8');
    await next(['Soup', 'time', false], undefined);
    stop();
  });

  it('go out in their order when the network is back, and come in', async () => {
    const collection = 'users/9/dishes';
    await documents.set(`${collection}/a`, { name: 'Soup', price: 1 });
    await documents.set(`${collection}/gone`, { name: 'Bread', price: 3 });
    const { reports, next } = listenTo(collection);
    await next('added a: 1', 'added gone: 3');

    await store.setOnline(false);
    await expect(documents.query({ collection })).rejects.toThrow();
    const late = listenTo('users/9/drinks');
    const writes = [
      documents.update(`${collection}/a`, { price: 2 }),
      documents.set(`${collection}/b`, { name: 'Stew', price: 5 }),
      documents.updateWith<{ price: number }>(`${collection}/a`, ({ price }) => ({ price: price * 10 })),
      documents.updateWith<{ price: number }>(`${collection}/a`, ({ price }) => ({ price: price + 1 })),
    ];
    await store.remove(`${collection}/gone`);
    expect(late.reports).toEqual([]);
    await store.setOnline(true);
    await Promise.all(writes);
    await next('modified a: 21');
    await vi.waitFor(() => expect(reports.flat()).toContain('removed gone: 3'));
    await vi.waitFor(() => expect(late.reports).toEqual([[]]));
  });

  it('do not go out any more after a log-out', async () => {
    await documents.set('users/10', { name: 'Soup' });
    await store.setOnline(false);
    void documents.set('users/10', { name: 'Stew' });
    documents.close();
    await store.setOnline(true);
    await documents.update('users/10', { price: 4 });
    expect(await documents.get('users/10')).toMatchObject({ data: { name: 'Soup', price: 4 } });
  });
});
