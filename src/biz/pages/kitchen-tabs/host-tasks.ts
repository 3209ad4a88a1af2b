import { Injectable, inject } from '@angular/core';
import { asMarkup } from '../../../base/texts';
import type { IPushPayload } from '../../../consumer/interfaces/push-payload';
import { HostSession } from '../../../consumer/services/account/host-session';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import { OrderCompletion } from '../../../consumer/services/orders/order-completion';
import { Tasks } from '../../../consumer/services/state/tasks';
import { LoadingService } from '../../../navigation/loading.service';
import { RootNav } from '../../../navigation/root-nav';

/** The one kind of queued work that is the host's; the rest waits for the customer's tabs. */
@Injectable({ providedIn: 'root' })
export class HostTasks {
  private readonly tasks = inject(Tasks);
  private readonly completion = inject(OrderCompletion);
  private readonly hostSession = inject(HostSession);
  private readonly orders = inject(HostOrders);
  private readonly srvLoader = inject(LoadingService);
  private readonly srvAlert = inject(AlertService);
  private readonly rootNav = inject(RootNav);

  completeTask(): void {
    for (const task of this.tasks.getTasksFor('TABSPAGE')) {
      if (task.action !== 'order_still_at_confirmed_state_business') continue;
      void this.askIfCompleted(task.data);
      this.tasks.removeTasksFromQueue([task]);
    }
  }

  private async askIfCompleted(payload: IPushPayload): Promise<void> {
    // The notice may have opened the app, and the host is not logged in yet.
    await this.hostSession.kitchenCheckAndAuth();
    const order = await this.orders.get(payload.keyId ?? '').catch(() => undefined);
    this.srvLoader.hideLoading();
    if (!order) {
      this.srvAlert.tell('GENERAL_ERROR');
      return;
    }
    // Shown like the server's alerts, whose text has another name and holds markup.
    const alert = { ...payload, message: asMarkup(payload.msg) };
    if (order.businessAction) await this.rootNav.open('AlertDetailPage', { alert });
    else void this.completion.orderCompletePopup(alert);
  }
}
