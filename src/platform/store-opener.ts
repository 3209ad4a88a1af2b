import { Injectable, inject } from '@angular/core';
import { Profile } from './profile';

@Injectable({ providedIn: 'root' })
export class StoreOpener {
  private readonly isAndroid = inject(Profile).isAndroid;

  /** Opens the page of an app, given its Android package or its App Store id. Phones show such addresses in the store. */
  async open(app: string): Promise<void> {
    const page = this.isAndroid
      ? `https://play.google.com/store/apps/details?id=${app}`
      : `https://apps.apple.com/app/${app}`;
    window.open(page, '_blank', 'noopener');
  }
}
