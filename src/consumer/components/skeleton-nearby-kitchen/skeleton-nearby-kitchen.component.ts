import { Component } from '@angular/core';

/** Uncalled: stands in for a tile of a nearby kitchen. */
@Component({
  selector: 'skeleton-nearby-kitchen',
  host: { 'aria-hidden': 'true' },
  template: `
    <div class="placeholder tile">
      <i></i>
      <i style="inline-size: 80%"></i>
      <i style="inline-size: 40%"></i>
    </div>
  `,
  styles: `
    .tile {
      display: flex;
      flex-direction: column;
      justify-content: flex-end;
      gap: var(--space-2);
      aspect-ratio: 1;
      padding: var(--space-4);
      border-radius: var(--radius-large);
    }
    i {
      block-size: 12px;
      border-radius: var(--radius-small);
      background: var(--surface);
    }
  `,
})
export class SkeletonNearbyKitchenComponent {}
