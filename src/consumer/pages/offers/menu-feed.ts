import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type Observable, from, map } from 'rxjs';
import { Modals } from '../../../navigation/modals';
import type { ICategory } from '../../interfaces/category';
import type { IOffer } from '../../interfaces/offer';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type Page, PagedList, itemsOf } from '../../services/backend/paged-list';
import { FEED_PAGE_SIZE, NearbyDishes, plainFeed } from '../../services/menus/nearby-dishes';
import type { OfferItemAction } from '../../services/menus/offer.service';
import { UserService } from '../../services/state/user.service';
import { processFeedItems, setCurrentSlot, setExpired } from './feed-items';

/** Looks busy until it is told that the work has ended. */
export interface Indicator {
  complete(): unknown;
}

/** The menus on offer near the customer, and what narrows them down. */
@Injectable()
export class MenuFeed {
  coords: { latitude: number | null; longitude: number | null } | null = null;
  hasNearbyMenus = true;
  /** Off from the end of the feed to the next full refresh. */
  enableInfiniteScroller = true;
  isLoadingMore = false;
  /** Until the first menus have arrived. */
  canGoBack = false;
  selectedCats: ICategory[] = [];
  /** The categories of the menus nearby. */
  listCat: ICategory[] = [];
  isLoadingCapsules = false;
  isSearchingThroughCats = false;
  searchQuery = '';
  orderby = 'expiring_soon';
  readonly sortBy = 'desc';

  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly nearby = inject(NearbyDishes);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly destroyRef = inject(DestroyRef);
  private readonly list = new PagedList<IOffer>(
    Constants.OffersFeedSequence.map((entry) => (pageNumber) => this.getOffersFeed(entry, pageNumber)),
  );
  private firstPage: Awaited<ReturnType<NearbyDishes['lookAround']>>['firstPage'];
  private isCounting = false;
  private isSearched = false;
  /** The day of the menus that are shown. */
  private day = '';

  constructor() {
    this.destroyRef.onDestroy(() => this.release());
  }

  get lstOffers(): readonly IOffer[] {
    return this.list.rows;
  }

  /** An empty list says nothing about the menus nearby then. */
  get hasFailed(): boolean {
    return this.list.hasFailed;
  }

  get isMissing(): boolean {
    return this.list.isMissing;
  }

  get isOfToday(): boolean {
    return this.day === new Date().toDateString();
  }

  get isRequesting(): boolean {
    return this.isCounting || this.list.isLoading;
  }

  /** The ids of the category filter. */
  get categoryList(): string {
    return this.selectedCats.map(({ id }) => id).join();
  }

  private get searchTerm(): string {
    return this.searchQuery.trim().length > 2 ? this.searchQuery : '';
  }

  isSelected({ id }: ICategory): boolean {
    return this.selectedCats.some((cat) => cat.id === id);
  }

  /** Finds out anew where the customer is and what there is nearby. Resolves with the first page. */
  async refreshAll(refresher?: Indicator): Promise<void> {
    if (refresher) this.selectedCats = [];
    this.isCounting = true;
    const { day } = this;
    this.day = new Date().toDateString(); // from now on, or a return to the app meanwhile would ask for all of it again
    const { coords, hasNearbyMenus, firstPage } = await this.nearby.lookAround();
    this.isCounting = false;
    if (this.destroyRef.destroyed) return;

    this.coords = coords;
    this.hasNearbyMenus = hasNearbyMenus;
    this.firstPage = this.categoryList ? undefined : firstPage;
    this.enableInfiniteScroller = true;
    void this.loadCapsules();
    if (this.hasNearbyMenus) await this.list.refresh();
    else this.list.clear();
    refresher?.complete();
    if (this.hasFailed) this.day = day;
  }

  /** Starts the list over with the present filter, text and position. */
  async refreshOffers(): Promise<void> {
    if (this.hasNearbyMenus) await this.list.restart();
    else this.list.clear();
  }

  async loadMore(indicator: Indicator): Promise<void> {
    if (!this.isRequesting) await this.loadNextPage();
    indicator.complete();
  }

  /** A text of one or two letters searches for nothing: it only ends the search before. */
  async search(): Promise<void> {
    if (!this.searchTerm && !this.isSearched) return;
    this.isSearched = this.searchTerm !== '';
    await this.list.restart();
  }

  async clearSearch(): Promise<void> {
    this.isSearched = false;
    await this.list.restart();
  }

  /** The search row was closed. */
  async endSearch(): Promise<void> {
    if (!this.isSearched) return;
    this.isSearched = false;
    await this.refreshOffers();
  }

  selectCat(cat: ICategory): Promise<void> {
    this.isSearchingThroughCats = true;
    return this.onCategorySliderAction({ action: 'CHANGE_CATEGORY', categories: [cat] });
  }

  /** Takes each of the categories into the filter, or out of it if it is there. */
  async onCategorySliderAction({ action, categories }: { action: string; categories: ICategory[] }): Promise<void> {
    if (action !== 'CHANGE_CATEGORY') return;
    const others = this.selectedCats.filter(({ id }) => !categories.some((cat) => cat.id === id));
    this.selectedCats = [...others, ...categories.filter((cat) => !this.isSelected(cat))];
    await this.refreshOffers();
  }

  async openCategoriesFilter(): Promise<void> {
    const chosen = await this.modals.open('CategoriesSelectionPage', { preSelect: this.categoryList });
    if (!chosen) return;
    this.selectedCats = chosen.filter(({ id }, index) => chosen.findIndex((cat) => cat.id === id) === index);
    await this.refreshOffers();
  }

  /** Uncalled: lets the customer choose the order of the menus and how they are laid out. */
  async openMoreFilters(): Promise<void> {
    const user = this.srvUser.get();
    const { orderby } = this;
    const choice = await this.modals.open('OffersFilterPage', {
      preselect: true,
      orderby,
      viewType: user.config.viewType,
    });
    if (!choice) return;
    user.config.viewType = choice.viewType;
    this.srvUser.save();
    if (choice.orderby === orderby) return;
    this.orderby = choice.orderby;
    await this.refreshOffers();
  }

  /** Takes over what other pages changed. The next page to open a menu reads it there. */
  follow({ action, offer, place }: OfferItemAction): void {
    switch (action) {
      case 'REMOVE_OFFER':
        this.removeOffer(offer);
        break;
      case 'UPDATE_OFFER':
        this.updateOffer(offer);
        break;
      case 'ADDED_TO_WISHLIST':
      case 'REMOVED_FROM_WISHLIST':
        for (const menu of this.lstOffers) if (menu.id === offer.id) menu.isWishList = offer.isWishList;
        break;
      case 'BUSINESS_SUBSCRIPTION_CHANGED':
        this.offerBusinessSubscriptionChanged(offer?.businessId ?? place!.id, Boolean((offer ?? place!).isSubscribed));
        break;
    }
  }

  /** Takes the place of the menu with its id. */
  updateOffer(offer: IOffer): void {
    this.list.rows = this.lstOffers.map((menu) => (menu.id === offer.id ? offer : menu));
  }

  remove(isGone: (offer: IOffer) => boolean): void {
    this.list.rows = this.lstOffers.filter((menu) => !isGone(menu));
  }

  release(): void {
    this.list.cancel();
  }

  private offerBusinessSubscriptionChanged(businessId: number, isSubscribed: boolean): void {
    for (const menu of this.lstOffers.filter((menu) => menu.businessId === businessId)) {
      for (const each of [menu, ...(menu.offers ?? [])]) each.isSubscribed = isSubscribed;
    }
  }

  /** A menu that was updated may stand for a whole group again. */
  private removeOffer({ id }: IOffer): void {
    const menus = this.lstOffers.flatMap((menu) => (menu.offers?.length ? menu.offers : menu));
    const removed = menus.find((menu) => menu.id === id);
    if (removed) removed.isBlocked = true;
  }

  private async loadNextPage(): Promise<void> {
    if (!this.hasNearbyMenus || !this.list.hasNext) {
      this.enableInfiniteScroller = false;
      return;
    }
    this.isLoadingMore = true;
    await this.list.loadMore();
    this.isLoadingMore = false;
  }

  private async loadCapsules(): Promise<void> {
    const { latitude, longitude } = this.coords!;
    this.isLoadingCapsules = true;
    const reply = await answerTo(this.srvGW.getCatsByOffers(latitude, longitude));
    this.isLoadingCapsules = false;
    if (reply?.status === 'ok') this.listCat = reply.data;
  }

  private getOffersFeed(
    entry: (typeof Constants.OffersFeedSequence)[number],
    pageNumber: number,
  ): Observable<Page<IOffer>> {
    const { firstPage, searchTerm, categoryList, orderby: orderBy } = this;
    this.firstPage = undefined;
    const options = { ...plainFeed(this.coords!), ...entry, pageNumber, searchTerm, categoryList, orderBy };
    const request = firstPage ? from(firstPage) : this.srvGW.getOffersfeed(options);
    return request.pipe(map((reply) => this.takePage(itemsOf(reply))));
  }

  private takePage(items: IOffer[]): Page<IOffer> {
    this.canGoBack = false;
    const rows = processFeedItems(items);
    for (const menu of rows) {
      setExpired(menu, (key) => this.translate.instant(key));
      setCurrentSlot(menu);
    }
    return { rows, hasNext: rows.length >= FEED_PAGE_SIZE };
  }
}
