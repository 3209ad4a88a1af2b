import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { supplant } from '../../../base/texts';
import type { IApiResponse } from '../../interfaces/api-response';
import type { IPlace } from '../../interfaces/place';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService } from '../dialogs/alert.service';
import { type Option, OptionSheet } from '../dialogs/option-sheet';
import { ShareService } from '../dialogs/share.service';
import { UserService } from '../state/user.service';

type PlaceOption = 'share' | 'block';

const SHARE: Option<PlaceOption> = { text: 'SHARE', icon: 'gw-share', data: 'share' };
const BLOCK: Option<PlaceOption> = {
  text: 'BLOCK_BUSINESS',
  icon: 'gw-biz-block',
  data: 'block',
  cssClass: 'buttons-left-align',
  role: 'destructive',
};

/** What customers can do with a kitchen. */
@Injectable({ providedIn: 'root' })
export class PlaceService {
  /** "UPDATE_PLACE_LIST": lists drop the kitchens that are blocked by now. */
  readonly PlaceItemActionEmitter = new Subject<{ action: string; place: IPlace }>();

  private readonly srvGW = inject(GullwingApiService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvUser = inject(UserService);
  private readonly srvShare = inject(ShareService);
  private readonly optionSheet = inject(OptionSheet);
  private readonly translate = inject(TranslateService);

  /** Follows or leaves a kitchen. Says whether it is followed then, and tells the customer if that isn't what they wanted. */
  async follow({ id, key }: Pick<IPlace, 'id' | 'key'>, isWanted: boolean): Promise<boolean> {
    const request = isWanted ? this.srvGW.subscribeBusiness(id) : this.srvGW.unsubscribeBusiness(id);
    if ((await answerTo(request))?.status === 'ok') return isWanted;

    const kitchen = await answerTo(this.srvGW.getBusinessByKey(key)); // done all the same if only the answer was lost
    const isFollowed = kitchen?.status === 'ok' ? kitchen.data.isSubscribed : !isWanted;
    if (isFollowed !== isWanted) this.srvAlert.tell('GENERAL_ERROR');
    return isFollowed;
  }

  /** Rejects if the customer or the server refuses; stays open if the server cannot be reached. */
  async blockPlace({ id: businessId }: Pick<IPlace, 'id'>): Promise<IApiResponse> {
    await this.srvAlert.confirmAlert('CONFIRM_BLOCK_PLACE', false, { ContinueText: 'BLOCK' });
    const request = this.srvGW.blockPlace({ customerId: this.srvUser.get().id!, businessId });
    return new Promise((resolve, reject) =>
      request.subscribe({
        next: (reply) => {
          if (reply.status === 'error') {
            if (reply.data.code === 'transaction_in_progress') this.srvAlert.tell('TRANSACTION_IN_PROGRESS');
            return reject();
          }
          this.srvAlert.tell('BLOCK_PLACE_SUCCESSFULLY');
          resolve(reply);
        },
        error: (failure: Error) => console.log('Kitchen not blocked', failure.message),
      }),
    );
  }

  /** Shares the kitchen itself; blocking is up to the caller. Rejects if the sheet is closed. */
  async openPlaceOptions(place: IPlace): Promise<PlaceOption> {
    const option = await this.optionSheet.choose(place.isSubscribed ? [SHARE] : [SHARE, BLOCK]);
    if (option === 'CANCEL') return Promise.reject();
    if (option === 'share') {
      const subject = this.translate.instant('KITCHNEST_KITCHEN_SHARE_SUBJECT');
      const message = this.textFor('SHARE_BUSINESS_MESSAGE_TEXT', place);
      this.srvShare.share(message, subject, place.profileThumb ?? '', place.shareUrl ?? '');
    }
    return option;
  }

  sharePlace(place: IPlace): void {
    this.srvShare.share(this.textFor('SHARE_KITCHEN_TEXT_COVID19', place), '', '', place.shareUrl ?? '');
  }

  private textFor(key: string, { name }: IPlace): string {
    return supplant(this.translate.instant(key), { name });
  }
}
