import { HttpErrorResponse, type HttpInterceptorFn } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';

const MINUTE = 60_000;

export const LONGEST_UPLOAD = 5 * MINUTE;

/** Ends a request that nobody answers like one whose connection was lost: the user may be waiting behind a loader. */
export const endUnanswered: HttpInterceptorFn = (request, next) => {
  const { url, body } = request;
  const each = body instanceof FormData ? LONGEST_UPLOAD : MINUTE;
  const fail = () => throwError(() => new HttpErrorResponse({ url, status: 0, statusText: 'No Answer' }));
  return next(request).pipe(timeout({ each, with: fail }));
};
