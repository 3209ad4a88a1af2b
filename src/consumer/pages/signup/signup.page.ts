import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { capitalize } from '../../../base/texts';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import { onBackKey } from '../../../navigation/on-back-key';
import { focusSteps } from '../../../navigation/page-focus';
import { Overlays } from '../../../navigation/overlays';
import type { PageAnswer } from '../../../navigation/pages';
import { ErrorReports } from '../../../platform/error-reports';
import { BusyDirective } from '../../components/busy/busy.directive';
import { PageHead } from '../../components/page-head/page-head.component';
import { PhotoDirective } from '../../components/photo/photo.directive';
import { refuseField } from '../../components/refuse-field';
import { SpinnerButtonComponent } from '../../components/spinner-button/spinner-button.component';
import { ShowPasswordComponent } from '../../components/text-field/show-password.component';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import { EPages } from '../../interfaces/enums';
import { Accounts } from '../../services/account/accounts';
import { isUsingFakeEmail } from '../../services/account/disposable-emails';
import { FacebookService, type IFacebookLogin } from '../../services/account/facebook.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { keyboardMode } from '../../services/device/keyboard-mode';
import { NotificationAccess } from '../../services/device/notification-access';
import { SoftKeyboard } from '../../services/device/soft-keyboard';
import { Tabs } from '../../services/state/tabs';
import { AccountEntry, type IPerson } from './account-entry';
import { type IFault, type ISignupForm, faultIn, isEmail } from './new-account-rules';

/** What was typed when a registration failed, without the password: the page goes on with it when it opens again. */
let unfinished: ISignupForm | undefined;

/** Where a guest becomes a customer, or logs in to an account. Hands back "OK" once the user's record is that of it. */
@Component({
  selector: 'page-signup',
  imports: [
    BusyDirective,
    IonContent,
    IonIcon,
    PageHead,
    PhotoDirective,
    ShowPasswordComponent,
    SpinnerButtonComponent,
    TextFieldComponent,
    TranslatePipe,
  ],
  providers: [AccountEntry],
  templateUrl: './signup.page.html',
  styleUrl: './signup.page.scss',
})
export class SignupPage implements OnInit {
  /** "Business" speaks to home cooks. */
  type?: string;
  goToLogin?: boolean;

  protected mode: 'SIGNUP' | 'LOGIN' = 'SIGNUP';
  /** After the choice between Facebook and e-mail. */
  protected isFormShown = false;
  protected form = unfinished ?? emptyForm();
  protected isPasswordShown = false;
  /** Who registers with Facebook and has no e-mail address there: the form asks for that alone. */
  protected fbPerson?: IPerson;
  /** The button whose request is under way: until it ends, nothing else can be done here. */
  protected busyButton?: 'facebook' | 'submit';
  private formTimer?: ReturnType<typeof setTimeout>;

  private readonly dismiss = closePage<PageAnswer<'SignupPage'>>();
  private readonly refuse = refuseField();
  private readonly entry = inject(AccountEntry);
  private readonly facebook = inject(FacebookService);
  private readonly accounts = inject(Accounts);
  private readonly notifications = inject(NotificationAccess);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly tabs = inject(Tabs);
  private readonly modals = inject(Modals);
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly errorReports = inject(ErrorReports);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('none');
    onBackKey(() => {
      if (!this.busyButton && !this.isFormShown) return false;
      this.goBack();
      return true;
    });
    focusSteps(() => this.isFormShown && this.mode);
  }

  ngOnInit(): void {
    if (this.goToLogin) this.moveToLogin();
  }

  ionViewDidEnter(): void {
    this.ga.trackView(EPages.SIGN_UP);
  }

  ionViewWillLeave(): void {
    setTimeout(() => this.tabs.showTabs(), 500);
  }

  protected close(): void {
    if (!this.busyButton) void this.dismiss('ERROR');
  }

  protected goBack(): void {
    if (this.busyButton) return;
    clearTimeout(this.formTimer);
    this.mode = 'SIGNUP';
    this.isFormShown = false;
    this.startOver();
    void this.keyboard.closeKeyboard();
  }

  protected showForm(): void {
    if (!this.busyButton) this.isFormShown = true;
  }

  protected moveToLogin(): void {
    if (this.busyButton) return;
    this.mode = 'LOGIN';
    this.startOver();
    if (!this.isFormShown) this.formTimer = setTimeout(() => (this.isFormShown = true), 400);
  }

  protected moveToSignup(): void {
    if (this.busyButton) return;
    this.mode = 'SIGNUP';
    this.startOver();
    this.isFormShown = true;
  }

  protected async forgotPassword(): Promise<void> {
    if (this.busyButton) return;
    const answer = await this.modals.open('ForgotPasswordPage');
    // The former password may still stand there.
    if (answer?.status === 'OK') Object.assign(this.form, { email: answer.email, password: '' });
  }

  protected async signupWithFb(): Promise<void> {
    if (this.busyButton) return;
    this.busyButton = 'facebook';
    try {
      await this.continueWithFb(await this.facebook.login());
    } catch (error) {
      this.busyButton = undefined;
      this.errorReports.sentryLog('SignUp FB Error', error);
    }
  }

  protected async submit(): Promise<void> {
    if (this.busyButton) return;
    this.busyButton = 'submit';
    const fault = await this.findFault();
    if (fault) {
      this.busyButton = undefined;
      return this.complain(fault);
    }
    const email = this.form.email.trim();
    if (this.fbPerson) return this.register({ ...this.fbPerson, email });
    const nameIn = (text: string) => capitalize(text).trim();
    const { firstName, lastName, password } = this.form;
    const person = { email, password, firstName: nameIn(firstName), lastName: nameIn(lastName) };
    return this.mode === 'LOGIN' ? this.logIn(person) : this.register(person);
  }

  private async continueWithFb(login: IFacebookLogin): Promise<void> {
    if (login.code === 'fb_cancel') {
      this.busyButton = undefined;
      return;
    }
    const { id, email = '', first_name: firstName, last_name: lastName, picture } = login.user;
    const person = { email, firstName, lastName, password: id, socialId: id, picture: picture?.data.url };
    if (email) return this.register(person);
    this.busyButton = undefined;
    this.moveToSignup();
    this.fbPerson = person;
  }

  private async findFault(): Promise<IFault | undefined> {
    const { email } = this.form;
    if (this.fbPerson) return isEmail(email) ? undefined : { field: 'email' };
    if (this.mode === 'LOGIN') return isEmail(email) ? undefined : { field: 'email', message: 'ENTER_VALID_EMAIL' };
    const fault = faultIn(this.form);
    if (fault) return fault;
    const isFake = await isUsingFakeEmail(email.trim()).catch(() => false);
    if (!isFake && this.accounts.ValidateEmail(email.trim())) return undefined;
    return { field: 'email', message: 'FAKE_EMAIL_REGISTRATION_ERROR' };
  }

  private async register(person: IPerson): Promise<void> {
    const result = await this.entry.register(person);
    if (result.status === 'OK') return this.finish();
    const isTaken = result.status === 'EMAIL_EXISTS';
    if (isTaken && person.socialId) return this.logIn(person);
    // A registration whose end nobody heard of may have made the account, with this password.
    if (isTaken && unfinished && (await this.entry.logIn(person)).status === 'OK') return this.finish();
    this.busyButton = undefined;
    if (isTaken) {
      this.moveToLogin();
      this.tell('ACCOUNT_ALREADY_REGISTERED', true);
      return;
    }
    unfinished = { ...this.form, password: '' };
    await this.dismiss('ERROR');
    this.tell(result.reason);
  }

  private async logIn(person: IPerson): Promise<void> {
    const result = await this.entry.logIn(person);
    if (result.status === 'OK') return this.finish();
    this.busyButton = undefined;
    if (this.fbPerson) {
      // The address belongs to an account with a password.
      this.fbPerson = undefined;
      this.mode = 'LOGIN';
    }
    this.tell(result.reason);
  }

  private async finish(): Promise<void> {
    unfinished = undefined;
    await this.dismiss('OK');
    void this.notifications.openNotificationSetting();
  }

  private startOver(): void {
    this.form = emptyForm();
    this.isPasswordShown = false;
    this.fbPerson = undefined;
    this.overlays.closeToasts();
  }

  private complain({ field, message, stays }: IFault): void {
    this.refuse(field);
    if (message) this.tell(message, stays);
  }

  /** The server's own words are no key and stay as they are. */
  private tell(message: string, stays = false): void {
    const toast = {
      message: this.translate.instant(message),
      duration: stays ? undefined : 4000,
      buttons: [{ text: this.translate.instant('CLOSE'), role: 'cancel' }],
    };
    void this.overlays.toast(toast, { closesWithPage: true });
  }
}

function emptyForm(): ISignupForm {
  return { firstName: '', lastName: '', email: '', password: '' };
}
