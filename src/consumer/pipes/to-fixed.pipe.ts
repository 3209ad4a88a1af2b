import { Pipe, type PipeTransform, inject } from '@angular/core';
import { CurrencyMakerPipe } from './currency-maker.pipe';

/** Writes a computed amount of money, rounded to cents. */
@Pipe({ name: 'toFixed', pure: false })
export class ToFixedPipe implements PipeTransform {
  private readonly currencyMaker = inject(CurrencyMakerPipe);

  transform(amount: number, currency?: string | null): string {
    return this.currencyMaker.transform(Number(amount.toFixed(2)), currency);
  }
}
