import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { refuseField } from '../../consumer/components/refuse-field';
import { SpinnerButtonComponent } from '../../consumer/components/spinner-button/spinner-button.component';
import { ShowPasswordComponent } from '../../consumer/components/text-field/show-password.component';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import type { IApiResponse } from '../../consumer/interfaces/api-response';
import { StringManipulatePipe } from '../../consumer/pipes/string-manipulate.pipe';
import { Accounts } from '../../consumer/services/account/accounts';
import { refusalOf } from '../../consumer/services/account/password-rules';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { closePage } from '../../navigation/close-page';
import { focusSteps } from '../../navigation/page-focus';
import type { PageAnswer } from '../../navigation/pages';

/** The steps, each with the words on its button. */
const STEPS = { email: 'REQUEST_CODE', code: 'VERIFY_CODE', password: 'CHANGE_PASSWORD' } as const;

const CODE_LENGTH = 4;

/** Sets a new password with a code by e-mail. Hands back the address to log in with. */
@Component({
  selector: 'page-forgot-password',
  imports: [
    IonContent,
    PageHead,
    ShowPasswordComponent,
    SpinnerButtonComponent,
    StringManipulatePipe,
    TextFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './forgot-password.page.html',
})
export class ForgotPasswordPage {
  protected readonly labels = STEPS;
  protected step: keyof typeof STEPS = 'email';
  protected readonly form = { email: '', code: '', password: '', confirmPassword: '' };
  protected isBusy = false;
  protected arePasswordsShown = false;

  private readonly dismiss = closePage<PageAnswer<'ForgotPasswordPage'>>();
  private readonly refuse = refuseField();
  private readonly srvGW = inject(GullwingApiService);
  private readonly accounts = inject(Accounts);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);

  constructor() {
    inject(GoogleAnalyticsService).trackView('ForgotPasswordPage');
    focusSteps(() => this.step);
  }

  protected get email(): string {
    return this.form.email.trim();
  }

  protected close(): void {
    void this.dismiss({ status: 'CANCELLED' });
  }

  protected async continue(): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    if (this.step === 'email') await this.getCode();
    else if (this.step === 'code') await this.verify();
    else await this.update();
    this.isBusy = false;
  }

  private async getCode(): Promise<void> {
    if (!this.accounts.ValidateEmail(this.form.email)) {
      return this.complain('email', 'PLEASE_ENTER_VALID_EMAIL_ADDRESS');
    }
    const status = await this.ask(this.srvGW.forgotPassword(this.email));
    if (status === 'ok') this.step = 'code';
    else if (status) this.srvAlert.tell('EMAIL_NOT_REGISTER');
  }

  private async verify(): Promise<void> {
    const { code } = this.form;
    if (code.length !== CODE_LENGTH || code.trim() !== code) return this.complain('code', 'INCORRECT_CODE_ENTERED');
    const status = await this.ask(this.srvGW.verifyCode(this.email, code));
    if (status === 'ok') this.step = 'password';
    else if (status) this.complain('code', 'INCORRECT_CODE_ENTERED');
  }

  private async update(): Promise<void> {
    const { code, password, confirmPassword } = this.form;
    const refusal = refusalOf(['password', password], ['confirmPassword', confirmPassword]);
    if (refusal) return this.complain(refusal.field, refusal.message);
    const request = this.srvGW.updateForgottenPassword(this.email, code, password.trim());
    const reply = await answerTo(request);
    // After a lost answer, the next attempt is refused: the code is used up.
    const isChanged = reply?.status === 'ok' || (await this.srvGW.accepts(this.email, password.trim()));
    const message = isChanged ? 'PASSWORD_CHANGED_SUCCESSFULLY' : 'PASSWORD_CHANGE_ERROR';
    this.srvAlert.tell(message);
    if (isChanged) await this.dismiss({ status: 'OK', email: this.email });
  }

  /** Nothing if there was no answer; the user is told so then. */
  private async ask(request: Observable<IApiResponse>): Promise<string | undefined> {
    const reply = await answerTo(request);
    if (!reply) this.tell('GENERAL_ERROR');
    return reply?.status;
  }

  private complain(field: keyof typeof this.form, message: string): void {
    this.refuse(field);
    this.tell(message);
  }

  private tell(message: string): void {
    this.srvToast.show({ message, showCloseButton: true }, true);
  }
}
