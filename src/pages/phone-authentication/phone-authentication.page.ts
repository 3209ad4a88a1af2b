/*
 * Takes a phone number, has a code sent to it and checks the code that is typed in. Sending leads
 * from the number step to the code step, and a verified code leads to the one place that updates
 * the user's record, tells the server and closes the page. A number that turns out to be proven
 * already skips the code and goes there directly. A counter that rises with each number sent and
 * each one accepted lets a slow answer to a resend notice that it is out of date.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { map, retry, timer } from 'rxjs';
import { StringSupplant } from '../../biz/pipes/string-supplant.pipe';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { SpinnerButtonComponent } from '../../consumer/components/spinner-button/spinner-button.component';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import type { ICountry } from '../../consumer/interfaces/country';
import { CountriesService } from '../../consumer/services/backend/countries.service';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { keyboardMode } from '../../consumer/services/device/keyboard-mode';
import { countryForE164Number } from '../../consumer/services/device/phone-numbers';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { Modals } from '../../navigation/modals';
import { onBackKey } from '../../navigation/on-back-key';
import { focusSteps } from '../../navigation/page-focus';
import type { PageAnswer } from '../../navigation/pages';
import { Network } from '../../platform/network';
import { PROVEN, PhoneCodes } from '../../platform/phone-codes';
import { Profile } from '../../platform/profile';

const CODE_LENGTH = 6;
const PAUSE = 2000;

/** Proves with a code by SMS that the user holds a phone number. Hands back "OK" once the user's record says so. */
@Component({
  selector: 'page-phone-authentication',
  imports: [
    BusyDirective,
    IonContent,
    IonIcon,
    PageHead,
    SpinnerButtonComponent,
    StringSupplant,
    TextFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './phone-authentication.page.html',
})
export class PhoneAuthenticationPage implements OnInit {
  /** The user replaces a number that is verified already. */
  isEditing = false;
  isForBusiness = false;

  protected country?: ICountry;
  protected step: 'number' | 'code' = 'number';
  protected userNumber = '';
  protected userSMSCode = '';
  /** A number is sent, or a code tested. */
  protected isRequesting = false;
  protected isResendingCode = false;
  /** A code can be sent again once. */
  protected isResendCode = false;
  protected readonly boxes = Array.from({ length: CODE_LENGTH }, (_, index) => index);
  /**
   * Filled only from the user's record, to tell when an edit would send the same digits again.
   */
  private verifiedNumber = '';
  /**
   * Fixed when the number is sent. Code requests, the check and the record all use it, so later
   * typing in the field can't change which number is being proven.
   */
  private numberWithCode = '';
  private verficationId = '';
  /** Ends when another number is sent, and when one is verified: an answer from before says nothing any more. */
  private round = 0;

  private readonly dismiss = closePage<PageAnswer<'PhoneAuthenticationPage'>>();
  private readonly codes = inject(PhoneCodes);
  private readonly profile = inject(Profile);
  private readonly network = inject(Network);
  private readonly srvUser = inject(UserService);
  /** The next guest's is another record: whoever logs out before the answer leaves no number there. */
  private readonly user = this.srvUser.get();
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvCountries = inject(CountriesService);
  private readonly srvToast = inject(ToastService);
  private readonly modals = inject(Modals);
  private readonly ga = inject(GoogleAnalyticsService);

  /** Reads from the left in a sentence of any language. */
  protected get shownNumber(): string {
    // The two characters isolate the digits as left-to-right text, so a right-to-left sentence
    // around them doesn't reorder them.
    return `\u2066${this.userNumber}\u2069`;
  }

  constructor() {
    keyboardMode('body', { bar: false });
    // On the code step the key leads back to the number; on the number step nothing is done here,
    // which false tells the caller.
    onBackKey(() => {
      if (this.step === 'number') return false;
      this.goToPrev();
      return true;
    });
    focusSteps(() => this.step);
  }

  async ngOnInit(): Promise<void> {
    this.ga.trackView('PhoneAuthenticationPage');
    const { countryIsoCode, phone } = this.user;
    this.country = this.srvCountries.getByISOCode(countryIsoCode) ?? this.srvCountries.getByISOCode('us');
    if (this.isEditing && phone) await this.fillIn(phone);
  }

  protected close(): void {
    void this.dismiss('CANCEL');
  }

  protected goToPrev(): void {
    this.step = 'number';
  }

  protected async selectCountry(): Promise<void> {
    // Without a choice from the modal the current country stays.
    this.country = (await this.modals.open('CountryCodesModal')) ?? this.country;
  }

  protected async sendCode(): Promise<void> {
    if (this.isRequesting || !this.userNumber) return;
    if (this.isEditing && this.userNumber === this.verifiedNumber) return this.srvToast.say('ENTER_DIFF_NUMBER');
    this.numberWithCode = `+${this.country?.d}${this.userNumber}`;
    this.round++;
    // A resend that is still pending belongs to the round before and returns without resetting
    // this itself.
    this.isResendingCode = false;
    this.userSMSCode = '';
    // Here no code is requested before the code step is shown.
    if (this.profile.isMobileWeb) {
      this.step = 'code';
      return;
    }
    this.isRequesting = true;
    const id = await this.requestCode();
    this.isRequesting = false;
    if (!id) return this.srvToast.say('GENERAL_ERROR');
    if (id === PROVEN) return this.accept();
    this.verficationId = id;
    this.step = 'code';
  }

  protected async resendCode(): Promise<void> {
    if (this.isResendingCode || this.isResendCode || this.isRequesting) return;
    this.isResendingCode = true;
    // Kept from before the wait. If the number was accepted or another one sent meanwhile, the two
    // differ and the answer is dropped without a toast or a change of step.
    const { round } = this;
    const id = await this.requestCode();
    if (round !== this.round) return;
    this.isResendingCode = false;
    if (!id) return this.srvToast.say('CODE_SEND_ERROR');
    if (id === PROVEN) return this.accept();
    // From here on the check goes by the new id, so digits typed for the former code are cleared.
    this.verficationId = id;
    this.userSMSCode = '';
    this.isResendCode = true;
    this.srvToast.say('CODE_SEND_SUCCESSFULLY');
  }

  protected gettingCode(code: string): void {
    this.userSMSCode = code;
    // The sixth character starts the check without a tap; a check that is already running ignores
    // the call.
    if (this.userSMSCode.length === CODE_LENGTH) void this.verifyCode();
  }

  protected async verifyCode(): Promise<void> {
    if (this.isRequesting) return;
    this.isRequesting = true;
    try {
      await this.codes.verify(this.verficationId, this.userSMSCode, this.numberWithCode);
    } catch (error) {
      // The page stays on the code step for another try. The round goes on as well, so a resend
      // that is still pending keeps its effect.
      this.srvToast.say((error as Error).message || 'GENERAL_ERROR');
      return;
    } finally {
      this.isRequesting = false;
    }
    this.accept();
  }

  private accept(): void {
    // Comes first so that a resend still on its way can neither show a toast nor accept the number
    // again.
    this.round++;
    const verified = { isPhoneVerified: true, phone: this.numberWithCode } as const;
    // Changes the record in place, so the app knows the number before the server has answered.
    Object.assign(this.user, verified);
    this.srvUser.save();
    // The next start reads the server's flag: without it the user would have to prove the number again.
    const taken = this.srvGW.updateUser(this.user.id!, verified).pipe(
      map(({ status }) => {
        // An answer other than "ok" becomes an error, since only errors make the retry below run.
        if (status !== 'ok') throw new Error('The server did not take the number');
      }),
      retry({ count: 1, delay: () => (this.network.online ? timer(PAUSE) : this.network.changes) }),
    );
    // Not tied to the page, which closes without waiting: the update and its one retry go on
    // afterwards. The retry comes after two seconds when online, otherwise when the network
    // reports a change. A second failure is ignored.
    taken.subscribe({ error: () => undefined });
    void this.dismiss('OK');
  }

  private requestCode() {
    // A failed request becomes undefined, which both callers treat as no code sent.
    return this.codes.request(this.numberWithCode, this.profile.isAndroid ? 0 : 3000).catch(() => undefined);
  }

  /** The record holds dial code and number as one text. */
  private async fillIn(phone: string): Promise<void> {
    const country = this.srvCountries.getByISOCode(await countryForE164Number(phone).catch(() => undefined));
    // The lookup takes time, and a number that the user has typed meanwhile is not overwritten.
    if (!country || this.userNumber) return;
    this.country = country;
    // Cuts off the plus sign and the dial code: with dial code 1, "+15035550199" loses two
    // characters and leaves "5035550199".
    this.userNumber = this.verifiedNumber = phone.slice(`+${country.d}`.length);
  }
}
