import { Injectable } from '@angular/core';
import type { IToastOptions } from '../../consumer/interfaces/toast-options';

@Injectable({ providedIn: 'root' })
export class ToastService {
  /** The message is a key unless `isTranslated` is set. */
  show!: (options: IToastOptions, isTranslated?: boolean) => Promise<unknown>;
}
