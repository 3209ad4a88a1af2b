import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import type { IOffer } from '../consumer/interfaces/offer';
import type { IPlace } from '../consumer/interfaces/place';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { AlertService, isYes } from '../consumer/services/dialogs/alert.service';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
import { webStorage } from '../platform/web-storage';

/** What a link wants to be opened. */
export type ISharedContent =
  | { action: 'OPEN_OFFER' | 'SWITCH_TO_GUEST'; data: { offer: IOffer } }
  | { action: 'OPEN_BUSINESS'; data: { business: IPlace } };

const KEYS = [
  'SHARED_OFFER_KEY',
  'SHARED_BUSINESS_KEY',
  'BUSINESS_SHARED_BY_QRCODE',
  'isNewInvite',
  'appReferrerCustomerKey',
];

/** The menu or kitchen of a link, which the app shell left in local storage. */
@Injectable({ providedIn: 'root' })
export class SharedContent {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly translate = inject(TranslateService);
  private readonly srvShared = inject(SharedService);
  private keyInHand?: string;

  /** Nothing if a host does not want to switch to customer mode. Rejects if there is nothing to open. */
  async checkBranchContent(): Promise<ISharedContent | undefined> {
    const offerKey = webStorage.getItem('SHARED_OFFER_KEY');
    const key = offerKey || webStorage.getItem('SHARED_BUSINESS_KEY');
    if (!key) throw new Error('No link was opened');
    // The start of the app looks for links, too, when one that comes meanwhile is already being followed.
    if (key === this.keyInHand) throw new Error('The link is being opened');
    this.keyInHand = key;
    try {
      return await (offerKey ? this.openOffer(key) : this.openBusiness(key));
    } finally {
      this.keyInHand = undefined;
    }
  }

  clearBranchContentStorage(): void {
    KEYS.forEach((key) => webStorage.removeItem(key));
  }

  private async openOffer(key: string): Promise<ISharedContent | undefined> {
    const { status, data: offer } = await firstValueFrom(this.srvGW.getOfferByKey(key));
    this.clearBranchContentStorage();
    if (status !== 'ok') throw new Error('The menu of the link is not available');
    if (this.srvUser.get().isHostModeOn) {
      const switches = await this.asksToSwitch();
      return switches ? { action: 'SWITCH_TO_GUEST', data: { offer } } : undefined;
    }
    this.subscribeKitchenByKey(offer.businessKey);
    return { action: 'OPEN_OFFER', data: { offer } };
  }

  /** The key stays stored for the next check until the app shell has opened the kitchen. */
  private async openBusiness(key: string): Promise<ISharedContent> {
    const { status, data: business } = await firstValueFrom(this.srvGW.getBusinessByKey(key));
    if (status !== 'ok') throw new Error('The kitchen of the link is not available');
    this.subscribeKitchenByKey(business.key);
    return { action: 'OPEN_BUSINESS', data: { business } };
  }

  private asksToSwitch(): Promise<boolean> {
    const question = this.translate.instant('PLEASE_SWITCH_TO_HOST_MODE');
    return isYes(this.srvAlert.confirmAlert(question, true));
  }

  /** Makes the customer follow the kitchen. */
  private subscribeKitchenByKey(key: string): void {
    this.srvGW.subscribeBusinessByKey(key).subscribe({
      next: () => {
        this.srvShared.$PageActions.next({ action: 'OFFERS_LIST_REFRESH' });
        this.srvShared.$PageActions.next({ action: 'PLACES_LIST_REFRESH' });
      },
      error: () => undefined,
    });
  }
}
