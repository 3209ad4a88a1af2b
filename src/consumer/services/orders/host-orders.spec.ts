import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { HostSession } from '../account/host-session';
import { HostApi } from '../backend/host-api';
import { HostOrders } from './host-orders';

const post = vi.fn((_endpoint: string, _body: object) => of({ status: 'ok' }));
let orders: HostOrders;

beforeEach(() => {
  post.mockClear();
  TestBed.configureTestingModule({
    providers: [
      { provide: HostApi, useValue: { post } },
      { provide: HostSession, useValue: {} },
    ],
  });
  orders = TestBed.inject(HostOrders);
});

it('tells the server which order it is about, and the customer who waits for it', () => {
  const order = { orderId: 57, customerId: 3, status: 'pending' };
  orders.confirmReservation(order, 'Pupusas');
  orders.orderDilivered(order, 'Pupusas');
  orders.reservationCheckIn(57);
  const notice = { orderId: 57, offerTitle: 'Pupusas', customerId: 3, notify: true };
  expect(post.mock.calls).toEqual([
    ['business/orders/confirm', notice],
    ['business/orders/delivered', notice],
    ['business/orders/check-in-confirmed', { orderId: 57 }],
  ]);
});
