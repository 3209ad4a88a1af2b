import { type HttpErrorResponse, HttpHeaders } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { catchError, share, throwError, timeout } from 'rxjs';
import { log } from '../../../base/log';
import { BackendClient, type Query, type Reply, headersOf } from './backend-client';
import { Constants } from './constants';

/**
 * The host's side of the backend, for services: HostOrders, HostMenus and their like know the endpoints. Those are
 * relative; `path` of backend-client.ts puts ids and keys into them.
 */
@Injectable({ providedIn: 'root' })
export class HostApi extends BackendClient {
  private readonly url = `${Constants.BASE_URL}/api`;

  /** A host is logged in. Nothing tells whether the token still holds. */
  get isAuthorized(): boolean {
    return this.headers.has('Authorization');
  }

  /** At the start, before any host logs in. */
  init(): void {
    this.clearHeaders();
  }

  setHeaders2(token: string): void {
    this.authorize(token);
  }

  clearHeaders(): void {
    this.headers = new HttpHeaders();
  }

  get<Data>(endpoint: string, params?: Query): Reply<Data> {
    return this.request('GET', `${this.url}/${endpoint}`, { query: params });
  }

  /** Uncalled: a GET that fails after 20 seconds. */
  getConnectivity<Data>(endpoint: string, params?: Query): Reply<Data> {
    this.note(endpoint);
    return this.get<Data>(endpoint, params).pipe(timeout(20_000));
  }

  post<Data>(endpoint: string, body: object): Reply<Data> {
    return this.change('POST', endpoint, body);
  }

  /** As the owner of another token. The host's log-in stays as it is. */
  postAs<Data>(token: string, endpoint: string, body: object): Reply<Data> {
    return this.change('POST', endpoint, body, headersOf(token));
  }

  put<Data>(endpoint: string, body: object): Reply<Data> {
    return this.change('PUT', endpoint, body);
  }

  /** Uncalled: */
  patch<Data>(endpoint: string, body: object): Reply<Data> {
    return this.change('PATCH', endpoint, body);
  }

  delete<Data>(endpoint: string): Reply<Data> {
    this.note(endpoint);
    return this.change('DELETE', endpoint);
  }

  /** Uncalled: */
  sendMessagePush(body: object): Reply {
    this.note('parlavo/push');
    return this.request('POST', `${this.url}/parlavo/push`, { body }).pipe(share());
  }

  private note(endpoint: string): void {
    log.i('Request ===>', `${this.url}/${endpoint}`);
  }

  /** Sent once for all who subscribe while it is under way. */
  private change<Data>(method: string, endpoint: string, body?: object, headers?: HttpHeaders): Reply<Data> {
    return this.request<Data>(method, `${this.url}/${endpoint}`, { body, headers }).pipe(
      catchError((failure: HttpErrorResponse) => throwError(() => (failure.status && failure.error) || failure)),
      share(),
    );
  }
}
