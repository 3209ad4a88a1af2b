import { DestroyRef, Directive, ElementRef, afterNextRender, inject } from '@angular/core';

/** So near to the end the user still wants to see what comes next. */
const NEAR = 60;

/**
 * For a list that grows at its end and, with older entries, at its start. Whoever is at the end stays there, also while
 * the keyboard takes room; whoever reads further up keeps their place.
 */
@Directive({ selector: '[keepsEnd]' })
export class KeepsEndDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private scroller?: HTMLElement;
  private distance = 0;
  private first: Element | null = null;
  private height = 0;
  private room = 0;

  constructor() {
    afterNextRender(() => void this.attach());
  }

  goToEnd(): void {
    this.distance = 0;
    this.settle();
  }

  private async attach(): Promise<void> {
    const scroller = await this.list.closest('ion-content')!.getScrollElement();
    if (this.destroyRef.destroyed) return;
    this.scroller = scroller;
    const sizes = new ResizeObserver(() => this.settle());
    sizes.observe(this.list);
    sizes.observe(scroller);
    scroller.addEventListener('scroll', () => this.measure(), { passive: true });
    this.destroyRef.onDestroy(() => sizes.disconnect());
  }

  /** Where the user has scrolled to. What has changed its size since is settled first. */
  private measure(): void {
    const { scrollHeight, clientHeight, scrollTop } = this.scroller!;
    if (scrollHeight !== this.height || clientHeight !== this.room) return;
    this.distance = scrollHeight - clientHeight - scrollTop;
  }

  private settle(): void {
    const { scroller, first, room, distance } = this;
    if (!scroller) return;
    const { scrollHeight, clientHeight } = scroller;
    this.first = this.list.firstElementChild;
    this.height = scrollHeight;
    this.room = clientHeight;
    const hasOnlyGrownBelow = first === this.first && room === clientHeight;
    if (distance > NEAR && hasOnlyGrownBelow) this.measure();
    else scroller.scrollTop = scrollHeight - clientHeight - (distance > NEAR ? distance : 0);
  }
}
