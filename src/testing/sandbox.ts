import { type HttpInterceptorFn, provideHttpClient, withInterceptors } from '@angular/common/http';
import { startProcess } from './sandbox-process.mjs';

/** Starts a sandbox for this file of tests. Requests of the app reach it through `provideHttp`. */
export async function startSandbox() {
  const { origin, stop } = await startProcess();
  const toSandbox: HttpInterceptorFn = (request, next) =>
    next(request.clone({ url: request.url.replace(location.origin, origin) }));

  return {
    provideHttp: () => provideHttpClient(withInterceptors([toSandbox])),
    /** Steers the sandbox: `control('POST', '/rules', { path: '/api/businesses/*', code: 'not_found' })`. */
    control: async <Reply>(method: string, path: string, body?: object): Promise<Reply> => {
      const headers = { 'Content-Type': 'application/json' };
      const response = await fetch(`${origin}/_sandbox${path}`, { method, headers, body: JSON.stringify(body) });
      return response.json();
    },
    stop,
  };
}
