import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Loader } from './loader.component';
import { Overlays } from './overlays';

/** The overlay that blocks the app while the user must wait. */
@Injectable({ providedIn: 'root' })
export class LoadingService {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private shown: Promise<HTMLIonModalElement>[] = [];

  /** The message may hold HTML. */
  showLoading(message = '', shouldAutoHide = false, autoHideTimer = 2000): void {
    this.overlays.closeToasts();
    const htmlAttributes = { 'aria-label': this.translate.instant('LOADING') };
    const options = { cssClass: 'loader', backdropDismiss: false, componentProps: { message }, htmlAttributes };
    this.shown.push(this.overlays.box(Loader, options));
    if (shouldAutoHide) setTimeout(() => this.hideLoading(), autoHideTimer || 2000);
  }

  /** Blocks the app until the step has ended, well or not. A second tap, faster than the loader, starts no second one. */
  async cover<T>(step: () => Promise<T>): Promise<T | undefined> {
    if (this.shown.length) return undefined;
    const place = document.activeElement?.closest('article, .ion-page');
    this.showLoading();
    void this.shown[0].then((loader) => loader.onDidDismiss()).then(() => keepFocusIn(place));
    return step().finally(() => this.hideLoading());
  }

  /** Closes every loader, however many are shown. */
  hideLoading(): void {
    const loaders = this.shown;
    this.shown = [];
    for (const loader of loaders) void loader.then((overlay) => overlay.dismiss());
  }
}

/** The step may have taken away the button that began it. */
function keepFocusIn(place?: Element | null): void {
  if (document.activeElement !== document.body) return;
  const start = place?.querySelector<HTMLElement>('h1') ?? place?.querySelector<HTMLElement>('button');
  start?.focus({ preventScroll: true });
}
