import { HttpErrorResponse } from '@angular/common/http';
import { type ErrorHandler, Injectable, Injector, inject } from '@angular/core';
import { ToastService } from '../consumer/services/dialogs/toast.service';
import { MissingPage } from '../navigation/pages';
import { ErrorReports } from '../platform/error-reports';
import { Profile } from '../platform/profile';

/** Takes every error that nothing else deals with. The app goes on. */
@Injectable()
export class ErrorHook implements ErrorHandler {
  private readonly injector = inject(Injector);
  private readonly reports = inject(ErrorReports);
  private readonly profile = inject(Profile);

  handleError(error: unknown): void {
    if (SANDBOX) rememberForTests(error);
    // After a bad moment of the network or a new version on the server: the next tap fetches it.
    if (error instanceof MissingPage) this.injector.get(ToastService).say('GENERAL_ERROR');
    if (this.profile.isMobileWeb) return;
    const report = error instanceof HttpErrorResponse ? withoutAddress(error) : error;
    if (typeof report === 'object' && report !== null && Object.isExtensible(report))
      Object.assign(report, { app: 'kitchnest' });
    void this.reports.capture(report);
  }
}

/** Addresses hold the user's position and the keys of accounts, and the body says even more. */
function withoutAddress({ name, status }: HttpErrorResponse): Error {
  return new Error(`${name}: ${status}`);
}

function rememberForTests(error: unknown): void {
  const errors = ((window as { appErrors?: string[] }).appErrors ??= []);
  errors.push(error instanceof Error ? (error.stack ?? error.message) : String(error));
}
