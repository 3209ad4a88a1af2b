import { Injectable } from '@angular/core';

/** What pages may hint at. */
@Injectable({ providedIn: 'root' })
export class Hints {
  showLocationOffToast = true;
  showNotificationOffToast = false;
}
