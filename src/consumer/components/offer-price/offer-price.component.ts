import { Component, input } from '@angular/core';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';

/** Uncalled: the price of a menu with a plain price; nothing for other kinds of discount. */
@Component({
  selector: 'offer-price',
  imports: [CurrencyMakerPipe],
  template: `
    <span [class]="'price ' + styleClass()">
      @if (type() === 'amount') {
        {{ discountedPrice() | currencyMaker: businessCurrency() }}
      }
    </span>
  `,
})
export class OfferPriceComponent {
  readonly type = input('');
  readonly discountedPrice = input<number | string>();
  readonly businessCurrency = input('');
  readonly styleClass = input('');
}
