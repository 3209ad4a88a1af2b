/*
 * Checks three pipes that prepare text for display. The one that cuts text injects nothing and is
 * simply constructed; the other two need services and come from TestBed.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { SanitizerPipe } from './sanitizer.pipe';
import { StringManipulatePipe } from './string-manipulate.pipe';
import { SubStringPipe } from './sub-string.pipe';

describe('subString', () => {
  // One character over the limit of 180; without its first character it just fits and must come
  // back unchanged.
  const long = 'x'.repeat(181);

  // The emoji takes two UTF-16 units, at 179 and 180, so a plain cut would leave half of it. The
  // number 2027 is measured with an added space, five characters against a limit of 4, and is
  // therefore cut.
  it.each<[Parameters<SubStringPipe['transform']>, unknown]>([
    [[long, [180, 0]], `${'x'.repeat(180)}...`],
    [[long.slice(1), [180, 0]], long.slice(1)],
    [[`${'x'.repeat(179)}🍲 of the day`, [180, 0]], `${'x'.repeat(179)}...`],
    [[`  ${long}`, [180, 0]], `${'x'.repeat(180)}...`],
    [[2027, [2, 4, false]], '27'],
    [[null, [180]], null],
  ])('cuts %j', (values, text) => {
    expect(new SubStringPipe().transform(...values)).toBe(text);
  });
});

it('stringManipulate fills a translation and keeps what has no value', () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' }), StringManipulatePipe] });
  TestBed.inject(TranslateService).setTranslation('en', { GREETING: 'Hello {name}' });
  const pipe = TestBed.inject(StringManipulatePipe);

  expect(pipe.transform('GREETING', [{ name: 'Ana' }])).toBe('Hello Ana');
  expect(pipe.transform('GREETING', [{}])).toBe('Hello {name}');
  // A key without a translation comes back as itself, and its placeholders are filled all the
  // same.
  expect(pipe.transform('NO {name}', [{ name: 'key' }])).toBe('NO key');
});

it('sanitizer keeps formatting and drops what could run', () => {
  TestBed.configureTestingModule({ providers: [SanitizerPipe] });
  const markup = '<b onclick="x()">Hi</b><script>x()</script> <a href="javascript:x()">there</a>';
  expect(TestBed.inject(SanitizerPipe).transform(markup)).toBe(
    '<b>Hi</b> <a target="_blank" href="unsafe:javascript:x()">there</a>',
  );
});
