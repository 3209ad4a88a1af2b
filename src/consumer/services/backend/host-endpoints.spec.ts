/*
 * Runs the host's services over HTTP against a sandbox backend, which is started once and put back
 * to the same seed before each test. The ids written out in the tests, such as 101, 201 or 3004,
 * rely on that seed. Within a test the steps build on each other: what one call creates or returns
 * is the input of the next, so their order matters. Most replies go through `dataOf`, which makes
 * a refused request fail the test.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { startSandbox } from '../../../testing/sandbox';
import type { INewKitchen } from '../../interfaces/business';
import type { IMenuUpdate, INewMenu } from '../../interfaces/offer';
import { HostSession } from '../account/host-session';
import { HostAlerts } from '../chat/host-alerts';
import { HostBilling } from '../kitchens/host-billing';
import { HostKitchens } from '../kitchens/host-kitchens';
import { HostMenus } from '../menus/host-menus';
import { storedMenu } from '../menus/menu-bodies';
import { HostGuests } from '../orders/host-guests';
import { HostOrders } from '../orders/host-orders';
import { BusinessManagerService } from '../state/business-manager.service';
import { UserService } from '../state/user.service';
import type { Reply } from './backend-client';
import { GullwingApiService } from './gullwing-api.service';
import { HostApi } from './host-api';

/**
 * The prices go out as strings, and the first test expects a number back: '9.50' becomes 9.5.
 * Dates and slots are left to the test, as they depend on the clock.
 */
const NEW_MENU = {
  title: 'Okra Stew',
  price: '9.50',
  discountedPrice: '9.50',
  discountValue: '9.50',
  offerType: 'instant',
  businessId: 101,
  categories: [2],
  metaData: '{"variations":[]}',
  notify: true,
  isActive: true,
} as INewMenu;

/**
 * Names no owner. The last test sends it for two accounts, so the token of the request has to
 * decide whose kitchen it becomes.
 */
const NEW_KITCHEN = {
  businessName: 'Second',
  address1: 'Main Street 1',
  city: 'Springfield',
  state: 'IL',
  categories: [2],
} as INewKitchen;

/**
 * An ISO time in UTC, counted from now. Fractions work: 0.01 hours are 36,000 ms, so 36 seconds.
 */
const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();

/** Each service of the host against the sandbox: paths, queries, bodies and replies fit the backend's. */
describe('The endpoints of the host', () => {
  let sandbox: Awaited<ReturnType<typeof startSandbox>>;
  let menus: HostMenus;
  let orders: HostOrders;

  beforeAll(async () => {
    sandbox = await startSandbox();
  });
  afterAll(() => sandbox.stop());

  beforeEach(async () => {
    localStorage.clear();
    // Undoes what the test before has created, deleted or cancelled. Without it the exact lists of
    // ids expected below would depend on the order of the tests.
    await sandbox.control('POST', '/reset', { seed: 'full' });
    TestBed.configureTestingModule({ providers: [sandbox.provideHttp()] });
    const account = { id: 1002, email: 'host@example.com', oauthpassword: 'home-cooked' };
    // Writes into the object that `get()` hands out, and does so before `initBiz`, so that the
    // account is in place when the session begins.
    Object.assign(TestBed.inject(UserService).get(), account);
    await TestBed.inject(HostSession).initBiz();
    menus = TestBed.inject(HostMenus);
    orders = TestBed.inject(HostOrders);
  });

  // Sends the request by subscribing and takes its first answer. A reply that is not 'ok' becomes
  // an Error with the backend's code as its message, so a test can match on the code, as the one
  // about payouts does.
  const dataOf = async <Data>(request: Reply<Data>): Promise<Data> => {
    const reply = await firstValueFrom(request);
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    return reply.data;
  };
  // Keeps the order of the reply, and the tests compare it too: a menu that was just added is
  // expected in front of 201 and 202.
  const todays = async () => (await dataOf(menus.getTodays())).item.map(({ id }) => id);

  it('post, change and remove a menu', async () => {
    const [startDate, endDate] = [inHours(0), inHours(0.01)];
    const offerSlots = [{ dineInStart: startDate, dineInEnd: endDate }];
    const { offer } = (await dataOf(menus.addDish({ ...NEW_MENU, startDate, endDate, offerSlots }))).item!;
    // NEW_MENU has neither `qty` nor `source`. Both are filled in on the way to the stored menu,
    // and this pins their values.
    expect(offer).toMatchObject({ title: 'Okra Stew', price: 9.5, qty: 500, source: 'biz_app' });
    expect(await todays()).toEqual([offer.id, 201, 202]);

    // Starts from the offer as it was stored and not from NEW_MENU, since an update has to name
    // the menu that it changes. The slots are put in again by hand.
    const change: IMenuUpdate = { ...storedMenu(offer), title: 'Okra', offerSlots };
    expect((await dataOf(menus.updateDish(change))).item?.offer.title).toBe('Okra');
    expect((await dataOf(menus.updateMenu({ ...change, price: 8 }))).item?.offer.price).toBe(8);
    const photo = { mediaType: 'image', mediaUrl: 'https://example.com/okra.jpg', mimeType: 'jpeg' };
    await dataOf(menus.setPhotos(offer.id, [photo]));
    expect(await dataOf(menus.getPhotos(offer.id))).toMatchObject([photo]);

    await dataOf(menus.setActive(offer.id, false));
    const detail = (await dataOf(menus.get(offer.id))).item!;
    // `setPhotos` is expected to reach the menu itself as well: the address of the only photo is
    // now its `imageUrl`.
    expect(detail.offer).toMatchObject({ isActive: false, imageUrl: photo.mediaUrl });
    expect(detail.offerCategories).toEqual([{ categoryId: 2 }]);
    await dataOf(menus.delete(offer.id));
    expect(await todays()).toEqual([201, 202]);
  });

  it('put menus on the list of today and take them off', async () => {
    // Without a type the list has just 203, which is not among today's menus. With 'active' it is
    // expected to hold 201 too, which is.
    const past = async (type?: 'active') => (await dataOf(menus.getAll(1, 10, type))).items.map(({ id }) => id);
    expect(await past()).toEqual([203]);
    const menu = { id: 203, time: '16', deliveryStartsAfter: '17' };
    await dataOf(menus.addToTodays([menu]));
    // The menu moves: once 203 is among today's, the other list is empty.
    expect([await todays(), await past()]).toEqual([[203, 201, 202], []]);
    await dataOf(menus.removeFromTodays([menu]));
    expect(await todays()).toEqual([201, 202]);
    expect(await past('active')).toContain(201);
  });

  it('make a menu out of an order from the chat', async () => {
    const [startDate, endDate] = [inHours(0), inHours(0)];
    const place = { businessId: 101, latitude: 0, longitude: 0, locations: [1] };
    // The parts have to add up to the price sent below: 4 soups at 2.5 are 10. The string must
    // come back unchanged.
    const metaData = '{"variations":[{"title":"Soup","price":2.5,"qty":4}],"currency":"USD","isGrabbed":false}';
    const menu = await dataOf(menus.addCustomOrder({ price: 10, metaData, startDate, endDate, ...place }));
    expect(menu).toMatchObject({ title: 'Custom Order', offerType: 'custom', price: 10, metaData });
    expect(await todays()).not.toContain(menu.id);
  });

  it('list the orders and move them on', async () => {
    const filter = { shipType: 'all', orderStatus: 'reserved' as const, search: '', pageNumber: 1, pageSize: 15 };
    const [order] = (await dataOf(orders.getOrders({ ...filter, orderActionType: 'pickup' }))).items;
    expect(order).toMatchObject({ orderId: 3004, offerId: 201, status: 'reserved' });

    await dataOf(orders.replyToInstructions(order, 'Sure'));
    await dataOf(
      orders.changeShippingStatus({
        orderId: 3004,
        customerId: order.customerId,
        shipStatus: 'preparing',
        comments: 'Soon',
        notify: false,
      }),
    );
    const details = (await dataOf(orders.getKitchenOrderDetails(3004))).item!;
    // The reply to the instructions ends up in `actionDescription`, apart from the comment on the
    // shipping status, which was sent with the other call.
    expect(details.order.order).toMatchObject({ actionDescription: 'Sure', shipStatus: 'preparing' });
    expect(details.order.items[0].offerId).toBe(201);
    // The history runs from the oldest entry to the latest, so `at(-1)` is the change made above.
    // Both endpoints must agree on it.
    expect(details.history.map(({ shipStatus }) => shipStatus)).toEqual(['pending', 'preparing']);
    expect((await dataOf(orders.getShippingHistory(3004))).at(-1)).toEqual(details.history.at(-1));
    const { items } = await dataOf(orders.getOrdersOfCustomer(order.customerId, 101, 1, 20));
    expect(items.map(({ orderId }) => orderId)).toContain(3004);

    expect(await dataOf(orders.cancelReservation(order, 'Okra', ''))).toEqual({ status: 'cancelled' });
    const answer = { orderId: 3003, customerId: 1002, comments: '', reply: true };
    await dataOf(orders.postisReviewed(answer));
    // `get` gives the order itself and not a Reply, hence no `dataOf`. The `reply: true` of the
    // answer has become 'yes'.
    expect(await orders.get(3003)).toMatchObject({ status: 'completed', businessAction: 'yes' });
  });

  it('rate the guests of a menu', async () => {
    const guests = TestBed.inject(HostGuests);
    const { offer, customers } = await dataOf(menus.getGuests(203));
    expect(offer.title).toBeTruthy();
    // `key` stands for the guest, both for rating and for reading the reviews. `orderId` says
    // which order the rating is about.
    const [{ key, orderId }] = customers;
    await dataOf(guests.rate(key, { rating: 2, comments: 'Late', orderId, isAnonymous: false }));
    // What is sent as `comments` comes back as `comment`. As the rating is not anonymous, the name
    // of the kitchen stands with it.
    expect((await dataOf(guests.getReviews(key))).items).toContainEqual({
      name: "Omar's Home Kitchen",
      rating: 2,
      comment: 'Late',
    });
  });

  it('pay a host out, once', async () => {
    const billing = TestBed.inject(HostBilling);
    const { remittance } = await dataOf(billing.getBilling());
    // Asks for all that is payable at the moment. `as const` keeps 'paypal' and 'pending' as
    // literal types instead of widening them to string.
    const payout = {
      payoutType: 'paypal',
      amount: remittance.payableAmount,
      metaData: '{"email":"host@example.com"}',
      is_default: false,
      status: 'pending',
    } as const;
    await dataOf(billing.requestPayout(payout));
    expect((await dataOf(billing.getBilling())).pendingPayoutRequest).toMatchObject({ amount: payout.amount });
    // The same request again, while the first is still pending, must be refused with this code.
    await expect(dataOf(billing.requestPayout(payout))).rejects.toThrow('request_exists');
    expect((await dataOf(billing.getPayments(1, 10))).items).toBeInstanceOf(Array);
    expect(await dataOf(billing.getAllCards())).toMatchObject([{ id: 103, last4: '4444' }]);
  });

  it('tell a host what happened', async () => {
    const { items } = await dataOf(TestBed.inject(HostAlerts).loadAlerts(40, 1));
    expect(items.map(({ type }) => type)).toContain('redeemed');
  });

  it('make kitchens as the customer, and leave the log-in of the host alone', async () => {
    const kitchens = TestBed.inject(HostKitchens);
    expect(await dataOf(kitchens.countRatings())).toBeGreaterThan(0);
    // Logs in as the customer with this email and leaves the token in UserService before it
    // creates the kitchen. The header of HostApi is not touched here, which the end of the test
    // relies on.
    const create = async (email: string) => {
      const token = await TestBed.inject(GullwingApiService).auth(true, email, null, 'home-cooked');
      TestBed.inject(UserService).get().accessToken = token.access_token;
      return (await dataOf(kitchens.create(NEW_KITCHEN))).id;
    };
    const second = await create('host@example.com');
    await dataOf(kitchens.updateKitchen(second, { businessName: 'Renamed' }));
    // Asks the sandbox for its state instead of the service, so the test sees what was stored and
    // not just what a reply claims.
    expect(await sandbox.control('GET', `/state/kitchens/${second}`)).toMatchObject({ businessName: 'Renamed' });
    await dataOf(kitchens.remove(second));

    await TestBed.inject(BusinessManagerService).remove(101);
    const first = await create('customer@example.com');
    expect(await sandbox.control('GET', `/state/kitchens/${first}`)).toMatchObject({ customerId: 1001 });
    // This alone tells only that some token is set. The list of today's menus after it shows that
    // the host's requests still succeed.
    expect(TestBed.inject(HostApi).isAuthorized).toBe(true);
    expect(await todays()).toEqual([201, 202]);
  });
});
