import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { IPushPayload } from '../consumer/interfaces/push-payload';
import { Accounts } from '../consumer/services/account/accounts';
import { HostSession } from '../consumer/services/account/host-session';
import { AppData } from '../consumer/services/backend/app-data';
import { type IPushEvent, PushNotificationService } from '../consumer/services/device/push-notification.service';
import {
  type IBanner,
  NotificationControllerService,
} from '../consumer/services/dialogs/notification-controller.service';
import { Openers } from '../consumer/services/dialogs/openers';
import { HostOrders } from '../consumer/services/orders/host-orders';
import { SharedService } from '../consumer/services/state/shared.service';
import { Tasks } from '../consumer/services/state/tasks';
import { LoadingService } from '../navigation/loading.service';
import { RootNav } from '../navigation/root-nav';
import { PushRouter } from './push-router';

describe('PushRouter', () => {
  let pushes: Subject<IPushEvent>;
  let did: string[];
  let banners: readonly IBanner[];

  beforeEach(() => {
    did = [];
    pushes = new Subject();
    const note = (what: string) => (detail?: unknown) => void did.push(detail ? `${what} ${detail}` : what);
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provide(PushNotificationService, { onPushReceived: pushes }),
        provide(SharedService, {
          showInAppChatNoti: true,
          $TabsAction: { next: ({ action }: { action: string }) => did.push(action) },
          $CountUpdate: { next: note('badges') },
          $PageActions: { next: ({ action }: { action: string }) => did.push(action) },
          $bizVerfication: { next: () => did.push('kitchen checked') },
          $CustomerOrderUpdatePushEvent: { next: ({ orderId }: { orderId: string }) => did.push(`order ${orderId}`) },
        }),
        provide(Tasks, { addTaskInQueue: ({ action }: { action: string }) => did.push(`task ${action}`) }),
        provide(HostSession, { updatePendingOrders: note('counts'), kitchenCheckAndAuth: async () => 'OK' }),
        provide(AppData, { getUserAppSettingsFromServer: note('app data') }),
        provide(HostOrders, { get: async (id: string) => ({ orderId: id }) }),
        provide(Openers, { openChatModal: note('chat') }),
        provide(RootNav, { open: async (page: string) => did.push(page) }),
        provide(LoadingService, { showLoading: () => undefined, hideLoading: () => undefined }),
        provide(Accounts, {}),
      ],
    });
    const router = TestBed.inject(PushRouter);
    router.initPush();
    router.initPush(); // a second start must not route twice
  });

  const arrive = async (payload: object, isForeground: boolean) => {
    pushes.next({ isForeground, isColdStart: false, payload: { msg: 'Hello', ...payload } as IPushPayload });
    await new Promise((resolve) => setTimeout(resolve));
    banners = TestBed.inject(NotificationControllerService).banners();
  };

  it.each([
    { payload: { type: 'order' }, steps: ['task SHOW_CUSTOMER_ORDERS'] },
    { payload: { type: 'redeemed', orderId: '7' }, steps: ['task ORDER_PLACED'] },
    { payload: { type: 'chat', convId: 'c1' }, steps: ['chat c1'] },
    {
      payload: { type: 'order_still_at_confirmed_state', isCustomer: 'False' },
      steps: ['task order_still_at_confirmed_state_business'],
    },
    {
      payload: { type: 'order_still_at_confirmed_state', isCustomer: 'True' },
      steps: ['task order_still_at_confirmed_state_cust'],
    },
    { payload: { type: 'something new' }, steps: [] },
  ])('follows a tapped notice: $payload.type $payload.isCustomer', async ({ payload, steps }) => {
    await arrive(payload, false);
    expect(did).toEqual([...steps, 'FINISH_PENDING_TASKS', 'counts']);
  });

  it.each([
    { type: 'order', atOnce: ['counts', 'order 7'], tapped: ['MyOffersPage'] },
    {
      type: 'delivery',
      atOnce: ['app data', 'badges', 'HOST_ORDERS_CHANGED', 'counts'],
      tapped: ['DeliverableOrderDetailPage'],
    },
    { type: 'review', atOnce: [], tapped: ['task ORDER_REVIEW', 'FINISH_PENDING_TASKS'] },
    { type: 'business_approved', atOnce: ['kitchen checked'], tapped: [] },
    { type: 'order_still_at_confirmed_state', atOnce: [], tapped: ['AlertsPage'] },
  ])('announces $type in the open app and acts on a tap', async ({ type, atOnce, tapped }) => {
    await arrive({ type, orderId: '7' }, true);
    expect(did).toEqual(atOnce);
    did = [];
    banners[0].onTap?.();
    await new Promise((resolve) => setTimeout(resolve));
    expect(did).toEqual(tapped);
  });
});
