/*
 * Puts lengths of time into words of the current language and copies translated unit words into
 * the shared `Constants.translations`. A duration is split into days, hours and minutes, and each
 * part goes through `count`, which picks the singular or plural word. The copied words are a
 * snapshot, so they have to be copied again after the language changes.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from '../backend/constants';

const MINUTES_OF_DAY = 24 * 60;

@Injectable({ providedIn: 'root' })
export class Texts {
  private readonly translate = inject(TranslateService);

  /** Puts the unit words of the current language where code without translations finds them. */
  translatedConstants(): void {
    const text = (key: string): string => this.translate.instant(key);
    // Fills the existing object instead of replacing it, so code that already holds a reference
    // sees the new words.
    Object.assign(Constants.translations, {
      TEXT_MILES: text('MILES'),
      TEXT_MILE: text('MILE'),
      TEXT_KM: text('KM'),
      TEXT_ABOUT: text('ABOUT_DISTANCE'),
      TEXT_FT: text('FEET'),
      TEXT_METERS: text('METERS'),
      TEXT_MINUTES: text('MINUTES'),
      TEXT_MINUTE: text('MINUTE'),
      TEXT_HOURS: text('HOURS'),
      TEXT_HOUR: text('HOUR'),
      TEXT_DAYS: text('DAYS'),
      TEXT_DAY: text('DAY'),
      TEXT_LEFT: text('LEFT'),
      TEXT_min: text('min'),
      TEXT_mins: text('mins'),
      TEXT_hr: text('hr'),
      TEXT_hrs: text('hrs'),
    } satisfies typeof Constants.translations);
  }

  /** Uncalled: minutes in words; from a week on only the days. */
  convertMinutesToTime(minutes = 0): string {
    // Less than an hour skips the joined form and so has no stray blanks. Zero does not pass here:
    // its three empty parts are joined to two blanks.
    if (minutes > 0 && minutes < 60) return this.count(minutes, 'MINUTE', 'MINUTES');
    const days = Math.floor(minutes / MINUTES_OF_DAY);
    // 10_079 minutes are still 6 days and are spelled out; from 10_080 on only the days are named.
    return days < 7 ? this.daysHoursAndMinutes(minutes) : this.count(days, 'DAY', 'DAYS');
  }

  /** "2 Days, 3 Hours And 20 Minutes". A part that is missing leaves the blanks around it. */
  daysHoursAndMinutes(minutes: number): string {
    const days = Math.floor(minutes / MINUTES_OF_DAY);
    const hours = Math.floor((minutes % MINUTES_OF_DAY) / 60);
    // May keep a fraction. Less than one whole minute is left out below, and `count` rounds the
    // others down.
    const rest = minutes % 60;
    return [
      days ? this.count(days, 'DAY', 'DAYS') + (hours ? ',' : '') : '',
      hours ? this.count(hours, 'HOUR', 'HOURS') : '',
      rest >= 1 ? `${this.translate.instant('AND')} ${this.count(rest, 'MINUTE', 'MINUTES')}` : '',
    ].join(' ');
  }

  count(number: number, one: string, many: string): string {
    return `${Math.floor(number)} ${this.translate.instant(number > 1 ? many : one)}`;
  }
}
