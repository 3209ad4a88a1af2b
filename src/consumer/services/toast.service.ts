import { Injectable } from '@angular/core';
import type { IToastOptions } from '../interfaces/toast-options';

@Injectable({ providedIn: 'root' })
export class ToastService {
  /** The message is a key if `translate` is set, else it is shown as it is. */
  show!: (options: IToastOptions, translate?: boolean) => void;
}
