import { Injectable } from '@angular/core';
import { settings } from '../settings/settings';
import { sendToSandbox } from './telemetry';

/** The service that collects the errors of all devices. It is fetched when there is something to report. */
@Injectable({ providedIn: 'root' })
export class ErrorReports {
  private client?: Promise<{ captureException: (error: unknown) => unknown }>;

  /** Never fails: an error about an error helps nobody. */
  async capture(error: unknown): Promise<void> {
    if (SANDBOX) {
      await sendToSandbox('error', error instanceof Error ? error.message : String(error));
      return;
    }
    try {
      this.client ??= this.start();
      (await this.client).captureException(error);
    } catch {
      this.client = undefined;
    }
  }

  /** Reports a fixed label; what went wrong stays on this device's console. */
  sentryLog(label: string, error: unknown): void {
    console.log(label, error);
    void this.capture(label);
  }

  private async start() {
    const { startReporter } = await import('./error-reporter');
    return startReporter(settings.errorReportsDsn);
  }
}
