/*
 * Collects a message and an e-mail address, checks both and sends them to support. An order adds
 * its id to the request, while a kitchen is written into the text itself. The page closes after a
 * successful send; otherwise it stays open with what was typed.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import { PageHead } from '../../components/page-head/page-head.component';
import { refuseField } from '../../components/refuse-field';
import { SpinnerButtonComponent } from '../../components/spinner-button/spinner-button.component';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import type { IBusiness } from '../../interfaces/business';
import type { IOrder } from '../../interfaces/order';
import { Accounts } from '../../services/account/accounts';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { keyboardMode } from '../../services/device/keyboard-mode';
import { AlertService } from '../../services/dialogs/alert.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { WebPages } from '../../services/dialogs/web-pages';
import { UserService } from '../../services/state/user.service';

/** A message to the support team, which may be about an order or a blocked kitchen. */
@Component({
  selector: 'page-contact-support',
  imports: [IonContent, PageHead, SpinnerButtonComponent, TextFieldComponent, TranslatePipe],
  templateUrl: './contact-support.page.html',
})
export class ContactSupportPage implements OnInit {
  /**
   * Just the orderId goes into the request; businessName is not used by the code of this class.
   */
  order?: Pick<IOrder, 'orderId' | 'businessName'>;
  kitchen?: Pick<IBusiness, 'id' | 'businessName'>;

  protected readonly contact = { message: '', email: '' };
  protected readonly maxLength = 500;
  protected isSending = false;
  /**
   * Injects UserService on its own, because field initialisers run from top to bottom and srvUser
   * below is not set yet at this point.
   */
  protected readonly isRegistered = inject(UserService).isRegistered();

  protected readonly close = closePage();
  private readonly refuse = refuseField();
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly accounts = inject(Accounts);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly webPages = inject(WebPages);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('none');
  }

  ngOnInit() {
    // A record without an address gives an empty string, as the field and the trim in send need
    // text.
    if (this.isRegistered) this.contact.email = this.srvUser.get().email ?? '';
  }

  ionViewDidEnter() {
    this.ga.trackView('Contact Support');
  }

  protected async send(): Promise<void> {
    // A second tap while a request is under way does nothing, so the same message is not sent
    // twice.
    if (this.isSending) return;
    // The trimmed address goes back into the field as well, so the text shown, checked and sent is
    // the same.
    const emailAddress = (this.contact.email = this.contact.email.trim());
    if (!this.accounts.ValidateEmail(emailAddress)) return this.complain('email', 'ENTER_VALID_EMAIL');
    // Blanks alone count as no message. The address is checked first, so with both fields wrong
    // just the address is complained about.
    if (!this.contact.message.trim()) return this.complain('message', 'ENTER_MESSAGE');

    this.isSending = true;
    const message = { message: this.fullMessage(), emailAddress, orderId: this.order?.orderId ?? null };
    const reply = await answerTo(this.srvGW.customerSupport(message));
    this.isSending = false;
    // A missing reply is treated like a refusal.
    if (reply?.status !== 'ok') {
      this.srvToast.say('ERROR_TRY_AGAIN_LATER');
      return;
    }
    // The page closes after the alert has been answered, not behind it.
    await this.srvAlert.tell('MESSAGE_SENT_SUCCESSFULLY');
    await this.close();
  }

  /** Uncalled: */
  openPages(url: string): void {
    this.webPages.openSafari(url);
  }

  /**
   * Without a kitchen this is the trimmed text. With kitchen 12 named "Oven" and the text " Help "
   * it becomes four lines: "Kitchen ID: 12", "Kitchen Name: Oven", the fixed reason and "Message:
   * Help".
   */
  private fullMessage(): string {
    const message = this.contact.message.trim();
    if (!this.kitchen) return message;
    const { id, businessName } = this.kitchen;
    return [
      `Kitchen ID: ${id}`,
      `Kitchen Name: ${businessName}`,
      'Contact Reason: Kitchen Blocked',
      `Message: ${message}`,
    ].join('\n');
  }

  /**
   * The field is refused after the alert is done. The name must be a key of contact, which the
   * type enforces.
   */
  private async complain(field: keyof typeof this.contact, message: string): Promise<void> {
    await this.srvAlert.tell(message);
    this.refuse(field);
  }
}
