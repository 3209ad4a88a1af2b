import { Injectable, inject } from '@angular/core';
import type { IPaged } from '../../interfaces/api-response';
import type { IKitchenBilling, IPayout, IPayoutRequest } from '../../interfaces/billing';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ITransaction } from '../../interfaces/transaction';
import type { Reply } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';

/** What the active kitchen earns, and the cards that its host pays with. */
@Injectable({ providedIn: 'root' })
export class HostBilling {
  private readonly srvBizApi = inject(HostApi);

  getBilling(): Reply<IKitchenBilling> {
    return this.srvBizApi.get('business/billing');
  }

  /** Refused with "request_exists" while another request waits. */
  requestPayout(request: IPayoutRequest): Reply<IPayout> {
    return this.srvBizApi.post('business/payouts', request);
  }

  getPayments(pageNumber: number, limit: number): Reply<IPaged<ITransaction>> {
    return this.srvBizApi.get('business/payments', { limit, pageNumber, source: 'kitchnest' });
  }

  getAllCards(): Reply<IPaymentCard[]> {
    return this.srvBizApi.get('business/cards/10');
  }

  addCard(data: { stripeToken: string; isDefault: true }): Reply<{ card: IPaymentCard }> {
    return this.srvBizApi.post('business/cards', data);
  }
}
