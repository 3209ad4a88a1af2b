import { Injectable, Pipe, type PipeTransform, inject } from '@angular/core';
import { Prices } from '../services/backend/prices';

/**
 * Writes an amount of money: "$ 12.5", or "Free". Not pure: what was written before the server's currencies arrived is
 * written again then.
 */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'currencyMaker', pure: false })
export class CurrencyMakerPipe implements PipeTransform {
  private readonly prices = inject(Prices);

  transform(amount: number | string | null | undefined, currency?: string | null, checkZero = true): string {
    return this.prices.format(amount, currency, checkZero);
  }
}
