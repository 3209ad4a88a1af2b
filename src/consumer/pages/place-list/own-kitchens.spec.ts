/*
 * Tests the list of the host's own kitchens and the switch into one of them, with the store, the
 * session and the navigation replaced by mocks. Each test starts with two kitchens already read
 * into the list. The store hands out clones, so the rows can only change through the class under
 * test.
 */
import { TestBed } from '@angular/core/testing';
import { BusinessService } from '../../../biz/providers/business.service';
import { RootNav } from '../../../navigation/root-nav';
import type { IBusiness } from '../../interfaces/business';
import { HostSession } from '../../services/account/host-session';
import { HostActions } from '../../services/kitchens/host-actions';
import { SharedService } from '../../services/state/shared.service';
import { OwnKitchens } from './own-kitchens';

describe('OwnKitchens', () => {
  let stored: Partial<IBusiness>[];
  let own: OwnKitchens;
  const push = vi.fn(async () => true);
  const setActiveKitchen = vi.fn();
  const offerSupportFor = vi.fn();
  const unload = vi.fn();

  beforeEach(() => {
    // Clears the recorded calls, so the counts below start at zero in each test.
    vi.clearAllMocks();
    // Kitchen 1 is selected and opens without a switch; kitchen 2 is active but has to be switched
    // to first.
    stored = [
      { id: 1, isActive: true, selected: true },
      { id: 2, isActive: true },
    ];
    TestBed.configureTestingModule({
      providers: [
        OwnKitchens,
        { provide: BusinessService, useValue: { getAll: () => structuredClone(stored), unload } },
        { provide: HostSession, useValue: { setActiveKitchen } },
        { provide: HostActions, useValue: { offerSupportFor } },
        { provide: RootNav, useValue: { stack: { push } } },
      ],
    });
    own = TestBed.inject(OwnKitchens);
    own.getUserhKitchens();
  });

  const ids = () => own.lstMyKitchens.map(({ id }) => id);

  it('follows the kitchens of the host, and forgets one only when the app says so', () => {
    const { $CountUpdate, $PageActions } = TestBed.inject(SharedService);
    // Held on to, so that the check of pendingOrders shows the row was updated in place and not
    // replaced.
    const [first] = own.lstMyKitchens;
    // Kitchen 2 is gone from the store and 3 is new. A count update adds 3 but keeps 2; only the
    // removal message drops it.
    stored = [{ id: 1, pendingOrders: 4 }, { id: 3 }];
    $CountUpdate.next({} as never);
    expect(ids()).toEqual([1, 2, 3]);
    expect(first.pendingOrders).toBe(4);
    $PageActions.next({ action: 'BUSINESS_REMOVED', data: null });
    expect(ids()).toEqual([1, 3]);
  });

  it("opens the host's side in the newest kitchen, once", async () => {
    setActiveKitchen.mockResolvedValue(undefined);
    // Not awaited yet: the switch to kitchen 2 is under way, so the call for kitchen 1 on the next
    // line is ignored.
    const switching = own.afterKitchenCreated();
    await own.setBusiness(own.lstMyKitchens[0]);
    await switching;
    expect(setActiveKitchen.mock.calls).toEqual([[own.lstMyKitchens[1]]]);
    expect(push).toHaveBeenCalledTimes(1);
    // Both flags must be down again, or the next choice would be ignored too.
    expect([own.isSwitchingBiz, own.lstMyKitchens[1].isLoading]).toEqual([false, false]);

    await own.setBusiness(own.lstMyKitchens[0]); // the active one: nothing to switch
    expect([setActiveKitchen.mock.calls.length, push.mock.calls.length]).toEqual([1, 2]);
  });

  it('stays if the server does not switch, and leads to the support from a blocked kitchen', async () => {
    // The rejection must not reach the caller. Instead the store is unloaded, no page opens and
    // the flag is lowered.
    setActiveKitchen.mockRejectedValue(new Error('refused'));
    const [, second] = own.lstMyKitchens;
    await own.setBusiness(second);
    expect([push.mock.calls.length, unload.mock.calls.length, own.isSwitchingBiz]).toEqual([0, 1, false]);

    // A blocked kitchen never gets to the session, so the count of switches stays at the one from
    // above.
    second.isActive = false;
    await own.setBusiness(second);
    expect(offerSupportFor).toHaveBeenCalledWith(second);
    expect(setActiveKitchen).toHaveBeenCalledTimes(1);
  });
});
