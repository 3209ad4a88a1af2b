/*
 * Tests the page's class without its template: each test gets a new instance from TestBed, with
 * stubs for its services, and calls its methods directly. Protected members are read with
 * brackets. The stubs share the variables below, so a test steers the page through them and reads
 * the outcome there.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject, of } from 'rxjs';
import type { IPageAction } from '../../../consumer/interfaces/page-action';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { Prices } from '../../../consumer/services/backend/prices';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostBilling } from '../../../consumer/services/kitchens/host-billing';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { StorageService } from '../../../consumer/services/state/storage.service';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { HostToastService } from '../../providers/host-toast.service';
import { NetworkService } from '../../providers/network.service';
import { NOTHING_BILLED } from './billing-rules';
import { KitchenBillingPage } from './kitchen-billing.page';

const VISA = { id: 1, brand: 'Visa' };
/**
 * Must equal the key that the page uses, or the kept cards below would not be found.
 */
const BILLING = 'KITCHEN_BILLING_METHOD';
/**
 * The amount tells where the sums came from: 1 is the opener's, 2 the server's.
 */
const sums = (billableAmount: number) => ({ status: 'ok' as const, data: { ...NOTHING_BILLED, billableAmount } });

/**
 * The page listens to this subject and also posts to it after each load.
 */
const messages = new Subject<IPageAction>();
const getBilling = vi.fn(() => of(sums(2)));
const openPage = vi.fn();
let stored: Record<string, unknown>;
let page: KitchenBillingPage;

beforeEach(() => {
  // Forgets earlier calls but leaves getBilling its answer, so a check for no calls concerns the
  // running test alone.
  vi.clearAllMocks();
  stored = {};
  // Services that are injected but not used in these tests can be empty objects.
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      provide(SharedService, { $PageActions: messages }),
      provide(HostBilling, { getBilling }),
      provide(BusinessService, { get: () => ({}) }),
      provide(UserService, { getDefaultPaymentMethod: () => VISA }),
      provide(StorageService, {
        // A missing key rejects, while a kept null resolves; the page treats the two differently.
        getItem: async (key: string) => (key in stored ? stored[key] : Promise.reject('ITEM_NOT_FOUND')),
        setItem: async (key: string, value: unknown) => (stored[key] = value),
      }),
      provide(ElementRef, { nativeElement: document.body }),
      provide(Modals, { open: openPage }),
      provide(GoogleAnalyticsService, { trackView: () => undefined }),
      provide(PayoutEmails, { refresh: () => undefined }),
      ...[AlertService, HostActions, HostToastService, NavStack, NetworkService, Prices, RootNav].map((token) =>
        provide(token),
      ),
    ],
  });
  // The page's fields call inject, so it can be made only in an injection context and after the
  // providers are set.
  page = TestBed.runInInjectionContext(() => new KitchenBillingPage());
});

it('shows the sums that its opener has; another kitchen has others', async () => {
  page.billingServerInfo = sums(1);
  page.ionViewWillEnter();
  expect(getBilling).not.toHaveBeenCalled();
  expect(page['billing'].billableAmount).toBe(1);

  messages.next({ action: 'ACTIVE_KITCHEN_CHANGED' });
  // The new sums arrive after an await, so the test has to wait for them.
  await vi.waitFor(() => expect(page['billing'].billableAmount).toBe(2));
});

// All three cases end with a card, but the default is written to storage only in the first. A kept
// null stays null although the default card is shown.
it.each([
  ['none is kept', {}, 'card-visa.svg', VISA],
  ['an empty one is kept', { [BILLING]: null }, 'card-visa.svg', null],
  ['another one is kept', { [BILLING]: { brand: 'American Express' } }, 'card-american-express.svg', expect.anything()],
])('bills with the default card unless the host has chosen one: %s', async (_, kept, icon, keptThen) => {
  // The storage stub reads this variable at each call, so it can be replaced after the page was
  // made.
  stored = kept;
  await page.loadBillingMethod();
  expect(page['billingCard']?.icon).toBe(icon);
  expect(stored[BILLING]).toEqual(keptThen);
});

it('bills with a card that the host picks, not with cash', async () => {
  // The rounds answer with a card, with cash and with nothing; the last two must leave the card of
  // the first in place.
  openPage.mockResolvedValueOnce(VISA).mockResolvedValueOnce('cash').mockResolvedValueOnce(undefined);
  for (let round = 0; round < 3; round++) await page.changeBillingMethod();
  expect(openPage).toHaveBeenCalledWith('CreditCardsPage', { mode: 'SELECT' });
  expect(page['billingCard']).toEqual({ ...VISA, icon: 'card-visa.svg' });
});
