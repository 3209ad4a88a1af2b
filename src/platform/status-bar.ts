import { Injectable, inject } from '@angular/core';
import { StatusBar as Plugin, Style } from '@capacitor/status-bar';
import { Profile } from './profile';

/**
 * The text of the phone's status bar is dark, as pages are white at the top. A page that is dark there says so with the
 * class `dark-top` on its element; no page sets the text itself.
 */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  private readonly profile = inject(Profile);

  /** Lets pages reach up under the bar, and from now on fits its text to the page on top. */
  followPages(): void {
    if (this.profile.kind !== 'device') return;
    if (this.profile.isAndroid) Plugin.setOverlaysWebView({ overlay: true }).catch(() => undefined);
    // A closed modal is still in the document when it says so.
    const fitLater = () => setTimeout(() => this.fitText());
    for (const change of ['ionViewDidEnter', 'ionModalDidPresent', 'ionModalDidDismiss']) {
      document.addEventListener(change, fitLater, true);
    }
  }

  private fitText(): void {
    const page = document.elementsFromPoint(innerWidth / 2, 0).find((element) => element.matches('.ion-page'));
    const style = page?.matches('.dark-top') ? Style.Dark : Style.Light;
    Plugin.setStyle({ style }).catch(() => undefined);
  }
}
