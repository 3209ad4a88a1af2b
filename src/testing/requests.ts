import { HttpTestingController, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

/** The request that the app sends to this path, be it only in a moment. */
export function requestTo(path: string): Promise<TestRequest> {
  const http = TestBed.inject(HttpTestingController);
  return vi.waitFor(() => http.expectOne(({ url }) => url.endsWith(path)));
}
