import { Injectable, signal } from '@angular/core';

/** The small sign in the status bar that something is being fetched. A thin bar of ours, as phones no longer have it. */
@Injectable({ providedIn: 'root' })
export class ActivityIndicator {
  readonly isShown = signal(false);

  show(): void {
    this.isShown.set(true);
  }

  hide(): void {
    this.isShown.set(false);
  }
}
