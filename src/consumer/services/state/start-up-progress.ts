import { Injectable, inject } from '@angular/core';
import { SharedService } from './shared.service';

/** Tells the progress page how far the start-up is. */
@Injectable({ providedIn: 'root' })
export class StartUpProgress {
  private readonly srvShared = inject(SharedService);

  start(): void {
    this.srvShared.$PageActions.next({ action: 'INITIALIZATION_START', data: 'Init' });
  }

  stop(): void {
    this.srvShared.$PageActions.next({ action: 'INITIALIZATION_STOP', data: 'Stopped' });
  }

  progress(step: string): void {
    this.srvShared.$PageActions.next({ action: 'INITIALIZATION_PROGRESS', data: step });
  }

  tryAgain(): void {
    this.srvShared.$PageActions.next({ action: 'TRY_AGAIN_INITIALIZATION', data: 'Try Again' });
  }
}
