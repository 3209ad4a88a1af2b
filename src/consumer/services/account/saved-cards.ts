/*
 * Keeps one `SavedList` for the customer's cards and one for the host's, both in the same user
 * record but filled by different requests. The list objects hold the count of changes and the
 * completeness, so whoever changes cards has to go through `lists` rather than build another list.
 */
import { Injectable, inject } from '@angular/core';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { IUser } from '../../interfaces/user';
import type { Reply } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { HostBilling } from '../kitchens/host-billing';
import { UserService } from '../state/user.service';
import { SavedList } from './saved-list';

/** The customer's cards or the host's. */
export type CardList = keyof IUser['paymentCards'];

@Injectable({ providedIn: 'root' })
export class SavedCards {
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostBilling = inject(HostBilling);
  private readonly srvUser = inject(UserService);

  /**
   * Has to stand below the injected services: `list` reads `srvUser` while this field is being
   * set.
   */
  readonly lists: Record<CardList, SavedList<IPaymentCard>> = {
    cards: this.list('cards', () => this.srvGW.getAllCards()),
    bizCards: this.list('bizCards', () => this.hostBilling.getAllCards()),
  };

  /** Answers whether they came; if not, those at hand stay. */
  getAllCards(list: CardList = 'cards'): Promise<boolean> {
    return this.lists[list].reload();
  }

  /** The host's cards. */
  getAllBizCards(): Promise<boolean> {
    return this.getAllCards('bizCards');
  }

  private list(name: CardList, request: () => Reply<IPaymentCard[]>): SavedList<IPaymentCard> {
    // Without options `mayBecomeEmpty` is true, so a reply of [] empties the cards.
    return new SavedList(this.srvUser, ({ paymentCards }) => paymentCards[name], request);
  }
}
