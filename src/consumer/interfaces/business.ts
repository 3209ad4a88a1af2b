import type { ICategory } from './category';
import type { IOfferMedia } from './offer';

/** A kitchen as its host edits it. */
export interface IBusiness {
  /** -1: no kitchen. */
  id: number;
  key: string;
  accountKey: string;
  customerId: number;
  isOwner: boolean;
  businessName: string;
  businessDescription: string;
  businessEmail: string;
  businessPhone: string;
  landLinePhone: string;
  firstName: string;
  lastName: string;
  address1: string;
  address2: string;
  city: string;
  state: string;
  region: string;
  zipCode: string;
  country: string;
  countryISO: string;
  latitude: number;
  longitude: number;
  timezone: string;
  timezoneOffset: number | null;
  localization: string;
  businessCurrency: string;
  profileCover: string | null;
  profileThumb: string | null;
  shareUrl: string;
  webAddress: string;
  marketingUrl: string;
  appointmentUrl: string;
  businessBanner: string;
  businessQRcode: string;
  qrCodeSheetUrl: string;
  emailVerificationCode: string;
  ip: string;
  stripeId: string | null;
  dateAdded: string;
  dateUpdated: string;
  isActive: boolean;
  isDeleted: boolean;
  isEmailVerified: boolean;
  /** Approved: customers see the kitchen. */
  isVerified: boolean;
  isYelpVerified: boolean;
  closedForOrders: boolean;
  gwRating: number;
  googlePlaceId: string | number;
  googleRating: number;
  yelpId: string | null;
  yelpRating: number;
  subscribersCount: number;
  categories: ICategory[];
  pickupActive: boolean;
  deliveryActive: boolean;
  /** "self": the kitchen delivers. */
  deliveryHandler: string;
  /** In cents; in whole units for a currency without decimals. */
  deliveryFee: number | null;
  /** Metres. */
  deliveryRadius: number;
  cashOnDeliveryActive: boolean;
  /** JSON text of `IWorkingHours`. */
  workingHours: string | null;
  /** JSON text of a list of `IHouseRule`. */
  businessRules: string;
  seatingCapacity: number | null;
  /** JSON text of a list of photos. */
  dineInPhotos: string;
  gender: 'any' | 'female' | 'male';

  // Set by the app.
  dineInPhotosParsed: IOfferMedia[];
  pendingOrders: number;
  deliveryOrders: number;
  pickupOrders: number;
  /** This is the active kitchen. */
  selected: boolean;
  /** A switch to this kitchen is under way. */
  isLoading: boolean;
}

/** What a host changes of a kitchen. Only the fields that are there are sent. */
export interface IKitchenChanges extends Partial<Omit<IBusiness, 'categories'>> {
  /** Ids. They count only with `isCategoryUpdated`. */
  categories?: number[];
  isCategoryUpdated?: boolean;
}

/** What a kitchen is made with. */
export interface INewKitchen extends Pick<
  IBusiness,
  | 'businessName'
  | 'businessDescription'
  | 'businessEmail'
  | 'businessCurrency'
  | 'businessRules'
  | 'profileCover'
  | 'profileThumb'
  | 'firstName'
  | 'lastName'
  | 'landLinePhone'
  | 'address1'
  | 'address2'
  | 'city'
  | 'state'
  | 'region'
  | 'zipCode'
  | 'latitude'
  | 'longitude'
  | 'timezone'
  | 'timezoneOffset'
  | 'localization'
  | 'webAddress'
  | 'appointmentUrl'
  | 'workingHours'
  | 'googleRating'
  | 'pickupActive'
  | 'deliveryActive'
  | 'deliveryHandler'
  | 'deliveryFee'
  | 'deliveryRadius'
  | 'cashOnDeliveryActive'
  | 'seatingCapacity'
  | 'dineInPhotos'
  | 'gender'
  | 'customerId'
  | 'isOwner'
> {
  phone: string;
  country: string | null;
  countryIso: string | null;
  categories: number[];
  isCategoryUpdated: boolean;
  googlePlaceId: string | null;
  locationId: string;
  isDistributor: boolean;
  managerEmail: string;
  managerIsRoot: boolean;
  /** The account's password, with which the host's side logs in. Never kept in a kitchen's record. */
  password: string | null;
  isSocialAccount: boolean;
  socialId: string;
  deviceModel: string | null;
  deviceUuid: string | null;
  deviceToken: string | null;
  deviceChannel: string | null;
  deviceSerialNumber: string;
  osVersion: string | null;
}
