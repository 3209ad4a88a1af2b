/*
 * Lays out one `grid-offer-item` for each menu, about half the row wide, and hands their actions
 * to the page as they come.
 */
import { Component, input, output } from '@angular/core';
import type { IOffer } from '../../interfaces/offer';
import { GridOfferItemComponent } from '../grid-offer-item/grid-offer-item.component';
import type { OfferAction } from '../offer-card';

/** Uncalled: menus side by side in a row that scrolls sideways. */
@Component({
  selector: 'slider-grid-view',
  host: { class: 'card-strip' },
  imports: [GridOfferItemComponent],
  template: `
    @for (offer of offers(); track offer.id) {
      <grid-offer-item [offer]="offer" (onAction)="onAction.emit($event)" />
    }
  `,
  styles: `
    grid-offer-item {
      inline-size: 52%;
    }
  `,
})
export class SliderGridViewComponent {
  /**
   * Empty by default, which draws no tiles. Reordering moves the tiles drawn, as they are tracked
   * by `id`.
   */
  readonly offers = input<IOffer[]>([]);
  readonly onAction = output<OfferAction>();
}
