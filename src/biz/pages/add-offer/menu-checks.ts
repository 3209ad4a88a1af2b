import { faultInPrice as faultInNumber } from '../../../consumer/services/menus/menu-price';
import type { MenuHours } from './menu-hours';
import type { MenuItems } from './menu-items';

/** The key of what is wrong with the price. */
export function faultInPrice(price: string | number, limit: number): string | undefined {
  if (!price) return 'ADD_MENU_PRICE';
  return price === '.' ? 'PLEASE_ENTER_VALID_PRICE' : faultInNumber(String(price).trim(), limit);
}

/** Uncalled: the same for items and order hours, where the host is asked for them. */
export function validateStep2(
  { orderBefore, deliveryStartsAfter }: Pick<MenuHours, 'orderBefore' | 'deliveryStartsAfter'>,
  { hasVariations, lstVariations }: Pick<MenuItems, 'hasVariations' | 'lstVariations'>,
): string | undefined {
  if (deliveryStartsAfter.time < orderBefore.time) return 'DELIVERY_AFTER_INVALID';
  return hasVariations && !lstVariations.length ? 'ADD_VARIATION_ITEMS_ERROR' : undefined;
}
