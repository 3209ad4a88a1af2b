import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { OVERLAYS, openOverlays } from '../navigation/free-pages';
import { stackIn } from '../navigation/nav-stack';
import { Openings } from '../navigation/openings';
import { RootNav } from '../navigation/root-nav';
import { AppState } from '../platform/app-state';

/** The phone's back key and the browser's back button: close what lies on top, else go back a page. */
@Injectable({ providedIn: 'root' })
export class BackKey {
  private readonly platform = inject(Platform);
  private readonly rootNav = inject(RootNav);
  private readonly openings = inject(Openings);
  private readonly appState = inject(AppState);

  listen(): void {
    // Before Ionic's own answer (100), which a toast above the overlay keeps from closing it. Ionic would ignore the key
    // until a promise that it is given has settled.
    this.platform.backButton.subscribeWithPriority(101, () => void this.stepBack());

    // The browser's button only moves through its history: keep one entry to go back from. Browsers skip what was made
    // before the user tapped anything.
    const keepEntry = () => {
      if (!history.state) history.pushState('open', '');
    };
    addEventListener('click', keepEntry, { capture: true });
    addEventListener('popstate', ({ state }) => {
      if (state) return;
      // Only once the browser has returned: the answer may leave the app from there.
      addEventListener('popstate', () => document.dispatchEvent(new Event('backbutton')), { once: true });
      history.forward();
    });
  }

  private async stepBack(): Promise<void> {
    // The page beneath a modal that is still to come must not go away under it.
    const isOpening = this.openings.isAny;
    if (isOpening && !document.querySelector(OVERLAYS)) return;
    await this.openings.settled();
    const overlay = openOverlays().at(-1);
    if (overlay) return closeStepwise(overlay);
    if (isOpening || (await this.rootNav.stack.goBack())) return;
    // In a browser: past the entry kept above and the app's own.
    await this.appState.leave().catch(() => history.go(-2));
  }
}

/** Pages opened inside an overlay go first. One that must be answered stays, and so does all beneath it. */
async function closeStepwise(overlay: HTMLIonModalElement): Promise<void> {
  if ((await stackIn(overlay)?.goBack()) || !overlay.backdropDismiss) return;
  void overlay.dismiss(undefined, 'backdrop'); // whose own question may need the key
}
