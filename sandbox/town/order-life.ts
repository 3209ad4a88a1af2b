import { type Order } from '../store/records';

/** Nobody has answered yet: a delivery waits under a word of its own. */
const WAITING = ['reserved', 'delivery'];
/** The food was handed over. */
const SERVED = ['checked_in', 'delivered', 'completed', 'auto_complete_after_no_check_in'];
/** People who are expected or were there. */
const GUESTS = ['confirmed', 'checked_in', 'delivered', 'completed'];
/** The host has taken it, whatever came later. */
const ACCEPTED = ['confirmed', ...SERVED, 'disputed'];

export const isWaiting = ({ status }: Order) => WAITING.includes(status);
export const isServed = ({ status }: Order) => SERVED.includes(status);
export const isGuest = ({ status }: Order) => GUESTS.includes(status);
export const isAccepted = ({ status }: Order) => ACCEPTED.includes(status);
export const isDelivery = ({ orderActionType }: Order) => orderActionType === 'delivery';

interface Move {
  from: string[];
  /** Only for deliveries, only for guests who come; absent = both. */
  delivery?: boolean;
  to: string;
}

const moves = {
  cancel: { from: WAITING, to: 'cancelled' },
  accept: { from: WAITING, to: 'confirmed' },
  chargeFails: { from: WAITING, to: 'payment_cancelled' },
  // The host's app writes and shows this word too.
  reject: { from: WAITING, to: 'cancelled' },
  checkIn: { from: ['confirmed'], delivery: false, to: 'checked_in' },
  deliver: { from: ['confirmed'], delivery: true, to: 'delivered' },
  sayYes: { from: ['confirmed'], to: 'completed' },
  sayNo: { from: ['confirmed', 'checked_in', 'delivered'], to: 'disputed' },
} satisfies { [event: string]: Move };

export type OrderEvent = keyof typeof moves;

/** Moves the order on; false when its state does not allow that. */
export function moveOrder(order: Order, event: OrderEvent): boolean {
  const { from, delivery, to }: Move = moves[event];
  if (!from.includes(order.status) || (delivery ?? isDelivery(order)) !== isDelivery(order)) return false;
  order.status = to;
  delete order.relative;
  return true;
}
