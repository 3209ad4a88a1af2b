/*
 * Lets the host delete a payout address or make another one the default. Both actions ask first
 * and then leave the change to PayoutEmails, whose list the embedded form also adds to. The page
 * can be opened for managing addresses or, with isCloseOnSelect, for picking one; then it closes
 * itself after a successful choice. The opener gets no address back and reads the new default from
 * PayoutEmails.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import type { IPayoutEmail } from '../../../consumer/interfaces/payout-email';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { PayoutEmailForm } from './payout-email-form.component';

/** Where the host is paid out to. */
@Component({
  selector: 'page-payout-emails-ls',
  imports: [IonContent, IonIcon, PageHead, PayoutEmailForm, TranslatePipe],
  templateUrl: './payout-emails-ls.page.html',
  styleUrl: './payout-emails-ls.page.scss',
})
export class PayoutEmailsLsPage {
  /** The opener only wants to know where to pay out to. */
  isCloseOnSelect = false;

  protected readonly close = closePage();
  protected readonly payoutEmails = inject(PayoutEmails);

  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);
  private readonly modals = inject(Modals);
  private readonly translate = inject(TranslateService);

  constructor() {
    inject(GoogleAnalyticsService).trackView('PayoutEmailsLsPage');
  }

  protected async deleteEmail(entry: IPayoutEmail): Promise<void> {
    // The text is translated first and then filled in from the entry. instant answers at once from
    // the translations that are loaded.
    const question = supplant(this.translate.instant('ARE_YOU_SURE_YOU_WANT_DELETE_EMAIL'), entry);
    // A declined question may arrive as a rejected promise; isYes turns that into false, so no try
    // is needed here.
    if (!(await isYes(this.srvAlert.confirmAlert(question, true)))) return;
    this.srvLoader.showLoading();
    await this.payoutEmails.remove(entry);
    this.srvLoader.hideLoading();
  }

  /** Uncalled: */
  async selectEmail(entry: IPayoutEmail): Promise<void> {
    // Choosing the present default asks nothing and sends nothing, and it leaves the page open
    // even with isCloseOnSelect.
    if (entry.isDefault) return;
    const question = supplant(this.translate.instant('DEFAULT_PAYOUT_TEXT'), entry);
    if (!(await isYes(this.srvAlert.confirmAlert(question, true)))) return;
    // cover takes a function, not a promise, so the request starts under the loading cover. It
    // passes on what makeDefault answers.
    const isSaved = await this.srvLoader.cover(() => this.payoutEmails.makeDefault(entry));
    // After a refusal the page stays, so that the host can choose again.
    if (isSaved && this.isCloseOnSelect) await this.close();
  }

  /** Uncalled: */
  add(): void {
    // The second argument sets fields of the opened page, as isCloseOnSelect does when this page
    // is opened; the page for adding has none to set. Nothing here waits for the modal.
    void this.modals.open('AddPayoutEmailPage', {}, { enter: 'slide-in-modal', leave: 'slide-out-modal' });
  }
}
