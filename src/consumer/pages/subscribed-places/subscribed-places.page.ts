/*
 * Loads the kitchens the customer follows and, when that load succeeds with none, a list of
 * suggestions. Opening the page, searching, sorting and pulling all lead to resetSubscribedPlaces,
 * which settles the position first and then reloads the followed list. Both lists build their
 * requests from the options getter, which reads the position, sort order and search state at the
 * moment of the call, so a handler has to change that state before it starts a reload.
 */
import { Component, DestroyRef, type OnInit, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { type Observable, map } from 'rxjs';
import type { Point } from '../../../base/distance';
import { closePage } from '../../../navigation/close-page';
import { KitchenCards } from '../../components/kitchen-cards/kitchen-cards.component';
import { ListEnd } from '../../components/list-end/list-end.component';
import type { PlaceAction } from '../../components/list-place-item/list-place-item.component';
import { LoadFailed } from '../../components/load-failed/load-failed.component';
import { PageHead } from '../../components/page-head/page-head.component';
import { SearchBar } from '../../components/search-bar/search-bar.component';
import { SkeletonPlacesComponent } from '../../components/skeleton-places/skeleton-places.component';
import { EOrderBy, EPages } from '../../interfaces/enums';
import type { IFeedOptions } from '../../interfaces/feed-options';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type Page, PagedList, appendNew, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { LocationService } from '../../services/device/location.service';
import { KitchenActions } from '../../services/kitchens/kitchen-actions';
import { toKitchenRow } from '../../services/kitchens/kitchen-rows';
import { Tabs } from '../../services/state/tabs';

const PAGE_SIZE = 40;
/**
 * Counted after trimming: " ab " has two characters and starts no search, "abc" does.
 */
const MIN_SEARCH_LENGTH = 3;

/** Uncalled: the kitchens that the customer follows, and some to follow for those who follow none. */
@Component({
  selector: 'page-subscribed-places',
  imports: [
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    KitchenCards,
    ListEnd,
    LoadFailed,
    PageHead,
    SearchBar,
    SkeletonPlacesComponent,
    TranslatePipe,
  ],
  providers: [KitchenActions],
  templateUrl: './subscribed-places.page.html',
  styles: `
    app-search-bar {
      flex: 1;
    }
    .kitchens {
      padding-block: var(--space-2) 26px;
    }
  `,
})
export class SubscribedPlacesPage implements OnInit {
  protected coords?: Point;
  protected isLocating = true;
  protected searchQuery = '';
  protected showSearch = false;
  protected showFilters = false;
  protected orderby: string = EOrderBy.NEAREST;
  protected readonly orders = [
    { value: EOrderBy.NEWEST, text: 'NEWEST' },
    { value: 'name', text: 'NAME' },
    { value: EOrderBy.NEAREST, text: 'NEAREST' },
  ];
  protected readonly followed = new PagedList<IPlace>(
    [(pageNumber) => this.getFollowed(pageNumber)],
    appendNew(({ id, locationKey }) => id + locationKey),
  );
  /** Grows with each load that finds no followed kitchens. */
  protected readonly suggested = new PagedList<IPlace>([() => this.getSuggested()]);
  protected readonly actions = inject(KitchenActions);
  protected readonly close = closePage();

  /**
   * Whether the text counts as a search: options sends searchQuery while this is true and an empty
   * term otherwise.
   */
  private isSearched = false;
  private readonly searchBar = viewChild(SearchBar);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvLocation = inject(LocationService);
  private readonly tabs = inject(Tabs);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.followed.cancel();
      this.suggested.cancel();
    });
  }

  async ngOnInit(): Promise<void> {
    await this.resetSubscribedPlaces();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.SUBSCRIBE_BUSINESSES);
  }

  protected async pull(refresher: IonRefresher): Promise<void> {
    await this.resetSubscribedPlaces(true);
    await refresher.complete();
  }

  /**
   * Opens the bar; hiding it is up to closeSearch. The timer gives Angular a turn to render the
   * bar, which viewChild can find only then, and the optional call covers a bar that is gone
   * again.
   */
  protected toggleSearch(): void {
    this.showSearch = true;
    setTimeout(() => this.searchBar()?.focus());
  }

  /**
   * Typing "piz" reloads with the term. Cutting it to "pi" reloads once more, without a term,
   * because isSearched was still true; a further cut to "p" returns at once.
   */
  protected async search(): Promise<void> {
    const isSearch = this.searchQuery.trim().length >= MIN_SEARCH_LENGTH;
    if (!isSearch && !this.isSearched) return;
    this.isSearched = isSearch;
    await this.resetSubscribedPlaces();
  }

  /**
   * Empties the text before calling search, which then sees length 0 and reloads only if a search
   * was in force.
   */
  protected async closeSearch(): Promise<void> {
    this.showSearch = false;
    this.searchQuery = '';
    await this.search();
  }

  protected async toggleSortBy(orderby: string): Promise<void> {
    this.orderby = orderby;
    this.showFilters = false;
    await this.resetSubscribedPlaces();
  }

  protected async onActionPerform(event: PlaceAction): Promise<void> {
    await this.actions.onActionPerform(event, this.followed);
    // Rows marked as loading stay for now, even when not subscribed. filter makes a separate
    // array, so removing rows from the list does not disturb the loop.
    const left = this.followed.rows.filter((row) => !row.isSubscribed && !row.isLoading);
    left.forEach((row) => this.followed.remove(row));
    if (left.length) await this.followed.loadMore(); // a short list can't be scrolled to the next page
  }

  /** Uncalled: */
  async showNearbyPlacesTab(): Promise<void> {
    await this.close();
    this.tabs.selectTab('MORE');
  }

  /**
   * The position is looked up while none is stored and on each pull; otherwise searching and
   * sorting reuse the stored one.
   */
  private async resetSubscribedPlaces(isPulled = false): Promise<void> {
    if (!this.coords || isPulled) {
      this.isLocating = true;
      const position = await this.srvLocation.getCurrentLocation(undefined, isPulled).catch(() => undefined);
      // A failed lookup keeps the previous coordinates. If there were none, coords stays undefined
      // and building a request throws "No position".
      this.coords = position?.coords ?? this.coords;
      this.isLocating = false;
    }
    const result = await (isPulled ? this.followed.refresh() : this.followed.restart());
    // Suggestions are for a load that succeeded with zero rows. Any other result ends here, since
    // an empty list then says nothing about what the customer follows.
    if (result !== 'loaded' || this.followed.rows.length) return;
    this.suggested.cancel();
    await this.suggested.loadMore();
  }

  private getFollowed(pageNumber: number): Observable<Page<IPlace>> {
    // pageNumber comes after the spread so that it replaces the 1 that options holds.
    return this.srvGW.getSubscribedBusinesses({ ...this.options, pageNumber }).pipe(
      map((reply) => ({
        rows: itemsOf(reply).map((kitchen) => this.toRow(kitchen)),
        hasNext: reply.status === 'ok' && Boolean(reply.data.hasNextPage),
      })),
    );
  }

  /**
   * Reports a next page whatever came back, so that loadMore can ask again after a later reset
   * finds nothing followed. The order is descending for NEWEST and ascending for name and NEAREST.
   */
  private getSuggested(): Observable<Page<IPlace>> {
    const sortBy = this.orderby === EOrderBy.NEWEST ? 'desc' : 'asc';
    const options = { ...this.options, radius: 0, businessType: 'subscribed_categories', sortBy };
    return this.srvGW.getPlacesfeed(options).pipe(
      map(itemsOf),
      map((kitchens) => ({ rows: kitchens.map((kitchen) => this.toRow(kitchen)), hasNext: true })),
    );
  }

  /** Without a photo of its own a kitchen shows the app's logo here. */
  private toRow(kitchen: IPlace): IPlace {
    const row = toKitchenRow(kitchen, this.options);
    // Overwrites whatever photo the row already has; a missing or empty list of dine-in photos
    // gives null.
    return Object.assign(row, { photo: row.dineInPhotosParsed?.[0]?.mediaUrl ?? null });
  }

  private get options(): IFeedOptions {
    if (!this.coords) throw new Error('No position');
    return {
      latitude: this.coords.latitude,
      longitude: this.coords.longitude,
      pageNumber: 1,
      pageSize: PAGE_SIZE,
      searchTerm: this.isSearched ? this.searchQuery : '',
      orderBy: this.orderby,
    };
  }
}
