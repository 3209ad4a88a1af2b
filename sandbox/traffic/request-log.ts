import { EventEmitter, once } from 'node:events';
import { setImmediate } from 'node:timers/promises';
import { type FastifyRequest } from 'fastify';
import { type Time } from '../base/times';

const KEPT = 2000;
const LONGEST_TEXT = 10_000;
const SECRETS = /^(password|client_secret|access_token|refresh_token|stripeToken|cvc|cvv|signature)$/i;
/** Fields that are secret in one request only. */
const SECRETS_AT: { [path: string]: string } = { '/cards/tokens': 'number', '/store/sign-in': 'key' };

export interface LoggedRequest {
  n: number;
  at: Time;
  method: string;
  /** Without version. */
  path: string;
  query: string;
  headers: { acceptLanguage: string; contentType: string; authorization: string };
  body: unknown;
  reply: { http?: number; status?: string; code?: string };
  ms?: number;
  rule?: number;
}

export interface LogFilter {
  method?: string;
  path?: string;
  /** The number of a request, or a time: only what came later. */
  since?: string;
  side?: string;
}

/** `*` stands for one segment of a path, `**` for the rest. */
export function fits(pattern: string, path: string): boolean {
  const source = pattern
    .replace(/\/$/, '')
    .replace(/[.+?^${}()|[\]\\]/g, '\\$&')
    .replace(/\*\*?/g, (stars) => (stars === '*' ? '[^/]+' : '.*'));
  return new RegExp(`^${source}/?$`).test(path);
}

/** The last requests, without their secrets. */
export class RequestLog {
  private entries: LoggedRequest[] = [];
  private count = 0;
  private readonly arrivals = new EventEmitter().setMaxListeners(0);

  open(request: FastifyRequest, at: Time): LoggedRequest {
    const [path, ...query] = request.url.split('?');
    const { caller, headers } = request;
    const entry: LoggedRequest = {
      n: ++this.count,
      at,
      method: request.method,
      path: path.replace(/^(\/mail\/verify\/).+/, '$1***'),
      query: query.join('?'),
      headers: {
        acceptLanguage: headers['accept-language'] ?? '',
        contentType: headers['content-type'] ?? '',
        authorization: caller ? `${caller.side}:${caller.customer.id}` : headers.authorization ? 'unknown' : 'none',
      },
      body: undefined,
      reply: {},
    };
    this.entries.push(entry);
    if (this.entries.length > KEPT) this.entries.shift();
    return entry;
  }

  /** The whole request is here, its work begins. */
  arrived(entry: LoggedRequest, body: unknown): void {
    entry.body = withoutSecrets(body, SECRETS_AT[entry.path]);
    this.arrivals.emit('request');
  }

  find({ method, path, since, side }: LogFilter): LoggedRequest[] {
    return this.entries.filter(
      (entry) =>
        (!method || entry.method === method.toUpperCase()) &&
        (!path || fits(path, entry.path)) &&
        (!side || entry.headers.authorization.split(':')[0] === side) &&
        (!since || (/^\d+$/.test(since) ? entry.n > Number(since) : entry.at > since.replace(/Z$/, ''))),
    );
  }

  /** The first request that fits; undefined when none came in time. */
  async wait(filter: LogFilter, timeout: number): Promise<LoggedRequest | undefined> {
    const signal = AbortSignal.timeout(timeout);
    for (;;) {
      const found = this.find(filter).find(({ body }) => body !== undefined);
      if (found) {
        // Most handlers answer at once: let this one do its work, so that the caller finds it done.
        await setImmediate();
        return found;
      }
      try {
        await once(this.arrivals, 'request', { signal });
      } catch {
        return undefined;
      }
    }
  }

  clear(): void {
    this.entries = [];
  }
}

function withoutSecrets(value: unknown, alsoSecret?: string): unknown {
  if (typeof value === 'string' && value.length > LONGEST_TEXT) return `${value.slice(0, LONGEST_TEXT)}…`;
  if (Array.isArray(value)) return value.map((entry) => withoutSecrets(entry, alsoSecret));
  if (typeof value !== 'object' || value === null) return value ?? null;
  return Object.fromEntries(
    Object.entries(value).map(([name, entry]) => [
      name,
      SECRETS.test(name) || name === alsoSecret ? '***' : withoutSecrets(entry, alsoSecret),
    ]),
  );
}
