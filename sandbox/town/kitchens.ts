/*
 * Looks up kitchens on behalf of an account and shapes a stored kitchen into one answer for its
 * host and another for customers. The lookups end in a refusal instead of undefined, so callers
 * can use the result directly; activeKitchen goes from the account to its manager record and from
 * there through ownKitchen, which checks the owner again. Ratings, subscribers and active offers
 * are computed by derived at each reading. The host gets the delivery fee as it is stored,
 * customers get it through customerFee.
 */
import { feeInHundredths } from '../base/money';
import { refuse } from '../http/replies';
import { type Customer, type Kitchen, type KitchenLocation } from '../store/records';
import { type World } from '../world';
import { activeOffers, kitchenRating, subscribersCount } from './derived';
import { currencyOf } from './kitchen-facts';

/** A kitchen of this account, or the refusal "not_found". */
export function ownKitchen({ store }: World, owner: Customer, id: number): Kitchen {
  const kitchen = store.kitchens.get(id);
  // An unknown id, a deleted kitchen and a kitchen of another account all end in the same refusal,
  // so the answer does not tell them apart.
  return kitchen && kitchen.customerId === owner.id && !kitchen.isDeleted ? kitchen : refuse('not_found');
}

/**
 * An account without a manager record is refused here, which also stops activeKitchen before it
 * looks for a kitchen.
 */
export const managerOf = ({ store }: World, owner: Customer) =>
  store.managers.all().find(({ customerId }) => customerId === owner.id) ?? refuse('not_found');

/** The kitchen that the host's lists answer for. */
export const activeKitchen = (world: World, owner: Customer): Kitchen =>
  ownKitchen(world, owner, managerOf(world, owner).activeBusinessId);

/** The kitchen's fee as customers and order screens get it. */
export const customerFee = (world: World, kitchen: Kitchen): number =>
  feeInHundredths(kitchen.deliveryFee, currencyOf(world, kitchen));

/**
 * An id without a stored category yields an empty list, which flatMap drops: [3, 99] with only 3
 * stored gives one category. The order of the ids is kept.
 */
export const categoriesOf = ({ store }: World, { categories }: { categories: number[] }) =>
  categories.flatMap((id) => store.categories.get(id) ?? []);

/** Where the kitchen is found; the first is its own address. */
export const locationsOf = (kitchen: Kitchen): KitchenLocation[] => [
  {
    locationId: kitchen.locationId,
    locationKey: kitchen.locationKey,
    locationName: kitchen.businessName,
    address1: kitchen.address1,
    address2: kitchen.address2,
    city: kitchen.city,
    state: kitchen.state,
    zipCode: kitchen.zipCode,
    country: kitchen.country,
    latitude: kitchen.latitude,
    longitude: kitchen.longitude,
  },
  ...kitchen.furtherLocations,
];

/** The kitchen as its host reads it. */
export function kitchenForHost(world: World, kitchen: Kitchen) {
  // The names before the rest are held back from the host's answer. Every other field of the
  // record goes out with the spread, so a new field that the host should not receive has to be
  // added here.
  const { relative, categories, locationId, locationKey, furtherLocations, ...stored } = kitchen;
  // What follows the spread wins over a stored field of the same name. So a missing googlePlaceId
  // reaches the host as -1, while customers get the stored value.
  return {
    ...stored,
    accountKey: '',
    isOwner: true,
    shareUrl: `~/share/business/${kitchen.key}`,
    isEmailVerified: world.store.customers.get(kitchen.customerId)?.isEmailVerified ?? false,
    isYelpVerified: false,
    gwRating: kitchenRating(world, kitchen),
    googlePlaceId: kitchen.googlePlaceId ?? -1,
    subscribersCount: subscribersCount(world, kitchen),
    marketingUrl: '',
    appointmentUrl: '',
    businessBanner: '',
    businessQRcode: '',
    qrCodeSheetUrl: '',
    emailVerificationCode: '',
    ip: '',
    stripeId: null,
  };
}

/** The kitchen as customers read it, at one of its locations. */
export function kitchenForCustomer(
  world: World,
  kitchen: Kitchen,
  asker: Customer,
  location = locationsOf(kitchen)[0],
) {
  // The answer carries the owner's name, picture and verification marks, so it cannot be built
  // without the account's record.
  const owner = world.store.customers.need(kitchen.customerId);
  const categories = categoriesOf(world, kitchen);
  // The kitchen's fields are picked one by one, so a new field of the record reaches customers
  // only when it is added here. The location is spread whole: passing one of furtherLocations
  // changes the address and coordinates, while id, rating and hours remain those of the kitchen.
  // The categories travel as JSON text inside the answer, with a data list that is empty when
  // there are none.
  return {
    id: kitchen.id,
    key: kitchen.key,
    name: kitchen.businessName,
    businessName: kitchen.businessName,
    description: kitchen.businessDescription,
    phone: kitchen.businessPhone,
    landLinePhone: kitchen.landLinePhone || null,
    ...location,
    profileThumb: kitchen.profileThumb,
    profileCover: kitchen.profileCover,
    shareUrl: `~/share/business/${kitchen.key}`,
    webAddress: kitchen.webAddress,
    isSubscribed: asker.followedKitchens.includes(kitchen.id),
    subscribersCount: subscribersCount(world, kitchen),
    gwRating: kitchenRating(world, kitchen),
    googleRating: kitchen.googleRating,
    yelpRating: kitchen.yelpRating,
    googlePlaceId: kitchen.googlePlaceId,
    yelpId: kitchen.yelpId,
    workingHours: kitchen.workingHours,
    activeOffers: activeOffers(world, kitchen, asker),
    dateAdded: kitchen.dateAdded,
    isBlocked: false,
    isRemoteLocation: false,
    remoteAddress: '',
    closedForOrders: kitchen.closedForOrders,
    code: null,
    customerId: kitchen.customerId,
    pickupActive: kitchen.pickupActive,
    deliveryActive: kitchen.deliveryActive,
    deliveryHandler: kitchen.deliveryHandler,
    deliveryFee: customerFee(world, kitchen),
    seatingCapacity: kitchen.seatingCapacity,
    dineInPhotos: kitchen.dineInPhotos,
    businessRules: kitchen.businessRules || '[]',
    categoriesList: JSON.stringify({
      data: categories.map(({ id, title }) => ({ categoryId: id, categoryTitle: title })),
    }),
    businessCurrency: kitchen.businessCurrency,
    firstName: owner.firstName,
    lastName: owner.lastName,
    userProfile: owner.thumbUrl,
    isEmailVerified: owner.isEmailVerified,
    isPhoneVerified: owner.isPhoneVerified,
    isGovernmentIdVerified: owner.isGovernmentIdVerified === true,
  };
}
