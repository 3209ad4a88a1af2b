/*
 * Draws the type if asked for, the street if there is one, and the rest through
 * `offerAddressMaker`. The pipe gets a copy with a blank street, so the street is not repeated on
 * the second line and the address passed in stays unchanged.
 */
import { TitleCasePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import type { IShippingAddress } from '../../interfaces/shipping-address';
import { OfferAddressMakerPipe } from '../../pipes/offer-address-maker.pipe';

/** A delivery address on two lines: its street, then where that is. */
@Component({
  selector: 'address-lines',
  imports: [OfferAddressMakerPipe, TitleCasePipe],
  template: `
    @if (showsType() && address().addressType; as type) {
      <strong>{{ type | titlecase }}</strong><br />
    }
    @if (address().address1; as street) {
      <span dir="auto">{{ street }},</span><br />
    }
    <span class="soft" dir="auto">{{ { ...address(), address1: '' } | offerAddressMaker }}</span>
  `,
  styles: ':host { overflow-wrap: anywhere; }',
})
export class AddressLinesComponent {
  readonly address = input.required<IShippingAddress>();
  readonly showsType = input(false);
}
