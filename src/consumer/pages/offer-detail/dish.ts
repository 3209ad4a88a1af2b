import { Injectable, inject } from '@angular/core';
import { capitalize, parseJson } from '../../../base/texts';
import type { IConfirmedCustomer } from '../../interfaces/customer';
import type { IOffer, IOfferMedia } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { Menus } from '../../services/menus/menus';
import { getPlaceItemFromOffer } from '../../services/menus/place-of-offer';
import { photosOf, prepareMenu } from './prepare-menu';

/** The dish that the page shows, its kitchen and its guests, as far as they are known. */
@Injectable()
export class Dish {
  offer!: IOffer;
  title = '';
  lstImages: IOfferMedia[] = [];
  isWishedOffer = false;
  /** Made from the menu until the server has sent the kitchen itself. */
  kitchen!: IPlace;
  isLoadingKitchen = true;
  /** It can't be had, and without it nothing is delivered. */
  isKitchenMissing = false;
  /** The kitchen's. */
  photos: IOfferMedia[] = [];
  /** Other guests of the menu, once they are known. */
  confirmedCustomers?: IConfirmedCustomer[];

  private readonly srvGW = inject(GullwingApiService);
  private readonly menus = inject(Menus);

  /** Prepares the record itself: the pages before and after read there what this one shows. */
  open(offer: IOffer): void {
    prepareMenu(offer);
    offer.variations = this.menus.parseMenuVariations(offer);
    this.offer = offer;
    this.title = capitalize(offer.offerTitle);
    this.lstImages = photosOf(offer);
    this.isWishedOffer = offer.isWishList;
    this.kitchen = getPlaceItemFromOffer(offer);
  }

  load(): void {
    this.loadBusiness();
    this.loadGuests();
  }

  private loadBusiness(): void {
    this.isLoadingKitchen = true;
    this.isKitchenMissing = false;
    this.srvGW.getBusinessByKey(this.offer.businessKey).subscribe({
      next: ({ status, data }) => (status === 'ok' ? this.showKitchen(data) : this.goWithoutKitchen(status)),
      error: (failure: Error) => this.goWithoutKitchen(failure.message),
    });
  }

  private goWithoutKitchen(reason: string): void {
    console.log('No kitchen', reason);
    this.isLoadingKitchen = false;
    this.isKitchenMissing = true;
  }

  private showKitchen(kitchen: IPlace): void {
    kitchen.dineInPhotosParsed = parseJson<IOfferMedia[]>(kitchen.dineInPhotos) ?? [];
    kitchen.profileCover ||= null;
    this.kitchen = kitchen;
    this.photos = [...kitchen.dineInPhotosParsed];
    this.offer.workingHours = kitchen.workingHours;
    this.isLoadingKitchen = false;
  }

  private loadGuests(): void {
    this.srvGW.getConfirmedCustomers(this.offer.id).subscribe({
      next: ({ status, data }) => (this.confirmedCustomers = status === 'ok' ? data : []),
      error: () => (this.confirmedCustomers = []),
    });
  }
}
