/*
 * Checks the typed current password against the one stored for the user, has the new one judged by
 * the password rules and hands it to LogInChanges. Checks run in order and stop at the first
 * complaint, which marks its field and shows a toast. Only then do the loader and the busy flag
 * cover the change on the server. Success closes the page; after a failure it stays open with what
 * was typed.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { refuseField } from '../../consumer/components/refuse-field';
import { ShowPasswordComponent } from '../../consumer/components/text-field/show-password.component';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import { LogInChanges } from '../../consumer/services/account/log-in-changes';
import { refusalOf } from '../../consumer/services/account/password-rules';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { LoadingService } from '../../navigation/loading.service';

/** Replaces the account's password, with which the app also logs in again by itself. */
@Component({
  selector: 'page-change-customer-password',
  imports: [IonContent, PageHead, ShowPasswordComponent, TextFieldComponent, TranslatePipe],
  templateUrl: './change-customer-password.page.html',
})
export class ChangeCustomerPasswordPage {
  /**
   * The keys also name the fields when one is refused, so they must match the names used in
   * isValidForm.
   */
  protected readonly form = { currentPassword: '', newPassword: '', confirmPassword: '' };
  protected arePasswordsShown = false;
  protected readonly close = closePage();

  private isBusy = false;
  private readonly refuse = refuseField();
  private readonly srvUser = inject(UserService);
  private readonly logInChanges = inject(LogInChanges);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly loader = inject(LoadingService);

  constructor() {
    inject(GoogleAnalyticsService).trackView('ChangeCustomerPasswordPage');
  }

  protected async submit(): Promise<void> {
    // The busy check comes first, so a second tap during the change brings up no complaints.
    if (this.isBusy || !this.isValidForm()) return;
    // Blanks at the ends are dropped, so " abc " is sent as "abc".
    const password = this.form.newPassword.trim();
    // Both sides are compared without blanks at their ends: going from "abc " to "abc" doesn't
    // count as a new password.
    if (password === this.form.currentPassword.trim()) return this.srvAlert.tell('NEW_PASS_NOT_BE_SAME_CURRENT');

    this.isBusy = true;
    this.loader.showLoading();
    const { status } = await this.logInChanges.changePassword(password);
    this.loader.hideLoading();
    this.isBusy = false;
    // Closes first, so that the message of success appears over the page beneath and not over the
    // form.
    if (status === 'OK') await this.close();
    this.srvAlert.tell(status === 'OK' ? 'PASSWORD_CHANGED_SUCCESSFULLY' : 'PASSWORD_CHANGE_ERROR');
  }

  private isValidForm(): boolean {
    const { currentPassword, newPassword, confirmPassword } = this.form;
    // Returns at once, so the new password isn't judged while the current one is wrong, and only
    // one toast appears.
    if (!this.isCurrent(currentPassword)) {
      this.complain('currentPassword', 'CURRENT_PASSWORD_ERROR_2');
      return false;
    }
    // Each pair is a field's name and its value; the name comes back in the refusal and tells
    // which field to mark.
    const refusal = refusalOf(['newPassword', newPassword], ['confirmPassword', confirmPassword]);
    if (refusal) this.complain(refusal.field, refusal.message);
    return !refusal;
  }

  /** Some passwords were registered with a blank at an end. */
  private isCurrent(typed: string): boolean {
    const { oauthpassword } = this.srvUser.get();
    // Without a stored password nothing matches, not even an empty field. A stored "abc " is
    // matched by "abc " as typed, but not by "abc"; a stored "abc" is matched by both, the first
    // through trim.
    return Boolean(oauthpassword) && [typed, typed.trim()].includes(oauthpassword!);
  }

  /**
   * The type admits only keys of form, so a misspelt field name doesn't compile.
   */
  private complain(field: keyof typeof this.form, message: string): void {
    this.refuse(field);
    this.srvToast.show({ message, showCloseButton: true }, true);
  }
}
