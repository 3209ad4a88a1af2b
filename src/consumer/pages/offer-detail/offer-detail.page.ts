import { NgTemplateOutlet, SlicePipe } from '@angular/common';
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../../app/dates';
import { capitalize, parseJson, supplant } from '../../../app/globals';
import { AddressMaker } from '../../../biz/pipes/address-maker.pipe';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { fetchWhenIdle } from '../../../navigation/pages';
import { GoogleMapComponent } from '../../components/google-map/google-map.component';
import { RatingStarsComponent } from '../../components/rating-stars/rating-stars.component';
import type { IChatUser } from '../../interfaces/conversation';
import type { IConfirmedCustomer } from '../../interfaces/customer';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IOffer, IOfferMedia } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { GeolocationPipe, type Point } from '../../pipes/geolocation.pipe';
import { OfferAddressMakerPipe } from '../../pipes/offer-address-maker.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { AlertService } from '../../services/alert.service';
import { GoogleAnalyticsService } from '../../services/google-analytics.service';
import { GullwingApiService } from '../../services/gullwing-api.service';
import { LocationService } from '../../services/location.service';
import { MessagesService } from '../../services/messages.service';
import { OfferService } from '../../services/offer.service';
import { ShareService } from '../../services/share.service';
import { Menus } from '../../services/shared/menus';
import { SignIn } from '../../services/shared/sign-in';
import { UserService } from '../../services/user.service';
import { OrderGate } from './order-gate';
import { PhotoSlider } from './photo-slider.component';
import { photosOf, prepareMenu } from './prepare-menu';

/**
 * A dish: what it is, whose, where and when, and the way to order it. The page works on the record it was opened with,
 * so that the page before and the booking page see what was prepared there.
 */
@Component({
  selector: 'page-offer-detail',
  imports: [
    AddressMaker,
    GeolocationPipe,
    GoogleMapComponent,
    IonContent,
    IonIcon,
    NgTemplateOutlet,
    OfferAddressMakerPipe,
    PhotoSlider,
    RatingStarsComponent,
    SlicePipe,
    TimePipe,
    TranslatePipe,
  ],
  templateUrl: './offer-detail.page.html',
  styleUrl: './offer-detail.page.scss',
  host: { class: 'picture-top' },
})
export class OfferDetailPage implements OnInit {
  offer!: IOffer;
  /** The kitchen's page lies beneath and has passed on the customer's position. */
  fromBusinessDetails = false;
  coords: Point | null = null;

  protected title = '';
  protected discountedPrice = '';
  protected lstImages: IOfferMedia[] = [];
  protected deliveryHours: IHourOption[] = [];
  protected confirmedCustomers: IConfirmedCustomer[] = [];
  /** Made from the menu until the server has sent the kitchen itself. */
  protected kitchen!: IPlace;
  protected isLoadingKitchen = true;
  protected photos: IOfferMedia[] = [];
  protected gate!: OrderGate;
  /** The key of the reason why the menu cannot be ordered. It takes the place of the buttons. */
  protected footerMsg = '';
  protected readonly close = closePage();

  private readonly srvUser = inject(UserService);
  private readonly srvOffer = inject(OfferService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvLocation = inject(LocationService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvShare = inject(ShareService);
  private readonly srvMessages = inject(MessagesService);
  private readonly menus = inject(Menus);
  private readonly signIn = inject(SignIn);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly translate = inject(TranslateService);
  private readonly currencyMaker = inject(CurrencyMakerPipe);
  protected user = this.srvUser.get();

  ngOnInit() {
    const { offer } = this;
    prepareMenu(offer);
    offer.variations = this.menus.parseMenuVariations(offer);
    this.deliveryHours = (offer.deliveryHours as IHourOption[] | null) ?? [];
    this.title = capitalize(offer.offerTitle);
    this.discountedPrice = this.currencyMaker.transform(Number(offer.discountedPrice), offer.businessCurrency);
    this.lstImages = photosOf(offer);
    this.gate = new OrderGate(offer);
    this.canOrder();

    this.loadBusiness();
    this.loadGuests();
    if (!this.fromBusinessDetails) void this.locate();
    void this.srvOffer.offerViewed(offer);
  }

  ionViewWillEnter() {
    this.ga.trackView('OfferDetailCustomer');
    this.canOrder();
  }

  ionViewDidEnter() {
    fetchWhenIdle('ReserveMenuPage', 'GalleryViewPage', 'PlaceDetailsPage');
  }

  protected share(): void {
    const { offerTitle: menu, businessName: kitchenName, shortUrl } = this.offer;
    const message = supplant(this.translate.instant('SHARE_DISH_TEXT_COVID19'), { menu, kitchenName });
    this.srvShare.share(message, this.srvOffer.getOfferShareSubject(this.offer), '', shortUrl);
  }

  protected openGallery(photos: { mediaUrl: string }[]): void {
    void this.modals.open('GalleryViewPage', { photos });
  }

  protected showRatings(): void {
    void this.modals.open('RatingReviewsModal', { business: this.kitchen });
  }

  protected moveToBusiness(): void {
    if (this.fromBusinessDetails) void this.stack.pop();
    else void this.stack.push('PlaceDetailsPage', { place: this.kitchen });
  }

  /** A guest signs up first and then taps again. */
  protected startConvo(): void {
    if (!this.srvUser.isRegistered()) {
      void this.signIn.openVerificationModal('CUST', ({ action }) => {
        if (action === 'CUSTOMER_LOGGED_IN') this.user = this.srvUser.get();
      });
      return;
    }
    const { chatId, businessId, businessName, profileCover } = this.offer;
    const otherUser: IChatUser = {
      id: chatId,
      username: businessName,
      thumb: profileCover ?? '',
      isCreator: false,
      isKitchen: true,
      isWatchingConv: false,
      kitchenId: businessId,
      unread_count: 0,
      device_token: '',
    };
    const id = this.srvMessages.createConvId(this.user.id!, chatId, businessId);
    void this.stack.push('OpenChatPage', { id, otherUser });
  }

  protected async reserve(isForDelivery: boolean): Promise<void> {
    const { isAvailForLater } = this.gate;
    if (isAvailForLater && !(await this.wantsItLater(isForDelivery))) return;
    const { offer: menu, kitchen } = this;
    const booking = { menu, kitchen, isForDelivery, isShipable: !isForDelivery, isAvailForLater };
    await this.stack.push('ReserveMenuPage', booking, 'ios-transition');
  }

  private canOrder(): void {
    this.footerMsg = this.gate.canOrder(this.user) || this.footerMsg;
  }

  private wantsItLater(isForDelivery: boolean): Promise<boolean> {
    const question = supplant(this.translate.instant('DEAL_AVAIL_LATER_WOULD_YOU_LIKE_TO_'), {
      title: this.offer.offerTitle,
      date: dayjs(this.offer.nextAvailableOn).format('ll'),
      action: isForDelivery ? 'deliver' : 'pick up',
    });
    return this.srvAlert.confirmAlert(question).then(
      () => true,
      () => false,
    );
  }

  private loadBusiness(): void {
    this.kitchen = this.srvOffer.getPlaceItemFromOffer(this.offer);
    this.srvGW.getBusinessByKey(this.offer.businessKey).subscribe({
      next: ({ status, data }) => status === 'ok' && this.showKitchen(data),
      error: (failure: Error) => console.log('No kitchen', failure.message),
    });
  }

  private showKitchen(kitchen: IPlace): void {
    kitchen.dineInPhotosParsed = parseJson<IOfferMedia[]>(kitchen.dineInPhotos) ?? [];
    kitchen.profileCover ||= null;
    this.kitchen = kitchen;
    this.photos = [...kitchen.dineInPhotosParsed];
    this.offer.workingHours = kitchen.workingHours;
    this.isLoadingKitchen = false;
  }

  private loadGuests(): void {
    this.srvGW.getConfirmedCustomers(this.offer.id).subscribe({
      next: ({ status, data }) => status === 'ok' && (this.confirmedCustomers = data),
      error: (failure: Error) => console.log('No guests', failure.message),
    });
  }

  private async locate(): Promise<void> {
    try {
      this.coords = (await this.srvLocation.getCurrentLocation()).coords;
    } catch (error) {
      console.log('No position', error);
    }
  }
}
