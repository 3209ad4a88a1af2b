/*
 * Walks one sandbox through the life of its alerts: both sides are listed, one alert is removed,
 * the rest are marked as seen, then everything is cleared. The steps share state, so each expected
 * count depends on the calls above it. The number of unseen alerts comes from the customer's app
 * data, not from the list, so the test also ties those two replies together.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => {
  sandbox = await startSandbox();
  await sandbox.guest('POST /_sandbox/clock', { now: '2025-06-10T12:00:00Z', timezoneOffset: 0 });
});
afterAll(() => sandbox.close());

const unseen = async () => (await sandbox.customer('GET /api/public/customers/app-data')).data.alertsCount;

test('each side has its list; seen and removed alerts no longer count', async () => {
  const customers = (await sandbox.customer('GET /api/public/customer-alerts?pageSize=2&pageNumber=1')).data;
  expect(customers).toMatchObject({
    hasNextPage: true,
    totalRecords: 5,
    items: [{ type: 'order' }, { type: 'offer' }],
  });
  // Comparing the keys exactly also proves that the owner, the side and the seen flag stay out of
  // the reply.
  expect(Object.keys(customers.items[0])).toEqual(['id', 'type', 'keyId', 'message', 'dateAdded']);
  const hosts = (await sandbox.host('GET /api/business/business-alerts?pageSize=40')).data.items;
  expect(hosts).toMatchObject([{ type: 'redeemed', keyId: 3005 }, { keyId: 3004 }, { type: '' }]);

  expect(await unseen()).toBe(5);
  // This id exists but belongs to the host, so the customer gets not_found and nothing is removed.
  expect((await sandbox.customer(`DELETE /api/public/customer-alerts/${hosts[0].id}`)).data.code).toBe('not_found');
  await sandbox.customer(`DELETE /api/public/customer-alerts/${customers.items[0].id}`);
  expect(await unseen()).toBe(4);
  await sandbox.customer('POST /api/public/customer-alerts/mark-all-checked', {});
  expect(await unseen()).toBe(0);
  await sandbox.customer('DELETE /api/public/customer-alerts/delete-all');
  expect((await sandbox.customer('GET /api/public/customer-alerts')).data.items).toEqual([]);

  // In host mode too the app removes alerts as a customer.
  const sameHost = await sandbox.logIn('customer_email', 'host@example.com');
  await sameHost('DELETE /api/public/customer-alerts/delete-all');
  expect((await sandbox.host('GET /api/business/business-alerts')).data.items).toEqual([]);
});
