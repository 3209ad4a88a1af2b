/*
 * Carries out a host's errands around a kitchen: sharing it, offering contact with support, and
 * settling whether cash on delivery stays on. Texts for sharing and support are translated first,
 * then filled in with names. The cash on delivery path starts in `addCardModal`, which ends early,
 * saves the user, or goes on to `turnOffCashOnDelivery`. There the server is changed first; the
 * kitchen object, the toast and the host session follow only after an "ok".
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../../base/dates';
import { supplant } from '../../../base/texts';
import { Modals } from '../../../navigation/modals';
import { RootNav } from '../../../navigation/root-nav';
import type { IBusiness } from '../../interfaces/business';
import type { IUser } from '../../interfaces/user';
import { HostSession } from '../account/host-session';
import { answerTo } from '../backend/backend-client';
import { AlertService } from '../dialogs/alert.service';
import { ShareService } from '../dialogs/share.service';
import { ToastService } from '../dialogs/toast.service';
import { UserService } from '../state/user.service';
import { HostKitchens } from './host-kitchens';

@Injectable({ providedIn: 'root' })
export class HostActions {
  private readonly host = inject(HostSession);
  private readonly hostKitchens = inject(HostKitchens);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvShare = inject(ShareService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly rootNav = inject(RootNav);

  shareKitchenAsOwner({ businessName, shareUrl }: IBusiness): void {
    const text = this.translate.instant('SHARE_KITCHEN_AS_OWNER_MSG');
    const message = supplant(text, { dayName: dayjs().format('dddd'), kitchenName: businessName });
    this.srvShare.share(message, 'Kitchnest', '', shareUrl);
  }

  /** The host cannot work in a kitchen that is blocked. */
  offerSupportFor(kitchen: IBusiness): void {
    const message = supplant(this.translate.instant('KITCHEN_INACTIVE_ERROR'), { kitchenName: kitchen.businessName });
    // Continuing leads to the support page. The second handler takes the rejection, so that
    // declining leaves no unhandled one.
    this.srvAlert.confirmAlert(message, true, { CancelText: 'CLOSE', ContinueText: 'CONTACT' }).then(
      () => this.rootNav.stack.push('ContactSupportPage', { kitchen }),
      () => undefined,
    );
  }

  /** Cash on delivery needs a card of the host: asks for one, else turns it off. Resolves when that is over. */
  async addCardModal(user: IUser, biz: IBusiness): Promise<void> {
    if (user.paymentCards.bizCards.length) return;

    const answer = await this.modals.open('AddCardPage', { isForCashOnDelivery: true });
    // Any other status falls through to turning cash on delivery off, and so does a modal that
    // gives no answer.
    if (answer?.status === 'OK') {
      user.config.isCodPopupShown = true;
      await this.srvUser.save();
      return;
    }
    await this.turnOffCashOnDelivery(biz);
  }

  private async turnOffCashOnDelivery(biz: IBusiness): Promise<void> {
    const change = { id: biz.id, cashOnDeliveryActive: false };
    const reply = await answerTo(this.hostKitchens.updateKitchen(biz.id, change));
    // No reply counts like a refusal: `biz` keeps its flag and the host reads that the option is
    // still on.
    if (reply?.status !== 'ok') return this.srvAlert.tell('CASH_ON_DELIVERY_STILL_ON');

    // Changed before `setActiveKitchen`, so that the session is handed the kitchen with the new
    // value.
    biz.cashOnDeliveryActive = false;
    this.srvToast.say('CASH_ON_DELIVERY_IS_OFF');
    // A failure here is swallowed: the server has taken the change already, and the caller's
    // promise still resolves.
    await this.host.setActiveKitchen(biz).catch(() => undefined);
  }
}
