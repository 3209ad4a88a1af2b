import type { ToastOptions } from '@ionic/core/components';

export interface IToastOptions extends Omit<ToastOptions, 'message' | 'duration'> {
  message?: string;
  /** Milliseconds. */
  duration?: number | '';
  showCloseButton?: boolean;
  /** What showCloseButton is to the host's toasts. */
  isCloseBtn?: boolean;
  closeButtonText?: string;
}
