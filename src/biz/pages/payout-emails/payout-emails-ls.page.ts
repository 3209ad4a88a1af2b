import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import type { IPayoutEmail } from '../../../consumer/interfaces/payout-email';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { PayoutEmailForm } from './payout-email-form.component';

/** Where the host is paid out to. */
@Component({
  selector: 'page-payout-emails-ls',
  imports: [IonContent, IonIcon, PayoutEmailForm, TranslatePipe],
  templateUrl: './payout-emails-ls.page.html',
  styleUrl: './payout-emails-ls.page.scss',
})
export class PayoutEmailsLsPage {
  protected readonly close = closePage();
  protected readonly payoutEmails = inject(PayoutEmails);

  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  constructor() {
    inject(GoogleAnalyticsService).trackView('PayoutEmailsLsPage');
  }

  protected async deleteEmail(entry: IPayoutEmail): Promise<void> {
    const question = supplant(this.translate.instant('ARE_YOU_SURE_YOU_WANT_DELETE_EMAIL'), entry);
    if (!(await isYes(this.srvAlert.confirmAlert(question, true)))) return;
    this.srvLoader.showLoading();
    await this.payoutEmails.remove(entry);
    this.srvLoader.hideLoading();
  }
}
