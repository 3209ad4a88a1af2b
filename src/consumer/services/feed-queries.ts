import type { IFeedOptions } from '../interfaces/feed-options';
import type { Query } from './backend-client';

export function menuFeedQuery(options: IFeedOptions): Query {
  return {
    searchTerm: searchTerm(options),
    latitude: options.latitude,
    longitude: options.longitude,
    pageNumber: options.pageNumber,
    pageSize: options.pageSize,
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
    searchTerm: searchTerm(options),
    latitude: options.latitude,
    longitude: options.longitude,
    pageNumber: options.pageNumber,
    pageSize: options.pageSize,
    searchInCategories: options.categoryList ?? '',
    radiusInMeters: options.radius,
    searchType: textOr('', options.searchType),
    orderBy: textOr('', options.orderBy),
    orderByDirection: textOr('', options.orderByDirection),
    groupDeals: options.groupDeals,
  };
}

export function kitchenFeedQuery(options: IFeedOptions): Query {
  return {
    searchTerm: searchTerm(options),
    latitude: options.latitude,
    longitude: options.longitude,
    pageNumber: options.pageNumber,
    pageSize: options.pageSize,
    searchInCategories: options.categoryList ?? '',
    radiusInMeters: options.radius,
    searchType: options.businessType,
    orderBy: textOr('date', options.orderBy),
    orderByDirection: textOr('desc', options.sortBy),
  };
}

export function followedKitchensQuery(options: IFeedOptions): Query {
  return {
    searchTerm: searchTerm(options),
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

function searchTerm(options: IFeedOptions): string {
  return textOr('', options.searchTerm);
}

/** The text unchanged, unless it is missing or holds nothing but spaces. */
function textOr(otherwise: string, text: string | undefined): string {
  return text?.trim() ? text : otherwise;
}
