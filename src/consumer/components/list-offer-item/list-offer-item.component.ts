import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IOffer } from '../../interfaces/offer';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import type { OfferAction } from '../offer-action';

/** The wide card of a menu: photo, title, price and when it is served. */
@Component({
  selector: 'list-offer-item',
  imports: [CurrencyMakerPipe, TimePipe, TranslatePipe],
  templateUrl: './list-offer-item.component.html',
})
export class ListOfferItemComponent {
  readonly offer = input.required<IOffer>();
  readonly onAction = output<OfferAction>();

  protected openDetails(event: Event): void {
    event.stopPropagation();
    this.onAction.emit({ action: 'OPEN_DETAILS', offer: this.offer() });
  }
}
