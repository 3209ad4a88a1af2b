import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Point } from '../../../base/distance';
import type { IPlace } from '../../interfaces/place';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { BusyDirective } from '../busy/busy.directive';
import { PhotoDirective } from '../photo/photo.directive';
import { RatingStarsComponent } from '../rating-stars/rating-stars.component';

export interface PlaceAction {
  action: 'SHOW_DETAILS' | 'SUBSCRIBE' | 'UNSUBSCRIBE';
  place: IPlace;
}

/** The card of a kitchen. The page that shows it follows the kitchen on the server and marks it as busy meanwhile. */
@Component({
  selector: 'list-place-item',
  imports: [BusyDirective, GeolocationPipe, PhotoDirective, RatingStarsComponent, TranslatePipe],
  templateUrl: './list-place-item.component.html',
  styleUrl: './list-place-item.component.scss',
})
export class ListPlaceItemComponent {
  readonly place = input.required<IPlace>();
  readonly userLocation = input<Point | null>();
  /** While it is set, the card takes no taps. */
  readonly _isLoading = input<boolean | undefined>(true);
  readonly onAction = output<PlaceAction>();

  protected showDetails(event: Event): void {
    event.stopPropagation();
    if (!this._isLoading()) this.onAction.emit({ action: 'SHOW_DETAILS', place: this.place() });
  }

  protected toggleSubscription(event: Event): void {
    event.stopPropagation();
    if (this._isLoading()) return;
    const place = this.place();
    const follows = !place.isSubscribed;
    // The page still needs to see what was so far.
    this.onAction.emit({ action: follows ? 'SUBSCRIBE' : 'UNSUBSCRIBE', place });
    place.isSubscribed = follows;
  }
}
