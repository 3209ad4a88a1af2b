/*
 * Checks the wording of durations against the app's real English texts, including the blanks that
 * missing parts leave behind.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import en from '../../../assets/i18n/en.json';
import { Texts } from './texts';

// With 61 the missing days leave the blank in front, and 20_000 is past a week, so its hours are
// dropped.
it.each([
  [undefined, '  '],
  [1, '1 Minute'],
  [59.5, '59 Minutes'],
  [61, ' 1 Hour And 1 Minute'],
  [120, ' 2 Hours '],
  [1441, '1 Day  And 1 Minute'],
  [10_079, '6 Days, 23 Hours And 59 Minutes'],
  [20_000, '13 Days'],
])('says %s minutes as "%s"', (minutes, text) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
  TestBed.inject(TranslateService).setTranslation('en', en);
  expect(TestBed.inject(Texts).convertMinutesToTime(minutes)).toBe(text);
});
