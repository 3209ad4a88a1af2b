/*
 * Holds one list of currencies for the whole app: a short built-in one at first, the server's
 * after a successful load. Lookups read whichever list is current, and the field names of its rows
 * decide what they can find.
 */
import { Injectable, inject } from '@angular/core';
import type { ICurrency } from '../../interfaces/currency';
import { answerTo } from './backend-client';
import { HostApi } from './host-api';

/** Stands in until the server's table has arrived. */
const BUILT_IN: Pick<ICurrency, 'name' | 'code' | 'symbol' | 'minValue'>[] = [
  { name: 'US Dollars', code: 'USD', symbol: '$', minValue: 0.5 },
  { name: 'British Pounds', code: 'GBP', symbol: '£', minValue: 0.39 },
  { name: 'Euros', code: 'EUR', symbol: '€', minValue: 0.44 },
  { name: 'Hong Kong Dollars', code: 'HKD', symbol: 'HK$', minValue: 3.92 },
  { name: 'Chinese Renminbi', code: 'CNY', symbol: 'CN¥', minValue: 3.39 },
  { name: 'Canadian Dollar', code: 'CAD', symbol: 'C$', minValue: 0.66 },
  { name: 'Pakistani Ruppee', code: 'PKR', symbol: 'PKR', minValue: 70 },
];

@Injectable({ providedIn: 'root' })
export class CurrencyService {
  private readonly srvBizApi = inject(HostApi);
  private lstCurrencies: Partial<ICurrency>[] = BUILT_IN;

  async get(): Promise<Partial<ICurrency>[]> {
    return this.lstCurrencies;
  }

  /** Loads the server's table; the one before stays if that fails. */
  async getAllCurrencies(): Promise<{ status: 'OK'; data: ICurrency[] } | { status: 'ERROR' }> {
    const reply = await answerTo(this.srvBizApi.get<ICurrency[]>('currencies/get-all'));
    // A failed request and a refusal both end here, before the assignment, so neither touches the
    // list.
    if (reply?.status !== 'ok') return { status: 'ERROR' };
    this.lstCurrencies = reply.data;
    return { status: 'OK', data: reply.data };
  }

  /** The server's row of this code; none before the server's table has arrived. */
  findByCode(code: string): ICurrency | undefined {
    // Built-in rows have no currencyCode, so the search passes them over and the cast holds for
    // what it finds.
    const currency = this.lstCurrencies.find(({ currencyCode }) => currencyCode === code) as ICurrency | undefined;
    if (!currency) return undefined;
    const { currencyCode, currencyName, currencySymbol } = currency;
    // Writes into the stored row and returns that same object, so the added names also show in
    // what get() hands out.
    return Object.assign(currency, { code: currencyCode, name: currencyName, symbol: currencySymbol });
  }
}

/** By code in lower case. */
export function currenciesToObj(currencies: ICurrency[]): Record<string, ICurrency> {
  // If two rows share a code, the later one wins.
  return Object.fromEntries(currencies.map((currency) => [currency.currencyCode.toLowerCase(), currency]));
}
