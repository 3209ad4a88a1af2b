import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Lets screen readers and keys go on where a new page begins, and where they were when it has gone. Ionic's own way of
 * doing so scrolls the pages.
 */
@Directive({ host: { '(ionNavWillChange)': 'keep()', '(ionNavDidChange)': 'move()' } })
export class PageFocus {
  private readonly nav = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly kept = new WeakMap<Element, HTMLElement>();

  protected keep(): void {
    const focused = document.activeElement as HTMLElement;
    const page = [...this.nav.children].find((element) => element.contains(focused));
    if (page) this.kept.set(page, focused);
  }

  protected move(): void {
    const page = this.nav.lastElementChild as HTMLElement | null;
    const focused = document.activeElement;
    const isFree = focused === document.body || this.nav.contains(focused);
    if (!page || !isFree || page.contains(focused)) return;

    const kept = this.kept.get(page);
    const target = kept?.isConnected ? kept : (page.querySelector('h1') ?? page);
    if (target !== kept) target.tabIndex = -1;
    target.focus({ preventScroll: true });
  }
}
