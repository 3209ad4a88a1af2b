/*
 * Exercises the kitchen routes over a running sandbox, from the host's status call through
 * creation, editing and switching to removal. The tests share one sandbox and run in order, so a
 * kitchen or category changed in one stays changed for the next. Most checks make a change through
 * one session and read the result back through the status call.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
// The void makes the hook resolve to undefined, since vitest would take a returned function for a
// teardown.
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

/**
 * Some values are deliberately in another form than the stored one: the fee is a string, one
 * category id is a string, and customerId names another account than the one that sends the form.
 */
const wizard = {
  ...{ businessName: 'Mia’s Kitchen', address1: '1 Oak Street', city: 'Portland', state: 'Oregon' },
  ...{ categories: [1, '11'], phone: '+1 503 555 0100', countryIso: 'US', deliveryFee: '250', workingHours: '[]' },
  ...{ managerEmail: 'customer@example.com', googlePlaceId: -1, customerId: 1002, password: 'x', businessRules: '[]' },
};

/**
 * Takes the session as a parameter so that a newly made host can be asked the same question.
 */
const status = async (ask = sandbox.host) => (await ask('GET /api/businesses/check-status')).data;

test('the host session tells manager, kitchens and what waits', async () => {
  expect(await status()).toMatchObject({
    BUSINESS_ACTIVATE_AFTERS_USERS: 5,
    lastOfferCompletedId: expect.any(Number),
    info: {
      manager: { activeBusinessId: 101, email: 'host@example.com', isRoot: true },
      businesses: [
        {
          business: { id: 101, googlePlaceId: -1, deliveryFee: 250, shareUrl: expect.stringMatching(/^http/) },
          ...{ pendingOrders: 0, deliveryOrders: 1, pickupOrders: 1 },
        },
      ],
    },
  });
  const [{ business, categories }] = (await status()).info.businesses;
  expect(categories[0].description).toBe(categories[0].title);
  expect(Object.keys(business)).not.toContain('password');
});

test('a first kitchen makes its owner a host; it waits for approval', async () => {
  const create = 'POST /api/business/temp/update';
  // The account exists but has no manager yet, so a login as a manager must fail until the first
  // kitchen is created.
  await expect(sandbox.logIn('business_manager', 'customer@example.com')).rejects.toThrow();
  const refusals = [
    [{ managerEmail: 'host@example.com' }, 'email_exists'],
    [{ businessName: ' ' }, 'missing_fields'],
    [{ categories: [] }, 'missing_fields'],
    [{ workingHours: 'not json' }, 'missing_fields'],
  ] as const;
  // Each round spoils one field of an otherwise complete form, so the code can only come from that
  // field.
  for (const [fields, code] of refusals) {
    expect((await sandbox.customer(create, { ...wizard, ...fields })).data).toEqual({ code });
  }

  const { data } = await sandbox.customer(create, wizard);
  expect(data).toEqual({ id: data.result.id, result: { id: expect.any(Number) } });
  const mia = await sandbox.logIn('business_manager', 'customer@example.com');
  const { info } = await status(mia);
  expect(info.manager.activeBusinessId).toBe(data.id);
  // The owner is 1001, the sender, and not the 1002 from the form; the fee '250' has become the
  // number 250.
  expect(info.businesses).toMatchObject([
    { business: { id: data.id, customerId: 1001, businessPhone: wizard.phone, deliveryFee: 250, isVerified: false } },
  ]);

  // Counts what a customer finds in the public feed: 0 before the approval and 1 after it.
  const inFeed = async () => (await sandbox.customer('GET /api/public/business-feed?searchTerm=mia')).data.totalRecords;
  expect(await inFeed()).toBe(0);
  await sandbox.guest(`POST /_sandbox/kitchens/${data.id}/approval`, { approved: true });
  expect(await inFeed()).toBe(1);
  expect(sandbox.world.pushes.at(-1)).toMatchObject({ customerId: 1001, payload: 'type=business_approved' });
});

test('a host changes only own kitchens, field by field', async () => {
  const before = (await status()).info.businesses[0];
  // The uneven spacing matters: the text must come back exactly as sent, which parsing and writing
  // it again would not do.
  const workingHours = '{ "is_open_now": true,  "open": [] }';
  await sandbox.host('PUT /api/businesses/101', { workingHours, isVerified: false, categories: [1] });
  const after = (await status()).info.businesses[0];
  // The comparison with the earlier record proves that isVerified was ignored and that only the
  // hours and the update time changed. The categories stay as well, because isCategoryUpdated was
  // not sent.
  expect(after.business).toEqual({ ...before.business, workingHours, dateUpdated: expect.any(String) });
  expect(after.categories).toEqual(before.categories);
  await sandbox.host('PUT /api/businesses/101', { isCategoryUpdated: true, categories: [1] });
  expect((await status()).info.businesses[0].categories).toMatchObject([{ id: 1 }]);
  expect((await sandbox.host('PUT /api/businesses/101', { businessName: '' })).data.code).toBe('missing_fields');
  expect((await sandbox.host('PUT /api/businesses/102', { businessName: 'Mine' })).data.code).toBe('not_found');
});

test('the active kitchen can be changed; when it is removed the first one left takes over', async () => {
  // Adding a kitchen takes a customer session, so the host's own account logs in a second time as
  // a customer.
  const omar = await sandbox.logIn('customer_email', 'host@example.com');
  const { id } = (await omar('POST /api/businesses', { ...wizard, managerEmail: 'host@example.com' })).data;
  const active = async () => (await status()).info.manager.activeBusinessId;
  const activate = (businessId: number) =>
    sandbox.host('POST /api/business/managers/update-active-business', { businessId });
  // Adding a second kitchen does not switch to it; 101 stays active until the host asks.
  expect(await active()).toBe(101);
  await activate(id);
  expect(await active()).toBe(id);
  expect((await activate(102)).data.code).toBe('not_found');
  await sandbox.guest('POST /_sandbox/kitchens/101/active', { active: false });
  expect((await activate(101)).data.code).toBe('kitchen_inactive');
  await sandbox.host('POST /api/business/managers/remove', { businessId: id });
  // 101 takes over although it was switched off above and could not be chosen by hand.
  expect(await active()).toBe(101);
  expect((await status()).info.businesses).toHaveLength(1);
});
