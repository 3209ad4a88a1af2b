import { Injectable, inject } from '@angular/core';
import { type Observable, firstValueFrom } from 'rxjs';
import { fromServer } from '../../../base/dates';
import type { IApiResponse } from '../../interfaces/api-response';
import type { IHostOffer } from '../../interfaces/offer';
import type { IHostOrder } from '../../interfaces/order';
import { path } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';

interface HostOrderReply {
  item?: { order: { order: IHostOrder } };
}

type OrderOfCustomer = Pick<IHostOrder, 'orderId' | 'customerId'>;

/** What a host does with orders. Nothing is sent until a caller subscribes. */
@Injectable({ providedIn: 'root' })
export class HostOrders {
  private readonly srvBizApi = inject(HostApi);

  /** The order as its host sees it. Rejects when the server does not hand it out. */
  async get(orderId: number | string): Promise<IHostOrder> {
    const reply = await firstValueFrom(this.srvBizApi.get<HostOrderReply>(path`business/orders/${orderId}`));
    const order = reply.status === 'ok' ? reply.data.item?.order.order : undefined;
    if (!order) throw new Error(`No order ${orderId}`);
    return order;
  }

  /** The reply "error" means that the customer's card was refused. */
  confirmReservation(order: OrderOfCustomer, offerTitle: string): Observable<IApiResponse<unknown>> {
    return this.srvBizApi.post('business/orders/confirm', notice(order, offerTitle));
  }

  reservationCheckIn(orderId: number): Observable<IApiResponse<unknown>> {
    return this.srvBizApi.post('business/orders/check-in-confirmed', { orderId });
  }

  orderDilivered(order: OrderOfCustomer, offerTitle: string): Observable<IApiResponse<{ status: string }>> {
    return this.srvBizApi.post('business/orders/delivered', notice(order, offerTitle));
  }

  /** A menu whose serving is still to start counts as one of today's. */
  setTodaysMenuProp(menu: Pick<IHostOffer, 'initDate' | 'isTodayMenuItem'>): void {
    menu.isTodayMenuItem = fromServer(menu.initDate).isAfter(new Date());
  }
}

function notice({ orderId, customerId }: OrderOfCustomer, offerTitle: string) {
  return { orderId, offerTitle, customerId, notify: true };
}
