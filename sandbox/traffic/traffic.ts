import { setTimeout as sleep } from 'node:timers/promises';
import { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { HttpError } from '../http/replies';
import { type World } from '../world';
import { type LoggedRequest } from './request-log';
import { type Rule } from './rules';

declare module 'fastify' {
  interface FastifyRequest {
    /** Absent for files of the app and for the control door, which are neither logged nor steered. */
    logged: LoggedRequest | null;
    rule: Rule | null;
  }
}

export const isControl = ({ url }: FastifyRequest): boolean => /^\/_sandbox(?:[/?]|$)/.test(url);

/** Writes every request of the app into the log and lets it meet the rules of the control door. */
export function steerTraffic(app: FastifyInstance, { log, rules, clock }: World): void {
  app.decorateRequest('logged', null);
  app.decorateRequest('rule', null);

  app.addHook('onRequest', async (request, reply) => {
    if (isControl(request)) return;
    if (rules.isOffline) return cut(request, reply);
    rules.open.add(request);
    reply.raw.once('close', () => {
      rules.open.delete(request);
      // The end of a live stream is no response.
      if (request.logged) request.logged.ms ??= Math.round(reply.elapsedTime);
    });
    const isFile = request.is404 && !request.url.startsWith('/api/');
    if (isFile || request.method === 'OPTIONS') return;
    request.logged = log.open(request, clock.time());
  });

  app.addHook('preHandler', async (request, reply) => {
    if (!request.logged) return;
    const rule = rules.meet(request.logged);
    // The fields of an upload are read by its handler.
    if (rule || !request.isMultipart()) log.arrived(request.logged, request.body);
    if (!rule) return;
    request.rule = rule;
    request.logged.rule = rule.id;
    if (rule.hold) await rule.released;
    // Whoever asked may have given up; `request.raw` ends as soon as its body has been read.
    if (rule.hold && request.socket.destroyed) return reply.hijack();
    if (rule.drop === true) return cut(request, reply);
    if (rule.http) throw new HttpError(rule.http, Object(rule.body ?? {}));
    if (rule.code) return reply.send({ status: 'error', data: { code: rule.code, ...Object(rule.data) } });
    if (rule.data !== undefined) return reply.send({ status: 'ok', data: rule.data });
  });

  app.addHook('preSerialization', async (request, _reply, payload) => {
    const { status, data, error } = Object(payload);
    if (request.logged) Object.assign(request.logged.reply, { status, code: data?.code ?? error });
    return payload;
  });

  app.addHook('onSend', async (request, reply, payload) => {
    if (request.rule?.delay) await sleep(request.rule.delay);
    if (request.rule?.drop === 'after') cut(request, reply);
    // Browsers repeat a request by themselves when a connection that has worked before breaks.
    if (rules.willDrop) reply.header('Connection', 'close');
    return payload;
  });

  app.addHook('onResponse', async (request, reply) => {
    if (!request.logged) return;
    if (reply.raw.writableFinished) request.logged.reply.http = reply.statusCode;
    request.logged.ms = Math.round(reply.elapsedTime);
    if (request.logged.body == null) log.arrived(request.logged, request.body);
  });
}

function cut(request: FastifyRequest, reply: FastifyReply): void {
  reply.hijack();
  request.raw.socket.destroy();
}
