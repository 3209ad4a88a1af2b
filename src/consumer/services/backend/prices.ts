import { formatCurrency, getCurrencySymbol } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from './constants';

/** Writes an amount of money the way the kitchen's currency is known to the server: "$ 12.5", or "Free". */
@Injectable({ providedIn: 'root' })
export class Prices {
  private readonly translate = inject(TranslateService);

  format(amount: number | string | null | undefined, currency?: string | null, checkZero = true): string {
    if (amount == null || amount === '') return '';
    if (checkZero && Number(amount) === 0) return this.translate.instant('FREE');

    const row = Constants.allCurrenciesObj[(currency ?? '').toLowerCase()];
    const text = row
      ? `${row.currencySymbol} ${withThousandsSeparators(String(amount))}`
      : standardCurrency(Number(amount), currency ?? '');
    return text.replace(/\.00$/, '');
  }
}

/** The standard English form with two decimals: "CA$1,234.50". */
export function standardCurrency(amount: number, currency: string): string {
  if (Number.isNaN(amount)) return '';
  return formatCurrency(amount, 'en-US', getCurrencySymbol(currency.toUpperCase(), 'wide'), undefined, '1.2-2');
}

function withThousandsSeparators(amount: string): string {
  const [whole, ...decimals] = amount.split('.');
  return [whole.replace(/\B(?=(\d{3})+(?!\d))/g, ','), ...decimals].join('.');
}
