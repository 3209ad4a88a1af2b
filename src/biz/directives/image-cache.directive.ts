import { Directive, ElementRef, effect, inject, input } from '@angular/core';

const PLACEHOLDER = 'assets/pictures/logo-mark.svg';

/** Shows a picture on an image, or behind the content of any other element. */
@Directive({ selector: '[imageCache]' })
export class ImageCacheDirective {
  readonly cache = input<string | null>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => this.setImage(this.cache() || PLACEHOLDER));
  }

  private setImage(address: string): void {
    if (this.element instanceof HTMLImageElement) this.element.src = address;
    else this.element.style.backgroundImage = `url(${JSON.stringify(address)})`;
  }
}
