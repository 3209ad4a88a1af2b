import { Directive, ElementRef, afterEveryRender, inject } from '@angular/core';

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
    if (!page || !isFreeIn(this.nav) || page.contains(document.activeElement)) return;

    const kept = this.kept.get(page);
    if (kept?.isConnected) kept.focus({ preventScroll: true });
    else beginAt(page.querySelector('h1') ?? page);
  }
}

/** For the constructor of a page that changes its content: the same whenever another `step` is shown. */
export function focusSteps(step: () => unknown): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let shown: unknown;

  afterEveryRender(() => {
    const before = shown;
    shown = step();
    // Ionic hides a new ion-content until the next frame.
    if (before !== undefined && before !== shown) requestAnimationFrame(() => beginStep(page));
  });
}

function beginStep(page: HTMLElement): void {
  if (!isFreeIn(page)) return;
  const starts = ['.sheet [role=radiogroup]', 'h2.title', 'h1'].map((part) => page.querySelector<HTMLElement>(part));
  beginAt(starts.find(Boolean) ?? page);
}

/** Nothing above has the focus. */
const isFreeIn = (container: Element) =>
  document.activeElement === document.body || container.contains(document.activeElement);

function beginAt(start: HTMLElement): void {
  start.tabIndex = -1;
  start.focus({ preventScroll: true });
}
