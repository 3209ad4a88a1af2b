/*
 * Decides which step follows the current shipping status of an order, and carries a chosen step to
 * the server. The decision is a pure function of three fields of the order, and asking for it
 * changes nothing. An update goes through updateOrderStatus, which wraps change and turns its
 * rejection into a result. Once the server has agreed, change writes the status into the given
 * order object, announces that object, shows a toast and has the pending orders refreshed.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { supplant } from '../../../base/texts';
import { ErrorReports } from '../../../platform/error-reports';
import { OrderStatus } from '../../interfaces/enums';
import type { IHostOrder } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { ToastService } from '../dialogs/toast.service';
import { SharedService } from '../state/shared.service';
import { HostOrders, type IShippingChange } from './host-orders';

/**
 * Uncalled: how far the kitchen is with an order. Unlike its reservation status, it is not signalled to the customer's
 * open page.
 */
@Injectable({ providedIn: 'root' })
export class ShipStatus {
  private readonly hostOrders = inject(HostOrders);
  private readonly hostSession = inject(HostSession);
  private readonly srvShared = inject(SharedService);
  private readonly srvToast = inject(ToastService);
  private readonly reports = inject(ErrorReports);
  private readonly translate = inject(TranslateService);

  /** The word for the server, or its text; empty if the kitchen has nothing more to do. */
  getNextOrderStatus(order: IHostOrder | undefined, translate: false): OrderStatus | '';
  getNextOrderStatus(order: IHostOrder | undefined, translate?: true): string;
  getNextOrderStatus(order: IHostOrder | undefined, translate = true): string {
    // The key of the text is the status in capitals: 'prepared' is looked up as PREPARED. An empty
    // step skips the translation.
    const next = order ? stepAfter(order) : '';
    return next && translate ? this.translate.instant(next.toUpperCase()) : next;
  }

  /**
   * For callers that want a result instead of a rejection: a failure is shown, reported and
   * answered with 'ERROR'. Use change to handle the failure yourself.
   */
  async updateOrderStatus(order: IHostOrder, shipStatus: OrderStatus, comments = ''): Promise<'OK' | 'ERROR'> {
    const { orderId, customerId } = order;
    try {
      await this.change(order, { orderId, customerId, shipStatus, comments, notify: true });
      return 'OK';
    } catch (failure) {
      this.srvToast.say('UPDATE_ORDER_STATUS_ERROR');
      this.reports.sentryLog('UPDATE_ORDER_STATUS_ERROR', failure);
      return 'ERROR';
    }
  }

  /** Rejects if the server does not take it. */
  async change(order: IHostOrder, change: IShippingChange): Promise<void> {
    const reply = await firstValueFrom(this.hostOrders.changeShippingStatus(change));
    // A refusal arrives as a normal reply. Throwing it here, before the order is touched, keeps
    // the old status and sends the refusal the same way as a broken connection.
    if (reply.status !== 'ok') throw reply;
    // The order is changed in place, so whoever holds the same object has the new status. This
    // must come before the event, whose listeners read it from there.
    order.shipStatus = change.shipStatus;
    this.srvShared.$HostOrderSeen.next(order);
    // Lower case, because the word becomes part of a sentence.
    const status = this.translate.instant(change.shipStatus.toUpperCase()).toLowerCase();
    const message = supplant(this.translate.instant('DELIVERY_STATUS_CHANGED'), { status });
    this.srvToast.show({ message, showCloseButton: true });
    // Not awaited: the change counts as done without waiting for the refresh.
    void this.hostSession.updatePendingOrders();
  }
}

/**
 * The step after the current one, or empty if the kitchen has none. A pickup goes from prepared
 * straight to completed; a delivery by the kitchen itself passes through dispatched; any other
 * delivery ends for the kitchen at prepared.
 */
function stepAfter({ shipStatus, shipType, shippingHandler }: IHostOrder): OrderStatus | '' {
  const isPickup = shipType === 'pickup';
  const isOwnDelivery = shippingHandler === 'self';
  // A missing or empty status counts as pending, so its next step is preparing. The cast is a
  // promise to the compiler only: an unknown word can still get through to the default branch.
  const current = (shipStatus || OrderStatus.PENDING).toLowerCase() as OrderStatus;
  switch (current) {
    case OrderStatus.PENDING:
      return OrderStatus.PREPARING;
    case OrderStatus.PREPARING:
      return OrderStatus.PREPARED;
    case OrderStatus.PREPARED:
      // Pickup is tested first because the handler does not matter for it.
      if (isPickup) return OrderStatus.COMPLETED;
      return shipType === 'delivery' && isOwnDelivery ? OrderStatus.DISPATCHED : '';
    case OrderStatus.DISPATCHED:
      return isPickup || isOwnDelivery ? OrderStatus.COMPLETED : '';
    case OrderStatus.COMPLETED:
    case OrderStatus.CANCELLED:
      return '';
    default:
      // Makes the compiler complain when OrderStatus gets a member without a case here. At run
      // time an unknown status ends up here and has no next step.
      current satisfies never;
      return '';
  }
}
