/*
 * Draws grey placeholder rows in the shape of alerts, as many as the page asks for, and hides them
 * from screen readers.
 */
import { Component, computed, input } from '@angular/core';

/** Stands in for alerts that are still loading. */
@Component({
  selector: 'skeleton-alerts-item',
  host: { 'aria-hidden': 'true' },
  template: `
    @for (_ of rows(); track $index) {
      <div class="alert">
        <span class="placeholder line-block" style="inline-size: 60%"></span>
        <span class="placeholder line-block" style="inline-size: 40%"></span>
        <span class="placeholder line-block thin" style="inline-size: 25%"></span>
        <span class="placeholder line-block thin"></span>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
    .alert {
      display: grid;
      gap: var(--space-2);
      padding-block: var(--space-4);
    }
    .thin {
      block-size: 12px;
    }
  `,
})
export class SkeletonAlertsItemComponent {
  readonly fakeAlertsCount = input(10);

  /**
   * Only the length matters: the entries are all undefined, which is why the template tracks by
   * `$index`. Zero draws nothing; a negative or fractional count throws a RangeError.
   */
  protected readonly rows = computed(() => new Array<void>(this.fakeAlertsCount()));
}
