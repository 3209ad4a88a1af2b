import type { IHouseRule } from './house-rule';
import type { IOfferMedia } from './offer';

/** A kitchen at one of its locations, as customers see it. */
export interface IPlace {
  id: number;
  key: string;
  profileThumb: string | null;
  profileCover: string | null;
  name: string;
  locationName: string;
  locationKey: string;
  description: string;
  address1: string;
  address2: string;
  phone: string;
  landLinePhone: string | null;
  country: string;
  city: string;
  state: string;
  zipCode: string;
  latitude: number;
  longitude: number;
  shareUrl: string | null;
  isSubscribed: boolean;
  subscribersCount: number | null;
  yelpRating: number;
  yelpId: string | null;
  googleRating: number;
  googlePlaceId: string | null;
  gwRating: number;
  webAddress: string;
  /** JSON text of `IWorkingHours`, sometimes encoded twice. */
  workingHours: string | null;
  activeOffers: number | null;
  dateAdded: string | null;
  isBlocked: boolean;
  isRemoteLocation: boolean;
  /** JSON text of an `IRemoteAddress`. */
  remoteAddress: string;
  closedForOrders: boolean;
  code: null;
  /** The account of the host; -1 in a record made from a menu. */
  customerId: number;
  deliveryActive: boolean;
  /** Cents. */
  deliveryFee: number;
  /** "self": the kitchen; "kitchnest": a courier. */
  deliveryHandler: string;
  pickupActive: boolean;
  /** JSON text of a list of photos. */
  dineInPhotos: string | null;
  seatingCapacity: number;
  /** JSON text of a list of `IHouseRule`. */
  businessRules: string;

  // Missing in a record made from a menu.
  /** JSON text, or what it holds. */
  categoriesList?: string | IPlaceCategories;
  firstName?: string;
  lastName?: string;
  userProfile?: string | null;
  isEmailVerified?: boolean;
  isPhoneVerified?: boolean;
  isGovernmentIdVerified?: boolean;
  businessName?: string;
  businessCurrency?: string;

  // Set by the app.
  /** Metres from the device. */
  distance?: number | null;
  /** Titles, separated by commas. */
  categories?: string;
  dineInPhotosParsed?: IOfferMedia[];
  photo?: string | null;
  parseBusinessRules?: IHouseRule[];
  isLoading?: boolean;
}

export interface IPlaceCategories {
  data: { categoryId: number; categoryTitle: string }[];
}
