/** The customer as the server keeps them. */
export interface ICustomer {
  id: number;
  key: string;
  email: string;
  firstName: string;
  lastName: string;
  city: string;
  region: string;
  zipCode: string;
  country: string;
  countryISO: string;
  latitude: number;
  longitude: number;
  timezone: string;
  isSocialAccount: boolean;
  /** null while undecided. */
  isGovernmentIdVerified: boolean | null;
  /** JSON text. */
  governmentIdPhotos: string | null;
  isEmailVerified: boolean;
  isPhoneVerified: boolean;
  phone: string;
  /** JSON text of the payout e-mails. */
  paymentEmails: string;
  thumbUrl: string;
}

/** A guest of a menu, as the other guests see them. */
export interface IConfirmedCustomer {
  thumbUrl: string | null;
  firstName: string;
  rating: number;
  reservedSeats: number;
}

/** What registers a guest or signs a customer up. */
export interface ICustomerSignup {
  email: string;
  firstName: string;
  lastName: string;
  password: string;
  localization: string;
  timezone: string;
  /** Minutes east of UTC. */
  timezoneOffset: number;
  latitude: number;
  longitude: number;
  country: string;
  countryISO: string;
  region: string;
  city: string;
  zipCode: string;
  state: string;
  deviceModel: string;
  deviceUuid: string;
  deviceChannel: string;
  osVersion: string;
  appVersion: string;
  appVersionCode: string;
  serialNumber: string;
  deviceToken: string;
  source: 'qrcode' | 'default';
  isSocialAccount: boolean;
  socialId: string;
  isPhoneVerified: boolean | null;
  phone: string;
}
