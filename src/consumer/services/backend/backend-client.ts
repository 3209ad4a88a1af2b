import { HttpClient, HttpHeaders, HttpParams } from '@angular/common/http';
import { inject } from '@angular/core';
import { type Observable, firstValueFrom, throwError } from 'rxjs';
import type { IApiResponse } from '../../interfaces/api-response';

/** Sent in this order. Nothing is left out: null goes out as "null". */
export type Query = Record<string, unknown>;

/** A request that its caller sends by subscribing. */
export type Reply<Data = unknown> = Observable<IApiResponse<Data>>;

/**
 * Sends the request. Undefined if no answer came: the network broke off, or the server failed. Nobody knows then whether
 * it has done what it was asked for.
 */
export function answerTo<Answer>(request: Observable<Answer>): Promise<Answer | undefined> {
  return firstValueFrom(request).catch(() => undefined);
}

/** Writes a path in which every inserted id or key is one segment: path`orders/${id}/cancel`. */
export function path(text: TemplateStringsArray, ...ids: (string | number)[]): string {
  return String.raw(text, ...ids.map((id) => encodeURIComponent(id)));
}

/** What the customer's and the host's client share: requests under one log-in. */
export abstract class BackendClient {
  protected readonly http = inject(HttpClient);
  /** Empty until the first log-in. A request takes the headers that hold when it is made, not when it is sent. */
  protected headers = new HttpHeaders();

  protected authorize(token: string): void {
    this.headers = headersOf(token);
  }

  /** A request that goes out on each subscription and is dropped when that ends. */
  protected request<Data>(
    method: string,
    url: string,
    { body, query = {}, headers = this.headers }: { body?: unknown; query?: Query; headers?: HttpHeaders } = {},
  ): Reply<Data> {
    // Browsers resolve these segments, encoded or not, so that the request would reach another path.
    if (/\/\.\.?(\/|$)/.test(url)) return throwError(() => new Error(`Not an address of the backend: ${url}`));

    const texts = Object.entries(query).map(([name, value]) => [name, String(value)]);
    const params = new HttpParams({ fromObject: Object.fromEntries(texts) });
    return this.http.request<IApiResponse<Data>>(method, url, { body, headers, params });
  }
}

export function headersOf(token: string): HttpHeaders {
  return new HttpHeaders({ Authorization: `Bearer ${token}`, 'Accept-Language': 'en' });
}
