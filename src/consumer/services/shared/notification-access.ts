import { Injectable } from '@angular/core';

/** The user's permission to send notifications. */
@Injectable({ providedIn: 'root' })
export class NotificationAccess {
  /** Leads the user to the system's question, or to its settings; resolves once that is done. */
  openNotificationSetting!: () => Promise<void>;
}
