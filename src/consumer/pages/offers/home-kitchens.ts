/*
 * Loads the kitchens around the customer's position page by page, through a sequence of place
 * types. The filters and the position come from the menu feed, so that feed has to hold them
 * before a refresh. Each answer is turned into rows together with a verdict whether the page was
 * full, and the paged list uses this to go on with the same type or turn to the next. The first
 * refresh that ends as loaded also starts a chain of fetches that is not repeated during the life
 * of this instance.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { type Observable, map } from 'rxjs';
import { BusinessService } from '../../../biz/providers/business.service';
import type { IBusiness } from '../../interfaces/business';
import type { IPlace } from '../../interfaces/place';
import { UserSync } from '../../services/account/user-sync';
import { Constants } from '../../services/backend/constants';
import { CurrencyService } from '../../services/backend/currency.service';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type Page, PagedList, itemsOf } from '../../services/backend/paged-list';
import { type KitchenAction, KitchenActions } from '../../services/kitchens/kitchen-actions';
import { keepNearest, toKitchenRow } from '../../services/kitchens/kitchen-rows';
import { Categories } from '../../services/menus/categories';
import { Badges } from '../../services/state/badges';
import { MenuFeed } from './menu-feed';

/**
 * Asked for in every request, even where fewer kitchens already count as a full page.
 */
const PAGE_SIZE = 5;
/** A page counts as full with fewer kitchens where no menus are on offer. */
const FULL_WITHOUT_MENUS = 3;

/** The kitchens near a customer who has just logged in, and what the app fetches once for that customer. */
@Injectable()
export class HomeKitchens {
  /** The one in which the customer is a host. */
  kitchen?: IBusiness;

  private readonly srvGW = inject(GullwingApiService);
  private readonly categories = inject(Categories);
  private readonly userSync = inject(UserSync);
  private readonly badges = inject(Badges);
  private readonly srvCurrencies = inject(CurrencyService);
  private readonly srvBusiness = inject(BusinessService);
  private readonly feed = inject(MenuFeed);
  private readonly actions = inject(KitchenActions);
  /**
   * One loader for each place type, in the order of the sequence. A loader reads the feed only
   * when it is called, so a later page goes out with the filters and position of that moment.
   */
  private readonly list = new PagedList<IPlace>(
    Constants.PlacesFeedSequence.map(
      ({ placesType }) =>
        (pageNumber) =>
          this.getPlacesFeed(placesType, pageNumber),
    ),
    keepNearest,
  );
  private isOneTimeActionsInit = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.release());
  }

  get isRequesting(): boolean {
    return this.list.isLoading;
  }

  async refreshKitchens(): Promise<void> {
    // A search goes straight to the last type: with three types the index is 2, and the first two
    // are never asked.
    const feedIndex = this.feed.searchQuery ? Constants.PlacesFeedSequence.length - 1 : 0;
    if ((await this.list.restart(feedIndex)) === 'loaded') await this.oneTimeFetchData();
  }

  /**
   * The field is filled only here, so it stays undefined until the first call and needs another
   * call to take over a different business.
   */
  refreshMyActiveKitchen(): void {
    this.kitchen = this.srvBusiness.get();
  }

  /** Uncalled: what a card of a kitchen reports. */
  onActionPerform(action: KitchenAction): Promise<void> {
    return this.actions.onActionPerform(action, this.list);
  }

  release(): void {
    this.list.cancel();
  }

  private async oneTimeFetchData(): Promise<void> {
    if (this.isOneTimeActionsInit) return;
    // Set before the first await, so a second refresh that ends meanwhile does not start the chain
    // again. If one step fails, those after it are skipped and not made up for later.
    this.isOneTimeActionsInit = true;
    await this.categories.getAllCats();
    await this.srvCurrencies.get();
    await this.userSync.updateUserInfo();
    await this.badges.clearBadges();
  }

  private getPlacesFeed(businessType: string | null, pageNumber: number): Observable<Page<IPlace>> {
    const { coords, categoryList, orderby, sortBy, hasNearbyMenus } = this.feed;
    // One by one: a browser's coordinates have no properties of their own.
    const position = { latitude: coords?.latitude ?? null, longitude: coords?.longitude ?? null };
    const request = this.srvGW.getPlacesfeed({
      ...position,
      pageNumber,
      pageSize: PAGE_SIZE,
      searchTerm: '',
      categoryList,
      radius: 0,
      orderBy: orderby,
      sortBy,
      businessType,
    });
    // With menus nearby, four kitchens are not a full page (4 >= 5 is false) and the list turns to
    // the next type; without menus the same four are enough (4 >= 3). The rows get the same
    // position that was sent, with nulls where none is known.
    return request.pipe(
      map(itemsOf),
      map((kitchens) => ({
        rows: kitchens.map((kitchen) => toKitchenRow(kitchen, position)),
        hasNext: kitchens.length >= (hasNearbyMenus ? PAGE_SIZE : FULL_WITHOUT_MENUS),
      })),
    );
  }
}
