import { TestBed } from '@angular/core/testing';
import { SecureStore } from '../../../platform/secure-store';
import { emptyUser } from '../../interfaces/default-user';
import type { IUser } from '../../interfaces/user';
import { UserService } from './user.service';

describe('UserService', () => {
  let password: string | null;
  let isStoreLocked: boolean;

  /** The service as a new start of the app finds it. */
  function start(): UserService {
    const secureStore: Partial<SecureStore> = {
      get: async () => (isStoreLocked ? Promise.reject(new Error('locked')) : password),
      set: async (_name, secret) => (isStoreLocked ? Promise.reject(new Error('locked')) : void (password = secret)),
      remove: async () => void (password = null),
    };
    TestBed.resetTestingModule().configureTestingModule({
      providers: [{ provide: SecureStore, useValue: secureStore }],
    });
    return TestBed.inject(UserService);
  }

  const store = (user: unknown) => localStorage.setItem('USER', JSON.stringify(user));
  const stored = (): IUser => JSON.parse(localStorage.getItem('USER')!);

  beforeEach(() => {
    localStorage.clear();
    password = null;
    isStoreLocked = false;
  });

  it('brings the account back after a restart, its password from the secure store only', async () => {
    const first = start();
    await first.load();
    const user = first.get();
    Object.assign(user, {
      id: 7,
      firstName: 'Ana',
      oauthpassword: 'pass-1',
      accessToken: 'token-1',
      refreshToken: 'r-1',
    });
    await first.set(user);

    expect(localStorage.getItem('USER')).not.toMatch(/pass-1|token-1|r-1/);
    expect(user).toMatchObject({ oauthpassword: 'pass-1', accessToken: 'token-1' });

    const second = start();
    await second.load();
    expect(second.get()).toMatchObject({ id: 7, firstName: 'Ana', oauthpassword: 'pass-1', accessToken: null });
    expect(second.isUserLoaded).toBe(true);
  });

  it('keeps what another tab of the browser has saved', async () => {
    store({ ...emptyUser(), id: 7, thumbUrl: 'old.jpg' });
    password = 'pass-1';
    const users = start();
    await users.load();
    store({ ...stored(), thumbUrl: 'new.jpg', isHostModeOn: true });
    dispatchEvent(new StorageEvent('storage', { key: 'USER' }));
    await vi.waitFor(() => expect(users.get().thumbUrl).toBe('new.jpg'));
    await users.save();
    expect(stored()).toMatchObject({ thumbUrl: 'new.jpg', isHostModeOn: false });
    expect(users.get().oauthpassword).toBe('pass-1');
  });

  it('moves secrets that were stored in the clear out of the record', async () => {
    store({ ...emptyUser(), id: 7, oauthpassword: 'old-pass', accessToken: 'old-token' });
    const users = start();
    await users.load();
    expect(password).toBe('old-pass');
    expect(users.get().oauthpassword).toBe('old-pass');
    expect(stored()).toMatchObject({ id: 7, oauthpassword: null, accessToken: null });
  });

  it('starts anew when the password of the stored account is lost, and leaves the next one none of its data', async () => {
    store({ ...emptyUser(), id: 7, email: 'ana@example.com', localization: 'es' });
    localStorage.setItem('BUSINESSES', '[{"id":3}]');
    const users = start();
    await users.load();
    expect(users.isValidUser()).toBe(false);
    expect(users.isRegistered()).toBe(false);
    expect({ ...localStorage }).toEqual({ appLanguage: '"es"' });
  });

  it('keeps everything while the secure store fails', async () => {
    store({ ...emptyUser(), id: 7, email: 'ana@example.com' });
    localStorage.setItem('CART_ITEMS', '{}');
    password = 'pass-1';
    isStoreLocked = true;
    const users = start();
    await expect(users.load()).rejects.toThrow('locked');
    expect(Object.keys(localStorage).sort()).toEqual(['CART_ITEMS', 'USER']);

    isStoreLocked = false;
    await users.load();
    expect(users.get()).toMatchObject({ id: 7, oauthpassword: 'pass-1' });
  });

  it('leaves a new guest nothing of the password before, also where nothing can be stored', async () => {
    password = 'of somebody else';
    const users = start();
    await users.load();
    expect(password).toBeNull();

    Object.assign(users.get(), { id: 8, oauthpassword: 'pass-2' });
    isStoreLocked = true;
    await expect(users.set(users.get())).rejects.toThrow('locked');
    await users.save(); // a rejection would fail the test
    expect(localStorage.getItem('USER')).toBeNull();
    await users.load(); // on a change of mode
    expect(users.get()).toMatchObject({ id: 8, oauthpassword: 'pass-2' });
  });

  it.each([
    ['nothing', null],
    ['a broken text', '{"id":7,'],
    ['no record', '"USER"'],
    ['a list', '[]'],
  ])('takes the defaults when storage holds %s', async (_what, text) => {
    if (text) localStorage.setItem('USER', text);
    const users = start();
    await users.load();
    expect(users.get()).toMatchObject({ id: -1, loggedOut: true, collectType: 'pickup', config: { viewType: 'list' } });
    expect(users.getDndFrom().toString()).toBe('19:00');
    expect(users.isUserLoaded).toBe(false);
  });

  it('repairs what a stored record lacks and drops rejected identity photos', async () => {
    password = 'pass-1';
    const photos = { governmentIdPhotos: '["a"]', selfie: 'b' };
    store({ id: 7, collectType: '', ...photos, isGovernmentIdVerified: false });
    const rejected = start();
    await rejected.load();
    expect(rejected.get()).toMatchObject({ collectType: 'pickup', governmentIdPhotos: null, selfie: null });
    expect(rejected.get()).not.toHaveProperty('isGovernmentIdVerified');

    store({ id: 7, ...photos, isGovernmentIdVerified: null });
    const undecided = start();
    await undecided.load();
    expect(undecided.get()).toMatchObject(photos);
  });

  it("takes over the account of the app's first versions", async () => {
    const users = start();
    await users.load();
    const time = { hour: '21', minute: '05', second: 0, ampm: 'pm' };
    const old = {
      id: 7,
      authPassword: 'pass-1',
      appVersion: '0.9',
      viewType: 'fullView',
      distance: 'M',
      dndFrom: time,
    };
    localStorage.setItem('user', JSON.stringify({ ...old, doNotShowTutorailAgain: true, email: 'not taken over' }));
    await users.integrateOldUser();

    const { config, device, ...user } = users.get();
    expect(user).toMatchObject({ id: 7, oauthpassword: 'pass-1', email: null, loggedOut: true });
    expect(device).toMatchObject({ appVersion: '0.9', model: null });
    expect(config).toMatchObject({ showMainTutorial: false, viewType: 'list', units: { distance: 'meter' } });
    expect([users.getDndFrom().toString(), users.getDndTo().toString()]).toEqual(['21:05', '07:00']);
    expect(localStorage.getItem('USER')).toBeNull();
  });

  it('forgets account and password on a reset', async () => {
    const users = start();
    await users.set({ ...emptyUser(), id: 7, email: 'ana@example.com', oauthpassword: 'pass-1' });
    expect(users.isRegistered()).toBe(true);
    users.reset();
    expect(users.get()).toEqual(emptyUser());
    expect(password).toBeNull();
  });

  it('does not let a late answer bring a logged-out account back', async () => {
    const users = start();
    const former = users.get();
    Object.assign(former, { id: 7, oauthpassword: 'pass-1' });
    users.reset();
    await users.set(former);
    expect(users.get()).toEqual(emptyUser());
    expect(password).toBeNull();
  });

  it('tells the do-not-disturb window in UTC', () => {
    const users = start();
    users.setDefaultUser();
    const local = new Date();
    local.setHours(19, 0, 0, 0);
    expect(users.getDndFrom().toUtcString()).toBe(local.toISOString().slice(11, 16));
    users.reset();
    expect(users.getDndTo().toUtcString()).toBe('00:00');
  });
});
