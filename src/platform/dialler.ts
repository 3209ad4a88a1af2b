import { Injectable } from '@angular/core';

/** Uncalled: the app that makes phone calls. It waits for the user to start the call. */
@Injectable({ providedIn: 'root' })
export class Dialler {
  open(phoneNumber: string): void {
    window.open(`tel://${phoneNumber}`, '_self');
  }
}
