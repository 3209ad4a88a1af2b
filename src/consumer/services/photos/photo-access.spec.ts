/*
 * Checks which questions a user is asked before the phone's photos may be read, and what answer
 * the caller gets. The permission plugin, the profile and the alert are fakes; the helpers between
 * them are real, so the counts of `status` and `request` calls show the path taken. iOS and
 * Android share the simple cases and part ways once access was refused.
 */
import { TestBed } from '@angular/core/testing';
import { Permissions } from '../../../platform/permissions';
import { Profile } from '../../../platform/profile';
import { AlertService } from '../dialogs/alert.service';
import { SharedService } from '../state/shared.service';
import { PhotoAccess } from './photo-access';

describe('PhotoAccess', () => {
  const status = vi.fn();
  const request = vi.fn();
  const openSettings = vi.fn();
  const confirmAlert = vi.fn();

  function accessOn(platform: 'ios' | 'android' | 'web'): PhotoAccess {
    TestBed.configureTestingModule({
      providers: [
        { provide: Permissions, useValue: { status, request, openSettings } },
        { provide: Profile, useValue: { isIos: platform === 'ios', isMobileWeb: platform === 'web' } },
        { provide: AlertService, useValue: { confirmAlert } },
      ],
    });
    return TestBed.inject(PhotoAccess);
  }

  beforeEach(() => {
    // The fakes outlive a single test, so queued answers have to go. By default the settings open
    // and the user agrees to the alert.
    [status, request, openSettings, confirmAlert].forEach((fake) => fake.mockReset());
    openSettings.mockResolvedValue(undefined);
    confirmAlert.mockResolvedValue(undefined);
  });

  it.each(['ios', 'android'] as const)('asks on %s only if need be', async (platform) => {
    const access = accessOn(platform);
    status.mockResolvedValueOnce('authorized');
    expect(await access.checkCameraRollPermissions()).toBe('OK');
    expect(request).not.toHaveBeenCalled();

    // The status stays undecided, so the result hangs on the request: granted first, refused next.
    // A plain 'denied' leads to no alert on Android, where only 'denied_always' does. A status
    // that cannot be read ends in 'ERROR' without a question.
    status.mockResolvedValue('not_determined');
    request.mockResolvedValueOnce('authorized').mockResolvedValueOnce('denied');
    expect(await access.checkCameraRollPermissions()).toBe('OK');
    expect(await access.checkCameraRollPermissions()).toBe('ERROR');

    status.mockRejectedValue(new Error('no diagnostics'));
    expect(await access.checkCameraRollPermissions()).toBe('ERROR');
    expect(confirmAlert).not.toHaveBeenCalled();
  });

  it('asks nobody in a plain browser, whose file picker is open to all', async () => {
    expect(await accessOn('web').checkCameraRollPermissions()).toBe('OK');
    expect(status).not.toHaveBeenCalled();
  });

  it('looks again when the user comes back from the settings of an iPhone', async () => {
    status.mockResolvedValueOnce('denied').mockResolvedValue('authorized');
    const answer = accessOn('ios').checkCameraRollPermissions();
    const { $PageActions } = TestBed.inject(SharedService);
    // The check reaches its wait for the return after several asynchronous steps. An event sent
    // before it listens would be lost, and the test would hang.
    await vi.waitFor(() => expect($PageActions.observed).toBe(true));
    // Other page events must not end the wait: the status has still been read just once.
    $PageActions.next({ action: 'KEYBOARD_CLOSED' });
    expect(status).toHaveBeenCalledOnce();

    $PageActions.next({ action: 'RESUMED' });
    expect(await answer).toBe('OK');
  });

  // Android is not read again on return but requested again: 'denied_always' opens the settings,
  // the second request is granted, and the status read after it confirms this.
  it('asks an Android again while its settings are open', async () => {
    status.mockResolvedValueOnce('denied').mockResolvedValue('authorized');
    request.mockResolvedValueOnce('denied_always').mockResolvedValueOnce('authorized');
    expect(await accessOn('android').checkCameraRollPermissions()).toBe('OK');
    expect(openSettings).toHaveBeenCalledOnce();
  });

  // The two answers lead both platforms to the alert, iOS by its status and Android by its
  // request. The rejected alert stands for a no.
  it.each(['ios', 'android'] as const)('leaves it at that if the user of an %s wants no settings', async (platform) => {
    status.mockResolvedValue('denied');
    request.mockResolvedValue('denied_always');
    confirmAlert.mockRejectedValue(undefined);
    expect(await accessOn(platform).checkCameraRollPermissions()).toBe('ERROR');
    expect(openSettings).not.toHaveBeenCalled();
  });
});
