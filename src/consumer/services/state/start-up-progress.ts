import { Injectable, inject } from '@angular/core';
import { SharedService } from './shared.service';

/** The runs of the start-up. The latest one counts, and the progress page is told how far it is. */
@Injectable({ providedIn: 'root' })
export class StartUpProgress {
  private readonly srvShared = inject(SharedService);
  private run = 0;

  /** Begins a new run: those before it end at the step they are at. */
  begin(): void {
    this.run++;
  }

  /** What a step of the run comes to. A run that was overtaken meanwhile is never told, and so does nothing more. */
  async step<T>(outcome: Promise<T>): Promise<T> {
    const { run } = this;
    await Promise.allSettled([outcome]);
    return run === this.run ? outcome : new Promise<never>(() => undefined);
  }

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
