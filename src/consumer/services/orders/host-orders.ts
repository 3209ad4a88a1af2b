import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IPaged } from '../../interfaces/api-response';
import type { EOrderActionType, OrderStatus, ReservationStatus } from '../../interfaces/enums';
import type { IHostOrder, IHostOrderDetails, IShippingStep } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { type Reply, path } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';

type OrderOfCustomer = Pick<IHostOrder, 'orderId' | 'customerId'>;

export interface IOrderQuery {
  shipType: string;
  orderStatus: ReservationStatus | 'all';
  /** Part of a customer's name. */
  search: string;
  pageNumber: number;
  /** Whatever is no delivery counts as a pickup. */
  orderActionType: Exclude<EOrderActionType, 'reservation'>;
  pageSize: number;
}

export interface IShippingChange extends OrderOfCustomer {
  /** The menu. */
  offerId?: number;
  shipStatus: OrderStatus;
  comments: string;
  /** Tells the customer. */
  notify: boolean;
}

/** What a host does with orders. Nothing is sent until a caller subscribes. */
@Injectable({ providedIn: 'root' })
export class HostOrders {
  private readonly srvBizApi = inject(HostApi);
  private readonly hostSession = inject(HostSession);

  /** The order as its host sees it. Rejects when the server does not hand it out. */
  async get(orderId: number | string): Promise<IHostOrder> {
    const reply = await firstValueFrom(this.getKitchenOrderDetails(orderId));
    const order = reply.status === 'ok' ? reply.data.item?.order.order : undefined;
    if (!order) throw new Error(`No order ${orderId}`);
    return order;
  }

  getKitchenOrderDetails(orderId: number | string): Reply<{ item?: IHostOrderDetails }> {
    return this.hostSession.afterLogIn(() => this.srvBizApi.get(path`business/orders/${orderId}`));
  }

  /** Of the active kitchen, the newest first, ended ones too. */
  getOrders(query: IOrderQuery): Reply<IPaged<IHostOrder>> {
    return this.hostSession.afterLogIn(() => this.srvBizApi.get('business/orders/active', { ...query }));
  }

  /** What one customer ordered at one of the host's kitchens. */
  getOrdersOfCustomer(
    customerId: number,
    businessId: number,
    pageNumber: number,
    pageSize: number,
  ): Reply<IPaged<IHostOrder>> {
    const query = { customerId, businessId, pageSize, pageNumber, shipStatus: 'all' };
    return this.srvBizApi.get('business/orders/customer', query);
  }

  /** What the kitchen has done so far, the oldest step first. */
  getShippingHistory(orderId: number): Reply<IShippingStep[]> {
    return this.srvBizApi.get(path`business/shipping-history/${orderId}`);
  }

  /** The reply "error" means that the customer's card was refused. */
  confirmReservation(order: OrderOfCustomer, offerTitle: string): Reply {
    return this.srvBizApi.post('business/orders/confirm', notice(order, offerTitle));
  }

  cancelReservation(
    order: OrderOfCustomer,
    offerTitle: string,
    comments: string,
  ): Reply<{ status: ReservationStatus }> {
    return this.srvBizApi.post('business/orders/reject-order', { ...notice(order, offerTitle), comments });
  }

  reservationCheckIn(orderId: number): Reply {
    return this.srvBizApi.post('business/orders/check-in-confirmed', { orderId });
  }

  orderDilivered(order: OrderOfCustomer, offerTitle: string): Reply<{ status: ReservationStatus }> {
    return this.srvBizApi.post('business/orders/delivered', notice(order, offerTitle));
  }

  changeShippingStatus(change: IShippingChange): Reply {
    return this.srvBizApi.post('business/orders/update-status', change);
  }

  /** Answers the customer's instructions. */
  replyToInstructions({ orderId, customerId }: OrderOfCustomer, comments: string): Reply {
    return this.srvBizApi.post('business/orders/add-action-order', { orderId, customerId, comments });
  }

  /** Tells whether the order was completed. The customer of this answer is the host's own account. */
  postisReviewed(answer: { orderId: number | string; customerId: number; comments: string; reply: boolean }): Reply {
    return this.srvBizApi.post('business/orders/confirmed-order-reply', answer);
  }
}

function notice({ orderId, customerId }: OrderOfCustomer, offerTitle: string) {
  return { orderId, offerTitle, customerId, notify: true };
}
