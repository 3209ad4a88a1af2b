/*
 * Runs `SavedLists` against Angular's HTTP testing backend and checks what is left in the user
 * record when replies are late, lost, refused or out of date. Most cases fill the record by hand,
 * start an action without awaiting it, answer its requests in the order they are sent, and only
 * then await the result. Alerts and the loader are mocks, so messages and the hiding of the loader
 * can be checked too.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LoadingService } from '../../../navigation/loading.service';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { IShippingAddress } from '../../interfaces/shipping-address';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { CardActions } from './card-actions';
import { SavedLists } from './saved-lists';

const HOME = { id: 11, isDefault: true } as IShippingAddress & { id: number };
const WORK = { id: 12, isDefault: false } as IShippingAddress & { id: number };
const VISA = { id: 21, isDefault: true } as IPaymentCard;
const AMEX = { id: 22, isDefault: false } as IPaymentCard;

describe('SavedLists', () => {
  // A question that resolves counts as a yes here; a test that wants a no makes it reject.
  const alerts = { tell: vi.fn(async () => undefined), confirmAlert: vi.fn(async () => undefined) };
  const loader = { showLoading: vi.fn(), hideLoading: vi.fn() };
  let lists: SavedLists;
  let users: UserService;

  // Follow-up requests go out only after earlier replies have been worked through, and `expectOne`
  // throws until exactly one request matches; `waitFor` therefore tries again. Since the end of
  // the URL is compared, '/addresses' does not match '/addresses/12'.
  const answer = (path: string, reply: object) =>
    vi.waitFor(() =>
      TestBed.inject(HttpTestingController)
        .expectOne(({ url }) => url.endsWith(path))
        .flush(reply),
    );
  const addresses = () => users.get().shippingAddress.addresses;

  beforeEach(() => {
    // The user record is saved under 'USER', so a list from one test would otherwise be left there
    // for the next.
    localStorage.clear();
    // The mocks are shared by all tests, and some tests check their exact calls.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: AlertService, useValue: alerts },
        { provide: LoadingService, useValue: loader },
      ],
    });
    lists = TestBed.inject(SavedLists);
    users = TestBed.inject(UserService);
  });

  it('puts the default entries first and saves the list', async () => {
    // Two defaults show that sorting moves whole groups: 3 and 4 go ahead of 1 and 2, neither pair
    // is turned round.
    const cards = [1, 2, 3, 4].map((id) => ({ id, isDefault: id > 2 }));
    const loaded = lists.getAllCards();
    await answer('/cards/10', { status: 'ok', data: cards });
    await loaded;
    expect(users.get().paymentCards.cards.map(({ id }) => id)).toEqual([3, 4, 1, 2]);
    expect(JSON.parse(localStorage.getItem('USER')!).paymentCards.cards).toHaveLength(4);
  });

  // An empty list passes the status check but is not kept; {} fails as it is no array, and the
  // third fails by its status.
  it.each([
    { status: 'ok', data: [] },
    { status: 'ok', data: {} },
    { status: 'error', data: { code: 'x' } },
  ])('keeps the addresses it has after %j', async (reply) => {
    // The default stands second on purpose: a list that had been sorted or replaced would show in
    // the order.
    users.get().shippingAddress.addresses = [WORK, HOME];
    const found = lists.getDefaultAddress();
    await answer('/addresses', reply);
    expect(await found).toBe(HOME);
    expect(addresses()).toEqual([WORK, HOME]);
  });

  it.each([
    ['lacks it', { status: 'ok', data: [HOME, WORK] }],
    ['fails', { status: 'error', data: { code: 'x' } }],
  ])('has a new address first, as the only default, though the reloaded list %s', async (_, reply) => {
    users.get().shippingAddress.addresses = [HOME, WORK];
    const earlier = lists.getAllAddresses();
    // Held back until the change is done. Once matched it no longer counts as open, so `answer`
    // finds the newer requests to the same path.
    const outdated = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/addresses'));
    const added = lists.addAddress({ address1: '7 Mill Lane' });
    // Answers the request that adds the address; the next line answers the reload that follows it.
    await answer('/addresses', { status: 'ok', data: { item: { id: 13, isDefault: true } } });
    await answer('/addresses', reply);
    expect(await added).toMatchObject({ id: 13 });
    // This request was made when the count of address changes was 0; adding made it 1, so the
    // reply is not kept.
    outdated.flush({ status: 'ok', data: [HOME, WORK] });
    await earlier;
    expect(addresses().map(({ id, isDefault }) => [id, isDefault])).toEqual([
      [13, true],
      [11, false],
      [12, false],
    ]);
  });

  it.each([
    ['fails', { status: 'error', data: { code: 'x' } }],
    ['is older', { status: 'ok', data: [VISA, AMEX] }],
  ])('pays with the new default card, though the reloaded list %s', async (_, reply) => {
    users.get().paymentCards.cards = [VISA, AMEX];
    const earlier = lists.getAllCards();
    // The older request is set aside here and answered last, with VISA still the default, which
    // must not undo the change to AMEX.
    const outdated = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/cards/10'));
    const changed = TestBed.inject(CardActions).setAsDefault(AMEX);
    await answer('/cards/22', { status: 'ok', data: {} });
    await answer('/cards/10', reply);
    expect(await changed).toBe(true);
    outdated.flush({ status: 'ok', data: [VISA, AMEX] });
    await earlier;
    expect(users.getDefaultPaymentMethod()).toMatchObject({ id: 22 });
    expect(users.get().paymentCards.cards.map(({ isDefault }) => isDefault)).toEqual([true, false]);
  });

  it.each([
    ['takes it', 'ok', [12, 11]],
    ['refuses', 'error', [11, 12]],
  ])('has one default address after a change that the server %s', async (_, status, order) => {
    // Copies, because `makeDefaultAddress` writes `isDefault` into the object it is given and
    // would alter the shared constants for later tests.
    const [home, work] = (users.get().shippingAddress.addresses = [{ ...HOME }, { ...WORK }]);
    const changed = lists.makeDefaultAddress(work);
    expect(work.isDefault).toBe(true); // at once
    await answer('/addresses/12', { status, data: {} });
    // Only an accepted change is followed by a reload; after a refusal `answer` would wait for a
    // request that never comes. As this reload fails, the order 12, 11 comes from `withDefault`
    // alone.
    if (status === 'ok') await answer('/addresses', { status: 'error', data: { code: 'x' } });
    expect(await changed).toBe(status);
    expect(addresses().map(({ id }) => id)).toEqual(order);
    expect(addresses().filter(({ isDefault }) => isDefault)).toEqual([status === 'ok' ? work : home]);
  });

  it.each([
    ['has it', 'ok', 12, 'ok'],
    ['has another', 'ok', 11, undefined],
    ['does not tell', 'error', 12, undefined],
  ])('asks which address is the default after a lost answer: the server %s', async (_, status, id, result) => {
    const [, work] = (users.get().shippingAddress.addresses = [{ ...HOME }, { ...WORK }]);
    const changed = lists.makeDefaultAddress(work);
    const http = TestBed.inject(HttpTestingController);
    // A network error leaves the method without a reply, which it treats differently from a
    // refusal: it reloads to find out.
    http.expectOne(({ method }) => method === 'PUT').error(new ProgressEvent('error'));
    // `id` picks the address that the server calls the default. With status 'error' the data is
    // not used, so the former default, 11, stays although `id` is 12.
    await answer('/addresses', { status, data: [HOME, WORK].map((item) => ({ ...item, isDefault: item.id === id })) });
    expect(await changed).toBe(result);
    expect(users.getDefaultAddress()?.id).toBe(result ? 12 : 11);
  });

  it('finds an address again whose answer was lost, instead of adding it twice', async () => {
    const mill = { address1: '7 Mill Lane', address2: '', city: 'Portland', state: 'Oregon', zipCode: '97205' };
    const lost = lists.addAddress(mill);
    const http = TestBed.inject(HttpTestingController);
    http.expectOne(({ method }) => method === 'POST').error(new ProgressEvent('error'));
    expect(await lost).toBeUndefined();
    // The lost answer makes this second try reload first; as the reload fails, it gives up without
    // sending the address, and the doubt remains for the third try.
    const unknown = lists.addAddress(mill);
    await answer('/addresses', { status: 'error', data: { code: 'x' } });
    expect(await unknown).toBeUndefined();
    const found = lists.addAddress(mill);
    // Now the reload brings address 13 with the same five fields, so it is taken instead of being
    // sent again. The second, equal answer is for the reload that comes with making it the
    // default.
    await answer('/addresses', { status: 'ok', data: [HOME, { ...mill, id: 13, isDefault: true }] });
    await answer('/addresses', { status: 'ok', data: [HOME, { ...mill, id: 13, isDefault: true }] });
    expect(await found).toMatchObject({ id: 13 });
    http.verify();
  });

  it('does not delete the default address, nor any without a yes', async () => {
    expect(await lists.deleteAddress(HOME)).toBe('ERROR');
    expect(alerts.tell).toHaveBeenCalledExactlyOnceWith('DEFAULT_ADDRESS_DELETE_ERROR');
    // Stands for a user who says no.
    alerts.confirmAlert.mockRejectedValueOnce(undefined);
    expect(await lists.deleteAddress(WORK)).toBe('CANCELLED');
    // No request may be open: both calls ended before anything was sent to the server.
    TestBed.inject(HttpTestingController).verify();
  });

  it('has the new list when it says that an address is deleted', async () => {
    users.get().shippingAddress.addresses = [HOME, WORK];
    const deleted = lists.deleteAddress(WORK);
    await answer('/addresses/12', { status: 'ok', data: {} });
    // The result waits for this reload, so a caller that gets 'OK' already finds the shorter list.
    await answer('/addresses', { status: 'ok', data: [HOME] });
    expect(await deleted).toBe('OK');
    expect(addresses()).toEqual([HOME]);
    expect(loader.hideLoading).toHaveBeenCalled();
  });

  it.each([
    ['order_delivery_pending', [['ADDRESS_DELETE_ERROR_1']]],
    ['not_found', [['GENERAL_ERROR']]],
  ])('answers a refusal with the code %s', async (code, shown) => {
    users.get().shippingAddress.addresses = [HOME, WORK];
    const deleted = lists.deleteAddress(WORK);
    await answer('/addresses/12', { status: 'error', data: { code } });
    // A refusal leads to a reload as well; WORK is still in it, hence 'ERROR' and not 'OK'.
    await answer('/addresses', { status: 'ok', data: [HOME, WORK] });
    expect(await deleted).toBe('ERROR');
    expect(alerts.tell.mock.calls).toEqual(shown);
    expect(loader.hideLoading).toHaveBeenCalled();
  });
});
