/*
 * Plays a zoomed page and a keyboard on a fake visual viewport, and expects a change only when the
 * keyboard comes or goes.
 */
import { TestBed } from '@angular/core/testing';
import { Keyboard } from './keyboard';
import { Profile } from './profile';

it('tells the keyboard of a browser from a page that is zoomed', () => {
  const view = Object.assign(new EventTarget(), { height: innerHeight, scale: 1 });
  vi.stubGlobal('visualViewport', view);
  TestBed.configureTestingModule({ providers: [{ provide: Profile, useValue: { kind: 'web' } }] });
  const changes: boolean[] = [];
  const listener = TestBed.inject(Keyboard).changes.subscribe((isOpen) => changes.push(isOpen));
  const show = (height: number, scale: number) =>
    Object.assign(view, { height, scale }).dispatchEvent(new Event('resize'));

  // Half the height at double scale makes the full height again: no gap, no keyboard.
  show(innerHeight / 2, 2);
  expect(changes).toEqual([]);
  // Scaled back, 300 pixels are missing, more than the 150 that a keyboard takes at least.
  show((innerHeight - 300) / 2, 2);
  expect(changes).toEqual([true]);
  show(innerHeight, 1);
  expect(changes).toEqual([true, false]);
  listener.unsubscribe();
  vi.unstubAllGlobals();
});
