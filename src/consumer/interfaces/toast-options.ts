import type { ToastOptions } from '@ionic/core/components';

export interface IToastOptions extends Omit<ToastOptions, 'message' | 'duration'> {
  message?: string;
  /** Milliseconds. Nothing or 0 is 3000 for the customer; for the host nothing is 4000 and 0 without end. */
  duration?: number | '';
  /** For the customer's toasts. */
  showCloseButton?: boolean;
  /** For the host's toasts. */
  isCloseBtn?: boolean;
  closeButtonText?: string;
}
