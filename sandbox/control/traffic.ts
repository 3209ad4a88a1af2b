/*
 * Reads, awaits and clears the logged requests, and manages the rules that apply to later ones.
 * Adding a rule answers with its id, which the routes for removing and releasing a single rule
 * take in their path.
 */
import { refuse } from '../http/replies';
import { bodyOf, idOf } from '../http/requests';
import { type Resource } from '../server';
import { type LogFilter } from '../traffic/request-log';
import { type Rule } from '../traffic/rules';

/** The log of requests, and rules for the next ones. */
export const controlTraffic: Resource = (app, { log, rules }) => {
  app.get<{ Querystring: LogFilter }>('/_sandbox/requests', ({ query }) => log.find(query));

  app.get<{ Querystring: LogFilter & { timeout?: string } }>('/_sandbox/requests/wait', async ({ query }, reply) => {
    // The timeout arrives as text in milliseconds and is ten seconds when left out. If no request
    // matches in that time, the answer has status 408.
    const found = await log.wait(query, Number(query.timeout ?? 10_000));
    return found ?? reply.code(408).send({ status: 'error', data: { code: 'no_such_request' } });
  });

  app.delete('/_sandbox/requests', () => {
    log.clear();
    return {};
  });

  app.post<{ Body: Omit<Rule, 'id'> }>('/_sandbox/rules', (request) => {
    const body = bodyOf(request);
    // These three are read with their defaults and spread last, so they replace the raw values;
    // the other fields of the rule pass as they were sent.
    const read = { method: body.text('method', ''), path: body.text('path'), times: body.number('times', 1) };
    const rule = rules.add({ ...request.body, ...read });
    // Browsers repeat a request by themselves when a connection that has worked before breaks.
    if (rule.drop) app.server.closeIdleConnections();
    return { id: rule.id };
  });

  app.get('/_sandbox/rules', () => rules.all());

  app.delete('/_sandbox/rules', () => {
    rules.remove();
    return {};
  });

  app.delete('/_sandbox/rules/:id', (request) => {
    rules.remove(idOf(request));
    return {};
  });

  app.post('/_sandbox/rules/:id/release', (request) => {
    // A release that does not succeed is answered with not_found instead of an empty success.
    if (!rules.release(idOf(request))) refuse('not_found');
    return {};
  });

  app.post('/_sandbox/offline', (request) => {
    rules.isOffline = bodyOf(request).flag('offline');
    return {};
  });
};
