import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from '../constants';

@Injectable({ providedIn: 'root' })
export class Texts {
  private readonly translate = inject(TranslateService);

  /** Puts the unit words of the current language where code without translations finds them. */
  translatedConstants(): void {
    const text = (key: string): string => this.translate.instant(key);
    Object.assign(Constants.translations, {
      TEXT_MILES: text('MILES'),
      TEXT_MILE: text('MILE'),
      TEXT_KM: text('KM'),
      TEXT_ABOUT: text('ABOUT'),
      TEXT_FT: text('FEET'),
      TEXT_METERS: text('METERS'),
      TEXT_min: text('min'),
      TEXT_mins: text('mins'),
      TEXT_hr: text('hr'),
      TEXT_hrs: text('hrs'),
    } satisfies typeof Constants.translations);
  }
}
