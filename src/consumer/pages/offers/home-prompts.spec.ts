/*
 * Tests when the location button may show, that questions do not pile up, and when the customer is
 * asked to rate an order. Fake timers stand in for the waits, and the body of the document plays
 * the page. Both permission checks answer no, so each question has a reason to be asked. The user
 * record and the mocks are shared by the cases, so a case sets what it depends on.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Profile } from '../../../platform/profile';
import { LocationAccess } from '../../services/device/location-access';
import { NotificationAccess } from '../../services/device/notification-access';
import { PermissionChecks } from '../../services/device/permission-checks';
import { AlertService } from '../../services/dialogs/alert.service';
import { Openers } from '../../services/dialogs/openers';
import { PopoverService } from '../../services/dialogs/popover.service';
import { OrderSignals } from '../../services/orders/order-signals';
import { Markers } from '../../services/state/markers';
import { UserService } from '../../services/state/user.service';
import { HomePrompts } from './home-prompts';
import { MenuFeed } from './menu-feed';

describe('HomePrompts', () => {
  const user = { permissions: { location: { hasPermission: false }, notification: { hasPermission: false } } };
  const location = { getLastLocationTakenTime: vi.fn() };
  const markers = { getLastCompletedOrder: vi.fn() };
  const openers = { openRateAKitchen: vi.fn() };
  const signals = { isRated: vi.fn() };
  const alerts = { customePopup: vi.fn() };
  const denied = async () => false;
  let prompts: HomePrompts;

  beforeEach(() => {
    // The prompts wait 5 and 15 seconds; with fake timers a test can step through these waits at
    // once.
    vi.useFakeTimers();
    // Calls are counted for each row, so those of the row before have to go.
    openers.openRateAKitchen.mockClear();
    TestBed.configureTestingModule({
      providers: [
        HomePrompts,
        { provide: ElementRef, useValue: new ElementRef(document.body) },
        { provide: LocationAccess, useValue: location },
        { provide: Markers, useValue: markers },
        { provide: Openers, useValue: openers },
        { provide: OrderSignals, useValue: signals },
        { provide: UserService, useValue: { get: () => user } },
        { provide: AlertService, useValue: alerts },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        { provide: Profile, useValue: { isIos: true } },
        {
          provide: PermissionChecks,
          useValue: { checkLocationPermission: denied, checkNotifcationPermission: denied },
        },
        ...[MenuFeed, Modals, NavStack, NotificationAccess, PopoverService].map((provide) => ({
          provide,
          useValue: {},
        })),
      ],
    });
    prompts = TestBed.inject(HomePrompts);
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    ['allowed', true, 0, false],
    ['shared an hour ago', false, 1, false],
    ['shared two hours ago', false, 2, true],
    ['never shared', false, undefined, true],
  ])('a position that is %s: the button may show: %s', async (_, hasPermission, hours, mayShow) => {
    user.permissions.location.hasPermission = hasPermission;
    const taken = hours === undefined ? Promise.reject('ERROR') : Promise.resolve(hours);
    location.getLastLocationTakenTime.mockReturnValue(taken);
    // Gives the rejection a handler of its own, whether or not the code under test gets to it.
    taken.catch(() => undefined);
    prompts.start();
    // Long enough for the promises to settle, and far short of the 5 seconds after which the first
    // question would open.
    await vi.advanceTimersByTimeAsync(1);
    expect(prompts.allowPermToast).toBe(mayShow);
  });

  it('lets no question stand there twice, however often the location button is tapped', async () => {
    // The prompts wait until the middle of the screen belongs to the page. The body is the page
    // here, and a node contains itself, so the home tab counts as visible.
    document.elementFromPoint = () => document.body;
    location.getLastLocationTakenTime.mockResolvedValue(0);
    // A dismissed popup rejects, which has to count as a no and not as an error.
    alerts.customePopup.mockRejectedValue('cancel clicked');
    prompts.start();
    for (let tap = 0; tap < 3; tap++) void prompts.askLocPopup();
    await vi.advanceTimersByTimeAsync(1000);
    // The first question has been answered by now, so this tap may open it again.
    void prompts.askLocPopup();
    await vi.advanceTimersByTimeAsync(60_000);
    const headings = alerts.customePopup.mock.calls.map((question) => question[3]);
    // Three quick taps give one question and the later tap gives another. Both want to ask about
    // notifications, but the second finds that question already waiting, so it comes once. The
    // question that start() plans after 5 seconds stays away, because a tap came first.
    expect(headings).toEqual(['ALLOW_ACCESS', 'ALLOW_ACCESS', 'PUSH_NOTIFICATION']);
  });

  it.each([
    ['not rated yet', { id: 5, isProcessed: false }, Promise.resolve(false), 1],
    ['rated on another device', { id: 5, isProcessed: false }, Promise.resolve(true), 0],
    ['closed unrated', { id: 5, isProcessed: true }, Promise.resolve(false), 0],
    ['of which nothing can be learnt', { id: 5, isProcessed: false }, undefined, 0],
    ['that does not exist', undefined, Promise.resolve(false), 0],
  ])('asks for stars for an order %s: %o', async (_, order, isRated, times) => {
    markers.getLastCompletedOrder.mockReturnValue(order ? Promise.resolve(order) : Promise.reject());
    // The failing promise is made here and not in the table, where it would be rejected long
    // before its row could handle it. Not knowing counts as rated: the expected number is 0.
    signals.isRated.mockReturnValue(isRated ?? Promise.reject(new Error('No network')));
    await prompts.checkPendingOrderRating();
    expect(openers.openRateAKitchen).toHaveBeenCalledTimes(times);
  });
});
