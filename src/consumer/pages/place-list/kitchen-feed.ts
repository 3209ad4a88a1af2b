/*
 * Holds what shapes the kitchen list (position, search text, categories, order) and turns it into
 * paged requests. Each request reads these fields when it is made, so whoever changes one has to
 * restart the list afterwards. There is one loader per entry of the feed sequence; PagedList calls
 * them with page numbers and collects the rows.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { type Observable, map } from 'rxjs';
import type { Point } from '../../../base/distance';
import { Modals } from '../../../navigation/modals';
import type { ICategory } from '../../interfaces/category';
import type { IPlace } from '../../interfaces/place';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type LoadResult, type Page, PagedList, itemsOf } from '../../services/backend/paged-list';
import { keepNearest, toKitchenRow } from '../../services/kitchens/kitchen-rows';

const PAGE_SIZE = 40;
const MIN_SEARCH_LENGTH = 3;

/** The kitchens near the customer: those followed first, then those of followed categories, then all. */
@Injectable()
export class KitchenFeed {
  /**
   * Must be set before the list is first loaded.
   */
  coords?: Point;
  searchQuery = '';
  /** The list shows what was searched for. */
  searched = false;
  /** Ids separated by commas. */
  selectedCategory = '';
  orderby = 'distance';
  categories: (ICategory & { imageUrl?: string })[] = [];
  /**
   * The loaders reach the API service only when called, so this field can be initialised before
   * srvGW below.
   */
  readonly list = new PagedList<IPlace>(
    Constants.PlacesFeedSequence.map(
      ({ placesType }) =>
        (pageNumber) =>
          this.getPlacesFeed(placesType, pageNumber),
    ),
    keepNearest,
  );

  private readonly srvGW = inject(GullwingApiService);
  private readonly modals = inject(Modals);

  constructor() {
    // Stops the list when the page that provides this feed goes away.
    inject(DestroyRef).onDestroy(() => this.list.cancel());
  }

  /** Pulling the list down also takes the categories off it. */
  refresh(isPulled = false): Promise<LoadResult> {
    // With '3,5' chosen, a pull clears the choice and restarts. A pull without a choice, or a call
    // without the flag, refreshes and keeps the other settings.
    const isFiltered = isPulled && this.selectedCategory !== '';
    if (isFiltered) this.selectedCategory = '';
    return isFiltered ? this.list.restart() : this.list.refresh();
  }

  async search(): Promise<void> {
    // Spaces around the text don't count: ' ab ' has a length of 2 and is no search.
    const isSearch = this.searchQuery.trim().length >= MIN_SEARCH_LENGTH;
    // Too short a text matters only if search results are showing: then the list restarts without
    // a search term. Otherwise typing the first letters asks for nothing.
    if (!isSearch && !this.searched) return;
    this.searched = isSearch;
    await this.list.restart();
  }

  async openFilters(): Promise<void> {
    const chosen = await this.modals.open('CategoriesSelectionPage', { preSelect: this.selectedCategory });
    // A dialog closed without a result changes nothing, whereas an empty selection is truthy and
    // clears the filter.
    if (chosen) await this.filterByCategory(chosen);
  }

  async filterByCategory(categories: ICategory[]): Promise<void> {
    this.selectedCategory = categories.map(({ id }) => id).join(',');
    await this.list.restart();
  }

  async openMoreFilters(): Promise<void> {
    const choice = await this.modals.open('PlacesFilterPage', { preselect: true, orderby: this.orderby });
    // Choosing the same order again doesn't reload the list.
    if (!choice || choice.orderby === this.orderby) return;
    this.orderby = choice.orderby;
    await this.list.restart();
  }

  /** Uncalled: what the kitchens nearby cook, with white pictures. */
  async getCategories(): Promise<void> {
    const { latitude = null, longitude = null } = this.coords ?? {};
    const reply = await answerTo(this.srvGW.getPlacesCategories(latitude, longitude));
    // A failed or empty reply keeps the categories known so far.
    if (reply?.status !== 'ok' || !reply.data.length) return;
    this.categories = reply.data.map((category) => ({
      ...category,
      imageUrl: category.iconUrl?.replace('.svg', '-white.png'),
    }));
  }

  private getPlacesFeed(placesType: string | null, pageNumber: number): Observable<Page<IPlace>> {
    const { coords, orderby } = this;
    // Thrown at once when the loader is called, not delivered through the observable.
    if (!coords) throw new Error('No position');
    // Dates are sorted newest first, any other order ascending. The query is sent only while
    // `searched` holds, so half-typed text doesn't leak into the loading of further pages.
    const request = this.srvGW.getPlacesfeed({
      latitude: coords.latitude,
      longitude: coords.longitude,
      pageNumber,
      pageSize: PAGE_SIZE,
      searchTerm: this.searched ? this.searchQuery : '',
      categoryList: this.selectedCategory,
      radius: 0,
      orderBy: orderby,
      sortBy: orderby === 'date' ? 'desc' : 'asc',
      businessType: placesType,
    });
    // A full page of 40 suggests there is more, while 39 ends the feed. If the last page has
    // exactly 40, one more request follows and comes back empty. The rows are built with the same
    // point that was sent, even if coords has changed since.
    return request.pipe(
      map(itemsOf),
      map((kitchens) => ({
        rows: kitchens.map((kitchen) => toKitchenRow(kitchen, coords)),
        hasNext: kitchens.length === PAGE_SIZE,
      })),
    );
  }
}
