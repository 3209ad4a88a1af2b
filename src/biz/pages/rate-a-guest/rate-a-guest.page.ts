/*
 * Loads the guests of one menu, lets the host give each of them stars and a comment, and sends it
 * all. Taps go straight to rate, which changes the entries of lstCustomers, and continue passes
 * that list to GuestRatings. There are two ways out: close leaves without sending, continue leaves
 * once the server has taken every rating. Both end in leave, which notes on this device that the
 * menu is dealt with.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { PortraitComponent } from '../../../consumer/components/photo/portrait.component';
import { RatingFrame } from '../../../consumer/components/rating-frame/rating-frame.component';
import type { IMenuGuest } from '../../../consumer/interfaces/guest';
import { TimePipe } from '../../../consumer/pipes/time.pipe';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { keyboardMode } from '../../../consumer/services/device/keyboard-mode';
import { SoftKeyboard } from '../../../consumer/services/device/soft-keyboard';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { OrderSignals } from '../../../consumer/services/orders/order-signals';
import { Markers } from '../../../consumer/services/state/markers';
import { closePage } from '../../../navigation/close-page';
import { HostToastService } from '../../providers/host-toast.service';
import { GuestRatings, type RatedGuest, rate } from './guest-ratings';

/** Asks the host once for stars for the guests of a menu that was served. */
@Component({
  selector: 'page-rate-a-guest',
  imports: [IonIcon, PortraitComponent, RatingFrame, TimePipe, TranslatePipe],
  templateUrl: './rate-a-guest.page.html',
  styleUrl: './rate-a-guest.page.scss',
})
export class RateAGuestPage implements OnInit {
  /**
   * Has to be set before ngOnInit, which loads the guests by it.
   */
  menuId!: number;
  /** Callers pass them; the page loads them anew, with their menu. */
  customers: IMenuGuest[] = [];

  protected readonly stars = [1, 2, 3, 4, 5];
  protected readonly rate = rate;
  /**
   * Stays undefined until the guests have loaded, and so also tells continue whether there was
   * anything to rate.
   */
  protected offer?: { title: string; startDate: string };
  protected lstCustomers: RatedGuest[] = [];
  /**
   * True from the start, since loading begins as soon as the page is set up.
   */
  protected isRequesting = true;
  protected isSending = false;

  private readonly dismiss = closePage();
  private readonly hostMenus = inject(HostMenus);
  private readonly ratings = inject(GuestRatings);
  private readonly signals = inject(OrderSignals);
  private readonly srvToast = inject(HostToastService);
  private readonly markers = inject(Markers);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('body', { bar: false });
  }

  ngOnInit() {
    this.ga.trackView('RateAGuestPage');
    void this.loadGuests();
  }

  protected async close(): Promise<void> {
    // The keyboard is closed first, and the page goes only after that.
    await this.keyboard.closeKeyboard();
    await this.leave();
  }

  protected async continue(): Promise<void> {
    const { lstCustomers, menuId } = this;
    // Whoever saw no guests may be asked again on another device.
    if (!this.offer) return this.close();
    this.isSending = true;
    await this.keyboard.closeKeyboard();
    // A request without an answer rejects; here it counts like a refusal, so both end in the same
    // message.
    const areTaken = await this.ratings.send(lstCustomers).catch(() => false);
    this.isSending = false;
    // The page stays open with stars and comments kept. Another try sends the whole list again,
    // from the first guest on.
    if (!areTaken) return this.srvToast.say('GENERAL_ERROR');
    // Reached only when all ratings were taken. Closing without rating skips this signal and
    // leaves just the mark on this device.
    this.signals.savelastRatingIDToFirebase(menuId, '-RATE-A-GUEST');
    await this.leave();
  }

  /** The guests of this menu are not asked about again on this device. */
  private async leave(): Promise<void> {
    // Not waited for, so storing the mark does not delay the closing.
    void this.markers.saveLastCompletedMenu(this.menuId);
    await this.dismiss();
  }

  private async loadGuests(): Promise<void> {
    const reply = await answerTo(this.hostMenus.getGuests(this.menuId));
    // Cleared before the status is looked at, so loading also ends after a refusal or without a
    // reply.
    this.isRequesting = false;
    // offer stays undefined then, and continue simply closes the page.
    if (reply?.status !== 'ok') return;
    this.offer = reply.data.offer;
    // Copies each guest and starts at no stars, without a comment. A guest the host does not touch
    // is therefore sent with rating 0 and no comments entry.
    this.lstCustomers = reply.data.customers.map((guest) => ({ ...guest, gwRating: 0, showCommentBox: false }));
  }
}
