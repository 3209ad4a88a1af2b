import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Keyboard } from '../../../platform/keyboard';
import { type KeyboardChoice, SoftKeyboard } from './soft-keyboard';

const changes = new Subject<boolean>();
const hide = vi.fn();
/** How the phone's keyboard was set up last. */
const now = {} as KeyboardChoice;

beforeEach(() => {
  vi.useFakeTimers();
  hide.mockReset();
  const setResizeMode = (mode: KeyboardChoice['mode']) => (now.mode = mode);
  const hideFormAccessoryBar = (isHidden: boolean) => (now.bar = !isHidden);
  const keyboard = { changes, hide, setResizeMode, hideFormAccessoryBar };
  TestBed.configureTestingModule({ providers: [{ provide: Keyboard, useValue: keyboard }] });
});
afterEach(() => vi.useRealTimers());

it('waits for an open keyboard to go, and for nothing else', async () => {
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

it('is always set up as the page on top wants it, however long the one before takes to leave', async () => {
  const keyboard = TestBed.inject(SoftKeyboard);
  const order: KeyboardChoice = { mode: 'ionic', bar: true };
  const chat: KeyboardChoice = { mode: 'body', bar: false };
  const modal: KeyboardChoice = { mode: 'native', bar: true };
  keyboard.enter(order);
  changes.next(true);
  void keyboard.leave(order);
  keyboard.enter(chat);
  await vi.advanceTimersByTimeAsync(350);
  expect(now).toEqual(chat);

  keyboard.enter(modal);
  expect(now).toEqual(modal);
  void keyboard.leave(modal);
  await vi.advanceTimersByTimeAsync(350);
  expect(now).toEqual(chat);

  void keyboard.leave(chat);
  void keyboard.leave(chat); // removed from beneath another page
  await vi.advanceTimersByTimeAsync(350);
  expect(now).toEqual({ mode: 'none', bar: true });
});
