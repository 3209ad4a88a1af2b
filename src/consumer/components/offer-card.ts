/*
 * Gives the cards of a menu their shared inputs, sharing texts and actions. The texts are put
 * together once on init and used later, when the customer picks sharing from the options. Sharing
 * is handled here; the other choices go to the parent through `onAction`, as do direct taps for
 * the details and the wishlist.
 */
import { Directive, type OnInit, inject, input, output } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../base/texts';
import { webStorage } from '../../platform/web-storage';
import { OfferStatusCode } from '../interfaces/enums';
import type { IOffer } from '../interfaces/offer';
import { ShareService } from '../services/dialogs/share.service';
import { OfferTexts } from '../services/menus/offer-texts';
import { type DealAction, OfferService } from '../services/menus/offer.service';

/** What the customer did with a menu. The page that shows the card does what follows from it. */
export interface OfferAction {
  action: DealAction;
  offer: IOffer;
}

/** Uncalled: what the cards of a menu have in common. */
@Directive()
export abstract class OfferCard implements OnInit {
  readonly offer = input.required<IOffer>();
  readonly onAction = output<OfferAction>();

  private readonly translate = inject(TranslateService);
  private readonly srvOffer = inject(OfferService);
  private readonly offerTexts = inject(OfferTexts);
  private readonly srvShare = inject(ShareService);
  /**
   * Filled in `ngOnInit`, so `showOfferOptions` must not run before it. A subclass with its own
   * `ngOnInit` has to call this one too.
   */
  private offerShareDetails!: { message: string; subject: string; imageUrl: string; url: string };

  ngOnInit() {
    // A required input can't be read in the constructor yet, so this waits for init.
    const offer = this.offer();
    const { offerTitle, businessName } = offer;
    // `instant` answers at once from the texts loaded so far and follows no later change of
    // language.
    const text = offer.offerType === 'reward_offer' ? 'SHARE_REWARD_DEAL_TEXT' : 'SHARE_OFFER_MESSAGE_TEXT';
    // The title goes in under two names, so a text can use either placeholder.
    const names = { title: offerTitle, menu: offerTitle, kitchenName: businessName };
    this.offerShareDetails = {
      message: supplant(this.translate.instant(text), names),
      subject: this.offerTexts.getOfferShareSubject(offer),
      imageUrl: offer.offerImageUrl,
      url: offer.shareUrl,
    };
  }

  /** Uncalled: offers what can be done with the menu in its present state. */
  async showOfferOptions(): Promise<void> {
    // Without a status the menu can be hidden and its kitchen blocked, but hiding also needs
    // `ACTIVE_PAGE` to be unset. With `isWishList` undefined, adding is offered and removing is
    // not.
    const { offerStatus, isWishList } = this.offer();
    const { action } = await this.srvOffer.showDealOptions({
      details: true,
      share: true,
      hide: !offerStatus && !webStorage.getItem('ACTIVE_PAGE'),
      unsave: offerStatus === OfferStatusCode.SAVED,
      blockBusiness: !offerStatus,
      addWishlist: !isWishList,
      removeWishlist: isWishList,
    });
    const { message, subject, imageUrl, url } = this.offerShareDetails;
    // `CANCEL` ends here without a word to the parent. The offer is read again because the input
    // may have changed while the options were open.
    if (action === 'SHARE') this.srvShare.canShareVia('more', message, subject, imageUrl, url);
    else if (action !== 'CANCEL') this.onAction.emit({ action, offer: this.offer() });
  }

  protected openDetails(event: Event): void {
    this.report('OPEN_DETAILS', event);
  }

  protected toggleWishList(event: Event): void {
    this.report(this.offer().isWishList ? 'REMOVE_WISHLIST' : 'ADD_WISHLIST', event);
  }

  private report(action: DealAction, event: Event): void {
    // Keeps the tap from handlers on surrounding elements, so that one tap doesn't set off a
    // second action there.
    event.stopPropagation();
    this.onAction.emit({ action, offer: this.offer() });
  }
}
