/*
 * Loads a kitchen's present dishes and then its earlier ones, and keeps both lists for the page.
 * Each list has its own flag that stays true until its request is settled, so the present dishes
 * can be shown while the history is still loading.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { Point } from '../../../base/distance';
import type { IOffer } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { itemsOf } from '../../services/backend/paged-list';

/** What a kitchen serves now, and what it served before. */
@Injectable()
export class KitchenMenus {
  kitchenMenus: IOffer[] = [];
  kitchenMenusHistory: IOffer[] = [];
  isReqDeals = true;
  isReqHistory = true;
  /** The dishes could not be asked for: without a position, or without an answer. */
  hasFailed = false;

  private readonly srvGW = inject(GullwingApiService);

  async load(place: Pick<IPlace, 'id' | 'locationKey'>, coords: Point | undefined): Promise<void> {
    const now = coords && this.srvGW.getSinglePlaceDeals({ place, pageNumber: 1, pageSize: 50 }, coords);
    // A missing position and a failed request both end as undefined, whereas an empty list is a
    // valid answer and no failure.
    const menus = now && (await firstValueFrom(now).then(itemsOf, () => undefined));
    this.kitchenMenus = menus ?? [];
    this.hasFailed = !menus;
    this.isReqDeals = false;

    const before = coords && this.srvGW.getKitchenOldMenus({ place, pageNumber: 1, pageSize: 10 }, coords);
    // A history that fails becomes an empty list and leaves hasFailed as it is.
    this.kitchenMenusHistory = before ? await firstValueFrom(before).then(itemsOf, () => []) : [];
    this.isReqHistory = false;
  }

  updateOffer(offer: IOffer): void {
    // The dish keeps its place in the list; an offer with an unknown id changes nothing.
    this.kitchenMenus = this.kitchenMenus.map((menu) => (menu.id === offer.id ? offer : menu));
  }

  /** Uncalled: */
  remove(isGone: (menu: IOffer) => boolean): void {
    this.kitchenMenus = this.kitchenMenus.filter((menu) => !isGone(menu));
  }
}
