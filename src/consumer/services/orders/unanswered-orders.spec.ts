/*
 * Checks how an order whose answer got lost is found again, and when it must not be taken for the
 * one just sent. The usual path is a send that fails, followed by a find that looks through the
 * newest orders of the mocked server. Other tests keep the answer pending, or build a second
 * service to stand for a restart of the app. The user is one shared object whose id the tests
 * change, since the service keeps its records per user.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of, throwError } from 'rxjs';
import type { IOrder } from '../../interfaces/order';
import type { Reply } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { UserService } from '../state/user.service';
import { UnansweredOrders } from './unanswered-orders';

const MENU = 'menu 207';
const DISH = 207;
/**
 * Orders match by the id of their menu alone, the same text that send gets as its marks.
 */
const marksOf = ({ offerId }: IOrder) => String(offerId);
/**
 * Relative to the present, because find compares the time of an order with the time of sending
 * less five minutes.
 */
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
const orderOf = (orderId: number, offerStatus = 'reserved', dateAdded = minutesAgo(0)) =>
  ({ orderId, offerStatus, dateAdded, offerId: DISH }) as IOrder;
const replyOf = (orderId: number) => ({ status: 'ok' as const, data: { order: orderOf(orderId) } });

describe('UnansweredOrders', () => {
  const user = { id: 1001 };
  let newest: IOrder[];
  let unanswered: UnansweredOrders;
  const send = (request: Reply<{ order: IOrder }>) =>
    unanswered.send({ what: MENU, choice: 'two at noon', marks: String(DISH), request });

  beforeEach(() => {
    // Tests below switch to 1002, and the object outlives them.
    user.id = 1001;
    localStorage.clear();
    // Reads the list when it is called, so a test can fill it after the service was made.
    const getMyOrders = () => of({ status: 'ok', data: { items: newest } });
    TestBed.configureTestingModule({
      providers: [
        { provide: GullwingApiService, useValue: { getMyOrders } },
        { provide: UserService, useValue: { get: () => user } },
      ],
    });
    unanswered = TestBed.inject(UnansweredOrders);
  });

  // A row without a found id expects no order. That happens when the order was seen already, or
  // when its status says that it is over.
  it.each<{ is: string; orders: IOrder[]; seen?: number[]; found?: number }>([
    { is: 'the order that its customer has not seen', orders: [orderOf(7)], found: 7 },
    { is: 'the new order, not the same one from before', orders: [orderOf(7), orderOf(5)], seen: [5], found: 7 },
    { is: 'nothing once its page was open: the next one is another order', orders: [orderOf(7)], seen: [7] },
    { is: 'an order that its host has accepted', orders: [orderOf(7, 'confirmed')], found: 7 },
    { is: 'a delivery that waits', orders: [orderOf(7, 'delivery')], found: 7 },
    ...['cancelled', 'rejected', 'expired', 'auto_cancel_reservation', 'payment_cancelled', 'completed'].map(
      (status) => ({ is: `nothing if it is ${status}`, orders: [orderOf(7, status)] }),
    ),
  ])('finds $is', async ({ orders, seen = [], found }) => {
    newest = orders;
    // The caller gets the failure, while the service keeps the marks and the choice. With no
    // answer at hand, find has to ask for the newest orders.
    await expect(send(throwError(() => new Error('No network')))).rejects.toThrow();
    seen.forEach((orderId) => unanswered.see(orderOf(orderId)));
    expect((await unanswered.find(MENU, marksOf))?.order.orderId).toBe(found);
  });

  // Sending sets the limit at five minutes earlier. An order from 4 minutes ago lies within it and
  // gets the choice; one from 6 minutes ago may be an older order, so it is found without a
  // choice.
  it.each([
    { minutes: 4, choice: 'two at noon' },
    { minutes: 6, choice: undefined },
  ])('does not tell what was chosen of an order that may be older: $minutes minutes', async ({ minutes, choice }) => {
    newest = [orderOf(7, 'reserved', minutesAgo(minutes))];
    await expect(send(throwError(() => new Error('No network')))).rejects.toThrow();
    expect(await unanswered.find(MENU, marksOf)).toEqual({ order: newest[0], choice });
  });

  it('waits for an order that is on its way, for its own customer', async () => {
    const answer = new Subject<ReturnType<typeof replyOf>>();
    void send(answer);
    const found = unanswered.find(MENU, marksOf);
    // The first find has already built its key for user 1001 and goes on waiting. The second one
    // builds a key for 1002, under which nothing was sent, and ends at once.
    user.id = 1002;
    expect(await unanswered.find(MENU, marksOf)).toBeUndefined();
    answer.next(replyOf(8));
    expect(await found).toMatchObject({ order: { orderId: 8 }, choice: 'two at noon' });
  });

  it.each([
    {
      is: 'an order without an answer',
      request: throwError(() => new Error('No network')),
      found: { choice: undefined },
    },
    { is: 'nothing else', request: of(replyOf(7)), found: undefined },
  ])('still finds $is after the app was closed', async ({ request, found }) => {
    newest = [orderOf(7)];
    await send(request).catch(() => undefined);
    // A new instance starts with empty maps, so only the marks in storage are left. The choice was
    // kept in memory alone and is undefined, even for an order this recent. A request that was
    // answered has removed its marks, so nothing is found.
    unanswered = TestBed.runInInjectionContext(() => new UnansweredOrders());
    expect(await unanswered.find(MENU, marksOf)).toEqual(found && { order: newest[0], ...found });
  });

  it('leaves what becomes of an order to the last CONFIRM', () => {
    const isFirstLast = unanswered.takeOver(MENU);
    expect(isFirstLast()).toBe(true);
    const isSecondLast = unanswered.takeOver(MENU);
    expect([isFirstLast(), isSecondLast()]).toEqual([false, true]);
    // The turn is looked up under the current user's key, so a change of account also ends it,
    // without another CONFIRM.
    user.id = 1002;
    expect(isSecondLast()).toBe(false);
  });
});
