import { Injectable, inject } from '@angular/core';
import { NavStack } from '../../../navigation/nav-stack';
import type { PlaceAction } from '../../components/list-place-item/list-place-item.component';
import type { IPlace } from '../../interfaces/place';
import type { PagedList } from '../backend/paged-list';
import { PlaceService } from './place.service';

export type KitchenAction = PlaceAction | { action: 'SHOW_OPTIONS' | 'SHARE'; place: IPlace };

/** Carries out what the cards in a list of kitchens report. For the providers of the page with that list. */
@Injectable()
export class KitchenActions {
  private readonly srvPlace = inject(PlaceService);
  private readonly stack = inject(NavStack);

  async onActionPerform({ action, place }: KitchenAction, list: PagedList<IPlace>): Promise<void> {
    switch (action) {
      case 'SHOW_DETAILS':
        await this.openPlace(place);
        break;
      case 'SUBSCRIBE':
      case 'UNSUBSCRIBE':
        await this.updatePlace(place, action === 'SUBSCRIBE', list);
        break;
      case 'SHOW_OPTIONS':
        await this.openOptions(place, list);
        break;
      case 'SHARE':
        this.srvPlace.sharePlace(place);
        break;
    }
  }

  openPlace(place: IPlace): Promise<boolean> {
    return this.stack.push('PlaceDetailsPage', { place });
  }

  /** The card shows the new state already; it goes back to the old one if the server does not take it. */
  private async updatePlace(place: IPlace, isFollowed: boolean, list: PagedList<IPlace>): Promise<void> {
    place.isLoading = true;
    const isSubscribed = await this.srvPlace.follow(place, isFollowed);
    // The list may have been loaded anew meanwhile, and may have the kitchen once for each location.
    const rows = list.rows.filter(({ id }) => id === place.id);
    rows.forEach((row) => Object.assign(row, { isLoading: false, isSubscribed }));
  }

  private async openOptions(place: IPlace, list: PagedList<IPlace>): Promise<void> {
    try {
      if ((await this.srvPlace.openPlaceOptions(place)) !== 'block') return;
      await this.srvPlace.blockPlace(place);
    } catch {
      return; // closed, declined or refused
    }
    place.isBlocked = true;
    list.rows = list.rows.filter(({ id }) => id !== place.id);
  }
}
