/*
 * Runs `Restarts` with stubs around it and reads its effects from the user object, the root page
 * and the page actions. The stubs for what lies outside the app reject, which shows that a log-out
 * does not depend on them. `SharedService` is not stubbed, so the actions pass through the real
 * subject.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { BusinessService } from '../../../biz/providers/business.service';
import { Modals } from '../../../navigation/modals';
import { RootNav } from '../../../navigation/root-nav';
import { DocumentStore } from '../../../platform/document-store/document-store';
import { Files } from '../../../platform/files';
import { PhoneCodes } from '../../../platform/phone-codes';
import { SocialLogin } from '../../../platform/social-login';
import { HostApi } from '../backend/host-api';
import { BusinessManagerService } from '../state/business-manager.service';
import { SharedService } from '../state/shared.service';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';
import { AppLanguage } from './app-language';
import { HostSession } from './host-session';
import { Restarts } from './restarts';
import { UserSync } from './user-sync';

describe('Restarts', () => {
  // One object for both tests: `switchMode` changes it in place, and nothing sets it back.
  const user = { isHostModeOn: false };
  const setRoot = vi.fn();
  const reset = vi.fn();
  // Rejects anew on each call, so a caller that forgets to catch it would be noticed.
  const fail = async () => Promise.reject(new Error('no network'));
  let actions: string[];

  beforeEach(() => {
    vi.clearAllMocks();
    // Without a second argument the stub is an empty object. That is enough for `HostSession`: the
    // stubbed `HostApi` has no `isAuthorized`, so the log-out skips the host's device.
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    const nothing = async () => undefined;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provide(UserService, { get: () => user, save: nothing, reset }),
        provide(RootNav, { stack: { setRoot } }),
        provide(Modals, { closeAll: () => undefined }),
        provide(HostApi, { clearHeaders: () => undefined }),
        provide(BusinessService, { unload: () => undefined }),
        provide(BusinessManagerService, { clearMemory: () => undefined }),
        provide(StorageService, { clearAll: nothing }),
        provide(DocumentStore, { close: () => undefined }),
        provide(AppLanguage, { setAppLanguage: nothing }),
        provide(HostSession),
        provide(UserSync, { updateUserDevice: fail }),
        provide(Files, { clear: fail }),
        provide(SocialLogin, { logOut: fail }),
        provide(PhoneCodes, { signOut: fail }),
      ],
    });
    actions = [];
    // Subscribed before the test acts, so that the order of the actions is recorded from the first
    // one on.
    TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => actions.push(action));
  });

  it('switches to the other mode', async () => {
    await TestBed.inject(Restarts).switchMode(true, 'SWITCHING_TO_HOST_MODE');
    expect(user.isHostModeOn).toBe(true);
    // The progress page is set once, before the start-up is tried again.
    expect(setRoot).toHaveBeenCalledOnce();
    expect(actions).toEqual(['TRY_AGAIN_INITIALIZATION']);
  });

  it('logs out though nobody outside the app can be told', async () => {
    await TestBed.inject(Restarts).logout();
    expect(reset).toHaveBeenCalledOnce();
    // The first action goes out while the account is being left, the second only after the storage
    // is cleared and the user is reset.
    expect(actions).toEqual(['PREPARE_CUSTOMER_LOG_OUT', 'CUSTOMER_LOGGED_OUT']);
  });
});
