import { Pipe, type PipeTransform, inject } from '@angular/core';
import { Prices } from '../services/backend/prices';

/** Writes a sum of money for which a zero is an amount, not "Free". */
@Pipe({ name: 'amount', pure: false })
export class AmountPipe implements PipeTransform {
  private readonly prices = inject(Prices);

  transform(amount: number | string | null | undefined, currency?: string | null): string {
    return this.prices.format(amount, currency, false);
  }
}
