/*
 * Leads a confirmed booking through its checks to a placed order. First come account, email, phone
 * and the choices still open, then a search for an earlier order of the same menu that got no
 * answer, then a fresh look at the offer, and only then the request is sent. Each stop tells the
 * customer why or opens what is needed, and ends the attempt. Because every step waits, the code
 * asks again and again whether the page still exists and whether this attempt is still the latest.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { dayjs, fromServer } from '../../../base/dates';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { RootNav } from '../../../navigation/root-nav';
import { EReservationStatus } from '../../interfaces/enums';
import type { IOrder } from '../../interfaces/order';
import { AppData } from '../../services/backend/app-data';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type IPosition, LocationService } from '../../services/device/location.service';
import { AlertService } from '../../services/dialogs/alert.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { OrderPlacing } from '../../services/orders/order-placing';
import { UnansweredOrders } from '../../services/orders/unanswered-orders';
import { Markers } from '../../services/state/markers';
import { UserService } from '../../services/state/user.service';
import { Booking } from './booking';
import { BookingChoices } from './booking-choices';
import { HouseRules } from './house-rules';

/** The road from CONFIRM to the order. Where it stops, every choice stays, and the customer can confirm again. */
@Injectable()
export class Checkout {
  /** The order is on its way: the page takes no touches. */
  isPlacingOrder = false;

  private readonly booking = inject(Booking);
  private readonly choices = inject(BookingChoices);
  private readonly rules = inject(HouseRules);
  private readonly unanswered = inject(UnansweredOrders);
  private readonly placing = inject(OrderPlacing);
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly appData = inject(AppData);
  private readonly srvLocation = inject(LocationService);
  private readonly markers = inject(Markers);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly rootNav = inject(RootNav);
  private readonly page = inject(DestroyRef);
  private readonly close = closePage();
  private isUnderWay = false;

  /**
   * Worked out at each reading, so it can turn true once the rules are loaded or false once the
   * user is verified.
   */
  get needsGovernmentId(): boolean {
    return this.rules.isGovernmentIDReq && !this.srvUser.get().isGovernmentIdVerified;
  }

  async confirm(): Promise<void> {
    // A second tap during the checks ends here. isPlacingOrder can't serve for that, as it is set
    // only after the checks, whose dialogs still need touches.
    if (this.isUnderWay) return;
    this.isUnderWay = true;
    try {
      if (!(await this.isReady())) return;
      this.isPlacingOrder = true;
      await this.placeOrder();
    } finally {
      // Runs after an early return or an error too; otherwise the customer could not confirm
      // again.
      this.isUnderWay = this.isPlacingOrder = false;
    }
  }

  /** Asks the customer for the first thing that is missing. */
  private async isReady(): Promise<boolean> {
    if (!this.srvUser.isRegistered()) {
      // Ends this attempt even if the sign-up succeeds, so the customer sees the defaults filled
      // in before confirming anew.
      await this.choices.openVerificationModal();
      return false;
    }
    // The phone page opens only once the email is verified, so the customer meets one request at a
    // time.
    if (!(await this.isEmailVerified()) || !(await this.isPhoneVerified())) return false;

    const { missingChoice } = this.booking;
    if (missingChoice === 'SELECT_PAYMENT_METHOD') {
      // Here the customer is taken straight to the cards. Even with a card chosen there, the
      // answer below is still no, as missingChoice was read before.
      await this.srvAlert.tell(missingChoice);
      await this.choices.changeCard();
    } else if (missingChoice) {
      this.srvToast.say(missingChoice);
    }
    return !missingChoice;
  }

  private async isEmailVerified(): Promise<boolean> {
    const user = this.srvUser.get();
    if (user.isEmailVerified) return true;
    this.srvLoader.showLoading();
    const isKnown = await this.appData.checkEmailVerification();
    this.srvLoader.hideLoading();
    // Verification is read from the user record fetched before the call, so that record has to be
    // updated in place. The call's own answer only selects the message.
    if (!user.isEmailVerified) this.srvAlert.tell(isKnown ? 'UNVERIFIED_EMAIL' : 'GENERAL_ERROR');
    return Boolean(user.isEmailVerified);
  }

  private async isPhoneVerified(): Promise<boolean> {
    if (this.srvUser.get().isPhoneVerified) return true;
    // Leaving the page in any other way counts as not verified.
    const isVerified = (await this.modals.open('PhoneAuthenticationPage')) === 'OK';
    if (!isVerified) this.srvToast.say('PLEASE_VERIFY_YOUR_NUMBER_FIRST');
    return isVerified;
  }

  private async placeOrder(): Promise<void> {
    const { what } = this;
    // Read before the first wait, so the same choice is compared with an earlier order and
    // recorded with the new one.
    const { menu, selectedCard, choice } = this.booking;
    const isLatest = this.unanswered.takeOver(what);
    let position: IPosition;
    try {
      // Both sides are reduced to the same marks, so an order on the server can be recognised as
      // the one sent from here.
      const earlier = await this.unanswered.find(what, (order) => marksOf(order.offerId, order));
      if (!isLatest()) return;
      // Who went back while it was looked for does not order any more.
      if (earlier && (this.page.destroyed || !(await this.placing.isWantedToo(choice, earlier))))
        return await this.showOrder(earlier.order);
      // Comes after the search, whose dialog may stay open for long, so price and hour are checked
      // shortly before the order goes out.
      if (!(await this.isOfferedAsShown())) return;
      position = await this.srvLocation.getCurrentLocation(undefined, true);
    } catch {
      // Nothing has been sent up to here, so a failed search, offer check or location can simply
      // be tried again.
      return this.srvToast.say('GENERAL_ERROR');
    }
    if (this.page.destroyed) return;

    void this.markers.setLastPayment(selectedCard);
    // Built only now, because the checks above may change the price or drop the hour, and request
    // needs an hour.
    const booking = this.booking.request(position.coords);
    const request = this.srvGW.reserveMenu(booking);
    const marks = marksOf(menu.id, booking);
    const order = await this.placing.place({ what, marks, choice, request }, isLatest);
    if (!order) return;
    // The menu record is shared with the pages beneath, which thereby see the order as pending.
    menu.offerStatus = EReservationStatus.PENDING;
    await this.showOrder(order);
  }

  /** Rejects if the server cannot tell. */
  private async isOfferedAsShown(): Promise<boolean> {
    // Has to come first, since needsGovernmentId depends on these rules.
    await this.rules.load();
    if (this.needsGovernmentId) return false; // the page asks for it from now on

    const { id, endDate } = this.booking.menu;
    const reply = await firstValueFrom(this.srvGW.getOfferById(id));
    // Caught in placeOrder, which shows the general error.
    if (reply.status !== 'ok') throw new Error('The menu is gone');
    if (this.page.destroyed) return false;
    // Compared by the minute: a menu that ends at 18:00 still passes at 18:00:40, but not at
    // 18:01. If it has ended, updateDay isn't called.
    if (fromServer(endDate).isBefore(dayjs(), 'minute') || this.booking.updateDay(reply.data)) {
      await this.srvAlert.tell('MENU_EXPIRED');
      await this.close();
      return false;
    }
    // The new price is already written to the menu when the alert appears, so confirming again
    // accepts it.
    if (this.booking.updatePrice(reply.data)) {
      this.srvAlert.tell('PRICE_HAS_CHANGED');
      return false;
    }
    const isTooLate = this.booking.dropPastHour();
    // The hour has just been cleared, so there is a missing choice to name.
    if (isTooLate) this.srvToast.say(this.booking.missingChoice!);
    return !isTooLate;
  }

  /** The order takes the place of this page, so that "back" leads to the dish. It also comes to who went back. */
  private async showOrder(order: IOrder): Promise<void> {
    const params = { order, offerTitle: this.booking.menu.offerTitle };
    if (this.page.destroyed) await this.rootNav.open('OrderDetailPage', params);
    else if (await this.stack.push('OrderDetailPage', params)) await this.close();
  }

  /** What is ordered here, for the orders without an answer. */
  private get what(): string {
    return `menu ${this.booking.menu.id}`;
  }
}

/** The same for a booking as it is sent and for the order that the server makes of it. */
function marksOf(
  menuId: number,
  order: Pick<IOrder, 'orderActionType' | 'dineInStart' | 'reservedSeats' | 'deliveryQuantity'>,
): string {
  const { orderActionType, dineInStart, reservedSeats, deliveryQuantity } = order;
  // The time becomes a number of milliseconds, so two spellings of the same moment match. A
  // delivery is sent with 0 seats, so its quantity counts instead: a delivery of 2 ends in 2, as
  // does a pickup of 2, and the order type tells them apart.
  return String([menuId, orderActionType, +fromServer(dineInStart), reservedSeats || deliveryQuantity]);
}
