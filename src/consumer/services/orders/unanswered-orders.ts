import { Injectable, inject } from '@angular/core';
import { firstValueFrom, tap } from 'rxjs';
import { EReservationStatus } from '../../interfaces/enums';
import type { IOrder } from '../../interfaces/order';
import type { Reply } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';

type Test = (order: IOrder) => boolean;

/**
 * Orders that were sent and whose page the customer has not seen: the network broke off, or the customer went back. The
 * server may have placed them, so the same thing is not ordered again before they were looked for.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredOrders {
  private readonly srvGW = inject(GullwingApiService);
  private readonly sent = new Map<string, Test>();
  private readonly seen = new Set<number>();

  /** Remembers what is ordered until the server refuses it or it is settled. `isIt` knows the order among others. */
  watch(what: string, isIt: Test, request: Reply<{ order: IOrder }>): Reply<{ order: IOrder }> {
    this.sent.set(what, isIt);
    return request.pipe(tap(({ status }) => status !== 'ok' && this.settle(what)));
  }

  settle(what: string): void {
    this.sent.delete(what);
  }

  /** The customer has this order's page before them: who orders the same again wants another. */
  see({ orderId }: IOrder): void {
    this.seen.add(orderId);
  }

  /** Rejects if the server cannot tell. */
  async find(what: string): Promise<IOrder | undefined> {
    const isIt = this.sent.get(what);
    if (!isIt) return undefined;
    const reply = await firstValueFrom(this.srvGW.getMyOrders(1, 10));
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    const isUnseen = ({ orderId, offerStatus }: IOrder) =>
      offerStatus !== EReservationStatus.CANCELLED && !this.seen.has(orderId);
    return reply.data.items.find((order) => isUnseen(order) && isIt(order));
  }
}
