import { Pipe, type PipeTransform, inject } from '@angular/core';
import { Prices } from '../services/backend/prices';

/** Writes a computed amount of money, rounded to cents. */
@Pipe({ name: 'toFixed', pure: false })
export class ToFixedPipe implements PipeTransform {
  private readonly prices = inject(Prices);

  transform(amount: number, currency?: string | null): string {
    return this.prices.format(Number(amount.toFixed(2)), currency);
  }
}
