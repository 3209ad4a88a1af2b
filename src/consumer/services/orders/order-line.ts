import type { IMenuVariation, IOffer } from '../../interfaces/offer';

/** A menu as a line of an order: the copy that is sent, so that nothing changes where the menu is shown. */
export function orderLine<Menu extends IOffer>(menu: Menu, variations: IMenuVariation[]) {
  return {
    ...menu,
    actionId: 0,
    offerId: menu.id,
    price: menu.offerPrice,
    originalPrice: menu.offerPrice,
    qty: menu.reservedQty,
    amount: Number(menu.discountedPrice),
    cookingDuration: menu.cookingTime,
    metaData: JSON.stringify(variations.length ? { variations } : {}),
  };
}
