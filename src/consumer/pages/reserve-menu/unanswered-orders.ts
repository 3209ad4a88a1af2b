import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { fromServer } from '../../../base/dates';
import { EReservationStatus } from '../../interfaces/enums';
import type { IOrder } from '../../interfaces/order';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import type { IBooking } from '../../services/backend/order-bodies';

/**
 * Orders that were sent and whose page the customer has not seen: the network broke off, or the customer went back. The
 * server may have placed them, so the same menu is not ordered again before they were looked for.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredOrders {
  private readonly srvGW = inject(GullwingApiService);
  /** By the menu's id. */
  private readonly bookings = new Map<number, IBooking>();

  add(booking: IBooking): void {
    this.bookings.set(booking.items[0].id, booking);
  }

  settle(menuId: number): void {
    this.bookings.delete(menuId);
  }

  /** Rejects if the server cannot tell. */
  async find(menuId: number): Promise<IOrder | undefined> {
    const booking = this.bookings.get(menuId);
    if (!booking) return undefined;
    const reply = await firstValueFrom(this.srvGW.getMyOrders(1, 10));
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    return reply.data.items.find((order) => isOrderOf(booking, order));
  }
}

export function isOrderOf(booking: IBooking, order: IOrder): boolean {
  const sameQuantity = booking.reservedSeats
    ? order.reservedSeats === booking.reservedSeats
    : order.deliveryQuantity === booking.deliveryQuantity;
  return (
    order.offerId === booking.items[0].id &&
    order.orderActionType === booking.orderActionType &&
    order.offerStatus !== EReservationStatus.CANCELLED &&
    fromServer(order.dineInStart).isSame(fromServer(booking.dineInStart)) &&
    sameQuantity
  );
}
