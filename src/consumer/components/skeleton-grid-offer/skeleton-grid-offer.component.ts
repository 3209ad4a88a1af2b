/*
 * Draws placeholder tiles in two columns, each a picture with two bars below it, hidden from
 * screen readers.
 */
import { Component, computed, input } from '@angular/core';

/** Uncalled: stands in for menu tiles that are still loading. */
@Component({
  selector: 'skeleton-grid-offer',
  host: { 'aria-hidden': 'true' },
  template: `
    @for (_ of rows(); track $index) {
      <div>
        <div class="placeholder tall"></div>
        <p class="line">
          <span class="placeholder line-block" style="flex: 1"></span>
          <span class="placeholder line-block" style="inline-size: 25%"></span>
        </p>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-5) var(--space-3);
    }
    .line {
      margin-block-start: var(--space-2);
    }
  `,
})
export class SkeletonGridOfferComponent {
  readonly fakeOffersCount = input(6);

  /**
   * An array without values, made only to be looped over: 6 gives three lines of two tiles, an odd
   * number leaves the last line half filled.
   */
  protected readonly rows = computed(() => new Array<void>(this.fakeOffersCount()));
}
