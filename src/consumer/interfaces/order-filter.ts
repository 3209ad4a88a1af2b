import type { ReservationStatus } from './enums';

/** Which orders a host's list shows. */
export interface IOrderFilter {
  orderStatus: ReservationStatus | 'all';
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
