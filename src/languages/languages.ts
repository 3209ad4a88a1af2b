import { DOCUMENT, Injectable, inject } from '@angular/core';
import {
  MissingTranslationHandler,
  type MissingTranslationHandlerParams,
  TranslateLoader,
  TranslateService,
  type TranslationObject,
} from '@ngx-translate/core';
import { type Observable, firstValueFrom, from } from 'rxjs';

/** The texts of each language are a chunk of their own, fetched when the language is first used. */
const LANGUAGES = {
  en: { direction: 'ltr', texts: () => import('../assets/i18n/en.json', { with: { type: 'json' } }) },
  es: { direction: 'ltr', texts: () => import('../assets/i18n/es.json', { with: { type: 'json' } }) },
  ar: { direction: 'rtl', texts: () => import('../assets/i18n/ar.json', { with: { type: 'json' } }) },
};

export type LanguageCode = keyof typeof LANGUAGES;

@Injectable()
export class LanguageLoader extends TranslateLoader {
  override getTranslation(code: LanguageCode): Observable<TranslationObject> {
    return from(LANGUAGES[code].texts().then((file) => file.default));
  }
}

/** What the progress page says before the texts have arrived, and when none do. */
const FIRST_TEXTS: Record<string, string> = {
  LOADING: 'Loading',
  TRULY_EXP_TASTE_OF_CULTURE: '',
  TRY_AGAIN: 'Try Again',
};

@Injectable()
export class MissingTexts extends MissingTranslationHandler {
  override handle({ key }: MissingTranslationHandlerParams): string {
    return FIRST_TEXTS[key] ?? key;
  }
}

@Injectable({ providedIn: 'root' })
export class Languages {
  private readonly translate = inject(TranslateService);
  private readonly root = inject(DOCUMENT).documentElement;

  /** The one that the app speaks. */
  get current(): LanguageCode {
    return this.root.lang as LanguageCode;
  }

  async use(code: LanguageCode): Promise<void> {
    await firstValueFrom(this.translate.use(code));
    this.root.lang = code;
    this.root.dir = LANGUAGES[code].direction;
  }
}
