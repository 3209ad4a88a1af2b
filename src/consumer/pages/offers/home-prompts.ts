import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { timer } from 'rxjs';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Profile } from '../../../platform/profile';
import { MessagesService } from '../../services/chat/messages.service';
import { LocationAccess } from '../../services/device/location-access';
import { NotificationAccess } from '../../services/device/notification-access';
import { PermissionChecks } from '../../services/device/permission-checks';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { Openers } from '../../services/dialogs/openers';
import { PopoverService } from '../../services/dialogs/popover.service';
import { Markers } from '../../services/state/markers';
import { UserService } from '../../services/state/user.service';
import { MenuFeed } from './menu-feed';

const FIRST_PROMPT_AFTER = 5_000;
const NEXT_PROMPT_AFTER = 15_000;

/** What the home tab asks its customer for: position, notifications, stars for the last order. */
@Injectable()
export class HomePrompts {
  /** The location button may show. */
  allowPermToast = true;

  private readonly permissions = inject(PermissionChecks);
  private readonly location = inject(LocationAccess);
  private readonly markers = inject(Markers);
  private readonly openers = inject(Openers);
  private readonly notifications = inject(NotificationAccess);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvMessages = inject(MessagesService);
  private readonly srvPopover = inject(PopoverService);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly profile = inject(Profile);
  private readonly feed = inject(MenuFeed);
  private readonly destroyRef = inject(DestroyRef);

  start(): void {
    void this.reqLocationPermission();
    this.later(FIRST_PROMPT_AFTER, () => this.askLocPopup());
  }

  /** Nothing is asked where the platform keeps no permissions. */
  async askLocPopup(): Promise<void> {
    const isAuthorised = await this.permissions.checkLocationPermission().catch(() => undefined);
    if (isAuthorised === undefined) return;

    const isMissing = !isAuthorised || !this.srvUser.get().permissions.location.hasPermission;
    const isAllowed = isMissing && (await this.ask('location', 'ALLOW_ACCESS', 'PLEASE_ALLOW_US_TO_LOCATION_TEXT'));
    this.later(NEXT_PROMPT_AFTER, () => this.askNotificationPopup());
    if (!isAllowed) return;

    await this.location.askLocationPermission(true);
    this.allowPermToast = false;
    await this.feed.refreshAll();
  }

  /** An order that was rated on another device is not asked about again. */
  async checkPendingOrderRating(): Promise<void> {
    const order = await this.markers.getLastCompletedOrder().catch(() => undefined);
    if (!order || order.isProcessed) return;
    const isRated = await this.srvMessages.isRated(order.id, '-RATE-A-KITCHEN').catch(() => true);
    if (!isRated && !this.destroyRef.destroyed) await this.openers.openRateAKitchen(order.id);
  }

  /** A button leads to the system's question; without one, customers who have shared their position are left alone. */
  async reqLocationPermission(isButton = false): Promise<void> {
    if (isButton) {
      await this.location.askLocationPermission(true);
      await this.feed.refreshAll();
      return;
    }
    if (this.srvUser.get().permissions.location.hasPermission) {
      this.allowPermToast = false;
      return;
    }
    const hours = await this.location.getLastLocationTakenTime().catch(() => Infinity);
    this.allowPermToast = hours > 1;
  }

  /** The same two questions as pages of their own. */
  async askForNotificationPermission(): Promise<void> {
    await this.modals.open('AskNotificationPermissionPage');
    await this.openLocationPermission();
  }

  async openLocationPermission(): Promise<void> {
    const callBackParams = (status: string) => {
      if (status !== 'OK') return;
      this.allowPermToast = false;
      void this.feed.refreshAll();
    };
    await this.stack.push('AskLocationPermissionPage', { callBackParams });
  }

  /** Explains the location button. */
  showTootlTip(button: Element): Promise<void> {
    const text = this.translate.instant('PLEASE_TAP_HERE_TO_YOUR_LOCATION');
    return this.srvPopover.showPopover(button, undefined, text);
  }

  private async askNotificationPopup(): Promise<void> {
    const isEnabled = await this.permissions.checkNotifcationPermission().catch(() => undefined);
    if (isEnabled === undefined || this.profile.isAndroid) return;

    const { isNotificationPersmissionAsked, permissions } = this.srvUser.get();
    const isNew = !isNotificationPersmissionAsked && !permissions.notification.hasPermission;
    if (isEnabled && !isNew) return;
    if (await this.ask('notifications', 'PUSH_NOTIFICATION', "WE'LL_NNED_YOUR_PERMISSION_NOTIFY")) {
      await this.notifications.openNotificationSetting();
    }
  }

  private ask(picture: string, heading: string, message: string): Promise<boolean> {
    const title = `<img class="quarter" src="assets/pictures/illustration-${picture}.svg" alt="">`;
    const options = { title, CancelText: 'CANCEL', ContinueText: 'ALLOW' };
    return isYes(this.srvAlert.customePopup(this.translate.instant(message), true, options, heading));
  }

  private later(milliseconds: number, prompt: () => Promise<void>): void {
    timer(milliseconds)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => void prompt());
  }
}
