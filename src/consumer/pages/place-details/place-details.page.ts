/*
 * Shows one kitchen in two stages: the opener's record is displayed at once, then the server's
 * record takes its place when it arrives. The menus and the full record are requested side by
 * side, and neither waits for the other. Since `place` can be swapped during any wait, methods
 * read it afresh instead of holding on to an older object. A shared emitter carries follow changes
 * and edited offers between this page and others, and the page also hears its own announcements.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, type OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { Point } from '../../../base/distance';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import type { PageName } from '../../../navigation/pages';
import { BusyDirective } from '../../components/busy/busy.directive';
import { GoogleMapComponent } from '../../components/google-map/google-map.component';
import type { OfferAction } from '../../components/offer-card';
import { PhotoDirective } from '../../components/photo/photo.directive';
import { PortraitComponent } from '../../components/photo/portrait.component';
import { RatingStarsComponent } from '../../components/rating-stars/rating-stars.component';
import { ShowMoreLessComponent } from '../../components/show-more-less/show-more-less.component';
import { EPages } from '../../interfaces/enums';
import type { IOffer, IOfferMedia } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { MessagesService } from '../../services/chat/messages.service';
import { Directions } from '../../services/device/directions';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { LocationService } from '../../services/device/location.service';
import { AlertService } from '../../services/dialogs/alert.service';
import { WebPages } from '../../services/dialogs/web-pages';
import { categoriesOf, photosOf } from '../../services/kitchens/kitchen-rows';
import { PlaceService } from '../../services/kitchens/place.service';
import { Menus } from '../../services/menus/menus';
import { OfferActions } from '../../services/menus/offer-actions';
import { type OfferItemAction, OfferService } from '../../services/menus/offer.service';
import { UserService } from '../../services/state/user.service';
import { KitchenMenus } from './kitchen-menus';
import { atLocation } from './kitchen-record';

/** A kitchen as its customers see it. */
@Component({
  selector: 'page-place-details',
  imports: [
    BusyDirective,
    CurrencyMakerPipe,
    GeolocationPipe,
    GoogleMapComponent,
    IonContent,
    IonIcon,
    NgTemplateOutlet,
    PhotoDirective,
    PortraitComponent,
    RatingStarsComponent,
    ShowMoreLessComponent,
    TimePipe,
    TranslatePipe,
  ],
  providers: [KitchenMenus],
  templateUrl: './place-details.page.html',
  styleUrl: './place-details.page.scss',
})
export class PlaceDetailsPage implements OnInit {
  /** The opener's own record, until the full one has arrived. */
  place!: IPlace;

  /**
   * Derived from `place` in show(), so it changes together with the record.
   */
  protected categories: string[] = [];
  /**
   * Taken from the latest record that had photos; a later record without any leaves these in
   * place.
   */
  protected photos: IOfferMedia[] = [];
  /**
   * Stays undefined when the position can't be found; the menus are then loaded without it.
   */
  protected coords?: Point;
  /** The customer follows or leaves the kitchen. */
  protected isLoading = false;
  protected isHostShown = true;
  /**
   * Provided by this component, so each open kitchen page has its own menus and doesn't share them
   * with another one.
   */
  protected readonly menus = inject(KitchenMenus);
  protected readonly goback = closePage();

  private readonly content = viewChild.required(IonContent);
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvPlace = inject(PlaceService);
  private readonly srvOffer = inject(OfferService);
  private readonly srvLocation = inject(LocationService);
  private readonly srvMessages = inject(MessagesService);
  private readonly srvAlert = inject(AlertService);
  private readonly dishes = inject(Menus);
  private readonly offerActions = inject(OfferActions);
  private readonly directions = inject(Directions);
  private readonly webPages = inject(WebPages);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    // Subscribed in the constructor because takeUntilDestroyed() without an argument needs an
    // injection context.
    this.srvOffer.OfferItemActionEmitter.pipe(takeUntilDestroyed()).subscribe((change) => this.follow(change));
  }

  ngOnInit() {
    // The opener must have set `place` by now. It is shown first, so there is something to see
    // while both requests run.
    this.show(this.place);
    void this.loadMenus();
    void this.loadPlace();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BUSINESS_DETAILS);
  }

  protected get isVerified(): boolean {
    // All three checks must have passed. A flag that is absent from the record counts as not
    // passed, and Boolean() turns it into false.
    const { isEmailVerified, isPhoneVerified, isGovernmentIdVerified } = this.place;
    return Boolean(isEmailVerified && isPhoneVerified && isGovernmentIdVerified);
  }

  /** Nobody writes to their own kitchen, and a record made from a menu doesn't tell whose it is. */
  protected get canChat(): boolean {
    // The id -1 stands for an unknown owner. The getter reads the current record, so the answer
    // can change once loadPlace() has put in one with a real customerId.
    return this.place.customerId !== -1 && this.place.customerId !== this.srvUser.get().id;
  }

  protected async loadMenus(): Promise<void> {
    // Both flags go up before the wait for the position, so they already hold while it is being
    // sought.
    this.menus.isReqDeals = this.menus.isReqHistory = true;
    // A refused or failed position becomes undefined instead of ending the method, so the menus
    // are loaded either way.
    const position = await this.srvLocation.getCurrentLocation().catch(() => undefined);
    this.coords = position?.coords;
    // `place` is read after the wait: by now it may be the opener's record or the full one.
    await this.menus.load(this.place, this.coords);
  }

  protected async subscribePlace(isFollowed: boolean): Promise<void> {
    // A second tap is dropped while the first is still on its way, so two opposite requests can't
    // overtake each other.
    if (this.isLoading) return;
    this.isLoading = true;
    const isSubscribed = await this.srvPlace.follow(this.place, isFollowed);
    this.isLoading = false;
    // The service answers with the state that now holds. If that isn't the one asked for, the page
    // keeps what it showed and tells nobody.
    if (isSubscribed !== isFollowed) return;
    // Written to whichever record is current after the wait. If the full record is still loading,
    // loadPlace() sees the difference and carries this value over.
    this.place.isSubscribed = isSubscribed;
    // The place list updates its rows from this message. It also comes back to follow() here,
    // which sets the same value once more.
    this.srvOffer.OfferItemActionEmitter.next({ action: 'BUSINESS_SUBSCRIPTION_CHANGED', place: this.place });
  }

  protected showRatings(): void {
    void this.modals.open('RatingReviewsModal', { business: this.place });
  }

  protected sharePlace(): void {
    this.srvPlace.sharePlace(this.place);
  }

  protected openGallery(): void {
    void this.modals.open('GalleryViewPage', { photos: this.photos });
  }

  /** The cards of this page only open and share. */
  protected async onOfferAction(action: OfferAction['action'], offer: IOffer): Promise<void> {
    // An unknown position is passed on as null rather than undefined.
    const params = { offer, coords: this.coords ?? null, fromBusinessDetails: true };
    // Anything other than opening or sharing goes to OfferActions together with this page's menus,
    // and a rejection there is swallowed.
    if (action === 'OPEN_DETAILS') await this.stack.push('OfferDetailPage', params);
    else if (action === 'SHARE') this.dishes.shareCustomerMenu(offer);
    else await this.offerActions.perform({ action, offer }, this.menus).catch(() => undefined);
  }

  protected startConvo(): void {
    // Someone without a registration gets a message and no chat page is opened.
    if (!this.srvUser.isRegistered()) return void this.srvAlert.tell('PLEASE_REGISTER');
    // The chat is addressed by the owner's customer id, while the kitchen's own id travels
    // separately as businessId.
    const { customerId: chatId, id: businessId, name: businessName, profileCover } = this.place;
    const kitchen = { chatId, businessId, businessName, profileCover };
    void this.stack.push('OpenChatPage', this.srvMessages.conversationWith(kitchen));
  }

  /** Uncalled: leads to the very door, which hosts show only to those whose order they have accepted. */
  getDirectionsToPlaceLocation(): void {
    void this.directions.leadTo(this.place, this.place.name);
  }

  /** Uncalled: */
  openWebAddress(link: string): void {
    this.webPages.openSafari(link);
  }

  /** Uncalled: leads to the end of the page. */
  contact(): void {
    void this.content().scrollToBottom();
  }

  /** Uncalled: opens another page about the kitchen. */
  openPage(name: PageName): void {
    void this.stack.push(name, { place: this.place });
  }

  /** Uncalled: */
  hostDeatil(): void {
    this.isHostShown = !this.isHostShown;
  }

  private async loadPlace(): Promise<void> {
    // Read before the request, as `place` may change meanwhile. With isSubscribed false here and a
    // tap on follow during the wait, `place` says true; the two differ, so true replaces the
    // server's value. Without a change, the server's value stands.
    const { key, locationKey, isSubscribed } = this.place;
    const reply = await answerTo(this.srvGW.getBusinessLocations(key));
    // Without a usable reply the page simply goes on with the opener's record.
    if (reply?.status !== 'ok' || !reply.data.business) return;
    const { business, locations } = reply.data;
    // Followed or left while this record was on its way, which doesn't know it.
    if (this.place.isSubscribed !== isSubscribed) business.isSubscribed = this.place.isSubscribed;
    // The location key comes from the opener's record, so the kitchen is shown at the location the
    // customer chose.
    this.show(atLocation(business, locations, locationKey));
  }

  private show(place: IPlace): void {
    // An empty or absent cover becomes null. This changes the given object itself, which on the
    // first call is the one the opener passed in.
    place.profileCover ||= null;
    this.place = place;
    this.categories = categoriesOf(place);
    const photos = photosOf(place);
    // A record without photos doesn't empty a gallery that an earlier record has filled.
    if (photos.length) this.photos = photos;
  }

  private follow({ action, offer, place }: OfferItemAction): void {
    // An edited offer only concerns the menus; the next line then ends the method.
    if (action === 'UPDATE_OFFER') this.menus.updateOffer(offer);
    if (action !== 'BUSINESS_SUBSCRIPTION_CHANGED') return;
    // The message carries an offer or a place. An offer names its kitchen by businessId, a place
    // by its own id, and the offer wins if both are there.
    const id = offer ? offer.businessId : place.id;
    // Changes of other kitchens pass by. A missing flag is stored as false.
    if (id === this.place.id) this.place.isSubscribed = Boolean((offer ?? place).isSubscribed);
  }
}
