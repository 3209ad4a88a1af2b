import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../base/texts';
import type { IToastOptions } from '../../consumer/interfaces/toast-options';
import { Overlays } from '../../navigation/overlays';

/** Short notices on the host's side. ToastService, the customer's, has other rules. */
@Injectable({ providedIn: 'root' })
export class HostToastService {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);

  /** Tells a sentence of the dictionary, with the values for its placeholders. */
  say(key: string, values?: object): void {
    this.show({ message: supplant(this.translate.instant(key), values) }, true).catch(() => undefined);
  }

  /**
   * For toasts with a duration or a button of their own. The message is a key unless `isTranslated` is set. Rejects when
   * the toast goes, unless its message was tapped.
   */
  async show(options: IToastOptions, isTranslated = false): Promise<unknown> {
    const { message, duration = 4000, position = 'bottom', isCloseBtn, closeButtonText = '', cssClass = '' } = options;
    if (!message) return new Promise(() => undefined);

    const { role, data } = await this.overlays.toast(
      {
        message: isTranslated ? message : this.translate.instant(message),
        duration: duration || 0,
        position,
        cssClass,
        buttons: isCloseBtn ? [{ text: closeButtonText, role: 'cancel' }] : [],
      },
      { closesWithPage: true },
    );
    return role === 'messageClick' ? data : Promise.reject();
  }
}
