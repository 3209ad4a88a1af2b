import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import type { IMenuVariation, IOffer } from '../../interfaces/offer';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { ShareService } from '../dialogs/share.service';
import { UserService } from '../state/user.service';

@Injectable({ providedIn: 'root' })
export class Menus {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvShare = inject(ShareService);
  private readonly srvUser = inject(UserService);
  private readonly translate = inject(TranslateService);

  parseMenuVariations({ metaData }: { metaData?: string | null }): IMenuVariation[] {
    if (!metaData?.includes('variations')) return [];
    return JSON.parse(metaData).variations ?? [];
  }

  /** Uncalled: 0 if the menu has no variations. */
  getLowestVariationPrice(variations: Pick<IMenuVariation, 'price'>[]): number {
    return variations.length ? Math.min(...variations.map(({ price }) => Number(price))) : 0;
  }

  /** What the customer's tab frame is told at the start: whether menus are on offer nearby. */
  checkNearbyMenus(): boolean {
    return Boolean(this.srvUser.get().config.isCategoriesShowed);
  }

  /** Asks the server whether menus are on offer near the point. */
  async nearbyMenus(latLng: { latitude: number | null; longitude: number | null }): Promise<boolean | 'ERROR'> {
    const request = this.srvGW.hasNearbyMenus(latLng.latitude, latLng.longitude);
    const count = await answerTo(request);
    return count?.status === 'ok' ? Boolean(count.data) : 'ERROR';
  }

  shareCustomerMenu(menu: Pick<IOffer, 'offerTitle' | 'businessName' | 'offerImageUrl' | 'shareUrl'>): void {
    const names = { menu: menu.offerTitle, kitchenName: menu.businessName };
    const message = supplant(this.translate.instant('SHARE_OFFER_MESSAGE_TEXT'), names);
    this.srvShare.canShareVia('more', message, '', menu.offerImageUrl, menu.shareUrl);
  }
}
