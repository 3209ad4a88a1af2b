/*
 * Checks which steps a host is offered for an order, and that a chosen one is passed on. The page
 * is built by its constructor alone, inside TestBed's injection context, so no template is drawn
 * and no lifecycle hook runs. The services it injects are mostly empty objects; the few with
 * content are those that the constructor or the option sheet reads. Each case then calls
 * showOrderOptions three times, with the mocked sheet and the mocked status update as the only
 * witnesses.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import { HostSession } from '../../../consumer/services/account/host-session';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostOrderActions } from '../../../consumer/services/orders/host-order-actions';
import type { WithLines } from '../../../consumer/services/orders/order-record';
import { ShipStatus } from '../../../consumer/services/orders/ship-status';
import { Badges } from '../../../consumer/services/state/badges';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService, type ISheetOptions } from '../../providers/host-shared.service';
import { HostToastService } from '../../providers/host-toast.service';
import { DeliverableOrdersPage } from './deliverable-orders.page';
import { OrderFeed } from './order-feed';

/**
 * The standing answer is 'close', which is not a status, so by default the sheet ends without an
 * update.
 */
const openSheet = vi.fn(async (_options: ISheetOptions) => ({ action: 'close' }));
const updateOrderStatus = vi.fn();
let page: DeliverableOrdersPage;

beforeEach(() => {
  // Forgets the calls but keeps the implementation of openSheet, so a case can read its own first
  // call at index 0.
  vi.clearAllMocks();
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(HostSharedService, { updateBusinessAlerts: new Subject(), openSheet }),
      provide(ShipStatus, { updateOrderStatus }),
      provide(BusinessService, { get: () => ({}) }),
      provide(TranslateService, { instant: (key: string) => key }),
      ...[
        Badges,
        GoogleAnalyticsService,
        HostActions,
        HostOrderActions,
        HostSession,
        HostToastService,
        LoadingService,
        Modals,
        NavStack,
        OrderFeed,
        RootNav,
      ].map((token) => provide(token)),
    ],
  });
  // Field initialisers call inject, and takeUntilDestroyed needs a context as well, so a bare new
  // would throw.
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

  // Holds for one call only. The mocked update leaves the order pending, so the same object can be
  // used again.
  openSheet.mockResolvedValueOnce({ action: 'prepared' });
  await page.showOrderOptions(order);
  expect(updateOrderStatus).toHaveBeenCalledExactlyOnceWith(order, 'prepared');

  // A completed order returns before the sheet opens, so the count stays at the two sheets from
  // above.
  await page.showOrderOptions({ ...order, shipStatus: 'completed' });
  expect(openSheet).toHaveBeenCalledTimes(2);
});
