import { Injectable } from '@angular/core';
import { Haptics as Plugin } from '@capacitor/haptics';

@Injectable({ providedIn: 'root' })
export class Haptics {
  /** Does nothing where the device cannot. */
  vibrate(milliseconds: number): void {
    Plugin.vibrate({ duration: milliseconds }).catch(() => undefined);
  }
}
