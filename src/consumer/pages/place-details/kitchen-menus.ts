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
    this.hasFailed = false;
    if (!coords) {
      this.isReqHistory = false;
      return this.fail();
    }
    const point = { latitude: coords.latitude ?? null, longitude: coords.longitude ?? null };
    const now = this.srvGW.getSinglePlaceDeals({ place, pageNumber: 1, pageSize: 50 }, point);
    try {
      this.kitchenMenus = itemsOf(await firstValueFrom(now));
    } catch {
      this.fail();
    }
    this.isReqDeals = false;
    const before = this.srvGW.getKitchenOldMenus({ place, pageNumber: 1, pageSize: 10 }, point);
    this.kitchenMenusHistory = await firstValueFrom(before).then(itemsOf, () => []);
    this.isReqHistory = false;
  }

  updateOffer(offer: IOffer): void {
    this.kitchenMenus = this.kitchenMenus.map((menu) => (menu.id === offer.id ? offer : menu));
  }

  /** Uncalled: */
  remove(isGone: (menu: IOffer) => boolean): void {
    this.kitchenMenus = this.kitchenMenus.filter((menu) => !isGone(menu));
  }

  private fail(): void {
    this.hasFailed = true;
    this.isReqDeals = false;
  }
}
