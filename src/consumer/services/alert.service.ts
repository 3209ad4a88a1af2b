import { Injectable, inject } from '@angular/core';
import { Dialogs } from '../../platform/dialogs';
import type { IAlertOptions } from '../interfaces/alert-options';

/** Every dialog of the app. A promise resolves for the affirmative button and rejects for the negative one. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  readonly plgDialogs = inject(Dialogs);

  show!: (message: string, isTranslated?: boolean, options?: IAlertOptions) => Promise<void>;
  confirmAlert!: (message: string, isTranslated?: boolean, options?: IAlertOptions) => Promise<unknown>;
  notificationAlert!: (message: string, isTranslated?: boolean, options?: IAlertOptions) => Promise<unknown>;
  kitchenCreatePopup!: (
    message?: string,
    options?: IAlertOptions,
    subTitle?: string,
    head?: string,
  ) => Promise<unknown>;
  customePopup!: (
    message?: string,
    isTranslated?: boolean,
    options?: IAlertOptions,
    subTitle?: string,
  ) => Promise<unknown>;
  orderCompletePopup!: (message?: string) => Promise<unknown>;
  instructionReply!: () => Promise<{ reply: string }>;
}
