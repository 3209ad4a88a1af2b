/*
 * Tests the sandbox's document store over HTTP: writes, queries, access and the reports that
 * listeners get. One sandbox and one sign-in key serve all tests, while the documents are cleared
 * before each. Requests go through ask, which merges the HTTP status into the JSON reply so that
 * both can be compared at once. The listener tests also open a tab and read its reports in order,
 * so a report that shouldn't have come would turn up in place of the expected one.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { openTab } from '../testing/live-client';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let key = '';

beforeAll(async () => {
  sandbox = await startSandbox();
  // Signing in comes first, because the requests after it send this key by default.
  ({ key } = await ask('sign-in', {}));
});
beforeEach(() => sandbox.world.store.documents.clear());
afterAll(() => sandbox.close());

/**
 * The default key is read at each call, after beforeAll has set it. A falsy storeKey leaves out
 * the header, which is how a test asks without having signed in.
 */
async function ask(name: string, body: object, storeKey = key) {
  const response = await fetch(`${sandbox.origin}/store/${name}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...(storeKey && { 'X-Store-Key': storeKey }) },
    body: JSON.stringify(body),
  });
  return { http: response.status, ...(await response.json()) };
}

/**
 * The store replaces this marker with its own time when it writes.
 */
const now = { $now: true };
const set = (path: string, data: object) => ask('set', { path, data });
/**
 * Joins the ids in the order of the reply, so comparing the text checks the order of the documents
 * too.
 */
const ids = ({ docs }: { docs: { id: string }[] }) => docs.map(({ id }) => id).join();

describe('documents', () => {
  it('replaces with set, merges the top level with update, and forgets with delete', async () => {
    expect(await set('users/1', { a: 1, in: { b: 2 } })).toMatchObject({ id: '1', path: 'users/1', exists: true });
    // The field in is replaced as a whole, so its b is gone, and 'in.b' is a plain name with a dot
    // rather than a path into it.
    await ask('update', { path: 'users/1', fields: { in: { c: 3 }, 'in.b': 4 } });
    expect((await ask('get', { path: 'users/1' })).data).toEqual({ a: 1, in: { c: 3 }, 'in.b': 4 });
    await set('users/1', { d: 5 });
    expect((await ask('get', { path: 'users/1' })).data).toEqual({ d: 5 });
    await ask('delete', { path: 'users/1' });
    // A missing document is no error: get answers 200 with exists false, and a second delete
    // succeeds as well.
    expect(await ask('get', { path: 'users/1' })).toMatchObject({ http: 200, exists: false });
    expect(await ask('delete', { path: 'users/1' })).toEqual({ http: 200 });
  });

  it('puts its own rising time in the place of the marker', async () => {
    const first = await set('users/1', { at: now, in: { at: now } });
    const second = await set('users/2', { at: now });
    // Folds seconds and nanoseconds into one number, so that two times can be compared.
    const value = ({ data }: typeof first) => data.at.$time.seconds * 1e9 + data.at.$time.nanoseconds;
    // Both markers of one write get the same time, also the one further inside.
    expect(first.data.in.at).toEqual(first.data.at);
    expect(value(second)).toBeGreaterThan(value(first));
  });

  // A document path needs an even number of parts and a collection an odd one. A marker inside a
  // list and unknown names with a dollar sign are refused. With ifVersion, a missing document
  // counts as a changed version, 409 instead of 404. An object whose toString is not a function
  // throws when it is converted, so these rows check that such values are turned away as bad
  // arguments.
  it.each([
    ['set', { path: 'users', data: {} }, 400, 'invalid-argument'],
    ['set', { path: 'users/1', data: [] }, 400, 'invalid-argument'],
    ['set', { path: 'users/1', data: { list: [now] } }, 400, 'invalid-argument'],
    ['set', { path: 'users/1', data: { $other: 1 } }, 400, 'invalid-argument'],
    ['update', { path: 'users/9', fields: {} }, 404, 'not-found'],
    ['update', { path: 'users/9', fields: {}, ifVersion: 5 }, 409, 'version-changed'],
    ['get', {}, 400, 'invalid-argument'],
    ['batch', { writes: [{ op: 'set', data: {} }] }, 400, 'invalid-argument'],
    ['batch', { writes: [{ op: 'set', path: ['users', '1'], data: {} }] }, 400, 'invalid-argument'],
    ['batch', { writes: [null] }, 400, 'invalid-argument'],
    ['query', { collection: 'users/1' }, 400, 'invalid-argument'],
    ['query', { collection: 'users', where: [{ field: 'a', op: '!=', value: 1 }] }, 400, 'invalid-argument'],
    ['query', { collection: 'users', where: { field: 'a' } }, 400, 'invalid-argument'],
    ['query', { collection: 'users', limit: { toString: 'x' } }, 400, 'invalid-argument'],
    [
      'query',
      { collection: 'users', where: [{ field: 'at', op: '>=', value: { $date: { toString: 'x' } } }] },
      400,
      'invalid-argument',
    ],
    ['listen', { client: 'a', listen: 'b', collection: 'users', orderBy: { field: 1 } }, 400, 'invalid-argument'],
    [
      'listen',
      { client: 'a', listen: 'b', collection: 'users', where: [{ field: 'at', op: '>=', value: { $time: null } }] },
      400,
      'invalid-argument',
    ],
  ])('refuses %s %j, and goes on answering others', async (name, body, http, error) => {
    expect(await ask(name, body)).toEqual({ http, error });
    // The store still writes after the refusal, and the query finds just this document, so the
    // refused request has left nothing.
    expect(await set('users/2', { at: now })).toMatchObject({ http: 200 });
    expect(ids(await ask('query', { collection: 'users' }))).toBe('2');
  });

  it('lets a change through only from the version it was made from', async () => {
    const { version } = await set('users/1', { count: 1 });
    // This update uses up the version. The next one names the same version, is refused with 409,
    // and the count stays 2.
    expect(await ask('update', { path: 'users/1', fields: { count: 2 }, ifVersion: version })).toMatchObject({
      http: 200,
    });
    expect(await ask('update', { path: 'users/1', fields: { count: 3 }, ifVersion: version })).toMatchObject({
      http: 409,
    });
    expect((await ask('get', { path: 'users/1' })).data).toEqual({ count: 2 });
  });

  it('writes a batch as a whole or not at all', async () => {
    const good = { op: 'set', path: 'users/1', data: { a: 1 } };
    // The first write is good by itself and the second fails, so the get below must not find the
    // first.
    expect(await ask('batch', { writes: [good, { op: 'update', path: 'users/2', fields: {} }] })).toMatchObject({
      http: 404,
    });
    expect((await ask('get', { path: 'users/1' })).exists).toBe(false);
    // The writes take effect in their order: users/1 is set and then deleted, which leaves only
    // users/2.
    await ask('batch', { writes: [good, { op: 'set', path: 'users/2', data: {} }, { op: 'delete', path: 'users/1' }] });
    expect(ids(await ask('query', { collection: 'users' }))).toBe('2');
  });

  it('shows conversations only to those who signed in', async () => {
    await set('conversations/c', {});
    expect(await ask('get', { path: 'conversations/c' }, '')).toEqual({ http: 403, error: 'permission-denied' });
    const writes = [{ op: 'delete', path: 'conversations/c' }];
    expect(await ask('batch', { writes }, 'guess')).toMatchObject({ http: 403 });
    // A write without a path is a 400 for those who signed in, as shown above. Here it is a 403,
    // so permission is settled before the write is examined for that.
    expect(await ask('batch', { writes: [{ op: 'set', data: {} }] }, '')).toMatchObject({ http: 403 });
    expect(await ask('query', { collection: 'conversations/c/messages' }, '')).toMatchObject({ http: 403 });
    // Documents under users can be read without a key.
    expect(await ask('get', { path: 'users/1' }, '')).toMatchObject({ http: 200 });
  });

  it('keeps a known sign-in and replaces an unknown one', async () => {
    const user = await ask('sign-in', {});
    expect(await ask('sign-in', user)).toEqual(user);
    // A known uid with the wrong key doesn't take over that sign-in but gets a new uid.
    expect((await ask('sign-in', { uid: user.uid, key: 'guess' })).uid).not.toBe(user.uid);
  });
});

describe('queries', () => {
  beforeEach(async () => {
    // b is written before a, so its time is the earlier one, and c has no time at all. The values
    // of n are a number, its text and null. The id '12' contains a '2' as text but must not count
    // as the list member '2'. The message under b also has n 12 and must stay out of queries on
    // conversations.
    await set('conversations/b', { id: 'b', n: 12, ids: ['1', '2'], at: now, in: { x: 1 } });
    await set('conversations/a', { id: 'a', n: '12', ids: ['2'], at: now });
    await set('conversations/c', { id: 'c', n: null, ids: ['12'] });
    await set('conversations/b/messages/m', { n: 12 });
  });

  // Without an order the result is sorted by id, but a range on at sorts by that field: b comes
  // before a. The last date lies after both times and gives an empty result.
  it.each([
    ['by id without an order, no subcollections', {}, 'a,b,c'],
    ['a number is not its text', { where: [{ field: 'n', op: '==', value: 12 }] }, 'b'],
    ['null is a value', { where: [{ field: 'n', op: '==', value: null }] }, 'c'],
    ['a member of a list', { where: [{ field: 'ids', op: 'array-contains', value: '2' }] }, 'a,b'],
    ['a field inside', { where: [{ field: 'in.x', op: '==', value: 1 }] }, 'b'],
    ['an order leaves out who lacks the field', { orderBy: { field: 'at', direction: 'desc' } }, 'a,b'],
    ['a limit', { orderBy: { field: 'at' }, limit: 1 }, 'b'],
    [
      'from a date on, the earliest first',
      { where: [{ field: 'at', op: '>=', value: { $date: '2001-01-01T00:00:00Z' } }] },
      'b,a',
    ],
    ['from a later date on', { where: [{ field: 'at', op: '>=', value: { $date: '2999-01-01T00:00:00Z' } }] }, ''],
  ])('%s', async (_, query, expected) => {
    expect(ids(await ask('query', { collection: 'conversations', ...query }))).toBe(expected);
  });
});

describe('listeners', () => {
  const client = 'tab';
  let tab: Awaited<ReturnType<typeof openTab>>;
  beforeEach(async () => {
    tab = await openTab(sandbox.origin, client);
    // Waits until the tab is greeted, so that a listener is not added before the connection
    // stands.
    await tab.next('hello');
    // Vitest runs a function returned from beforeEach after the test, which closes the tab each
    // time.
    return () => tab.close();
  });

  const changes = (report: { changes: { type: string; doc: { id: string } }[] }) =>
    report.changes.map(({ type, doc }) => `${type} ${doc.id}`).join();

  it('report the present state, then each write that changes the result', async () => {
    await set('conversations/a', { ids: ['1'], n: 1 });
    const where = [{ field: 'ids', op: 'array-contains', value: '1' }];
    await ask('listen', { client, listen: 'mine', collection: 'conversations', where });
    // The first report gives what is there already, as added.
    expect(changes(await tab.next('store'))).toBe('added a');

    // Neither this write nor the next may cause a report: b doesn't match the condition, and a
    // already has n 1. The report read afterwards must therefore be that of n 2.
    await set('conversations/b', { ids: ['2'] });
    await ask('update', { path: 'conversations/a', fields: { n: 1 } });
    await ask('update', { path: 'conversations/a', fields: { n: 2 } });
    const report = await tab.next('store');
    expect(changes(report)).toBe('modified a');
    expect(report).toMatchObject({ listen: 'mine', pendingWrites: false, docs: [{ data: { n: 2 } }] });

    // With an empty list a no longer matches, so it is reported as removed although the document
    // still exists.
    await ask('update', { path: 'conversations/a', fields: { ids: [] } });
    const last = await tab.next('store');
    expect(last.changes).toMatchObject([{ type: 'removed', doc: { id: 'a', data: { n: 2 } } }]);

    // After this even a matching write sends nothing to the tab.
    await ask('unlisten', { client, listen: 'mine' });
    await set('conversations/c', { ids: ['1'] });
    expect(tab.arrived).toEqual([]);
  });

  it('report a signal even when the same word is written again', async () => {
    await ask('listen', { client, listen: 'me', path: 'users/1001' });
    expect((await tab.next('store')).doc).toMatchObject({ exists: false });
    // Set and update write the same word one after the other, and both are reported. A listener on
    // a collection, as above, stays silent when nothing changes. The body carries data and fields,
    // so it fits either kind of write.
    for (const write of ['set', 'update']) {
      const word = { customer_order_status_changed: 'confirmed' };
      await ask(write, { path: 'users/1001', data: word, fields: word });
      expect((await tab.next('store')).doc.data).toEqual(word);
    }
  });

  it('show the writer its own write first when asked to', async () => {
    // The setting belongs to the shared sandbox, so it is turned off again at the end.
    sandbox.world.store.settings.pendingSnapshots = true;
    await ask('listen', {
      client,
      listen: 'newest',
      collection: 'conversations',
      orderBy: { field: 'at', direction: 'desc' },
      limit: 1,
    });
    await tab.next('store');
    // Not awaited yet, because the tab is to be read while the write is under way. The client in
    // the body names the tab that is writing.
    const written = ask('set', { path: 'conversations/a', data: { at: now }, client });
    // Before the store confirms, the time isn't known and shows as null; the next report has the
    // same data as the reply to the write.
    expect(await tab.next('store')).toMatchObject({ pendingWrites: true, docs: [{ data: { at: null } }] });
    const confirmed = await tab.next('store');
    expect(confirmed.pendingWrites).toBe(false);
    expect(confirmed.docs[0].data).toEqual((await written).data);
    sandbox.world.store.settings.pendingSnapshots = false;
  });

  it('never take back a pending write, whatever else is written meanwhile', async () => {
    sandbox.world.store.settings.pendingSnapshots = true;
    const { version } = await set('conversations/old', {});
    await ask('listen', { client, listen: 'all', collection: 'conversations' });
    await tab.next('store');
    // Sent together so that they overlap. The last names an outdated version, so it fails, and no
    // report about old may appear.
    await Promise.all([
      ask('set', { path: 'conversations/a', data: {}, client }),
      ask('set', { path: 'conversations/b', data: {}, client }),
      ask('set', { path: 'conversations/c', data: {} }),
      ask('update', { path: 'conversations/old', fields: { n: 1 }, ifVersion: version - 1, client }),
    ]);
    // The tab's own a and b arrive twice, first pending as added and then confirmed as modified. c
    // names no client and arrives once. A removed among them would mean that a pending write had
    // been taken back.
    const expected = ['added a', 'added b', 'added c', 'modified a', 'modified b'];
    // The writes may finish in any order, so the reports are sorted, and the check is repeated
    // until all five have come.
    await vi.waitFor(() => expect(tab.arrived.map(({ data }) => changes(data)).sort()).toEqual(expected));
    sandbox.world.store.settings.pendingSnapshots = false;
  });
});
