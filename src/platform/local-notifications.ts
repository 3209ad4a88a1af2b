import { Injectable } from '@angular/core';
import { LocalNotifications as Plugin } from '@capacitor/local-notifications';

interface LocalNotification {
  id: number;
  title: string;
  text: string;
  at: Date;
}

/** Uncalled: notices that the app gives itself at a later time. */
@Injectable({ providedIn: 'root' })
export class LocalNotifications {
  async schedule({ id, title, text, at }: LocalNotification): Promise<void> {
    await Plugin.schedule({ notifications: [{ id, title, body: text, schedule: { at } }] });
  }

  async cancelAll(): Promise<void> {
    const { notifications } = await Plugin.getPending();
    if (notifications.length) await Plugin.cancel({ notifications });
  }
}
