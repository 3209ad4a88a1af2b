import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { HostSession } from '../consumer/services/account/host-session';
import { UserSync } from '../consumer/services/account/user-sync';
import { HostApi } from '../consumer/services/backend/host-api';
import { PushNotificationService } from '../consumer/services/device/push-notification.service';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
import { Profile } from '../platform/profile';
import { PushRouter } from './push-router';
import { PushSetUp } from './push-set-up';

describe('PushSetUp', () => {
  const settled = () => new Promise((resolve) => setTimeout(resolve));
  const setUp = ({ isAndroid = true, isAuthorized = false }) => {
    const user = { permissions: { notification: { hasPermission: false } }, device: { token: '' } };
    const registrations = new Subject<string>();
    const $PushAction = new Subject<string>();
    const reported: string[] = [];
    const report = (side: string) => reported.push(`${side} ${user.device.token}`);
    const initialize = vi.fn(async () => registrations.next('first id'));
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(Profile, { isAndroid }),
        provide(UserService, { get: () => user, set: async () => undefined }),
        provide(PushNotificationService, { registrations, initialize }),
        provide(UserSync, { updateUserDevice: async () => report('customer') }),
        provide(HostApi, { isAuthorized }),
        provide(HostSession, { updateBizDevice: () => report('host') }),
        provide(SharedService, { $PushAction }),
        provide(PushRouter, { initPush: () => undefined, release: () => undefined }),
      ],
    });
    return { push: TestBed.inject(PushSetUp), user, registrations, $PushAction, reported, initialize };
  };

  it('reports the device under each id that the phone gives it, until the log-out', async () => {
    const { push, registrations, reported } = setUp({});
    await push.setupPush();
    await push.setupPush(); // on the return to the app
    registrations.next('changed id');
    await settled();
    expect(reported).toEqual(['customer first id', 'customer first id', 'customer changed id']);

    push.release();
    registrations.next('too late');
    await settled();
    expect(reported).toHaveLength(3);
  });

  it('reports the device of a host who is logged in already', async () => {
    const { push, reported } = setUp({ isAuthorized: true });
    await push.setupPush();
    await push.setupPush();
    await settled();
    expect(reported.sort()).toEqual(['customer first id', 'customer first id', 'host first id']);
  });

  it('waits on an iPhone until the user allows notifications', async () => {
    const { push, user, $PushAction, initialize } = setUp({ isAndroid: false });
    push.setPushInitListener();
    push.setPushInitListener(); // each probe arms it again
    await push.setupPush();
    expect(initialize).not.toHaveBeenCalled();

    user.permissions.notification.hasPermission = true;
    $PushAction.next('INIT');
    await settled();
    expect(initialize).toHaveBeenCalledTimes(1);
  });
});
