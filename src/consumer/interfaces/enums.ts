/** The kind of an order. */
export const EOrderActionType = {
  Reservation: 'reservation',
  Delivery: 'delivery',
  Pickup: 'pickup',
} as const;
/**
 * Constant and type share one name, since TypeScript keeps values and types apart, and a plain
 * import brings both. The type is the union 'reservation' | 'delivery' | 'pickup'; without `as
 * const` above it would widen to string and check nothing.
 */
export type EOrderActionType = CodeOf<typeof EOrderActionType>;

/** The life cycle of an order: `status` in the host's records, `offerStatus` in the customer's. */
export const EReservationStatus = {
  PENDING: 'reserved',
  ACCEPTED: 'confirmed',
  CANCELLED: 'cancelled',
  ARRIVED: 'checked_in',
  COMPLETED: 'completed',
  TRANSACTION_FAILED: 'payment_cancelled',
  AUTO_CANCELLED: 'auto_cancel_reservation',
  REJECTED: 'rejected',
  /** A delivery order that waits for the host. */
  DELIVERY: 'delivery',
  DELIVERED: 'delivered',
  EXPIRED: 'expired',
} as const;
/**
 * Key and text often differ: PENDING is 'reserved', ACCEPTED is 'confirmed', ARRIVED is
 * 'checked_in'. Compare received data with the texts, through the constant, and not with the key
 * names.
 */
export type EReservationStatus = CodeOf<typeof EReservationStatus>;

/** All statuses that the app knows. Another one, which a later server may send, is shown as it comes. */
export type ReservationStatus = EReservationStatus | 'disputed' | 'auto_complete_after_no_check_in';

/** How far the kitchen is with an order (`shipStatus`), in the order in which it advances. */
export const OrderStatus = {
  PENDING: 'pending',
  PREPARING: 'preparing',
  PREPARED: 'prepared',
  DISPATCHED: 'dispatched',
  COMPLETED: 'completed',
  CANCELLED: 'cancelled',
} as const;
/**
 * PENDING is 'pending' here but 'reserved' in `EReservationStatus`, while COMPLETED and CANCELLED
 * have the same text in both. The compiler therefore can't tell the two kinds apart for those two
 * texts. `Object.values` lists the entries as written, so moving one changes any order derived
 * from them.
 */
export type OrderStatus = CodeOf<typeof OrderStatus>;

/** What a menu is to the customer who sees it. */
export const OfferStatusCode = {
  RESERVED: 'reserved',
  REDEEM: 'redeem',
  VIEWED: 'viewed',
  REDEEMED: 'redeemed',
  STANDBY: 'standby',
  CANCELLED: 'cancelled',
  SAVED: 'saved',
  EXPIRED: 'expired',
} as const;
/**
 * 'reserved', 'cancelled' and 'expired' also occur in `EReservationStatus`. An `offerStatus` may
 * be empty as well, which matches no entry, so `codeFrom` gives undefined for it.
 */
export type OfferStatusCode = CodeOf<typeof OfferStatusCode>;

/**
 * Both texts also belong to `EOrderActionType`, so a value of this type fits wherever that one is
 * expected. The reverse does not compile, because 'reservation' has no counterpart here.
 */
export const CollectType = { PICKUP: 'pickup', DELIVERY: 'delivery' } as const;
export type CollectType = CodeOf<typeof CollectType>;

/**
 * `defaultChoices` starts every record with CASH.
 */
export const PaymentMethods = { CASH: 'cash', CARD: 'card' } as const;
export type PaymentMethods = CodeOf<typeof PaymentMethods>;

export const PushType = { ORDER_STATUS_CHANGED: 'order', CHAT: 'chat' } as const;
/**
 * `PushKind` includes this union, so an entry added to the constant widens `PushKind` as well.
 */
export type PushType = CodeOf<typeof PushType>;

/** What a push can be about. */
export type PushKind =
  | PushType
  | 'reserved'
  | 'delivery'
  | 'pickup'
  | 'auto_cancel_reservation'
  | 'redeemed'
  | 'review'
  | 'email_verified'
  | 'business_approved'
  | 'business_unapproved'
  | 'order_still_at_confirmed_state';

/** What an entry of the list of alerts can be about; empty: it is only a text. */
export type AlertType = 'offer' | 'order' | 'review' | 'redeemed' | 'order_still_at_confirmed_state' | '';

/**
 * The texts name the field to order by, not the key's meaning: NEWEST is 'date', NEAREST is
 * 'distance'. `IFeedOptions.orderBy` is a plain string and also takes others, such as "name", so
 * this type does not cover all its values.
 */
export const EOrderBy = { NEWEST: 'date', NEAREST: 'distance' } as const;
export type EOrderBy = CodeOf<typeof EOrderBy>;

/**
 * Holds only the direction; the field to order by comes from `EOrderBy`.
 */
export const ESortBy = { ASC: 'asc', DESC: 'desc' } as const;
export type ESortBy = CodeOf<typeof ESortBy>;

/** How the home feed lays out its menus. */
export const EViewBy = { GRID: 'grid', LIST: 'list' } as const;
/**
 * `emptyUser` leaves the `viewType` of the config null, and `guestDefaults` sets it to LIST, so
 * readers of a record must expect null besides these two.
 */
export type EViewBy = CodeOf<typeof EViewBy>;

export const EPhotoSelecType = {
  BROWSE_ALBUM: 'browse_album',
  TAKE_Picture: 'take_picture',
  OPEN_SHEET: 'open_sheet',
} as const;
export type EPhotoSelecType = CodeOf<typeof EPhotoSelecType>;

/**
 * The texts are in capitals, unlike those of the order codes. A lower-case 'edit' does not match.
 */
export const EMenuSlotAction = { EDIT: 'EDIT', REMOVE: 'REMOVE' } as const;
export type EMenuSlotAction = CodeOf<typeof EMenuSlotAction>;

/** Actions announced to the whole app on `$PageActions`. */
export const EPageActions = {
  INITIALIZATION_TRY_AGAIN: 'TRY_AGAIN_INITIALIZATION',
  INITIALIZATION_STOP: 'INITIALIZATION_STOP',
  INITIALIZATION_START: 'INITIALIZATION_START',
  INITIALIZATION_PROGRESS: 'INITIALIZATION_PROGRESS',
  TABS_LOADED: 'TABS_LOADED',
  MANAGER_AUTHORIZED: 'MANAGER_AUTHORIZED',
  REFRESH_NEARBY_KITCHENS: 'PLACES_LIST_REFRESH',
  ACTIVE_KITCHEN_CHANGED: 'ACTIVE_KITCHEN_CHANGED',
  ALL_AUTHS_COMPLETED: 'ALL_AUTHS_COMPLETED',
  CUSTOMER_LOGGED_IN: 'CUSTOMER_LOGGED_IN',
  PREPARE_CUSTOMER_LOG_OUT: 'PREPARE_CUSTOMER_LOG_OUT',
  CUSTOMER_LOGGED_OUT: 'CUSTOMER_LOGGED_OUT',
  NEW_MENU_ADDED: 'NEW_MENU_ADDED',
} as const;
/**
 * Two texts are not the same as their keys: INITIALIZATION_TRY_AGAIN is 'TRY_AGAIN_INITIALIZATION'
 * and REFRESH_NEARBY_KITCHENS is 'PLACES_LIST_REFRESH'. Sender and listener should both go through
 * the constant, since a text typed from the key would match neither.
 */
export type EPageActions = CodeOf<typeof EPageActions>;

/** What a switch of the active kitchen reports, step by step. */
export const EActivateKitchenStates = {
  ACTIVE_KITCHEN_UPDATED: 'ACTIVE_KITCHEN_UPDATED',
  BIZ_AUTH: 'BIZ_AUTH',
  COMPLETED: 'OK',
  ACTIVE_KITCHEN_UPDATE_FAILED: 'ACTIVE_KITCHEN_UPDATE_FAILED',
  BIZ_AUTH_FAILED: 'BIZ_AUTH_FAILED',
} as const;
/**
 * The update and the log-in each have a code for success and one for failure; COMPLETED has no
 * failure of its own and its text is 'OK', not its key.
 */
export type EActivateKitchenStates = CodeOf<typeof EActivateKitchenStates>;

/** Names of analytics events. */
export const EEvents = { GRAB_DEAL_CLICK: 'Grab Deal Clicked' } as const;
/**
 * With a single entry the type is just the literal 'Grab Deal Clicked'; a further entry turns it
 * into a union.
 */
export type EEvents = CodeOf<typeof EEvents>;

/** Names under which the screens report themselves to analytics. */
export const EPages = {
  ABOUT: 'About',
  ALERTS: 'Alerts',
  BILLING_DETAIL: 'Billing Details',
  BILLING_HISTORY: 'Billing History',
  BLOCKED_BUSINESSES: 'Blocked Businesses',
  BLOCKED_OFFERS: 'Blocked Offers',
  CONTACT_SUPPORT: 'Contact Support',
  CREDIT_CARDS: 'Credit Cards',
  INITIALIZING: 'Initializing',
  LOYAL_BUSINESS_DETAILS: 'Loyal Business Details',
  LOYAL_BUSINESS_LIST: 'Loyal Business List',
  MAP: 'Map',
  MORE: 'More',
  MY_CATEGORIES: 'My Categories',
  NO_NETWORK: 'No Internet Screen',
  OFFER_DETAILS: 'Offer Details',
  OPEN_DISPUTE: 'Open Dispute',
  PERMISSIONS: 'Permissions',
  BUSINESS_DETAILS: 'Business Details',
  SCAN_QR_CODE: 'Scan QR Code',
  SETTINGS: 'Settings',
  SHIPPING_ADDRESSES: 'Shipping Address',
  SIGN_UP: 'Sign Up',
  SUBSCRIBE_BUSINESSES: 'My Subscribe Businesses',
  TUTORIALS: 'Tutorial Screen',
  WISHLIST: 'Wishlist',
  VERIFY_CODE: 'Verify Code',
  PLACES_LIST: 'Nearby Businesses',
  ALL_DEALS: 'Nearby Offers',
  OFFER_LOCAITON_MAP: 'Offer Location Map',
  ACCOUNT_BLOCKED: 'Account Blocked',
  LOCATION_PERMISSION: 'Location Permission',
  MY_DEALS: 'My Kitchnest Deals',
  MY_PROFILE: 'My Profile',
  ALERT_SETTINGS: 'Alerts Settings',
  UNIT_SETTINGS: 'Unit Settings',
  OUR_OTHER_APPS: 'Our Other Apps',
  TERMS_OF_SERVICES: 'Terms Of Services',
  PRIVACY_POLICY: 'Privacy Policy',
  LOADING_SCREEN: 'Loading Screen',
  SELECT_COUNTRY: 'Select Country Code',
  BUSINESS_RATING_REVIEWS: 'Business Rating And Reviews',
} as const;
/**
 * The text is what analytics receives, so changing one splits a screen's figures between two
 * names, while renaming a key touches only the code. They can differ widely: PLACES_LIST reports
 * as 'Nearby Businesses'.
 */
export type EPages = CodeOf<typeof EPages>;

/** The phone's own numbers for the keyboards of its text prompts. */
export const EKeyboardTypes = {
  UIKeyboardTypeDefault: 0,
  UIKeyboardTypeASCIICapable: 1,
  UIKeyboardTypeNumbersAndPunctuation: 2,
  UIKeyboardTypeURL: 3,
  UIKeyboardTypeNumberPad: 4,
  UIKeyboardTypePhonePad: 5,
  UIKeyboardTypeNamePhonePad: 6,
  UIKeyboardTypeEmailAddress: 7,
  UIKeyboardTypeDecimalPad: 8,
  UIKeyboardTypeTwitter: 9,
  UIKeyboardTypeWebSearch: 10,
  UIKeyboardTypeASCIICapableNumberPad: 11,
} as const;
/**
 * The default keyboard is 0, which is falsy: `type || other` would replace it, `type ?? other`
 * keeps it. As the values are numbers, `codeFrom` does not accept this constant.
 */
export type EKeyboardTypes = CodeOf<typeof EKeyboardTypes>;

/** Names of the settings that the server may send. */
export const APPSETTING = {
  AUTO_REDEEM_DISTANCE_IN_METERS: 'AUTO_REDEEM_DISTANCE_IN_METERS',
  BILLING_METHOD: 'BILLING_METHOD',
  BIZ_FEE_CHARGE_DESCRIPTION: 'BIZ_FEE_CHARGE_DESCRIPTION',
  BUSINESS_BILLING_ACTIVATION_AMOUNT: 'BUSINESS_BILLING_ACTIVATION_AMOUNT',
  BUSINESS_BILLING_ACTIVATION_GRACE_TIME_IN_DAYS: 'BUSINESS_BILLING_ACTIVATION_GRACE_TIME_IN_DAYS',
  BUSINESS_GEO_FENCE_RADIUS_METERS: 'BUSINESS_GEO_FENCE_RADIUS_METERS',
  CANCEL_COUNT_EXCEEDED: 'CANCEL_COUNT_EXCEEDED',
  CASHIER_ALLOWED_RADIUS_IN_METERS: 'CASHIER_ALLOWED_RADIUS_IN_METERS',
  CATEGORY_RESERVE_COUNT_EXCEEDED: 'CATEGORY_RESERVE_COUNT_EXCEEDED',
  CUSTOMER_ALERT_THRESHOLD_IN_MINUTES: 'CUSTOMER_ALERT_THRESHOLD_IN_MINUTES',
  CUSTOMER_ALERT_THRESHOLD_IN_MINUTES_FOR_SUBSCRIBED_BUSINESS:
    'CUSTOMER_ALERT_THRESHOLD_IN_MINUTES_FOR_SUBSCRIBED_BUSINESS',
  CUSTOMER_BLOCK_PENALITY_COUNT: 'CUSTOMER_BLOCK_PENALITY_COUNT',
  CUSTOMER_RATING_BLOCKED_BY_BUSINESS: 'CUSTOMER_RATING_BLOCKED_BY_BUSINESS',
  CUSTOMER_RATING_FEEDBACK: 'CUSTOMER_RATING_FEEDBACK',
  CUSTOMER_RATING_REFER_TO_FRIEND: 'CUSTOMER_RATING_REFER_TO_FRIEND',
  CUSTOMER_RATING_RESERVE_AND_AUTO_CANCELLED: 'CUSTOMER_RATING_RESERVE_AND_AUTO_CANCELLED',
  CUSTOMER_RATING_RESERVE_CANCEL: 'CUSTOMER_RATING_RESERVE_CANCEL',
  CUSTOMER_RATING_RESERVE_REDEEM_COMPLETED: 'CUSTOMER_RATING_RESERVE_REDEEM_COMPLETED',
  CUSTOMER_RATING_SHARE_OFFER: 'CUSTOMER_RATING_SHARE_OFFER',
  DAILY_CHECKIN_DAYS_LIMIT: 'DAILY_CHECKIN_DAYS_LIMIT',
  ENABLE_STORIES: 'ENABLE_STORIES',
  EXPIRE_SERVICE_IN_DAYS: 'EXPIRE_SERVICE_IN_DAYS',
  FIRST_NOTIFICATION_OFFER_IS_GOING_TO_EXPIRE_BEFORE_MINUTES:
    'FIRST_NOTIFICATION_OFFER_IS_GOING_TO_EXPIRE_BEFORE_MINUTES',
  MIN_SLIDER_ENABLE_DEALS_COUNT: 'MIN_SLIDER_ENABLE_DEALS_COUNT',
  NEW_OFFER_BROADCAST_CATEGORY_RADIUS_IN_MILES: 'NEW_OFFER_BROADCAST_CATEGORY_RADIUS_IN_MILES',
  NEW_OFFER_BROADCAST_RADIUS_IN_MILES: 'NEW_OFFER_BROADCAST_RADIUS_IN_MILES',
  NOTIFY_BUSINESS_CARD_FAILED_AFTER_MINUTES: 'NOTIFY_BUSINESS_CARD_FAILED_AFTER_MINUTES',
  NOTIFY_BUSINESS_OFFER_WILL_END_IN_MINUTES: 'NOTIFY_BUSINESS_OFFER_WILL_END_IN_MINUTES',
  OFFER_VISIBLE_BEFORE_MINUTES: 'OFFER_VISIBLE_BEFORE_MINUTES',
  REMIND_TO_CALL_AFTER_MINUTES: 'REMIND_TO_CALL_AFTER_MINUTES',
  RESERVE_COUNT_EXCEEDED: 'RESERVE_COUNT_EXCEEDED',
  RESERVE_EXPIRE_IN_MINUTES: 'RESERVE_EXPIRE_IN_MINUTES',
  RESERVE_IS_GOING_TO_CANCEL_IN_MINUTES: 'RESERVE_IS_GOING_TO_CANCEL_IN_MINUTES',
  REWARD_OFFER_VALID_FOR_DAYS: 'REWARD_OFFER_VALID_FOR_DAYS',
  SECOND_NOTIFICATION_OFFER_IS_GOING_TO_EXPIRE_BEFORE_MINUTES:
    'SECOND_NOTIFICATION_OFFER_IS_GOING_TO_EXPIRE_BEFORE_MINUTES',
  STANDBY_CAN_RESERVE_IN_MINUTES: 'STANDBY_CAN_RESERVE_IN_MINUTES',
  SUPPORT_PHONE: 'SUPPORT_PHONE',
  MIN_REQUEST_PAYOUT_USD: 'MIN_REQUEST_PAYOUT_USD',
} as const;
/**
 * Each key equals its text, and a new entry should keep that. `IAppSetting.key` is a plain string,
 * so the compiler does not check received settings against this list, and a value may be text,
 * number or boolean whatever the name suggests.
 */
export type APPSETTING = CodeOf<typeof APPSETTING>;

/**
 * Indexing an object type with all its keys gives the union of its value types: for `CollectType`,
 * 'PICKUP' | 'DELIVERY' leads to 'pickup' | 'delivery'. A new entry in a constant thus reaches its
 * type by itself.
 */
type CodeOf<Codes> = Codes[keyof Codes];

/** Uncalled: the code that a received text stands for; undefined for what only the server knows. */
export function codeFrom<Codes extends Record<string, string>>(codes: Codes, text: unknown): CodeOf<Codes> | undefined {
  // Strict comparison with each text in turn, without trimming or change of case; null, numbers
  // and objects match nothing. 'checked_in' is found as the fourth text of `EReservationStatus`,
  // while 'disputed' runs through the whole list and gives undefined, which callers must handle.
  // The cast is needed because the search yields only string as its type.
  return Object.values(codes).find((code) => code === text) as CodeOf<Codes> | undefined;
}
