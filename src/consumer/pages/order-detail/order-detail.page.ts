/*
 * Shows one order to its customer and reloads it on notices, live status reports, resuming and
 * pulling down. Every load goes through getOrderDetails, which numbers its requests so that an
 * older answer can't replace a newer one, and show then swaps the order in and announces it. The
 * live document is followed only while the page is on top, whereas notices are heard until the
 * page is destroyed. Cancelling sends a chosen reason and then reads the order again to learn the
 * outcome. The caller must set the order before ngOnInit runs.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { Point } from '../../../base/distance';
import { capitalize } from '../../../base/texts';
import { HostToastService } from '../../../biz/providers/host-toast.service';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { onBackKey } from '../../../navigation/on-back-key';
import { focusSteps } from '../../../navigation/page-focus';
import { Haptics } from '../../../platform/haptics';
import { BusyDirective } from '../../components/busy/busy.directive';
import { GoogleMapComponent } from '../../components/google-map/google-map.component';
import { PortraitComponent } from '../../components/photo/portrait.component';
import { SpinnerButtonComponent } from '../../components/spinner-button/spinner-button.component';
import { EReservationStatus, type ReservationStatus } from '../../interfaces/enums';
import type { IOrder } from '../../interfaces/order';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { IPlace } from '../../interfaces/place';
import { DayPipe } from '../../pipes/day.pipe';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { NeighbourhoodPipe } from '../../pipes/neighbourhood.pipe';
import { OfferAddressMakerPipe } from '../../pipes/offer-address-maker.pipe';
import { StringManipulatePipe } from '../../pipes/string-manipulate.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { ToFixedPipe } from '../../pipes/to-fixed.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { MessagesService } from '../../services/chat/messages.service';
import { Directions } from '../../services/device/directions';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { keyboardMode } from '../../services/device/keyboard-mode';
import { LocationService } from '../../services/device/location.service';
import { NotificationAccess } from '../../services/device/notification-access';
import { onResume } from '../../services/device/on-resume';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { amountPaid, deliveryFee, orderPrice } from '../../services/orders/order-record';
import { OrderSignals } from '../../services/orders/order-signals';
import { makeCustomerReservationQRString } from '../../services/orders/reservation-qr';
import { UnansweredOrders } from '../../services/orders/unanswered-orders';
import { SharedService } from '../../services/state/shared.service';
import { UserService } from '../../services/state/user.service';
import { KitchenFeedback } from './kitchen-feedback';
import { hasTicket, isWaiting, panelFor } from './order-panels';
import { ReservationCodeComponent } from './reservation-code.component';

/**
 * With these statuses the map button speaks of the exact location; with others, such as
 * 'reserved', it announces a misguided one.
 */
const EXACT_PLACE: ReservationStatus[] = ['confirmed', 'checked_in', 'completed'];
/** Hosts tell where they cook only to those whose order they accept. */
const NO_PLACE: ReservationStatus[] = ['cancelled', 'auto_cancel_reservation', 'expired', 'rejected'];

/** An order of the customer, kept current while the page lies on top. */
@Component({
  selector: 'page-order-detail',
  imports: [
    BusyDirective,
    DayPipe,
    GeolocationPipe,
    GoogleMapComponent,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    NeighbourhoodPipe,
    NgTemplateOutlet,
    OfferAddressMakerPipe,
    PortraitComponent,
    ReservationCodeComponent,
    SpinnerButtonComponent,
    StringManipulatePipe,
    TimePipe,
    ToFixedPipe,
    TranslatePipe,
  ],
  providers: [KitchenFeedback],
  templateUrl: './order-detail.page.html',
  styleUrl: './order-detail.page.scss',
})
export class OrderDetailPage implements OnInit {
  /** As the page before knows it, until the server has sent it anew. */
  order!: IOrder;
  offerTitle = '';
  /**
   * Called by close once the page has been popped, with the order as it was last shown.
   */
  callback?: (status: 'ok', orderId: number, order: IOrder) => void;

  /**
   * The component provides this itself, so each open page has its own stars and comment.
   */
  protected readonly feedback = inject(KitchenFeedback);
  /** Sent as they are, so they read the same in every language. */
  protected readonly cancelOrderComment = ['Host is not responding', 'Cancelling myself', 'Other'];
  /**
   * Needed before confirmCancel does anything; it keeps its value when the reasons are closed.
   */
  protected chosenComment?: string;
  /** The reasons are open. */
  protected isCancelOrder = false;
  /**
   * True from sending the cancellation until the reload is done; meanwhile a second one is ignored
   * and the reasons can't be closed by hand.
   */
  protected isCancellingOrder = false;
  protected isFindingWay = false;
  protected usedPaymentCard?: IPaymentCard;
  /** Where the customer is. */
  protected coords?: Point;

  /**
   * The template reaches only members of the class, so the imported functions are held as fields.
   */
  protected readonly amountPaid = amountPaid;
  protected readonly deliveryFee = deliveryFee;
  protected readonly orderPrice = orderPrice;

  private readonly pop = closePage();
  private readonly stack = inject(NavStack);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvShared = inject(SharedService);
  private readonly unanswered = inject(UnansweredOrders);
  private readonly srvMessages = inject(MessagesService);
  private readonly signals = inject(OrderSignals);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvLocation = inject(LocationService);
  private readonly directions = inject(Directions);
  private readonly notifications = inject(NotificationAccess);
  private readonly haptics = inject(Haptics);
  private readonly translate = inject(TranslateService);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly destroyRef = inject(DestroyRef);
  private business?: IPlace;
  /**
   * Set exactly while the live document is followed, so it also tells ionViewWillEnter whether to
   * start.
   */
  private stopFollowing?: () => void;
  /** Requests for the order, counted; answers may overtake each other. */
  private asked = 0;
  /**
   * The number of the newest request whose answer counts; answers with this number or a lower one
   * are not shown.
   */
  private shown = 0;

  constructor() {
    keyboardMode('body');
    // closeReasons returns whether the reasons were open, which tells the back key handler if the
    // key was used up here.
    onBackKey(() => this.closeReasons());
    focusSteps(() => this.isCancelOrder);
    onResume(() => void this.refresh());
  }

  ngOnInit() {
    this.ga.trackView('OrderDetailPage');
    this.usedPaymentCard = this.getUsedCardDetails();
    // Announces the order as it was handed over, without waiting for the server; show does the
    // same for each newer one.
    this.srvShared.$OrderSeen.next(this.order);
    this.unanswered.see(this.order);
    void this.loadBusiness();
    this.checkNotiPerm();
    // This lasts until the page is destroyed, so an order covered by another page is still
    // reloaded.
    this.srvShared.$CustomerOrderUpdatePushEvent
      .pipe(
        filter(({ orderId }) => Number(orderId) === this.order.orderId),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => void this.refresh());
    this.follow();
    void this.findCustomer();
  }

  ionViewWillEnter() {
    // On opening, ngOnInit has followed already. A second follow would load the order twice and
    // overwrite the function that stops the first listener.
    if (!this.stopFollowing) this.follow();
  }

  ionViewWillLeave(): void {
    this.stopFollowing?.();
    // Cleared so that the next entering follows, and thereby loads, the order again.
    this.stopFollowing = undefined;
  }

  protected get panel() {
    return panelFor(this.order);
  }

  protected get isWaiting(): boolean {
    return isWaiting(this.order);
  }

  /** What the host scans, while there is something to scan. */
  protected get reservationCode(): string {
    const { orderId, businessKey } = this.order;
    return hasTicket(this.order) ? makeCustomerReservationQRString(orderId, businessKey) : '';
  }

  protected get mapAction() {
    return EXACT_PLACE.includes(this.order.offerStatus) ? 'SHOW_EXACT_LOCATION' : 'SHOW_MISGUIDED_LOCATION';
  }

  protected get hasLocation(): boolean {
    return !NO_PLACE.includes(this.order.offerStatus);
  }

  protected get orderType(): string {
    const { orderActionType } = this.order;
    return orderActionType && capitalize(this.translate.instant(orderActionType));
  }

  protected get shippingAddress(): string {
    const { shippingAddress1, shippingAddress2, shippingCity, shippingState } = this.order;
    // Empty parts are dropped before joining: with only the city 'Portland' and the state 'OR'
    // this gives 'Portland, OR'.
    return [shippingAddress1, shippingAddress2, shippingCity, shippingState].filter(Boolean).join(', ');
  }

  protected async close(): Promise<void> {
    await this.pop();
    this.callback?.('ok', this.order.orderId, this.order);
  }

  protected async pull(gesture: { complete(): void }): Promise<void> {
    const isLoaded = await this.refresh();
    // The gesture ends whether or not the order came, as refresh answers false for a failed
    // request.
    gesture.complete();
    if (!isLoaded) this.srvToast.say('GENERAL_ERROR');
  }

  protected async cancelOrder(): Promise<void> {
    const isSure = await isYes(this.srvAlert.confirmAlert('ARE_YOU_SURE_YOU_WANT_CANCEL'));
    // The order can change while the question is open, so its state is read after the answer: one
    // confirmed meanwhile no longer opens the reasons.
    this.isCancelOrder = isSure && this.isWaiting;
  }

  protected selectComment(comment: string): void {
    this.chosenComment = comment;
  }

  /** What became of it, the order itself tells: the server may have cancelled it though its answer was lost. */
  protected async confirmCancel(): Promise<void> {
    if (!this.chosenComment || this.isCancellingOrder) return;
    this.isCancellingOrder = true;
    const request = this.srvGW.cancelOrder(this.order.orderId, { comments: this.chosenComment });
    const reply = await answerTo(request);
    // Shown before the reload, so the order appears cancelled even if that reload fails.
    if (reply?.status === 'ok') this.showCancelled();
    // Runs after a lost or refused reply too, since only the order can tell whether it was
    // cancelled.
    const isLoaded = await this.refresh();
    this.isCancelOrder = this.isCancellingOrder = false;
    // A lost reply followed by a reload that says 'reserved' gives the message; if the reload says
    // 'cancelled', nothing is said. A refusal with a successful reload is silent here as well.
    if (this.isWaiting && !(reply && isLoaded)) this.srvToast.say('GENERAL_ERROR');
  }

  /** Answers whether the reasons were open. */
  protected closeReasons(): boolean {
    const wasOpen = this.isCancelOrder;
    // While a cancellation is under way the reasons stay, yet the answer is still true.
    if (!this.isCancellingOrder) this.isCancelOrder = false;
    return wasOpen;
  }

  protected async getDirections(): Promise<void> {
    this.isFindingWay = true;
    await this.directions.leadTo(this.order, this.order.businessName);
    this.isFindingWay = false;
  }

  protected startConvo(): void {
    void this.stack.push('OpenChatPage', this.srvMessages.conversationWith(this.order));
  }

  /** Uncalled: */
  openBusiness(): void {
    void this.stack.push('PlaceDetailsPage', { place: this.business });
  }

  /** Uncalled: */
  openContactSupport(): void {
    void this.stack.push('ContactSupportPage', { order: this.order });
  }

  private follow(): void {
    // The promise is kept rather than awaited, so listening starts at once and the first report
    // can wait for this load.
    const loaded = this.getOrderDetails();
    // Starts at 0 with each follow, so each first report is weighed against its own load. If
    // 'checked_in' was loaded, a first 'checked_in' is skipped, but 'completed' reloads, and so
    // does any first report after a failed load.
    let reports = 0;
    this.stopFollowing = this.signals.reservationStatusChanged(async (status) => {
      // The first one is about a change before, which has mostly been loaded just now.
      if (!reports++ && (await loaded) && (!status || status === this.order.offerStatus)) return;
      await this.refresh();
    });
  }

  /** Answers whether the order came. */
  private async refresh(): Promise<boolean> {
    const isLoaded = await this.getOrderDetails();
    // Not awaited: the result speaks of the order alone, and a slow business request doesn't delay
    // it.
    if (isLoaded) void this.loadBusiness();
    return isLoaded;
  }

  private async getOrderDetails(): Promise<boolean> {
    // The number is taken before the request goes out, so it reflects the order of asking, not of
    // answering.
    const turn = ++this.asked;
    const reply = await answerTo(this.srvGW.getOrderDetail(this.order.orderId));
    // An answer that arrives after the page is destroyed is dropped and counts as not loaded.
    if (reply?.status !== 'ok' || this.destroyRef.destroyed) return false;
    // If requests 1 and 2 are open and 2 answers first, shown becomes 2, and answer 1 then fails
    // this test.
    if (turn > this.shown) {
      this.shown = turn;
      this.show(reply.data.order);
      // An answer without items, or without a title, keeps the title known so far.
      this.offerTitle = reply.data.items?.[0]?.offerTitle ?? this.offerTitle;
    }
    // True for an overtaken answer as well, because the page then already shows something newer.
    return true;
  }

  private show(order: IOrder): void {
    // Has to compare before the order is replaced. Only this one step vibrates, so loading
    // 'checked_in' again stays quiet.
    if (this.order.offerStatus === 'confirmed' && order.offerStatus === 'checked_in') this.haptics.vibrate(300);
    this.order = order;
    // An order that no longer waits can't be cancelled, so open reasons close with it.
    if (!this.isWaiting) this.isCancelOrder = false;
    this.srvShared.$OrderSeen.next(order);
  }

  /** Answers that are still to come may be older. */
  private showCancelled(): void {
    // With three requests made, shown becomes 3 and whatever they still bring is ignored; the
    // reload that follows is number 4 and is shown.
    this.shown = this.asked;
    // A copy, so the object the previous page handed over keeps its status.
    this.show({ ...this.order, offerStatus: EReservationStatus.CANCELLED });
  }

  private async loadBusiness(): Promise<void> {
    const reply = await answerTo(this.srvGW.getBusinessByKey(this.order.businessKey));
    // A failed request keeps the business loaded before.
    if (reply?.status === 'ok') this.business = reply.data;
  }

  private getUsedCardDetails(): IPaymentCard | undefined {
    const { paymentMethod, cardId } = this.order;
    const { cards } = this.srvUser.get().paymentCards;
    // Undefined for other ways of paying, and also when the card is not among the user's saved
    // ones.
    return paymentMethod === 'credit_card' ? cards.find(({ id }) => id === cardId) : undefined;
  }

  private checkNotiPerm(): void {
    const { alreadyRequested, hasPermission } = this.srvUser.get().permissions.notification;
    // Opens the setting only for a user who has neither been asked nor given permission.
    if (!alreadyRequested && !hasPermission) void this.notifications.openNotificationSetting();
  }

  private async findCustomer(): Promise<void> {
    // A position that can't be had leaves coords unset instead of failing the page's start.
    const position = await this.srvLocation.getCurrentLocation().catch(() => undefined);
    const { latitude, longitude } = position?.coords ?? {};
    if (latitude && longitude) this.coords = { latitude, longitude };
  }
}
