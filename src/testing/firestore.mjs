import { createRequire } from 'node:module';
import { promisify } from 'node:util';

// As modules these packages do not find their own files.
const require = createRequire(import.meta.url);
const { FirestoreServer, FirestoreStateDocument } = require('@firestore-emulator/server');
const { ServerCredentials } = createRequire(require.resolve('@firestore-emulator/server'))('@grpc/grpc-js');
const messages = require('@firestore-emulator/proto/dist/google/firestore/v1/firestore.js');
const { Value } = require('@firestore-emulator/proto/dist/google/firestore/v1/document.js');

const { CommitResponse, ListenResponse, TargetChangeTargetChangeType: Change, WriteResponse } = messages;

// As published, queries cannot look into records.
FirestoreStateDocument.prototype.getField = function (path) {
  const [name, ...inside] = path.split('.');
  return inside.reduce((field, key) => field?.value[key], this.fields[name]);
};

const timestamp = (date) => ({ seconds: Math.floor(date.getTime() / 1000), nanos: (date.getTime() % 1000) * 1e6 });
const toMs = ({ seconds, nanos }) => seconds * 1000 + nanos / 1e6;
const token = () => new Uint8Array([Date.now() % 251, 1]);

/** The package answers only the server SDK; with these two streams the client SDK can connect as well. */
export async function startFirestore() {
  const { state, server } = new FirestoreServer();
  const method = (name) => server.handlers.get(`/google.firestore.v1.Firestore/${name}`);

  const listeners = new Set();
  const changed = () => listeners.forEach((listener) => listener());

  const commit = (writes) => {
    const response = applyWrites(state, writes);
    changed();
    return response;
  };
  method('Commit').func = ({ request }, reply) => {
    try {
      reply(null, CommitResponse.fromObject(commit(request.writes)));
    } catch (error) {
      reply(toStatus(error));
    }
  };
  method('Write').func = (stream) => serveWrites(stream, commit);
  method('Listen').func = (stream) => serveListener(stream, state, listeners);

  const port = await promisify(server.bindAsync.bind(server))('127.0.0.1:0', ServerCredentials.createInsecure());
  return { port, stop: () => server.forceShutdown() };
}

function serveWrites(stream, commit) {
  let open = false;
  stream.on('data', ({ writes }) => {
    if (!open) {
      open = true;
      stream.write(WriteResponse.fromObject({ stream_id: '1', stream_token: token() }));
      return;
    }
    try {
      stream.write(WriteResponse.fromObject({ stream_token: token(), ...commit(writes) }));
    } catch (error) {
      stream.emit('error', toStatus(error));
    }
  });
  stream.on('end', () => stream.end());
}

const toStatus = (error) => Object.assign(new Error(error.message), { code: error.code ?? 13, details: error.message });

let lastCommit = 0;

function applyWrites(state, writes) {
  // Never twice the same: the time of its last write is a document's version.
  const now = new Date((lastCommit = Math.max(Date.now(), lastCommit + 1)));
  for (const { current_document: condition, update, delete: path } of writes) {
    const { updatedAt } = state.getDocument(update?.name ?? path).metadata;
    const isOutdated = condition?.has_update_time && toMs(condition.update_time) !== updatedAt?.getTime();
    if (isOutdated) throw Object.assign(new Error('The document was changed meanwhile'), { code: 9 });
  }
  return { write_results: writes.map((write) => applyWrite(state, now, write)), commit_time: timestamp(now) };
}

/** The package takes a replaced document for a changed one, and stores only the first server time of a write. */
function applyWrite(state, now, write) {
  const { update, update_mask: mask, update_transforms: transforms } = write;
  if (update && !mask) state.getDocument(update.name).fields = {};
  const time = { timestamp_value: timestamp(now) };
  for (const { field_path: path } of transforms) {
    const names = path.split('.');
    const name = names.pop();
    const record = names.reduce((fields, key) => fields.get(key).map_value.fields, update.fields);
    record.set(name, Value.fromObject(time));
    if (mask) mask.field_paths = [...mask.field_paths, path];
  }
  write.update_transforms = [];
  const result = state.writeV1Document(now, write).toObject();
  return { ...result, transform_results: transforms.map(() => time) };
}

function serveListener(stream, state, listeners) {
  const targets = new Map(); // id -> { find: the documents it covers now, sent: path -> document as last sent }
  const send = (response) => stream.write(ListenResponse.fromObject(response));
  const sendState = (target_change_type, target_ids, more) =>
    send({ target_change: { target_change_type, target_ids, ...more } });
  const now = () => ({ read_time: timestamp(new Date()) });
  const sendConsistent = () => sendState(Change.NO_CHANGE, [], { ...now(), resume_token: token() });

  const exists = (path) => state.getDocument(path).metadata.hasExist;
  const sendGone = (id, path) => {
    const kind = exists(path) ? 'document_remove' : 'document_delete';
    send({ [kind]: { document: path, removed_target_ids: [id], ...now() } });
  };

  const sendChanges = (id, { find, sent }) => {
    const found = new Map(find().map((document) => [document.getPath(), document.toV1DocumentObject()]));
    for (const [path, document] of found) {
      const content = JSON.stringify(document);
      if (sent.get(path) === content) continue;
      sent.set(path, content);
      send({ document_change: { document, target_ids: [id] } });
    }
    for (const path of [...sent.keys()].filter((path) => !found.has(path))) {
      sent.delete(path);
      sendGone(id, path);
    }
  };

  const listener = () =>
    setImmediate(() => {
      targets.forEach((target, id) => sendChanges(id, target));
      sendConsistent();
    });
  listeners.add(listener);

  stream.on('data', (request) => {
    if (request.has_remove_target) {
      targets.delete(request.remove_target);
      sendState(Change.REMOVE, [request.remove_target]);
      return;
    }

    const { target_id: id, has_query, query, documents } = request.add_target;
    const paths = has_query ? [] : documents.documents;
    const find = has_query
      ? () => state.v1Query(query.parent, query.structured_query)
      : () => paths.filter(exists).map((path) => state.getDocument(path));
    const target = { find, sent: new Map() };
    targets.set(id, target);

    sendState(Change.ADD, [id]);
    // A client that comes back forgets what has gone meanwhile.
    sendState(Change.RESET, [id]);
    sendChanges(id, target);
    paths.filter((path) => !target.sent.has(path)).forEach((path) => sendGone(id, path));
    sendState(Change.CURRENT, [id], { ...now(), resume_token: token() });
    sendConsistent();
  });
  stream.on('cancelled', () => listeners.delete(listener));
  stream.on('end', () => {
    listeners.delete(listener);
    stream.end();
  });
}
