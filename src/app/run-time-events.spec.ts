/*
 * Plays the loss and return of the network, and the app's pause and resume, against the real
 * RunTimeEvents and RootNav. The page stack is a plain array of names whose last entry is the page
 * on top, so each test can compare the whole stack. Fake timers drive the slide-in of a page and
 * the delayed steps after a resume. The network and phone objects are shared by all tests, so the
 * listeners are released after each one.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Accounts } from '../consumer/services/account/accounts';
import { UserSync } from '../consumer/services/account/user-sync';
import { AppData } from '../consumer/services/backend/app-data';
import { Badges } from '../consumer/services/state/badges';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
import { Modals } from '../navigation/modals';
import type { NavStack } from '../navigation/nav-stack';
import { RootNav } from '../navigation/root-nav';
import { AppState } from '../platform/app-state';
import { Keyboard } from '../platform/keyboard';
import { Network } from '../platform/network';
import { DeepLinks } from './deep-links';
import { PermissionProbe } from './permission-probe';
import { PushSetUp } from './push-set-up';
import { RunTimeEvents } from './run-time-events';

/** Until nothing that was begun goes on. What other tests left running may go on for ever. */
const settled = () => vi.advanceTimersByTimeAsync(1000);

describe('RunTimeEvents', () => {
  let pages: string[];
  let events: RunTimeEvents;
  const network = { online: true, changes: new Subject<boolean>() };
  const phone = { resume: new Subject<void>(), pause: new Subject<void>() };

  beforeEach(() => {
    // Has to come before anything sets a timer, because timers set earlier would not obey the fake
    // clock.
    vi.useFakeTimers();
    pages = ['TabsPage'];
    network.online = true;
    // The methods read the pages variable when they are called, so a test may assign a new array
    // and the stack follows.
    const stack = {
      isOnTop: async (page: string) => pages.at(-1) === page,
      push: async (page: string) => {
        // The page stands one timer later than it was asked for. This opens the gap in which the
        // network can return before the offline page is there.
        await new Promise((resolve) => setTimeout(resolve)); // it has to slide in
        pages.push(page);
      },
      pop: async () => pages.pop(),
      removeBeneath: async (page: string) => void (pages = pages.filter((name) => name !== page)),
    };
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    const done = async () => undefined;
    TestBed.configureTestingModule({
      providers: [
        provide(Modals, { find: () => null }),
        provide(Network, network),
        provide(AppState, phone),
        provide(Keyboard, { changes: new Subject() }),
        provide(UserService, { save: done }),
        provide(SharedService, { $PageActions: new Subject() }),
        provide(Badges, { clearBadges: done }),
        provide(PermissionProbe, { checkPermissions: done }),
        provide(DeepLinks, { branchInit: done, arrivals: new Subject() }),
        provide(UserSync, { updateUserInfo: done }),
        provide(PushSetUp, { setupPush: done }),
        provide(Accounts, { isAccountVerified: () => true }),
        provide(AppData, { checkIdentity: done }),
      ],
    });
    // RootNav works on whatever stack it is given, and the network steps go through it, so the
    // stack has to be set before the events start.
    TestBed.inject(RootNav).stack = stack as unknown as NavStack;
    events = TestBed.inject(RunTimeEvents);
    events.subscribeEvents();
    events.subscribeEvents(); // a second start must not listen twice
  });
  afterEach(() => {
    events.release();
    vi.useRealTimers();
  });

  const change = (online: boolean) => {
    // Both have to change together: RunTimeEvents follows the changes while it listens, but reads
    // the online flag at its start and on a resume.
    network.online = online;
    network.changes.next(online);
  };

  it('shows one offline page, however often the network goes', async () => {
    change(false);
    change(false);
    await settled();
    // The two losses run one after the other. The second finds the offline page open and adds
    // none; run side by side, both could look before the page stood.
    expect(pages).toEqual(['TabsPage', 'NoNetworkPage']);
  });

  it('takes the offline page away when the network is back before it stood', async () => {
    change(false);
    change(true);
    await settled();
    // The return waits until the first step has pushed the page and then closes it. Without that
    // order it would find nothing to close, and the page would slide in afterwards and stay.
    expect(pages).toEqual(['TabsPage']);
  });

  it('takes the offline page away when the network came back while the user was elsewhere', async () => {
    change(false);
    await settled();
    // Pausing ends the network subscription, so the change below goes unheard and the offline page
    // is still there when the test looks.
    phone.pause.next();
    change(true);
    await settled();
    expect(pages).toContain('NoNetworkPage');

    // On the resume the app listens again and, as the online flag is true, runs the missed step
    // itself.
    phone.resume.next();
    await settled();
    expect(pages).toEqual(['TabsPage']);
  });

  it('leaves no offline page under another one', async () => {
    change(false);
    await settled();
    // With another page on top, a plain pop would take the wrong one. The offline page has to be
    // removed from beneath it.
    pages.push('AlertsPage');
    change(true);
    await settled();
    expect(pages).toEqual(['TabsPage', 'AlertsPage']);
  });

  it('goes on with a start that the loss of the network stopped', async () => {
    const startAgain = vi.fn();
    events.startUpWanted.subscribe(startAgain);
    pages = ['InitializingPage'];
    change(false);
    change(true);
    await settled();
    // The new start is asked for because closing the offline page uncovers InitializingPage. With
    // TabsPage beneath, as in the other tests, the signal is not sent.
    expect(startAgain).toHaveBeenCalledTimes(1);
  });
});
