import { TestBed } from '@angular/core/testing';
import { BusinessService } from '../../../biz/providers/business.service';
import { startSandbox } from '../../../testing/sandbox';
import { HostApi } from '../backend/host-api';
import { Badges } from '../state/badges';
import { BusinessManagerService } from '../state/business-manager.service';
import { SharedService } from '../state/shared.service';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';
import { HostSession } from './host-session';

const CHECK_STATUS = '/api/businesses/check-status';

describe('HostSession', () => {
  let sandbox: Awaited<ReturnType<typeof startSandbox>>;
  let host: HostSession;
  let srvBiz: BusinessService;
  let srvUser: UserService;
  let second: number;
  let announced: string[];

  beforeAll(async () => {
    sandbox = await startSandbox();
  });
  afterAll(() => sandbox.stop());
  afterEach(() => void vi.unstubAllEnvs());

  beforeEach(async () => {
    localStorage.clear();
    await sandbox.control('POST', '/reset', { seed: 'full' });
    const kitchen = { customerId: 1002, businessName: 'Second', businessCurrency: 'EUR' };
    second = (await sandbox.control<{ id: number }>('POST', '/state/kitchens', kitchen)).id;

    TestBed.configureTestingModule({ providers: [sandbox.provideHttp()] });
    host = TestBed.inject(HostSession);
    srvBiz = TestBed.inject(BusinessService);
    srvUser = TestBed.inject(UserService);
    const account = { id: 1002, email: 'host@example.com', oauthpassword: 'home-cooked', serialNumber: 'serial' };
    Object.assign(srvUser.get(), account);
    announced = [];
    TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => announced.push(action));
  });

  const selected = () => srvBiz.getAll().flatMap((kitchen) => (kitchen.selected ? kitchen.id : []));

  it('loads the kitchens, restores the active one and switches to another', async () => {
    await host.initBiz();
    expect(srvBiz.getAll().map(({ id }) => id)).toEqual([101, second]);
    expect(srvBiz.get()).toMatchObject({ id: 101, selected: true });
    expect(announced).toEqual(['ACTIVE_KITCHEN_CHANGED']);
    const { locationId } = srvBiz.getManager();

    await host.setActiveKitchen(srvBiz.getAll()[1], (state) => announced.push(state));
    expect(announced.slice(1)).toEqual(['ACTIVE_KITCHEN_UPDATED', 'BIZ_AUTH', 'OK', 'ACTIVE_KITCHEN_CHANGED']);
    expect(srvBiz.get()).toMatchObject({ id: second, businessName: 'Second', isLoading: false });
    expect(selected()).toEqual([second]);
    expect(srvBiz.getManager().activeBusinessId).toBe(second);
    expect(srvBiz.getManager().locationId).not.toBe(locationId);
  });

  it('starts with the clock of today, also if the log-in was before the change to summer time', async () => {
    vi.stubEnv('TZ', 'Asia/Karachi'); // UTC+05:00
    srvUser.get().timezoneOffset = 240;
    await host.initBiz();
    await expect.poll(() => sandbox.control('GET', '/state/kitchens/101')).toMatchObject({ timezoneOffset: 300 });
  });

  it('takes an "ok" for a switch, whatever comes with it', async () => {
    await host.initBiz();
    await sandbox.control('POST', '/rules', { path: '/api/business/managers/*', data: 'done' });
    expect(await host.updateActiveBusiness(second)).toBe('OK');
  });

  it('does not start for a customer without a kitchen', async () => {
    Object.assign(srvUser.get(), { id: 1001, email: 'customer@example.com' });
    await expect(host.initBiz()).rejects.toThrow('No Existing Business');
    expect(srvBiz.get().id).toBe(-1);
    await host.updatePendingOrders();
    expect(await sandbox.control('GET', `/requests?path=${CHECK_STATUS}`)).toEqual([]);
  });

  it('finds the kitchen once the log-in under way has ended, and after one that failed', async () => {
    const rule = await sandbox.control<{ id: number }>('POST', '/rules', { path: '/oauth/token', hold: true });
    void host.initBiz();
    const found = host.hasKitchen();
    await sandbox.control('POST', `/rules/${rule.id}/release`);
    expect(await found).toBe(true);
    expect(srvBiz.get().id).toBe(101);

    srvBiz.unload();
    await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 503 });
    await expect(host.initBiz()).rejects.toThrow();
    await sandbox.control('POST', '/rules', { path: CHECK_STATUS, drop: true });
    const asked = await Promise.allSettled([host.hasKitchen(), host.hasKitchen()]);
    expect(asked.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
    expect(await Promise.all([host.hasKitchen(), host.hasKitchen()])).toEqual([true, true]);
    expect(srvBiz.get().id).toBe(101);
    expect(announced).toEqual(['ACTIVE_KITCHEN_CHANGED', 'ACTIVE_KITCHEN_CHANGED']);
  });

  it('finds no kitchen only for a customer whom the server refuses as a host', async () => {
    Object.assign(srvUser.get(), { id: 1001, email: 'customer@example.com' });
    expect(await host.hasKitchen()).toBe(false);
  });

  it('keeps its log-in when asked to refuse a blocked account', async () => {
    const body = { access_token: 'blocked', 'as:is_active': 'False' };
    await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 200, body });
    expect(await host.bizAuth('host@example.com', 'home-cooked', true)).toBe('BLOCKED');
    expect(TestBed.inject(HostApi).isAuthorized).toBe(false);
    expect(await host.bizAuth('host@example.com', 'home-cooked', true)).toBe('OK');
  });

  describe('when a switch fails', () => {
    const states: string[] = [];

    beforeEach(async () => {
      states.length = 0;
      await host.initBiz();
    });

    const fail = async () => {
      const kitchen = srvBiz.getAll()[1];
      await expect(host.setActiveKitchen(kitchen, (state) => states.push(state))).rejects.toThrow();
      expect(kitchen.isLoading).toBe(false);
      expect(srvBiz.get().id).toBe(101);
      expect(selected()).toEqual([101]);
    };

    it('stays in the kitchen if the server refuses', async () => {
      await sandbox.control('POST', '/rules', { path: '/api/business/managers/*', code: 'kitchen_inactive' });
      await fail();
      expect(states).toEqual(['ACTIVE_KITCHEN_UPDATE_FAILED']);
    });

    it('goes back to the kitchen if the host cannot log in again', async () => {
      await sandbox.control('POST', '/rules', { path: '/oauth/token', http: 400, body: { error: 'invalid_grant' } });
      await fail();
      expect(states).toEqual(['ACTIVE_KITCHEN_UPDATED', 'BIZ_AUTH_FAILED']);
      await host.fetchBusinesses();
      expect(srvBiz.getManager().activeBusinessId).toBe(101);
    });
  });

  it('takes the mark from a kitchen that the server no longer names, and keeps no secrets', async () => {
    await TestBed.inject(BusinessManagerService).update({ id: 5, selected: true });
    const business = { id: 6, businessName: 'Kept', password: 'secret', accessToken: 'secret' };
    const manager = { id: 1, activeBusinessId: 6, password: 'secret', socialId: 'secret' };
    const info = { manager, businesses: [{ business, categories: [], pendingOrders: 0 }] };
    await host.kitchenCheckAndAuth();
    await sandbox.control('POST', '/rules', { path: CHECK_STATUS, data: { info } });

    expect(await host.fetchBusinesses()).toBe('OK');
    expect(srvBiz.getAll().map(({ id }) => id)).toEqual([5, 6]);
    expect(selected()).toEqual([6]);
    expect(JSON.stringify(localStorage)).not.toContain('secret');
  });

  it('counts the waiting orders of all kitchens', async () => {
    await host.initBiz();
    const businesses = [
      { business: { id: 101 }, pendingOrders: 1, deliveryOrders: 2, pickupOrders: 3 },
      { business: { id: second }, pendingOrders: 10, deliveryOrders: 20, pickupOrders: 30 },
    ];
    await sandbox.control('POST', '/rules', { path: CHECK_STATUS, data: { info: { businesses } } });

    expect(await host.updatePendingOrders()).toBe('OK');
    expect(TestBed.inject(Badges).objBadgeCounts).toMatchObject({
      pendingOrders: 11,
      deliveryOrderes: 22,
      pickupOrders: 33,
    });
    expect(srvBiz.get()).toMatchObject({ id: 101, businessName: "Omar's Home Kitchen", pickupOrders: 3 });
  });

  it('asks for the rating of a completed menu once', async () => {
    const srvStorage = TestBed.inject(StorageService);
    const last = () => srvStorage.getItem('LAST_COMPLETED_MENU').catch(() => undefined);
    const complete = (lastOfferCompletedId: number) =>
      sandbox.control('POST', '/rules', { path: CHECK_STATUS, data: { lastOfferCompletedId } });
    await host.kitchenCheckAndAuth();

    await complete(7);
    await host.fetchBusinesses();
    await vi.waitFor(async () => expect(await last()).toEqual({ id: 7, isRated: false, isProcessed: false }));

    const rated = { id: 7, isRated: true, isProcessed: true };
    await srvStorage.setItem('LAST_COMPLETED_MENU', rated);
    await complete(7);
    await host.fetchBusinesses();
    expect(await last()).toEqual(rated);
  });

  it('forgets an answer that comes after the log-out', async () => {
    await host.kitchenCheckAndAuth();
    const rule = await sandbox.control<{ id: number }>('POST', '/rules', { path: CHECK_STATUS, hold: true });
    const loaded = host.fetchBusinesses();
    srvUser.get().id = null;
    await sandbox.control('POST', `/rules/${rule.id}/release`);
    expect(await loaded).not.toBe('OK');
    expect(srvBiz.getAll()).toEqual([]);
  });
});
