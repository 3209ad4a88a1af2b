import { Directive, computed, input, linkedSignal } from '@angular/core';

const LOGO_MARK = 'assets/pictures/logo-mark.svg';

/** A photo on an `<img>`. One that doesn't load, or was never there, gives way to the logo's mark. */
@Directive({
  selector: 'img[photo]',
  host: { '[class.logo-mark]': '!shown()', '[src]': 'shown() || logoMark', '(error)': 'isLost.set(true)' },
})
export class PhotoDirective {
  readonly photo = input.required<string | null | undefined>();

  protected readonly logoMark = LOGO_MARK;
  protected readonly isLost = linkedSignal({ source: this.photo, computation: () => false });
  protected readonly shown = computed(() => !this.isLost() && this.photo());
}
