import { TestBed } from '@angular/core/testing';
import { NEVER, of, throwError } from 'rxjs';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService } from '../dialogs/alert.service';
import { Openers } from '../dialogs/openers';
import { UserService } from '../state/user.service';
import { HostOrders } from './host-orders';
import { OrderCompletion } from './order-completion';

const QUESTION = { keyId: '3003', msg: 'Was it completed?' };
const REPLIES = {
  ok: of({ status: 'ok', data: {} }),
  refused: of({ status: 'error', data: { code: 'order_already_disputed' } }),
  lost: throwError(() => new Error('No network')),
  unsent: NEVER,
};

describe('OrderCompletion', () => {
  const setUp = (isCompleted: boolean, reason: string | undefined, reply: keyof typeof REPLIES) => {
    const sent = vi.fn((_answer: object) => REPLIES[reply]);
    const alert = {
      orderCompletePopup: vi.fn((_message?: string) => (isCompleted ? Promise.resolve() : Promise.reject())),
      tell: vi.fn(async (_message: string) => undefined),
    };
    const openers = { openSurveyModal: async () => reason, openRateAKitchen: vi.fn(async () => undefined) };
    TestBed.configureTestingModule({
      providers: [
        { provide: AlertService, useValue: alert },
        { provide: Openers, useValue: openers },
        { provide: GullwingApiService, useValue: { customerReviewed: sent } },
        { provide: HostOrders, useValue: { postisReviewed: sent } },
        { provide: UserService, useValue: { get: () => ({ id: 1002 }) } },
      ],
    });
    return { completion: TestBed.inject(OrderCompletion), sent, alert, openers };
  };

  it.each<[boolean, keyof typeof REPLIES, boolean, string[]]>([
    [true, 'ok', true, []],
    [true, 'refused', true, ['order_already_disputed']],
    [true, 'lost', false, ['GENERAL_ERROR']],
    [false, 'ok', false, ['THANKYOU_FOR_YOUR_REVIEW']],
    [false, 'refused', false, ['order_already_disputed']],
  ])('a customer answers %s, the reply is %s: asks for a rating %s, tells %j', async (yes, reply, rates, tells) => {
    const { completion, sent, alert, openers } = setUp(yes, 'Others', reply);
    await completion.orderCustCompletePopup(QUESTION);
    expect(alert.orderCompletePopup).toHaveBeenCalledWith(QUESTION.msg);
    expect(sent).toHaveBeenCalledWith({ orderId: '3003', comments: yes ? '' : 'Others', reply: yes });
    expect(openers.openRateAKitchen.mock.calls).toEqual(rates ? [[3003]] : []);
    expect(alert.tell.mock.calls).toEqual(tells.map((message) => [message]));
  });

  it('asks for the rating once the customer has read that the order is disputed', async () => {
    const { completion, alert, openers } = setUp(true, undefined, 'refused');
    let close = () => {};
    alert.tell.mockReturnValue(new Promise<undefined>((resolve) => (close = () => resolve(undefined))));
    const isAsked = completion.orderCustCompletePopup(QUESTION);
    await vi.waitFor(() => expect(alert.tell).toHaveBeenCalled());
    expect(openers.openRateAKitchen).not.toHaveBeenCalled();
    close();
    await isAsked;
    expect(openers.openRateAKitchen).toHaveBeenCalledWith(3003);
  });

  it('sends nothing when the survey is closed without a reason', async () => {
    const { completion, sent } = setUp(false, undefined, 'unsent');
    await completion.orderCompletePopup(QUESTION);
    expect(sent).not.toHaveBeenCalled();
  });

  it("a host's answer carries the host's own id", async () => {
    const { completion, sent } = setUp(true, undefined, 'ok');
    await completion.orderCompletePopup(QUESTION);
    expect(sent).toHaveBeenCalledWith({ orderId: '3003', customerId: 1002, comments: '', reply: true });
  });
});
