import { Component } from '@angular/core';

/** Stands in for the card of a nearby menu. */
@Component({
  selector: 'skeleton-nearby-menu',
  host: { 'aria-hidden': 'true' },
  template: `
    <div class="dish-card">
      <div class="placeholder picture">
        <span class="hanging start"></span>
        <span class="hanging end"></span>
      </div>
      <p class="placeholder line-block" style="inline-size: 65%"></p>
      <p class="line">
        <span class="placeholder line-block" style="inline-size: 45%"></span>
        <span class="placeholder line-block" style="inline-size: 25%"></span>
      </p>
    </div>
  `,
  styles: `
    .hanging {
      inline-size: 96px;
    }
    p {
      margin-block-start: var(--space-3);
    }
  `,
})
export class SkeletonNearbyMenuComponent {}
