import { changedFields } from '../../base/changed-fields';
import type { IBusiness } from '../../consumer/interfaces/business';
import type { IHostOffer, IMenuUpdate, INewMenu, IRepostSchedule } from '../../consumer/interfaces/offer';
import { UNTOUCHED, storedMenu, typedFields } from '../../consumer/services/menus/menu-bodies';
import { slotsToday } from '../../consumer/services/menus/menu-times';
import { DishHours } from './dish-hours';

/** What the host types and chooses, beside photos. */
export interface IDish extends IRepostSchedule {
  title: string;
  /** The typed text, or the number of a stored dish. */
  price: string | number;
  hours: DishHours;
}

export type ShownDish = ReturnType<typeof shownOf>;

interface IDishContext {
  kitchen: IBusiness;
  /** The kitchen's as the wizard opened. */
  categories: number[];
  /** The host's own location. */
  locationId: number | null;
  titleSoundX: string;
}

/** As the wizard shows it. */
export function dishOf(stored: IHostOffer): IDish {
  const { title, price, isRepeatable, repeatSchedule, cancelRepeatAfterDays, isShipable } = stored;
  const hours = new DishHours(isShipable, stored);
  return { title, price, isRepeatable, repeatSchedule, cancelRepeatAfterDays, hours };
}

/** What the host sees of it, to tell later what they have changed. */
export function shownOf({ hours, ...typed }: IDish) {
  return { ...typed, hours: hours.shown };
}

/** Puts what the host has changed, which is where the dish differs from those `before` it, on what the server has. */
export function withChanges(latest: IHostOffer, dish: IDish, before: ShownDish[]): IDish {
  const { hours, ...typed } = changedFields(shownOf(dish), before, [['isRepeatable', 'repeatSchedule']]);
  const stored = dishOf(latest);
  stored.hours.listHours();
  return { ...stored, ...typed, ...(hours && { hours: dish.hours }) };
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

function fieldsOf(dish: IDish, { kitchen, categories, locationId, titleSoundX }: IDishContext) {
  const { hours } = dish;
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
