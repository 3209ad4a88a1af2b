/*
 * Puts the shared components on one page, fed with sample records, so that their states can be
 * seen without a server. The template gets its data from fields that point at the constants of
 * `samples`, and the components report back through handlers that imitate the real pages with
 * timers and direct changes to the record they were handed. No request is made in this class. The
 * samples belong to the module and not to the component, so a change made to one of them is still
 * there when the page is opened again.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular';
import { FullOffersSkeleton } from '../../biz/components/full-offers-skeleton/full-offers-skeleton.component';
import { ImageCacheDirective } from '../../biz/components/image-cache/image-cache.directive';
import { DeterminateProgressBarComponent } from '../../consumer/components/determinate-progress-bar/determinate-progress-bar.component';
import { GoogleMapComponent } from '../../consumer/components/google-map/google-map.component';
import { HouseRulesAboutComponent } from '../../consumer/components/house-rules-about/house-rules-about.component';
import { ItemBillingHistoryComponent } from '../../consumer/components/item-billing-history/item-billing-history.component';
import { ListOfferItemComponent } from '../../consumer/components/list-offer-item/list-offer-item.component';
import {
  ListPlaceItemComponent,
  type PlaceAction,
} from '../../consumer/components/list-place-item/list-place-item.component';
import { MyOffersSkeletonComponent } from '../../consumer/components/my-offers-skeleton/my-offers-skeleton.component';
import type { OfferAction } from '../../consumer/components/offer-card';
import { OfferItemHorizontalComponent } from '../../consumer/components/offer-item-horizontal/offer-item-horizontal.component';
import { OfferPriceTagComponent } from '../../consumer/components/offer-price-tag/offer-price-tag.component';
import { OrderStatusComponent } from '../../consumer/components/order-status/order-status.component';
import { RatingReviewsComponent } from '../../consumer/components/rating-reviews/rating-reviews.component';
import { RatingStarsComponent } from '../../consumer/components/rating-stars/rating-stars.component';
import { RequiredVerificationsComponent } from '../../consumer/components/required-verifications/required-verifications.component';
import { ShareViaComponent } from '../../consumer/components/share-via/share-via.component';
import { ShowMoreLessComponent } from '../../consumer/components/show-more-less/show-more-less.component';
import { SkeletonAlertsItemComponent } from '../../consumer/components/skeleton-alerts-item/skeleton-alerts-item.component';
import { SkeletonGridOfferComponent } from '../../consumer/components/skeleton-grid-offer/skeleton-grid-offer.component';
import { SkeletonListOfferComponent } from '../../consumer/components/skeleton-list-offer/skeleton-list-offer.component';
import { SkeletonNearbyKitchenComponent } from '../../consumer/components/skeleton-nearby-kitchen/skeleton-nearby-kitchen.component';
import { SkeletonNearbyMenuComponent } from '../../consumer/components/skeleton-nearby-menu/skeleton-nearby-menu.component';
import { SkeletonPlacesComponent } from '../../consumer/components/skeleton-places/skeleton-places.component';
import { SliderFullViewComponent } from '../../consumer/components/slider-full-view/slider-full-view.component';
import { SliderGridViewComponent } from '../../consumer/components/slider-grid-view/slider-grid-view.component';
import { SpinnerButtonComponent } from '../../consumer/components/spinner-button/spinner-button.component';
import { ToggleTextButtonsComponent } from '../../consumer/components/toggle-text-buttons/toggle-text-buttons.component';
import type { IUser } from '../../consumer/interfaces/user';
import { CurrencyMakerPipe } from '../../consumer/pipes/currency-maker.pipe';
import { Modals } from '../../navigation/modals';
import { description, home, kitchen, offers, photos, places, transactions } from './samples';

/** The shared components with records like those of the server. */
@Component({
  selector: 'app-look-components',
  imports: [
    CurrencyMakerPipe,
    DeterminateProgressBarComponent,
    FullOffersSkeleton,
    GoogleMapComponent,
    HouseRulesAboutComponent,
    ImageCacheDirective,
    IonButton,
    ItemBillingHistoryComponent,
    ListOfferItemComponent,
    ListPlaceItemComponent,
    MyOffersSkeletonComponent,
    OfferItemHorizontalComponent,
    OfferPriceTagComponent,
    OrderStatusComponent,
    RatingReviewsComponent,
    RatingStarsComponent,
    RequiredVerificationsComponent,
    ShareViaComponent,
    ShowMoreLessComponent,
    SkeletonAlertsItemComponent,
    SkeletonGridOfferComponent,
    SkeletonListOfferComponent,
    SkeletonNearbyKitchenComponent,
    SkeletonNearbyMenuComponent,
    SkeletonPlacesComponent,
    SliderFullViewComponent,
    SliderGridViewComponent,
    SpinnerButtonComponent,
    ToggleTextButtonsComponent,
  ],
  templateUrl: './look-components.component.html',
  styleUrl: './look.page.scss',
})
export class LookComponents {
  /**
   * A template sees only members of its class, so the imported samples are repeated as fields.
   * They are the same objects and not copies; `readonly` protects the field, not what is inside
   * the record.
   */
  protected readonly home = home;
  protected readonly places = places;
  protected readonly offers = offers;
  protected readonly transactions = transactions;
  protected readonly kitchen = kitchen;
  protected readonly description = description;
  protected readonly photos = photos;
  /**
   * The cast goes through `unknown` because three fields are far from a whole IUser. A component
   * that reads another field of it gets undefined, so add the field here when one starts to need
   * it. The card list is empty but present, which lets its length be read.
   */
  protected readonly customer = {
    isEmailVerified: true,
    isPhoneVerified: true,
    paymentCards: { cards: [] },
  } as unknown as IUser;
  /**
   * The three entries differ on purpose: one is activated, one carries a badge, and one has the
   * text alone, so both optional fields are also seen absent.
   */
  protected readonly views = [{ text: 'Menu', isActivated: true }, { text: 'Orders', badge: 3 }, { text: 'Billing' }];
  protected isBusy = false;
  /**
   * The union type keeps the field open to both actions; without it the type would be any string,
   * and a misspelt action would pass the compiler.
   */
  protected mapAction: 'SHOW_MISGUIDED_LOCATION' | 'SHOW_EXACT_LOCATION' = 'SHOW_MISGUIDED_LOCATION';

  private readonly modals = inject(Modals);

  /**
   * Despite the name it does not switch back and forth: each call sets the flag to true, and only
   * the timer sets it to false.
   */
  protected toggleBusy(): void {
    this.isBusy = true;
    // Two seconds stand in for the work of a real page, long enough to see the busy state. The
    // arrow function keeps `this` on the component when the timer fires.
    setTimeout(() => (this.isBusy = false), 2000);
  }

  /** Does what the pages do that show these cards. */
  protected handlePlace({ action, place }: PlaceAction): void {
    // Asking for the details changes nothing in the card, so the record is left alone. Any other
    // action goes on to the loading state below.
    if (action === 'SHOW_DETAILS') return;
    // The flag is written into the record that came with the event, so only the card of that place
    // is affected and others can load at the same time.
    place.isLoading = true;
    setTimeout(() => (place.isLoading = false), 1000);
  }

  /**
   * The heart of the card follows `isWishList` of the record, so the handler only has to change
   * that field.
   */
  protected handleOffer({ action, offer }: OfferAction): void {
    // The suffix picks out the wishlist actions, and the comparison then decides the value:
    // 'ADD_WISHLIST' gives true, any other action with that ending gives false. Actions without
    // the ending leave the offer as it was.
    if (action.endsWith('_WISHLIST')) offer.isWishList = action === 'ADD_WISHLIST';
  }

  /**
   * The parameter hides the field `photos` inside this method, so the gallery shows what the
   * template passes and not necessarily the samples.
   */
  protected openGallery(photos: object[], isFromCreatMenu = false): void {
    // The limit of 3 equals the number of sample photos, so with these the gallery starts out
    // full. `void` marks that nobody waits for the gallery or uses its answer.
    void this.modals.open('GalleryViewPage', { photos, isFromCreatMenu, photosLimit: 3 });
  }
}
