/*
 * Passes errors to ErrorHook and looks at what reaches the fake ErrorReports: the error itself
 * with the app's name on it, a shortened one for a failed request, or nothing on the mobile web.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ErrorReports } from '../platform/error-reports';
import { Profile } from '../platform/profile';
import { ErrorHook } from './error-hook';

/**
 * Returns the arguments of each capture call: [[error]] means one call with that error, [] means
 * none.
 */
const handle = (error: unknown, isMobileWeb = false) => {
  const capture = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ErrorHook,
      { provide: ErrorReports, useValue: { capture } },
      { provide: Profile, useValue: { isMobileWeb } },
    ],
  });
  TestBed.inject(ErrorHook).handleError(error);
  return capture.mock.calls;
};

it('reports errors under the name of the app', () => {
  const error = new Error('No menu');
  expect(handle(error)).toEqual([[error]]);
  expect(error).toHaveProperty('app', 'kitchnest');
});

it('names a failed request by its kind and status: its address tells where the user is', () => {
  const url = 'https://api.example.com/feed?latitude=45.5231';
  const [[report]] = handle(new HttpErrorResponse({ url, status: 503, error: { email: 'ana@example.com' } }));
  expect(report).toMatchObject({ message: 'HttpErrorResponse: 503', app: 'kitchnest' });
  // JSON leaves out an Error's own message and stack, so the stack, which also repeats the
  // message, is searched separately.
  expect(JSON.stringify(report) + (report as Error).stack).not.toMatch(/latitude|ana@/);
});

// None of these can be given the app's name: three are not objects, and assigning to the frozen
// one would throw.
it.each(['plain text', null, undefined, Object.freeze({ code: 1 })])('reports %j as it is', (error) => {
  expect(handle(error)).toEqual([[error]]);
});

it('reports nothing from the mobile web', () => {
  expect(handle(new Error('No menu'), true)).toEqual([]);
});
