/*
 * Runs one test against both components that show a `message` as HTML. The message mixes harmless
 * bold text with an event handler, a script link and a script element; the bold text must survive
 * and the others must not.
 */
import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loader } from '../../../navigation/loader.component';
import { IllustratedPopup } from './illustrated-popup.component';

const HARMFUL = '<b>Hello</b><img src="x" onerror="harm()"><a href="javascript:harm()">x</a><script>harm()</script>';

describe.each<[string, Type<{ message: string }>]>([
  ['IllustratedPopup', IllustratedPopup],
  ['Loader', Loader],
])('%s', (_name, component) => {
  it('keeps the markup of its message and drops what could run', () => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined); // Angular tells what it dropped
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(component);
    // Set before the first change detection, so the first drawing already contains it.
    fixture.componentInstance.message = HARMFUL;
    fixture.detectChanges();

    const shown = fixture.nativeElement as HTMLElement;
    expect(shown.querySelector('b')?.textContent).toBe('Hello');
    // Angular puts "unsafe:" before such a link, so the link may remain but no longer starts with
    // "javascript".
    expect(shown.querySelector('[onerror], [href^="javascript"], script')).toBeNull();
  });
});
