import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { BusinessService } from '../../../biz/providers/business.service';
import { Modals } from '../../../navigation/modals';
import { RootNav } from '../../../navigation/root-nav';
import { HostApi } from '../backend/host-api';
import { BusinessManagerService } from '../state/business-manager.service';
import { SharedService } from '../state/shared.service';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';
import { Restarts } from './restarts';

describe('Restarts', () => {
  it('stays in the mode that could not be left', async () => {
    const user = { isHostModeOn: false };
    const setRoot = vi.fn();
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provide(UserService, { get: () => user, set: () => Promise.reject('NATIVE_WRITE_FAILED') }),
        provide(RootNav, { stack: { setRoot } }),
        ...[HostApi, BusinessService, BusinessManagerService, Modals, SharedService, StorageService].map((it) =>
          provide(it),
        ),
      ],
    });

    await expect(TestBed.inject(Restarts).switchMode(true, 'SWITCHING_TO_HOST_MODE')).rejects.toBeDefined();
    expect(user.isHostModeOn).toBe(false);
    expect(setRoot).not.toHaveBeenCalled();
  });
});
