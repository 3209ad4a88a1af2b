import type { ICustomerUpdate } from './customer-update';
import type { CollectType, EViewBy, PaymentMethods } from './enums';
import type { IPaymentCard } from './payment-card';
import type { IPayoutEmail } from './payout-email';
import type { ISavedAddress } from './shipping-address';

/** The customer of this device. Change it in place, then save it with `UserService.set`. */
export interface IUser {
  /** Secret, in memory only. */
  accessToken: string | null;
  authUserName: string | null;
  firstName: string | null;
  /** null or -1: no account on this device. */
  id: number | null;
  key: string | null;
  lastName: string | null;
  isActive: boolean | null;
  isEmailVerified: boolean | null;
  isSocialAccount: boolean | null;
  /** The account's password. Secret: kept in the secure store, never in the stored record. */
  oauthpassword: string | null;
  /** Secret, in memory only. */
  refreshToken: string | null;
  /** The device's unique id, which a guest logs in with. */
  serialNumber: string | null;
  /** Language code. */
  localization: string | null;
  thumbUrl: string | null;
  localThumb: string | null;
  phoneNumber: string | null;
  /** The verified phone number with its dial code. */
  phone: string | null;
  isPhoneVerified: boolean | null;
  /** None for a guest. */
  email: string | null;
  countryName: string | null;
  countryIsoCode: string | null;
  countryCode: string | null;
  city: string | null;
  region: string | null;
  state: string | null;
  zipCode: string | null;
  timezone: string | null;
  /** Minutes east of UTC. */
  timezoneOffset: number | null;
  latitude: number | null;
  longitude: number | null;
  expires_in: number | null;
  loggedOut: boolean | null;
  lstPendingOffers: unknown[];
  /** JSON text. */
  governmentIdPhotos: string | null;
  selfie: string | null;
  isNotificationPersmissionAsked: boolean | null;
  device: IUserDevice;
  config: IUserConfig;
  permissions: { location: IPermissionState; notification: IPermissionState };
  /** Hints that were shown. */
  showPopover: { showDineInTime: boolean; showPhotos: boolean; showPrice: boolean; showSeats: boolean };
  collectType: CollectType;
  paymentType: PaymentMethods;
  /** The customer's cards and those that the host is billed with. */
  paymentCards: { cards: IPaymentCard[]; bizCards: IPaymentCard[] };
  shippingAddress: { addresses: ISavedAddress[] };
  isHostModeOn: boolean;
  notifyOnFirstActiveDeal: boolean;
  paymentEmails: IPayoutEmail[];
  /** The values of the profile that last arrived at the server from here, and the account that they are of. */
  sentProfile: ICustomerUpdate | null;
  /** Absent until the server has told it in this run: null while undecided. */
  isGovernmentIdVerified?: boolean | null;
}

export interface IUserDevice {
  appVersion: string | null;
  appVersionCode: string | null;
  channel: string | null;
  model: string | null;
  osVersion: string | null;
  /** Registration id for pushes. */
  token: string | null;
  udid: string | null;
  voipToken: string | null;
}

/** A record stored by an earlier version of the app may lack some of these. */
export interface IUserConfig {
  showMainTutorial: boolean | null;
  showLaunchSelection: boolean | null;
  doNotDisturb: boolean | null;
  doNotDisturbFrom: ITimeOfDay | null;
  doNotDisturbTo: ITimeOfDay | null;
  viewType: EViewBy | null;
  units: { distance: 'feet' | 'meter' | null };
  showMenuTutorial: boolean | null;
  isScanPopupShowed: boolean | null;
  isCategoriesShowed: boolean | null;
  isCodPopupShown: boolean | null;
}

export interface IPermissionState {
  hasPermission: boolean;
  alreadyRequested: boolean;
}

export interface ITimeOfDay {
  /** 0 to 23. */
  hour: number;
  minute: number;
  second: number;
  ampm: 'am' | 'pm';
}
