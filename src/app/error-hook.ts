import { type ErrorHandler, Injectable, inject } from '@angular/core';
import { ErrorReports } from '../platform/error-reports';
import { Profile } from '../platform/profile';

/** Takes every error that nothing else deals with. The app goes on. */
@Injectable()
export class ErrorHook implements ErrorHandler {
  private readonly reports = inject(ErrorReports);
  private readonly profile = inject(Profile);

  handleError(error: unknown): void {
    if (SANDBOX) rememberForTests(error);
    if (this.profile.isMobileWeb) return;
    if (typeof error === 'object' && error !== null && Object.isExtensible(error))
      Object.assign(error, { app: 'kitchnest' });
    void this.reports.capture(error);
  }
}

function rememberForTests(error: unknown): void {
  const errors = ((window as { appErrors?: string[] }).appErrors ??= []);
  errors.push(error instanceof Error ? (error.stack ?? error.message) : String(error));
}
