import { HttpClient, type HttpHeaders, type HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';

interface RequestOptions {
  headers?: HttpHeaders;
  params?: HttpParams;
}

/**
 * Uncalled: requests to any address, sent as the caller writes them. Those to the backend have clients of their own.
 */
@Injectable({ providedIn: 'root' })
export class Api {
  private readonly http = inject(HttpClient);

  get<Reply>(endpoint: string, reqOpts?: RequestOptions): Observable<Reply> {
    return this.http.get<Reply>(endpoint, reqOpts);
  }

  post<Reply>(endpoint: string, body: unknown, reqOpts?: RequestOptions): Observable<Reply> {
    return this.http.post<Reply>(endpoint, body, reqOpts);
  }

  put<Reply>(endpoint: string, body: unknown, reqOpts?: RequestOptions): Observable<Reply> {
    return this.http.put<Reply>(endpoint, body, reqOpts);
  }

  delete<Reply>(endpoint: string, reqOpts?: RequestOptions): Observable<Reply> {
    return this.http.delete<Reply>(endpoint, reqOpts);
  }

  patch<Reply>(endpoint: string, body: unknown, reqOpts?: RequestOptions): Observable<Reply> {
    return this.http.patch<Reply>(endpoint, body, reqOpts);
  }
}
