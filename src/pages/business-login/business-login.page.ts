/*
 * Logs in with the active kitchen's email and the password typed here, then stores the kitchen
 * again and closes with "OK". An empty or refused password marks the field and shows a toast, and
 * the page stays open for another try. Submits are ignored while a login is under way.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { BusinessService } from '../../biz/providers/business.service';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { refuseField } from '../../consumer/components/refuse-field';
import { SpinnerButtonComponent } from '../../consumer/components/spinner-button/spinner-button.component';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import { HostSession } from '../../consumer/services/account/host-session';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/** Uncalled: logs the host in again with the password of the active kitchen's account, which is kept nowhere. */
@Component({
  selector: 'page-business-login',
  imports: [IonContent, PageHead, SpinnerButtonComponent, TextFieldComponent, TranslatePipe],
  templateUrl: './business-login.page.html',
})
export class BusinessLoginPage {
  /**
   * Read once, when the page is created; the login and the later set both use this same kitchen.
   */
  protected readonly kitchen = inject(BusinessService).get();
  protected password = '';
  protected isReq = false;

  protected readonly close = closePage<PageAnswer<'BusinessLoginPage'>>();
  private readonly refuse = refuseField();
  private readonly host = inject(HostSession);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvToast = inject(ToastService);

  protected async submit(): Promise<void> {
    if (this.isReq) return;
    // Only an empty field is caught here. Blanks count as part of the password and are sent as
    // typed.
    if (!this.password) return this.complain('PASSWORD_REQUIRED');
    this.isReq = true;
    const answer = await this.host.bizAuth(this.kitchen.businessEmail, this.password);
    // Reset before the answer is judged, so that the user can try again after a refusal.
    this.isReq = false;
    if (answer !== 'OK') return this.complain('INVALID_CREDENTIALS');
    try {
      // Awaited before closing, so the opener gets "OK" only once the kitchen is set. If it
      // rejects, the page stays open.
      await this.srvBusiness.set(this.kitchen);
      await this.close('OK');
    } catch {
      this.srvToast.say('GENERAL_ERROR'); // no kitchen is active
    }
  }

  private complain(message: string): void {
    this.refuse('password');
    this.srvToast.say(message);
  }
}
