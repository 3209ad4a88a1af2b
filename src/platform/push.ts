import { Injectable, NgZone, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { newGUID } from '../base/new-guid';
import { LiveStream } from './live-stream';
import { Permissions } from './permissions';

/** A notification as the phone hands it over. */
export interface PushNotification {
  message: string;
  additionalData: { PUSH_PAYLOAD?: unknown; foreground: boolean; coldstart: boolean };
}

/** Notifications from the server. Not for plain browsers. */
@Injectable({ providedIn: 'root' })
export class Push {
  readonly notifications = new Subject<PushNotification>();
  /** The id under which the phone gets them: after each `register`, and whenever the phone changes it. */
  readonly registrations = new Subject<string>();

  private readonly zone = inject(NgZone);
  private readonly permissions = inject(Permissions);
  private readonly stream = SANDBOX ? inject(LiveStream) : undefined;
  private isListening = false;

  /** Registers this device, after asking the user if need be. Rejects if notifications are not allowed. */
  register(): Promise<void> {
    return this.stream ? this.registerWithSandbox(this.stream) : this.registerWithPhone();
  }

  async isEnabled(): Promise<boolean> {
    return (await this.permissions.status('notifications')) === 'authorized';
  }

  private async registerWithPhone(): Promise<void> {
    const { PushNotifications } = await import('@capacitor/push-notifications');
    const { receive } = await PushNotifications.requestPermissions();
    if (receive !== 'granted') throw new Error('Notifications are not allowed');
    if (!this.isListening) {
      this.isListening = true;
      await PushNotifications.addListener('registration', ({ value }) => {
        this.zone.run(() => this.registrations.next(value));
        // Whoever opens the app has seen them; the number on its icon goes, too.
        void PushNotifications.removeAllDeliveredNotifications();
      });
      await PushNotifications.addListener('pushNotificationReceived', (notice) =>
        this.announce(notice.body ?? '', notice.data?.PUSH_PAYLOAD, true),
      );
      await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
        this.announce(notification.body ?? '', notification.data?.PUSH_PAYLOAD, false),
      );
    }
    await PushNotifications.register();
  }

  private async registerWithSandbox(stream: LiveStream): Promise<void> {
    if ((await this.permissions.status('notifications')) === 'not_determined') {
      await this.permissions.request('notifications');
    }
    if (!(await this.isEnabled())) throw new Error('Notifications are not allowed');
    if (!this.isListening) {
      this.isListening = true;
      stream.on<SandboxPush>('push').subscribe((push) => void this.receive(push));
    }
    // All tabs are one phone: what came while none was open waits for the next.
    const { remember, remembered } = await import('./emulated/phone-memory');
    const phone = remembered('id') ?? newGUID();
    remember('id', phone);
    const reply = await fetch('/push/register', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ client: stream.client, phone }),
    });
    this.registrations.next(((await reply.json()) as { registrationId: string }).registrationId);
  }

  /** What arrives while nobody looks waits as a notice of the phone's, and counts when it is tapped. */
  private async receive({ message, payload, waited }: SandboxPush): Promise<void> {
    const isForeground = !waited && !document.hidden;
    if (!isForeground) {
      const { showSystemNotice } = await import('./emulated/system-notice');
      if (!(await showSystemNotice(message))) return;
    }
    this.announce(message, payload, isForeground);
  }

  private announce(message: string, payload: unknown, foreground: boolean): void {
    this.zone.run(() =>
      this.notifications.next({ message, additionalData: { PUSH_PAYLOAD: payload, foreground, coldstart: false } }),
    );
  }
}

interface SandboxPush {
  message: string;
  payload: string;
  waited: boolean;
}
