/*
 * Runs the feed against a small imitation of the server, whose orders are numbered from newestId
 * down to 1. Tests raise newestId to let orders come in, add to moved to let them leave the
 * filter, and hold back or fail single answers to force a certain timing. They then compare the
 * ids shown with those that the server would give. The shared state is set back before each test,
 * and the real SharedService carries what the app learns of an order.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, delayWhen, of, throwError } from 'rxjs';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import { HostOrderActions } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders, type IOrderQuery } from '../../../consumer/services/orders/host-orders';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { OrderFeed, type Question } from './order-feed';

let newestId: number;
/** Orders that no longer are what the list is filtered for. */
const moved = new Set<number>();
/**
 * With newestId at 60, idsDownTo(31) gives the 30 ids from 60 to 31, less those in moved. It reads
 * both at the time of the call.
 */
const idsDownTo = (last: number) =>
  Array.from({ length: newestId - last + 1 }, (_, index) => newestId - index).filter((id) => !moved.has(id));
/** Pages of 15, the newest order first. */
const answerTo = ({ pageNumber }: Pick<IOrderQuery, 'pageNumber'>) => {
  // Page 2 of 60 orders is 45 to 31. Once ids have moved, everything below them slides up, as on a
  // server that filters.
  const ids = idsDownTo(1).slice((pageNumber - 1) * 15, pageNumber * 15);
  return of({ status: 'ok', data: { items: ids.map((orderId) => ({ orderId, status: 'confirmed' })) } });
};
const getOrders = vi.fn(answerTo);
const all: Question = { shipType: 'all', orderStatus: 'all', search: '', orderActionType: 'pickup' };
let question: Question;
let feed: OrderFeed;

beforeEach(() => {
  // Only the calls are forgotten; answerTo stays in place.
  getOrders.mockClear();
  moved.clear();
  newestId = 60;
  question = all;
  TestBed.configureTestingModule({
    providers: [
      OrderFeed,
      { provide: HostOrders, useValue: { getOrders } },
      { provide: HostOrderActions, useValue: { takeAnswer: () => false } },
    ],
  });
  feed = TestBed.inject(OrderFeed);
});

const shownIds = () => feed.list.rows.map(({ orderId }) => orderId);
const refresh = async () => void (await feed.refresh(question));
/**
 * A hidden view must leave the list untouched, and refresh asks whatever question is current then.
 */
const takeInNewest = (isHidden = false) =>
  feed.takeInNewest({ isHidden: () => isHidden, holdPlace: () => undefined, refresh });
const see = (orderId: number, status: string) =>
  TestBed.inject(SharedService).$HostOrderSeen.next({ orderId, status } as IHostOrder);

/** The next answer comes once the result emits. */
function holdAnswer(): Subject<void> {
  // The ids are fixed when the request is made, not when it is released, so a held answer is out
  // of date by then.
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
    await refresh();
    await feed.list.loadMore();
    newestId += count;
    await takeInNewest(true);
    expect(shownIds()).toEqual(idsDownTo(31).slice(count)); // the host doesn't see the list
    // With 40 new orders the look needs three pages: 100 to 86, 85 to 71, then 70 to 56, where 60
    // is met again. The rows below 56 are kept.
    await takeInNewest();
    expect(shownIds()).toEqual(idsDownTo(31));
    // 31 rows hold two full pages, so page 3 follows: 31 to 17, with 31 already known. 70 rows
    // hold four, so page 5 follows: 40 to 26.
    await feed.list.loadMore();
    expect(shownIds()).toEqual(idsDownTo(end));
  },
);

it('leaves out what has left the filter when the host comes back, and no order beneath', async () => {
  question = { ...all, orderStatus: 'confirmed' };
  await refresh();
  await feed.list.loadMore();
  // 55 is missing from the fresh first page. 35 lies among the kept rows, where only its changed
  // status gives it away.
  for (const id of [55, 35]) {
    see(id, 'delivered');
    moved.add(id);
  }
  await takeInNewest();
  expect(shownIds()).toEqual(idsDownTo(31));
  // 28 rows hold one full page, so page 2 is asked for again and brings 44 to 29. Going on with
  // page 3 would skip 30 and 29.
  await feed.list.loadMore();
  expect(shownIds()).toEqual(idsDownTo(29));

  getOrders.mockReturnValueOnce(throwError(() => new Error('offline')));
  await refresh();
  for (const id of idsDownTo(1)) moved.add(id);
  // An empty page without a next one is a full answer: it clears the rows, and the failure of the
  // refresh before.
  await takeInNewest();
  expect(shownIds()).toEqual([]);
  expect([feed.list.hasNext, feed.list.hasFailed]).toEqual([false, false]);
});

it.each([
  {
    event: 'a search got no answer',
    happen: async () => {
      getOrders.mockReturnValueOnce(throwError(() => new Error('offline')));
      question = { ...all, search: 'Mia' };
      await refresh();
    },
  },
  { event: 'hundreds of orders came in', happen: async () => void (newestId += 300) },
])('begins with the newest orders again once $event', async ({ happen }) => {
  await refresh();
  await feed.list.loadMore();
  await happen();
  expect(shownIds()).toHaveLength(30);
  // The lost search leaves rows of another question. After 300 orders, five pages reach only from
  // 360 to 286, never to 60. Both lead to a refresh.
  await takeInNewest();
  expect(shownIds()).toEqual(idsDownTo(newestId - 14));
  await feed.list.loadMore();
  expect(shownIds()).toEqual(idsDownTo(newestId - 29));
});

it.each([
  { load: 'the list anew', start: refresh, orderId: 50, arrives: 61 },
  { load: 'the newest orders', start: takeInNewest, orderId: 50, arrives: 61 },
  { load: 'the next page', start: () => feed.list.loadMore(), orderId: 20, arrives: 20 },
])('knows better than a late answer what has become of an order ($load)', async ({ start, orderId, arrives }) => {
  await refresh();
  await feed.list.loadMore();
  newestId = 61;
  const answered = holdAnswer();
  const loaded = start();
  // The held answer still says 'confirmed'. Order 20 isn't even listed yet, so its state has to be
  // remembered until its page comes.
  for (const status of ['checked_in', 'completed']) see(orderId, status);
  answered.next();
  await loaded;
  // Proves that the late answer was taken in, and not just dropped.
  expect(shownIds()).toContain(arrives);
  expect(feed.list.rows.find((row) => row.orderId === orderId)?.status).toBe('completed');
});

it('takes the state of an order far down, and looks for new ones once more however many come', async () => {
  await refresh();
  await feed.list.loadMore();
  see(31, 'delivered');
  getOrders.mockClear();
  const answered = holdAnswer();
  // The first look asks while 61 is the newest. The other four share its promise and together
  // cause one more request, which finds 65.
  const looks = Array.from({ length: 5 }, () => {
    newestId++;
    return takeInNewest();
  });
  answered.next();
  await Promise.all(looks);
  expect(shownIds()).toEqual(idsDownTo(31));
  expect(feed.list.rows.at(-1)?.status).toBe('delivered');
  expect(getOrders).toHaveBeenCalledTimes(2);
});

it('looks again when one look fails, if somebody has asked meanwhile', async () => {
  await refresh();
  const answer = new Subject<never>();
  getOrders.mockReturnValueOnce(answer);
  const looks = [takeInNewest()];
  newestId++;
  // Asking during the failing look makes it worth a repeat, so both promises resolve.
  looks.push(takeInNewest());
  answer.error(new Error('offline'));
  await Promise.all(looks);
  expect(shownIds()).toEqual(idsDownTo(46));

  // Nobody else asks this time, so the error reaches the caller after a single request.
  getOrders.mockClear().mockReturnValueOnce(throwError(() => new Error('offline')));
  await expect(takeInNewest()).rejects.toThrow('offline');
  expect(getOrders).toHaveBeenCalledOnce();
});

it('leaves another search or filter to its own request', async () => {
  await refresh();
  const [newest, deliveries] = [holdAnswer(), holdAnswer()];
  const looked = takeInNewest();
  // The look has already sent its request, so the single call counted below belongs to the
  // restart.
  getOrders.mockClear();
  const restarted = feed.restart({ ...all, orderActionType: 'delivery' });
  newest.next();
  await looked;
  deliveries.next();
  expect(await restarted).toBe('loaded');
  expect(getOrders).toHaveBeenCalledOnce();
});
