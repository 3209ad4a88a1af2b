import type { IApiResponse } from './api-response';
import type { IHourOption } from './hour-option';

/** What the customer's and the host's form of a menu have in common. */
interface IMenu {
  id: number;
  /** What the customer pays, in units of the kitchen's currency. */
  discountedPrice: number | string;
  /** "custom": a menu that a host put together in a chat. */
  offerType: string;
  startDate: string;
  endDate: string;
  businessId: number;
  isRemoteLocation: boolean;
  /** JSON text of an `IRemoteAddress`, or empty. */
  remoteAddress: string;
  /** Customers may pick the dish up. */
  isShipable: boolean;
  isDeliverable: boolean;
  /** Customers may eat at the host's place. */
  isHostable: boolean;
  /** Minutes. */
  cookingTime: number;
  shippingPrice: number;
  /** Minutes. */
  shippingDuration: number;
  latitude: number;
  longitude: number;
  /** Two-digit hour or "ALL_DAY". */
  orderBeforeTime: string;
  deliveryStartsAfter: string;
  /** JSON text with the list `variations`. */
  metaData: string;
  minSeatsAllowed: number;
  gender: string;
  offerStyle: string;
  /** A run of hours, as JSON text until a page has parsed it. */
  deliveryHours: string | IHourOption[] | null;
  availabilityHours: string | IHourOption[] | null;
  /** JSON text of a list of `IMenuSlot`. */
  slots: string;
  shortUrl: string;

  // Parsed by the app.
  offerSlots?: IMenuSlot[];
  /** As the server sends them; `offerSlots` are in the order of their times. */
  parseSlots?: IMenuSlot[];
  variations?: IMenuVariation[];
}

/** A menu as customers see it. */
export interface IOffer extends IMenu {
  offerTitle: string;
  offerDescription: string;
  offerImageUrl: string;
  /** JSON text of {`data`: list of `IOfferMedia`}, or empty. */
  images: string;
  offerPrice: number | string;
  businessCurrency: string;
  offerLatitude: number;
  offerLongitude: number;
  address1: string;
  address2: string;
  city: string;
  state: string;
  zipCode: string;
  country: string;
  businessKey: string;
  businessName: string;
  businessDescription: string;
  businessPhone: string;
  profileThumb: string | null;
  profileCover: string | null;
  locationId: number;
  locationName: string;
  locationKey: string;
  webAddress: string;
  workingHours: string | null;
  /** The account of the host. */
  chatId: number;
  gwRating: number;
  googleRating: number;
  yelpRating: number;
  rating: number;
  isSubscribed: boolean;
  deliveryActive: boolean;
  cashOnDeliveryActive: boolean;
  closedForOrders: boolean;
  /** Cents. */
  deliveryFee: number;
  seatingCapacity: number;
  reservedSeats: number | null;
  dineInStart: string;
  /** 2: now; 1: again on `nextAvailableOn`; 0: expired. */
  isAvailableNow: number;
  nextAvailableOn: string | null;
  /** The status of the customer's own order, "saved", or empty. */
  offerStatus: string;
  isWishList: boolean;
  shareUrl: string;
  /** In a feed: further menus of the same kitchen. */
  offers?: IOffer[];

  // Only on menus with a special discount.
  discountType?: 'percentage' | 'amount' | 'price_off' | 'others';
  discountValue?: number;
  /** Key of the text that names the discount. */
  offerSubType?: string;
  nextRepeatDate?: string;
  /** What the customer pays in place of `discountedPrice`. */
  reservedPrice?: number | string;
  expiringInMinutes?: number;

  // Set by the app.
  reservedQty?: number;
  inCart?: boolean;
  isBlocked?: boolean;
  isComingSoon?: boolean;
  isOldMenu?: boolean;
  bannerText?: string;
  offerRemainingSeats?: number;
  offerStartTime?: string;
  offerEndTime?: string;
  reserveTypeQty?: number;
  unitPrice?: number;
  /** Minutes until the menu ends. */
  eta?: number;
  reservedItems?: number;
}

/** A menu as its host edits it. An update sends the whole record back, fields without a name here included. */
export interface IHostOffer extends IMenu {
  key: string;
  title: string;
  description: string;
  /** A text as the host typed it, or a number. */
  price: number | string;
  discountValue: number | string;
  qty: number;
  isRepeatable: boolean;
  repeatSchedule: 'daily' | 'weekend' | 'weekday' | 'off';
  cancelRepeatAfterDays: number | string;
  categories: number[];
  categoryId: number | '';
  deliveryEndTime: string;
  tags: string;
  tagsSoundX: string;
  titleSoundX: string;
  isActive: boolean;
  cookedBy?: string;
  imageUrl: string | null;
  /** Start and end of the current serving. */
  initDate: string;
  terminateDate: string;
  totalOrders: number;
  viewCount: number;
  uniqueViewCount: number;
  checkInCount: number;
  confirmedCount: number;
  redeemCount: number;

  // Set by the app.
  isTodayMenuItem?: boolean;
  /** Its row in the list points at the edit button. */
  isShowToolTip?: boolean;
  /** Stands in for `imageUrl` while the menu's photos are on their way to the server. */
  localPhoto?: string;
}

/** A menu as its host posts it. `HostMenus` adds the settings that no screen shows. */
export interface INewMenu extends Omit<
  IHostOffer,
  | 'id'
  | 'key'
  | 'qty'
  | 'slots'
  | 'parseSlots'
  | 'variations'
  | 'imageUrl'
  | 'shortUrl'
  | 'totalOrders'
  | 'viewCount'
  | 'uniqueViewCount'
  | 'checkInCount'
  | 'confirmedCount'
  | 'redeemCount'
  | 'isTodayMenuItem'
  | 'isShowToolTip'
  | 'localPhoto'
> {
  offerSlots: IMenuSlot[];
  servingCapacity: number;
  /** Photos follow when they are uploaded. */
  media: IOfferMedia[];
  /** The location of the host's own account. */
  locations: number[];
  /** Tells the kitchen's followers. */
  notify: boolean;
}

/** A stored menu with its host's changes. Begin with `storedMenu`. */
export interface IMenuUpdate extends Omit<IHostOffer, 'imageUrl'> {
  /** null deletes all photos of the menu; without the field they stay. */
  imageUrl?: string | null;
  offerSlots: IMenuSlot[];
  /** `startDate` as it was read. */
  oldStartDate: string;
  locations?: number[];
  notify?: boolean;
}

/** Whether and when the server posts a menu again by itself. */
export type IRepostSchedule = Pick<IHostOffer, 'isRepeatable' | 'repeatSchedule' | 'cancelRepeatAfterDays'>;

/** What an editor tells of the menu that it created. */
export interface ICreatedMenu {
  status: 'OK';
  /** The server's reply. */
  data: IApiResponse<{ item?: { offer: IHostOffer } }>;
  /** As the editor held them: their upload notes in them how far it is. */
  photos: IPhotoItem[];
}

/** An order made to measure in a chat. */
export interface ICustomOrder {
  price: number;
  /** JSON text with the list `variations`, `currency` and `isGrabbed`. */
  metaData: string;
  startDate: string;
  endDate: string;
  businessId: number;
  latitude: number;
  longitude: number;
  locations: number[];
}

/** What a host sees of one menu. */
export interface IHostMenuDetail {
  offer: IHostOffer;
  offerLocations: { id: number }[];
  /** Over all servings; the sales in units of the currency. */
  orderAndSales?: { totalSales: number; totalOrders: number };
  offerCategories?: { categoryId: number }[];
}

/** A time at which guests can eat at the kitchen. */
export interface IMenuSlot {
  /** Absent until the server has stored the slot. */
  id?: number;
  description?: string;
  dineInStart: string;
  dineInEnd: string;
  time?: number | string;
  /** Tells the server to drop a stored slot. */
  isDeleted?: boolean;
  reservedSeats?: number;
  /** Labels of the slot's hours, as `MenuSlotsComponent` shows them. */
  timeLimit?: ITimeLimit[];
}

export interface ITimeLimit {
  startLimit: string;
  middleLimit: string;
  endLimit: string;
}

export interface IMenuVariation {
  title: string;
  /** In units of the currency. */
  price: number;
  serving?: number;
  qty?: number;
  /** Chosen by the customer. */
  inCart?: boolean;
}

/** A photo of a menu or a kitchen as the server keeps it. */
export interface IOfferMedia {
  id?: number;
  mediaType: string;
  mediaUrl: string;
  mimeType: string | null;
}

/** A photo held by an editor, before and after its upload. */
export interface IPhotoItem {
  id: string;
  mediaType: string;
  /** A data URL until the photo is uploaded. */
  mediaUrl: string;
  base64URL: string | null;
  isUploaded: boolean;
  isSoundXKeysGen: boolean | null;
}

/** A photo just taken or picked. */
export interface IPickedPhoto {
  id: string;
  thumbnailURL: string;
  base64URL: string;
  isSelected: boolean;
  isCropped: boolean;
  isEditable: boolean;
}

export interface IRemoteAddress {
  address1: string;
  address2: string;
  city: string;
  state: string;
  zipCode?: string;
  zip?: string;
}
