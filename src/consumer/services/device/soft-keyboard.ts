import { Injectable, inject } from '@angular/core';
import { Keyboard } from '../../../platform/keyboard';

export interface KeyboardChoice {
  /** What gives way to the keyboard: the whole web view, the body, the app's content or nothing. */
  mode: 'native' | 'body' | 'ionic' | 'none';
  /** Whether the bar above the keyboard, which leads from field to field, is there. */
  bar: boolean;
}

const USUAL: KeyboardChoice = { mode: 'none', bar: true };

@Injectable({ providedIn: 'root' })
export class SoftKeyboard {
  isKeyboardOpen = false;

  private readonly plgKeyboard = inject(Keyboard);
  /** Of the pages that show or lie beneath a modal, the top one last. */
  private readonly choices: KeyboardChoice[] = [];

  constructor() {
    this.plgKeyboard.changes.subscribe((isOpen) => (this.isKeyboardOpen = isOpen));
  }

  /** Resolves once the page has its full height again: at once if the keyboard is closed. */
  async closeKeyboard(milliseconds?: number): Promise<void> {
    if (!this.isKeyboardOpen) return;
    this.plgKeyboard.hide();
    await new Promise((resolve) => setTimeout(resolve, milliseconds || 350));
  }

  /** A page with a choice of its own comes up. */
  enter(choice: KeyboardChoice): void {
    this.forget(choice);
    this.choices.push(choice);
    this.adapt();
  }

  /** That page leaves: what is on top once the keyboard has closed gets its own choice. */
  async leave(choice: KeyboardChoice): Promise<void> {
    if (!this.forget(choice)) return;
    await this.closeKeyboard();
    this.adapt();
  }

  /** Sets up the keyboard as the page on top wants it. */
  adapt(): void {
    const { mode, bar } = this.choices.at(-1) ?? USUAL;
    this.plgKeyboard.setResizeMode(mode);
    this.plgKeyboard.hideFormAccessoryBar(!bar);
  }

  /** Uncalled: */
  resizeBody(): void {
    this.plgKeyboard.setResizeMode('body');
  }

  /** Uncalled: */
  resizeNone(): void {
    this.plgKeyboard.setResizeMode('none');
  }

  /** Uncalled: */
  resizeNative(): void {
    this.plgKeyboard.setResizeMode('native');
  }

  /** Uncalled: */
  resizeIonic(): void {
    this.plgKeyboard.setResizeMode('ionic');
  }

  /** Uncalled: */
  hideFormAccessoryBar(hide: boolean): void {
    this.plgKeyboard.hideFormAccessoryBar(hide);
  }

  private forget(choice: KeyboardChoice): boolean {
    const index = this.choices.indexOf(choice);
    if (index < 0) return false;
    this.choices.splice(index, 1);
    return true;
  }
}
