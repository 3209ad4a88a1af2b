import { dayjs, fromServer } from '../../../base/dates';
import { EReservationStatus } from '../../interfaces/enums';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IOffer } from '../../interfaces/offer';
import type { IUser } from '../../interfaces/user';

/** Why a menu cannot be ordered again after what became of the customer's last order of it. */
const CLOSING_STATUSES: Record<string, string | undefined> = {
  [EReservationStatus.CANCELLED]: 'MENU_RESERVATION_REQUEST_CANCELLED',
  [EReservationStatus.ARRIVED]: 'MENU_ALREADY_RESERVED_MSG',
  [EReservationStatus.DELIVERED]: 'MENU_ALREADY_DELIVERED_MSG',
  [EReservationStatus.DELIVERY]: 'MENU_ALREADY_DELIVERED_MSG',
  [EReservationStatus.TRANSACTION_FAILED]: 'MENU_RESERVATION_CANCELLED_INVALID_PAYMENT_METHOD',
  [EReservationStatus.AUTO_CANCELLED]: 'MENU_RESERVATION_REQUEST_CANCELLED',
  [EReservationStatus.REJECTED]: 'RESERVATION_REJECTED_BY_HOST',
};

/**
 * Decides whether a customer can order a menu now. The menu must come with its delivery hours as a list; the gate
 * takes delivery off it once the last of them has begun.
 */
export class OrderGate {
  /** Once ruled out, delivery stays so for as long as the page is open. */
  isMenuDeliveryAvail: boolean;
  isOfferExpired = false;
  /** The menu can be ordered now for its next day. */
  isAvailForLater = false;

  constructor(private readonly offer: IOffer) {
    this.isMenuDeliveryAvail = offer.isDeliverable && offer.deliveryActive;
  }

  /** The key of the reason why this user cannot order the menu; empty if nothing speaks against it. */
  canOrder(user: Pick<IUser, 'id' | 'isHostModeOn'>): string {
    const refusal = this.refusalFor(user);
    if (refusal) this.isMenuDeliveryAvail = false;
    const message = refusal || this.checkBeforeReserve();

    const { isHostable, deliveryActive, isDeliverable } = this.offer;
    const isOnlyDelivered = !isHostable && deliveryActive && isDeliverable && this.isMenuActivatedToday();
    return isOnlyDelivered ? 'ONLY_FOR_DELIVERY' : message;
  }

  private refusalFor(user: Pick<IUser, 'id' | 'isHostModeOn'>): string {
    if (this.offer.chatId === user.id) return 'YOU_CANT_ORDER_FROM_YOUR_OWN_KITCHEN';
    if (user.isHostModeOn) return 'SWITCH_TO_GUEST_MODE_THIS_DEAL';
    if (this.offer.closedForOrders) return 'CLOSED_FOR_ORDERS';
    return CLOSING_STATUSES[this.offer.offerStatus] ?? '';
  }

  private checkBeforeReserve(): string {
    const { endDate, isAvailableNow, isDeliverable, deliveryActive } = this.offer;
    if (!dayjs().isBefore(fromServer(endDate))) {
      this.isOfferExpired = true;
      this.isMenuDeliveryAvail = false;
      return 'MENU_EXPIRED';
    }
    if (isAvailableNow === 0) return 'MENU_EXPIRED';
    if (isAvailableNow === 1) this.isAvailForLater = true;
    if (isAvailableNow === 2 && isDeliverable && deliveryActive) this.checkDeliveryTime();
    return '';
  }

  /** Delivery ends when its last hour begins: nobody could choose an hour any more. */
  private checkDeliveryTime(): void {
    const lastHour = (this.offer.deliveryHours as IHourOption[] | null)?.at(-1);
    if (lastHour && dayjs().hour() < Number(lastHour.time)) return;
    this.offer.isDeliverable = false;
    this.isMenuDeliveryAvail = false;
  }

  /** By the date as it is written, whatever the time zone. */
  private isMenuActivatedToday(): boolean {
    return this.offer.startDate.startsWith(dayjs().format('YYYY-MM-DD'));
  }
}
