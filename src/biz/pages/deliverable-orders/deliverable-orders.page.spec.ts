import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Subject, delayWhen, of, throwError } from 'rxjs';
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
/** Orders that no longer are what the list is filtered for. */
const moved = new Set<number>();
const idsDownTo = (last: number) =>
  Array.from({ length: newestId - last + 1 }, (_, index) => newestId - index).filter((id) => !moved.has(id));
/** Pages of 15, the newest order first. */
const answerTo = ({ pageNumber }: { pageNumber: number }) => {
  const ids = idsDownTo(1).slice((pageNumber - 1) * 15, pageNumber * 15);
  return of({ status: 'ok', data: { items: ids.map((orderId) => ({ orderId, status: 'confirmed' })) } });
};
const getOrders = vi.fn(answerTo);
const messages = new Subject<IPageAction>();
const $HostOrderSeen = new Subject<Partial<IHostOrder>>();
const openSheet = vi.fn(async (_options: ISheetOptions) => ({ action: 'close' }));
const updateOrderStatus = vi.fn();
let page: DeliverableOrdersPage;

beforeEach(() => {
  vi.clearAllMocks();
  moved.clear();
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(SharedService, { $PageActions: messages, $HostOrderSeen }),
      provide(HostSession, { updatePendingOrders: () => undefined }),
      provide(HostOrders, { getOrders }),
      provide(HostSharedService, { updateBusinessAlerts: new Subject(), openSheet }),
      provide(HostOrderActions, { takeAnswer: () => false }),
      provide(ShipStatus, { updateOrderStatus }),
      provide(BusinessService, { get: () => ({}) }),
      provide(TranslateService, { instant: (key: string) => key }),
      provide(HostToastService, { say: () => undefined }),
      ...[Badges, GoogleAnalyticsService, HostActions, LoadingService, Modals, NavStack, RootNav].map((token) =>
        provide(token),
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

const shownIds = () => page['list'].rows.map(({ orderId }) => orderId);
const loadMore = () => page['doInfinitScroll']({ complete: () => undefined });

/** The next answer comes once the result emits. */
function holdAnswer(): Subject<void> {
  const released = new Subject<void>();
  getOrders.mockImplementationOnce((query) => answerTo(query).pipe(delayWhen(() => released)));
  return released;
}

it.each([
  [1, 17],
  [40, 26],
])(
  'puts new orders (%i) on top of the list, however far the host has scrolled, and goes on beneath',
  async (count, end) => {
    newestId = 60;
    await page['refresh']();
    await loadMore();
    newestId += count;
    messages.next({ action: 'HOST_ORDERS_CHANGED' });
    await vi.waitFor(() => expect(shownIds()).toEqual(idsDownTo(31)));
    await loadMore();
    expect(shownIds()).toEqual(idsDownTo(end));
  },
);

it('leaves out what has left the filter when the host comes back, and no order beneath', async () => {
  newestId = 60;
  page['filterQuery'].orderStatus = 'confirmed';
  await page['refresh']();
  await loadMore();
  for (const order of page['list'].rows.filter(({ orderId }) => [55, 35].includes(orderId))) {
    order.status = 'delivered';
    moved.add(order.orderId);
  }
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(shownIds()).toEqual(idsDownTo(31)));
  await loadMore();
  expect(shownIds()).toEqual(idsDownTo(29));

  getOrders.mockReturnValueOnce(throwError(() => new Error('offline')));
  await page['refresh']();
  for (const id of idsDownTo(1)) moved.add(id);
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(shownIds()).toEqual([]));
  expect([page['isLoading'], page['list'].hasFailed]).toEqual([false, false]);
});

it.each([
  {
    event: 'a search got no answer',
    happen: async () => {
      getOrders.mockReturnValueOnce(throwError(() => new Error('offline')));
      page['searchQuery'] = 'Mia';
      await page['refresh']();
    },
  },
  { event: 'hundreds of orders came in', happen: async () => void (newestId += 300) },
])('begins with the newest orders again once $event', async ({ happen }) => {
  newestId = 60;
  await page['refresh']();
  await loadMore();
  await happen();
  expect(shownIds()).toHaveLength(30);
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(shownIds()).toEqual(idsDownTo(newestId - 14)));
  await loadMore();
  expect(shownIds()).toEqual(idsDownTo(newestId - 29));
});

it.each([
  { load: 'the list anew', start: () => void page['refresh'](), orderId: 50, arrives: 61 },
  { load: 'the newest orders', start: () => messages.next({ action: 'RESUMED' }), orderId: 50, arrives: 61 },
  { load: 'the next page', start: () => void loadMore(), orderId: 20, arrives: 20 },
])('knows better than a late answer what has become of an order ($load)', async ({ start, orderId, arrives }) => {
  newestId = 60;
  await page['refresh']();
  await loadMore();
  newestId = 61;
  const answered = holdAnswer();
  start();
  await vi.waitFor(() => expect(answered.observed).toBe(true));
  for (const status of ['checked_in', 'completed'] as const) $HostOrderSeen.next({ orderId, status });
  answered.next();
  await vi.waitFor(() => expect(shownIds()).toContain(arrives));
  expect(page['list'].rows.find((row) => row.orderId === orderId)?.status).toBe('completed');
});

it('takes the state of an order far down, and looks for new ones once more however many come', async () => {
  newestId = 60;
  await page['refresh']();
  await loadMore();
  $HostOrderSeen.next({ orderId: 31, status: 'delivered' });
  getOrders.mockClear();
  const answered = holdAnswer();
  for (let count = 0; count < 5; count++) {
    newestId++;
    messages.next({ action: 'HOST_ORDERS_CHANGED' });
    await vi.waitFor(() => expect(answered.observed).toBe(true));
  }
  answered.next();
  await vi.waitFor(() => expect(shownIds()).toEqual(idsDownTo(31)));
  expect(page['list'].rows.at(-1)?.status).toBe('delivered');
  expect(getOrders).toHaveBeenCalledTimes(2);
});
