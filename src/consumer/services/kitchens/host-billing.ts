/*
 * Asks the server about the earnings, payouts, payments and cards of the host. Reading and adding
 * a card go through `afterLogIn`, which receives the request as a function, so nothing is built
 * until the session calls it. `requestPayout` posts directly instead. No method takes a kitchen's
 * id.
 */
import { Injectable, inject } from '@angular/core';
import type { IPaged } from '../../interfaces/api-response';
import type { IKitchenBilling, IPayout, IPayoutRequest } from '../../interfaces/billing';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ITransaction } from '../../interfaces/transaction';
import { HostSession } from '../account/host-session';
import type { Reply } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';

/** What the active kitchen earns, and the cards that its host pays with. */
@Injectable({ providedIn: 'root' })
export class HostBilling {
  private readonly srvBizApi = inject(HostApi);
  private readonly hostSession = inject(HostSession);

  getBilling(): Reply<IKitchenBilling> {
    return this.hostSession.afterLogIn(() => this.srvBizApi.get('business/billing'));
  }

  /** Refused with "request_exists" while another request waits. */
  requestPayout(request: IPayoutRequest): Reply<IPayout> {
    return this.srvBizApi.post('business/payouts', request);
  }

  getPayments(pageNumber: number, limit: number): Reply<IPaged<ITransaction>> {
    // Callers choose the page and its size; the source is the same for every request.
    const query = { limit, pageNumber, source: 'kitchnest' };
    return this.hostSession.afterLogIn(() => this.srvBizApi.get('business/payments', query));
  }

  getAllCards(): Reply<IPaymentCard[]> {
    return this.hostSession.afterLogIn(() => this.srvBizApi.get('business/cards/10'));
  }

  /**
   * The type admits only `true` for `isDefault`, so the compiler stops a caller from adding a card
   * that isn't the default.
   */
  addCard(data: { stripeToken: string; isDefault: true }): Reply<{ card: IPaymentCard }> {
    return this.hostSession.afterLogIn(() => this.srvBizApi.post('business/cards', data));
  }
}
