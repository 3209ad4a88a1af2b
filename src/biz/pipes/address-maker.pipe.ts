import { Pipe, type PipeTransform } from '@angular/core';
import { capitalize, parseJson } from '../../base/texts';
import type { PostalAddress } from '../../consumer/pipes/offer-address-maker.pipe';

export interface AddressOfMenu extends PostalAddress {
  zip?: string | null;
  /** The menu is collected somewhere else than at the kitchen. */
  isRemoteLocation?: boolean | null;
  /** The address of that place, as JSON. */
  remoteAddress?: string | null;
}

/** Writes the address where a menu is collected as one line. */
@Pipe({ name: 'addressMaker' })
export class AddressMaker implements PipeTransform {
  transform(menu: AddressOfMenu | null | undefined): string {
    if (!menu) return '';
    // Customers may read this before they order, so of the kitchen itself it says no more than the neighbourhood.
    const { address1, address2, city, state, zipCode, zip } = menu.isRemoteLocation
      ? parseJson<AddressOfMenu>(menu.remoteAddress) || { ...menu, address1: '' }
      : menu;
    const code = zipCode || zip;
    return [
      address1 ? `${address1} ` : '',
      address2 ? `${address2}, ` : '',
      city ? `${city}, ` : '',
      capitalize(state ?? ''),
      code ? ` ${code}` : '',
    ].join('');
  }
}
