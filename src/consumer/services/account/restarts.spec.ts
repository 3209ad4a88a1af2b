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
import { HostSession } from './host-session';
import { Restarts } from './restarts';
import { UserSync } from './user-sync';

it('switches to the other mode', async () => {
  const user = { isHostModeOn: false };
  const setRoot = vi.fn();
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      provide(UserService, { get: () => user, save: async () => undefined }),
      provide(RootNav, { stack: { setRoot } }),
      provide(Modals, { closeAll: () => undefined }),
      ...[HostApi, HostSession, UserSync, BusinessService, BusinessManagerService, StorageService].map((it) =>
        provide(it),
      ),
    ],
  });
  const actions: string[] = [];
  TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => actions.push(action));

  await TestBed.inject(Restarts).switchMode(true, 'SWITCHING_TO_HOST_MODE');
  expect(user.isHostModeOn).toBe(true);
  expect(setRoot).toHaveBeenCalledOnce();
  expect(actions).toEqual(['TRY_AGAIN_INITIALIZATION']);
});
