import { type FastifyRequest } from 'fastify';
import { type Customer, type Side } from '../store/records';
import { type World } from '../world';
import { Fields, type Values } from './fields';
import { unauthorized } from './replies';

/** Whom the bearer token of a request belongs to. */
interface Caller {
  side: Side;
  customer: Customer;
}

declare module 'fastify' {
  interface FastifyRequest {
    caller: Caller | null;
  }
}

/** The account behind a customer token; anything else gets 401. */
export const customerOf = (request: FastifyRequest): Customer => accountOf(request, 'customer');
/** The account behind a host token; anything else gets 401. */
export const hostOf = (request: FastifyRequest): Customer => accountOf(request, 'host');

function accountOf({ caller }: FastifyRequest, side: Side): Customer {
  if (caller?.side !== side) throw unauthorized();
  return caller.customer;
}

export const bodyOf = (request: FastifyRequest): Fields => new Fields(Object(request.body ?? {}));

/** The query, where "", "null" and "undefined" mean "not given" like an absent key. */
export function queryOf(request: FastifyRequest): Fields {
  const given = Object.entries(request.query as Values).filter(
    ([, value]) => !['', 'null', 'undefined'].includes(String(value)),
  );
  return new Fields(Object.fromEntries(given));
}

/** What tells apart the browsers, which all send the same serial number, once they take notices. */
export const phoneOf = ({ headers }: FastifyRequest): string | undefined =>
  /(?:^|; )phone-id=([^;]+)/.exec(headers.cookie ?? '')?.[1];

/** A part of the path, e.g. `key` of "/business/:key". */
export const partOf = (request: FastifyRequest, name: string): string =>
  (request.params as Record<string, string>)[name];
/** An id in the path; NaN, which no record has, when it is no number. */
export const idOf = (request: FastifyRequest, name = 'id'): number => Number(partOf(request, name));

/** Scheme and host the request came to: the start of every address in its reply. */
export const originOf = (request: FastifyRequest): string => `${request.protocol}://${request.host}`;

/** One page of a list; -1 and -1 ask for everything. */
export function pageOf<T>(items: T[], query: Fields, size = 'pageSize') {
  const pageNumber = query.number('pageNumber', 1);
  const pageSize = query.number(size, 10);
  const all = pageNumber < 1 || pageSize < 1;
  const end = pageNumber * pageSize;
  return {
    items: all ? items : items.slice(end - pageSize, end),
    hasNextPage: !all && end < items.length,
    totalRecords: items.length,
  };
}

/** True when every word of the search occurs in one of the texts. */
export function matches(search: string, ...texts: string[]): boolean {
  const all = texts.join('\n').toLowerCase();
  return search
    .toLowerCase()
    .split(/\s+/)
    .every((word) => all.includes(word));
}

export interface Point {
  latitude: number;
  longitude: number;
}

/** The point of a query, else the account's stored position, else the place of the IP address. */
export function pointOf(query: Fields, customer: Point, { store }: World): Point {
  const asked = { latitude: query.number('latitude', 0), longitude: query.number('longitude', 0) };
  return [asked, customer].find(({ latitude, longitude }) => latitude || longitude) ?? store.settings.place;
}

/** Great circle in metres. */
export function distance(a: Point, b: Point): number {
  const radians = Math.PI / 180;
  const half = (from: number, to: number) => Math.sin(((to - from) * radians) / 2) ** 2;
  const across = Math.cos(a.latitude * radians) * Math.cos(b.latitude * radians) * half(a.longitude, b.longitude);
  return 2 * 6_371_000 * Math.asin(Math.sqrt(half(a.latitude, b.latitude) + across));
}
