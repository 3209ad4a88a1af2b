/*
 * Runs the first start of a new device against a sandbox server instead of prepared answers. The
 * order matters: registration fills the user record, the log-in takes its credentials from there,
 * and the token is set before settings and currencies are fetched.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../../../app/provide-ionic';
import { SecureStore } from '../../../platform/secure-store';
import { startSandbox } from '../../../testing/sandbox';
import { AppData } from '../backend/app-data';
import { Constants } from '../backend/constants';
import { CurrencyService, currenciesToObj } from '../backend/currency.service';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { Kitchens } from '../kitchens/kitchens';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { Accounts } from './accounts';
import { GuestRegistration } from './guest-registration';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;

beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.stop());

it('a new device gets a guest account, its settings, badge counts and currencies', async () => {
  // Leaves no user from an earlier test for load() to find.
  localStorage.clear();
  // The secure store answers null, as on a device that has kept no password yet.
  TestBed.configureTestingModule({
    providers: [
      sandbox.provideHttp(),
      provideIonic({}),
      provideTranslateService(),
      { provide: SecureStore, useValue: { get: async () => null, set: vi.fn(), remove: async () => undefined } },
    ],
  });
  const srvShared = TestBed.inject(SharedService);
  const srvUser = TestBed.inject(UserService);
  const srvGW = TestBed.inject(GullwingApiService);
  const counts = vi.fn();
  // Subscribed before the settings are fetched, so that a count sent during that call is not
  // missed.
  srvShared.$CountUpdate.subscribe(counts);
  await srvUser.load();

  expect(await TestBed.inject(GuestRegistration).createNewUser()).toBe('success');
  const { email, serialNumber, oauthpassword } = srvUser.get();
  const { access_token } = await srvGW.auth(srvUser.isRegistered(), email, serialNumber, oauthpassword);
  srvGW.setHeaders(access_token);
  // Gives the new customer the alert that the badge count below must show; it needs the id from
  // the registration.
  await sandbox.control('POST', '/state/alerts', { customerId: srvUser.get().id });

  expect(await TestBed.inject(AppData).getUserAppSettingsFromServer()).toBe(true);
  expect(TestBed.inject(Accounts).isAccountBlocked()).toBe(false);
  // Publishable keys of Stripe begin with pk_; a secret key would fail here.
  expect(Constants.STRIPEKEY).toMatch(/^pk_/);
  expect(Number(Constants.AppSettings.ORDER_SERVICE_CHARGES_IN_CENTS)).toBeGreaterThan(0);
  expect(counts).toHaveBeenCalledWith(expect.objectContaining({ alert: 1 }));

  const table = await TestBed.inject(CurrencyService).getAllCurrencies();
  // A failed request leaves undefined, which fails the next check. The table is keyed by the
  // currency code in lower case.
  const currencies = table.status === 'OK' ? currenciesToObj(table.data) : undefined;
  expect(currencies).toHaveProperty('usd.currencyCode', 'USD');
  expect(TestBed.inject(Kitchens).ActiveKitchenCurrency).toMatchObject({ code: 'USD', symbol: '$' });
});
