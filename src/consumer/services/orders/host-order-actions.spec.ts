import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { type Observable, defer, of, throwError } from 'rxjs';
import type { IHostOrder } from '../../interfaces/order';
import { HostSession } from '../account/host-session';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { HostOrderActions } from './host-order-actions';
import { HostOrders } from './host-orders';
import { OrderSignals } from './order-signals';

const ok = (data = {}) => of({ status: 'ok', data });
const refusal = of({ status: 'error', data: { code: 'order_changed' } });
const lost = throwError(() => new Error('no network'));

const server = {
  get: vi.fn(),
  confirmReservation: vi.fn((): Observable<unknown> => ok()),
  cancelReservation: vi.fn((): Observable<unknown> => ok()),
  orderDilivered: vi.fn(),
  reservationCheckIn: vi.fn(),
};
const STEPS = {
  accept: 'confirmReservation',
  reject: 'cancelReservation',
  markAsDelivered: 'orderDilivered',
  checkIn: 'reservationCheckIn',
} as const;
const session = { updatePendingOrders: vi.fn() };
const signals = { changeStatusByKitchen: vi.fn() };
const alerts = { tell: vi.fn().mockResolvedValue(undefined) };
const toasts = { say: vi.fn() };

let actions: HostOrderActions;
let order: IHostOrder;

const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString().replace('Z', '');

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: HostOrders, useValue: server },
      { provide: HostSession, useValue: session },
      { provide: OrderSignals, useValue: signals },
      { provide: AlertService, useValue: alerts },
      { provide: ToastService, useValue: toasts },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
    ],
  });
  actions = TestBed.inject(HostOrderActions);
  const items = JSON.stringify([{ offerTitle: 'Lamb Karahi' }, { offerTitle: 'Rice' }]);
  order = { orderId: 7, customerId: 3, status: 'reserved', dineInStart: inMinutes(1), items } as IHostOrder;
  server.get.mockResolvedValue({ status: 'reserved' });
});

it('accepts what still waits, whatever time it was ordered for', async () => {
  for (const dineInStart of [inMinutes(1), '', 'soon', undefined!]) {
    const waiting = { ...order, dineInStart };
    await actions.accept(waiting);
    expect(waiting.status).toBe('confirmed');
  }
  expect(server.confirmReservation).toHaveBeenLastCalledWith(expect.objectContaining({ orderId: 7 }), 'Lamb Karahi');
  expect(signals.changeStatusByKitchen).toHaveBeenLastCalledWith(3, 'confirmed');
  expect(session.updatePendingOrders).toHaveBeenCalledTimes(4);
});

it.each([
  ['taken', ok(), 'cancelled'],
  ['refused', refusal, 'reserved'],
  ['lost', lost, 'reserved'],
])('rejects an order whose time has passed; if that is %s, it ends all the same', async (_, answer, status) => {
  server.cancelReservation.mockReturnValueOnce(answer);
  order.dineInStart = inMinutes(-1);
  await actions.accept(order);
  expect(alerts.tell).toHaveBeenCalledWith('YOU_CANNT_ACCEPT_REQ_TIME_PASSED');
  expect(server.cancelReservation).toHaveBeenCalledWith(order, 'Lamb Karahi', '');
  expect(server.confirmReservation).not.toHaveBeenCalled();
  expect(order.status).toBe(status);
  expect(signals.changeStatusByKitchen.mock.calls).toEqual(status === 'cancelled' ? [[3, 'cancelled']] : []);
});

it.each([
  ['accept', 'confirmed', []],
  ['reject', 'cancelled', []],
  ['accept', 'cancelled', ['STATUS_CAHNGED']], // by the customer
] as const)('takes what became of an order for the lost answer to %s: %s', async (step, status, told) => {
  const current = { ...order, status };
  const request = step === 'accept' ? server.confirmReservation : server.cancelReservation;
  const takeIt = () => (server.get.mockResolvedValue(current), lost);
  request.mockImplementationOnce(takeIt);
  await actions[step](order);
  expect(order.status).toBe(status);

  order.status = 'reserved';
  server.get.mockResolvedValue({ ...order });
  request.mockImplementationOnce(() => (server.get.mockRejectedValueOnce(new Error('no network')), takeIt()));
  await actions[step](order);
  expect(order.status).toBe('reserved');
  if (step === 'reject') request.mockReturnValueOnce(refusal);
  await actions[step](order);

  expect(order.status).toBe(status);
  expect(signals.changeStatusByKitchen.mock.calls).toEqual(Array(2).fill([3, status]));
  expect(session.updatePendingOrders).toHaveBeenCalledTimes(2);
  const said = toasts.say.mock.calls.map(([key]) => key);
  expect(said).toEqual([...told, 'GENERIC_API_ERROR', ...told]);
});

it('tells the customer of a lost answer as soon as the order is seen again', async () => {
  order.status = 'confirmed';
  server.get.mockRejectedValueOnce(new Error('no network'));
  server.orderDilivered.mockReturnValueOnce(lost);
  expect(await actions.markAsDelivered(order)).toBe(false);
  for (const status of ['confirmed', 'delivered', 'delivered'] as const) actions.takeAnswer({ ...order, status });
  expect(signals.changeStatusByKitchen.mock.calls).toEqual([[3, 'delivered']]);
  expect(order.status).toBe('delivered');
});

it('tells the host when nothing came of a step', async () => {
  server.get.mockRejectedValueOnce(new Error('no network'));
  await actions.accept(order);
  expect(server.confirmReservation).not.toHaveBeenCalled();

  server.confirmReservation.mockReturnValueOnce(lost);
  await actions.accept(order);
  for (const answer of [refusal, lost]) {
    server.cancelReservation.mockReturnValueOnce(answer);
    await actions.reject(order);
  }
  expect(toasts.say.mock.calls).toEqual(Array(4).fill(['GENERIC_API_ERROR']));
  expect(order.status).toBe('reserved');
  expect(signals.changeStatusByKitchen).not.toHaveBeenCalled();
});

it.each([
  ['reject', 'reserved', 'expired'],
  ['markAsDelivered', 'confirmed', 'completed'],
] as const)('names what had become of an order that is no longer there to %s', async (step, before, status) => {
  order.status = before;
  server[STEPS[step]].mockReturnValueOnce(refusal);
  server.get.mockResolvedValue({ ...order, status });
  await actions[step](order);
  expect(order.status).toBe(status);
  expect(toasts.say).toHaveBeenCalledExactlyOnceWith('STATUS_CAHNGED', expect.anything());
  expect(session.updatePendingOrders).toHaveBeenCalledOnce(); // it no longer counts
});

const TAKEN = [
  ['reject', 'reserved', 'cancelled'],
  ['markAsDelivered', 'confirmed', 'delivered'],
  ['checkIn', 'confirmed', 'checked_in'],
] as const;

it.each(TAKEN)(
  'takes the refusal of a second %s, which the browser sent by itself, for done',
  async (step, before, status) => {
    order.status = before;
    server[STEPS[step]].mockImplementationOnce(() => (server.get.mockResolvedValue({ ...order, status }), refusal));
    await actions[step](order);
    expect(order.status).toBe(status);
    expect(signals.changeStatusByKitchen).toHaveBeenCalledExactlyOnceWith(3, status);
    expect(toasts.say).not.toHaveBeenCalled();
  },
);

it.each([
  ['', () => refusal],
  [', though its host has read so meanwhile', () => ((order.status = 'payment_cancelled'), refusal)],
])('names the state of an order before and after its payment failed%s', async (_, answer) => {
  server.confirmReservation.mockReturnValueOnce(defer(answer));
  await actions.accept(order);
  const statuses = {
    firstStatus: 'RESERVATION_STATUS_reserved',
    currentStatus: 'RESERVATION_STATUS_payment_cancelled',
  };
  expect(toasts.say).toHaveBeenCalledExactlyOnceWith('STATUS_CAHNGED', statuses);
  expect(signals.changeStatusByKitchen).toHaveBeenCalledExactlyOnceWith(3, 'payment_cancelled');
  expect(order.status).toBe('payment_cancelled');
});

it('says nothing when the list has read what became of a step before its own second reading', async () => {
  server.confirmReservation.mockReturnValueOnce(lost);
  const current = { ...order, status: 'confirmed' as const };
  const readMeanwhile = async () => (actions.takeAnswer(current), current);
  server.get.mockResolvedValueOnce(order).mockImplementationOnce(readMeanwhile);
  await actions.accept(order);
  expect(order.status).toBe('confirmed');
  expect(toasts.say).not.toHaveBeenCalled();
});

it.each([['accept', 'reserved', 'confirmed'], ...TAKEN] as const)(
  'takes a lost %s for done, though its host has read so while it was on its way',
  async (step, before, status) => {
    order.status = before;
    const readMeanwhile = () => (server.get.mockResolvedValue({ ...order, status }), (order.status = status), lost);
    server[STEPS[step]].mockReturnValueOnce(defer(readMeanwhile));
    await actions[step](order);
    expect(signals.changeStatusByKitchen).toHaveBeenCalledExactlyOnceWith(3, status);
    expect(toasts.say).not.toHaveBeenCalled();
  },
);
