import { HttpClient, type HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, timeout } from 'rxjs';

/** For requests that must not wait longer than the user does. */
@Injectable({ providedIn: 'root' })
export class HttpService {
  /** Milliseconds. */
  private readonly timeoutDuration = 20_000;
  private readonly http = inject(HttpClient);

  post<Reply>(url: string, body: unknown, options: { headers: HttpHeaders }): Observable<Reply> {
    return this.http.post<Reply>(url, body, options).pipe(timeout(this.timeoutDuration));
  }
}
