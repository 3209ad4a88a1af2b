import { Injectable, inject } from '@angular/core';
import { LocalNotifications } from '../../../platform/local-notifications';
import { CartManagerService } from './cart-manager.service';

const DELAY = 30_000;

/** Uncalled: a notice from the phone that menus wait in the cart. */
@Injectable({ providedIn: 'root' })
export class CartReminder {
  private readonly srvCart = inject(CartManagerService);
  private readonly notifications = inject(LocalNotifications);

  async scheduleNotification(): Promise<void> {
    if (!this.srvCart.getCurrentOrder().offers.length) return;
    const notice = { id: 1, title: 'Hurry Up!', text: 'Local Notifications on the way' };
    await this.notifications.schedule({ ...notice, at: new Date(Date.now() + DELAY) });
  }

  /** Takes back every notice that the app has planned. */
  async clearNotifications(): Promise<void> {
    await this.notifications.cancelAll();
  }
}
