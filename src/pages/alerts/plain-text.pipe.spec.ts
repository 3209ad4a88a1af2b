/*
 * Checks with one sample that entities are decoded, line ends become single blanks, a lone "<"
 * survives and a script's words vanish.
 */
import { TestBed } from '@angular/core/testing';
import { PlainTextPipe } from './plain-text.pipe';

it('leaves the words of a text, apart where its lines were', () => {
  TestBed.configureTestingModule({ providers: [PlainTextPipe] });
  const markup = '<p>Fish &amp; <b>Chips</b></p><ul><li>today</li><li>6 < 7 PM<br>only</li></ul><script>run()</script>';
  expect(TestBed.inject(PlainTextPipe).transform(markup)).toBe('Fish & Chips today 6 < 7 PM only');
});
