import { Injectable, inject } from '@angular/core';
import { Permissions } from '../../../platform/permissions';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { PushNotificationService } from './push-notification.service';

/** The user's permission to send notifications. */
@Injectable({ providedIn: 'root' })
export class NotificationAccess {
  private readonly srvUser = inject(UserService);
  private readonly srvPush = inject(PushNotificationService);
  private readonly diagnostic = inject(Permissions);
  private readonly srvShared = inject(SharedService);

  /**
   * Leads the user to the system's question, or to its settings if that was asked before, without waiting there. There
   * is no answer where nobody can tell what the user chose, as in a plain browser.
   */
  async openNotificationSetting(): Promise<void> {
    const { hasPermission, alreadyRequested } = this.srvUser.get().permissions.notification;
    if (hasPermission) this.srvShared.$PushAction.next('INIT');
    else if (alreadyRequested) await this.diagnostic.openSettings().catch(() => undefined);
    else await this.setNotificationListner();
  }

  /** The push service makes the system ask. */
  private async setNotificationListner(): Promise<void> {
    const user = this.srvUser.get();
    user.permissions.notification.alreadyRequested = true;
    await this.srvUser.save();
    await this.srvPush.initialize().catch(() => undefined);
    await this.onNotificationChangedEvent();
  }

  private async onNotificationChangedEvent(): Promise<void> {
    const { isEnabled } = await this.srvPush.hasPermission().catch(() => new Promise<never>(() => undefined));
    Object.assign(this.srvUser.get().permissions.notification, { hasPermission: isEnabled, alreadyRequested: true });
    this.srvShared.showNotificationOffToast = !isEnabled;
    if (!isEnabled) return;
    this.srvShared.$PushAction.next('INIT');
    this.srvShared.$PageActions.next({ action: 'PUSH_ENABLED' });
  }
}
