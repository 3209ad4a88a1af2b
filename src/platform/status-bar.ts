import { Injectable, inject } from '@angular/core';
import { StatusBar as Plugin, Style } from '@capacitor/status-bar';
import { Profile } from './profile';

/** The text of the phone's status bar. Pages that are white at the top need the dark one. */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  private readonly onDevice = inject(Profile).kind === 'device';

  /** Dark text. */
  styleDefault(): void {
    this.setStyle(Style.Light);
  }

  styleLightContent(): void {
    this.setStyle(Style.Dark);
  }

  /** Light text, with the page showing through from beneath. */
  styleBlackTranslucent(): void {
    this.styleLightContent();
    if (this.onDevice) Plugin.setOverlaysWebView({ overlay: true }).catch(() => undefined);
  }

  private setStyle(style: Style): void {
    if (this.onDevice) Plugin.setStyle({ style }).catch(() => undefined);
  }
}
