import type { ReservationStatus } from '../../interfaces/enums';
import type { IOrder } from '../../interfaces/order';

/** What stands on top of the page. */
interface OrderPanel {
  picture: 'cancelled' | 'checked-in' | 'delivered' | 'request-pending';
  text: string;
  /** The word "Status" stands above the text. */
  isTitled?: boolean;
}

const PANELS: Record<ReservationStatus, OrderPanel> = {
  reserved: { picture: 'request-pending', text: 'REQUEST_PENDING', isTitled: true },
  confirmed: { picture: 'delivered', text: 'ORDER_HAS_BEEN_ACCEPTED' },
  delivery: { picture: 'delivered', text: 'REQUEST_FOR_DELIVERY', isTitled: true },
  delivered: { picture: 'delivered', text: 'DELIVERED', isTitled: true },
  checked_in: { picture: 'checked-in', text: 'RESERVATION_STATUS_checked_in', isTitled: true },
  completed: { picture: 'checked-in', text: 'RESERVATION_STATUS_completed', isTitled: true },
  auto_complete_after_no_check_in: {
    picture: 'checked-in',
    text: 'RESERVATION_STATUS_auto_complete_after_no_check_in',
  },
  cancelled: { picture: 'cancelled', text: 'RESERVATION_STATUS_cancelled', isTitled: true },
  rejected: { picture: 'cancelled', text: 'RESERVATION_STATUS_rejected', isTitled: true },
  auto_cancel_reservation: { picture: 'cancelled', text: 'RESERVATION_STATUS_auto_cancel_reservation' },
  payment_cancelled: { picture: 'cancelled', text: 'TRANSACTION_FAILED' },
  expired: { picture: 'cancelled', text: 'RESERVATION_STATUS_expired' },
  disputed: { picture: 'cancelled', text: 'RESERVATION_STATUS_disputed', isTitled: true },
};

/** Nothing for a confirmed order that is fetched: its ticket stands there. */
export function panelFor(order: IOrder): OrderPanel | undefined {
  return hasTicket(order) ? undefined : PANELS[order.offerStatus];
}

export function hasTicket({ offerStatus, orderActionType }: IOrder): boolean {
  return offerStatus === 'confirmed' && orderActionType !== 'delivery';
}

/** The order waits for its host: the customer can still cancel it, and isn't told yet where the cook lives. */
export function isWaiting({ offerStatus }: IOrder): boolean {
  return offerStatus === 'reserved' || offerStatus === 'delivery';
}
