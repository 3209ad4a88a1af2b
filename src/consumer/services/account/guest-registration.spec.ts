/*
 * Checks the registration of a guest with an HTTP backend that the tests answer themselves. A
 * helper starts the registration, waits for its request, answers it and returns the result with
 * the guest that was sent. Success is then read from the user record and the two stores, failure
 * from the alerts and the recorded page actions.
 */
import { provideHttpClient } from '@angular/common/http';
import { type TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Device } from '../../../platform/device';
import { SecureStore } from '../../../platform/secure-store';
import { requestTo } from '../../../testing/requests';
import { AlertService } from '../dialogs/alert.service';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { GuestRegistration } from './guest-registration';

const CUSTOMER = {
  id: 1501,
  key: 'k-1501',
  latitude: 40.7,
  longitude: -74,
  country: 'United States',
  countryISO: 'US',
};
/**
 * A status of ok is not enough: the replies further down with another code, or with no data, count
 * as failures.
 */
const REGISTERED = { status: 'ok', data: { code: 'customer_create_success', result: CUSTOMER } };

const alerts = vi.fn(() => Promise.resolve());
const keepPassword = vi.fn();
/**
 * What the current test has published, oldest first.
 */
let actions: string[];

beforeEach(() => {
  localStorage.clear();
  alerts.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: AlertService, useValue: { tell: alerts } },
      { provide: SecureStore, useValue: { set: keepPassword } },
    ],
  });
  actions = [];
  TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => actions.push(action));
});

/**
 * The registration must not be awaited before the request is answered, or both would wait for each
 * other. The returned guest is the body as sent, with the generated password in it.
 */
async function register(answer: (request: TestRequest) => void) {
  const result = TestBed.inject(GuestRegistration).createNewUser();
  const request = await requestTo('/api/public/customers');
  answer(request);
  return { result: await result, guest: request.request.body };
}

it('registers the device and keeps what the next log-in needs', async () => {
  const user = TestBed.inject(UserService).get();
  // Chosen before the registration, which must not overwrite it.
  user.localization = 'es';

  const { result, guest } = await register((request) => request.flush(REGISTERED));

  expect(result).toBe('success');
  expect(guest).toMatchObject({ firstName: 'GUEST_', email: '', serialNumber: 'abcdefghijklmnopqrstuvwxyz1234567890' });
  // The guest is sent with an empty e-mail address, but the record keeps null.
  expect(user).toMatchObject({ id: 1501, firstName: 'GUEST_', countryIsoCode: 'US', loggedOut: false, email: null });
  expect(user.serialNumber).toBe(guest.serialNumber);
  expect(user.oauthpassword).toBe(guest.password);
  expect(keepPassword).toHaveBeenCalledWith(expect.anything(), guest.password);
  expect(user.localization).toBe('es');
  expect(localStorage.getItem('USER')).toContain('1501');
  // The password is held in memory and in the secure store, while the record in localStorage must
  // go without it.
  expect(localStorage.getItem('USER')).not.toContain(guest.password);
});

it.each([
  ['phone-7', 'phone-7'],
  ['', 'abcdefghijklmnopqrstuvwxyz1234567890'],
])('registers a device with the id "%s" as %s', async (id, serialNumber) => {
  // Set before the registration starts, because the id is read on the way. An empty id gives way
  // to a fixed serial number.
  vi.spyOn(TestBed.inject(Device), 'id').mockResolvedValue(id);
  const { guest } = await register((request) => request.flush(REGISTERED));
  expect(guest.serialNumber).toBe(serialNumber);
});

it('gives every guest another password', async () => {
  const first = await register((request) => request.flush(REGISTERED));
  const second = await register((request) => request.flush(REGISTERED));
  // 32 hexadecimal digits in lower case, made anew for each registration even on the same device.
  expect(first.guest.password).toMatch(/^[0-9a-f]{32}$/);
  expect(second.guest.password).not.toBe(first.guest.password);
});

it.each([
  { status: 'error', data: { code: 'missing_fields' } },
  { status: 'ok', data: { code: 'email_exists' } },
  { status: 'ok' },
])('offers to try again when the server answers %j', async (reply) => {
  const { result } = await register((request) => request.flush(reply));

  // The caller gets the server's reply itself, not just a sign of failure.
  expect(result).toEqual(reply);
  expect(alerts).toHaveBeenCalledOnce();
  // Only the last action counts here; others may come before it.
  expect(actions.at(-1)).toBe('INITIALIZATION_STOP');
  // A refused registration must not leave a record that passes for a user.
  expect(TestBed.inject(UserService).isValidUser()).toBe(false);
});

it('offers to try again when there is no connection', async () => {
  // An error event stands for a request that got no response at all, unlike the refusals above.
  const { result } = await register((request) => request.error(new ProgressEvent('error')));
  expect(result).toBe('Error ');
  expect(actions.at(-1)).toBe('INITIALIZATION_STOP');
});
