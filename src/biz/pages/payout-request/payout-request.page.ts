import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { SpinnerButtonComponent } from '../../../consumer/components/spinner-button/spinner-button.component';
import { ToFixedPipe } from '../../../consumer/pipes/to-fixed.pipe';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostBilling } from '../../../consumer/services/kitchens/host-billing';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import type { PageAnswer } from '../../../navigation/pages';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService } from '../../providers/host-shared.service';

/** Asks for what the kitchen has earned. */
@Component({
  selector: 'page-payout-request',
  imports: [IonContent, IonIcon, SpinnerButtonComponent, ToFixedPipe, TranslatePipe],
  templateUrl: './payout-request.page.html',
  styles: `
    .sum {
      margin-block-start: var(--space-4);
      text-align: center;
    }
    .chosen {
      overflow-wrap: anywhere;
    }
  `,
})
export class PayoutRequestPage {
  /** As the server worked it out: it takes no other amount. */
  payoutOrInvoice = 0;

  protected readonly currency = inject(BusinessService).get().businessCurrency || 'USD';
  protected readonly payoutEmails = inject(PayoutEmails);
  protected readonly close = closePage<PageAnswer<'PayoutRequestPage'>>();
  protected isRequesting = false;

  private readonly billing = inject(HostBilling);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvAlert = inject(AlertService);
  private readonly modals = inject(Modals);

  constructor() {
    inject(GoogleAnalyticsService).trackView('PayoutRequestPage');
  }

  protected changeEmail(): void {
    void this.modals.open('PayoutEmailsLsPage');
  }

  protected async sendRequest(): Promise<void> {
    const email = this.payoutEmails.defaultEmail;
    if (!email) return this.hostShared.showMessage('PAYOUT_ERRO_EMAIL_ADDRESS');

    this.isRequesting = true;
    const request = this.billing.requestPayout({
      payoutType: 'paypal',
      amount: this.payoutOrInvoice,
      metaData: JSON.stringify({ email }),
      is_default: false,
      status: 'pending',
    });
    const reply = await firstValueFrom(request).catch(() => undefined);
    this.isRequesting = false;
    if (!reply) return this.hostShared.showMessage('GENERIC_API_ERROR');

    await this.close(reply.status === 'ok');
    if (reply.status === 'ok') this.say('DRAW_PAYMENT_REQUEST-RECEIVED');
    else if (reply.data.code === 'request_exists') this.say('DRAW_PAYMENT_ALREADY_PENDING');
    else this.hostShared.showMessage('GENERIC_API_ERROR');
  }

  private say(message: string): void {
    this.srvAlert.show(message).catch(() => undefined);
  }
}
