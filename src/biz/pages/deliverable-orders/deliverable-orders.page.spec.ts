import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Subject, of } from 'rxjs';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import type { IPageAction } from '../../../consumer/interfaces/page-action';
import { HostSession } from '../../../consumer/services/account/host-session';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostOrderActions } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import type { WithLines } from '../../../consumer/services/orders/order-record';
import { ShipStatus } from '../../../consumer/services/orders/ship-status';
import { Badges } from '../../../consumer/services/state/badges';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService, type ISheetOptions } from '../../providers/host-shared.service';
import { HostToastService } from '../../providers/host-toast.service';
import { DeliverableOrdersPage } from './deliverable-orders.page';

let newestId: number;
/** Pages of 15, the newest order first. */
const getOrders = ({ pageNumber }: { pageNumber: number }) => {
  const ids = Array.from({ length: 15 }, (_, index) => newestId - (pageNumber - 1) * 15 - index);
  return of({ status: 'ok', data: { items: ids.map((orderId) => ({ orderId })) } });
};
const messages = new Subject<IPageAction>();
const openSheet = vi.fn(async (_options: ISheetOptions) => ({ action: 'close' }));
const updateOrderStatus = vi.fn();
let page: DeliverableOrdersPage;

beforeEach(() => {
  vi.clearAllMocks();
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(SharedService, { $PageActions: messages }),
      provide(HostSession),
      provide(HostOrders, { getOrders }),
      provide(HostSharedService, { updateBusinessAlerts: new Subject(), openSheet }),
      provide(HostOrderActions, { takeAnswer: () => false }),
      provide(ShipStatus, { updateOrderStatus }),
      provide(BusinessService, { get: () => ({}) }),
      provide(TranslateService, { instant: (key: string) => key }),
      ...[Badges, GoogleAnalyticsService, HostActions, HostToastService, LoadingService, Modals, NavStack, RootNav].map(
        (token) => provide(token),
      ),
    ],
  });
  page = TestBed.runInInjectionContext(() => new DeliverableOrdersPage());
});

it.each([
  ['delivery', 'self', ['PENDING', 'PREPARING', 'PREPARED', 'DISPATCHED', 'COMPLETED', 'CANCELLED', 'CLOSE']],
  ['delivery', 'kitchnest', ['PENDING', 'PREPARING', 'PREPARED', 'CANCELLED', 'CLOSE']],
  ['pickup', 'self', ['PENDING', 'PREPARING', 'PREPARED', 'COMPLETED', 'CANCELLED', 'CLOSE']],
])('offers the steps of a %s by %s', async (shipType, shippingHandler, steps) => {
  const order = { shipStatus: 'pending', shipType, shippingHandler } as WithLines<IHostOrder>;
  await page.showOrderOptions(order);
  expect(openSheet.mock.calls[0][0].buttons.map(({ text }) => text)).toEqual(steps);
  expect(updateOrderStatus).not.toHaveBeenCalled();

  openSheet.mockResolvedValueOnce({ action: 'prepared' });
  await page.showOrderOptions(order);
  expect(updateOrderStatus).toHaveBeenCalledExactlyOnceWith(order, 'prepared');

  await page.showOrderOptions({ ...order, shipStatus: 'completed' });
  expect(openSheet).toHaveBeenCalledTimes(2);
});

it('puts new orders on top of the list, however far the host has scrolled', async () => {
  newestId = 30;
  await page['refresh']();
  await page['doInfinitScroll']({ complete: () => undefined });
  newestId = 31;
  messages.next({ action: 'HOST_ORDERS_CHANGED' });
  const expected = Array.from({ length: 31 }, (_, index) => 31 - index);
  await vi.waitFor(() => expect(page['list'].rows.map(({ orderId }) => orderId)).toEqual(expected));
});
