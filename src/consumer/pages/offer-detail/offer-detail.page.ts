/*
 * Shows one dish and leads to its booking. ngOnInit lets Dish prepare the record, builds an
 * OrderGate on it and asks the gate whether the user can order; kitchen, guests and position are
 * loaded after the first drawing. On entry and on resume the gate is asked again, because time
 * passes while the page is open: an expired menu is fetched anew, and a kitchen that failed to
 * load is tried once more. reserve() asks what must be asked and then hands the record to the
 * booking page.
 */
import { NgTemplateOutlet, SlicePipe } from '@angular/common';
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../../base/dates';
import type { Point } from '../../../base/distance';
import { supplant } from '../../../base/texts';
import { AddressMaker } from '../../../biz/pipes/address-maker.pipe';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { fetchWhenIdle } from '../../../navigation/pages';
import { BusyDirective } from '../../components/busy/busy.directive';
import { GoogleMapComponent } from '../../components/google-map/google-map.component';
import { PhotoSlider } from '../../components/photo-slider/photo-slider.component';
import { PhotoDirective } from '../../components/photo/photo.directive';
import { PortraitComponent } from '../../components/photo/portrait.component';
import { RatingStarsComponent } from '../../components/rating-stars/rating-stars.component';
import { EEvents, EPages } from '../../interfaces/enums';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IOffer } from '../../interfaces/offer';
import type { IUser } from '../../interfaces/user';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { NeighbourhoodPipe } from '../../pipes/neighbourhood.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { LocationService } from '../../services/device/location.service';
import { onResume } from '../../services/device/on-resume';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { OfferTexts } from '../../services/menus/offer-texts';
import { OfferService } from '../../services/menus/offer.service';
import { CartManagerService } from '../../services/orders/cart-manager.service';
import { Tabs } from '../../services/state/tabs';
import { UserService } from '../../services/state/user.service';
import { Dish } from './dish';
import { DishRoads } from './dish-roads';
import { OrderGate } from './order-gate';

/**
 * A dish: what it is, whose, where and when, and the way to order it. The page works on the record it was opened with,
 * so that the page before and the booking page see what was prepared there.
 */
@Component({
  selector: 'page-offer-detail',
  imports: [
    AddressMaker,
    BusyDirective,
    CurrencyMakerPipe,
    GeolocationPipe,
    GoogleMapComponent,
    IonContent,
    IonIcon,
    NeighbourhoodPipe,
    NgTemplateOutlet,
    PhotoDirective,
    PhotoSlider,
    PortraitComponent,
    RatingStarsComponent,
    SlicePipe,
    TimePipe,
    TranslatePipe,
  ],
  providers: [Dish, DishRoads],
  templateUrl: './offer-detail.page.html',
  styleUrl: './offer-detail.page.scss',
  host: { class: 'picture-top' },
})
export class OfferDetailPage implements OnInit {
  /**
   * Must be set before ngOnInit runs. renew() writes into this object and doesn't replace it,
   * since other pages hold the same one.
   */
  offer!: IOffer;
  /** The kitchen's page lies beneath. */
  fromBusinessDetails = false;
  /** The customer's position; the kitchen's page passes it on. */
  coords: Point | null = null;

  /**
   * Provided by the component itself, so each open dish page has its own, and DishRoads works on
   * the same instance.
   */
  protected readonly dish = inject(Dish);
  protected readonly roads = inject(DishRoads);
  protected deliveryHours: IHourOption[] = [];
  protected gate!: OrderGate;
  /** The key of the reason why the menu cannot be ordered. It takes the place of the buttons. */
  protected footerMsg = '';
  protected readonly close = closePage();

  private readonly stack = inject(NavStack);
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvOffer = inject(OfferService);
  private readonly offerTexts = inject(OfferTexts);
  private readonly srvLocation = inject(LocationService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvCart = inject(CartManagerService);
  private readonly tabs = inject(Tabs);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    onResume(() => this.checkAgain());
  }

  /**
   * Runs a second time from renew(), so it must set up again whatever depends on the record. The
   * dish comes first, as the gate is built on the record that open() has prepared.
   */
  ngOnInit() {
    const { offer } = this;
    this.dish.open(offer);
    this.deliveryHours = (offer.deliveryHours as IHourOption[] | null) ?? [];
    this.gate = new OrderGate(offer);
    this.canOrder();
    setTimeout(() => this.loadMore()); // the page is drawn first
  }

  ionViewWillEnter() {
    this.ga.trackView('OfferDetailCustomer');
    // Also reached on the way back from a page above, when the menu may have ended or the user's
    // mode may have changed.
    this.checkAgain();
  }

  ionViewDidEnter() {
    fetchWhenIdle('ReserveMenuPage', 'GalleryViewPage', 'PlaceDetailsPage');
  }

  /**
   * Read afresh at each use, so that a log-in or a change of mode is noticed.
   */
  protected get user(): IUser {
    return this.srvUser.get();
  }

  moveToBusiness(): void {
    // Going back avoids a second copy of the kitchen's page on the stack.
    if (this.fromBusinessDetails) void this.stack.pop();
    else void this.stack.push('PlaceDetailsPage', { place: this.dish.kitchen });
  }

  /** Uncalled: */
  openBusinessProfile(): void {
    this.moveToBusiness();
  }

  /**
   * With both flags false the customer would eat at the kitchen, which is refused. Otherwise a
   * menu for a later day needs a yes first, and a no ends here without a booking.
   */
  async reserve(isForDelivery: boolean, isShipable: boolean): Promise<void> {
    if (!isForDelivery && !isShipable) return this.refuseDineIn();
    if (this.gate.isAvailForLater && !(await this.wantsItLater(isForDelivery))) return;
    await this.continue(isForDelivery, isShipable);
  }

  async continue(isForDelivery: boolean, isShipable: boolean): Promise<void> {
    const { offer: menu, kitchen } = this.dish;
    const { isAvailForLater } = this.gate;
    // The kitchen may still be the one made from the menu if the server hasn't answered yet.
    const booking = { menu, kitchen, isForDelivery, isShipable, isAvailForLater };
    await this.stack.push('ReserveMenuPage', booking, 'ios-transition');
  }

  /** Uncalled: puts the menu into the cart, or leads to the cart if it is there already. */
  async grabDeal(): Promise<void> {
    if (this.offer.inCart) {
      // Awaited, so that the tab is chosen once the stack is back at its root.
      await this.stack.popToRoot();
      this.tabs.selectTab('ORDERS');
      return;
    }
    this.ga.trackEvent(EPages.OFFER_DETAILS, EEvents.GRAB_DEAL_CLICK);
    await this.srvCart.addToCart(this.offer);
  }

  /** Uncalled: */
  calculateOfferETA(): void {
    this.offer.eta = this.offerTexts.calculateOfferETA(this.offer);
  }

  /** Uncalled: how many dishes the reservation holds. */
  calculateReservedItems(): void {
    const { reservedQty, reserveTypeQty = 1 } = this.offer;
    // With 6 reserved in portions of 2 this gives 3. A quantity of 0, or none, counts as 1.
    this.offer.reservedItems = reservedQty ? reservedQty / reserveTypeQty : 1;
  }

  /** Uncalled: */
  calculateSlotSeats(seats: number): number {
    // For 10 seats and a capacity of 4 this is 6; it falls below zero when the capacity is
    // greater.
    return seats - this.offer.seatingCapacity;
  }

  /** Uncalled: -1 for an hour that is not in the table. */
  getHourIndex(label: string): number {
    return Constants.hours.findIndex(({ formattedTime }) => formattedTime === label);
  }

  /** Uncalled: */
  scrollToRules(elementId: string): void {
    // An id that isn't in the document does nothing.
    document.getElementById(elementId)?.scrollIntoView({ behavior: 'smooth' });
  }

  private loadMore(): void {
    this.dish.load();
    // The kitchen's page has already handed over the position in the other case.
    if (!this.fromBusinessDetails) void this.locate();
    void this.srvOffer.offerViewed(this.offer);
  }

  private canOrder(): void {
    // An empty answer from the gate leaves an earlier reason standing, which is why renew() has to
    // clear the message itself.
    this.footerMsg = this.gate.canOrder(this.user) || this.footerMsg;
  }

  private checkAgain(): void {
    // Comes first because the gate brings isOfferExpired up to date when it is asked.
    this.canOrder();
    // A renewal that succeeds loads the kitchen along with the rest, so the two are alternatives.
    if (this.gate.isOfferExpired) void this.renew();
    else if (this.dish.isKitchenMissing) this.dish.load();
  }

  /** The record may be of an earlier day, and the menu served again today: then the page begins anew. */
  private async renew(): Promise<void> {
    const reply = await answerTo(this.srvGW.getOfferById(this.offer.id));
    // Resume and entry can both start a renewal. The one that finishes second finds a gate that is
    // no longer expired and stops, so the page isn't set up twice.
    if (this.destroyRef.destroyed || !this.gate.isOfferExpired) return; // closed, or renewed by now
    // Without a valid menu in the reply the page stays as it was, with its reason in the footer.
    if (reply?.status !== 'ok' || !this.offerTexts.isOfferValid(reply.data)) return;
    // Copies the new values into the old object. They come as the server sent them, so ngOnInit
    // below has to prepare the record again.
    Object.assign(this.offer, reply.data);
    this.footerMsg = '';
    this.ngOnInit();
  }

  private async refuseDineIn(): Promise<void> {
    const message = this.translate.instant('NOT_DINE_IN_AVAIL');
    // The popup may end in a rejection; swallowing it lets reserve() end normally.
    await this.srvAlert.kitchenCreatePopup(message, { ContinueText: 'CLOSE' }, 'HELLO').catch(() => undefined);
  }

  private wantsItLater(isForDelivery: boolean): Promise<boolean> {
    // The "ll" format gives a short date in the current locale, in English for instance "Jan 15,
    // 2027". Whatever isn't delivery is worded as a pickup.
    const question = supplant(this.translate.instant('DEAL_AVAIL_LATER_WOULD_YOU_LIKE_TO_'), {
      title: this.offer.offerTitle,
      date: dayjs(this.offer.nextAvailableOn).format('ll'),
      action: this.translate.instant(isForDelivery ? 'DELIVER_LATER' : 'PICK_UP_LATER'),
    });
    return isYes(this.srvAlert.confirmAlert(question));
  }

  private async locate(): Promise<void> {
    try {
      // If this fails, coords keeps its value, null unless it was set from outside, and the page
      // goes on without a position.
      this.coords = (await this.srvLocation.getCurrentLocation()).coords;
    } catch (error) {
      console.log('No position', error);
    }
  }
}
