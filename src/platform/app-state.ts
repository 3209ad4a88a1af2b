import { DOCUMENT, Injectable, NgZone, inject } from '@angular/core';
import { App } from '@capacitor/app';
import { Subject } from 'rxjs';

/** Tells when the user leaves the app and comes back to it. */
@Injectable({ providedIn: 'root' })
export class AppState {
  readonly pause = new Subject<void>();
  readonly resume = new Subject<void>();

  constructor() {
    const document = inject(DOCUMENT);
    const zone = inject(NgZone);
    document.addEventListener('visibilitychange', () => {
      zone.run(() => (document.hidden ? this.pause : this.resume).next());
    });
  }

  /** Shows the phone's home screen, as Android's back key does on the first page. Rejects on other devices. */
  leave(): Promise<void> {
    return App.minimizeApp();
  }
}
