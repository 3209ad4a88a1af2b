import { Injectable, inject } from '@angular/core';
import { Keyboard } from '../../../platform/keyboard';

@Injectable({ providedIn: 'root' })
export class SoftKeyboard {
  isKeyboardOpen = false;

  private readonly plgKeyboard = inject(Keyboard);

  constructor() {
    this.plgKeyboard.changes.subscribe((isOpen) => (this.isKeyboardOpen = isOpen));
  }

  /** Resolves once the page has its full height again: at once if the keyboard is closed. */
  async closeKeyboard(milliseconds?: number): Promise<void> {
    if (!this.isKeyboardOpen) return;
    this.plgKeyboard.hide();
    await new Promise((resolve) => setTimeout(resolve, milliseconds || 350));
  }

  /** For pages with a form, while they are open. */
  resizeBody(): void {
    this.plgKeyboard.setResizeMode('body');
  }

  resizeNone(): void {
    this.plgKeyboard.setResizeMode('none');
  }

  resizeNative(): void {
    this.plgKeyboard.setResizeMode('native');
  }

  resizeIonic(): void {
    this.plgKeyboard.setResizeMode('ionic');
  }

  hideFormAccessoryBar(hide: boolean): void {
    this.plgKeyboard.hideFormAccessoryBar(hide);
  }
}
