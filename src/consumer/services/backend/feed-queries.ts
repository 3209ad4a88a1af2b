/*
 * Turns the options of a feed into the query parameters of its endpoint. Three of the builders add
 * their own names and defaults to a common part of search term, position and paging; the one for
 * followed kitchens writes out its whole query. Blank text gives way to a default, while numbers
 * pass through as they are.
 */
import type { IFeedOptions } from '../../interfaces/feed-options';
import type { Query } from './backend-client';

/**
 * The direction is read from sortBy here, whereas comingSoonQuery reads it from orderByDirection.
 */
export function menuFeedQuery(options: IFeedOptions): Query {
  return {
    ...searchNearby(options),
    filterCategories: options.categoryList ?? '',
    radiusInMeters: options.radius,
    subscriptionLevel: options.offersType,
    orderBy: textOr('date', options.orderBy),
    orderByDirection: textOr('desc', options.sortBy),
    categoryType: textOr('food', options.categoryType),
    feedType: textOr('featured', options.feedType),
    groupDeals: true,
  };
}

export function comingSoonQuery(options: IFeedOptions): Query {
  return {
    ...searchNearby(options),
    searchInCategories: options.categoryList ?? '',
    radiusInMeters: options.radius,
    searchType: textOr('', options.searchType),
    orderBy: textOr('', options.orderBy),
    orderByDirection: textOr('', options.orderByDirection),
    groupDeals: options.groupDeals,
  };
}

/**
 * businessType gets no default, so a null reaches the query as null.
 */
export function kitchenFeedQuery(options: IFeedOptions): Query {
  return {
    ...searchNearby(options),
    searchInCategories: options.categoryList ?? '',
    radiusInMeters: options.radius,
    searchType: options.businessType,
    orderBy: textOr('date', options.orderBy),
    orderByDirection: textOr('desc', options.sortBy),
  };
}

/**
 * The direction is ascending and the categories are blank whatever the options say.
 */
export function followedKitchensQuery(options: IFeedOptions): Query {
  return {
    searchTerm: textOr('', options.searchTerm),
    longitude: options.longitude,
    latitude: options.latitude,
    pageNumber: options.pageNumber,
    pageSize: options.pageSize,
    searchInCategories: '',
    orderByDirection: 'asc',
    // The server knows this one by its lower-case name.
    orderby: options.orderBy,
  };
}

/**
 * Only the search term is checked; a null longitude stays null.
 */
function searchNearby({ searchTerm, latitude, longitude, pageNumber, pageSize }: IFeedOptions): Query {
  return { searchTerm: textOr('', searchTerm), latitude, longitude, pageNumber, pageSize };
}

/** The text unchanged, unless it is missing or holds nothing but spaces. */
function textOr(otherwise: string, text: string | undefined): string {
  return text?.trim() ? text : otherwise;
}
