import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dayjs, fromServer } from '../../../base/dates';
import type { IApiResponse } from '../../interfaces/api-response';
import { EReservationStatus, type ReservationStatus } from '../../interfaces/enums';
import type { IHostOrder } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { type Reply, answerTo } from '../backend/backend-client';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { SharedService } from '../state/shared.service';
import { hostStatusText } from './host-order-texts';
import { HostOrders } from './host-orders';
import { linesOf } from './order-record';
import { OrderSignals } from './order-signals';

/** The order waits for its host. */
export function isWaiting({ status }: Pick<IHostOrder, 'status'>): boolean {
  return status === EReservationStatus.PENDING || status === EReservationStatus.DELIVERY;
}

/**
 * Moves an order on from the host's side, and tells the customer's open page. The record changes in place to what has
 * become of the order; if that isn't what the host wanted, the host is told.
 */
@Injectable({ providedIn: 'root' })
export class HostOrderActions {
  private readonly hostOrders = inject(HostOrders);
  private readonly hostSession = inject(HostSession);
  private readonly signals = inject(OrderSignals);
  private readonly srvShared = inject(SharedService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);
  /**
   * Orders whose last step got no answer or a refusal, with their status before it: the host's page may have read a newer
   * one while the step was on its way.
   */
  private readonly unsettled = new Map<number, { order: IHostOrder; before: ReservationStatus }>();

  async accept(order: IHostOrder): Promise<void> {
    const current = await this.readAgain(order);
    if (!current || !isWaiting(current)) return this.stop(order, EReservationStatus.ACCEPTED, current);
    if (!(await this.canAcceptMenuRequest(order))) return;

    const { status: before } = order; // the host's page may read the new one first
    const reply = await this.send(order, this.hostOrders.confirmReservation(order, titleOf(order)));
    if (!reply) return this.stop(order, EReservationStatus.ACCEPTED, await this.readAgain(order));
    void this.hostSession.updatePendingOrders();
    if (reply.status === 'ok') return this.moveTo(order, EReservationStatus.ACCEPTED);
    // The customer's card was refused.
    this.tellOfChange(before, EReservationStatus.TRANSACTION_FAILED);
    this.moveTo(order, EReservationStatus.TRANSACTION_FAILED);
  }

  /** Not once the time has passed for which the customer ordered: then the host is told, and the order rejected. */
  async canAcceptMenuRequest(order: IHostOrder): Promise<boolean> {
    if (!order.dineInStart || !fromServer(order.dineInStart).isBefore(dayjs())) return true;
    this.srvAlert.tell('YOU_CANNT_ACCEPT_REQ_TIME_PASSED');
    await this.reject(order);
    return false;
  }

  async reject(order: IHostOrder): Promise<void> {
    const reply = await this.send(order, this.hostOrders.cancelReservation(order, titleOf(order), ''));
    if (reply?.status !== 'ok') return this.stop(order, EReservationStatus.CANCELLED, await this.readAgain(order));
    this.moveTo(order, EReservationStatus.CANCELLED);
    void this.hostSession.updatePendingOrders();
  }

  /** Says whether the order has moved on. */
  async markAsDelivered(order: IHostOrder): Promise<boolean> {
    const reply = await this.send(order, this.hostOrders.orderDilivered(order, titleOf(order)));
    if (reply?.status === 'ok') this.moveTo(order, EReservationStatus.DELIVERED, reply.data.status);
    else this.stop(order, EReservationStatus.DELIVERED, await this.readAgain(order));
    return order.status !== EReservationStatus.ACCEPTED;
  }

  /** Says whether the guest is checked in; the scanner tells the host if not. */
  async checkIn(order: IHostOrder): Promise<boolean> {
    const reply = await this.send(order, this.hostOrders.reservationCheckIn(order.orderId));
    if (reply?.status === 'ok') {
      this.moveTo(order, EReservationStatus.ARRIVED);
    } else {
      const current = await this.readAgain(order);
      if (current) this.takeAnswer(current);
    }
    return order.status === EReservationStatus.ARRIVED;
  }

  /**
   * For whoever has loaded an order. If its last step may have been taken all the same, what has become of it since is the
   * answer: its customer is told, and the host's page shows it. Says whether it was so.
   */
  takeAnswer({ orderId, customerId, status }: IHostOrder): boolean {
    const asked = this.unsettled.get(orderId);
    if (!asked || asked.before === status) return false;
    this.show(asked.order, status);
    this.unsettled.delete(orderId);
    this.signals.changeStatusByKitchen(customerId, status);
    void this.hostSession.updatePendingOrders();
    return true;
  }

  /**
   * undefined if no answer comes. The server may have taken the step all the same, and also if it refuses: browsers repeat
   * by themselves what was lost with its connection.
   */
  private async send<Data>(order: IHostOrder, step: Reply<Data>): Promise<IApiResponse<Data> | undefined> {
    const { status: before } = order;
    const reply = await answerTo(step);
    if (reply?.status !== 'ok') this.unsettled.set(order.orderId, { order, before });
    return reply;
  }

  private readAgain({ orderId }: IHostOrder): Promise<IHostOrder | undefined> {
    return this.hostOrders.get(orderId).catch(() => undefined);
  }

  /**
   * Tells the host why the step didn't lead where it should. `current` is the order as the server has it, if that is
   * known.
   */
  private stop(order: IHostOrder, wanted: EReservationStatus, current?: IHostOrder): void {
    const before = order.status;
    const isAnswer = !!current && this.takeAnswer(current);
    if (!current || this.unsettled.has(order.orderId)) return this.srvToast.say('GENERIC_API_ERROR');
    const { status } = current;
    if (!isAnswer) void this.hostSession.updatePendingOrders();
    this.show(order, status);
    if (before !== status && !(isAnswer && status === wanted)) this.tellOfChange(before, status);
  }

  private moveTo(order: IHostOrder, event: EReservationStatus, status: ReservationStatus = event): void {
    this.show(order, status);
    this.unsettled.delete(order.orderId);
    this.signals.changeStatusByKitchen(order.customerId, event);
  }

  private show(order: IHostOrder, status: ReservationStatus): void {
    order.status = status;
    this.srvShared.$HostOrderSeen.next(order);
  }

  private tellOfChange(...statuses: [before: ReservationStatus, now: ReservationStatus]): void {
    const [firstStatus, currentStatus] = statuses.map((status) => this.translate.instant(hostStatusText(status)));
    this.srvToast.say('STATUS_CAHNGED', { firstStatus, currentStatus });
  }
}

function titleOf(order: IHostOrder): string {
  return linesOf(order)[0]?.offerTitle ?? '';
}
