import { DOCUMENT, Injectable, inject } from '@angular/core';
import { TranslateLoader, TranslateService, type TranslationObject } from '@ngx-translate/core';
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
