import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { OfferAction } from '../../components/offer-card';
import type { IOffer } from '../../interfaces/offer';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { OfferService } from './offer.service';

/** The menus that a page shows. */
interface OfferList {
  remove(isGone: (offer: IOffer) => boolean): void;
  updateOffer(offer: IOffer): void;
}

/** Carries out what customers do with a menu in a list. Opening it, and its kitchen, are up to the page. */
@Injectable({ providedIn: 'root' })
export class OfferActions {
  private readonly srvOffer = inject(OfferService);
  private readonly srvGW = inject(GullwingApiService);

  /** Rejects if the customer declines. */
  async perform({ action, offer }: OfferAction, list: OfferList): Promise<void> {
    switch (action) {
      case 'DELETE_UNSAVE':
        await this.srvOffer.unsaveOffer(offer);
        offer.offerStatus = '';
        await firstValueFrom(this.srvGW.getOfferById(offer.id, offer.offerType));
        break;
      case 'HIDE':
        await this.srvOffer.blockOffer(offer);
        list.remove(({ id }) => id === offer.id);
        break;
      case 'ADD_WISHLIST':
      case 'REMOVE_WISHLIST':
        list.updateOffer(this.srvOffer.toggleWishList(offer));
        break;
    }
  }
}
