/*
 * Shows customers the actions possible for a menu in an action sheet and words the subject line
 * for sharing one. The caller switches options on by name; the tapped button's `data` travels back
 * through the sheet's promise as the action. Button texts are translated each time a sheet is
 * opened, so they follow the current language.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { capitalize, supplant } from '../../app/globals';
import { Overlays } from '../../navigation/overlays';
import type { IOffer } from '../interfaces/offer';
import { CurrencyMakerPipe } from '../pipes/currency-maker.pipe';

/** What an option sheet offers, in the order in which it does. */
const OPTIONS = {
  details: { text: 'DEAL_DETAILS', icon: 'gw-my-deals', data: 'OPEN_DETAILS' },
  share: { text: 'SHARE_OFFER', icon: 'gw-share', data: 'SHARE' },
  addWishlist: { text: 'ADD_TO_WISHLIST', icon: 'gw-wishlist-filled', data: 'ADD_WISHLIST' },
  removeWishlist: { text: 'REMOVE_FROM_WISHLIST', icon: 'gw-wishlist-empty', data: 'REMOVE_WISHLIST' },
  hide: { text: 'HIDE', icon: 'gw-hide', data: 'HIDE' },
  unsave: { text: 'UNSAVE', icon: 'gw-unsave', data: 'DELETE_UNSAVE' },
  delete: { text: 'DELETE', icon: 'gw-delete', data: 'DELETE_UNSAVE' },
  blockBusiness: { text: 'BLOCK_BUSINESS', icon: 'gw-biz-block', data: 'BLOCK_PLACE' },
} as const;

export type DealOptions = Partial<Record<keyof typeof OPTIONS, boolean>>;
/**
 * `unsave` and `delete` differ in text and icon but give the same `DELETE_UNSAVE`, so a caller
 * cannot tell from the action which of them was tapped.
 */
export type DealAction = (typeof OPTIONS)[keyof typeof OPTIONS]['data'] | 'CANCEL';

/** What customers can do with a menu, and how the app speaks about it. */
@Injectable({ providedIn: 'root' })
export class OfferService {
  private readonly translate = inject(TranslateService);
  private readonly overlays = inject(Overlays);
  private readonly currencyMaker = inject(CurrencyMakerPipe);

  /** Offers what is set. The promise stays open if the user taps beside the sheet. */
  showDealOptions(options: DealOptions): Promise<{ action: DealAction }> {
    // The order comes from `OPTIONS`, not from the argument. Names that are absent or false are
    // left out.
    const offered = Object.entries(OPTIONS).filter(([name]) => options[name as keyof DealOptions]);
    // Stands last in every sheet, even if no option is set. Its `data` is a real value, so tapping
    // it resolves with `CANCEL`, unlike a tap beside the sheet.
    const close = { icon: 'gw-close', cssClass: 'gw-action-close', data: 'CANCEL' } as const;
    const sheet = this.overlays.actionSheet<DealAction>({
      cssClass: 'gw-action-sheet',
      buttons: [
        ...offered.map(([, option]) => ({ ...option, text: this.translate.instant(option.text) })),
        { ...close, role: 'cancel', htmlAttributes: { 'aria-label': this.translate.instant('CLOSE') } },
      ],
    });
    return new Promise((resolve, reject) => {
      // A sheet that closes without a value settles nothing, while a failure to show it is passed
      // on to the caller.
      sheet.then((action) => action && resolve({ action }), reject);
    });
  }

  getOfferShareSubject(offer: IOffer): string {
    // The dots are added whatever the length: "chicken karahi" is cut to "chick..." and "Soup"
    // becomes "Soup..." before `capitalize` sees it.
    const title = capitalize(`${offer.offerTitle.slice(0, 5)}...`);
    const price = this.currencyMaker.transform(Number(offer.discountedPrice), offer.businessCurrency);
    return supplant(this.translate.instant('SHARE_OFFER_SUBJECT'), { title, price });
  }
}
