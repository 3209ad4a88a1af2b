/*
 * Lays out one card for each kitchen and passes the cards' reports on unchanged. A card is
 * identified by `id` and `locationKey` together, so a kitchen may appear once for each location,
 * but that pair must not repeat in the list.
 */
import { Component, input, output } from '@angular/core';
import type { Point } from '../../../base/distance';
import type { IPlace } from '../../interfaces/place';
import { ListPlaceItemComponent, type PlaceAction } from '../list-place-item/list-place-item.component';

/** Kitchens one below the other. Their page carries out what the cards report. */
@Component({
  selector: 'kitchen-cards',
  imports: [ListPlaceItemComponent],
  template: `
    @for (kitchen of kitchens(); track kitchen.id + kitchen.locationKey) {
      <list-place-item
        [place]="kitchen"
        [userLocation]="userLocation()"
        [_isLoading]="!!kitchen.isLoading"
        (onAction)="onAction.emit($event)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 26px;
    }
    /* Only what is near the screen is laid out and drawn. */
    list-place-item {
      content-visibility: auto;
      contain-intrinsic-block-size: auto 250px;
    }
  `,
})
export class KitchenCards {
  readonly kitchens = input.required<readonly IPlace[]>();
  /**
   * May be undefined, and reaches the cards like that. All cards share the one position.
   */
  readonly userLocation = input<Point>();
  readonly onAction = output<PlaceAction>();
}
