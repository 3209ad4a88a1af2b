/*
 * Checks a typed address, hands it to PayoutEmails and tells the parent once it is stored. The
 * text field is bound both ways to paypalEmail, and submitting runs saveEmail in place of the
 * browser's own form submission, which would reload the page. Addresses that fail a check end in
 * complain, before a request is made. What follows a success is up to the parent that listens to
 * saved.
 */
import { Component, inject, output } from '@angular/core';
import { refuseField } from '../../../consumer/components/refuse-field';
import { SpinnerButtonComponent } from '../../../consumer/components/spinner-button/spinner-button.component';
import { TextFieldComponent } from '../../../consumer/components/text-field/text-field.component';
import { Accounts } from '../../../consumer/services/account/accounts';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';

/** Takes the address of a PayPal account. */
@Component({
  selector: 'payout-email-form',
  imports: [SpinnerButtonComponent, TextFieldComponent],
  template: `
    <form class="form" novalidate (submit)="$event.preventDefault(); saveEmail()">
      <text-field
        name="paypalEmail"
        type="email"
        autocomplete="email"
        maxlength="70"
        label="PAYOUT_ERRO_EMAIL_ADDRESS"
        [(value)]="paypalEmail"
      />
      <spinner-button class="wide" type="submit" text="SAVE" [showSpinner]="isRequesting" />
    </form>
  `,
})
export class PayoutEmailForm {
  /**
   * Carries no value. It comes after the list has taken the address, so a listener may close the
   * form at once.
   */
  readonly saved = output();

  protected paypalEmail = '';
  protected isRequesting = false;

  private readonly payoutEmails = inject(PayoutEmails);
  private readonly accounts = inject(Accounts);
  private readonly srvToast = inject(ToastService);
  private readonly refuse = refuseField();

  protected async saveEmail(): Promise<void> {
    const email = this.paypalEmail;
    if (!this.accounts.ValidateEmail(email)) return this.complain('FAKE_EMAIL_REGISTRATION_ERROR');
    // Compares the exact text, upper and lower case included, with the addresses already listed.
    if (this.payoutEmails.list.some((entry) => entry.email === email)) return this.complain('EMAIL_ALREADY_EXIST_MSG');

    // Set after both checks, so the spinner of the button stands for a running request and not for
    // a refused address.
    this.isRequesting = true;
    const isSaved = await this.payoutEmails.add(email);
    this.isRequesting = false;
    // Without a success the form stays as it is, with the text still in the field for another try.
    if (isSaved) this.saved.emit();
  }

  private complain(message: string): void {
    // Has to match the name of the text-field in the template, by which the field to mark is
    // found.
    this.refuse('paypalEmail');
    this.srvToast.say(message, { email: this.paypalEmail });
  }
}
