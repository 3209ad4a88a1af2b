import { Directive, ElementRef, inject, input } from '@angular/core';

/**
 * A button that is at work: it keeps its colour, its width and its place, shows a spinner in place of its text and takes
 * no taps, also not those that would send a form.
 */
@Directive({ selector: 'button[busy]', host: { '[attr.aria-busy]': '!!busy()' } })
export class BusyDirective {
  readonly busy = input.required<boolean | undefined>();

  constructor() {
    const button = inject<ElementRef<HTMLButtonElement>>(ElementRef).nativeElement;
    // Before the page's own listeners
    button.addEventListener('click', (tap) => this.swallow(tap), { capture: true });
  }

  private swallow(tap: Event): void {
    if (!this.busy()) return;
    tap.preventDefault();
    tap.stopImmediatePropagation();
  }
}
