/*
 * Explains why notices are useful, opens the notification settings on request and closes. Both
 * ways out, asking and skipping, pass through the leave hook, which records for the user that the
 * question has been put.
 */
import { Component, inject } from '@angular/core';
import { NotificationAccess } from '../../consumer/services/device/notification-access';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { PermissionRequest } from './permission-request.component';

/** Uncalled: asks whether notices may be shown, on a page of its own. */
@Component({
  selector: 'page-ask-notification-permission',
  imports: [PermissionRequest],
  template: `
    <permission-request
      picture="illustration-notifications.svg"
      heading="TURN_ON_NOTIFICATION!"
      text="WE'LL_NNED_YOUR_PERMISSION_NOTIFY"
      button="YES_NOTIFY_ME"
      lastButton="NOTIFY_ME"
      (asked)="ask()"
      (skipped)="close()"
    />
  `,
})
export class AskNotificationPermissionPage {
  protected readonly close = closePage();
  private readonly notifications = inject(NotificationAccess);
  private readonly srvUser = inject(UserService);

  ionViewWillLeave() {
    const user = this.srvUser.get();
    // save takes no argument, so the flag has to be set on the very object that get hands out.
    user.isNotificationPersmissionAsked = true;
    this.srvUser.save();
  }

  protected async ask(): Promise<void> {
    // The page waits for this call to settle but doesn't look at its result.
    await this.notifications.openNotificationSetting();
    await this.close();
  }
}
