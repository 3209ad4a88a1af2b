import { changedFields, isSame } from '../../base/changed-fields';
import { newGUID } from '../../base/new-guid';
import { parseJson } from '../../base/texts';
import type { IBusiness, IKitchenChanges, INewKitchen } from '../../consumer/interfaces/business';
import type { ICategory } from '../../consumer/interfaces/category';
import type { ICoordinates } from '../../consumer/interfaces/coordinates';
import type { ICurrency } from '../../consumer/interfaces/currency';
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import type { IPhotoItem } from '../../consumer/interfaces/offer';
import type { IUser } from '../../consumer/interfaces/user';
import { Constants } from '../../consumer/services/backend/constants';
import { photosOf } from '../../consumer/services/kitchens/kitchen-rows';
import { photoItem } from '../../consumer/services/photos/photo-item';
import { defaultRules } from './house-rules';

const USUAL_RANGE = 5;
const USUAL_SEATS = 20;

export interface SeatingOption {
  /** A number of seats, or "other". */
  value: string;
  /** The number that the host typed for "other". */
  customValue: string;
  isSelected: boolean;
}

/** A kitchen as its host reads and changes it. */
export interface KitchenForm {
  customName: string;
  description: string;
  kitchenCats: ICategory[];
  /** None until the host has picked one on the map. */
  position?: ICoordinates;
  address1: string;
  address2: string;
  city: string;
  state: string;
  zipCode: string;
  pickupActive: boolean;
  deliveryActive: boolean;
  /** Kilometres. */
  deliveryRadius: number;
  /** In units of the currency, not in cents. */
  deliveryFee: number;
  cashOnDeliveryActive: boolean;
  /** None: the kitchen keeps the one it has. */
  selectedCurrency?: ICurrency;
  kitchenSettings: IHouseRule[];
  seatingOptions: SeatingOption[];
  /** Of the dining room. */
  photos: IPhotoItem[];
  /** None: a new kitchen gets one of ours. */
  profileCover: string | null;
  gender: IBusiness['gender'];
}

export function newForm(firstName: string | null): KitchenForm {
  return {
    customName: `${firstName ?? ''}'s Home Kitchen`,
    description: '',
    kitchenCats: [],
    address1: '',
    address2: '',
    city: '',
    state: '',
    zipCode: '',
    pickupActive: true,
    deliveryActive: false,
    deliveryRadius: USUAL_RANGE,
    deliveryFee: 0,
    cashOnDeliveryActive: false,
    kitchenSettings: defaultRules(),
    seatingOptions: seating(USUAL_SEATS),
    photos: [],
    profileCover: null,
    gender: 'any',
  };
}

export function formOf(kitchen: IBusiness, currencies = Constants.allCurrencies): KitchenForm {
  const code = kitchen.businessCurrency?.toLowerCase();
  const selectedCurrency = currencies.filter(({ currencyCode }) => currencyCode.toLowerCase() === code).at(-1);
  const rules = parseJson<IHouseRule[]>(kitchen.businessRules);
  return {
    customName: kitchen.businessName ?? '',
    description: kitchen.businessDescription ?? '',
    kitchenCats: structuredClone(kitchen.categories ?? []),
    position: { latitude: kitchen.latitude, longitude: kitchen.longitude },
    address1: kitchen.address1 ?? '',
    address2: kitchen.address2 ?? '',
    city: kitchen.city ?? '',
    state: kitchen.state ?? '',
    zipCode: kitchen.zipCode ?? '',
    pickupActive: kitchen.pickupActive,
    deliveryActive: kitchen.deliveryActive,
    deliveryRadius: (kitchen.deliveryRadius || 0) / 1000,
    deliveryFee: (kitchen.deliveryFee || 0) / minorUnits(selectedCurrency),
    cashOnDeliveryActive: kitchen.cashOnDeliveryActive,
    selectedCurrency,
    kitchenSettings: Array.isArray(rules) && rules.length ? rules : defaultRules(),
    seatingOptions: seating(kitchen.seatingCapacity),
    photos: photosOf(kitchen).map(({ mediaUrl }) => photoItem(newGUID(), mediaUrl, null)),
    profileCover: kitchen.profileCover,
    gender: kitchen.gender,
  };
}

/** The record that makes a kitchen. With the account's password: it is for the request alone. */
export function newKitchen(form: KitchenForm, user: IUser, serialNumber: string, usualCover: string): INewKitchen {
  const { device, oauthpassword, isSocialAccount } = user;
  return {
    ...fieldsOf(form),
    businessCurrency: form.selectedCurrency?.currencyCode ?? 'USD',
    latitude: form.position!.latitude,
    longitude: form.position!.longitude,
    isCategoryUpdated: true,
    profileCover: form.profileCover ?? usualCover,
    profileThumb: null,
    firstName: user.firstName ?? '',
    lastName: '',
    businessEmail: user.email ?? '',
    password: oauthpassword,
    phone: '',
    googleRating: 0,
    landLinePhone: '',
    locationId: '',
    managerEmail: user.email ?? '',
    googlePlaceId: null,
    webAddress: '',
    appointmentUrl: '',
    workingHours: '[]',
    isDistributor: false,
    isSocialAccount: !!isSocialAccount,
    socialId: (isSocialAccount && oauthpassword) || '',
    deviceModel: device.model,
    deviceUuid: device.udid,
    deviceToken: device.token,
    deviceChannel: device.channel,
    osVersion: device.osVersion,
    deviceSerialNumber: serialNumber,
    managerIsRoot: true,
    timezoneOffset: user.timezoneOffset,
    timezone: user.timezone ?? '',
    deliveryHandler: 'self',
    region: user.region ?? '',
    country: user.countryName,
    countryIso: user.countryIsoCode,
    localization: user.localization ?? '',
    customerId: user.id!,
    isOwner: true,
    dineInPhotos: '[]',
  };
}

/**
 * What an update sends: the whole kitchen, without what is not the host's, and with what the host has changed, which is
 * where the form differs from those `before` it. Everything else may have been changed by another phone since then.
 */
export function changesOf(kitchen: IBusiness, form: KitchenForm, before = [formOf(kitchen)]): IKitchenChanges {
  const { photos, ...changed } = changedIn(form, before, kitchen);
  const kept = photosOf(kitchen).filter(({ mediaUrl }) => photos?.includes(mediaUrl));
  const categories = kitchen.categories.map(({ id }) => id);
  const changes = {
    ...kitchen,
    deliveryRadius: kitchen.deliveryRadius || USUAL_RANGE * 1000, // as the form shows it
    categories,
    ...changed,
    ...(photos && { dineInPhotos: JSON.stringify(kept) }),
    isCategoryUpdated: !isSame(changed.categories ?? categories, categories),
  };
  return Object.fromEntries(Object.entries(changes).filter(([field]) => !NOT_EDITED.has(field)));
}

/** Whether the form says what it said when it was filled with this kitchen. */
export function isUntouched(form: KitchenForm, kitchen: IBusiness): boolean {
  return !Object.keys(changedIn(form, [formOf(kitchen)], kitchen)).length;
}

/** Changed on the map: the host is told to look after the prices. */
export function isCurrencyChanged(kitchen: IBusiness, { selectedCurrency }: KitchenForm): boolean {
  return !!selectedCurrency && selectedCurrency.currencyCode !== kitchen.businessCurrency;
}

/**
 * The currency of the place, or of the user's country; the last of several rows. Both may be unknown, as may be what a
 * row says.
 */
export function currencyAt(
  country: string,
  countryIsoCode: string | null,
  currencies: ICurrency[],
): ICurrency | undefined {
  const isSame = (one: string | null, other: string | null) => !!one && one.toLowerCase() === other?.toLowerCase();
  return currencies.filter((row) => isSame(row.country, country) || isSame(row.countryCode, countryIsoCode)).at(-1);
}

export function getSelectedSeatingCapacity({ seatingOptions }: KitchenForm): SeatingOption | undefined {
  return seatingOptions.find(({ isSelected }) => isSelected);
}

type Told = ReturnType<typeof toldBy>;

function changedIn(form: KitchenForm, before: KitchenForm[], kitchen: IBusiness): Partial<Told> {
  const [told, ...earlier] = [form, ...before].map((one) => toldBy(one, kitchen));
  return changedFields(told, earlier, UNITS);
}

function toldBy(form: KitchenForm, kitchen: IBusiness) {
  return {
    ...fieldsOf(form),
    ...form.position,
    businessCurrency: form.selectedCurrency?.currencyCode ?? kitchen.businessCurrency,
    profileCover: form.profileCover ?? kitchen.profileCover,
    photos: form.photos.map(({ mediaUrl }) => mediaUrl),
  };
}

function fieldsOf(form: KitchenForm) {
  return {
    businessName: form.customName,
    businessDescription: form.description,
    categories: [...new Set(form.kitchenCats.map(({ id }) => id))],
    address1: form.address1,
    address2: form.address2,
    city: form.city,
    state: form.state,
    zipCode: form.zipCode,
    pickupActive: form.pickupActive,
    deliveryActive: form.deliveryActive,
    // 2.3 times 100 is 229.99999999999997.
    deliveryFee: Number((form.deliveryFee * minorUnits(form.selectedCurrency)).toFixed(2)),
    deliveryRadius: Math.round((form.deliveryRadius || USUAL_RANGE) * 1000),
    cashOnDeliveryActive: form.cashOnDeliveryActive,
    seatingCapacity: seatsOf(form),
    businessRules: JSON.stringify(form.kitchenSettings),
    gender: form.gender,
  };
}

const seating = (seats: number | null): SeatingOption[] => [
  { value: String(seats || USUAL_SEATS), customValue: '', isSelected: true },
];

function seatsOf(form: KitchenForm): number | null {
  const chosen = getSelectedSeatingCapacity(form);
  return chosen ? parseInt(chosen.customValue || chosen.value) : null;
}

const minorUnits = (currency?: ICurrency) => (currency?.isZeroDecimal ? 1 : 100);

/** What is changed as one: half an address from each of two phones leads nowhere, nor may both ways to the food be off. */
const UNITS = [
  ['address1', 'address2', 'city', 'state', 'zipCode', 'latitude', 'longitude', 'businessCurrency'],
  ['pickupActive', 'deliveryActive'],
];

const NOT_EDITED = new Set(
  `accountKey appointmentUrl businessBanner businessEmail businessPhone businessQRcode closedForOrders country countryISO
  countryCode countryIsoCode customerId dateAdded dateUpdated emailVerificationCode firstName googlePlaceId googleRating
  ip isActive isDeleted isEmailVerified isOwner isVerified isYelpVerified key landLinePhone lastName localization
  managerEmail marketingUrl profileThumb qrCodeSheetUrl region shareUrl gwRating stripeId subscribersCount timezone
  timezoneOffset webAddress yelpId yelpRating accessToken refreshToken password pendingOrders`.split(/\s+/),
);
