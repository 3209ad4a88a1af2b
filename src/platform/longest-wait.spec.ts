import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { endUnanswered } from './longest-wait';

it('ends a request after a minute without an answer and an upload after five, as if the network had gone', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([endUnanswered])), provideHttpClientTesting()],
  });
  const ended: unknown[] = [];
  for (const [url, body] of Object.entries({ '/orders': {}, '/photos': new FormData() })) {
    TestBed.inject(HttpClient)
      .post(url, body)
      .subscribe({ error: ({ status }) => ended.push([url, status]) });
  }
  vi.advanceTimersByTime(59_999);
  expect(ended).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(ended).toEqual([['/orders', 0]]);
  expect(TestBed.inject(HttpTestingController).expectOne('/orders').cancelled).toBe(true);
  vi.advanceTimersByTime(240_000);
  expect(ended).toEqual([
    ['/orders', 0],
    ['/photos', 0],
  ]);
  vi.useRealTimers();
});
