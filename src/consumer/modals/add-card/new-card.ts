import { Injectable, inject } from '@angular/core';
import { type CardDetails, CardRefusal, CardTokens } from '../../../platform/card-tokens';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { type CardList, SavedCards } from '../../services/account/saved-cards';
import { AppData } from '../../services/backend/app-data';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { HostBilling } from '../../services/kitchens/host-billing';
import { UserService } from '../../services/state/user.service';

/** Adds the card that the page takes. A host's is charged, so it must not be added twice, whatever answers are lost. */
@Injectable()
export class NewCard {
  /** The server can use a token once: if it has it already, sending it again adds nothing. */
  private token?: { details: string; id: string };
  private readonly tokens = inject(CardTokens);
  private readonly appData = inject(AppData);
  private readonly savedCards = inject(SavedCards);
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostBilling = inject(HostBilling);

  isKnown(list: CardList, details: CardDetails): boolean {
    return Boolean(this.find(list, details));
  }

  /** Call it for a card that is not known. Rejects with a `CardRefusal` if the processor or the server refuses it. */
  async add(list: CardList, details: CardDetails): Promise<IPaymentCard> {
    if (!(await this.savedCards.lists[list].complete())) throw new Error('The cards did not come');
    return this.find(list, details) ?? (await this.send(list, details));
  }

  private async send(list: CardList, details: CardDetails): Promise<IPaymentCard> {
    const data = { stripeToken: await this.createToken(details), isDefault: true } as const;
    const cards = this.savedCards.lists[list];
    cards.doubt();
    const request = list === 'cards' ? this.srvGW.addCard(data) : this.hostBilling.addCard(data);
    const reply = await answerTo(request);
    if (reply?.status === 'ok') {
      await cards.keepDefault(reply.data.card);
      return reply.data.card;
    }
    await cards.reload();
    const card = this.find(list, details);
    if (card) return card;
    cards.doubt(); // the server may still be at work on it
    if (!reply) throw new Error('No answer');
    this.token = undefined;
    throw new CardRefusal(refusalText(reply.data));
  }

  private async createToken(card: CardDetails): Promise<string> {
    if (!Constants.STRIPEKEY && !(await this.appData.getUserAppSettingsFromServer())) throw new Error('No key');
    this.tokens.setPublishableKey(Constants.STRIPEKEY);
    const details = JSON.stringify(card);
    if (this.token?.details !== details) this.token = { details, id: await this.tokens.createToken(card) };
    return this.token.id;
  }

  private find(list: CardList, { number }: CardDetails): IPaymentCard | undefined {
    return this.srvUser.get().paymentCards[list].find(({ last4 }) => last4 === number.slice(-4));
  }
}

function refusalText(data: unknown): string | undefined {
  const { msg, errorReason } = (data ?? {}) as { msg?: string; errorReason?: string };
  return msg || errorReason;
}
