/*
 * Checks the table of steps that an order goes through, and that a change reaches the order, its
 * listeners and the pending orders only after the server has agreed. The server, session, reports
 * and toasts are mocks, while SharedService is the real one, so that its event can be observed.
 * The mocked translator returns its key inside a fixed text, which shows both that a translation
 * was made and which key it used.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { ErrorReports } from '../../../platform/error-reports';
import type { IHostOrder } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { ToastService } from '../dialogs/toast.service';
import { SharedService } from '../state/shared.service';
import { HostOrders } from './host-orders';
import { ShipStatus } from './ship-status';

const changeShippingStatus = vi.fn();
const updatePendingOrders = vi.fn();
const sentryLog = vi.fn();
const toasts = { show: vi.fn(), say: vi.fn() };
let shipStatus: ShipStatus;

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: HostOrders, useValue: { changeShippingStatus } },
      { provide: HostSession, useValue: { updatePendingOrders } },
      { provide: ErrorReports, useValue: { sentryLog } },
      { provide: ToastService, useValue: toasts },
      { provide: TranslateService, useValue: { instant: (key: string) => `text of ${key}` } },
    ],
  });
  shipStatus = TestBed.inject(ShipStatus);
});

// Each row is the current status, how the order leaves the kitchen, who handles the shipping and
// the expected next step. An empty status counts as pending, and capitals make no difference. An
// empty result means that the kitchen has no further step, as with a prepared delivery that it
// does not ship itself.
it.each([
  ['', 'pickup', 'self', 'preparing'],
  ['pending', 'delivery', 'kitchnest', 'preparing'],
  ['preparing', 'delivery', 'kitchnest', 'prepared'],
  ['prepared', 'delivery', 'self', 'dispatched'],
  ['PREPARED', 'pickup', 'self', 'completed'],
  ['prepared', 'delivery', 'kitchnest', ''],
  ['dispatched', 'pickup', 'kitchnest', 'completed'],
  ['dispatched', 'delivery', 'self', 'completed'],
  ['dispatched', 'delivery', 'kitchnest', ''],
  ['completed', 'pickup', 'self', ''],
])('after "%s" of a %s by %s comes "%s"', (status, shipType, shippingHandler, next) => {
  const order = { shipStatus: status, shipType, shippingHandler } as IHostOrder;
  expect(shipStatus.getNextOrderStatus(order, false)).toBe(next);
  // An empty step must stay empty instead of becoming "text of " in front of nothing.
  expect(shipStatus.getNextOrderStatus(order)).toBe(next && `text of ${next.toUpperCase()}`);
});

it('changes the record only when the server has', async () => {
  const order = { orderId: 7, customerId: 3, shipStatus: 'pending' } as IHostOrder;
  const refusal = { status: 'error', data: { code: 'not_found' } };
  // The refusal is an ordinary value of the observable, not an error, so this covers the check of
  // the reply's status. The second call gets the agreement.
  changeShippingStatus.mockReturnValueOnce(of(refusal)).mockReturnValueOnce(of({ status: 'ok', data: {} }));
  expect(await shipStatus.updateOrderStatus(order, 'preparing')).toBe('ERROR');
  expect(order.shipStatus).toBe('pending');
  expect(sentryLog).toHaveBeenCalledWith('UPDATE_ORDER_STATUS_ERROR', refusal);
  expect(updatePendingOrders).not.toHaveBeenCalled();

  const seen = vi.fn();
  // The status is read while the event is delivered, not afterwards. This would fail if the event
  // went out before the order had its new status.
  TestBed.inject(SharedService).$HostOrderSeen.subscribe(({ shipStatus }) => seen(shipStatus));
  expect(await shipStatus.updateOrderStatus(order, 'preparing')).toBe('OK');
  expect(order.shipStatus).toBe('preparing');
  expect(seen).toHaveBeenCalledExactlyOnceWith('preparing');
  // Index 1 is the second call, the accepted one. Comments left out by the caller are sent as an
  // empty text.
  expect(changeShippingStatus.mock.calls[1]).toEqual([
    { orderId: 7, customerId: 3, shipStatus: 'preparing', comments: '', notify: true },
  ]);
  expect(updatePendingOrders).toHaveBeenCalledOnce();
});
