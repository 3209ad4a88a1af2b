/*
 * Registers the POST routes of a document store on the app. Each route made by answer passes the
 * access check, then its handler, and errors the store throws become HTTP failures on the way out;
 * sign-in stands outside that path and hands out the keys the check looks up. Handlers that change
 * documents go through one shared queue, while reads and listener calls reach the store directly.
 */
import { type FastifyRequest } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import { fingerprint, randomToken } from '../base/secrets';
import { Conflict, type Write } from '../documents/document-store';
import { type Query } from '../documents/query';
import { InvalidArgument } from '../documents/values';
import { HttpError } from '../http/replies';
import { type Resource } from '../server';

interface Body extends Partial<Query> {
  uid?: unknown;
  key?: unknown;
  path?: string;
  data?: unknown;
  fields?: unknown;
  ifVersion?: number;
  writes?: Write[];
  client?: unknown;
  listen?: unknown;
}

/** The app reads and writes these before it has signed in. */
const open = ['users', 'ratings-review', 'business-users'];
const pendingMs = 50;

const failure = (status: number, error: string) => new HttpError(status, { error });

function toHttp(error: unknown): unknown {
  if (error instanceof InvalidArgument) return failure(error.statusCode, 'invalid-argument');
  if (error instanceof Conflict) return failure(error.statusCode, error.code);
  return error;
}

/**
 * An empty string counts as missing, just like a value of another type.
 */
const text = (value: unknown): string => {
  if (typeof value !== 'string' || !value) throw new InvalidArgument('a text is missing');
  return value;
};

/** The document store: documents, queries, and listeners whose reports come on the live stream. */
export const documents: Resource = (app, world) => {
  const { store, documents: documentStore } = world;
  world.live.onLeave.push((client) => documentStore.forget(client));

  // A known key in the header opens every path. Without one, each name in the request must begin
  // with an open segment: 'users/abc/orders' splits to 'users' and passes. A request that names
  // nothing, as unlisten does, passes too.
  function checkAccess(request: FastifyRequest, { path, collection, writes }: Body): void {
    const key = request.headers['x-store-key'];
    if (typeof key === 'string' && store.storeUsers.get(fingerprint(key))) return;
    const asked: unknown[] = [path, collection].filter((name) => name !== undefined);
    // Object() turns a null entry into an empty object, so its path is undefined and the request
    // ends in a 403 instead of a TypeError.
    const written = Array.isArray(writes) ? writes.map((write) => Object(write).path) : [];
    const isOpen = (name: unknown) => typeof name === 'string' && open.includes(name.split('/')[0]!);
    if (![...asked, ...written].every(isOpen)) throw failure(403, 'permission-denied');
  }

  /** Declares a request of the store; what it throws becomes one of the store's own errors. */
  function answer(name: string, handle: (body: Body) => object | Promise<object>): void {
    app.post(`/store/${name}`, async (request) => {
      const body = Object(request.body) as Body;
      checkAccess(request, body);
      try {
        // The await is needed here: without it a rejected promise would leave the try block and
        // skip toHttp.
        return await handle(body);
      } catch (error) {
        throw toHttp(error);
      }
    });
  }

  let lastWrite = Promise.resolve();

  /** One after another: nothing comes between what a client sees of its own write and the storing of it. */
  function write(writes: Write[], { client, ifVersion }: Body): Promise<void> {
    const written = lastWrite.then(async () => {
      if (store.settings.pendingSnapshots && typeof client === 'string') {
        documentStore.announce(writes, client, ifVersion);
        // The queue is held during this pause, so later writes wait as well.
        await wait(pendingMs);
      }
      documentStore.write(writes, ifVersion);
    });
    // The queue continues from a promise that cannot reject, so one failed write does not block
    // the next; the caller still gets the failure through written.
    lastWrite = written.catch(() => undefined);
    return written;
  }

  app.post('/store/sign-in', (request) => {
    const { uid, key } = Object(request.body) as Body;
    // A known key with its matching uid is returned unchanged; anything else gets a new user. The
    // store keeps only the fingerprint, so the plain key exists just in the reply.
    if (typeof key === 'string' && store.storeUsers.get(fingerprint(key))?.uid === uid) return { uid, key };
    const user = { uid: randomToken().slice(0, 28), key: randomToken() };
    store.storeUsers.put({ id: fingerprint(user.key), uid: user.uid });
    return user;
  });

  answer('get', ({ path }) => documentStore.get(path));
  answer('query', (query) => ({ docs: documentStore.query(query as Query) }));
  answer('set', async (body) => {
    await write([{ op: 'set', path: text(body.path), data: body.data }], body);
    return documentStore.get(body.path);
  });
  answer('update', async (body) => {
    await write([{ op: 'update', path: text(body.path), fields: body.fields }], body);
    return documentStore.get(body.path);
  });
  answer('delete', async (body) => {
    await write([{ op: 'delete', path: text(body.path) }], body);
    return {};
  });
  answer('batch', async (body) => {
    await write(body.writes ?? [], body);
    return {};
  });
  // What remains after client and listen are taken out is the path or query to listen to.
  answer('listen', ({ client, listen, ...request }) => {
    documentStore.listen(text(client), text(listen), request);
    return {};
  });
  answer('unlisten', ({ client, listen }) => {
    documentStore.unlisten(text(client), text(listen));
    return {};
  });
};
