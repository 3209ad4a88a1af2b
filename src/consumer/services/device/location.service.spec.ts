import { TestBed } from '@angular/core/testing';
import { Permissions } from '../../../platform/permissions';
import { Position } from '../../../platform/position';
import { Profile } from '../../../platform/profile';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { LocationService } from './location.service';

const MINUTE = 60_000;
const STORED = { latitude: 45.5, longitude: -122.6 };
const MEASURED = { latitude: 40.7, longitude: -74, accuracy: 12 };

describe('LocationService', () => {
  const take = vi.fn();
  const isLocationOn = vi.fn();
  const openLocationSettings = vi.fn();
  const confirmAlert = vi.fn();
  const location = { hasPermission: true, alreadyRequested: true };

  function serviceOn(platform: 'android' | 'ios' | 'web'): LocationService {
    const profile = { isMobileWeb: platform === 'web', isAndroid: platform === 'android', isIos: platform === 'ios' };
    TestBed.configureTestingModule({
      providers: [
        { provide: Position, useValue: { take } },
        { provide: Permissions, useValue: { isLocationOn, openLocationSettings } },
        { provide: Profile, useValue: profile },
        { provide: AlertService, useValue: { confirmAlert } },
        { provide: UserService, useValue: { get: () => ({ ...STORED, permissions: { location } }) } },
      ],
    });
    return TestBed.inject(LocationService);
  }

  const keptFix = () => localStorage.getItem('geolastlocationTaken');

  beforeEach(() => {
    vi.useFakeTimers({ now: new Date('2026-03-01T12:00:00Z') });
    localStorage.clear();
    location.hasPermission = true;
    take.mockReset().mockResolvedValue({ coords: MEASURED, timestamp: 1 });
    isLocationOn.mockReset().mockResolvedValue(true);
    openLocationSettings.mockReset().mockResolvedValue(undefined);
    confirmAlert.mockReset().mockResolvedValue(undefined);
  });
  afterEach(() => vi.useRealTimers());

  it.each(['android', 'ios'] as const)('measures nothing on %s without the permission', async (platform) => {
    location.hasPermission = false;
    const service = serviceOn(platform);
    expect((await service.getCurrentLocation({}, true)).coords).toMatchObject(STORED);
    expect(take).not.toHaveBeenCalled();
  });

  it('asks the browser whatever the permission flags say, and makes do with the stored position', async () => {
    location.hasPermission = false;
    const service = serviceOn('web');
    const { latitude, longitude } = MEASURED;
    expect((await service.getCurrentLocation()).coords).toMatchObject({ latitude, longitude, accuracy: 0 });

    take.mockRejectedValue({ code: 1, message: 'User denied Geolocation' });
    expect((await service.getCurrentLocation({}, true)).coords).toMatchObject(STORED);
  });

  it.each(['android', 'web'] as const)('remembers on %s for two hours where it was', async (platform) => {
    const { latitude, longitude } = MEASURED;
    const where = async (isForced = false) => {
      TestBed.resetTestingModule(); // the app starts again
      return (await serviceOn(platform).getCurrentLocation({}, isForced)).coords;
    };
    await where();
    vi.setSystemTime(Date.now() + 2 * MINUTE - 1);
    expect(await where()).toMatchObject({ latitude, longitude });
    expect(take).toHaveBeenCalledTimes(1);
    await where(true);
    expect(take).toHaveBeenCalledTimes(2);

    take.mockRejectedValue(new Error('no signal'));
    vi.setSystemTime(Date.now() + 120 * MINUTE);
    expect(await where()).toMatchObject({ latitude, longitude });
    expect(take).toHaveBeenCalledTimes(3);
    vi.setSystemTime(Date.now() + MINUTE);
    expect(await where()).toMatchObject(STORED);
  });

  it('gives Android five seconds', async () => {
    const service = serviceOn('android');
    expect((await service.getCurrentLocation()).coords).toBe(MEASURED);
    expect(take).toHaveBeenCalledWith({ enableHighAccuracy: true, timeout: 5000 });

    localStorage.clear();
    take.mockRejectedValue(new Error('too late'));
    expect((await service.getCurrentLocation()).coords).toMatchObject(STORED);
    expect(confirmAlert).not.toHaveBeenCalled();
  });

  it('offers the settings of an Android that measures no position', async () => {
    isLocationOn.mockResolvedValue(false);
    const service = serviceOn('android');
    confirmAlert.mockRejectedValueOnce(undefined);
    expect((await service.getCurrentLocation()).coords).toMatchObject(STORED);
    await vi.advanceTimersByTimeAsync(1000);
    expect(openLocationSettings).not.toHaveBeenCalled();

    await service.getCurrentLocation();
    await vi.advanceTimersByTimeAsync(99);
    expect(openLocationSettings).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(openLocationSettings).toHaveBeenCalled();
  });

  it('measures on an iPhone when the last time is more than 120 whole minutes ago, or on demand', async () => {
    const service = serviceOn('ios');
    expect((await service.getCurrentLocation()).coords).toBe(MEASURED);
    expect(keptFix()).toBe('"2026-03-01T12:00:00.000Z"');

    vi.setSystemTime(Date.now() + 121 * MINUTE - 1);
    const { latitude, longitude } = MEASURED;
    expect((await service.getCurrentLocation()).coords).toMatchObject({ latitude, longitude });
    expect(take).toHaveBeenCalledTimes(1);
    expect((await service.getCurrentLocation({}, true)).coords).toBe(MEASURED);

    vi.setSystemTime(Date.now() + 121 * MINUTE);
    expect((await service.getCurrentLocation()).coords).toBe(MEASURED);
    expect(take).toHaveBeenCalledTimes(3);
    expect(service.getPosition()?.coords).toBe(MEASURED);
  });

  it('says when an iPhone cannot tell', async () => {
    const failure = new Error('no signal');
    take.mockRejectedValue(failure);
    await expect(serviceOn('ios').getCurrentLocation()).rejects.toBe(failure);
    expect(keptFix()).toBeNull();
  });
});
