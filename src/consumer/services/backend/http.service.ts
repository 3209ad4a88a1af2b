/*
 * Wraps the POST of HttpClient in a time limit: if no answer comes in time, the Observable fails
 * with a TimeoutError and the request is cancelled.
 */
import { HttpClient, type HttpHeaders, type HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, timeout } from 'rxjs';

interface PostOptions {
  headers?: HttpHeaders;
  params?: HttpParams;
  /** Milliseconds. */
  timeoutDuration?: number;
}

/** For requests that must not wait longer than the user does. */
@Injectable({ providedIn: 'root' })
export class HttpService {
  /** Milliseconds. */
  private readonly timeoutDuration = 20_000;
  private readonly http = inject(HttpClient);

  post<Reply>(url: string, body: unknown, options: PostOptions = {}): Observable<Reply> {
    // Takes the limit out of the options, so that HttpClient gets only headers and params. The 20
    // seconds apply if it is left out or undefined.
    const { timeoutDuration = this.timeoutDuration, ...request } = options;
    return this.http.post<Reply>(url, body, request).pipe(timeout(timeoutDuration));
  }
}
