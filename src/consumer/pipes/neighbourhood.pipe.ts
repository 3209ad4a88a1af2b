import { Pipe, type PipeTransform } from '@angular/core';
import { OfferAddressMakerPipe, type PostalAddress } from './offer-address-maker.pipe';

/** Writes as much of an address as everybody may know: "Midtown, Springfield". */
@Pipe({ name: 'neighbourhood' })
export class NeighbourhoodPipe implements PipeTransform {
  private readonly addressMaker = new OfferAddressMakerPipe();

  transform(address: PostalAddress): string {
    return this.addressMaker.transform(address, false, true).slice(0, -2); // without the last comma
  }
}
