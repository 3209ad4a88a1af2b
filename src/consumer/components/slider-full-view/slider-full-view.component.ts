/*
 * Lays out one `list-offer-item` for each menu and passes their actions on unchanged; it keeps no
 * state of its own.
 */
import { Component, input, output } from '@angular/core';
import type { IOffer } from '../../interfaces/offer';
import { ListOfferItemComponent } from '../list-offer-item/list-offer-item.component';
import type { OfferAction } from '../offer-card';

/** Uncalled: menus side by side in a row that scrolls sideways. */
@Component({
  selector: 'slider-full-view',
  host: { class: 'card-strip' },
  imports: [ListOfferItemComponent],
  template: `
    @for (offer of offers(); track offer.id) {
      <list-offer-item [offer]="offer" (onAction)="onAction.emit($event)" />
    }
  `,
  styles: `
    list-offer-item {
      inline-size: 86%;
    }
  `,
})
export class SliderFullViewComponent {
  /**
   * Tracked by `id`, so ids must be unique; a new array with the same ids keeps the cards already
   * drawn.
   */
  readonly offers = input<IOffer[]>([]);
  readonly onAction = output<OfferAction>();
}
