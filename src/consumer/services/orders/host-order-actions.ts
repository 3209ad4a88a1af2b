import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { dayjs, fromServer } from '../../../base/dates';
import { supplant } from '../../../base/texts';
import { EReservationStatus } from '../../interfaces/enums';
import type { IHostOrder } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { MessagesService } from '../chat/messages.service';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { HostOrders } from './host-orders';
import { hostStatusText } from './host-order-texts';
import { linesOf } from './order-record';

/** What became of an order that a host wanted to accept. "late": something else had become of it before. */
export type Acceptance = { result: 'accepted' | 'unpaid' | 'stopped' } | { result: 'late'; status: string };

/** The order waits for its host. */
export function isWaiting({ status }: Pick<IHostOrder, 'status'>): boolean {
  return status === EReservationStatus.PENDING || status === EReservationStatus.DELIVERY;
}

/**
 * Moves an order on from the host's side, and tells the customer's open page. The record changes in place once the server
 * has agreed.
 */
@Injectable({ providedIn: 'root' })
export class HostOrderActions {
  private readonly hostOrders = inject(HostOrders);
  private readonly hostSession = inject(HostSession);
  private readonly srvMessages = inject(MessagesService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);

  async accept(order: IHostOrder): Promise<Acceptance> {
    const current = await this.hostOrders.get(order.orderId).catch(() => undefined);
    if (!current) return { result: 'stopped' };
    if (!isWaiting(current)) {
      this.tellOfChange(order, current.status);
      return { result: 'late', status: current.status };
    }
    if (!(await this.canAcceptMenuRequest(order))) return { result: 'stopped' };

    const request = this.hostOrders.confirmReservation(order, titleOf(order));
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status === 'ok') {
      this.moveTo(order, EReservationStatus.ACCEPTED);
      void this.hostSession.updatePendingOrders();
      return { result: 'accepted' };
    }
    if (!reply) return { result: 'stopped' };
    this.srvMessages.changeStatusByKitchen(order.customerId, EReservationStatus.TRANSACTION_FAILED);
    this.tellOfChange(order, EReservationStatus.TRANSACTION_FAILED);
    return { result: 'unpaid' };
  }

  /** Not once the time has passed for which the customer ordered: then the host is told, and the order rejected. */
  async canAcceptMenuRequest(order: IHostOrder): Promise<boolean> {
    if (!order.dineInStart || !fromServer(order.dineInStart).isBefore(dayjs())) return true;
    this.srvAlert.show('YOU_CANNT_ACCEPT_REQ_TIME_PASSED').catch(() => undefined);
    await this.reject(order);
    return false;
  }

  async reject(order: IHostOrder): Promise<boolean> {
    const request = this.hostOrders.cancelReservation(order, titleOf(order), '');
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status !== 'ok') return false;
    this.moveTo(order, EReservationStatus.CANCELLED);
    void this.hostSession.updatePendingOrders();
    return true;
  }

  async markAsDelivered(order: IHostOrder): Promise<boolean> {
    const request = this.hostOrders.orderDilivered(order, titleOf(order));
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status !== 'ok') return false;
    this.moveTo(order, EReservationStatus.DELIVERED, reply.data.status);
    return true;
  }

  private moveTo(order: IHostOrder, event: EReservationStatus, status: string = event): void {
    order.status = status;
    this.srvMessages.changeStatusByKitchen(order.customerId, event);
  }

  private tellOfChange({ status: firstStatus }: IHostOrder, status: string): void {
    const currentStatus = this.translate.instant(hostStatusText(status));
    const message = supplant(this.translate.instant('STATUS_CAHNGED'), { firstStatus, currentStatus });
    this.srvToast.show({ message });
  }
}

function titleOf(order: IHostOrder): string {
  return linesOf(order)[0]?.offerTitle ?? '';
}
