/*
 * Formats an amount through `standardCurrency` and then reshapes the resulting text.
 */
import { Injectable, Pipe, type PipeTransform } from '@angular/core';
import { standardCurrency } from '../../consumer/services/backend/prices';

/** Uncalled: writes money without the server's table of currencies. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'currencyMaker' })
export class CurrencyMaker implements PipeTransform {
  transform(amount: number | string | null | undefined, currency = ''): string {
    // A plain 0 passes this check and is written out.
    if (amount == null || amount === '') return '';
    // Drops only a final ".00": "5.00" becomes "5", "5.50" stays.
    return standardCurrency(Number(amount), currency).replace(/\.00$/, '').replace('CA$', 'C$').replace('PKR', 'Rs. ');
  }
}
