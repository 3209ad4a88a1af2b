/*
 * Builds the two starting forms of a user record: `emptyUser` gives a whole record in which almost
 * nothing is known yet, `guestDefaults` only the fields to lay over a record that exists. Both
 * spread the result of `defaultChoices`, so they agree on pickup, cash and the permissions not yet
 * asked for. Each call makes new objects and keeps no state, so the caller owns what it gets.
 */
import { CollectType, EViewBy, PaymentMethods } from './enums';
import type { IUser } from './user';

/**
 * null stands for "not known yet" and differs from false: `isActive` is null here but true for a
 * guest. Lists start empty, not null, so they can be looped over at once.
 */
export function emptyUser(): IUser {
  return {
    accessToken: null,
    authUserName: null,
    firstName: null,
    id: null,
    key: null,
    lastName: null,
    isActive: null,
    isEmailVerified: null,
    isSocialAccount: null,
    oauthpassword: null,
    refreshToken: null,
    serialNumber: null,
    localization: null,
    thumbUrl: null,
    localThumb: null,
    phoneNumber: null,
    phone: null,
    isPhoneVerified: null,
    email: null,
    countryName: null,
    countryIsoCode: null,
    countryCode: null,
    city: null,
    region: null,
    state: null,
    zipCode: null,
    timezone: null,
    timezoneOffset: null,
    latitude: null,
    longitude: null,
    expires_in: null,
    loggedOut: null,
    lstPendingOffers: [],
    governmentIdPhotos: null,
    selfie: null,
    isNotificationPersmissionAsked: null,
    device: {
      appVersion: null,
      appVersionCode: null,
      channel: null,
      model: null,
      osVersion: null,
      token: null,
      udid: null,
      voipToken: null,
    },
    config: {
      showMainTutorial: null,
      showLaunchSelection: null,
      doNotDisturb: null,
      doNotDisturbFrom: null,
      doNotDisturbTo: null,
      viewType: null,
      units: { distance: null },
      showMenuTutorial: null,
      isScanPopupShowed: null,
      isCategoriesShowed: null,
      isCodPopupShown: null,
    },
    ...defaultChoices(),
    paymentCards: { cards: [], bizCards: [] },
    shippingAddress: { addresses: [] },
  };
}

/** What a device without an account starts with; the rest of the record stays as it is. */
export function guestDefaults(): Partial<IUser> {
  // `config` is given whole because a shallow merge replaces the nested object, and a setting left
  // out would be lost. The hours run on the 24-hour clock even beside `ampm`: 19 to 7 spans
  // midnight. The id is -1, so a test for null does not find a guest.
  return {
    id: -1,
    isActive: true,
    isEmailVerified: false,
    isSocialAccount: false,
    loggedOut: true,
    isNotificationPersmissionAsked: false,
    config: {
      showMainTutorial: true,
      showLaunchSelection: true,
      doNotDisturb: true,
      doNotDisturbFrom: { hour: 19, minute: 0, second: 0, ampm: 'pm' },
      doNotDisturbTo: { hour: 7, minute: 0, second: 0, ampm: 'am' },
      viewType: EViewBy.LIST,
      units: { distance: 'feet' },
      showMenuTutorial: false,
      isScanPopupShowed: false,
      isCategoriesShowed: false,
      isCodPopupShown: false,
    },
    ...defaultChoices(),
  };
}

/**
 * The compiler does not report surplus keys that arrive through a spread, so a misspelt key here
 * can pass unnoticed in `guestDefaults`, whose fields are all optional.
 */
function defaultChoices() {
  // The literal is built anew per call; as one shared constant, a permission changed in one record
  // would change in the others too.
  return {
    permissions: {
      location: { hasPermission: false, alreadyRequested: false },
      notification: { hasPermission: false, alreadyRequested: false },
    },
    showPopover: { showDineInTime: false, showPhotos: false, showPrice: false, showSeats: false },
    collectType: CollectType.PICKUP,
    paymentType: PaymentMethods.CASH,
    isHostModeOn: false,
    notifyOnFirstActiveDeal: false,
    paymentEmails: [],
    sentProfile: null,
  };
}
