/*
 * Checks that an image takes the address as its source and another element as its background, and
 * that a null address shows the logo on the image.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ImageCacheDirective } from './image-cache.directive';

@Component({
  imports: [ImageCacheDirective],
  template: `<img imageCache [cache]="address" alt="" />
    <div imageCache [cache]="address"></div>`,
})
class Pictures {
  address: string | null = null;
}

it('shows the picture on an image and behind other elements', () => {
  const fixture = TestBed.createComponent(Pictures);
  fixture.detectChanges();
  const [image, box] = fixture.nativeElement.children;
  expect(image.getAttribute('src')).toContain('logo-mark');

  // Unquoted, the parentheses would break the CSS `url()`, so the background keeps this address
  // only if it is quoted.
  fixture.componentInstance.address = 'https://example.com/a(1).jpg';
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect(image.getAttribute('src')).toBe('https://example.com/a(1).jpg');
  expect(box.style.backgroundImage).toContain('https://example.com/a(1).jpg');
});
