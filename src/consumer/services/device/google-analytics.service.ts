import { Injectable, inject } from '@angular/core';
import { Analytics } from '../../../platform/analytics';
import { Profile } from '../../../platform/profile';

/** Pages report the screen they show. Nothing that fails here reaches them. */
@Injectable({ providedIn: 'root' })
export class GoogleAnalyticsService {
  private readonly analytics = inject(Analytics);
  private readonly profile = inject(Profile);

  trackView(screen: string): void {
    console.log('Screen', screen);
    this.analytics.setCurrentScreen(screen).catch((error) => console.log('Screen not reported', error));
  }

  trackEvent(category: string, action: string): void {
    if (this.profile.isMobileWeb) return;
    this.analytics.logEvent(category, action).catch(() => undefined);
  }

  /** Uncalled: */
  setUserId(id: string): void {
    if (this.profile.isMobileWeb) return;
    this.analytics.setUserId(id).catch(() => undefined);
  }
}
