/*
 * Wraps the shared payout email form in a page of its own. Two events lead to the same close
 * function: the header's closed and the form's saved. The page keeps no address and sees no
 * errors, because checks, request and messages belong to the form, so a refused address leaves the
 * page open.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { closePage } from '../../../navigation/close-page';
import { PayoutEmailForm } from './payout-email-form.component';

/** Uncalled: adds a PayPal account for payouts to those that the host has. */
@Component({
  selector: 'page-add-payout-email',
  imports: [IonContent, PageHead, PayoutEmailForm, TranslatePipe],
  template: `
    <header pageHead="ADD_PAYOUT_METHOD" (closed)="close()"></header>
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
  /**
   * Made while the component is constructed and called later from the template, for both events.
   */
  protected readonly close = closePage();

  constructor() {
    inject(GoogleAnalyticsService).trackView('AddPayoutEmailPage');
  }
}
