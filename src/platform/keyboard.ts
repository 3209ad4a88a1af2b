import { Injectable, NgZone, inject } from '@angular/core';
import { type KeyboardResize, Keyboard as Plugin } from '@capacitor/keyboard';
import { Observable, type Subscriber } from 'rxjs';
import { Profile } from './profile';

/** A browser does not tell of its keyboard, but nothing else takes as much of the screen. */
const LEAST_HEIGHT = 150;

/** The keyboard on the screen. */
@Injectable({ providedIn: 'root' })
export class Keyboard {
  /** True when it is about to come up, false when it is about to go. */
  readonly changes = new Observable<boolean>((listener) =>
    this.onDevice ? this.followPlugin(listener) : this.followScreen(listener),
  );

  private readonly zone = inject(NgZone);
  private readonly onDevice = inject(Profile).kind === 'device';

  hide(): void {
    if (this.onDevice) Plugin.hide().catch(() => undefined);
    else if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  }

  /** What gives way to the keyboard: the whole web view, the body, the app's content or nothing. */
  setResizeMode(mode: `${KeyboardResize}`): void {
    if (this.onDevice) Plugin.setResizeMode({ mode: mode as KeyboardResize }).catch(() => undefined);
  }

  /** The bar above the keyboard that leads from field to field. */
  hideFormAccessoryBar(hide: boolean): void {
    if (this.onDevice) Plugin.setAccessoryBarVisible({ isVisible: !hide }).catch(() => undefined);
  }

  private followPlugin(listener: Subscriber<boolean>) {
    const tell = (isOpen: boolean) => () => this.zone.run(() => listener.next(isOpen));
    const handles = [
      Plugin.addListener('keyboardWillShow', tell(true)),
      Plugin.addListener('keyboardWillHide', tell(false)),
    ];
    return () => handles.forEach((handle) => void handle.then((added) => added.remove()));
  }

  private followScreen(listener: Subscriber<boolean>) {
    const screen = window.visualViewport;
    let wasOpen = false;
    const look = () => {
      const isOpen = innerHeight - screen!.height * screen!.scale > LEAST_HEIGHT;
      if (isOpen !== wasOpen) this.zone.run(() => listener.next((wasOpen = isOpen)));
    };
    screen?.addEventListener('resize', look);
    return () => screen?.removeEventListener('resize', look);
  }
}
