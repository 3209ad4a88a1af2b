/*
 * Checks that a dish photo and a portrait fall back alike when their picture fails or is missing,
 * and recover with the next address. A small host component feeds one address to both, and the
 * test changes its signals and reads the page after each step.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import '../../../theme/icons';
import { PhotoDirective } from './photo.directive';
import { PortraitComponent } from './portrait.component';

@Component({
  imports: [PhotoDirective, PortraitComponent],
  template: `<img alt="" [photo]="address()" /><app-portrait class="rose" [photo]="address()" [name]="name()" />`,
})
class Pictures {
  readonly address = signal<string | null | undefined>('a.jpg');
  /**
   * The leading blank proves that the name is trimmed before its first letter is taken.
   */
  readonly name = signal(' سارة');
}

describe('photos', () => {
  it('give way to the default picture and the first letter, until there is another photo', () => {
    const fixture = TestBed.createComponent(Pictures);
    const page: HTMLElement = fixture.nativeElement;
    const shown = () => {
      fixture.detectChanges();
      // Takes the image that is a direct child and whatever the portrait draws, an `img` or the
      // letter's `span`.
      const [dish, person] = page.querySelectorAll<HTMLElement>(':scope > img, app-portrait > *');
      // The `span` has no `src`, so its text is compared instead.
      return [dish.getAttribute('src'), person.getAttribute('src') ?? person.textContent!.trim()];
    };
    const { address, name } = fixture.componentInstance;
    const nothing = ['assets/pictures/logo-mark.svg', 'س'];

    expect(shown()).toEqual(['a.jpg', 'a.jpg']);
    // Sends the error by hand, so the result doesn't hang on a real download.
    page.querySelectorAll('img').forEach((image) => image.dispatchEvent(new Event('error')));
    expect(shown()).toEqual(nothing);
    // A new address clears the earlier failure in both components.
    address.set('b.jpg');
    expect(shown()).toEqual(['b.jpg', 'b.jpg']);
    for (const missing of ['', null, undefined]) {
      address.set(missing);
      expect(shown()).toEqual(nothing);
    }
    name.set('');
    // Called only to refresh the page. The address is still undefined, so with no letter either
    // the icon is left.
    shown();
    expect(page.querySelector('app-portrait ion-icon')).toBeTruthy();
  });
});
