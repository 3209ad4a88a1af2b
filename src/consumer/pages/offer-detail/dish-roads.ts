import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { supplant } from '../../../base/globals';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import type { IChatUser } from '../../interfaces/conversation';
import type { IOffer, IOfferMedia } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { SignIn } from '../../services/account/sign-in';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { MessagesService } from '../../services/chat/messages.service';
import { ShareService } from '../../services/dialogs/share.service';
import { OfferService } from '../../services/menus/offer.service';
import { UserService } from '../../services/state/user.service';

/** What customers can do with a dish beside ordering it. */
export abstract class DishRoads {
  offer!: IOffer;
  /** The kitchen's page lies beneath. */
  fromBusinessDetails = false;

  /** Made from the menu until the server has sent the kitchen itself. */
  protected kitchen!: IPlace;
  protected lstImages: IOfferMedia[] = [];
  /** The kitchen's. */
  protected photos: IOfferMedia[] = [];
  protected isWishedOffer = false;

  protected readonly srvUser = inject(UserService);
  protected readonly srvOffer = inject(OfferService);
  protected readonly srvGW = inject(GullwingApiService);
  protected readonly stack = inject(NavStack);
  protected readonly translate = inject(TranslateService);
  private readonly srvShare = inject(ShareService);
  private readonly srvMessages = inject(MessagesService);
  private readonly signIn = inject(SignIn);
  private readonly modals = inject(Modals);
  protected user = this.srvUser.get();

  share(): void {
    const { offerTitle: menu, businessName: kitchenName, shortUrl } = this.offer;
    const message = supplant(this.translate.instant('SHARE_DISH_TEXT_COVID19'), { menu, kitchenName });
    this.srvShare.share(message, this.srvOffer.getOfferShareSubject(this.offer), '', shortUrl);
  }

  openGallery(): void {
    this.showPhotos(this.lstImages);
  }

  openKitchenGallery(): void {
    this.showPhotos(this.photos);
  }

  openHostProfilePic(mediaUrl: string): void {
    if (mediaUrl) this.showPhotos([{ mediaUrl }]);
  }

  showRatings(): void {
    void this.modals.open('RatingReviewsModal', { business: this.kitchen });
  }

  moveToBusiness(): void {
    if (this.fromBusinessDetails) void this.stack.pop();
    else void this.stack.push('PlaceDetailsPage', { place: this.kitchen });
  }

  openBusinessProfile(): void {
    this.moveToBusiness();
  }

  /** A guest signs up first and then taps again. */
  startConvo(): void {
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

  /** The mark changes at once, and back if the server does not take it. Lists are told how it ended. */
  async wishList(): Promise<void> {
    const { id } = this.offer;
    const isWished = !this.isWishedOffer;
    this.isWishedOffer = isWished;
    const request = isWished ? this.srvGW.postWishList({ offerId: id }) : this.srvGW.deleteWishList(id);
    const reply = await firstValueFrom(request).catch(() => undefined);

    this.isWishedOffer = this.offer.isWishList = reply?.status === 'ok' ? isWished : !isWished;
    const action = this.isWishedOffer ? 'ADDED_TO_WISHLIST' : 'REMOVED_FROM_WISHLIST';
    this.srvOffer.OfferItemActionEmitter.next({ action, offer: this.offer });
  }

  openGuestList(): void {
    void this.modals.open('GuestListPage', { offer: this.offer });
  }

  houseRules(): void {
    void this.stack.push('KitchenRulesReviewPage', { place: this.offer, showKitchenAbout: true });
  }

  openMenuStyle(): void {
    void this.modals.open('SelectMenuStylePage', { viewOnly: true });
  }

  private showPhotos(photos: { mediaUrl: string }[]): void {
    void this.modals.open('GalleryViewPage', { photos });
  }
}
