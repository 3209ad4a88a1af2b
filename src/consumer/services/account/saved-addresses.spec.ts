/*
 * Drives `SavedAddresses` through a fake HTTP backend and checks the address list in the user
 * record. A typical test starts a call without awaiting it, answers its requests in the order they
 * go out, and only then awaits the result. Many cases concern answers that are lost, refused or
 * late: the list must neither lose an address nor end up with two defaults. Dialogs and the
 * loading indicator are stubs.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LoadingService } from '../../../navigation/loading.service';
import { requestTo } from '../../../testing/requests';
import type { IShippingAddress } from '../../interfaces/shipping-address';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { SavedAddresses } from './saved-addresses';

/**
 * Tests that switch the default address work on copies, because the flag is changed on the object
 * itself.
 */
const HOME = { id: 11, isDefault: true } as IShippingAddress & { id: number };
const WORK = { id: 12, isDefault: false } as IShippingAddress & { id: number };

describe('SavedAddresses', () => {
  // A resolved `confirmAlert` is the user's yes; a rejected one is a no.
  const alerts = { tell: vi.fn(async () => undefined), confirmAlert: vi.fn(async () => undefined) };
  const loader = { showLoading: vi.fn(), hideLoading: vi.fn() };
  let saved: SavedAddresses;
  let users: UserService;

  // Waits for the request before answering it. Where one answer leads to another request to the
  // same path, a second call answers that one.
  const answer = async (path: string, reply: object) => (await requestTo(path)).flush(reply);
  // Reads the record afresh, so a check also sees a list that has been replaced.
  const addresses = () => users.get().shippingAddress.addresses;

  beforeEach(() => {
    localStorage.clear();
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: AlertService, useValue: alerts },
        { provide: LoadingService, useValue: loader },
      ],
    });
    saved = TestBed.inject(SavedAddresses);
    users = TestBed.inject(UserService);
  });

  // An empty list, something that is no list, and an error: none of them may replace what is held.
  it.each([
    { status: 'ok', data: [] },
    { status: 'ok', data: {} },
    { status: 'error', data: { code: 'x' } },
  ])('keeps the addresses it has after %j', async (reply) => {
    // The default address stands second, so it has to be found by its flag and not by its place.
    users.get().shippingAddress.addresses = [WORK, HOME];
    const found = saved.getDefaultAddress();
    await answer('/addresses', reply);
    expect(await found).toBe(HOME);
    expect(addresses()).toEqual([WORK, HOME]);
  });

  it.each([
    ['lacks it', { status: 'ok', data: [HOME, WORK] }],
    ['fails', { status: 'error', data: { code: 'x' } }],
  ])('has a new address first, as the only default, though the reloaded list %s', async (_, reply) => {
    users.get().shippingAddress.addresses = [HOME, WORK];
    const earlier = saved.getAllAddresses();
    // Takes this request out of the open ones, so that the next answers go to the new address and
    // to the reload after it. It stays unanswered until those are done.
    const outdated = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/addresses'));
    const added = saved.addAddress({ address1: '7 Mill Lane' });
    // The first answer is the one to the new address, the second the one to the reloaded list.
    await answer('/addresses', { status: 'ok', data: { item: { id: 13, isDefault: true } } });
    await answer('/addresses', reply);
    expect(await added).toMatchObject({ id: 13 });
    // This list was asked for before the address was added. It must not push out number 13 or make
    // number 11 the default again.
    outdated.flush({ status: 'ok', data: [HOME, WORK] });
    await earlier;
    expect(addresses().map(({ id, isDefault }) => [id, isDefault])).toEqual([
      [13, true],
      [11, false],
      [12, false],
    ]);
  });

  it.each([
    ['takes it', 'ok', [12, 11]],
    ['refuses', 'error', [11, 12]],
  ])('has one default address after a change that the server %s', async (_, status, order) => {
    // Keeps hold of the very objects in the list, to see their flags change.
    const [home, work] = (users.get().shippingAddress.addresses = [{ ...HOME }, { ...WORK }]);
    const changed = saved.makeDefaultAddress(work);
    expect(work.isDefault).toBe(true); // at once
    await answer('/addresses/12', { status, data: {} });
    // The reload fails on purpose: the order 12, 11 must then come from the device's own list.
    if (status === 'ok') await answer('/addresses', { status: 'error', data: { code: 'x' } });
    expect(await changed).toBe(status);
    expect(addresses().map(({ id }) => id)).toEqual(order);
    // After a refusal the early switch is undone, and the former address is the default again.
    expect(addresses().filter(({ isDefault }) => isDefault)).toEqual([status === 'ok' ? work : home]);
  });

  it.each([
    ['has it', 'ok', 12, 'ok'],
    ['has another', 'ok', 11, undefined],
    ['does not tell', 'error', 12, undefined],
  ])('asks which address is the default after a lost answer: the server %s', async (_, status, id, result) => {
    // Without an answer to the change, the list decides: 12 as its default means that the server
    // took it, 11 that it did not. If the list fails too, the result stays undefined and 11
    // remains the default.
    const [, work] = (users.get().shippingAddress.addresses = [{ ...HOME }, { ...WORK }]);
    const changed = saved.makeDefaultAddress(work);
    const http = TestBed.inject(HttpTestingController);
    // A network error without any reply, unlike a refusal, which arrives with the status "error".
    http.expectOne(({ method }) => method === 'PUT').error(new ProgressEvent('error'));
    await answer('/addresses', { status, data: [HOME, WORK].map((item) => ({ ...item, isDefault: item.id === id })) });
    expect(await changed).toBe(result);
    expect(users.getDefaultAddress()?.id).toBe(result ? 12 : 11);
  });

  it('finds an address again whose answer was lost, instead of adding it twice', async () => {
    const mill = { address1: '7 Mill Lane', address2: '', city: 'Portland', state: 'Oregon', zipCode: '97205' };
    const lost = saved.addAddress(mill);
    const http = TestBed.inject(HttpTestingController);
    http.expectOne(({ method }) => method === 'POST').error(new ProgressEvent('error'));
    expect(await lost).toBeUndefined();
    const unknown = saved.addAddress(mill);
    // After a lost answer the list is asked for first. As it cannot be had, nothing is sent and
    // the result is again unknown.
    await answer('/addresses', { status: 'error', data: { code: 'x' } });
    expect(await unknown).toBeUndefined();
    const found = saved.addAddress(mill);
    // Now the list shows the same address with the number 13, so that one is returned. The list is
    // requested once more after it.
    await answer('/addresses', { status: 'ok', data: [HOME, { ...mill, id: 13, isDefault: true }] });
    await answer('/addresses', { status: 'ok', data: [HOME, { ...mill, id: 13, isDefault: true }] });
    expect(await found).toMatchObject({ id: 13 });
    // Fails if a request is still open, such as a second one to add the address.
    http.verify();
  });

  it('takes no list for complete that was asked for before an answer was lost', async () => {
    const http = TestBed.inject(HttpTestingController);
    const earlier = saved.getAllAddresses();
    const outdated = http.expectOne(({ method }) => method === 'GET');
    const lost = saved.addAddress({ address1: '7 Mill Lane' });
    http.expectOne(({ method }) => method === 'POST').error(new ProgressEvent('error'));
    await lost;
    // The list may date from before the lost request reached the server, so its lack of the
    // address proves nothing.
    outdated.flush({ status: 'ok', data: [HOME] });
    expect(await earlier).toBe(false);
    // Not awaited, since its request stays unanswered. What counts is that it asks for the list
    // again before adding anything.
    void saved.addAddress({ address1: '7 Mill Lane' });
    http.expectOne(({ method }) => method === 'GET');
  });

  it('does not delete the default address, nor any without a yes', async () => {
    expect(await saved.deleteAddress(HOME)).toBe('ERROR');
    expect(alerts.tell).toHaveBeenCalledExactlyOnceWith('DEFAULT_ADDRESS_DELETE_ERROR');
    alerts.confirmAlert.mockRejectedValueOnce(undefined);
    expect(await saved.deleteAddress(WORK)).toBe('CANCELLED');
    // Neither attempt may have sent a request.
    TestBed.inject(HttpTestingController).verify();
  });

  it('has the new list when it says that an address is deleted', async () => {
    users.get().shippingAddress.addresses = [HOME, WORK];
    const deleted = saved.deleteAddress(WORK);
    await answer('/addresses/12', { status: 'ok', data: {} });
    await answer('/addresses', { status: 'ok', data: [HOME] });
    // The reload is over by then, so whoever gets "OK" can read the new list at once.
    expect(await deleted).toBe('OK');
    expect(addresses()).toEqual([HOME]);
    expect(loader.hideLoading).toHaveBeenCalled();
  });

  // A pending order has a message of its own; the other code gets the general one.
  it.each([
    ['order_delivery_pending', [['ADDRESS_DELETE_ERROR_1']]],
    ['not_found', [['GENERAL_ERROR']]],
  ])('answers a refusal with the code %s', async (code, shown) => {
    users.get().shippingAddress.addresses = [HOME, WORK];
    const deleted = saved.deleteAddress(WORK);
    await answer('/addresses/12', { status: 'error', data: { code } });
    // The list is loaded again after a refusal, too.
    await answer('/addresses', { status: 'ok', data: [HOME, WORK] });
    expect(await deleted).toBe('ERROR');
    expect(alerts.tell.mock.calls).toEqual(shown);
    // The loading indicator must also go away when the deletion fails.
    expect(loader.hideLoading).toHaveBeenCalled();
  });
});
