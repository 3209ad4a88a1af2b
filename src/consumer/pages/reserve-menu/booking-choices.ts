/*
 * Carries out the customer's taps on the booking page: each method opens a wheel, popover or page,
 * waits for the answer and writes it into the shared Booking. Nothing is written when the customer
 * closes a picker without choosing. Cards and addresses need an account, so a guest is led through
 * sign-up first, which then also sets off the search for the defaults. Those arrive late and give
 * way to whatever was chosen meanwhile. Just the address text and the state of the payment sheet
 * are kept here.
 */
import { Injectable, inject } from '@angular/core';
import { dayjs, fromServer } from '../../../base/dates';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import type { IMenuSlot } from '../../interfaces/offer';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import { SavedAddresses } from '../../services/account/saved-addresses';
import { SavedCards } from '../../services/account/saved-cards';
import { SignIn } from '../../services/account/sign-in';
import { AlertService } from '../../services/dialogs/alert.service';
import { HourWheel } from '../../services/dialogs/hour-wheel';
import { PopoverService } from '../../services/dialogs/popover.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { UserService } from '../../services/state/user.service';
import { Booking } from './booking';
import { hoursOf } from './booking-hours';

/** Where the customer chooses the hour, the payment and the address, and gets an account for them. */
@Injectable()
export class BookingChoices {
  /** As the address row shows it. */
  selectedAddress = '';
  /** The sheet with the two ways to pay is open. */
  isShowedPaymentMethods = false;

  private readonly booking = inject(Booking);
  private readonly srvUser = inject(UserService);
  private readonly savedCards = inject(SavedCards);
  private readonly savedAddresses = inject(SavedAddresses);
  private readonly signIn = inject(SignIn);
  private readonly modals = inject(Modals);
  private readonly wheel = inject(HourWheel);
  private readonly srvPopover = inject(PopoverService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly close = closePage();

  /** Takes the customer's default card and address, unless others are chosen by the time they are known. */
  async getDefaultInfo(): Promise<void> {
    // Not awaited, so the card and the address are looked up side by side. It stands before the
    // check for a delivery because a pickup needs a card too.
    void this.findDefaultCard();
    if (!this.booking.isDelivery) return;
    const address = await this.savedAddresses.getDefaultAddress();
    // Checked after the wait: an address chosen while the default was being fetched must not be
    // overwritten.
    if (!address || this.booking.shippingAddress) return;
    const { address1, address2, city, state } = address;
    this.takeAddress(address, [address1, address2, city, state]);
  }

  async setTime(): Promise<void> {
    const { menu, orderActionType, isDelivery, selectedTime, day } = this.booking;
    const hours = hoursOf(menu, orderActionType, day);
    if (!hours.length) return this.srvToast.say('PLEASE_SELECT_TIME_SLOT');

    // The booking keeps the label of the hour, not its row, so the row is found again by label. If
    // that hour is no longer offered, chosen is undefined.
    const chosen = hours.find(({ formattedTime }) => formattedTime === selectedTime);
    const hour = await this.wheel.choose(isDelivery ? 'DELIVER_AT' : 'SELECT_TIME', hours, chosen);
    // Without an answer the hour chosen before stays.
    if (hour) this.booking.chooseHour(hour);
  }

  /** Uncalled: guests who eat at the kitchen take one of its slots. */
  async openPopover(anchor: Element): Promise<void> {
    // The labels go on copies, so the menu's own slots stay unchanged. An end of 9:59 PM gets one
    // minute more and reads 10 PM. Whole hours are compared: a slot from 6 PM can be taken at 5:50
    // PM, but is disabled from 6:00 PM on.
    const slots = (this.booking.menu.offerSlots ?? []).map((slot) => {
      const start = fromServer(slot.dineInStart);
      const end = fromServer(slot.dineInEnd).add(1, 'minute');
      const labels = { _dineInStart: start.format('hh A'), _dineInEnd: end.format('hh A') };
      return { ...slot, ...labels, isDisabled: !this.booking.day.hour(start.hour()).isAfter(dayjs(), 'hour') };
    });
    // The index counts in the list built above, so its order must be kept. The first slot has
    // index 0, hence the comparison with undefined.
    await this.srvPopover.showTimeSelector(anchor, slots, (index) => {
      if (index !== undefined) this.selectTime(slots[index]);
    });
  }

  selectTime(slot: IMenuSlot): void {
    // A full slot is refused before anything is written, so an earlier choice survives the toast.
    if (!this.booking.chooseSlot(slot)) this.srvToast.say('NO_RESERVED_SEATS');
  }

  async changeCard(): Promise<void> {
    if (!(await this.hasAccount())) return;
    const { menu, paymentMethod, selectedCard } = this.booking;
    // The last digits go along only while a card is the chosen method, since selectedCard stays
    // filled after a change to cash.
    const answer = await this.modals.open('CreditCardsPage', {
      mode: 'SELECT',
      preSelect: selectedCard,
      selectPaymentMethod: true,
      selectedPayment: {
        descp: paymentMethod,
        last4cardNum: paymentMethod === 'credit_card' ? selectedCard?.last4 : undefined,
      },
      cashOnDeliveryActive: menu.cashOnDeliveryActive,
    });
    // The card is kept, so a later return to paying by card finds it again.
    if (answer === 'cash') this.booking.paymentMethod = 'cash';
    // Past this line the answer is a card. A page closed without a choice leaves method and card
    // as they were.
    if (typeof answer !== 'object') return;
    this.booking.paymentMethod = 'credit_card';
    this.booking.selectedCard = answer;
  }

  /** Uncalled: opens or closes the sheet with the two ways to pay, where there are two. */
  async changeMethod(): Promise<void> {
    if (!this.srvUser.isRegistered()) return;
    if (this.booking.menu.cashOnDeliveryActive) this.isShowedPaymentMethods = !this.isShowedPaymentMethods;
    else await this.changeCard();
  }

  /** For the back key. Answers whether the sheet was open. */
  closeMethods(): boolean {
    // Read before the reset, or the back key would be told that nothing was open.
    const wasOpen = this.isShowedPaymentMethods;
    this.isShowedPaymentMethods = false;
    return wasOpen;
  }

  setPaymentMethod(method: Booking['paymentMethod']): void {
    this.booking.paymentMethod = method;
    this.isShowedPaymentMethods = false;
    // Fills in the default card only where none is selected. Cash leaves the card untouched.
    if (method === 'credit_card') this.takeDefaultCard();
  }

  /** Uncalled: */
  async addCard(): Promise<void> {
    const answer = await this.modals.open('AddCardPage');
    if (answer?.status === 'OK' && answer.card) this.booking.selectedCard = answer.card;
  }

  async openAddressList(): Promise<void> {
    if (!(await this.hasAccount())) return;
    const address = await this.modals.open('ShippingAddressesPage', { mode: 'SELECT' });
    if (!address) return;
    // Written before the server is asked, so the choice doesn't wait for the reply. The text has
    // the two address lines only, while a default address also shows city and state.
    this.takeAddress(address, [address.address1, address.address2]);
    // It stays chosen for this order, whatever the server says.
    if (!address.isDefault && !(await this.savedAddresses.makeDefaultAddress(address)))
      this.srvToast.say('GENERIC_API_ERROR');
  }

  /** Lets a guest sign up. What needed the account goes on only if it answers true. */
  async openVerificationModal(): Promise<boolean> {
    // A promise settles once: the first report decides, and later calls of hear change nothing.
    const isLoggedIn = await new Promise<boolean>((resolve) => {
      // Reports again later, about the host's side of the account.
      const hear = ({ action }: { action?: string }) => resolve(action === 'CUSTOMER_LOGGED_IN');
      void this.signIn.openVerificationModal('', hear);
    });
    if (!isLoggedIn) return false;
    // Known only after sign-up: the guest turns out to be the host of this very menu. The page
    // closes, and false stops whatever was waiting for the account.
    if (this.booking.menu.chatId === this.srvUser.get().id) {
      await this.srvAlert.tell('YOU_CANNOT_YOUR_OWN_KITCHEN_ORDER');
      await this.close();
      return false;
    }
    // Not awaited, so the caller goes on at once. Defaults that arrive later don't replace a
    // choice made by then.
    void this.getDefaultInfo();
    return true;
  }

  private async hasAccount(): Promise<boolean> {
    return this.srvUser.isRegistered() || this.openVerificationModal();
  }

  private async findDefaultCard(): Promise<void> {
    // The cards are fetched only if no default is known yet. The default is then read from the
    // user again, not from what getAllCards returns.
    const isMissing = this.srvUser.isRegistered() && !this.srvUser.getDefaultPaymentMethod();
    if (isMissing) await this.savedCards.getAllCards();
    // Checked after the wait, as the customer may have changed to cash by then.
    if (this.booking.paymentMethod === 'credit_card') this.takeDefaultCard();
  }

  private takeDefaultCard(): void {
    this.booking.selectedCard ??= this.srvUser.getDefaultPaymentMethod();
  }

  private takeAddress(address: ISavedAddress, parts: string[]): void {
    this.booking.shippingAddress = address;
    // Empty parts are dropped first, so that 'A', '' and 'C' read "A, C" without a stray comma.
    this.selectedAddress = parts.filter(Boolean).join(', ');
  }
}
