import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { requestTo } from '../../../testing/requests';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { LocationService } from '../device/location.service';
import { UserService } from '../state/user.service';
import { UserSync } from './user-sync';

const getCurrentLocation = vi.fn();
let http: HttpTestingController;

beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Karachi'); // UTC+05:00
  getCurrentLocation.mockResolvedValue({ coords: { latitude: 40.7, longitude: -74 } });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: LocationService, useValue: { getCurrentLocation } },
    ],
  });
  http = TestBed.inject(HttpTestingController);
  const srvUser = TestBed.inject(UserService);
  srvUser.setDefaultUser();
  Object.assign(srvUser.get(), { id: 1501, firstName: 'Ana', serialNumber: 'a/b' });
});
afterEach(() => vi.unstubAllEnvs());

it.each(['answered', 'offline'])('sends profile, position and quiet hours in UTC; %s', async (outcome) => {
  const done = TestBed.inject(UserSync).updateUserInfo();
  const request = await requestTo('/api/public/customers/1501');
  if (outcome === 'offline') request.error(new ProgressEvent('error'));
  else request.flush({ status: 'ok', data: {} });
  await done;

  expect(request.request.body).toMatchObject({
    firstName: 'Ana',
    latitude: 40.7,
    longitude: -74,
    isDoNotDisturbModeActive: true,
    doNotDisturbFrom: '14:00',
    doNotDisturbTo: '02:00',
    timezoneOffset: 300,
  });
});

it('sends of the profile later only what was changed here since it last arrived', async () => {
  const user = TestBed.inject(UserService).get();
  const sync = TestBed.inject(UserSync);
  const sentFields = async (status = 'ok') => {
    const done = sync.updateUserInfo();
    const request = await requestTo(`/api/public/customers/${user.id}`);
    request.flush({ status, data: {} });
    await done;
    const always = ['latitude', 'longitude', 'timezone', 'timezoneOffset'];
    expect(Object.keys(request.request.body)).toEqual(expect.arrayContaining(always));
    return Object.keys(request.request.body).filter((field) => !always.includes(field));
  };
  const quietHours = ['isDoNotDisturbModeActive', 'doNotDisturbFrom', 'doNotDisturbTo'];
  const all = ['firstName', 'thumbUrl', 'localization', ...quietHours];
  expect(await sentFields('error')).toEqual(all);
  expect(await sentFields()).toEqual(all);
  expect(await sentFields()).toEqual([]);

  user.localization = 'es';
  expect(await sentFields('error')).toEqual(['localization']);
  expect(await sentFields()).toEqual(['localization']);

  user.firstName = 'Anna';
  TestBed.inject(GullwingApiService).updateUser(1501, { firstName: 'Anna' }).subscribe();
  (await requestTo('/api/public/customers/1501')).flush({ status: 'ok', data: {} });
  expect(await sentFields()).toEqual([]);

  user.id = 1502; // a log-in
  expect(await sentFields()).toEqual(all);
});

it('sends the position alone', async () => {
  const done = TestBed.inject(UserSync).updateUserLocation();
  const request = await requestTo('/api/public/customers/1501');
  request.flush({ status: 'ok', data: {} });
  await done;
  expect(request.request.body).toEqual({ latitude: 40.7, longitude: -74 });
});

it('sends nothing without a position', async () => {
  getCurrentLocation.mockRejectedValue(new Error('no position'));
  await TestBed.inject(UserSync).updateUserInfo();
  http.verify();
});

it('sends nothing for the account that logged out while the position was measured', async () => {
  void TestBed.inject(UserSync).updateUserInfo();
  const users = TestBed.inject(UserService);
  users.reset();
  users.setDefaultUser();
  await new Promise((resolve) => setTimeout(resolve));
  http.verify();
});

it('tells whether the server took the device', async () => {
  const sync = TestBed.inject(UserSync);
  for (const reply of [
    { status: 'ok', data: {} },
    { status: 'error', data: { code: 'missing_fields' } },
  ]) {
    const done = sync.updateUserDevice();
    (await requestTo('/api/public/customer/devices/a%2Fb')).flush(reply);
    if (reply.status === 'ok') await done;
    else await expect(done).rejects.toThrow();
  }
});
