/*
 * Tests `KitchenSaving` with its real services against a sandbox server, whose rules make chosen
 * requests fail. The tests mostly follow one path: a rule breaks an attempt, the attempt rejects,
 * and the same instance tries again, since what it remembers of the failure decides what it sends
 * next. The outcome is checked on both sides, in the kitchens the server holds and in the one that
 * is active in the app.
 */
import { TestBed } from '@angular/core/testing';
import { BusinessService } from '../../biz/providers/business.service';
import { HostSession } from '../../consumer/services/account/host-session';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { UserService } from '../../consumer/services/state/user.service';
import { startSandbox } from '../../testing/sandbox';
import { formOf, newForm, newKitchen } from './kitchen-form';
import { KitchenSaving } from './kitchen-saving';

const CREATE = '/api/business/temp/update';
/**
 * Matches only the log-in as a business manager. A rule with it leaves the customer's own log-in
 * alone.
 */
const LOG_IN = { path: '/oauth/token', query: { user_type: 'business_manager' } };

describe('KitchenSaving', () => {
  let sandbox: Awaited<ReturnType<typeof startSandbox>>;
  let saving: KitchenSaving;

  beforeAll(async () => {
    sandbox = await startSandbox();
  });
  afterAll(() => sandbox.stop());

  beforeEach(async () => {
    // The storage and the server are emptied before the services are made, so that no test finds a
    // kitchen of the one before.
    localStorage.clear();
    await sandbox.control('POST', '/reset', { seed: 'full' });
    TestBed.configureTestingModule({ providers: [KitchenSaving, sandbox.provideHttp()] });
    const email = 'customer@example.com';
    const user = TestBed.inject(UserService).get();
    Object.assign(user, { id: 1001, email, oauthpassword: 'home-cooked', serialNumber: 'serial' });
    // The customer is logged in for real, as the requests go to a server that checks them by its
    // own rules.
    user.accessToken = (await TestBed.inject(GullwingApiService).auth(true, email, null, 'home-cooked')).access_token;
    saving = TestBed.inject(KitchenSaving);
  });

  const formCalled = (name = 'Mia’s Kitchen') => {
    // The place goes into the form twice: spread out for the address fields, and whole as the
    // position.
    const place = { address1: 'Main St 1', city: 'Portland', state: 'Oregon', latitude: 45.5, longitude: -122.6 };
    const kitchenCats = [{ id: 1, title: 'Asian', group: 'all', parentId: null, iconUrl: '' }];
    return { ...newForm('Mia'), ...place, position: place, kitchenCats, customName: name };
  };
  const create = (name?: string) => {
    const form = formCalled(name);
    // Each call builds the request and the form from the same name, as the wizard does. `saving`
    // stays the same within a test, so a second call is a second attempt.
    return saving.create(newKitchen(form, TestBed.inject(UserService).get(), 'serial', 'cover'), form);
  };
  const kitchens = async () => {
    const all = await sandbox.control<{ id: number; customerId: number }[]>('GET', '/state/kitchens');
    // `flatMap` drops empty arrays, so this leaves just the ids of the kitchens that belong to the
    // customer from the setup.
    return all.flatMap(({ id, customerId }) => (customerId === 1001 ? id : []));
  };
  const active = () => TestBed.inject(BusinessService).get();

  it('makes a kitchen, which is the active one then, and gives it back as it is stored', async () => {
    const kitchen = await create();
    expect(await kitchens()).toEqual([kitchen.id]);
    expect(kitchen).toMatchObject({ businessName: 'Mia’s Kitchen', categories: [{ id: 1, title: 'Asian' }] });
    // The password is on the user from whom the request is built, and must not come back with the
    // kitchen.
    expect(JSON.stringify(kitchen)).not.toContain('home-cooked');
    expect(active()).toMatchObject({ id: kitchen.id, selected: true });

    const changed = await saving.update(kitchen, formCalled('Renamed'));
    expect([changed.businessName, active().businessName]).toEqual(['Renamed', 'Renamed']);
  });

  it('counts a change as saved that the server took, and reads it back before the next one', async () => {
    const kitchen = await create();
    // The log-in fails only after the update has been taken. The result then rests on the changes
    // that were put into the app's own kitchen, which is why the categories are checked as well.
    await sandbox.control('POST', '/rules', { ...LOG_IN, http: 503 });
    const changed = await saving.update(kitchen, { ...formCalled('Renamed'), description: 'Soups' });
    expect(changed).toMatchObject({ businessName: 'Renamed', categories: [{ id: 1, title: 'Asian' }] });

    // Stands for another phone that changes the kitchen in the meantime. The description must come
    // from the server, not from the `Soups` that the app still holds.
    await sandbox.control('PATCH', `/state/kitchens/${kitchen.id}`, { businessDescription: 'Soups and more' });
    expect(await saving.latest(changed)).toMatchObject({
      businessName: 'Renamed',
      businessDescription: 'Soups and more',
    });
  });

  it('has the app show a change whose answer was lost', async () => {
    const kitchen = await create();
    await sandbox.control('POST', '/rules', { path: `/api/businesses/${kitchen.id}`, drop: 'after' });
    await expect(saving.update(kitchen, formCalled('Renamed'))).rejects.toThrow('GENERAL_ERROR');
    // The reload is started without being awaited when the answer is missing, so the rejection
    // comes first and the new name some time later.
    await vi.waitFor(() => expect(active().businessName).toBe('Renamed'));
  });

  it('sends nothing as long as it cannot learn what another phone has changed', async () => {
    const kitchen = await create();
    await sandbox.control('PATCH', `/state/kitchens/${kitchen.id}`, { cashOnDeliveryActive: true });
    // The read before the update fails, so the attempt has to end before any PUT request goes out.
    await sandbox.control('POST', '/rules', { path: '/api/businesses/check-status', drop: true });
    const form = { ...formOf(kitchen), customName: 'Renamed' };
    await expect(saving.update(kitchen, form)).rejects.toThrow('GENERAL_ERROR');
    expect(await sandbox.control('GET', '/requests?method=PUT&path=/api/businesses/*')).toEqual([]);

    // The form still says that cash on delivery is off, but so did the kitchen it was filled from.
    // That is no change by the host, so the other phone's value stays.
    const changes = { businessName: 'Renamed', cashOnDeliveryActive: true };
    expect(await saving.update(kitchen, form)).toMatchObject(changes);
    expect(await sandbox.control('GET', `/state/kitchens/${kitchen.id}`)).toMatchObject(changes);
  });

  it('changes a name back whose answer was lost', async () => {
    const kitchen = await create();
    const form = formOf(kitchen);
    await sandbox.control('POST', '/rules', { path: `/api/businesses/${kitchen.id}`, drop: 'after' });
    await expect(saving.update(kitchen, { ...form, customName: 'Renamed' })).rejects.toThrow('GENERAL_ERROR');
    // The form equals the kitchen it is compared with, so that comparison alone would find nothing
    // to send. The name counts as changed because an earlier update has sent `Renamed`.
    expect(await saving.update(kitchen, form)).toMatchObject({ businessName: 'Mia’s Kitchen' });
  });

  // `drop: 'after'` loses the answer once the server has acted, `drop: true` loses the request
  // itself. In the last case there is no kitchen yet, so the second attempt makes the first one;
  // in the others it has to find the one that is there.
  it.each([
    { fault: 'the log-in fails', rules: [{ ...LOG_IN, http: 503 }] },
    { fault: 'the kitchens do not load', rules: [{ path: '/api/businesses/check-status', drop: true }] },
    { fault: 'the switch is refused', rules: [{ path: '/api/business/managers/*', code: 'not_found' }] },
    { fault: 'the answer is lost', rules: [{ path: CREATE, drop: 'after' }] },
    { fault: 'the server cannot be reached', rules: [{ path: CREATE, drop: true }] },
  ])('makes no second kitchen when $fault', async ({ rules }) => {
    for (const rule of rules) await sandbox.control('POST', '/rules', rule);
    await expect(create()).rejects.toThrow('GENERAL_ERROR');
    // The name differs from the first attempt's, so taking up the existing kitchen is not enough:
    // the change has to follow as an update.
    const kitchen = await create('Changed meanwhile');
    expect(await kitchens()).toEqual([kitchen.id]);
    expect(active()).toMatchObject({ id: kitchen.id, businessName: 'Changed meanwhile', profileCover: 'cover' });
  });

  it.each([
    { fault: 'that did not arrive', drop: true, next: 'Renamed' },
    { fault: 'whose answer was lost', drop: 'after', next: undefined },
  ])('updates the new kitchen again after an update $fault', async ({ drop, next }) => {
    // The kitchen is made, but entering it fails. That leaves an attempt with a known id for the
    // updates below.
    await sandbox.control('POST', '/rules', { ...LOG_IN, http: 503 });
    await expect(create()).rejects.toThrow('GENERAL_ERROR');
    const [id] = await kitchens();
    await sandbox.control('POST', '/rules', { path: `/api/businesses/${id}`, drop });
    await expect(create('Renamed')).rejects.toThrow('GENERAL_ERROR');
    // In the second case the server already holds `Renamed` while the form is back at its first
    // name. If the attempt still counted that first form as held, the kitchen would be returned
    // without an update, under the wrong name.
    expect(await create(next)).toMatchObject({ id, businessName: formCalled(next).customName });
  });

  it('sends nothing while it cannot tell whether the kitchen is there', async () => {
    await sandbox.control('POST', '/rules', { path: CREATE, drop: 'after' });
    await expect(create()).rejects.toThrow('GENERAL_ERROR');
    // This rule has to outlast the whole next attempt, and is deleted by its id afterwards.
    const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { ...LOG_IN, http: 503, times: 0 });
    await expect(create()).rejects.toThrow('GENERAL_ERROR');
    await sandbox.control('DELETE', `/rules/${id}`);
    // Now the kitchens can be read, and the one made by the first request is found and taken up.
    await create();
    expect(await kitchens()).toHaveLength(1);
  });

  it('lets a host who leaves after a lost answer have the kitchen', async () => {
    await sandbox.control('POST', '/rules', { path: CREATE, drop: 'after' });
    await expect(create()).rejects.toThrow('GENERAL_ERROR');
    expect(await TestBed.inject(HostSession).hasKitchen()).toBe(true);
  });

  it.each([
    ['email_exists', 'EMAIL_ALREADY_IN_USE'],
    ['missing_fields', 'missing_fields'],
  ])('says why the server refuses: %s', async (code, message) => {
    await sandbox.control('POST', '/rules', { path: CREATE, code });
    await expect(create()).rejects.toThrow(message);
    // A refusal means that nothing was made, so the next attempt sends the request anew instead of
    // looking for a kitchen.
    await create();
    expect(await kitchens()).toHaveLength(1);
  });
});
