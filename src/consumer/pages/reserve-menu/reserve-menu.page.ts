/*
 * Runs the screen on which a single menu is ordered. The opener sets the inputs, and ngOnInit
 * passes them on to Booking, which holds the order's values, and to HouseRules, which works out
 * whether the kitchen wants a verified ID. From then on the page mostly moves quantities within
 * Booking's limits, picks texts and leads to other pages. Booking has to be opened before its day
 * is read, and the rules before they are loaded.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { onBackKey } from '../../../navigation/on-back-key';
import { fetchWhenIdle } from '../../../navigation/pages';
import { BusyDirective } from '../../components/busy/busy.directive';
import { PhotoDirective } from '../../components/photo/photo.directive';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import { EOrderActionType } from '../../interfaces/enums';
import type { IOffer } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import type { IUser } from '../../interfaces/user';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { DayPipe } from '../../pipes/day.pipe';
import { StringManipulatePipe } from '../../pipes/string-manipulate.pipe';
import { ToFixedPipe } from '../../pipes/to-fixed.pipe';
import { AppData } from '../../services/backend/app-data';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { keyboardMode } from '../../services/device/keyboard-mode';
import { LocationService } from '../../services/device/location.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { getPlaceItemFromOffer } from '../../services/menus/place-of-offer';
import { Tabs } from '../../services/state/tabs';
import { UserService } from '../../services/state/user.service';
import { Booking } from './booking';
import { BookingChoices } from './booking-choices';
import { Checkout } from './checkout';
import { HouseRules } from './house-rules';

/**
 * The const assertion keeps descp as the literal types 'credit_card' and 'cash' instead of a plain
 * string.
 */
const PAYMENT_METHODS = [
  { descp: 'credit_card', label: 'CREDIT_CARDS' },
  { descp: 'cash', label: 'CASH_TEXT' },
] as const;

/** Where a customer orders a dish: when, how much, how paid and, for a delivery, where to. */
@Component({
  selector: 'page-reserve-menu',
  imports: [
    BusyDirective,
    CurrencyMakerPipe,
    IonContent,
    IonIcon,
    PhotoDirective,
    StringManipulatePipe,
    TextFieldComponent,
    DayPipe,
    ToFixedPipe,
    TranslatePipe,
  ],
  providers: [Booking, BookingChoices, Checkout, HouseRules],
  templateUrl: './reserve-menu.page.html',
  styleUrl: './reserve-menu.page.scss',
})
export class ReserveMenuPage implements OnInit {
  /**
   * Set by the opener before ngOnInit; the exclamation mark only silences the compiler, so nothing
   * may read it in the constructor.
   */
  menu!: IOffer;
  /** Made from the menu if the server had not sent the kitchen yet. */
  kitchen!: IPlace;
  /**
   * Takes precedence over isShipable; if neither is set the order is a reservation.
   */
  isForDelivery = false;
  /** For a pickup. */
  isShipable = false;
  /** On offer on its next day, not today. */
  isAvailForLater = false;

  /**
   * The component itself provides these four, so each page instance has its own and no booking
   * state carries over to the next page.
   */
  protected readonly booking = inject(Booking);
  protected readonly choices = inject(BookingChoices);
  protected readonly checkout = inject(Checkout);
  protected readonly rules = inject(HouseRules);
  protected readonly maxNotes = 500;
  protected readonly paymentMethods = PAYMENT_METHODS;
  /**
   * ISO text of the booking's day, empty until ngOnInit has run.
   */
  protected day = '';
  protected readonly close = closePage();

  private readonly srvUser = inject(UserService);
  private readonly appData = inject(AppData);
  private readonly srvLocation = inject(LocationService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly stack = inject(NavStack);
  private readonly tabs = inject(Tabs);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('ionic');
    onBackKey(() => this.choices.closeMethods());
  }

  ngOnInit() {
    this.ga.trackView('ReserveMenuPage');
    // Comes first because the next line reads the day from the opened booking.
    this.booking.open(this.menu, this.orderActionType, this.isAvailForLater);
    this.day = this.booking.day.toISOString();
    // Parses the rules the kitchen already brings. load reads the kitchen stored here and fetches
    // it only if its customerId is -1, so the two calls cannot change places.
    this.rules.open(this.kitchen);
    this.rules.load().catch(() => undefined); // confirming asks again
    void this.appData.checkIdentity();
    void this.choices.getDefaultInfo();
    // The next request finds the position at hand.
    this.srvLocation.getCurrentLocation().catch(() => undefined);
  }

  ionViewDidEnter() {
    fetchWhenIdle('OrderDetailPage', 'CreditCardsPage', 'ShippingAddressesPage');
  }

  protected get user(): IUser {
    return this.srvUser.get();
  }

  /**
   * Computed on each read, so it follows a sign-in. The first name 'User' counts as no name, just
   * like a missing one: both put an empty name into the text.
   */
  protected get greeting(): string {
    if (!this.srvUser.isRegistered()) return this.translate.instant('HELLO_OUR_GUEST');
    const { firstName } = this.user;
    const name = firstName === 'User' ? '' : (firstName ?? '');
    return supplant(this.translate.instant('RESERVATION_SCREEN_GREETING_TEXT'), { name });
  }

  protected incrQty(): void {
    // The alias seatsQty is also the name under which the number goes into the message. With a
    // maximum of 4, a tap at 3 gives 4; a tap at 4 changes nothing and shows the limit.
    const { reserveSeats: seatsQty, maxReserveSeats } = this.booking;
    if (seatsQty < maxReserveSeats) this.booking.reserveSeats++;
    else this.tellLimit('RESERVE_MENU_SEATS_MAX_LIMIT_REACHED', { seatsQty });
  }

  protected decrQty(): void {
    // Stops at the minimum without a message, unlike the way up.
    if (this.booking.reserveSeats > this.booking.minReserveSeats) this.booking.reserveSeats--;
  }

  /**
   * The same limits for the number of portions in deliveryQuantity, which is counted apart from
   * the seats.
   */
  protected incOrderrQty(): void {
    if (this.booking.deliveryQuantity < this.booking.maxOrderQuantity) this.booking.deliveryQuantity++;
    else this.tellLimit('RESERVE_MENU_ORDER_QUANTITY_MAX_LIMIT_REACHED');
  }

  protected decrOrderQty(): void {
    if (this.booking.deliveryQuantity > this.booking.minOrderQuantity) this.booking.deliveryQuantity--;
  }

  /**
   * A guest has no account to verify yet and gets the sign-up modal instead of the ID page.
   */
  protected async openSelfieModal(): Promise<void> {
    if (this.srvUser.isRegistered()) await this.stack.push('PagesIdVerficationPage');
    else await this.choices.openVerificationModal();
  }

  /** Uncalled: leads to the orders that wait for their hosts. */
  async showOrders(): Promise<void> {
    // Awaited, so that the pages above the root are gone before the tab changes.
    await this.stack.popToRoot();
    this.tabs.selectTab('ORDERS', { for: 'MYOFFERSPAGE', action: 'SELECT_PENDING' });
  }

  /** Uncalled: the next order asks for the kitchen again. */
  clearValues(): void {
    // Opening also recomputes isGovernmentIDReq from the new record. Its customerId of -1 makes
    // the next load ask the server.
    this.rules.open(getPlaceItemFromOffer(this.menu));
    this.booking.extraNotes = '';
    this.checkout.isPlacingOrder = false;
  }

  /** Uncalled: a single menu is checked on its way to the order. */
  checkMenuItemsValidity(): boolean {
    return true;
  }

  /**
   * The order of the checks matters: with both flags set the result is Delivery, with isShipable
   * alone Pickup, with neither Reservation.
   */
  private get orderActionType(): EOrderActionType {
    if (this.isForDelivery) return EOrderActionType.Delivery;
    return this.isShipable ? EOrderActionType.Pickup : EOrderActionType.Reservation;
  }

  /**
   * The text is translated first and then filled with the values; a message without placeholders
   * passes none.
   */
  private tellLimit(key: string, values?: object): void {
    this.srvToast.show({ message: supplant(this.translate.instant(key), values), showCloseButton: true });
  }
}
