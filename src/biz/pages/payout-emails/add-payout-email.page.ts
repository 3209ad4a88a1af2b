import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { closePage } from '../../../navigation/close-page';
import { PayoutEmailForm } from './payout-email-form.component';

/** Uncalled: adds a PayPal account for payouts to those that the host has. */
@Component({
  selector: 'page-add-payout-email',
  imports: [IonContent, IonIcon, PayoutEmailForm, TranslatePipe],
  template: `
    <header class="page-head three">
      <button type="button" class="icon-button" [attr.aria-label]="'BACK' | translate" (click)="close()">
        <ion-icon name="gw-back" flipRtl aria-hidden="true" />
      </button>
      <h1 class="strong one-line">{{ 'ADD_PAYOUT_METHOD' | translate }}</h1>
      <span></span>
    </header>
    <ion-content>
      <div class="inset">
        <div class="intro">
          <h2 class="title">{{ 'PLEASE_ENTER_PAYPAL_INFO' | translate }}</h2>
        </div>
        <payout-email-form (saved)="close()" />
      </div>
    </ion-content>
  `,
})
export class AddPayoutEmailPage {
  protected readonly close = closePage();

  constructor() {
    inject(GoogleAnalyticsService).trackView('AddPayoutEmailPage');
  }
}
