/*
 * Draws a host's menu as a bill inside a chat bubble: a line for each variation, then the total,
 * then a button if the menu may still be taken. The component keeps no state and changes nothing
 * itself; a tap is passed on to the parent, which holds the menu.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyMakerPipe } from '../../consumer/pipes/currency-maker.pipe';
import { ToFixedPipe } from '../../consumer/pipes/to-fixed.pipe';
import type { ICustomMenu } from './custom-menu';

/** A menu that a host has put together for one customer, as a message. */
@Component({
  selector: 'menu-card',
  imports: [CurrencyMakerPipe, ToFixedPipe, TranslatePipe],
  template: `
    <p class="strong">{{ 'CUSTOM_MENU' | translate }}</p>
    <dl class="bill">
      @for (line of menu().variations; track $index) {
        <div class="bill-line">
          <dt>
            <bdi>{{ line.qty }}x</bdi>
          </dt>
          <dd class="dish">
            <span class="one-line" dir="auto">{{ line.title }}</span>
          </dd>
          <dd class="price">{{ line.price * line.qty | toFixed: menu().currency }}</dd>
        </div>
      }
      <div class="fact total">
        <dt>{{ 'TOTAL' | translate }}</dt>
        <dd class="price">{{ menu().offer.price | currencyMaker: menu().currency }}</dd>
      </div>
    </dl>
    @if (canBeGrabbed()) {
      <button type="button" class="button outline small-button wide" (click)="addToCart.emit()">
        {{ 'ADD_TO_CART' | translate }}
      </button>
    }
  `,
  host: { class: 'bubble menu-card' },
  styles: `
    :host {
      display: block;
    }
    .dish {
      display: grid;
    }
  `,
})
export class MenuCardComponent {
  /**
   * A line shows price times quantity, so 3 pieces at 2 read 6. The total is the offer's own price
   * and isn't summed from the lines, so the two can differ.
   */
  readonly menu = input.required<ICustomMenu>();
  readonly canBeGrabbed = input(false);
  /**
   * Carries no value: the parent must know which menu the card was given.
   */
  readonly addToCart = output();
}
