/*
 * Turns push events into banners, queued tasks, opened pages and signals. The subscription made by
 * initPush hands each event to route, which picks one of two paths: a push that reaches the open
 * app is announced, often by a banner with a tap callback, and any other is followed at once. Both
 * paths switch on the payload type, so a new kind needs a case in each. Work for the tabs page is
 * put into Tasks, and a separate signal then asks for the pending tasks to be finished, so
 * queueing has to come before that signal.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import type { IPushPayload } from '../consumer/interfaces/push-payload';
import type { ITask } from '../consumer/interfaces/task';
import { Accounts } from '../consumer/services/account/accounts';
import { HostSession } from '../consumer/services/account/host-session';
import { AppData } from '../consumer/services/backend/app-data';
import { type IPushEvent, PushNotificationService } from '../consumer/services/device/push-notification.service';
import {
  type IBannerOptions,
  NotificationControllerService,
} from '../consumer/services/dialogs/notification-controller.service';
import { Openers } from '../consumer/services/dialogs/openers';
import { HostOrders } from '../consumer/services/orders/host-orders';
import { SharedService } from '../consumer/services/state/shared.service';
import { Tasks } from '../consumer/services/state/tasks';
import { LoadingService } from '../navigation/loading.service';
import { RootNav } from '../navigation/root-nav';

/**
 * Leads each push to its page, task or signal. In the foreground a banner comes first, and the rest when it is tapped.
 */
@Injectable({ providedIn: 'root' })
export class PushRouter {
  private readonly srvPush = inject(PushNotificationService);
  private readonly srvShared = inject(SharedService);
  private readonly hostSession = inject(HostSession);
  private readonly tasks = inject(Tasks);
  private readonly banners = inject(NotificationControllerService);
  private readonly srvLoader = inject(LoadingService);
  private readonly hostOrders = inject(HostOrders);
  private readonly appData = inject(AppData);
  private readonly accounts = inject(Accounts);
  private readonly openers = inject(Openers);
  private readonly rootNav = inject(RootNav);
  private readonly translate = inject(TranslateService);
  /**
   * The empty subscription is closed from the start, so release can run before the first initPush
   * without a check.
   */
  private $Push = Subscription.EMPTY;

  initPush(): void {
    // Drops the earlier subscription first, as setup runs again on each return to the app and two
    // subscriptions would route each push twice.
    this.release();
    this.$Push = this.srvPush.onPushReceived.subscribe((event) => this.route(event));
  }

  release(): void {
    this.$Push.unsubscribe();
  }

  private route({ isColdStart, isForeground, payload }: IPushEvent): void {
    // A push that started the app is followed even if it is flagged as foreground: with both flags
    // true the condition fails and no banner is shown.
    if (isForeground && !isColdStart) {
      this.announce(payload);
      return;
    }
    this.follow(payload);
    // Comes after follow, so that a task queued there is already waiting when the signal goes out.
    // The signal is sent for kinds that queued nothing, too.
    this.finishPendingTasks();
    this.refreshCounts();
  }

  /** The user tapped the phone's own notice. */
  private follow(payload: IPushPayload): void {
    const orderId = payload.orderId ?? '';
    switch (payload.type) {
      case 'order':
        this.queue({ identifier: 'TABSPAGE', action: 'SHOW_CUSTOMER_ORDERS' });
        break;
      case 'reserved':
      case 'delivery':
      case 'pickup':
      case 'auto_cancel_reservation':
        // Neither call is awaited: the settings load while the order opens, and route goes on to
        // its signal and the counts without waiting for either.
        void this.appData.getUserAppSettingsFromServer();
        void this.openHostOrder(orderId);
        break;
      case 'redeemed':
        this.queue({ identifier: 'TABSPAGE', action: 'ORDER_PLACED', data: { orderId } });
        break;
      case 'review':
        this.queue({ identifier: 'TABSPAGE', action: 'ORDER_REVIEW', data: { orderId } });
        break;
      case 'chat':
        if (this.srvShared.showInAppChatNoti) this.openChat(payload);
        break;
      case 'email_verified':
        void this.recheckEmail();
        break;
      case 'business_approved':
      case 'business_unapproved':
        this.show(payload);
        this.srvShared.$bizVerfication.next(true);
        break;
      case 'order_still_at_confirmed_state': {
        // Just the exact text 'False' means the host's side. With it the action ends in
        // '_business'; with 'True', or with no value at all, it ends in '_cust'.
        const side = payload.isCustomer === 'False' ? 'business' : 'cust';
        this.queue({ identifier: 'TABSPAGE', action: `order_still_at_confirmed_state_${side}`, data: payload });
        break;
      }
      default:
        // A check for the compiler: a kind added to the payload type without a case here no longer
        // compiles. At run time it does nothing, so an unknown kind from the server passes through
        // without a task.
        payload.type satisfies never;
    }
  }

  private announce(payload: IPushPayload): void {
    const orderId = payload.orderId ?? '';
    switch (payload.type) {
      case 'order':
        this.show(payload, () => void this.rootNav.open('MyOffersPage'));
        this.refreshCounts();
        this.srvShared.$CustomerOrderUpdatePushEvent.next({ orderId });
        break;
      case 'reserved':
      case 'delivery':
      case 'pickup':
      case 'auto_cancel_reservation':
        void this.appData.getUserAppSettingsFromServer();
        this.show(payload, () => void this.openHostOrder(orderId));
        // An automatic cancellation skips this one signal, but the order lists and the pending
        // counts below are still refreshed for it.
        if (payload.type !== 'auto_cancel_reservation') this.srvShared.$CountUpdate.next();
        this.srvShared.$PageActions.next({ action: 'HOST_ORDERS_CHANGED' });
        this.refreshCounts();
        break;
      case 'review':
        this.show(
          payload,
          () => {
            // The tap comes after route has returned, and the foreground path sends no signal of
            // its own. The callback therefore has to queue the task and then ask for it to be
            // finished.
            this.queue({ identifier: 'TABSPAGE', action: 'ORDER_REVIEW', data: { orderId } });
            this.finishPendingTasks();
          },
          { type: 'ORDER_REVIEW' },
        );
        break;
      case 'chat':
        // Looked up when the message arrives, not when the banner is tapped: a banner that is
        // already shown still opens its chat after the flag has changed.
        if (!this.srvShared.showInAppChatNoti) break;
        this.show(payload, () => this.openChat(payload), {
          type: 'NEW_MESSAGE',
          title: payload.username,
          url: payload.thumbUrl,
          about: payload.convId,
        });
        break;
      case 'email_verified':
        // The banner waits for the server's answer. If the account is still not verified after the
        // check, neither the banner nor the page action follows.
        void this.recheckEmail(() =>
          this.banners.show({
            type: 'EMAIL_VERIFIED',
            title: this.translate.instant('ACCOUNT_VERIFIED'),
            msg: this.translate.instant('ACCOUNT_VERIFIED_MSG'),
          }),
        );
        break;
      case 'business_approved':
      case 'business_unapproved':
        this.show(payload);
        this.srvShared.$bizVerfication.next(true);
        break;
      case 'order_still_at_confirmed_state':
        this.show(payload, () => void this.rootNav.open('AlertsPage'));
        break;
      case 'redeemed': // counts as a notice of the phone's only
        break;
      default:
        payload.type satisfies never;
    }
  }

  private show({ type, msg }: IPushPayload, onTap?: () => void, extras?: IBannerOptions): void {
    // The extras are spread last and so win over the payload. A push of type 'review' gives a
    // banner of type 'ORDER_REVIEW', while 'order', which passes no extras, keeps its own type.
    this.banners.show({ type, msg, ...extras }, onTap);
  }

  private openChat({ convId }: IPushPayload): void {
    if (convId) void this.openers.openChatModal(convId, true);
  }

  private async openHostOrder(orderId: string): Promise<void> {
    this.srvLoader.showLoading();
    try {
      // The notice may have opened the app, and the host is not logged in yet.
      await this.hostSession.kitchenCheckAndAuth();
      // A failed look-up becomes undefined, so no page opens and the user stays where they are.
      // The look-up has to follow the login check above.
      const orderDetail = await this.hostOrders.get(orderId).catch(() => undefined);
      if (orderDetail) await this.rootNav.open('DeliverableOrderDetailPage', { orderDetail });
    } finally {
      // Runs on each way out, including a missing order or a failed login, so the loader cannot
      // stay on the screen. Because opening the page is awaited, the loader also covers that step.
      this.srvLoader.hideLoading();
    }
  }

  private async recheckEmail(whenVerified?: () => void): Promise<void> {
    await this.appData.checkEmailVerification();
    if (!this.accounts.isAccountVerified()) return;
    // The callback runs before the page action, so the banner is requested before pages react to
    // the verified address.
    whenVerified?.();
    this.srvShared.$PageActions.next({ action: 'EMAIL_VERIFIED' });
  }

  private queue(task: ITask): void {
    this.tasks.addTaskInQueue(task);
  }

  private finishPendingTasks(): void {
    this.srvShared.$TabsAction.next({ action: 'FINISH_PENDING_TASKS', data: null });
  }

  private refreshCounts(): void {
    void this.hostSession.updatePendingOrders();
  }
}
