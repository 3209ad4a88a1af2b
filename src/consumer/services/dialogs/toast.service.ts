import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { Overlays } from '../../../navigation/overlays';
import type { IToastOptions } from '../../interfaces/toast-options';

/** Short notices on the customer's side. HostToastService has other rules. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);

  /** Tells a sentence of the dictionary, with the values for its placeholders. */
  say(key: string, values?: object): void {
    this.show({ message: supplant(this.translate.instant(key), values) });
  }

  /**
   * For toasts with a duration or a button of their own. The message is a key if `translate` is set. The text and the
   * duration are written into the options.
   */
  show(options: IToastOptions, translate = false): void {
    if (translate && options.message) options.message = this.translate.instant(options.message);
    options.duration ||= 3000;
    const { showCloseButton, closeButtonText, ...toast } = options;
    const close = { text: closeButtonText || this.translate.instant('CLOSE'), role: 'cancel' };
    void this.overlays.toast({ ...toast, duration: options.duration, ...(showCloseButton && { buttons: [close] }) });
  }

  /** Uncalled: */
  businessSubscribed(): void {
    this.showAtLeisure('BUSINESS_SUBSCRIBED_SUCCESSFULLY');
  }

  /** Uncalled: */
  businessUnsubscribed(): void {
    this.showAtLeisure('BUSINESS_UNSUBSCRIBED_SUCCESSFULLY');
  }

  /** Uncalled: */
  businessSubscriptionError(error?: string): void {
    this.showAtLeisure(error?.toUpperCase() || 'ERROR_WHILE_CHANGING_SUBSCRIPTION');
  }

  private showAtLeisure(message: string): void {
    this.show({ message, duration: 10000, showCloseButton: true }, true);
  }
}
