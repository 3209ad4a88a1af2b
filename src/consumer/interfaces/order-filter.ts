/** Which orders a host's list shows. */
export interface IOrderFilter {
  /** "all" or an `EReservationStatus`. */
  orderStatus: string;
  shipType: string;
  shipStatus: string;
  /** The host has chosen it. */
  isFiltering: boolean;
  /** The list shows at once that it loads anew. */
  showLoader: boolean;
}

export function allOrders(): IOrderFilter {
  return { orderStatus: 'all', shipType: 'all', shipStatus: 'all', isFiltering: false, showLoader: false };
}
