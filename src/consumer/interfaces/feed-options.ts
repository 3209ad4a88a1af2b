/** What the menu feed and the lists of kitchens are asked for. Each of them reads only some of this. */
export interface IFeedOptions {
  /** null until the device has a position. */
  latitude: number | null;
  longitude: number | null;
  /** From 1. */
  pageNumber: number;
  pageSize: number;
  searchTerm?: string;
  /** Ids, or their text joined by commas. */
  categoryList?: number[] | string;
  /** Metres; 0 leaves it to the server. */
  radius?: number;
  /** Such as "expiring_soon", "date", "distance" or "name". */
  orderBy?: string;
  sortBy?: string;
  /** Whose menus: an entry of `Constants.OffersFeedSequence`. */
  offersType?: string;
  categoryType?: string;
  feedType?: string;
  /** Which kitchens: an entry of `Constants.PlacesFeedSequence`. */
  businessType?: string | null;

  // Only for the menus that are coming soon.
  searchType?: string;
  orderByDirection?: string;
  groupDeals?: boolean;
}
