/*
 * Draws placeholder rows in the shape of an order, as many as the parent asks for and 15 by
 * default.
 */
import { Component, computed, input } from '@angular/core';

/** Stands in for orders that are still loading. */
@Component({
  selector: 'my-offers-skeleton',
  host: { 'aria-hidden': 'true' },
  template: `
    @for (_ of rows(); track $index) {
      <div class="order">
        <span class="placeholder thumb"></span>
        <div class="texts">
          <p class="line">
            <span class="placeholder line-block" style="inline-size: 40%"></span>
            <span class="placeholder line-block" style="inline-size: 20%"></span>
          </p>
          <p class="placeholder line-block" style="inline-size: 80%"></p>
          <p class="placeholder line-block" style="inline-size: 55%"></p>
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .order {
      display: flex;
      gap: var(--space-4);
      padding-block: var(--space-4);
    }
    .texts {
      flex: 1;
      display: grid;
      align-content: space-evenly;
      block-size: 79px;
    }
  `,
})
export class MyOffersSkeletonComponent {
  readonly fakeOffersCount = input(15);

  /**
   * Only the length matters: the loop gets `undefined` for each empty place, which is why the
   * template tracks by index. The count must be a whole number from 0 up, as `new Array(-1)` or
   * `new Array(2.5)` throws a RangeError.
   */
  protected readonly rows = computed(() => new Array<void>(this.fakeOffersCount()));
}
