import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IOffer } from '../../interfaces/offer';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import type { OfferAction } from '../offer-action';

/** The tile of a menu, with the heart that puts it on the wish list. */
@Component({
  selector: 'grid-offer-item',
  imports: [CurrencyMakerPipe, IonIcon, TimePipe, TranslatePipe],
  templateUrl: './grid-offer-item.component.html',
  styleUrl: './grid-offer-item.component.scss',
})
export class GridOfferItemComponent {
  readonly offer = input.required<IOffer>();
  readonly onAction = output<OfferAction>();

  protected openDetails(event: Event): void {
    this.report('OPEN_DETAILS', event);
  }

  protected toggleWishList(event: Event): void {
    this.report(this.offer().isWishList ? 'REMOVE_WISHLIST' : 'ADD_WISHLIST', event);
  }

  private report(action: OfferAction['action'], event: Event): void {
    event.stopPropagation();
    this.onAction.emit({ action, offer: this.offer() });
  }
}
