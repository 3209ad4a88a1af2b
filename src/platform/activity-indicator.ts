import { Injectable, inject, signal } from '@angular/core';
import { Profile } from './profile';

/** A thin bar at the top while something is fetched, as phones used to show one. Not for plain browsers. */
@Injectable({ providedIn: 'root' })
export class ActivityIndicator {
  readonly isShown = signal(false);

  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  show(): void {
    this.isShown.set(!this.isMobileWeb);
  }

  hide(): void {
    this.isShown.set(false);
  }
}
