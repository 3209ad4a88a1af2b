/*
 * Carries out the side actions of the dish page: sharing, photos, ratings, a chat with the host
 * and the wish list. It reads the dish and its kitchen from the Dish provided beside it and hands
 * them to a modal, a page or a service. wishList() is the one that changes the record, after the
 * server has answered.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { SignIn } from '../../services/account/sign-in';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { MessagesService } from '../../services/chat/messages.service';
import { ShareService } from '../../services/dialogs/share.service';
import { OfferTexts } from '../../services/menus/offer-texts';
import { OfferService } from '../../services/menus/offer.service';
import { UserService } from '../../services/state/user.service';
import { Dish } from './dish';

/** What customers can do with a dish beside ordering it. */
@Injectable()
export class DishRoads {
  private readonly dish = inject(Dish);
  private readonly srvUser = inject(UserService);
  private readonly srvOffer = inject(OfferService);
  private readonly offerTexts = inject(OfferTexts);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvShare = inject(ShareService);
  private readonly srvMessages = inject(MessagesService);
  private readonly signIn = inject(SignIn);
  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly translate = inject(TranslateService);

  share(): void {
    // The new names are those that the translated text has as its placeholders.
    const { offerTitle: menu, businessName: kitchenName, shortUrl } = this.dish.offer;
    const message = supplant(this.translate.instant('SHARE_DISH_TEXT_COVID19'), { menu, kitchenName });
    this.srvShare.share(message, this.offerTexts.getOfferShareSubject(this.dish.offer), '', shortUrl);
  }

  openGallery(): void {
    this.showPhotos(this.dish.lstImages);
  }

  openKitchenGallery(): void {
    // Empty until the server has sent the kitchen, unlike the menu's own pictures, which are there
    // from the start.
    this.showPhotos(this.dish.photos);
  }

  openHostProfilePic(mediaUrl: string): void {
    // A host without a picture opens nothing. The gallery takes a list, so the single address is
    // wrapped in one.
    if (mediaUrl) this.showPhotos([{ mediaUrl }]);
  }

  showRatings(): void {
    void this.modals.open('RatingReviewsModal', { business: this.dish.kitchen });
  }

  /** A guest signs up first and then taps again. */
  startConvo(): void {
    // This returns after opening the verification, and nothing resumes the chat afterwards.
    if (!this.srvUser.isRegistered()) {
      void this.signIn.openVerificationModal('CUST');
      return;
    }
    void this.stack.push('OpenChatPage', this.srvMessages.conversationWith(this.dish.offer));
  }

  /** Uncalled: puts the menu on the wish list or takes it off. The mark changes at once; lists hear how it ended. */
  async wishList(): Promise<void> {
    // The record is looked up again after the request, but the id and the direction are fixed
    // before it.
    const { id } = this.dish.offer;
    const isWished = !this.dish.isWishedOffer;
    this.dish.isWishedOffer = isWished;
    const request = isWished ? this.srvGW.postWishList({ offerId: id }) : this.srvGW.deleteWishList(id);
    const reply = await answerTo(request);

    // Anything but "ok", a missing reply included, restores the mark. Say it was false: the tap
    // makes it true, a refusal gives !true, and the lists are told REMOVED_FROM_WISHLIST. The
    // record gets the same value before the event goes out, because listeners receive that very
    // object.
    this.dish.isWishedOffer = this.dish.offer.isWishList = reply?.status === 'ok' ? isWished : !isWished;
    const action = this.dish.isWishedOffer ? 'ADDED_TO_WISHLIST' : 'REMOVED_FROM_WISHLIST';
    this.srvOffer.OfferItemActionEmitter.next({ action, offer: this.dish.offer });
  }

  /** Uncalled: */
  openGuestList(): void {
    void this.modals.open('GuestListPage', { offer: this.dish.offer });
  }

  /** Uncalled: */
  houseRules(): void {
    void this.stack.push('KitchenRulesReviewPage', { place: this.dish.offer, showKitchenAbout: true });
  }

  /** Uncalled: */
  openMenuStyle(): void {
    void this.modals.open('SelectMenuStylePage', { viewOnly: true });
  }

  private showPhotos(photos: { mediaUrl: string }[]): void {
    void this.modals.open('GalleryViewPage', { photos });
  }
}
