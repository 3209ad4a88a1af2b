import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { dayjs, fromServer } from '../../../base/dates';
import { EReservationStatus } from '../../interfaces/enums';
import type { IHostOrder } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { MessagesService } from '../chat/messages.service';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { HostOrders } from './host-orders';
import { hostStatusText } from './host-order-texts';
import { linesOf } from './order-record';

/** What became of an order that a host wanted to accept or reject. "late": something else had become of it before. */
export type Outcome = { result: 'accepted' | 'rejected' | 'unpaid' | 'stopped' } | { result: 'late'; status: string };

/** The order waits for its host. */
export function isWaiting({ status }: Pick<IHostOrder, 'status'>): boolean {
  return status === EReservationStatus.PENDING || status === EReservationStatus.DELIVERY;
}

/**
 * Moves an order on from the host's side, and tells the customer's open page. The record changes in place once the server
 * has agreed; if it has not, the host is told.
 */
@Injectable({ providedIn: 'root' })
export class HostOrderActions {
  private readonly hostOrders = inject(HostOrders);
  private readonly hostSession = inject(HostSession);
  private readonly srvMessages = inject(MessagesService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);

  async accept(order: IHostOrder): Promise<Outcome> {
    const current = await this.readAgain(order);
    if (!current || !isWaiting(current)) return this.stop(order, current);
    if (!(await this.canAcceptMenuRequest(order))) return { result: 'stopped' };

    const request = this.hostOrders.confirmReservation(order, titleOf(order));
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status === 'ok') {
      this.moveTo(order, EReservationStatus.ACCEPTED);
      void this.hostSession.updatePendingOrders();
      return { result: 'accepted' };
    }
    if (!reply) return this.stop(order);
    this.srvMessages.changeStatusByKitchen(order.customerId, EReservationStatus.TRANSACTION_FAILED);
    this.tellOfChange(order, EReservationStatus.TRANSACTION_FAILED);
    return { result: 'unpaid' };
  }

  /** Not once the time has passed for which the customer ordered: then the host is told, and the order rejected. */
  async canAcceptMenuRequest(order: IHostOrder): Promise<boolean> {
    if (!order.dineInStart || !fromServer(order.dineInStart).isBefore(dayjs())) return true;
    this.srvAlert.tell('YOU_CANNT_ACCEPT_REQ_TIME_PASSED');
    await this.reject(order);
    return false;
  }

  async reject(order: IHostOrder): Promise<Outcome> {
    const request = this.hostOrders.cancelReservation(order, titleOf(order), '');
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status !== 'ok') return this.stop(order, reply && (await this.readAgain(order)));
    this.moveTo(order, EReservationStatus.CANCELLED);
    void this.hostSession.updatePendingOrders();
    return { result: 'rejected' };
  }

  async markAsDelivered(order: IHostOrder): Promise<boolean> {
    const request = this.hostOrders.orderDilivered(order, titleOf(order));
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status !== 'ok') {
      this.srvToast.say('GENERIC_API_ERROR');
      return false;
    }
    this.moveTo(order, EReservationStatus.DELIVERED, reply.data.status);
    return true;
  }

  private readAgain({ orderId }: IHostOrder): Promise<IHostOrder | undefined> {
    return this.hostOrders.get(orderId).catch(() => undefined);
  }

  /** Tells the host why nothing came of it. `current` is the order as the server has it, if that is known. */
  private stop(order: IHostOrder, current?: IHostOrder): Outcome {
    if (current && !isWaiting(current)) {
      this.tellOfChange(order, current.status);
      void this.hostSession.updatePendingOrders();
      return { result: 'late', status: current.status };
    }
    this.srvToast.say('GENERIC_API_ERROR');
    return { result: 'stopped' };
  }

  private moveTo(order: IHostOrder, event: EReservationStatus, status: string = event): void {
    order.status = status;
    this.srvMessages.changeStatusByKitchen(order.customerId, event);
  }

  private tellOfChange({ status: firstStatus }: IHostOrder, status: string): void {
    const currentStatus = this.translate.instant(hostStatusText(status));
    this.srvToast.say('STATUS_CAHNGED', { firstStatus, currentStatus });
  }
}

function titleOf(order: IHostOrder): string {
  return linesOf(order)[0]?.offerTitle ?? '';
}
