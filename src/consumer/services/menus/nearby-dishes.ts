import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IApiResponse, IPaged } from '../../interfaces/api-response';
import type { IFeedOptions } from '../../interfaces/feed-options';
import type { IOffer } from '../../interfaces/offer';
import { Constants } from '../backend/constants';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { type IPosition, LocationService } from '../device/location.service';
import { Menus } from './menus';

export const FEED_PAGE_SIZE = 30;

interface Surroundings {
  coords: IPosition['coords'];
  hasNearbyMenus: boolean;
  /** Of the feed, if it is on its way already. */
  firstPage?: Promise<IApiResponse<IPaged<IOffer>>>;
}

/** Where the customer is, and whether anybody cooks there. */
@Injectable({ providedIn: 'root' })
export class NearbyDishes {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvLocation = inject(LocationService);
  private readonly menus = inject(Menus);
  private early?: Promise<Surroundings>;

  /** Asks for what the home tab will want first, while that is still drawn. */
  askEarly(permissionsChecked: Promise<unknown>): void {
    this.early = permissionsChecked
      .catch(() => undefined)
      .then(() => this.find())
      .then((found) => ({ ...found, firstPage: found.hasNearbyMenus ? this.askForDishes(found) : undefined }));
  }

  /** The first answer may be on its way since the start. */
  lookAround(): Promise<Surroundings> {
    const { early } = this;
    this.early = undefined;
    return early ?? this.find();
  }

  private async find(): Promise<Surroundings> {
    const { coords } = await this.srvLocation
      .getCurrentLocation({}, true)
      .catch(() => this.srvLocation.getLastLocation());
    // Without an answer the feed itself may still have one.
    return { coords, hasNearbyMenus: (await this.menus.nearbyMenus(coords)) !== false };
  }

  private askForDishes({ coords }: Surroundings): Surroundings['firstPage'] {
    const page = firstValueFrom(this.srvGW.getOffersfeed(plainFeed(coords)));
    page.catch(() => undefined); // the list tells of it
    return page;
  }
}

/** The first page of the dishes nearby, neither searched nor filtered. */
export const plainFeed = ({ latitude, longitude }: Pick<IFeedOptions, 'latitude' | 'longitude'>) => ({
  ...Constants.OffersFeedSequence[0],
  latitude,
  longitude,
  pageNumber: 1,
  pageSize: FEED_PAGE_SIZE,
  searchTerm: '',
  categoryList: '',
  radius: 0,
  orderBy: 'expiring_soon',
  sortBy: 'desc',
});
