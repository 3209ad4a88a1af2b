import { Injectable } from '@angular/core';
import { SplashScreen as Plugin } from '@capacitor/splash-screen';

/** The picture that covers the app until its first page stands. */
@Injectable({ providedIn: 'root' })
export class SplashScreen {
  hide(): void {
    Plugin.hide().catch(() => undefined);
  }
}
