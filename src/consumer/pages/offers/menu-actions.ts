import { Injectable, inject } from '@angular/core';
import { NavStack } from '../../../navigation/nav-stack';
import type { OfferAction } from '../../components/offer-card';
import type { IOffer } from '../../interfaces/offer';
import { PlaceService } from '../../services/kitchens/place.service';
import { OfferActions } from '../../services/menus/offer-actions';
import { getPlaceItemFromOffer } from '../../services/menus/place-of-offer';
import { CartManagerService } from '../../services/orders/cart-manager.service';
import { MenuFeed } from './menu-feed';

/** What a customer does with the menus of the home tab, and what the cart has of them. */
@Injectable()
export class MenuActions {
  private readonly feed = inject(MenuFeed);
  private readonly stack = inject(NavStack);
  private readonly offerActions = inject(OfferActions);
  private readonly srvPlace = inject(PlaceService);
  private readonly srvCart = inject(CartManagerService);

  /** The record itself goes along: the pages that follow write into it, and so into the list. */
  async openMenuDetails(offer: IOffer): Promise<void> {
    await this.stack.push('OfferDetailPage', { offer });
  }

  /** Uncalled: carries out what a menu card reports. */
  async onOfferAction({ action, offer }: OfferAction): Promise<void> {
    // What customers decline, and what the server refuses, changes nothing.
    await this.perform(action, offer).catch(() => undefined);
  }

  /** Uncalled: marks the dishes that are in the cart. */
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

  /** Uncalled: */
  itemRemovedFromCart({ id }: IOffer): void {
    this.feed.lstOffers.filter((offer) => offer.id === id).forEach(takeOutOfCart);
  }

  /** Uncalled: */
  cartCleared(): void {
    this.feed.lstOffers.forEach(takeOutOfCart);
  }

  private async perform(action: OfferAction['action'], offer: IOffer): Promise<void> {
    switch (action) {
      case 'OPEN_DETAILS':
        return this.openMenuDetails(offer);
      case 'BLOCK_PLACE':
        await this.srvPlace.blockPlace(getPlaceItemFromOffer(offer));
        this.feed.remove(({ businessId }) => businessId === offer.businessId);
        break;
      default:
        await this.offerActions.perform({ action, offer }, this.feed);
    }
  }
}

function takeOutOfCart(offer: IOffer): void {
  Object.assign(offer, { inCart: false, reservedQty: 1 });
  offer.variations?.forEach((variation) => delete variation.qty);
}
