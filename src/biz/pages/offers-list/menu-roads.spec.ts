/*
 * Checks where MenuRoads leads a host: to the editor, to phone verification, to a new kitchen or
 * to signing up. Openers isn't replaced, so the real one runs and its call for the editor ends in
 * the same open mock as the other pages. The order of the calls to that mock is thus the order of
 * the pages seen.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { HostOnboarding } from '../../../consumer/services/account/host-onboarding';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { MenuRoads } from './menu-roads';

describe('MenuRoads', () => {
  const open = vi.fn();
  const becomeHost = vi.fn();
  const get = vi.fn();
  // Shared by the tests and not restored between them. The kitchen test needs isRegistered to be
  // true at its start and leaves it false.
  const user = { isPhoneVerified: false, isRegistered: true };
  let roads: MenuRoads;

  beforeEach(() => {
    // Also drops implementations and answers not yet used, so none carries over into the next
    // case.
    vi.resetAllMocks();
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(Modals, { open }),
        provide(RootNav, {}),
        provide(HostActions, {}),
        provide(HostOnboarding, { becomeHost }),
        provide(HostMenus, { get }),
        provide(BusinessService, {}),
        provide(UserService, { get: () => user, isRegistered: () => user.isRegistered }),
      ],
    });
    roads = TestBed.inject(MenuRoads);
  });

  // The answer belongs to the first page opened. For a verified host that is the editor, where it
  // doesn't matter; for the others it is the phone page, and anything but 'OK' ends the road
  // there.
  it.each([
    { isPhoneVerified: true, answer: undefined, pages: ['AddOffer'] },
    { isPhoneVerified: false, answer: 'OK', pages: ['PhoneAuthenticationPage', 'AddOffer'] },
    { isPhoneVerified: false, answer: undefined, pages: ['PhoneAuthenticationPage'] },
  ])('opens the full editor for a host with a verified number: %o', async ({ isPhoneVerified, answer, pages }) => {
    user.isPhoneVerified = isPhoneVerified;
    open.mockResolvedValueOnce(answer);
    await roads.createMenu();
    expect(open.mock.calls.map(([page]) => page)).toEqual(pages);
  });

  it('adds a kitchen; a guest signs up first', async () => {
    await roads.addNewBiz();
    expect(open).toHaveBeenCalledWith('ModifyKitchenProfilePage', { isOwner: true });
    user.isRegistered = false;
    await roads.addNewBiz();
    // Still one call of open in all: the second request went to the sign-up instead.
    expect([open.mock.calls.length, becomeHost.mock.calls.length]).toEqual([1, 1]);
  });

  it('gives a menu with its locations, or rejects', async () => {
    // The service takes the first value of the request, so an observable with a single reply is
    // enough.
    get.mockReturnValueOnce(of({ status: 'ok', data: { item: { offer: { id: 7 }, offerLocations: [{ id: 3 }] } } }));
    await expect(roads.getSingleOffer(7)).resolves.toEqual({ id: 7, locations: [{ id: 3 }] });
    // An error reply arrives as a normal value; the method itself has to turn it into a rejection.
    get.mockReturnValueOnce(of({ status: 'error', data: { code: 'not_found' } }));
    await expect(roads.getSingleOffer(7)).rejects.toThrow();
  });
});
