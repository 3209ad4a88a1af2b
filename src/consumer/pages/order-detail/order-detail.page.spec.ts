/*
 * Tests how the order page keeps its order current and what it says after a cancellation, with
 * stubbed services and an empty template. Each request for the order adds a Subject to a shared
 * list, so a test decides when replies come and in which order. The setup runs the page's start,
 * which makes request 0; tests count further requests from there.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject, of, throwError } from 'rxjs';
import { HostToastService } from '../../../biz/providers/host-toast.service';
import { NavStack } from '../../../navigation/nav-stack';
import { Haptics } from '../../../platform/haptics';
import type { ICustOrderItem, IOrder } from '../../interfaces/order';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { MessagesService } from '../../services/chat/messages.service';
import { LocationService } from '../../services/device/location.service';
import { NotificationAccess } from '../../services/device/notification-access';
import { OrderSignals } from '../../services/orders/order-signals';
import { SharedService } from '../../services/state/shared.service';
import { OrderDetailPage } from './order-detail.page';

type Answer = Subject<{ status: string; data: { order: IOrder; items: ICustOrderItem[] } }>;

describe('OrderDetailPage', () => {
  const haptics = { vibrate: vi.fn() };
  const toast = { say: vi.fn() };
  const cancelOrder = vi.fn();
  const stopFollowing = vi.fn();
  // The listener the page handed over last; calling it plays a status report from the live
  // document.
  let report: (status?: string) => void;
  let answers: Answer[];
  let fixture: ComponentFixture<OrderDetailPage>;
  let page: OrderDetailPage;
  const answer = (request: number, offerStatus: string) => {
    const order = { orderId: 7, offerStatus } as IOrder;
    answers[request].next({ status: 'ok', data: { order, items: [] } });
    // The timer fires after the pending promise callbacks, so the page has handled the answer once
    // this resolves.
    return new Promise((resolve) => setTimeout(resolve));
  };

  beforeEach(async () => {
    vi.clearAllMocks();
    answers = [];
    const getOrderDetail = () => {
      answers.push(new Subject());
      return answers.at(-1)!;
    };
    const signals = {
      reservationStatusChanged: (hear: typeof report) => {
        report = hear;
        return stopFollowing;
      },
    };
    // The refused business request keeps the kitchen's record out of these tests, which look at
    // the order alone.
    const server = { cancelOrder, getOrderDetail, getBusinessByKey: () => of({ status: 'error', data: {} }) };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: ModalController, useValue: {} },
        { provide: NavStack, useValue: {} },
        { provide: Haptics, useValue: haptics },
        { provide: HostToastService, useValue: toast },
        { provide: GullwingApiService, useValue: server },
        { provide: MessagesService, useValue: {} },
        { provide: OrderSignals, useValue: signals },
        { provide: LocationService, useValue: { getCurrentLocation: () => Promise.reject(new Error('no fix')) } },
        { provide: NotificationAccess, useValue: { openNotificationSetting: vi.fn() } },
      ],
    });
    // Without template and imports, none of the child components or pipes have to be provided for.
    TestBed.overrideComponent(OrderDetailPage, { set: { template: '', imports: [] } });
    await TestBed.compileComponents();
    fixture = TestBed.createComponent(OrderDetailPage);
    page = fixture.componentInstance;
    page.order = { orderId: 7, offerStatus: 'confirmed' } as IOrder;
    page.ngOnInit();
  });

  it('reloads for a notice about its own order, and shows no older answer after a newer one', async () => {
    const { $CustomerOrderUpdatePushEvent } = TestBed.inject(SharedService);
    // A notice for order 8 asks for nothing, while '7' and 7 both match, as the page turns the id
    // into a number first.
    $CustomerOrderUpdatePushEvent.next({ orderId: '8' });
    expect(answers).toHaveLength(1);
    $CustomerOrderUpdatePushEvent.next({ orderId: '7' });
    $CustomerOrderUpdatePushEvent.next({ orderId: 7 });
    expect(answers).toHaveLength(3);

    // Request 1 is answered before request 0, so the late 'confirmed' has to be dropped.
    await answer(1, 'checked_in');
    await answer(0, 'confirmed');
    expect(page.order.offerStatus).toBe('checked_in');
    await answer(2, 'checked_in');
    // One vibration belongs to the step from 'confirmed' to 'checked_in'; the last answer finds
    // the order checked in already.
    expect(haptics.vibrate.mock.calls).toEqual([[300]]);
  });

  it('hears notices, but not the live document, while another page lies above it', async () => {
    await page.ionViewWillLeave();
    expect(stopFollowing).toHaveBeenCalledOnce();
    const { $CustomerOrderUpdatePushEvent } = TestBed.inject(SharedService);
    $CustomerOrderUpdatePushEvent.next({ orderId: 7 });
    expect(answers).toHaveLength(2);

    // Leaving stopped the live document, so entering follows it anew, which loads the order as
    // request 2.
    page.ionViewWillEnter();
    expect(answers).toHaveLength(3);
    await page.ionViewWillLeave();
    // Destroying the page ends its subscription to the notices, so the next one asks for nothing.
    fixture.destroy();
    $CustomerOrderUpdatePushEvent.next({ orderId: 7 });
    expect(answers).toHaveLength(3);
  });

  // Request 0 brings 'checked_in'. A first report without a status, or with that same one, adds no
  // request, while 'completed' differs and leads to a second.
  it.each([
    { last: undefined, requests: 1 },
    { last: 'checked_in', requests: 1 },
    { last: 'completed', requests: 2 },
  ])('is loaded once as it opens, unless its host moves it at that moment: $last', async ({ last, requests }) => {
    page.ionViewWillEnter();
    report(last);
    await answer(0, 'checked_in');
    expect(answers).toHaveLength(requests);
    // Only the first report is compared with the loaded order; a later one reloads even if its
    // status is the same.
    report('checked_in');
    expect(answers).toHaveLength(requests + 1);
  });

  // LOST makes the request itself fail, while REFUSED is an answer that says no.
  const LOST = throwError(() => new Error('No network'));
  const REFUSED = of({ status: 'error', data: { code: 'not_found' } });
  // The message is due only if the order still waits and either the reply or the reload is
  // missing. A refusal followed by 'reserved' therefore says nothing, and after 'ok' the order
  // counts as cancelled even if the reload fails.
  it.each([
    { reply: LOST, is: 'lost', status: 'cancelled', says: [] },
    { reply: LOST, is: 'lost', status: 'reserved', says: [['GENERAL_ERROR']] },
    { reply: LOST, is: 'lost', status: undefined, says: [['GENERAL_ERROR']] },
    { reply: REFUSED, is: 'a refusal', status: 'reserved', says: [] },
    { reply: REFUSED, is: 'a refusal', status: undefined, says: [['GENERAL_ERROR']] },
    { reply: of({ status: 'ok' }), is: 'ok', status: undefined, says: [] },
  ])('says what became of a cancellation once the order is read: $is, $status', async ({ reply, status, says }) => {
    page.order = { orderId: 7, offerStatus: 'reserved' } as IOrder;
    cancelOrder.mockReturnValue(reply);
    page['selectComment']('Other');
    const done = page['confirmCancel']();
    await new Promise((resolve) => setTimeout(resolve));
    // The reload, request 1, is still open here, so it is too early to say anything.
    expect(toast.say).not.toHaveBeenCalled();

    if (status) await answer(1, status);
    else answers[1].error(new Error('No network'));
    await done;
    expect(toast.say.mock.calls).toEqual(says);
  });
});
