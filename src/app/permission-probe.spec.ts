/*
 * Runs PermissionProbe against a fake iPhone, storage and user record, and checks what it notes,
 * which hints it sets and whether it waits for push permission. The fakes look at the variables
 * below on each call, so a test sets the phone's answers first and then calls checkPermissions.
 * Saving is the last step there, so isSaved tells whether the phone was asked at all.
 */
import { TestBed } from '@angular/core/testing';
import { Accounts } from '../consumer/services/account/accounts';
import { AppData } from '../consumer/services/backend/app-data';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { AppVersion } from '../consumer/services/device/app-version';
import { SharedService } from '../consumer/services/state/shared.service';
import { StorageService } from '../consumer/services/state/storage.service';
import { UserService } from '../consumer/services/state/user.service';
import { RootNav } from '../navigation/root-nav';
import { type PermissionStatus, Permissions } from '../platform/permissions';
import { Profile } from '../platform/profile';
import { PermissionProbe } from './permission-probe';
import { PushSetUp } from './push-set-up';

const MINUTE = 60_000;

describe('PermissionProbe', () => {
  // A name without a status makes the query reject, as on a phone that does not answer.
  let statuses: Record<string, PermissionStatus | undefined>;
  // In milliseconds. While it is undefined the storage rejects, and the probe has to ask the
  // phone.
  let lastFix: number | undefined;
  let isSaved: boolean;
  let isPushAwaited: boolean;
  let permissions: Record<'location' | 'notification', { hasPermission: boolean; alreadyRequested: boolean }>;
  // Shared by the tests and not reset between them. The test that compares it has both values
  // written anew first.
  const hints = { showLocationOffToast: false, showNotificationOffToast: false };
  let probe: PermissionProbe;

  beforeEach(() => {
    statuses = { location: 'authorized', notifications: 'authorized' };
    lastFix = undefined;
    isSaved = false;
    isPushAwaited = false;
    const unknown = () => ({ hasPermission: false, alreadyRequested: false });
    permissions = { location: unknown(), notification: unknown() };
    const status = async (name: string) => statuses[name] ?? Promise.reject(new Error('The phone does not say'));
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    // LastFix is the real one and gets its time through the fake StorageService. The services in
    // the last row are empty because checkPermissions calls none of them.
    TestBed.configureTestingModule({
      providers: [
        provide(Profile, { isMobileWeb: false, isIos: true }),
        provide(Permissions, { status }),
        provide(StorageService, { getItem: async () => lastFix ?? Promise.reject('ITEM_NOT_FOUND') }),
        provide(UserService, { get: () => ({ permissions }), save: async () => void (isSaved = true) }),
        provide(SharedService, hints),
        provide(PushSetUp, { setPushInitListener: () => (isPushAwaited = true) }),
        ...[GullwingApiService, AppData, AppVersion, Accounts, RootNav].map((token) => provide(token)),
      ],
    });
    probe = TestBed.inject(PermissionProbe);
  });

  // Only 'not_determined' means that the user was never asked; 'denied' is an answer, so
  // alreadyRequested is true for it.
  it.each([
    { status: 'not_determined', hasPermission: false, alreadyRequested: false },
    { status: 'denied', hasPermission: false, alreadyRequested: true },
    { status: 'authorized', hasPermission: true, alreadyRequested: true },
  ] as const)('notes what the phone allows: $status', async ({ status, ...noted }) => {
    statuses = { location: status, notifications: status };
    await probe.checkPermissions();
    expect(permissions).toEqual({ location: noted, notification: noted });
    // Both hints and the push listener hang on the same condition, that the status is not
    // 'authorized', so one value serves for all three.
    const isOff = !noted.hasPermission;
    expect(hints).toEqual({ showLocationOffToast: isOff, showNotificationOffToast: isOff });
    expect(isPushAwaited).toBe(isOff);
    expect(isSaved).toBe(true);
  });

  it('goes on when the phone does not tell', async () => {
    // Starts as granted, so that it is still true at the end only if the failed query overwrote
    // nothing. The notification starts as false and must turn true, which shows that the second
    // query runs after the first has failed.
    permissions.location = { hasPermission: true, alreadyRequested: true };
    statuses = { notifications: 'authorized' };
    await probe.checkPermissions();
    expect(permissions.location.hasPermission).toBe(true);
    expect(permissions.notification.hasPermission).toBe(true);
  });

  // The two rows lie on either side of FRESH_MINUTES.
  it.each([
    { minutes: 30, probes: false },
    { minutes: 130, probes: true },
  ])('asks the phone again $minutes minutes after the last position: $probes', async ({ minutes, probes }) => {
    // For 130 minutes this is 130 × 60,000 = 7,800,000 ms ago.
    lastFix = Date.now() - minutes * MINUTE;
    await probe.checkPermissions();
    expect(isSaved).toBe(probes);
  });
});
