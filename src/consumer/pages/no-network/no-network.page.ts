import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { EPages } from '../../interfaces/enums';
import { GoogleAnalyticsService } from '../../services/google-analytics.service';

/** Lies over the app while the device is offline. */
@Component({
  selector: 'app-no-network-page',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content [scrollY]="false">
      <main class="empty-state filling">
        <img src="assets/pictures/illustration-offline.svg" width="200" height="160" alt="" />
        <h1 class="heading">{{ 'NO_INTERNET_CONNECTION' | translate }}</h1>
        <p>{{ 'NO_INTERNET_MSG' | translate }}</p>
      </main>
    </ion-content>
  `,
})
export class NoNetworkPage {
  private readonly ga = inject(GoogleAnalyticsService);

  ionViewDidEnter(): void {
    this.ga.trackView(EPages.NO_NETWORK);
  }
}
