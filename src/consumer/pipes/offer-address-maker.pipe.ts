import { Pipe, type PipeTransform } from '@angular/core';

export interface PostalAddress {
  address1?: string | null;
  address2?: string | null;
  city?: string | null;
  state?: string | null;
  zipCode?: string | null;
}

/** Writes an address as one line, as markup with a line break after the street, or only the neighbourhood and city. */
@Pipe({ name: 'offerAddressMaker' })
export class OfferAddressMakerPipe implements PipeTransform {
  transform(address: PostalAddress | null | undefined, breakAddress = true, restricted = false): string {
    if (!address) return '';
    const { address1, address2, city, state, zipCode } = address;
    const area = [address2, city].map((part) => (part ? `${part}, ` : '')).join('');
    if (restricted) return area;

    const street = address1 ? `${address1}, ${breakAddress ? '<br>' : ''}` : '';
    return `${street}${area}${state ?? ''}${zipCode ? ` ${zipCode}` : ''}`;
  }
}
