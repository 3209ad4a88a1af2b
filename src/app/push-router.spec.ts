/*
 * Sends pushes through a hand-driven Subject and looks at what the router leaves behind: banners
 * for pushes that arrive in the open app, queued tasks for those the user tapped.
 * NotificationControllerService, Tasks and SharedService are the real ones, while the services
 * that would reach the server, the device or the pages are bare stubs. The router listens before
 * each test and is released after it, since the one Subject serves the whole suite.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { IPushPayload } from '../consumer/interfaces/push-payload';
import { Accounts } from '../consumer/services/account/accounts';
import { HostSession } from '../consumer/services/account/host-session';
import { AppData } from '../consumer/services/backend/app-data';
import { type IPushEvent, PushNotificationService } from '../consumer/services/device/push-notification.service';
import { NotificationControllerService } from '../consumer/services/dialogs/notification-controller.service';
import { Openers } from '../consumer/services/dialogs/openers';
import { HostOrders } from '../consumer/services/orders/host-orders';
import { Tasks } from '../consumer/services/state/tasks';
import { LoadingService } from '../navigation/loading.service';
import { RootNav } from '../navigation/root-nav';
import { PushRouter } from './push-router';

describe('PushRouter', () => {
  const pushes = new Subject<IPushEvent>();
  // The cast lets a test send a type outside the known union, which the last test needs.
  const arrive = (type: string, isForeground: boolean) =>
    pushes.next({ isForeground, isColdStart: false, payload: { type, orderId: '7', msg: 'Hello' } as IPushPayload });
  const banners = () => TestBed.inject(NotificationControllerService).banners();
  const tasks = () => TestBed.inject(Tasks).getTasksFor('TABSPAGE');

  beforeEach(() => {
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provide(PushNotificationService, { onPushReceived: pushes }),
        provide(HostSession, { updatePendingOrders: () => undefined }),
        provide(LoadingService, { hideLoading: () => undefined }),
        ...[Accounts, AppData, HostOrders, Openers, RootNav].map((token) => provide(token)),
      ],
    });
    TestBed.inject(PushRouter).initPush();
  });
  afterEach(() => TestBed.inject(PushRouter).release());

  it('routes each push once, also after a second start', () => {
    // The second start on top of the one in beforeEach has to replace the first subscription. With
    // two of them, each push below would count double.
    TestBed.inject(PushRouter).initPush();
    arrive('order', true);
    arrive('order', false);
    // The foreground push gives the one banner and queues nothing; the background push gives the
    // one task and no banner.
    expect(banners()).toHaveLength(1);
    expect(tasks()).toHaveLength(1);
  });

  it('shows no banner for what counts as a notice of the phone only', () => {
    arrive('redeemed', true);
    expect(banners()).toEqual([]);
    arrive('redeemed', false);
    expect(tasks()).toMatchObject([{ action: 'ORDER_PLACED', data: { orderId: '7' } }]);
  });

  it('opens nothing for a kind that it does not know', () => {
    arrive('something new', true);
    arrive('something new', false);
    expect(banners()).toEqual([]);
    expect(tasks()).toEqual([]);
  });
});
