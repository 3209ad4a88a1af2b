/*
 * Checks the order page's class without its template: the shared text, the order of the kitchen's
 * steps, and an answer that comes too late. Before each test the page is built with small
 * replacements for its services and given the same kind of order. The tests then call its methods
 * directly and look at the calls made or at the page's own state.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Subject, of } from 'rxjs';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import { MessagesService } from '../../../consumer/services/chat/messages.service';
import { Directions } from '../../../consumer/services/device/directions';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { ShareService } from '../../../consumer/services/dialogs/share.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { HostGuests } from '../../../consumer/services/orders/host-guests';
import { HostOrderActions } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import { ShipStatus } from '../../../consumer/services/orders/ship-status';
import { UserService } from '../../../consumer/services/state/user.service';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Dialler } from '../../../platform/dialler';
import { DeliverableOrderDetailPage } from './deliverable-order-detail.page';

/**
 * The oldest step comes first, as in the server's reply; the page is expected to turn them round.
 */
const STEPS = [{ shipStatus: 'pending' }, { shipStatus: 'preparing' }];
/**
 * The translation service gives this text for whatever key, so shareOrder has its three
 * placeholders to fill.
 */
const TEXT = 'Name: {name}\nAddress: {address}\nOrder: {orderItems}';

/**
 * By default the order's details fail to load and leave the order alone. A test that needs them
 * sets one reply of its own.
 */
const server = {
  getKitchenOrderDetails: vi.fn(() => of({ status: 'error' } as object)),
  getShippingHistory: () => of({ status: 'ok', data: STEPS }),
};
const canShareVia = vi.fn();
const openModal = vi.fn();
const updateOrderStatus = vi.fn();
let page: DeliverableOrderDetailPage;

beforeEach(() => {
  // Without this, calls from an earlier test would count in the checks for exactly one call.
  vi.clearAllMocks();
  // Services that the page injects but these tests do not use get an empty object.
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(ElementRef, { nativeElement: document.createElement('div') }),
      provide(HostOrders, server),
      provide(HostGuests, { getReviews: () => of({ status: 'error' }) }),
      provide(ShipStatus, { getNextOrderStatus: () => 'prepared', updateOrderStatus }),
      provide(HostOrderActions, { takeAnswer: () => false }),
      provide(ShareService, { canShareVia }),
      provide(Modals, { open: openModal }),
      provide(LoadingService, { cover: (step: () => unknown) => step() }),
      provide(TranslateService, { instant: () => TEXT }),
      provide(GoogleAnalyticsService, { trackView: () => undefined }),
      ...[AlertService, Dialler, Directions, MessagesService, NavStack, ToastService, UserService].map((token) =>
        provide(token),
      ),
    ],
  });
  // The page's fields call inject, so it can be constructed only inside an injection context.
  page = TestBed.runInInjectionContext(() => new DeliverableOrderDetailPage());
  page.orderDetail = {
    orderId: 7,
    firstName: 'Mia',
    shippingAddress1: '12 Main St',
    shippingCity: 'Portland',
    latitude: 45.5,
    longitude: -122.6,
    items: JSON.stringify([
      { qty: 2, offerTitle: 'Soup' },
      { qty: 1, offerTitle: 'Bread' },
    ]),
  } as IHostOrder;
  // No fixture runs the lifecycle here, and without this call page.order would be unset.
  page.ngOnInit();
});

it.each([
  [{}, ''],
  [{ description: 'No salt', shippingPhone: '+15035550142' }, '\nOrder Notes: No salt\n+15035550142'],
])('shares an order with who is to bring it: %o', (more, end) => {
  // The page keeps this very object as its order, so fields added after ngOnInit still reach
  // shareOrder.
  Object.assign(page.orderDetail!, more);
  page.shareOrder();
  // The address has two of its four parts, and the missing ones must leave no stray commas behind.
  expect(canShareVia).toHaveBeenCalledExactlyOnceWith(
    'more',
    `Name: Mia\nAddress: 12 Main St, Portland\nOrder: 2 x Soup, 1 x Bread${end}`,
    'Order Details',
    '',
    'https://www.google.com/maps/dir/?api=1&map_action=map&destination=45.5,-122.6&zoom=18',
  );
});

it('knows the latest step of the kitchen, also after the host has changed it', async () => {
  const [first, last] = STEPS;
  await page.changeStatus();
  expect(openModal).toHaveBeenCalledWith('ChangeShippingStatusPage', {
    orderDetail: page.orderDetail,
    preSelect: 'CANCEL',
  });
  // The brackets reach a protected field, which the compiler would refuse with a dot.
  expect(page['history']).toEqual([last, first]);

  const history = [...STEPS, { shipStatus: 'prepared' }];
  const order = { order: { orderId: 7, shipStatus: 'prepared' }, items: [] };
  // This reply serves the one request for details that changeOrderStatusToNext makes after its
  // update.
  server.getKitchenOrderDetails.mockReturnValueOnce(of({ status: 'ok', data: { item: { order, history } } }));
  await page.changeOrderStatusToNext();
  expect(updateOrderStatus).toHaveBeenCalledWith(page.orderDetail, 'prepared');
  expect(page['history'][0]).toEqual({ shipStatus: 'prepared' });
});

it('leaves the order as the list has it when an answer comes after the page was closed', async () => {
  // The subject holds the answer back until the test has closed the page.
  const answer = new Subject<object>();
  server.getKitchenOrderDetails.mockReturnValueOnce(answer);
  page.ionViewWillEnter();
  // This destroys the injector from which the page has its DestroyRef, just as leaving the page
  // would.
  TestBed.resetTestingModule();
  page.orderDetail!.status = 'confirmed';
  const order = { order: { orderId: 7, status: 'reserved' }, items: [] };
  answer.next({ status: 'ok', data: { item: { order, history: [] } } });
  // The page handles the answer in promise steps. Without this wait the check would run before
  // them and pass whatever the page does.
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.orderDetail!.status).toBe('confirmed');
});
