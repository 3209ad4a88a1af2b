/*
 * Turns each HTTP call into a one-item write list for the document store; setting and updating
 * then read the document back, so the answer carries its stored version.
 */
import { bodyOf, partOf } from '../http/requests';
import { type Resource } from '../server';

/** Documents are written through the document store, so that the app's listeners hear of it. */
export const controlDocuments: Resource = (app, { documents }) => {
  app.post('/_sandbox/state/documents', (request) => {
    const body = bodyOf(request);
    const path = body.text('id');
    // Absent or null data becomes an empty record, because the store refuses data that is not a
    // record.
    documents.write([{ op: 'set', path, data: body.values['data'] ?? {} }]);
    return documents.get(path);
  });

  app.patch('/_sandbox/state/documents/*', (request) => {
    const path = partOf(request, '*');
    documents.write([{ op: 'update', path, fields: bodyOf(request).values['data'] }]);
    return documents.get(path);
  });

  app.delete('/_sandbox/state/documents/*', (request) => {
    documents.write([{ op: 'delete', path: partOf(request, '*') }]);
    return {};
  });
};
