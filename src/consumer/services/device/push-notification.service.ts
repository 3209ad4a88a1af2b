import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { Profile } from '../../../platform/profile';
import { Push, type PushNotification } from '../../../platform/push';
import { webStorage } from '../../../platform/web-storage';
import { type IPushPayload, readPushPayload } from '../../interfaces/push-payload';

export interface IPushEvent {
  isForeground: boolean;
  isColdStart: boolean;
  payload: IPushPayload;
}

/** The app's contact with the phone's notifications. */
@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  readonly onPushReceived = new Subject<IPushEvent>();

  private readonly push = inject(Push);
  /** The id of this device, each time that the phone tells it. */
  readonly registrations = this.push.registrations;
  private readonly profile = inject(Profile);

  constructor() {
    this.push.notifications.subscribe((notification) => this.receive(notification));
    this.registrations.subscribe((id) => webStorage.setItem('deviceToken', id));
  }

  /** May be called on every start and return to the app. Rejects where there are no notifications. */
  async initialize(): Promise<void> {
    if (this.profile.isMobileWeb) throw new Error('No notifications in a browser');
    await this.push.register();
  }

  async hasPermission(): Promise<{ isEnabled: boolean }> {
    return { isEnabled: await this.push.isEnabled() };
  }

  parsePayload(raw: unknown): IPushPayload | undefined {
    return readPushPayload(raw);
  }

  private receive({ message, additionalData }: PushNotification): void {
    const payload = this.parsePayload(additionalData.PUSH_PAYLOAD);
    if (!payload) return;
    payload.msg = message;
    this.onPushReceived.next({
      isForeground: additionalData.foreground,
      isColdStart: additionalData.coldstart,
      payload,
    });
  }
}
