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
export const LANGUAGES = [
  {
    code: 'en',
    name: 'English',
    direction: 'ltr',
    texts: () => import('../assets/i18n/en.json', { with: { type: 'json' } }),
  },
  {
    code: 'es',
    name: 'Spanish',
    direction: 'ltr',
    texts: () => import('../assets/i18n/es.json', { with: { type: 'json' } }),
  },
  {
    code: 'ar',
    name: 'Arabic',
    direction: 'rtl',
    texts: () => import('../assets/i18n/ar.json', { with: { type: 'json' } }),
  },
] as const;

export type LanguageCode = (typeof LANGUAGES)[number]['code'];

/** English, if the app does not speak the wanted one. */
export function languageFor(wanted: string | null) {
  return LANGUAGES.find(({ code }) => code === wanted) ?? LANGUAGES[0];
}

@Injectable()
export class LanguageLoader extends TranslateLoader {
  override getTranslation(code: LanguageCode): Observable<TranslationObject> {
    const { texts } = languageFor(code);
    return from(texts().then((file) => file.default));
  }
}

/** What the progress page says before the texts have arrived, and when none do. */
const FIRST_TEXTS: Record<string, string> = {
  LOADING: 'Loading',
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

  /** Before, all texts are English. */
  isChosen = false;

  /** The one that the app speaks. */
  get current(): LanguageCode {
    return this.root.lang as LanguageCode;
  }

  async use(code: LanguageCode): Promise<void> {
    await firstValueFrom(this.translate.use(code));
    this.root.lang = code;
    this.root.dir = languageFor(code).direction;
    this.isChosen = true;
  }
}
