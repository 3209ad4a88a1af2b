/*
 * Checks what the host filled in, sends one payout request and closes with a boolean for the
 * opener. TYPED_FIELDS decides which entries of payoutData must not be empty for the chosen type,
 * and payee picks those that go to the server. For PayPal nothing is typed: the address is the
 * default one in PayoutEmails, which the host can change on another page. While a request runs,
 * isRequesting holds off the back key, so the opener gets its answer.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { refuseField } from '../../../consumer/components/refuse-field';
import { SpinnerButtonComponent } from '../../../consumer/components/spinner-button/spinner-button.component';
import { TextFieldComponent } from '../../../consumer/components/text-field/text-field.component';
import type { IPayoutRequest } from '../../../consumer/interfaces/billing';
import { ToFixedPipe } from '../../../consumer/pipes/to-fixed.pipe';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostBilling } from '../../../consumer/services/kitchens/host-billing';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import { onBackKey } from '../../../navigation/on-back-key';
import type { PageAnswer } from '../../../navigation/pages';
import { BusinessService } from '../../providers/business.service';
import { HostToastService } from '../../providers/host-toast.service';
import { ACCOUNT_CHOICES, TYPED_FIELDS } from './payout-forms';

/** Asks for what the kitchen has earned. */
@Component({
  selector: 'page-payout-request',
  imports: [IonContent, IonIcon, SpinnerButtonComponent, TextFieldComponent, ToFixedPipe, TranslatePipe],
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

  /** Uncalled: the other types. Hosts see the form for PayPal. */
  protected payoutData = {
    payoutType: 'paypal' as IPayoutRequest['payoutType'],
    currency: inject(BusinessService).get().businessCurrency || 'USD',
    account_holder_name: '',
    account_holder_type: 'corporation',
    account_number: '',
    account_type: 'checking',
    routing_number: '',
    bank_address: '',
    beneficiary_name: '',
  };
  protected readonly typedFields = TYPED_FIELDS;
  protected readonly accountChoices = ACCOUNT_CHOICES;
  protected readonly payoutEmails = inject(PayoutEmails);
  /**
   * Closes with true if the server accepted the request and with false if it refused.
   */
  protected readonly close = closePage<PageAnswer<'PayoutRequestPage'>>();
  protected isRequesting = false;

  private readonly billing = inject(HostBilling);
  private readonly srvToast = inject(HostToastService);
  private readonly srvAlert = inject(AlertService);
  private readonly modals = inject(Modals);
  private readonly refuse = refuseField();

  constructor() {
    inject(GoogleAnalyticsService).trackView('PayoutRequestPage');
    onBackKey(() => this.isRequesting); // the opener has to hear how the request ends
  }

  protected changeEmail(): void {
    // The list closes itself once another default is chosen. No answer is needed from it, as this
    // page reads defaultEmail when it sends.
    void this.modals.open('PayoutEmailsLsPage', { isCloseOnSelect: true });
  }

  protected async savePayoutMethodBank(): Promise<void> {
    const { payoutType } = this.payoutData;
    // Finds the first empty field in the order of TYPED_FIELDS, with blanks counting as empty.
    // PayPal has no typed fields, so find searches an empty list and nothing is missing. With a
    // filled account number and a holder name of two spaces, the holder name is the one reported.
    const missing = TYPED_FIELDS[payoutType].find(({ name }) => !this.payoutData[name].trim());
    if (missing) {
      // The names in TYPED_FIELDS serve twice, as keys of payoutData and as names of the fields to
      // mark, so both have to change together.
      this.refuse(missing.name);
      return this.srvToast.say(missing.hint);
    }
    // There is no field to mark for PayPal, so a message is all the host gets.
    if (payoutType === 'paypal' && !this.payoutEmails.defaultEmail) {
      return this.srvToast.say('PAYOUT_ERRO_EMAIL_ADDRESS');
    }

    // From here until the reply the back key is held off.
    this.isRequesting = true;
    const request = this.billing.requestPayout({
      payoutType,
      amount: this.payoutOrInvoice,
      metaData: JSON.stringify(this.payee()),
      is_default: false,
      status: 'pending',
    });
    const reply = await answerTo(request);
    this.isRequesting = false;
    // No reply at all: the page stays open with everything filled in, so the host can try again.
    if (!reply) return this.srvToast.say('GENERIC_API_ERROR');

    // Any reply closes the page, a refusal too. Closing comes first, so the message below appears
    // after this page has gone.
    await this.close(reply.status === 'ok');
    if (reply.status === 'ok') this.srvAlert.tell('DRAW_PAYMENT_REQUEST-RECEIVED');
    else if (reply.data.code === 'request_exists') this.srvAlert.tell('DRAW_PAYMENT_ALREADY_PENDING');
    else this.srvToast.say('GENERIC_API_ERROR');
  }

  private payee(): Record<string, string> {
    // Takes out the two entries that are no part of a bank account. The seven others keep their
    // order, from currency to bank_address, and so does the JSON made from them.
    const { payoutType, beneficiary_name, ...account } = this.payoutData;
    if (payoutType === 'bank_account') return account;
    // A cheque needs the name alone; what is left is PayPal, with the default address that was
    // checked before sending.
    return payoutType === 'cheque' ? { beneficiary_name } : { email: this.payoutEmails.defaultEmail };
  }
}
