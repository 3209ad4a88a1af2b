/*
 * Checks what a sandbox answers to the requests an app makes at its start: place, account data and
 * currencies. One sandbox serves the whole run, so a setting patched in one test is still patched
 * in the next. The tests change state through the `/_sandbox` paths and read it back through the
 * app's own.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

test('the place of the IP address can be moved', async () => {
  // The country name is not in the patch, so it keeps its seeded value and only the three given
  // fields move.
  await sandbox.guest('PATCH /_sandbox/settings', { place: { latitude: 25.2, longitude: 55.3, countryISO: 'AE' } });
  expect((await sandbox.guest('GET /api/geolocation')).data).toEqual({
    ...{ latitude: 25.2, longitude: 55.3, country_code: 'AE', country_name: 'United States' },
  });
});

test('the start tells all that the app decides by, to guests too', async () => {
  await sandbox.guest('PATCH /_sandbox/settings', { appSettings: { SUPPORT_PHONE: '123' } });
  // A new guest shows the empty case: alertsCount 0 and lastCompleteOrder null.
  await sandbox.guest('POST /api/public/customers', { password: 'x', serialNumber: 'phone' });
  const guest = await sandbox.logIn('customer', 'phone', 'x');
  const { data } = await guest('GET /api/public/customers/app-data');
  expect(data).toEqual({
    ...{ stripeKey: 'pk_sandbox', alertsCount: 0, isActive: true, lastCompleteOrder: null },
    ...{ isEmailVerified: false, isPhoneVerified: false, isGovernmentIdVerified: null },
    appSettings: expect.arrayContaining([
      { key: 'ORDER_SERVICE_CHARGES_IN_CENTS', value: '125' },
      { key: 'SUPPORT_PHONE', value: '123' },
    ]),
  });
  // The 5 below matches the five unseen alerts that the seed gives customer 1001.
  await sandbox.guest('POST /_sandbox/customers/1001/active', { active: false });
  expect((await sandbox.customer('GET /api/public/customers/app-data')).data).toMatchObject({
    ...{ isActive: false, alertsCount: 5, lastCompleteOrder: 3001 },
  });
});

test('the currency table always holds the dollar', async () => {
  const { data } = await sandbox.guest('GET /api/currencies/get-all');
  expect(data[0]).toMatchObject({ currencyCode: 'USD', currentExchangeRate: 1 });
  expect((await sandbox.guest('GET /api/currencies')).data).toEqual(data);
});
