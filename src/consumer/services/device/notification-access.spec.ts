import { TestBed } from '@angular/core/testing';
import { Permissions } from '../../../platform/permissions';
import { emptyUser } from '../../interfaces/default-user';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { NotificationAccess } from './notification-access';
import { PushNotificationService } from './push-notification.service';

describe('NotificationAccess', () => {
  const openSettings = vi.fn();
  const initialize = vi.fn();
  const hasPermission = vi.fn();
  const save = vi.fn();
  let user = emptyUser();
  let messages: string[];

  function ask(): Promise<void> {
    return TestBed.inject(NotificationAccess).openNotificationSetting();
  }

  beforeEach(() => {
    [openSettings, initialize, hasPermission, save].forEach((fake) => fake.mockReset().mockResolvedValue(undefined));
    user = emptyUser();
    messages = [];
    TestBed.configureTestingModule({
      providers: [
        { provide: Permissions, useValue: { openSettings } },
        { provide: PushNotificationService, useValue: { initialize, hasPermission } },
        { provide: UserService, useValue: { get: () => user, save } },
      ],
    });
    const { $PushAction, $PageActions } = TestBed.inject(SharedService);
    $PushAction.subscribe((action) => messages.push(action));
    $PageActions.subscribe(({ action }) => messages.push(action));
  });

  it('sets up notifications that are allowed', async () => {
    user.permissions.notification.hasPermission = true;
    await ask();
    expect(messages).toEqual(['INIT']);
    expect(initialize).not.toHaveBeenCalled();
  });

  it('does not wait for what the user does in the settings', async () => {
    user.permissions.notification.alreadyRequested = true;
    openSettings.mockRejectedValue(new Error('no settings'));
    await ask();
    expect(openSettings).toHaveBeenCalledOnce();
    expect(messages).toEqual([]);
  });

  it.each([
    { isEnabled: true, told: ['INIT', 'PUSH_ENABLED'] },
    { isEnabled: false, told: [] },
  ])('notes before the first question that it was asked, then the answer: $isEnabled', async ({ isEnabled, told }) => {
    initialize.mockImplementation(async () => {
      expect(user.permissions.notification.alreadyRequested).toBe(true);
      expect(save).toHaveBeenCalledOnce();
      if (!isEnabled) throw new Error('Notifications are not allowed');
    });
    hasPermission.mockResolvedValue({ isEnabled });
    await ask();
    expect(user.permissions.notification).toEqual({ hasPermission: isEnabled, alreadyRequested: true });
    expect(TestBed.inject(SharedService).showNotificationOffToast).toBe(!isEnabled);
    expect(messages).toEqual(told);
  });
});
