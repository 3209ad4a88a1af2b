import { NgTemplateOutlet } from '@angular/common';
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { PortraitComponent } from '../../consumer/components/photo/portrait.component';
import { TypedDirective } from '../../consumer/components/text-field/typed.directive';
import type { IUser } from '../../consumer/interfaces/user';
import { LogInChanges } from '../../consumer/services/account/log-in-changes';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { keyboardMode } from '../../consumer/services/device/keyboard-mode';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { AWSService } from '../../consumer/services/photos/aws.service';
import { PhotoService } from '../../consumer/services/photos/photo.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';

const CARD = '<img class="quarter" src="assets/pictures/payment-card.svg" alt="">';

/** The user's profile, and what of it is verified. */
@Component({
  selector: 'page-modify-customer',
  imports: [BusyDirective, IonContent, IonIcon, NgTemplateOutlet, PortraitComponent, TranslatePipe, TypedDirective],
  templateUrl: './modify-customer.page.html',
  styleUrl: './modify-customer.page.scss',
})
export class ModifyCustomerPage implements OnInit {
  protected isEditable = false;
  /** Profile or e-mail address are being saved. */
  protected isReq = false;
  /** Of a new photo, while it lasts. Tells whether it has arrived. */
  protected upload?: Promise<boolean>;

  protected readonly close = closePage();
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly logInChanges = inject(LogInChanges);
  private readonly srvPhoto = inject(PhotoService);
  private readonly srvAWS = inject(AWSService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly ga = inject(GoogleAnalyticsService);

  protected newEmail = this.cust.email ?? '';

  protected get cust() {
    return this.srvUser.get();
  }

  protected get hasCard(): boolean {
    const { bizCards, cards } = this.cust.paymentCards;
    return (this.cust.isHostModeOn ? bizCards : cards).length > 0;
  }

  constructor() {
    keyboardMode('body', { bar: false });
  }

  ngOnInit(): void {
    this.ga.trackView('ModifyCustomerPage');
  }

  protected openImage(): void {
    const { thumbUrl } = this.cust;
    if (thumbUrl) void this.modals.open('GalleryViewPage', { photos: [{ mediaUrl: thumbUrl }] });
  }

  /** Others see the new photo once it is saved. */
  protected async changePhoto(): Promise<void> {
    if (this.upload) return;
    const photo = await this.srvPhoto.openPhotActionSheet();
    if (!photo) return;
    this.upload = this.uploadPhoto(photo.nativeUrl);
    await this.upload;
    this.upload = undefined;
  }

  protected editMail(field: HTMLInputElement): void {
    this.isEditable = true;
    field.readOnly = false; // phones show the keyboard only for what can be typed in at the tap
    field.focus();
  }

  protected async update(): Promise<void> {
    if (this.isReq) return;
    if (!this.cust.firstName?.trim()) return this.srvToast.say('NAME_EMPTY_ERROR');
    this.isReq = true;
    const user = this.cust;
    if ((await this.upload) !== false && this.isCurrent(user)) await this.save();
    this.isReq = false;
  }

  protected phoneAuthentication(): void {
    void this.modals.open('PhoneAuthenticationPage', { isEditing: Boolean(this.cust.isPhoneVerified) });
  }

  protected addPayment(): void {
    void this.stack.push('CreditCardsPage');
  }

  protected whyNeedCard(): void {
    const message = this.translate.instant('TO_MAINTINA_SYSTEM_CREDIBILITY_TEXT');
    this.srvAlert.kitchenCreatePopup(message, {}, 'WHY_WE_NEED_CARD', CARD).catch(() => undefined);
  }

  protected changePassword(): void {
    void this.modals.open('ChangeCustomerPasswordPage');
  }

  private async uploadPhoto(photo: string): Promise<boolean> {
    const user = this.cust;
    const [thumbUrl] = await this.srvAWS.uploadMultipleImageFiles([photo]);
    if (thumbUrl) user.thumbUrl = thumbUrl;
    return Boolean(thumbUrl);
  }

  private async save(): Promise<void> {
    const user = this.cust;
    const { id, firstName, thumbUrl, sentProfile } = user;
    // Another phone may have replaced the photo that is still shown here.
    const newPhoto = thumbUrl !== sentProfile?.thumbUrl && { thumbUrl };
    const reply = await answerTo(this.srvGW.updateUser(id!, { firstName, ...newPhoto }));
    if (reply?.status !== 'ok') return this.srvToast.say('ERROR_TRY_AGAIN_LATER');
    await this.srvUser.save();
    if (this.isCurrent(user)) await this.updateEmail();
  }

  /** After a log-out meanwhile, the next guest would get the address. */
  private isCurrent(user: IUser): boolean {
    return user === this.cust;
  }

  private async updateEmail(): Promise<void> {
    const email = this.newEmail.trim();
    const isNew = email !== this.cust.email;
    if (isNew) {
      const result = await this.logInChanges.changeEmail(email);
      if (result.status === 'REFUSED') return this.refuseEmail(result.code);
      if (result.status === 'UNANSWERED') return this.srvToast.say('GENERAL_ERROR');
    }
    await this.close(); // a toast finds its place above what stands below this page
    if (isNew) this.srvAlert.tell('EMAIL_CHANGED_SUCCESSFULLY');
    else this.srvToast.say('UPDATED_SUCCESSFULLY');
  }

  private refuseEmail(code: string): void {
    this.newEmail = this.cust.email ?? '';
    if (code === 'email_exists') this.srvAlert.tell('EMAIL_ALREADY_IN_USE');
    else this.srvToast.say(code === 'invalid_email' ? 'ENTER_VALID_EMAIL' : 'GENERAL_ERROR');
  }
}
