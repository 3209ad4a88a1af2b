/*
 * Gives one button to each kind of restart and leaves all the work to `Restarts`. The template
 * calls the service directly, so the component keeps no state that a restart could lose.
 */
import { Component, inject } from '@angular/core';
import { IonButton, IonContent } from '@ionic/angular';
import { Restarts } from '../consumer/services/account/restarts';

/** Starts the app again in each way there is. */
@Component({
  selector: 'app-try-restarts-page',
  imports: [IonButton, IonContent],
  template: `
    <ion-content class="ion-padding">
      <ion-button (click)="restarts.logout()">Log out</ion-button>
      <ion-button (click)="restarts.changeLanguage('ar')">Arabic</ion-button>
      <ion-button (click)="restarts.changeLanguage('en')">English</ion-button>
      <ion-button (click)="restarts.switchMode(true, 'SWITCHING_TO_HOST_MODE')">Host mode</ion-button>
      <ion-button (click)="restarts.switchMode(false, 'SWITCHING_TO_GUEST_MODE')">Customer mode</ion-button>
    </ion-content>
  `,
})
export class TryRestartsPage {
  /**
   * Protected and not private because the template calls it. The flag given to `switchMode` is
   * true for host mode and false for customer mode, and the key beside it has to match.
   */
  protected readonly restarts = inject(Restarts);
}
