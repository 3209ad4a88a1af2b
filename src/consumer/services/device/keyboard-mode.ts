import { DestroyRef, ElementRef, inject } from '@angular/core';
import { type KeyboardChoice, SoftKeyboard } from './soft-keyboard';

/**
 * For the constructor of a page with a form: what gives way to the keyboard while the page is on top. Without `bar` the
 * keyboard loses the bar that leads from field to field. The keyboard closes when the page leaves.
 */
export function keyboardMode(mode: KeyboardChoice['mode'], { bar = true } = {}): void {
  const keyboard = inject(SoftKeyboard);
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const choice = { mode, bar };
  const leave = () => void keyboard.leave(choice);
  page.addEventListener('ionViewWillEnter', () => keyboard.enter(choice));
  page.addEventListener('ionViewWillLeave', leave);
  inject(DestroyRef).onDestroy(leave); // a page may be taken away from beneath others
}
