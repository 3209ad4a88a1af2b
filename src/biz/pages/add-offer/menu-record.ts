/*
 * Builds the records that are sent for a new and for a changed menu. Both lay their sources over
 * one another by spreading, where the later one wins, and both end with fieldsOf, which turns the
 * editor's state into the fields of the record.
 */
import type { IMenuUpdate, INewMenu } from '../../../consumer/interfaces/offer';
import { UNTOUCHED, storedMenu, typedFields } from '../../../consumer/services/menus/menu-bodies';
import { slotsToday } from '../../../consumer/services/menus/menu-times';
import type { EditedMenu } from './edited-menu';

/** What the record says beside what the host fills in. */
interface IMenuContext {
  /** JSON text with the menu's items. */
  metaData: string;
  titleSoundX: string;
  /** The host's own location. */
  locationId: number | null;
}

type Menu = Pick<EditedMenu, 'stored' | 'offerData' | 'hours' | 'business'>;

/**
 * offerData replaces the defaults, and fieldsOf then replaces the raw input, so ' Okra ' goes out
 * as 'Okra'.
 */
export function newMenu(menu: Menu, context: IMenuContext): INewMenu {
  return {
    ...UNTOUCHED,
    availabilityHours: null,
    businessId: menu.business.id,
    ...menu.offerData,
    ...fieldsOf(menu, context),
    notify: true,
  };
}

/**
 * Needs menu.stored to be set; the compiler is merely told that it is.
 */
export function changedMenu(menu: Menu, context: IMenuContext): IMenuUpdate {
  const stored = storedMenu({ ...menu.stored!, ...menu.offerData });
  const { shippingPrice, cookedBy } = stored;
  // An empty text or null counts as missing here, just as undefined does.
  const untold = { shippingPrice: shippingPrice || 0, cookedBy: cookedBy || 'Self' };
  return { ...stored, ...untold, ...fieldsOf(menu, context), notify: false };
}

function fieldsOf({ offerData, hours, business }: Menu, { metaData, titleSoundX, locationId }: IMenuContext) {
  const { originalSLotsArr, offerSlots, deliveryHours, orderBefore, deliveryStartsAfter } = hours;
  // The original slots go first; offerSlots serve when there are none.
  const slots = originalSLotsArr.length ? originalSLotsArr : offerSlots;
  return {
    ...typedFields({ ...offerData, titleSoundX }, locationId),
    description: offerData.description?.trim() ?? '',
    ...hours.servingToday(offerData.isDeliverable),
    offerSlots: slotsToday(slots),
    deliveryHours: deliveryHours && JSON.stringify(deliveryHours),
    orderBeforeTime: orderBefore.time,
    deliveryStartsAfter: deliveryStartsAfter.time,
    metaData,
    categoryId: business.categories?.[0]?.id ?? ('' as const),
  };
}
