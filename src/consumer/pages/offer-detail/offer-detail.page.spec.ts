/*
 * Tests the class of the dish page without its template, on a server that refuses kitchen and
 * guests. Each test starts from a page opened with a small record, and watches the stack, the
 * cart, the tabs and the popup through mocks.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { IOffer } from '../../interfaces/offer';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { LocationService } from '../../services/device/location.service';
import { AlertService } from '../../services/dialogs/alert.service';
import { CartManagerService } from '../../services/orders/cart-manager.service';
import { Tabs } from '../../services/state/tabs';
import { OfferDetailPage } from './offer-detail.page';

/**
 * Any status other than "ok" makes Dish go on without a kitchen and with an empty list of guests.
 */
const FAILED = { status: 'error', data: {} };

describe('OfferDetailPage', () => {
  const stack = { push: vi.fn(), popToRoot: vi.fn().mockResolvedValue(true) };
  const tabs = { selectTab: vi.fn() };
  const cart = { addToCart: vi.fn() };
  // The popup rejects here, so the dine-in test also proves that reserve() still resolves then.
  const alerts = { kitchenCreatePopup: vi.fn().mockRejectedValue('closed') };
  const server = {
    getBusinessByKey: () => of(FAILED),
    getConfirmedCustomers: () => of(FAILED),
  };
  let page: OfferDetailPage;

  beforeEach(async () => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: ModalController, useValue: {} },
        { provide: NavStack, useValue: stack },
        { provide: Tabs, useValue: tabs },
        { provide: CartManagerService, useValue: cart },
        { provide: AlertService, useValue: alerts },
        { provide: GullwingApiService, useValue: server },
        { provide: LocationService, useValue: { getCurrentLocation: () => Promise.reject(new Error('no fix')) } },
      ],
    });
    // With no template and no imports, none of the child components has to be set up.
    TestBed.overrideComponent(OfferDetailPage, { set: { template: '', imports: [] } });
    await TestBed.compileComponents();
    // Change detection is not run, so Angular doesn't call ngOnInit. That leaves time to set the
    // inputs first, which ngOnInit needs.
    page = TestBed.createComponent(OfferDetailPage).componentInstance;
    page.offer = { id: 201, offerTitle: 'pie', isWishList: false, startDate: '2027-01-15T09:00:00.000' } as IOffer;
    // Keeps loadMore() from asking for the position.
    page.fromBusinessDetails = true;
    page.ngOnInit();
  });

  it('does not let guests eat at the kitchen for now', async () => {
    await page.reserve(false, false);
    // No translations are loaded, so the translate service returns the key itself.
    expect(alerts.kitchenCreatePopup).toHaveBeenCalledWith('NOT_DINE_IN_AVAIL', { ContinueText: 'CLOSE' }, 'HELLO');
    expect(stack.push).not.toHaveBeenCalled();
  });

  it('puts the menu into the cart, and then leads there', async () => {
    await page.grabDeal();
    expect(cart.addToCart).toHaveBeenCalledWith(page.offer);
    // The mocked cart doesn't mark the offer, so the test does it to reach the other branch.
    page.offer.inCart = true;
    await page.grabDeal();
    expect(cart.addToCart).toHaveBeenCalledOnce();
    expect(stack.popToRoot).toHaveBeenCalledBefore(tabs.selectTab);
    expect(tabs.selectTab).toHaveBeenCalledWith('ORDERS');
  });
});
