/*
 * Tests how CustomerTasks empties the real Tasks queue while navigation, dialogs and the backend
 * are fakes. The recording fakes push what they were called with into one array, did, in the order
 * of the calls. Each test queues its tasks through run, which drains the queue twice, so an exact
 * match on did also proves that nothing happened a second time.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { LoadingService } from '../../../navigation/loading.service';
import { RootNav } from '../../../navigation/root-nav';
import { ActivityIndicator } from '../../../platform/activity-indicator';
import type { ITask } from '../../interfaces/task';
import { HostSession } from '../../services/account/host-session';
import { Restarts } from '../../services/account/restarts';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { AlertService } from '../../services/dialogs/alert.service';
import { HostOrders } from '../../services/orders/host-orders';
import { OrderCompletion } from '../../services/orders/order-completion';
import { Tasks } from '../../services/state/tasks';
import { CustomerTasks } from './customer-tasks';

/**
 * msg holds markup, to show that it arrives escaped in message while msg itself is passed on
 * unchanged.
 */
const QUESTION = {
  type: 'order_still_at_confirmed_state' as const,
  keyId: '7',
  msg: 'Was your order of <b>Soup</b> completed?',
};
/** For what shows markup. */
const message = 'Was your order of &#60;b&#62;Soup&#60;/b&#62; completed?';

describe('CustomerTasks', () => {
  let did: unknown[][];
  let reply: object;
  let queue: Tasks;
  let tasks: CustomerTasks;

  beforeEach(() => {
    did = [];
    // Makes a fake that records its first argument; void hides the number that push returns.
    const note = (what: string) => (detail?: unknown) => void did.push([what, detail]);
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    // getOrderDetail reads reply when called, so a test can set it after this setup. The host
    // check answers 'ERROR', which makes ORDER_PLACED fail before HostOrders is asked.
    TestBed.configureTestingModule({
      providers: [
        provide(LoadingService, { showLoading: () => undefined, hideLoading: () => undefined }),
        provide(RootNav, { open: async (page: string, params?: object) => did.push([page, params]) }),
        provide(AlertService, { tell: async (text: string) => did.push([text]) }),
        provide(GullwingApiService, { getOrderDetail: () => of(reply) }),
        provide(HostOrders, { get: async () => ({ orderId: 7 }) }),
        provide(OrderCompletion, { orderCustCompletePopup: note('question') }),
        provide(HostSession, { kitchenCheckAndAuth: async () => 'ERROR' }),
        ...[ActivityIndicator, Restarts].map((token) => provide(token)),
      ],
    });
    queue = TestBed.inject(Tasks);
    tasks = TestBed.inject(CustomerTasks);
  });

  const run = async (...list: ITask[]) => {
    list.forEach((task) => queue.addTaskInQueue(task));
    tasks.finishPendingTasks();
    tasks.finishPendingTasks(); // nothing is done twice
    // finishPendingTasks returns nothing to wait for. The timer fires after the promise chains of
    // the fakes have settled, so did is complete by then.
    await new Promise((resolve) => setTimeout(resolve));
  };

  it('does its own tasks, drops what it does not know and leaves those of other pages', async () => {
    const other: ITask = { identifier: 'ENTRY_POINT', action: 'GO_TO_HOST_MODE' };
    await run({ identifier: 'TABSPAGE', action: 'SHOW_CUSTOMER_ORDERS' }, other, {
      identifier: 'TABSPAGE',
      action: 'OPEN_SIGNUP_MODAL',
    });
    // OPEN_SIGNUP_MODAL has no case in CustomerTasks: it leaves the queue without a trace in did.
    expect(did).toEqual([['MyOffersPage', undefined]]);
    expect(queue.getTasksFor('TABSPAGE')).toEqual([]);
    expect(queue.getTasksFor('ENTRY_POINT')).toEqual([other]);
  });

  it.each([
    { answered: null, opens: 'question', given: { ...QUESTION, message } },
    { answered: 'completed', opens: 'AlertDetailPage', given: { alert: { ...QUESTION, message } } },
  ])('asks once whether an order was completed: answered $answered', async ({ answered, opens, given }) => {
    reply = { status: 'ok', data: { order: { customerAction: answered } } };
    await run({ identifier: 'TABSPAGE', action: 'order_still_at_confirmed_state_cust', data: QUESTION });
    expect(did).toEqual([[opens, given]]);
  });

  // The two fail in different places, the first on the reply and the second on the host check, but
  // both must end in one message.
  it.each([
    { action: 'order_still_at_confirmed_state_cust', data: QUESTION },
    { action: 'ORDER_PLACED', data: { orderId: 7 } },
  ] as const)('tells the user when $action fails', async (task) => {
    reply = { status: 'error' };
    await run({ identifier: 'TABSPAGE', ...task } as ITask);
    expect(did).toEqual([['GENERAL_ERROR']]);
  });
});
