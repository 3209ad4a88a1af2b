/*
 * Times the questions of the home tab and acts on the answers. After start() the location question
 * opens by itself unless the customer taps the button first; its answer, yes or no, sets off the
 * wait for the notification question. Both wait until the page is in view and nobody is typing. A
 * yes to the location leads on to the system's request and then to a refresh of the menu feed. The
 * rating check stands apart and has to be called separately.
 */
import { DestroyRef, ElementRef, Injectable, NgZone, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { filter, take, timer } from 'rxjs';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Openings } from '../../../navigation/openings';
import { Profile } from '../../../platform/profile';
import { LocationAccess } from '../../services/device/location-access';
import { NotificationAccess } from '../../services/device/notification-access';
import { PermissionChecks } from '../../services/device/permission-checks';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { Openers } from '../../services/dialogs/openers';
import { PopoverService } from '../../services/dialogs/popover.service';
import { OrderSignals } from '../../services/orders/order-signals';
import { Markers } from '../../services/state/markers';
import { UserService } from '../../services/state/user.service';
import { MenuFeed } from './menu-feed';

/**
 * Counted from start().
 */
const FIRST_PROMPT_AFTER = 5_000;
/**
 * Counted from the answer to the location question, not from the start.
 */
const NEXT_PROMPT_AFTER = 15_000;
/**
 * How often to look again when the page was covered or the customer was typing.
 */
const LOOK_AGAIN_AFTER = 1_000;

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
  private readonly signals = inject(OrderSignals);
  private readonly srvPopover = inject(PopoverService);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly profile = inject(Profile);
  private readonly feed = inject(MenuFeed);
  private readonly destroyRef = inject(DestroyRef);
  private readonly zone = inject(NgZone);
  /**
   * The element of the component that provides this service. Without such a component there is no
   * ElementRef to inject, so the service cannot be provided for the whole app.
   */
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Keeps a question from opening while one under the same name is still open or waiting.
   */
  private readonly questions = new Openings();
  private isLocationAsked = false;

  /**
   * Neither call is awaited: the state of the button is settled soon, while the question waits for
   * its time.
   */
  start(): void {
    void this.reqLocationPermission();
    void this.askUnlessAsked();
  }

  async askLocPopup(): Promise<void> {
    // Set before the first await, so that the planned question stays away even while this one is
    // still open.
    this.isLocationAsked = true;
    const answer = await this.questions.once('location', () => this.askForLocation());
    if (answer === undefined) return;

    // Not awaited, so a yes to the location is acted on at once. It stands before the check of the
    // answer because a no leads to this question too. The wait is inside the guarded part, so a
    // second tap cannot plan another one.
    void this.questions.once('notifications', async () => {
      await this.whenAtRest(NEXT_PROMPT_AFTER);
      await this.askNotificationPopup();
    });
    if (!answer) return;

    // The feed is refreshed only after this request is through, as its menus depend on the
    // position.
    await this.location.askLocationPermission(true);
    this.allowPermToast = false;
    await this.feed.refreshAll();
  }

  /** An order that was rated on another device is not asked about again. */
  async checkPendingOrderRating(): Promise<void> {
    const order = await this.markers.getLastCompletedOrder().catch(() => undefined);
    if (!order || order.isProcessed) return;
    // If the answer cannot be had, the order counts as rated: better no question than a second
    // one.
    const isRated = await this.signals.isRated(order.id, '-RATE-A-KITCHEN').catch(() => true);
    // The page may have gone during the request, and then nothing should open over another one.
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
    // A time that cannot be read counts as endlessly long ago, so the button may show.
    const hours = await this.location.getLastLocationTakenTime().catch(() => Infinity);
    // A position shared 1 hour ago still hides the button; at 2 hours it may show again.
    this.allowPermToast = hours > 1;
  }

  /** Uncalled: the same two questions as pages of their own. */
  async askForNotificationPermission(): Promise<void> {
    await this.modals.open('AskNotificationPermissionPage');
    await this.openLocationPermission();
  }

  async openLocationPermission(): Promise<void> {
    // Runs when the pushed page reports back. Any status but OK leaves the button and the feed as
    // they are.
    const callBackParams = (status: string) => {
      if (status !== 'OK') return;
      this.allowPermToast = false;
      void this.feed.refreshAll();
    };
    await this.stack.push('AskLocationPermissionPage', { callBackParams });
  }

  /** Uncalled: explains the location button. */
  showTootlTip(button: Element): Promise<void> {
    const text = this.translate.instant('PLEASE_TAP_HERE_TO_YOUR_LOCATION');
    return this.srvPopover.showPopover(button, undefined, text);
  }

  /** The customer may have been faster and tapped the location button. */
  private async askUnlessAsked(): Promise<void> {
    await this.whenAtRest(FIRST_PROMPT_AFTER);
    if (!this.isLocationAsked) await this.askLocPopup();
  }

  /** Whether the customer agrees just now; undefined where the platform keeps no permissions. */
  private async askForLocation(): Promise<boolean | undefined> {
    const isAuthorised = await this.permissions.checkLocationPermission().catch(() => undefined);
    if (isAuthorised === undefined) return undefined;
    // Both the device and the user's record have to say yes. If they do, the result is false
    // without a question, and the caller goes on to notifications only.
    const isMissing = !isAuthorised || !this.srvUser.get().permissions.location.hasPermission;
    return isMissing && this.ask('location', 'ALLOW_ACCESS', 'PLEASE_ALLOW_US_TO_LOCATION_TEXT');
  }

  private async askNotificationPopup(): Promise<void> {
    const isEnabled = await this.permissions.checkNotifcationPermission().catch(() => undefined);
    if (isEnabled === undefined || this.profile.isAndroid) return;

    const { isNotificationPersmissionAsked, permissions } = this.srvUser.get();
    // Asked when the device has notifications off, or when it has them on but the user's record
    // shows neither an earlier question nor a permission.
    const isNew = !isNotificationPersmissionAsked && !permissions.notification.hasPermission;
    if (isEnabled && !isNew) return;
    if (await this.ask('notifications', 'PUSH_NOTIFICATION', "WE'LL_NNED_YOUR_PERMISSION_NOTIFY")) {
      await this.notifications.openNotificationSetting();
    }
  }

  private ask(picture: string, heading: string, message: string): Promise<boolean> {
    const title = `<img class="quarter" src="assets/pictures/illustration-${picture}.svg" alt="">`;
    const options = { title, CancelText: 'CANCEL', ContinueText: 'ALLOW' };
    // The popup's outcome becomes a plain yes or no; cancelling gives false instead of an error.
    return isYes(this.srvAlert.customePopup(this.translate.instant(message), true, options, heading));
  }

  /** After this time, as soon as the customer sees the home tab and types nothing. Never, once the page has gone. */
  private whenAtRest(milliseconds: number): Promise<void> {
    // With 5000 the first look is after 5 seconds, then one each second until the page is at rest.
    // If the page is destroyed first, the stream ends without a value and the promise stays
    // pending, so whatever awaits it does not go on.
    const atRest = timer(milliseconds, LOOK_AGAIN_AFTER).pipe(
      takeUntilDestroyed(this.destroyRef),
      filter(() => this.isAtRest()),
      take(1),
    );
    // Outside Angular's zone, so that looking every second does not set off change detection in
    // the whole app.
    return new Promise((resolve) => this.zone.runOutsideAngular(() => atRest.subscribe(() => resolve())));
  }

  private isAtRest(): boolean {
    const isTyping = document.activeElement?.matches('input, textarea');
    // Whatever lies over the middle of the screen, such as a dialog or another page, is found
    // instead of this page and puts the question off. If nothing is found there, contains(null) is
    // false as well.
    return !isTyping && this.page.contains(document.elementFromPoint(innerWidth / 2, innerHeight / 2));
  }
}
