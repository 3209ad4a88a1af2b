import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type Observable, Subject, firstValueFrom } from 'rxjs';
import { dayjs } from '../../../base/dates';
import { webStorage } from '../../../platform/web-storage';
import type { IApiResponse } from '../../interfaces/api-response';
import { OfferStatusCode } from '../../interfaces/enums';
import type { IOffer } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { LocationService } from '../device/location.service';
import { AlertService } from '../dialogs/alert.service';
import { OptionSheet } from '../dialogs/option-sheet';
import { PopupControllerService } from '../dialogs/popup-controller.service';
import { MINUTES_AHEAD, OfferTexts } from './offer-texts';

/** What an option sheet offers, in the order in which it does. */
const OPTIONS = {
  details: { text: 'DEAL_DETAILS', icon: 'gw-my-deals', data: 'OPEN_DETAILS' },
  share: { text: 'SHARE_OFFER', icon: 'gw-share', data: 'SHARE' },
  addWishlist: { text: 'ADD_TO_WISHLIST', icon: 'gw-wishlist-filled', data: 'ADD_WISHLIST' },
  removeWishlist: { text: 'REMOVE_FROM_WISHLIST', icon: 'gw-wishlist-empty', data: 'REMOVE_WISHLIST' },
  hide: { text: 'HIDE', icon: 'gw-hide', data: 'HIDE' },
  unsave: { text: 'UNSAVE', icon: 'gw-unsave', data: 'DELETE_UNSAVE' },
  delete: { text: 'DELETE', icon: 'gw-delete', data: 'DELETE_UNSAVE' },
  blockBusiness: { text: 'BLOCK_BUSINESS', icon: 'gw-biz-block', data: 'BLOCK_PLACE', role: 'destructive' },
} as const;

type DealOptions = Partial<Record<keyof typeof OPTIONS, boolean>>;
export type DealAction = (typeof OPTIONS)[keyof typeof OPTIONS]['data'] | 'CANCEL';

/** A kitchen or a menu changed. A changed follow comes with either; its `isSubscribed` tells the new state. */
export type OfferItemAction =
  | { action: 'BUSINESS_SUBSCRIPTION_CHANGED'; place: IPlace; offer?: undefined }
  | {
      action:
        | 'BUSINESS_SUBSCRIPTION_CHANGED'
        | 'ADDED_TO_WISHLIST'
        | 'REMOVED_FROM_WISHLIST'
        | 'UPDATE_OFFER'
        | 'REMOVE_OFFER';
      offer: IOffer;
      place?: undefined;
    };

/** What customers can do with a menu. */
@Injectable({ providedIn: 'root' })
export class OfferService {
  readonly OfferItemActionEmitter = new Subject<OfferItemAction>();

  private readonly texts = inject(OfferTexts);
  private readonly translate = inject(TranslateService);
  private readonly optionSheet = inject(OptionSheet);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLocation = inject(LocationService);
  private readonly popups = inject(PopupControllerService);

  /** Offers what is set. The promise stays open if the user taps beside the sheet. */
  async showDealOptions(options: DealOptions): Promise<{ action: DealAction }> {
    const offered = Object.entries(OPTIONS).filter(([name]) => options[name as keyof DealOptions]);
    return { action: await this.optionSheet.choose<DealAction>(offered.map(([, option]) => option)) };
  }

  toggleWishList(offer: IOffer): IOffer {
    offer.isWishList = !offer.isWishList;
    const { id, isWishList } = offer;
    this.send(isWishList ? this.srvGW.postWishList({ offerId: id }) : this.srvGW.deleteWishList(id));
    return offer;
  }

  /** Rejects if the customer keeps the menu. */
  async unsaveOffer(offer: IOffer): Promise<void> {
    await this.srvAlert.confirmAlert('CONFIRM_UNSAVE_DEAL');
    this.send(this.srvGW.deleteSavedOffer(offer.id));
  }

  /** Hides a menu from its customer for good. Rejects if the customer thinks better of it. */
  async blockOffer(offer: IOffer): Promise<void> {
    await this.srvAlert.confirmAlert('CONFIRM_HIDE_OFFER_TEXT');
    this.send(this.srvGW.blockOffer(offer.id));
  }

  /** Counts a view of the menu, if it is known from where. */
  async offerViewed({ id, locationId, discountedPrice }: IOffer): Promise<void> {
    const position = await this.srvLocation.getCurrentLocation().catch(() => undefined);
    if (!position) return;
    this.srvGW.offerViewed(id, locationId, position.coords, discountedPrice).subscribe({
      error: (failure: Error) => console.log('Offer Viewed Request Error', failure.message),
    });
  }

  /** Uncalled: asks for a push shortly before the menu starts. */
  async notifyMe(offer: IOffer): Promise<void> {
    const startsInMinutes = this.texts.getDealStartsInTime(offer) - MINUTES_AHEAD;
    const { status } = await firstValueFrom(this.srvGW.notifyOffer(offer.id, startsInMinutes));
    if (status !== 'ok') throw new Error('The server does not notify of this menu');
    mark(offer, 'notify_clicked');
  }

  /** Uncalled: */
  isNotified(offer: IOffer): boolean {
    return isMarked(offer, 'notify_clicked');
  }

  /** Uncalled: */
  async openDispute(offer: IOffer): Promise<void> {
    mark(offer, 'dispute');
  }

  /** Uncalled: */
  checkDispute(offer: IOffer): boolean {
    return isMarked(offer, 'dispute');
  }

  /** Uncalled: resolves when the customer has confirmed the receipt. */
  async openOfferReceiptModal(offer: IOffer): Promise<void> {
    await this.popups.present();
    return new Promise((resolve) =>
      this.popups.$IGWOfferReceiptModal.next({
        title: offer.offerTitle,
        message: this.translate.instant('THANKYOU_MESSAGE_FOR_CUSTOMER'),
        confirmButtonText: this.translate.instant('OK'),
        confirmButtonCssClass: 'gray padding-wide',
        values: { offer },
        onConfirm: resolve,
      }),
    );
  }

  /** Uncalled: rejects with the server's reason if it refuses. */
  async redeemOffer(offer: IOffer): Promise<IApiResponse> {
    const { coords } = await this.srvLocation.getCurrentLocation();
    const reply = await firstValueFrom(this.srvGW.redeemOffer(offer, coords));
    return reply.status === 'ok' ? reply : Promise.reject(reply.data);
  }

  /** Uncalled: */
  async autoRedeem(offer: IOffer, distance: number): Promise<IApiResponse> {
    const { coords } = await this.srvLocation.getCurrentLocation();
    const request = this.srvGW.autoRedeem({
      offerId: offer.id,
      price: offer.discountedPrice,
      customerLatitude: coords.latitude,
      customerLongitude: coords.longitude,
      distance,
      locationId: offer.locationId,
      source: offer.offerStatus === OfferStatusCode.SAVED ? 'saved' : 'wishlist',
    });
    return firstValueFrom(request);
  }

  /** The customer sees the new state at once, whatever becomes of the request. */
  private send(request: Observable<IApiResponse>): void {
    request.subscribe({ error: (failure: Error) => console.log('Not sent', failure.message) });
  }
}

type Mark = 'notify_clicked' | 'dispute';

/** What was done with a menu holds until the end of the local day. */
function markKey({ id }: IOffer, name: Mark): string {
  return `${id}_${name}_${dayjs().format('YYYY-MM-DD')}`;
}

function mark(offer: IOffer, name: Mark): void {
  webStorage.setItem(markKey(offer, name), 'true');
}

function isMarked(offer: IOffer, name: Mark): boolean {
  return Boolean(webStorage.getItem(markKey(offer, name)));
}
