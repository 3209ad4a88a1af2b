import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../../navigation/overlays';
import { Dialogs } from '../../../platform/dialogs';
import { Profile } from '../../../platform/profile';
import type { IAlertOptions } from '../../interfaces/alert-options';

const CLOCK = '<img src="assets/pictures/illustration-request-pending.svg" alt="">';
const PLATE = '<img src="assets/pictures/illustration-checked-in.svg" alt="">';

interface Popup {
  cssClass: string;
  /** HTML. */
  head: string;
  subTitle?: string;
  /** HTML; says that the kitchen waits for approval if there is none. */
  message?: string;
  refuse: string;
  refuseInCorner?: boolean;
  accept: string;
  backdropDismiss?: boolean;
}

/** Every dialog of the app. A promise resolves for the affirmative button and rejects for the negative one. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  readonly plgDialogs = inject(Dialogs);

  private readonly overlays = inject(Overlays);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;
  private readonly translate = inject(TranslateService);

  /** The message and the title are keys unless `isTranslated` is set. */
  async show(message: string, isTranslated = false, options: IAlertOptions = {}): Promise<void> {
    const { header, text } = this.texts(message, isTranslated, options);
    const button = this.lookUp(options.ContinueText || 'OK');
    if (!this.isMobileWeb) return this.plgDialogs.alert(text, header, button);
    await this.overlays.alert({ header, message: text, buttons: [button] });
  }

  /** `show` for what the user is only told: whatever comes of the dialog, the step goes on. */
  async tell(message: string, isTranslated = false): Promise<void> {
    await this.show(message, isTranslated).catch(() => undefined);
  }

  async confirmAlert(message: string, isTranslated = false, options: IAlertOptions = {}): Promise<unknown> {
    const { header, text } = this.texts(message, isTranslated, options);
    const refuse = this.lookUp(options.CancelText || 'CANCEL_BUTTON');
    const accept = this.lookUp(options.ContinueText || 'CONTINUE');
    if (!this.isMobileWeb) return answer(await this.plgDialogs.confirm(text, header, [refuse, accept]));
    const accepted = await this.overlays.confirm({ header, message: text }, refuse, accept);
    return answer(accepted, 'okay clicked', 'alert box cancel clicked');
  }

  /** Always drawn by the app, for the pages that prepare the system's own question. */
  async notificationAlert(message: string, isTranslated = false, options: IAlertOptions = {}): Promise<unknown> {
    const { header, text } = this.texts(message, isTranslated, options);
    const { role } = await this.overlays.alert({
      header,
      message: text,
      cssClass: 'wrp-notification-permisions-alert',
      buttons: [
        { text: this.lookUp(options.ContinueText || 'CONTINUE'), role: 'accept' },
        { text: this.lookUp(options.CancelText || 'CANCEL_BUTTON'), role: 'cancel' },
      ],
    });
    return answer(role === 'accept', 'okay clicked', 'alert box cancel clicked');
  }

  /** The message and the head are HTML. */
  async kitchenCreatePopup(
    message?: string,
    options: IAlertOptions = {},
    subTitle = 'HEY_THERE',
    head?: string,
  ): Promise<unknown> {
    const accepted = await this.popup({
      cssClass: 'custom-kitchen-popup',
      head: head || CLOCK,
      subTitle,
      message,
      refuse: 'CLOSE',
      refuseInCorner: true,
      accept: options.ContinueText || 'CONTINUE',
    });
    return answer(accepted, 'okay clicked', 'okay clicked');
  }

  /** The message and `options.title` are HTML, whether the message is translated or not. */
  async customePopup(
    message?: string,
    _isTranslated?: boolean,
    options: IAlertOptions = {},
    subTitle = 'HEY_THERE',
  ): Promise<unknown> {
    const accepted = await this.popup({
      cssClass: 'custom-business-popup',
      head: options.title || CLOCK,
      subTitle,
      message,
      refuse: options.CancelText || 'CANCEL_BUTTON',
      accept: options.ContinueText || 'CONTINUE',
      backdropDismiss: false,
    });
    return answer(accepted, 'okay clicked', 'cancel clicked');
  }

  /** The answer goes to the server, so only its buttons close it. */
  async orderCompletePopup(message?: string): Promise<unknown> {
    const accepted = await this.popup({
      cssClass: 'custom-order-popup',
      head: PLATE,
      message,
      refuse: 'NO',
      accept: 'YES',
      backdropDismiss: false,
    });
    return answer(accepted, 'okay clicked', 'okay clicked');
  }

  /** `value` stands in the field already. */
  async instructionReply(value = ''): Promise<{ reply: string }> {
    const placeholder = this.lookUp('TYPE_HERE');
    const { role, data } = await this.overlays.alert({
      header: 'KITCHNEST',
      inputs: [{ name: 'reply', type: 'textarea', placeholder, value, attributes: { 'aria-label': placeholder } }],
      buttons: [
        { text: this.lookUp('CANCEL'), role: 'cancel' },
        { text: this.lookUp('SEND'), role: 'accept' },
      ],
    });
    return answer(role === 'accept', data?.values);
  }

  private async popup({ cssClass, backdropDismiss, message, ...texts }: Popup): Promise<boolean> {
    const { IllustratedPopup } = await import('../../components/illustrated-popup/illustrated-popup.component');
    const box = await this.overlays.box(IllustratedPopup, {
      cssClass,
      backdropDismiss,
      htmlAttributes: { 'aria-label': this.lookUp(texts.subTitle || 'KITCHNEST') },
      componentProps: { ...texts, message: message || this.waitingForApproval() },
    });
    return (await box.onDidDismiss<boolean>()).data ?? false;
  }

  private waitingForApproval(): string {
    return `<p>${this.lookUp('WAITING_FOR_APPROVAL')}</p><p>${this.lookUp('KITCHEN_CREATE_POPUP_TEXT')}</p>`;
  }

  private texts(message: string, isTranslated: boolean, { title }: IAlertOptions) {
    const text = (key: string) => (isTranslated ? key : this.lookUp(key));
    return { header: text(title || 'KITCHNEST'), text: text(message) };
  }

  private lookUp(key: string): string {
    return key && this.translate.instant(key);
  }
}

/** Whether the user chose the affirmative button of a question of the AlertService. */
export function isYes(answer: Promise<unknown>): Promise<boolean> {
  return answer.then(
    () => true,
    () => false,
  );
}

function answer<T>(accepted: boolean, yes?: T, no?: string): Promise<T> {
  return accepted ? Promise.resolve(yes as T) : Promise.reject(no);
}
