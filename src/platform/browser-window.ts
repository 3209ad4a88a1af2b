import { Injectable, inject } from '@angular/core';
import { Browser } from '@capacitor/browser';
import { Profile } from './profile';

/** Web pages beside the app: in its own browser sheet on a phone, else in a new tab. */
@Injectable({ providedIn: 'root' })
export class BrowserWindow {
  private readonly hasSheet = inject(Profile).kind === 'device';

  async open(url: string): Promise<void> {
    if (this.hasSheet) await Browser.open({ url });
    else window.open(url, '_blank', 'noopener');
  }
}
