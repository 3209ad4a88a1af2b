/*
 * Keeps the reports that the app posts in one array in memory, which the read route, the delete
 * route and the reset hook share.
 */
import { type Time } from '../base/times';
import { bodyOf, queryOf } from '../http/requests';
import { type Resource } from '../server';

interface Report {
  kind: string;
  name: string;
  value?: unknown;
  at: Time;
}

const kept = 1000;

/** Where analytics and error reports of the app end. */
export const telemetry: Resource = (app, world) => {
  const reports: Report[] = [];
  // Setting the length empties the array in place, which matters because the handlers close over
  // this very array.
  world.onReset.push(() => (reports.length = 0));

  app.post('/telemetry', (request) => {
    const body = bodyOf(request);
    const { value } = body.values;
    reports.push({ kind: body.text('kind', ''), name: body.text('name', ''), value, at: world.clock.time() });
    // With 1000 kept, the 1001st report pushes out the oldest.
    if (reports.length > kept) reports.shift();
    return {};
  });

  app.get('/_sandbox/telemetry', (request) => {
    const query = queryOf(request);
    const kind = query.text('kind', '');
    const name = query.text('name', '');
    // An empty kind or name does not filter, so a request without a query gets all reports.
    return reports.filter((report) => (!kind || report.kind === kind) && (!name || report.name === name));
  });

  app.delete('/_sandbox/telemetry', () => {
    reports.length = 0;
    return {};
  });
};
