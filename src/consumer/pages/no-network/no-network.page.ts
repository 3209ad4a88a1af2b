/*
 * Shows a notice that fills the page and reports each viewing to analytics. The picture is drawn
 * inline as SVG, since an image file might have to be fetched while there is no connection.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { EPages } from '../../interfaces/enums';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';

/** Lies over the app while the device is offline. */
@Component({
  selector: 'app-no-network-page',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content [forceOverscroll]="false">
      <div class="empty-state filling">
        <svg width="200" height="160" aria-hidden="true" viewBox="0 0 164 132">
          <ellipse cx="82" cy="72" rx="76" ry="58" fill="#d9e3e2" />
          <path d="M55 100a20 20 0 0 1-3-39.800A31 31 0 0 1 112 56a22 22 0 0 1-2 44z" fill="#fff" />
          <path
            d="M66 78a24 24 0 0 1 32 0M74 88a12 12 0 0 1 16 0"
            fill="none"
            stroke="#d31d2a"
            stroke-width="6"
            stroke-linecap="round"
          />
          <path d="M104 52 60 104" stroke="#2a1c19" stroke-width="6" stroke-linecap="round" />
          <path d="M22 118h120" stroke="#2a1c19" stroke-width="5" stroke-linecap="round" />
        </svg>
        <h1 class="heading">{{ 'NO_INTERNET_CONNECTION' | translate }}</h1>
        <p>{{ 'NO_INTERNET_MSG' | translate }}</p>
      </div>
    </ion-content>
  `,
})
export class NoNetworkPage {
  private readonly ga = inject(GoogleAnalyticsService);

  /**
   * Ionic calls this hook after the transition to the page has ended, and again on a later entry
   * of the same instance, whereas ngOnInit would run once per instance. Counting here therefore
   * counts viewings, not creations.
   */
  ionViewDidEnter(): void {
    this.ga.trackView(EPages.NO_NETWORK);
  }
}
