/*
 * Lists the providers the app starts with: error handling, change detection, HTTP, Ionic and
 * translation. Errors from the browser's global events reach the same ErrorHook as those that
 * Angular catches. Requests made through HttpClient pass endUnanswered. Texts come from
 * LanguageLoader, with English to fall back on and MissingTexts asked when a key has no text.
 */
import {
  type ApplicationConfig,
  ErrorHandler,
  provideBrowserGlobalErrorListeners,
  provideZoneChangeDetection,
} from '@angular/core';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideMissingTranslationHandler, provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { LanguageLoader, MissingTexts } from '../languages/languages';
import { endUnanswered } from '../platform/longest-wait';
import { ErrorHook } from './error-hook';
import { provideIonic } from './provide-ionic';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: ErrorHook },
    // Pages share records and change them in place; the zone is what notices.
    provideZoneChangeDetection(),
    provideHttpClient(withInterceptors([endUnanswered])),
    provideIonic({ mode: 'ios', hardwareBackButton: true, swipeBackEnabled: false }),
    provideTranslateService({
      loader: provideTranslateLoader(LanguageLoader),
      missingTranslationHandler: provideMissingTranslationHandler(MissingTexts),
      fallbackLang: 'en',
    }),
  ],
};
