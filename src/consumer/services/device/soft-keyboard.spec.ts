import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Keyboard } from '../../../platform/keyboard';
import { SoftKeyboard } from './soft-keyboard';

afterEach(() => vi.useRealTimers());

it('waits for an open keyboard to go, and for nothing else', async () => {
  vi.useFakeTimers();
  const changes = new Subject<boolean>();
  const hide = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: Keyboard, useValue: { changes, hide } }] });
  const keyboard = TestBed.inject(SoftKeyboard);
  await keyboard.closeKeyboard();
  expect(hide).not.toHaveBeenCalled();

  changes.next(true);
  for (const [wait, expected] of [
    [undefined, 350],
    [0, 350],
    [20, 20],
  ] as const) {
    const closed = vi.fn();
    void keyboard.closeKeyboard(wait).then(closed);
    await vi.advanceTimersByTimeAsync(expected - 1);
    expect(closed).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(closed).toHaveBeenCalled();
  }
  expect(hide).toHaveBeenCalledTimes(3);
});
