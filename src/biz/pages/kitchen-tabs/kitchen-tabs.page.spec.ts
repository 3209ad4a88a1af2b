/*
 * Exercises the tabs page with stubbed services and real subjects: a test emits an action, then
 * reads the page's state or the recorded calls. The variables of the outer block are shared
 * between tests and stubs, and the stubs read them when called, so a test may change them after
 * the page is open. Protected members are reached by bracket notation, which TypeScript allows.
 * HostTasks is not replaced, so the test of the queue runs through its real code.
 */
import { Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject, Subscription } from 'rxjs';
import type { IBusiness } from '../../../consumer/interfaces/business';
import type { IPageAction } from '../../../consumer/interfaces/page-action';
import type { ITask } from '../../../consumer/interfaces/task';
import { HostOnboarding } from '../../../consumer/services/account/host-onboarding';
import { HostSession } from '../../../consumer/services/account/host-session';
import { Restarts } from '../../../consumer/services/account/restarts';
import { DeliveredMarks } from '../../../consumer/services/chat/delivered-marks';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { PopoverService } from '../../../consumer/services/dialogs/popover.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import { OrderCompletion } from '../../../consumer/services/orders/order-completion';
import { OrderSignals } from '../../../consumer/services/orders/order-signals';
import { Badges } from '../../../consumer/services/state/badges';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { Tasks } from '../../../consumer/services/state/tasks';
import { UserService } from '../../../consumer/services/state/user.service';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { PageTransitions } from '../../../navigation/page-transitions';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { KitchenTabsPage } from './kitchen-tabs.page';

/**
 * HostTasks picks the task by its action; data is the payload, whose keyId names the order and
 * whose msg holds markup that must come out escaped.
 */
const ASKS: ITask = {
  identifier: 'TABSPAGE',
  action: 'order_still_at_confirmed_state_business',
  data: { type: 'order_still_at_confirmed_state', keyId: '7', msg: 'Was the order for <i>Mia</i> completed?' },
};

describe('KitchenTabsPage', () => {
  let kitchens: Partial<IBusiness>[];
  let active: Partial<IBusiness>;
  let queue: ITask[];
  let opened: unknown[][];
  let shared: ReturnType<typeof sharedService>;
  let hasKitchen: () => Promise<boolean>;
  const tell = vi.fn();
  const switchMode = vi.fn(async () => undefined);
  const becomeHost = vi.fn();

  const sharedService = () => ({
    $PageActions: new Subject<IPageAction>(),
    $TabsAction: new Subject<IPageAction>(),
    $CountUpdate: new Subject<void>(),
    $bizVerfication: new Subject<true>(),
    $changeToGuest: new Subject<true>(),
  });

  beforeEach(() => {
    kitchens = [];
    // An id of -1 stands for no active kitchen, as in the page's own checks.
    active = { id: -1 };
    queue = [];
    opened = [];
    shared = sharedService();
    hasKitchen = async () => true;
    // mockClear drops the recorded calls but keeps the implementation, so counts start at zero for
    // each test.
    tell.mockClear();
    switchMode.mockClear();
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    // Made anew for each test and set by kitchenCheckAndAuth alone. Until then the orders stub
    // rejects with 401, so fetching the order before the log-in would end in an error instead of
    // the alert.
    let isLoggedIn = false;
    // One recorder for root pages, pushed pages and modals, so opened holds them in the order they
    // came.
    const openPage = async (...page: unknown[]) => opened.push(page);
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provide(SharedService, shared),
        provide(Badges, { objBadgeCounts: { pendingOrders: 2, deliveryOrderes: 1, pickupOrders: 0 } }),
        provide(Tasks, {
          getTasksFor: () => [...queue],
          removeTasksFromQueue: (done: ITask[]) => void (queue = queue.filter((task) => !done.includes(task))),
        }),
        provide(HostOnboarding, { becomeHost }),
        provide(BusinessService, { get: () => active, getAll: () => kitchens }),
        provide(UserService, { get: () => ({ id: 1, config: {} }) }),
        provide(OrderSignals, { checkIsCODPopupShow: () => new Promise(() => undefined) }),
        provide(HostOrders, { get: async () => (isLoggedIn ? { businessAction: 'completed' } : Promise.reject(401)) }),
        provide(RootNav, { open: openPage, stack: { push: openPage } }),
        provide(Modals, { open: openPage }),
        provide(Restarts, { switchMode }),
        provide(DeliveredMarks, { markReceivedAsDelivered: () => Subscription.EMPTY }),
        provide(GoogleAnalyticsService, { trackView: () => undefined }),
        provide(PageTransitions, { use: () => undefined }),
        provide(LoadingService, { hideLoading: () => undefined }),
        provide(HostSession, {
          kitchenCheckAndAuth: async () => (isLoggedIn = true),
          hasKitchen: () => hasKitchen(),
        }),
        provide(AlertService, { tell }),
        ...[HostActions, OrderCompletion, PopoverService].map((token) => provide(token)),
      ],
    });
  });

  // Angular does not manage this instance, so ngOnInit is called by hand, and ngOnDestroy where a
  // test needs it.
  const open = () => {
    const page = runInInjectionContext(TestBed.inject(Injector), () => new KitchenTabsPage());
    page.ngOnInit();
    return page;
  };
  // A timer fires only after the pending promise callbacks have run, so the chain of log-in, fetch
  // and opening is through by then.
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  it('counts the orders of the active kitchen, then those of all', () => {
    active = { id: 1, pendingOrders: 1 };
    const page = open();
    // Key 1 is the place of the orders tab. At first the kitchen's own pendingOrders count; after
    // $CountUpdate the Badges stub gives 2 + 1 + 0 = 3.
    expect(page['badges']).toEqual({ 1: '1' });
    shared.$CountUpdate.next();
    expect(page['badges']).toEqual({ 1: '3' });
  });

  it('changes to customer mode for a shared menu as long as it stands', () => {
    const page = open();
    shared.$changeToGuest.next(true);
    expect(switchMode).toHaveBeenCalledWith(false, 'SWITCHING_TO_GUEST_MODE');

    page.ngOnDestroy();
    shared.$changeToGuest.next(true);
    expect(switchMode).toHaveBeenCalledTimes(1);
  });

  it('shows its bar again when a page asks for it, also if the phone never told that its keyboard went', () => {
    const page = open();
    shared.$PageActions.next({ action: 'KEYBOARD_OPENED' });
    expect(page['isKeyboardOpen']).toBe(true);
    shared.$TabsAction.next({ action: 'SHOW_TABS', data: null });
    expect(page['isKeyboardOpen']).toBe(false);
  });

  it('asks about an order once, and shows the answer that was given before', async () => {
    open();
    queue.push(ASKS, { identifier: 'TABSPAGE', action: 'SHOW_CUSTOMER_ORDERS' });
    // Both commands run the queue, but the first takes the task out before its answer arrives, so
    // the second finds nothing to ask.
    shared.$TabsAction.next({ action: 'FINISH_PENDING_TASKS', data: null });
    shared.$TabsAction.next({ action: 'SHOW_TABS', data: null });
    await settled();
    const message = 'Was the order for &#60;i&#62;Mia&#60;/i&#62; completed?';
    expect(opened).toEqual([['AlertDetailPage', { alert: { ...ASKS.data, message } }]]);
    // The customer's task must survive, since HostTasks skips every action but its own.
    expect(queue.map(({ action }) => action)).toEqual(['SHOW_CUSTOMER_ORDERS']);
  });

  it.each([
    { what: 'a host', answer: async () => true, pages: [['CreateDishPage']], failures: [] },
    { what: 'who has no kitchen', answer: async () => false, pages: [['CreateDishPage']], failures: [] },
    { what: 'nobody it cannot log in', answer: () => Promise.reject(503), pages: [], failures: [['GENERAL_ERROR']] },
  ])('opens the dish wizard after the log-in, for $what', async ({ answer, pages, failures }) => {
    // The executor of a Promise runs at once, so logIn is set before the page can wait for it; the
    // log-in stays open until the test calls it.
    let logIn!: () => void;
    const underWay = new Promise<void>((resolve) => (logIn = resolve));
    hasKitchen = () => underWay.then(answer);
    const page = open();
    // The second call meets the running log-in and returns at once, so a double tap still gives
    // one page or one error.
    const asked = [page['createMenuPage'](), page['createMenuPage']()];
    expect([page['isSwitchingBiz'], opened]).toEqual([true, []]);
    logIn();
    await Promise.all(asked);
    expect([page['isSwitchingBiz'], opened, tell.mock.calls]).toEqual([false, pages, failures]);
  });

  it.each([
    { result: 'HAS_KITCHEN', pages: ['ModifyKitchenProfilePage'] },
    { result: 'NEW_KITCHEN', pages: [] },
    { result: undefined, pages: [] },
  ])('turns cash on delivery on in a kitchen that was there: $result', async ({ result, pages }) => {
    // Acts out what onboarding leaves behind. The page's business is the same object as active, so
    // its id changes along with it; without a result nothing changes and hasKitchen stays false.
    becomeHost.mockImplementation(async () => {
      if (result) kitchens = [{ id: 1 }];
      if (result) active.id = 1;
      return result;
    });
    const page = open();
    const editing = page['editKitchen']();
    // Already true here, as addNewBiz sets it before its first await.
    expect(page['isSwitchingBiz']).toBe(true);
    await editing;
    expect([page['isSwitchingBiz'], page['hasKitchen']]).toEqual([false, !!result]);
    expect(opened.map(([name]) => name)).toEqual(pages);
  });
});
