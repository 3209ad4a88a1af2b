import { Injectable, inject } from '@angular/core';
import { BusinessService } from '../../../biz/providers/business.service';
import type { ICurrency } from '../../interfaces/currency';
import { CurrencyService } from '../backend/currency.service';

@Injectable({ providedIn: 'root' })
export class Kitchens {
  private readonly srvBiz = inject(BusinessService);
  private readonly srvCurrencies = inject(CurrencyService);

  /** Of the host's active kitchen. Looked up when it is read: the server's currencies may arrive after the kitchen. */
  get ActiveKitchenCurrency(): ICurrency | undefined {
    return this.srvCurrencies.findByCode(this.srvBiz.get().businessCurrency || 'USD');
  }

  isKeyBelongsToMyKitchen(key: string): boolean {
    return this.srvBiz.getAll().some((kitchen) => kitchen.key === key);
  }
}
