import type { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, finalize } from 'rxjs';
import { ActivityIndicator } from '../../../platform/activity-indicator';
import { Constants } from './constants';

/** Uncalled: shows that the app is asking the backend. Not attached: most pages have placeholders of their own. */
@Injectable({ providedIn: 'root' })
export class HttpInterceptorProvider implements HttpInterceptor {
  private readonly indicator = inject(ActivityIndicator);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!request.url.includes(Constants.BASE_URL)) return next.handle(request);
    this.indicator.show();
    return next.handle(request).pipe(finalize(() => this.indicator.hide()));
  }
}
