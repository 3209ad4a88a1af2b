/*
 * Checks HostApi against Angular's in-memory HTTP backend: the log-in header, how often a change
 * is sent, what a failure hands on and the time limit of a connectivity check. Requests go out on
 * subscription, so the tests subscribe first and then pick up the request through the testing
 * controller to inspect or answer it.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { HostApi } from './host-api';

describe('Api', () => {
  let api: HostApi;
  let wire: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    api = TestBed.inject(HostApi);
    wire = TestBed.inject(HttpTestingController);
  });
  // Fails a test that leaves a request it has not picked up with `expectOne`, so a request sent
  // once too often is noticed as well.
  afterEach(() => wire.verify());

  it('is authorized from a log-in until the headers are cleared', () => {
    const sentHeaders = () => {
      api.get('aws').subscribe();
      return wire.expectOne(() => true).request.headers;
    };
    expect(api.isAuthorized).toBe(false);
    api.setHeaders2('token');
    expect(api.isAuthorized).toBe(true);
    expect(sentHeaders().get('Authorization')).toBe('Bearer token');
    api.clearHeaders();
    expect(api.isAuthorized).toBe(false);
    expect(sentHeaders().keys()).toEqual([]);
  });

  it('sends a change once to all who wait for it, and again to who comes later', () => {
    const change = api.post('business/offers', {});
    const answers: unknown[] = [];
    change.subscribe((answer) => answers.push(answer));
    change.subscribe((answer) => answers.push(answer));
    wire.expectOne(() => true).flush('first');
    // `share()` starts over once its source has completed. The first flush completed it, so this
    // subscriber causes a second request instead of getting 'first' again.
    change.subscribe((answer) => answers.push(answer));
    wire.expectOne(() => true).flush('second');
    expect(answers).toEqual(['first', 'first', 'second']);
  });

  it('hands on what the server said about a failed change', () => {
    const failures: unknown[] = [];
    const body = { status: 'error', data: { code: 'order_changed' } };
    const fail = (failure: unknown) => failures.push(failure);

    api.put('business/orders', {}).subscribe({ error: fail });
    wire.expectOne(() => true).flush(body, { status: 409, statusText: 'Conflict' });
    api.delete('business/offers/1').subscribe({ error: fail });
    wire.expectOne(() => true).error(new ProgressEvent('error'));

    // The 409 came with a body, so the body alone is handed on. A broken connection has status 0,
    // which makes `failure.status && failure.error` falsy, and the HttpErrorResponse itself
    // arrives.
    expect(failures).toEqual([body, expect.objectContaining({ status: 0 })]);
  });

  it('gives up on a check of the connection after 20 seconds', () => {
    // Has to come before the subscription, because `timeout` sets its timer then.
    vi.useFakeTimers();
    const fail = vi.fn();
    api.getConnectivity('aws').subscribe({ error: fail });
    vi.advanceTimersByTime(20_000);
    vi.useRealTimers();
    expect(fail).toHaveBeenCalledWith(expect.objectContaining({ name: 'TimeoutError' }));
    // On a timeout RxJS unsubscribes from the request, which cancels it. It still has to be picked
    // up here, or `verify` would count it as open.
    expect(wire.expectOne(() => true).cancelled).toBe(true);
  });
});
