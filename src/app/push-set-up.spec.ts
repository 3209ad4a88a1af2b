/*
 * Checks when the device is registered for pushes and to whom its id is reported. The setUp helper
 * builds PushSetUp on stubs and returns the handles that play the phone: a permission status that
 * can change, a Subject of registration ids and the Subject that asks for setup. Reports are
 * collected as text, side first and then the id, so one list shows the receiver, the id and the
 * number of reports.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { HostSession } from '../consumer/services/account/host-session';
import { UserSync } from '../consumer/services/account/user-sync';
import { HostApi } from '../consumer/services/backend/host-api';
import { PushNotificationService } from '../consumer/services/device/push-notification.service';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
import { type PermissionStatus, Permissions } from '../platform/permissions';
import { Profile } from '../platform/profile';
import { PushRouter } from './push-router';
import { PushSetUp } from './push-set-up';

describe('PushSetUp', () => {
  // A zero timer fires after the promise steps that are already under way, so reports started
  // without await are in the list by then.
  const settled = () => new Promise((resolve) => setTimeout(resolve));
  const setUp = ({ isAndroid = true, isAuthorized = false, status = 'authorized' as PermissionStatus }) => {
    const permissions = { status };
    const user = { device: { token: '' } };
    const registrations = new Subject<string>();
    const $PushAction = new Subject<string>();
    const reported: string[] = [];
    // Reads the token at the moment of the report, so the expected texts also prove that the new
    // id was put on the user before anyone was told.
    const report = (side: string) => reported.push(`${side} ${user.device.token}`);
    // The id is sent during initialize itself. A Subject does not replay, so the id would be lost
    // if PushSetUp subscribed after that call.
    const initialize = vi.fn(async () => registrations.next('first id'));
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(Profile, { isAndroid }),
        provide(Permissions, { status: async () => permissions.status }),
        provide(UserService, { get: () => user, save: async () => undefined }),
        provide(PushNotificationService, { registrations, initialize }),
        provide(UserSync, { updateUserDevice: async () => report('customer') }),
        provide(HostApi, { isAuthorized }),
        provide(HostSession, { updateBizDevice: () => report('host') }),
        provide(SharedService, { $PushAction }),
        provide(PushRouter, { initPush: () => undefined, release: () => undefined }),
      ],
    });
    return { push: TestBed.inject(PushSetUp), permissions, registrations, $PushAction, reported, initialize };
  };

  it('reports the device under each id that the phone gives it, until the log-out', async () => {
    const { push, registrations, reported } = setUp({});
    await push.setupPush();
    await push.setupPush(); // on the return to the app
    registrations.next('changed id');
    await settled();
    // Each setup brings 'first id' once, and the customer's side is told each time. 'changed id'
    // appears once, which shows that the second setup replaced the first subscription.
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
    // The host is reported once: at first the stored token differs from 'first id', at the second
    // setup it is equal. Sorting keeps the test independent of the order of the two sides.
    expect(reported.sort()).toEqual(['customer first id', 'customer first id', 'host first id']);
  });

  it('asks an iPhone, not the record, whether the user allows notifications', async () => {
    const phone = setUp({ isAndroid: false, status: 'denied' });
    await phone.push.setupPush();
    expect(phone.initialize).not.toHaveBeenCalled();

    phone.permissions.status = 'authorized';
    // This works after a denied first attempt because setupPush starts to listen for 'INIT' before
    // it looks at the permission.
    phone.$PushAction.next('INIT');
    await settled();
    expect(phone.initialize).toHaveBeenCalledTimes(1);
  });

  it.each([
    { status: 'not_determined', isAndroid: true, registers: 1 },
    { status: 'denied', isAndroid: true, registers: 0 },
    { status: 'not_determined', isAndroid: false, registers: 0 },
  ] as const)('lets only an Android ask the user, and once: $status, $isAndroid', async ({ registers, ...phone }) => {
    // Setup goes on to initialize for an open question on an Android, but stops there on other
    // phones. A denial stops it on an Android as well.
    const { push, initialize } = setUp(phone);
    await push.setupPush();
    expect(initialize).toHaveBeenCalledTimes(registers);
  });
});
