/*
 * Draws placeholder cards with a picture, bars for the lines of text and a round spot at the end
 * of the first line. The page sets how many, and screen readers are told to skip them.
 */
import { Component, computed, input } from '@angular/core';

/** Stands in for kitchen cards that are still loading. */
@Component({
  selector: 'skeleton-places',
  host: { 'aria-hidden': 'true' },
  template: `
    @for (_ of rows(); track $index) {
      <div class="kitchen-card">
        <div class="placeholder picture"></div>
        <div class="body">
          <p class="line">
            <span class="placeholder line-block" style="inline-size: 60%"></span>
            <span class="placeholder follow"></span>
          </p>
          <p class="line small"><span class="placeholder line-block" style="inline-size: 85%"></span>&nbsp;</p>
          <p class="placeholder line-block" style="inline-size: 40%"></p>
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 26px;
    }
    .line {
      align-items: center;
    }
    .follow {
      border-radius: var(--radius-full);
      box-shadow: none;
    }
  `,
})
export class SkeletonPlacesComponent {
  readonly fakePlacesCount = input(5);

  protected readonly rows = computed(() => new Array<void>(this.fakePlacesCount()));
}
