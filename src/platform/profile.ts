import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** What the app runs on: a phone, the phone that sandbox builds emulate, or a plain browser. */
@Injectable({ providedIn: 'root' })
export class Profile {
  private readonly asked = SANDBOX ? new URLSearchParams(location.search).get('device') : 'web';

  readonly kind: 'device' | 'emulated' | 'web' = Capacitor.isNativePlatform()
    ? 'device'
    : this.asked === 'web'
      ? 'web'
      : 'emulated';

  /** No native shell, on whatever browser. */
  readonly isMobileWeb = this.kind === 'web';
  readonly isIos = this.kind === 'device' ? Capacitor.getPlatform() === 'ios' : this.asked === 'ios';
  readonly isAndroid = !this.isMobileWeb && !this.isIos;
}
