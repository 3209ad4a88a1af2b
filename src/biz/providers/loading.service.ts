import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class LoadingService {
  showLoading!: (message?: string, shouldAutoHide?: boolean, autoHideTimer?: number) => void;
  /** Closes every loader that is shown. */
  hideLoading!: () => void;
}
