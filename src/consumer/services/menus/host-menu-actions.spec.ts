/*
 * Runs the host's menu actions on the real `HostMenus` with `HostApi` mocked below it, so that the
 * addresses and bodies are checked as they would go out. An action first hears the reply to its
 * own request, from `request`; if that isn't "ok", it may ask through `get` what the server holds
 * now. By default `get` fails as well, so a failed request is reported as failed unless a test
 * queues something better.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { HostToastService } from '../../../biz/providers/host-toast.service';
import { NetworkService } from '../../../biz/providers/network.service';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import type { IHostOffer } from '../../interfaces/offer';
import { HostApi } from '../backend/host-api';
import { AlertService } from '../dialogs/alert.service';
import { ShareService } from '../dialogs/share.service';
import { HostMenuActions } from './host-menu-actions';

const TAKEN = of({ status: 'ok' });
/**
 * As the reply to a change this is a refusal, but as the reply to reading a menu its `not_found`
 * proves that the menu is gone.
 */
const REFUSED = of({ status: 'error', data: { code: 'not_found' } });
const LOST = throwError(() => new Error('offline'));

describe('HostMenuActions', () => {
  const request = vi.fn();
  const get = vi.fn();
  const say = vi.fn();
  const confirmAlert = vi.fn();
  let actions: HostMenuActions;

  beforeEach(() => {
    vi.resetAllMocks();
    get.mockReturnValue(LOST);
    // A dialog that resolves counts as a yes here, one that rejects as a no.
    confirmAlert.mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        { provide: HostApi, useValue: { get, post: request, delete: request } },
        { provide: HostToastService, useValue: { say } },
        { provide: AlertService, useValue: { confirmAlert } },
        { provide: NetworkService, useValue: { allowProcessing: () => true } },
        { provide: LoadingService, useValue: { showLoading: vi.fn(), hideLoading: vi.fn() } },
        { provide: TranslateService, useValue: {} },
        { provide: ShareService, useValue: {} },
        { provide: Modals, useValue: {} },
      ],
    });
    actions = TestBed.inject(HostMenuActions);
  });

  it.each([
    ['a suspension', true, TAKEN, 'CONFIRM_SUSPENDED_SUCCESSFULLY'],
    ['a refused suspension', true, REFUSED, 'GENERIC_API_ERROR'],
    ['a lost activation', false, LOST, 'GENERIC_API_ERROR'],
    ['an activation', false, TAKEN, 'CONFIRM_UNSUSPENDED_SUCCESSFULLY'],
  ])('tells how %s ends, and changes the menu only if it was taken', async (_, isActive, reply, message) => {
    request.mockReturnValue(reply);
    const menu = { id: 7, isActive } as IHostOffer;
    const isChanged = await actions.toggleMenuSuspension(menu);
    expect(request).toHaveBeenCalledWith('business/offers/7/SuspendOrActivate', { isActive: !isActive });
    // The menu object must flip exactly when the result is true: a suspension that is taken turns
    // `isActive` from true to false, a refused one leaves it true.
    expect([isChanged, menu.isActive !== isActive]).toEqual([reply === TAKEN, reply === TAKEN]);
    expect(say.mock.calls).toEqual([[message]]);
  });

  it.each([
    [TAKEN, 'OFFER_DELETED_SUCCESSFULL'],
    [REFUSED, 'GENERIC_API_ERROR'],
  ])('counts a menu as deleted only if the server says so', async (reply, message) => {
    request.mockReturnValue(reply);
    expect(await actions.deleteOffer({ id: 7 } as IHostOffer)).toBe(reply === TAKEN);
    expect(say.mock.calls).toEqual([[message]]);
  });

  const menu = { id: 7, isActive: true } as IHostOffer;
  const today = (...item: object[]) => of({ status: 'ok', data: { item } });
  const record = (offer: object) => of({ status: 'ok', data: { item: { offer } } });
  // `done` is what the server shows if the change went through although its answer was lost,
  // `undone` what it shows if not. A list of today without menu 7 means taken off, `not_found`
  // means deleted, `isActive: false` means suspended.
  it.each([
    { step: 'taken off', take: () => actions.removeFromTodaysMenu(menu), done: today({ id: 8 }), undone: today(menu) },
    { step: 'deleted', take: () => actions.deleteOffer(menu), done: REFUSED, undone: record(menu) },
    {
      step: 'suspended',
      // A copy, because success writes `isActive` to the menu: with the shared object, the second
      // attempt would ask to activate it instead.
      take: () => actions.toggleMenuSuspension({ ...menu }),
      done: record({ isActive: false }),
      undone: record(menu),
    },
  ])('asks the server whether a menu is $step when no answer comes', async ({ take, done, undone }) => {
    request.mockReturnValue(LOST);
    // Three attempts use three replies: `done` gives true, `undone` false, and then the default
    // failure gives false too, since what can't be learnt doesn't count as done. Hence two error
    // messages.
    get.mockReturnValueOnce(done).mockReturnValueOnce(undone);
    expect([await take(), await take(), await take()]).toEqual([true, false, false]);
    expect(say.mock.calls.filter(([message]) => message === 'GENERIC_API_ERROR')).toHaveLength(2);
  });

  it("puts the chosen menus on today's list and takes the others off", async () => {
    request.mockReturnValue(TAKEN);
    const menu = (id: number, orderBeforeTime: string) =>
      ({ id, orderBeforeTime, deliveryStartsAfter: 'ALL_DAY' }) as IHostOffer;
    const entry = (id: number, time: string) => ({ id, time, deliveryStartsAfter: 'ALL_DAY' });
    // Menu 12 is in both lists, so it is sent again with its new hour and not suspended; 34 is
    // added and only 3 is dropped.
    await actions.replaceTodaysMenu([menu(3, '11'), menu(12, '11')], [menu(12, '17'), menu(34, '12')]);
    expect(request.mock.calls.map(([, body]) => body)).toEqual([
      { offers: [entry(12, '17'), entry(34, '12')], action: 'activate' },
      { offers: [entry(3, '11')], action: 'suspend' },
    ]);
  });

  it('says that new hours were not taken, though the menu stays on the list with its old ones', async () => {
    request.mockReturnValue(REFUSED);
    // Today's list does hold menu 7, so looking there would take the refused hours for saved ones.
    // No menu is dropped, so the one message comes from the adding.
    get.mockReturnValue(today(menu));
    await actions.replaceTodaysMenu([menu], [{ ...menu, orderBeforeTime: '17' }]);
    expect(say.mock.calls).toEqual([['GENERIC_API_ERROR']]);
  });

  it('does nothing that the host does not confirm', async () => {
    confirmAlert.mockRejectedValue(undefined);
    const menu = { id: 7, isActive: true } as IHostOffer;
    // `undefined` tells that no deletion was requested, which callers can tell apart from the
    // false of a failed one.
    expect([await actions.toggleMenuSuspension(menu), await actions.deleteOffer(menu)]).toEqual([false, undefined]);
    expect(request).not.toHaveBeenCalled();
  });
});
