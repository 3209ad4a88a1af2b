import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { OfferAction } from '../../components/offer-card';
import type { IOffer } from '../../interfaces/offer';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PlaceService } from '../../services/kitchens/place.service';
import { OfferService } from '../../services/menus/offer.service';
import { getPlaceItemFromOffer } from '../../services/menus/place-of-offer';
import { CartManagerService } from '../../services/orders/cart-manager.service';
import { MenuFeed } from './menu-feed';

/** What a customer does with the menus of the home tab, and what the cart has of them. */
@Injectable()
export class MenuActions {
  private readonly feed = inject(MenuFeed);
  private readonly stack = inject(NavStack);
  private readonly srvOffer = inject(OfferService);
  private readonly srvPlace = inject(PlaceService);
  private readonly srvCart = inject(CartManagerService);
  private readonly srvGW = inject(GullwingApiService);

  /** The record itself goes along: the pages that follow write into it, and so into the list. */
  async openMenuDetails(offer: IOffer): Promise<void> {
    await this.stack.push('OfferDetailPage', { offer });
  }

  /** Carries out what a menu card reports. */
  async onOfferAction({ action, offer }: OfferAction): Promise<void> {
    // What customers decline, and what the server refuses, changes nothing.
    await this.perform(action, offer).catch(() => undefined);
  }

  syncWithCart(): void {
    const inCart = new Map(this.srvCart.getCurrentOrder().offers.map((item) => [item.id, item]));
    for (const offer of this.feed.lstOffers) {
      const item = inCart.get(offer.id);
      if (!item) continue;
      Object.assign(offer, { inCart: true, reservedQty: item.reservedQty });
      for (const variation of offer.variations ?? []) {
        const chosen = item.variations.find(({ title }) => title === variation.title);
        Object.assign(variation, { inCart: chosen?.inCart ?? false, qty: chosen?.qty });
      }
    }
  }

  itemRemovedFromCart({ id }: IOffer): void {
    this.feed.lstOffers.filter((offer) => offer.id === id).forEach(takeOutOfCart);
  }

  cartCleared(): void {
    this.feed.lstOffers.forEach(takeOutOfCart);
  }

  private async perform(action: OfferAction['action'], offer: IOffer): Promise<void> {
    switch (action) {
      case 'OPEN_DETAILS':
        return this.openMenuDetails(offer);
      case 'DELETE_UNSAVE':
        await this.srvOffer.unsaveOffer(offer);
        offer.offerStatus = '';
        await firstValueFrom(this.srvGW.getOfferById(offer.id, offer.offerType));
        break;
      case 'HIDE':
        await this.srvOffer.blockOffer(offer);
        this.feed.remove(({ id }) => id === offer.id);
        break;
      case 'ADD_WISHLIST':
      case 'REMOVE_WISHLIST':
        this.feed.updateOffer(this.srvOffer.toggleWishList(offer));
        break;
      case 'BLOCK_PLACE':
        await this.srvPlace.blockPlace(getPlaceItemFromOffer(offer));
        this.feed.remove(({ businessId }) => businessId === offer.businessId);
        break;
    }
  }
}

function takeOutOfCart(offer: IOffer): void {
  Object.assign(offer, { inCart: false, reservedQty: 1 });
  offer.variations?.forEach((variation) => delete variation.qty);
}
