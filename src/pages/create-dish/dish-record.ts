import type { IBusiness } from '../../consumer/interfaces/business';
import type { IHostOffer, IMenuUpdate, INewMenu, IRepostSchedule } from '../../consumer/interfaces/offer';
import { UNTOUCHED, storedMenu, typedFields } from '../../consumer/services/menus/menu-bodies';
import { slotsToday } from '../../consumer/services/menus/menu-times';
import type { DishHours } from './dish-hours';

/** What the host types and chooses, beside hours and photos. */
export interface IDish extends IRepostSchedule {
  title: string;
  /** The typed text, or the number of a stored dish. */
  price: string | number;
}

interface IDishContext {
  hours: DishHours;
  kitchen: IBusiness;
  /** The kitchen's as the wizard opened. */
  categories: number[];
  /** The host's own location. */
  locationId: number | null;
  titleSoundX: string;
}

export function newDish(dish: IDish, context: IDishContext): INewMenu {
  return {
    ...UNTOUCHED,
    description: '',
    isRemoteLocation: false,
    remoteAddress: '',
    minSeatsAllowed: 1,
    gender: context.kitchen.gender,
    offerStyle: 'family',
    ...fieldsOf(dish, context),
    notify: true,
  };
}

export function changedDish(stored: IHostOffer, dish: IDish, context: IDishContext): IMenuUpdate {
  return {
    ...storedMenu(stored),
    description: stored.description?.trim() ?? '',
    shippingPrice: stored.shippingPrice || 0,
    ...fieldsOf(dish, context),
    notify: false,
  };
}

function fieldsOf(dish: IDish, { hours, kitchen, categories, locationId, titleSoundX }: IDishContext) {
  const textOf = (list: object | null) => list && JSON.stringify(list);
  return {
    ...typedFields({ ...dish, titleSoundX }, locationId),
    ...hours.servingToday(),
    offerSlots: slotsToday(hours.offerSlots),
    deliveryHours: textOf(hours.deliveryHours),
    availabilityHours: textOf(hours.availabilityHours),
    isShipable: hours.pickupSegment === 'YES',
    orderBeforeTime: '11',
    deliveryStartsAfter: '12',
    metaData: JSON.stringify({ variations: [] }),
    categoryId: '' as const,
    categories,
    latitude: kitchen.latitude,
    longitude: kitchen.longitude,
    businessId: kitchen.id,
  };
}
