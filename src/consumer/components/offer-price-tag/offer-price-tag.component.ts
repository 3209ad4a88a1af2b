/*
 * Puts a price into a rounded tag and hands type, price and currency on to `offer-price`. Only the
 * type `amount` draws anything, so the default empty type leaves the element empty. The inner
 * component checks the type as well, but without the check here a padded, shadowed tag would
 * remain around nothing.
 */
import { Component, input } from '@angular/core';
import { OfferPriceComponent } from '../offer-price/offer-price.component';

/** Uncalled: a price in a rounded tag that can grow into its place. */
@Component({
  selector: 'offer-price-tag',
  imports: [OfferPriceComponent],
  template: `
    @if (type() === 'amount') {
      <span [class]="'price-tag ' + styleClass()" [class.growing]="animate()">
        <offer-price [type]="type()" [discountedPrice]="discountedPrice()" [businessCurrency]="businessCurrency()" />
      </span>
    }
  `,
  styles: `
    .price-tag {
      display: inline-block;
      padding: var(--space-1) var(--space-3);
      border-radius: var(--radius-full);
      background: var(--surface);
      box-shadow: var(--shadow-card);
    }
    .growing {
      animation: grow 300ms linear;
    }
    @keyframes grow {
      from {
        transform: scale(0);
      }
    }
  `,
})
export class OfferPriceTagComponent {
  readonly type = input('');
  readonly discountedPrice = input<number | string>();
  readonly businessCurrency = input('');
  readonly styleClass = input('');
  /**
   * The animation names only its start, scale 0, so the tag grows to its normal size within 300
   * ms.
   */
  readonly animate = input(false);
}
