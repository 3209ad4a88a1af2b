import { TestBed } from '@angular/core/testing';
import { type PermissionAnswer, Permissions } from '../../../platform/permissions';
import { Profile } from '../../../platform/profile';
import { emptyUser } from '../../interfaces/default-user';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { LocationAccess } from './location-access';

describe('LocationAccess', () => {
  const request = vi.fn();
  const openSettings = vi.fn();
  const save = vi.fn();
  let user = emptyUser();

  function access(isMobileWeb = false): LocationAccess {
    TestBed.configureTestingModule({
      providers: [
        { provide: Permissions, useValue: { request, openSettings } },
        { provide: Profile, useValue: { isMobileWeb } },
        { provide: UserService, useValue: { get: () => user, save } },
      ],
    });
    return TestBed.inject(LocationAccess);
  }

  beforeEach(() => {
    localStorage.clear();
    user = emptyUser();
    request.mockReset();
    openSettings.mockReset().mockResolvedValue(undefined);
    save.mockReset().mockResolvedValue(undefined);
  });

  it.each<{ answer: PermissionAnswer; status: string; allowed: boolean }>([
    { answer: 'authorized', status: 'OK', allowed: true },
    { answer: 'denied', status: 'ERROR', allowed: false },
  ])('notes that the system answered "$answer"', async ({ answer, status, allowed }) => {
    request.mockResolvedValue(answer);
    expect(await access().askLocationPermission(true)).toBe(status);
    expect(user.permissions.location).toEqual({ hasPermission: allowed, alreadyRequested: true });
    expect(save).toHaveBeenCalled();
    expect(TestBed.inject(SharedService).showLocationOffToast).toBe(!allowed);
    expect(localStorage.getItem('lastlocationTaken') !== null).toBe(allowed);
  });

  it('takes a question that fails for a refusal', async () => {
    request.mockRejectedValue(new Error('no diagnostics'));
    expect(await access().requestLocationPermission()).toBe('ERROR');
    expect(user.permissions.location).toEqual({ hasPermission: false, alreadyRequested: true });
  });

  it('changes nothing on the mobile web', async () => {
    expect(await access(true).askLocationPermission(true)).toBe('ERROR');
    expect(user).toEqual(emptyUser());
    expect(save).not.toHaveBeenCalled();
  });

  it('waits in the settings until the app has come back and looked', async () => {
    user.permissions.location.alreadyRequested = true;
    const answered = vi.fn();
    const answer = access().askLocationPermission(true).then(answered);
    const { $PageActions } = TestBed.inject(SharedService);
    await vi.waitFor(() => expect($PageActions.observed).toBe(true));

    $PageActions.next({ action: 'KEYBOARD_CLOSED' });
    await Promise.resolve();
    expect(answered).not.toHaveBeenCalled();
    $PageActions.next({ action: 'RESUMED' });
    await answer;
    expect(answered).toHaveBeenCalledWith('OK');
    expect($PageActions.observed).toBe(false);
    expect(request).not.toHaveBeenCalled();
  });

  it('goes on also when a phone says that its settings were open only once the user is back', async () => {
    user.permissions.location.alreadyRequested = true;
    const service = access();
    openSettings.mockImplementation(async () => TestBed.inject(SharedService).$PageActions.next({ action: 'RESUMED' }));
    expect(await service.askLocationPermission(true)).toBe('OK');
  });

  it('asks unforced only when the last position is old', async () => {
    localStorage.setItem('geolastlocationTaken', JSON.stringify(new Date()));
    expect(await access().askLocationPermission()).toBe('OK');
    expect(request).not.toHaveBeenCalled();
  });

  it.each([
    { hours: 0.5, told: 0 },
    { hours: 1.5, told: 1 },
    { hours: 2.6, told: 3 },
  ])('tells that the user agreed $told hours ago after $hours', async ({ hours, told }) => {
    vi.useFakeTimers({ now: 10 ** 12 });
    localStorage.setItem('lastlocationTaken', String(10 ** 12 - hours * 3_600_000));
    expect(await access().getLastLocationTakenTime()).toBe(told);
    vi.useRealTimers();
  });

  it('rejects when the user never agreed', async () => {
    await expect(access().getLastLocationTakenTime()).rejects.toBe('ERROR');
  });
});
