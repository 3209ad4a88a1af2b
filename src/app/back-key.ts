import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { stackIn } from '../navigation/nav-stack';
import { Openings } from '../navigation/openings';
import { RootNav } from '../navigation/root-nav';
import { AppState } from '../platform/app-state';

const OPEN_OVERLAYS = ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading):not(.overlay-hidden)';

/** The phone's back key and the browser's back button: close what lies on top, else go back a page. */
@Injectable({ providedIn: 'root' })
export class BackKey {
  private readonly platform = inject(Platform);
  private readonly rootNav = inject(RootNav);
  private readonly openings = inject(Openings);
  private readonly appState = inject(AppState);

  listen(): void {
    // Ionic closes the top overlay at priority 100; pages opened inside it go first.
    this.platform.backButton.subscribeWithPriority(101, async (next) => {
      // The page beneath a modal that is still to come must not go away under it.
      if (this.openings.isAny) return this.closeWhatComes();
      const overlay = topOverlay();
      if (!overlay || !(await stackIn(overlay)?.goBack())) next();
    });
    // An overlay that is still open here must not be closed, nor the pages under it.
    this.platform.backButton.subscribeWithPriority(0, async () => {
      if (topOverlay() || (await this.rootNav.stack.goBack())) return;
      // In a browser: past the app's own entry and the one added below.
      await this.appState.leave().catch(() => history.go(-2));
    });

    // The browser's button only moves through its history: keep one entry to go back from.
    history.pushState(null, '');
    addEventListener('popstate', () => {
      history.pushState(null, '');
      document.dispatchEvent(new Event('backbutton'));
    });
  }

  /** Ionic closes only what stood when the key was pressed. */
  private async closeWhatComes(): Promise<void> {
    if (!document.querySelector('ion-modal, ion-popover')) return;
    await this.openings.settled();
    const overlay = topOverlay();
    if (overlay?.backdropDismiss && !(await stackIn(overlay)?.goBack())) await overlay.dismiss();
  }
}

function topOverlay(): HTMLIonModalElement | undefined {
  return [...document.querySelectorAll<HTMLIonModalElement>(OPEN_OVERLAYS)].at(-1);
}
