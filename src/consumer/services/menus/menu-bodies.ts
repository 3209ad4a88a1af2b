import { HostConstants } from '../../../biz/providers/host-constants';
import type { ICustomOrder, IHostOffer, IMenuUpdate, INewMenu } from '../../interfaces/offer';
import { slotsOf } from './menu-times';

type Typed = Pick<IHostOffer, 'title' | 'titleSoundX' | 'price' | 'isRepeatable' | 'repeatSchedule'>;

/** Settings that every save writes anew: no control changes them, and no screen shows them. */
const ALWAYS = {
  qty: 500,
  originalQty: 500,
  maxReserveQty: 500,
  isBuyOnFly: HostConstants.IS_BUY_ON_FLY_ENABLED,
  redeemRequired: false,
  notifyUserType: 'subscribers',
  appointmentType: '',
  appointmentUrl: '',
  discountType: 'amount',
  source: HostConstants.APPLICATION_SOURCE,
  isMultiLocated: false,
};

/** Those of a new menu, which later saves send back as they are stored. */
const CARRIED = {
  ...ALWAYS,
  untilSoldOut: false,
  instantExpireIn: '1 Hour',
  offerSubType: 'BUY_ONE_GET_ONE_FREE',
  limitPerCustomer: '',
  promoCode: '',
  mediaType: '',
  notifySubscribers: false,
  offPrice: 5,
  inActiveDays: 'none',
  shippingHandler: 'self',
  cookedBy: 'Self',
};

/** What no host has changed yet. */
export const UNTOUCHED = {
  shippingPrice: 0,
  deliveryEndTime: '',
  tags: '',
  tagsSoundX: '',
  initDate: '',
  terminateDate: '',
};

/** What both editors make of the same answers. `locationId`: the host's own location. */
export function typedFields(menu: Typed, locationId: number | null) {
  const { title, titleSoundX, price, isRepeatable, repeatSchedule } = menu;
  return {
    title: title.trim(),
    titleSoundX,
    price,
    discountedPrice: price,
    discountValue: price,
    isRepeatable,
    repeatSchedule,
    cancelRepeatAfterDays: 30,
    isHostable: true,
    isActive: true,
    offerType: 'instant',
    cookingTime: 0,
    shippingDuration: 30,
    servingCapacity: 1,
    media: [],
    locations: locationId === null ? [] : [locationId],
  };
}

export function newMenuBody(menu: INewMenu): object {
  return { ...CARRIED, ...menu };
}

export function changedMenuBody(menu: IMenuUpdate): object {
  return { ...menu, ...ALWAYS };
}

/**
 * A menu as it was read, ready to be changed and sent back. A record that was read while its photos were on their way
 * has no `imageUrl` yet: to send that would delete them.
 */
export function storedMenu({ localPhoto: _, imageUrl, ...menu }: IHostOffer): Omit<IMenuUpdate, 'offerSlots'> {
  return { ...menu, ...(imageUrl && { imageUrl }), oldStartDate: menu.startDate };
}

/** A new menu as a change of one that the server has already, whose slots give way. */
export function updateOf(stored: IHostOffer, menu: INewMenu): IMenuUpdate {
  const { initDate, terminateDate } = stored;
  const before = slotsOf(stored).map((slot) => ({ ...slot, isDeleted: true }));
  const offerSlots = [...menu.offerSlots, ...before];
  return { ...storedMenu(stored), ...menu, initDate, terminateDate, offerSlots, notify: false };
}

/** A menu that no list shows: only the customer in the chat can order it. */
export function customOrderBody(order: ICustomOrder): object {
  return {
    ...CARRIED,
    offerSubType: 'custom',
    title: 'Custom Order',
    discountedPrice: order.price,
    description: '',
    offerType: 'custom',
    discountValue: 0,
    isRemoteLocation: false,
    remoteAddress: '',
    isRepeatable: false,
    repeatSchedule: 'off',
    cancelRepeatAfterDays: '0',
    initDate: '',
    isShipable: false,
    cookingTime: '',
    shippingPrice: 0,
    servingCapacity: '',
    categories: [],
    tags: '',
    tagsSoundX: '',
    titleSoundX: '',
    imageUrl: null,
    media: [],
    categoryId: '',
    isActive: true,
    shippingDuration: 30,
    notify: false,
    ...order,
  };
}
