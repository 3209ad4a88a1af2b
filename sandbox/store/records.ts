import { type Time } from '../base/times';

/** Text that holds JSON; kept and returned character by character. */
type JsonText = string;
export type Side = 'customer' | 'host';

export interface Row {
  id: number;
  /**
   * Times of a seeded record that keep their distance from now, by their path ("slots.0.dineInStart": "-1d 18:00"), so
   * that the seed never goes stale. They hold until somebody acts on the record: delete them then.
   */
  relative?: { [field: string]: string };
}

export interface Place {
  latitude: number;
  longitude: number;
  city: string;
  state: string;
  country: string;
  countryISO: string;
  zipCode: string;
}

export interface Customer extends Row, Place {
  key: string;
  /** "" = guest. */
  email: string;
  /** Salted hash. */
  password: string;
  serialNumber: string;
  firstName: string;
  lastName: string;
  thumbUrl: string;
  localization: string;
  timezone: string;
  timezoneOffset: number | null;
  region: string;
  isSocialAccount: boolean;
  socialId: string;
  source: string;
  isEmailVerified: boolean;
  isPhoneVerified: boolean;
  phone: string;
  governmentIdPhotos: JsonText | null;
  selfie: string | null;
  /** null until somebody decided. */
  isGovernmentIdVerified: boolean | null;
  isDoNotDisturbModeActive: boolean;
  doNotDisturbFrom: string;
  doNotDisturbTo: string;
  notifyOnFirstActiveDeal: boolean;
  paymentEmails: JsonText;
  isActive: boolean;
  badge: number;
  /** Newest entry last, as in all id lists below. */
  followedKitchens: number[];
  followedCategories: number[];
  wishList: number[];
  savedMenus: number[];
  hiddenMenus: number[];
  blockedKitchens: number[];
  /** Hash and last moment of the code for a forgotten password. */
  resetCode?: { hash: string; until: Time };
}

export interface KitchenLocation extends Omit<Place, 'countryISO'> {
  locationId: number;
  locationKey: string;
  locationName: string;
  address1: string;
  address2: string;
}

export interface Kitchen extends Row, Place {
  key: string;
  /** Owner's account. */
  customerId: number;
  businessName: string;
  businessDescription: string;
  businessEmail: string;
  businessPhone: string;
  landLinePhone: string;
  firstName: string;
  lastName: string;
  address1: string;
  address2: string;
  region: string;
  timezone: string;
  /** null until a device of the host told it. */
  timezoneOffset: number | null;
  localization: string;
  businessCurrency: string;
  /** In the smallest unit of the currency. */
  deliveryFee: number;
  cashOnDeliveryActive: boolean;
  pickupActive: boolean;
  deliveryActive: boolean;
  deliveryHandler: string;
  deliveryRadius: number;
  seatingCapacity: number;
  gender: string;
  workingHours: JsonText | null;
  businessRules: JsonText;
  dineInPhotos: JsonText;
  profileCover: string;
  profileThumb: string | null;
  webAddress: string;
  isActive: boolean;
  isVerified: boolean;
  /** Removed kitchens stay for their past orders. */
  isDeleted: boolean;
  closedForOrders: boolean;
  googleRating: number;
  yelpRating: number;
  googlePlaceId: string | null;
  yelpId: string | null;
  categories: number[];
  /** Besides its own address, which is the first location. */
  locationId: number;
  locationKey: string;
  furtherLocations: KitchenLocation[];
  dateAdded: Time;
  dateUpdated: Time;
}

export interface Manager extends Row {
  customerId: number;
  activeBusinessId: number;
  dateAdded: Time;
  dateUpdated: Time;
}

export interface Slot {
  id: number;
  dineInStart: Time;
  dineInEnd: Time;
  /** For the host's editors; they come back as they were sent. */
  description?: unknown;
  time?: unknown;
  timeLimit?: unknown;
}

interface Photo {
  id: number;
  mediaType: string;
  mediaUrl: string;
  mimeType: string;
}

export interface Menu extends Row {
  key: string;
  businessId: number;
  title: string;
  description: string;
  price: number;
  discountedPrice: number;
  discountValue: number;
  startDate: Time;
  endDate: Time;
  deliveryEndTime: Time | '';
  slots: Slot[];
  deliveryHours: JsonText | null;
  availabilityHours: JsonText | null;
  orderBeforeTime: string;
  deliveryStartsAfter: string;
  isShipable: boolean;
  isDeliverable: boolean;
  isHostable: boolean;
  isRemoteLocation: boolean;
  isActive: boolean;
  isDeleted: boolean;
  remoteAddress: JsonText;
  isRepeatable: boolean;
  repeatSchedule: string;
  cancelRepeatAfterDays: number;
  offerType: string;
  latitude: number;
  longitude: number;
  categories: number[];
  categoryId: number | '';
  metaData: JsonText;
  offerStyle: string;
  gender: string;
  minSeatsAllowed: number;
  cookingTime: string | number;
  shippingPrice: number;
  shippingDuration: string | number;
  servingCapacity: string | number;
  tags: string;
  tagsSoundX: string;
  titleSoundX: string;
  /** Fields of the app that mean nothing here and go back as they came. */
  carried: { [field: string]: string | number | boolean | null };
  photos: Photo[];
  /** Local date of the last posting, and the offset its times were meant in. */
  postedOn: string;
  postedOffset: number;
  /** Local date on which the host took it off. */
  offOn: string | null;
  /** When the serving of that day was ended before its time. */
  endedAt?: Time;
  views: { customerId: number; day: string }[];
  /** Moment of the last posting. */
  dateAdded: Time;
}

export interface OrderLine {
  offerId: number;
  offerTitle: string;
  qty: number;
  price: number;
  metaData: JsonText;
  orderBeforeTime: string;
  deliveryStartsAfter: string;
  cookingDuration: string | number;
  SO: { imageUrl: string; deliveryStartsAfter: string }[];
}

interface ShippingStep {
  shipStatus: string;
  comments: string;
  dateAdded: Time;
}

export interface Order extends Row {
  customerId: number;
  businessId: number;
  offerId: number;
  /** Local date of the serving. */
  servingDay: string;
  orderActionType: 'pickup' | 'delivery' | 'reservation';
  status: string;
  shipStatus: string;
  dateAdded: Time;
  dineInStart: Time;
  dineInEnd: Time;
  deliveryHour: Time | '';
  reservedSeats: number;
  deliveryQuantity: number;
  paymentMethod: 'credit_card' | 'cash';
  cardId: number | null;
  orderTotal: number;
  orderServiceCharges: number;
  /** Hundredths of a unit. */
  deliveryFee: number;
  businessCurrency: string;
  /** The customer's note and the host's reply. */
  description: string;
  actionDescription: string;
  address: Omit<Address, 'id' | 'customerId' | 'isDefault'> | null;
  addressId: number | null;
  customerAction: 'yes' | 'no' | null;
  businessAction: 'yes' | 'no' | null;
  lines: OrderLine[];
  history: ShippingStep[];
  isSettled: boolean;
}

export interface Device extends Row {
  customerId: number;
  side: Side;
  serialNumber: string;
  /** Of a browser that takes notices: see `phoneOf`. */
  phone?: string;
  deviceToken: string;
  appVersion: string;
  appVersionCode: string;
  osVersion: string;
  voipToken: string | null;
  deviceModel: string;
  deviceChannel: string;
  deviceUuid: string;
  utcOffset: number | null;
  timezone: string;
}

export type CardBehaviour = 'works' | 'refused' | 'order_refused' | 'charge_fails';

interface CardFace {
  brand: string;
  last4: string;
  holderName: string;
  expMonth: number;
  expYear: number;
  behaviour: CardBehaviour;
}

export interface Card extends Row, CardFace {
  customerId: number;
  side: Side;
  isDefault: boolean;
}

/** What stands behind a card token; `id` is a hash of the token. */
export interface CardToken extends CardFace {
  id: string;
}

export interface Address extends Row {
  customerId: number;
  address1: string;
  address2: string;
  addressType: string;
  city: string;
  state: string;
  zipCode: string;
  phone: string;
  latitude: number;
  longitude: number;
  isDefault: boolean;
}

export interface Payment extends Row {
  customerId: number;
  side: Side;
  description: string;
  amount: number;
  dateAdded: Time;
  status: 'success' | 'failed';
  last4: string;
  metaData: JsonText;
}

export interface Review extends Row {
  businessId: number;
  customerId: number;
  orderId: number;
  name: string;
  thumbUrl: string;
  comment: string;
  reply: string | null;
  rating: number;
  dateAdded: Time;
  dateUpdated: Time;
}

export interface GuestReview extends Row {
  customerId: number;
  businessId: number;
  orderId: number;
  /** The kitchen's. */
  name: string;
  rating: number;
  comment: string;
  dateAdded: Time;
}

export interface Alert extends Row {
  customerId: number;
  side: Side;
  type: string;
  keyId: number | '';
  message: string;
  isSeen: boolean;
  dateAdded: Time;
}

export interface Payout extends Row {
  businessId: number;
  payoutType: string;
  amount: number;
  metaData: JsonText;
  is_default: boolean;
  status: string;
  dateAdded: Time;
  /** Settled once the payout is processed. */
  orderIds: number[];
}

export interface Category extends Row {
  title: string;
  group: string;
  parentId: number | null;
  iconUrl: string;
}

export interface Currency extends Row {
  currencyCode: string;
  currencyName: string;
  currencySymbol: string;
  minValue: number;
  currentExchangeRate: number;
  country: string;
  countryCode: string;
  isZeroDecimal: boolean;
}

/** A log-in that stays valid; `id` is a hash of the token. */
export interface Login {
  id: string;
  side: Side;
  customerId: number;
}

/** A mailed verification link; `id` is a hash of its token. */
export interface EmailLink {
  id: string;
  customerId: number;
  email: string;
}

/** A document of the live store; `id` is its path. */
export interface StoredDocument {
  id: string;
  version: number;
  data: { [field: string]: unknown };
}

/** An anonymous user of the document store; `id` is a hash of the key. */
export interface StoreUser {
  id: string;
  uid: string;
}

/** An uploaded file; `id` is its address in the store, the content lies beside the state file. */
export interface Upload {
  id: string;
  type: string;
  size: number;
}

export interface Settings {
  /** Another one after each new start. */
  worldId: string;
  /** Where callers are by their IP address. */
  place: Place;
  /** Metres, 0 = no limit. */
  feedRadius: number;
  appSettings: { [key: string]: string };
  stripeKey: string;
  webSmsCode: string;
  pendingSnapshots: boolean;
  feePerCent: number;
}
