/*
 * Carries out the queued tasks addressed to 'TABSPAGE'. finishPendingTasks takes them from the
 * shared Tasks queue and starts each through run, which picks the work by the task's action. Some
 * actions just open a page, while those about a single order fetch it first and open a page or a
 * question with the result. Two of these report failure through fail, which hides the loader and
 * shows one general message.
 */
import { Injectable, inject } from '@angular/core';
import { asMarkup } from '../../../base/texts';
import { LoadingService } from '../../../navigation/loading.service';
import { RootNav } from '../../../navigation/root-nav';
import { ActivityIndicator } from '../../../platform/activity-indicator';
import type { IPushPayload } from '../../interfaces/push-payload';
import type { ITask } from '../../interfaces/task';
import { HostSession } from '../../services/account/host-session';
import { Restarts } from '../../services/account/restarts';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { AlertService } from '../../services/dialogs/alert.service';
import { HostOrders } from '../../services/orders/host-orders';
import { OrderCompletion } from '../../services/orders/order-completion';
import { Tasks } from '../../services/state/tasks';

/** What pushes and links leave to be done once the customer's tabs stand. */
@Injectable({ providedIn: 'root' })
export class CustomerTasks {
  private readonly tasks = inject(Tasks);
  private readonly hostSession = inject(HostSession);
  private readonly completion = inject(OrderCompletion);
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostOrders = inject(HostOrders);
  private readonly srvLoader = inject(LoadingService);
  private readonly srvAlert = inject(AlertService);
  private readonly restarts = inject(Restarts);
  private readonly rootNav = inject(RootNav);
  private readonly indicator = inject(ActivityIndicator);

  /** All are started before any has ended, and none is tried twice. */
  finishPendingTasks(): void {
    const tasks = this.tasks.getTasksFor('TABSPAGE');
    for (const task of tasks) void this.run(task);
    // Runs in the same turn as the loop, before any request can answer, so a second call finds
    // these tasks gone.
    this.tasks.removeTasksFromQueue(tasks);
  }

  /**
   * An action without a case does nothing, and its task is still gone from the queue.
   */
  private async run(task: ITask): Promise<void> {
    switch (task.action) {
      case 'SHOW_CUSTOMER_ORDERS':
        await this.rootNav.open('MyOffersPage');
        break;
      case 'ORDER_REVIEW':
        await this.openOrder(task.data.orderId);
        break;
      case 'ORDER_PLACED':
        await this.openHostOrder(task.data.orderId);
        break;
      case 'OPEN_OFFER':
        // run ends without waiting for this timer; the loader is hidden when it fires, just before
        // the page opens.
        setTimeout(() => {
          this.srvLoader.hideLoading();
          void this.rootNav.open('OfferDetailPage', task.data);
        }, 400);
        break;
      case 'OPEN_CHAT':
        await this.rootNav.open('OpenChatPage', { id: task.data.convId });
        break;
      case 'SWITCH_TO_HOST_MODE':
        await this.restarts.switchMode(true, 'SWITCHING_TO_HOST_MODE');
        break;
      case 'order_still_at_confirmed_state_cust':
        await this.askIfCompleted(task.data);
        break;
    }
  }

  /**
   * Opens nothing when the reply is not ok; finally takes the indicator down in that case too, and
   * when a call throws.
   */
  private async openOrder(orderId: number | string): Promise<void> {
    this.indicator.show();
    try {
      const reply = await answerTo(this.srvGW.getOrderDetail(orderId));
      if (reply?.status === 'ok') await this.rootNav.open('OrderDetailPage', { order: reply.data.order });
    } finally {
      this.indicator.hide();
    }
  }

  private async openHostOrder(orderId: number | string): Promise<void> {
    this.srvLoader.showLoading();
    try {
      // Thrown to reach the catch below, so that a refused host check, a failed lookup and a
      // failed page opening end the same way.
      if ((await this.hostSession.kitchenCheckAndAuth()) !== 'OK') throw new Error('Not a host');
      const orderDetail = await this.hostOrders.get(orderId);
      await this.rootNav.open('DeliverableOrderDetailPage', { orderDetail });
      this.srvLoader.hideLoading();
    } catch {
      this.fail();
    }
  }

  /**
   * The order is fetched first because the customer may have answered since the push was sent.
   * With customerAction null the question is asked; with 'completed' the alert opens as a page
   * instead.
   */
  private async askIfCompleted(payload: IPushPayload): Promise<void> {
    const reply = await answerTo(this.srvGW.getOrderDetail(payload.keyId ?? ''));
    if (reply?.status !== 'ok') {
      this.fail();
      return;
    }
    this.srvLoader.hideLoading();
    // Shown like the server's alerts, whose text has another name and holds markup.
    const alert = { ...payload, message: asMarkup(payload.msg) };
    if (reply.data.order.customerAction) await this.rootNav.open('AlertDetailPage', { alert });
    else void this.completion.orderCustCompletePopup(alert);
  }

  private fail(): void {
    this.srvLoader.hideLoading();
    this.srvAlert.tell('GENERAL_ERROR');
  }
}
