import { Injectable, inject } from '@angular/core';
import { Emitters } from './emitters';

/** Tells the progress page how far the start-up is. */
@Injectable({ providedIn: 'root' })
export class StartUpProgress {
  private readonly emitters = inject(Emitters);

  start(): void {
    this.emitters.$PageActions.next({ action: 'INITIALIZATION_START', data: 'Init' });
  }

  stop(): void {
    this.emitters.$PageActions.next({ action: 'INITIALIZATION_STOP', data: 'Stopped' });
  }

  progress(step: string): void {
    this.emitters.$PageActions.next({ action: 'INITIALIZATION_PROGRESS', data: step });
  }

  tryAgain(): void {
    this.emitters.$PageActions.next({ action: 'TRY_AGAIN_INITIALIZATION', data: 'Try Again' });
  }
}
