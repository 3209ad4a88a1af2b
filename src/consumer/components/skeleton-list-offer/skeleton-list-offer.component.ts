/*
 * Draws placeholder cards below one another, each a picture with a few bars of different widths,
 * and hides them from screen readers.
 */
import { Component, computed, input } from '@angular/core';

/** Uncalled: stands in for menu cards that are still loading. */
@Component({
  selector: 'skeleton-list-offer',
  host: { 'aria-hidden': 'true' },
  template: `
    @for (_ of rows(); track $index) {
      <div class="dish-card">
        <div class="placeholder picture"></div>
        <p class="placeholder line-block" style="inline-size: 70%"></p>
        <p class="placeholder line-block" style="inline-size: 45%"></p>
        <p class="line">
          <span class="placeholder line-block" style="inline-size: 55%"></span>
          <span class="placeholder line-block" style="inline-size: 20%"></span>
        </p>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 26px;
    }
    p {
      margin-block-start: var(--space-2);
    }
  `,
})
export class SkeletonListOfferComponent {
  readonly fakeOffersCount = input(2);

  /**
   * Made anew when the count changes. As rows are tracked by `$index`, going from 2 to 3 keeps the
   * first two cards and adds one.
   */
  protected readonly rows = computed(() => new Array<void>(this.fakeOffersCount()));
}
