/*
 * Drives the order page's class with stubbed services and an emptied template, so its logic runs
 * without rendering anything. Before each test a fresh page gets its inputs and runs ngOnInit by
 * hand. The tests then call the page or its helpers and look at the state they leave behind, or at
 * the calls that reached the stubs. Bracket access such as page['choices'] reaches protected
 * members, which TypeScript would refuse with a dot.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import type { IOffer } from '../../interfaces/offer';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { LocationService } from '../../services/device/location.service';
import { SharedService } from '../../services/state/shared.service';
import { UserService } from '../../services/state/user.service';
import { ReserveMenuPage } from './reserve-menu.page';

const DEFAULT_CARD = { id: 101, isDefault: true } as IPaymentCard;
const MENU = { id: 207, businessKey: 'key', discountedPrice: '8.3', seatingCapacity: 20, cashOnDeliveryActive: true };

describe('ReserveMenuPage', () => {
  const open = vi.fn();
  const popToRoot = vi.fn().mockResolvedValue(true);
  let fixture: ComponentFixture<ReserveMenuPage>;
  let page: ReserveMenuPage;

  beforeEach(async () => {
    // The two mocks are shared by the tests, so their recorded calls are wiped here; otherwise
    // toHaveBeenCalledOnce would also count earlier tests. The resolved value of popToRoot
    // survives this.
    vi.clearAllMocks();
    const user = { get: () => ({}), isRegistered: () => true, getDefaultPaymentMethod: () => DEFAULT_CARD };
    // The kitchen request returns a Subject that never emits, and the location is refused, so
    // ngOnInit has to cope without either answer.
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: ModalController, useValue: {} },
        { provide: PopoverController, useValue: {} },
        { provide: Modals, useValue: { open } },
        { provide: NavStack, useValue: { popToRoot } },
        { provide: UserService, useValue: user },
        { provide: GullwingApiService, useValue: { getBusinessByKey: () => new Subject() } },
        { provide: LocationService, useValue: { getCurrentLocation: () => Promise.reject(new Error('no fix')) } },
      ],
    });
    TestBed.overrideComponent(ReserveMenuPage, { set: { template: '', imports: [] } });
    await TestBed.compileComponents();
    fixture = TestBed.createComponent(ReserveMenuPage);
    page = fixture.componentInstance;
    // The inputs must be in place before ngOnInit reads them. The menu is a copy because one test
    // switches off its cash payment.
    Object.assign(page, { menu: { ...MENU } as IOffer, isShipable: true });
    // A customerId other than -1 keeps HouseRules.load from asking the server; the rule with id 0
    // sets isGovernmentIDReq to true.
    page.kitchen = { customerId: 1002, businessRules: '[{"id":0,"value":true}]' } as IPlace;
    page.ngOnInit();
  });

  it('offers both ways to pay where the kitchen takes cash, else the cards', async () => {
    const choices = page['choices'];
    const booking = page['booking'];
    await choices.changeMethod();
    expect(choices.isShowedPaymentMethods).toBe(true);
    expect(booking.selectedCard).toBeUndefined();
    choices.setPaymentMethod('credit_card');
    expect(choices.isShowedPaymentMethods).toBe(false);
    expect([booking.paymentMethod, booking.selectedCard]).toEqual(['credit_card', DEFAULT_CARD]);

    // Without cash only cards remain, so the list of methods stays closed and the card page opens
    // at once.
    page.menu.cashOnDeliveryActive = false;
    await choices.changeMethod();
    expect(choices.isShowedPaymentMethods).toBe(false);
    expect(open).toHaveBeenCalledWith('CreditCardsPage', expect.anything());
  });
  it('takes a new card, and leaves the old one where none was added', async () => {
    const card = { id: 7 } as IPaymentCard;
    // The answers are used up in order: the first call adds the card, the second is cancelled and
    // must not replace it.
    open.mockResolvedValueOnce({ status: 'OK', card }).mockResolvedValueOnce({ status: 'CANCELLED' });
    await page['choices'].addCard();
    await page['choices'].addCard();
    expect(page['booking'].selectedCard).toBe(card);
  });

  it('leads to the orders that wait', async () => {
    const commands: unknown[] = [];
    // Subscribed before the call, so that the command sent during showOrders is caught.
    TestBed.inject(SharedService).$TabsAction.subscribe((command) => commands.push(command));
    await page.showOrders();
    expect(popToRoot).toHaveBeenCalledOnce();
    const params = { for: 'MYOFFERSPAGE', action: 'SELECT_PENDING' };
    expect(commands).toEqual([{ action: 'CHANGE_TAB', data: { index: 1, params } }]);
  });

  it('asks for the rules of a kitchen that it was told to forget', () => {
    const rules = page['rules'];
    const booking = page['booking'];
    booking.extraNotes = 'No onions';
    expect(rules.isGovernmentIDReq).toBe(true);
    // The kitchen is replaced by a record made from the menu. Its customerId of -1 is what lets
    // the next HouseRules.load fetch the real one.
    page.clearValues();
    expect([rules.kitchen.customerId, booking.extraNotes]).toEqual([-1, '']);
  });
});
