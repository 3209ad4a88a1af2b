import { Injectable, inject } from '@angular/core';
import { LoadingService } from '../../../navigation/loading.service';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService, isYes } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { type CardList, SavedCards } from './saved-cards';

/** What can be done with a saved card. In host mode the cards are the host's. */
@Injectable({ providedIn: 'root' })
export class CardActions {
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly savedCards = inject(SavedCards);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);

  /** Of the current mode, the default one first. */
  get cards(): IPaymentCard[] {
    return this.srvUser.get().paymentCards[this.list];
  }

  /** Keeps the cards that are there if the server can't be asked. */
  reload(): Promise<boolean> {
    return this.savedCards.getAllCards(this.list);
  }

  async setAsDefault(card: IPaymentCard): Promise<boolean> {
    this.srvLoader.showLoading();
    const request = this.srvGW.updatePaymentCard({ ...card, isDefault: true });
    const reply = await answerTo(request);
    if (reply?.status === 'ok') await this.savedCards.lists[this.list].keepDefault(card);
    else await this.reload(); // it is the default all the same if only the answer was lost
    this.srvLoader.hideLoading();
    const isDefault = this.cards.some((known) => known.id === card.id && known.isDefault);
    if (!isDefault) this.srvAlert.tell('GENERIC_API_ERROR');
    return isDefault;
  }

  /** Asks the user first; `onSent` tells that the request is under way. */
  async delete(card: IPaymentCard, onSent?: () => void): Promise<'OK' | 'ERROR' | 'CANCELLED'> {
    const question = this.srvAlert.confirmAlert('ARE_YOU_SURE_YOU_WANT_TO_DELETE_THIS_CARD');
    if (!(await isYes(question))) return 'CANCELLED';
    onSent?.();
    const reply = await answerTo(this.srvGW.deleteCard(card.id));
    await this.reload();
    const index = this.cards.findIndex(({ id }) => id === card.id);
    if (index < 0) return 'OK'; // be it that only the answer was lost
    if (reply?.status === 'ok') {
      this.cards.splice(index, 1); // the list did not come
      return 'OK';
    }
    const { msg, errorReason } = (reply?.data ?? {}) as { msg?: string; errorReason?: string };
    this.srvAlert.tell(msg || errorReason || 'GENERIC_API_ERROR');
    return 'ERROR';
  }

  private get list(): CardList {
    return this.srvUser.get().isHostModeOn ? 'bizCards' : 'cards';
  }
}
