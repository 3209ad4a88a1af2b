import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SecureStore } from '../../../platform/secure-store';
import type { IAppData } from '../../interfaces/app-data';
import { Badges } from '../state/badges';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';
import { AppData } from './app-data';
import { Constants } from './constants';

const DATA: IAppData = {
  appSettings: [
    { key: 'ORDER_SERVICE_CHARGES_IN_CENTS', value: '250' },
    { key: 'MIN_REQUEST_PAYOUT_USD', value: 40 },
  ],
  stripeKey: 'pk_1',
  alertsCount: 3,
  isEmailVerified: true,
  isPhoneVerified: false,
  isGovernmentIdVerified: null,
  isActive: true,
  lastCompleteOrder: 12,
};

const REFUSAL = { status: 'error', data: { code: 'missing_fields' } };

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: SecureStore, useValue: { set: async () => undefined, remove: async () => undefined } },
    ],
  });
  TestBed.inject(UserService).get().id = 1001;
});

function answer(reply: object | 'offline') {
  const request = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/customers/app-data'));
  if (reply === 'offline') request.error(new ProgressEvent('error'));
  else request.flush(reply);
}

function load(reply: object | 'offline'): Promise<boolean> {
  const loaded = TestBed.inject(AppData).getUserAppSettingsFromServer();
  answer(reply);
  return loaded;
}

describe('getUserAppSettingsFromServer', () => {
  it('spreads what the server tells over the app', async () => {
    expect(await load({ status: 'ok', data: DATA })).toBe(true);

    expect(Constants.AppSettings.ORDER_SERVICE_CHARGES_IN_CENTS).toBe('2.5');
    expect(Constants.AppSettings.MIN_REQUEST_PAYOUT_USD).toBe(40);
    expect(Constants.STRIPEKEY).toBe('pk_1');
    expect(TestBed.inject(Badges).objBadgeCounts.alert).toBe(3);
    expect(TestBed.inject(UserService).get()).toMatchObject({ isActive: true, isEmailVerified: true });
  });

  it.each([['offline' as const], [REFUSAL]])('goes back to the default settings on %j', async (reply) => {
    await load({ status: 'ok', data: DATA });

    expect(await load(reply)).toBe(false);

    expect(Constants.AppSettings.MIN_REQUEST_PAYOUT_USD).toBe(25);
    expect(Constants.STRIPEKEY).toBe('pk_1');
    expect(TestBed.inject(Badges).objBadgeCounts.alert).toBe(3);
    expect(TestBed.inject(UserService).get().isActive).toBe(true);
  });

  const asked = { id: 12, isRated: false, isProcessed: true };

  it.each([
    [undefined, 12, { id: 12, isRated: false, isProcessed: false }],
    [asked, 12, asked],
    [asked, null, asked],
    [asked, 13, { id: 13, isRated: false, isProcessed: false }],
  ])('asks for a rating once for each order: %j, then %s', async (before, lastCompleteOrder, after) => {
    const storage = TestBed.inject(StorageService);
    if (before) await storage.setItem('LAST_COMPLETED_ORDER', before);
    await load({ status: 'ok', data: { ...DATA, lastCompleteOrder } });
    await new Promise((resolve) => setTimeout(resolve)); // nobody waits for this record
    expect(await storage.getItem('LAST_COMPLETED_ORDER')).toEqual(after);
  });
});

it('drops an answer that comes after a log-out', async () => {
  const srvUser = TestBed.inject(UserService);
  const loaded = TestBed.inject(AppData).getUserAppSettingsFromServer();
  srvUser.reset();
  answer({ status: 'ok', data: DATA });

  expect(await loaded).toBe(false);
  expect(srvUser.get().isActive).toBeNull();
  expect(localStorage.length).toBe(0);
});

it('asks nothing after a log-out: the client would still ask for the account before', async () => {
  const srvUser = TestBed.inject(UserService);
  srvUser.reset();
  srvUser.setDefaultUser();
  void TestBed.inject(AppData).getUserAppSettingsFromServer();
  void TestBed.inject(AppData).checkEmailVerification();
  TestBed.inject(HttpTestingController).verify();
});

describe('checkEmailVerification', () => {
  it.each([
    [{ status: 'ok', data: DATA }, true],
    [REFUSAL, false],
    ['offline' as const, false],
  ])('takes over what the server says, if it does: %j', async (reply, isEmailVerified) => {
    const user = TestBed.inject(UserService).get();
    Object.assign(user, { isEmailVerified: false, isActive: true, isGovernmentIdVerified: true });

    const checked = TestBed.inject(AppData).checkEmailVerification();
    answer(reply);
    await checked;

    expect(user).toMatchObject({ isEmailVerified, isActive: true, isGovernmentIdVerified: true });
  });
});
