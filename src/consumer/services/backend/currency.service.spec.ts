/*
 * Runs the currency service against a fake HTTP backend, so each test decides what the server
 * answers. The shared helper starts a load, answers the one request it causes and hands back the
 * result; lookups by code then show which table the service holds.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CurrencyService } from './currency.service';

const DOLLAR = { currencyCode: 'USD', currencyName: 'US Dollar', currencySymbol: '$', currentExchangeRate: 1 };
const YEN = { currencyCode: 'JPY', currencyName: 'Japanese Yen', currencySymbol: '¥', currentExchangeRate: 145 };

describe('CurrencyService', () => {
  let currencies: CurrencyService;

  async function load(reply: object | null) {
    const loaded = currencies.getAllCurrencies();
    // The load has to be started first: expectOne fails unless a matching request is already
    // pending.
    const request = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/currencies/get-all'));
    // A null reply stands for a connection that breaks without any HTTP answer.
    if (reply) request.flush(reply);
    else request.error(new ProgressEvent('error'));
    return loaded;
  }

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    currencies = TestBed.inject(CurrencyService);
  });

  it('finds a currency by its exact code once the server has sent the table', async () => {
    // The built-in table does list USD, but its rows have no currencyCode to match.
    expect(currencies.findByCode('USD')).toBeUndefined();
    expect(await load({ status: 'ok', data: [DOLLAR] })).toMatchObject({
      status: 'OK',
      data: [{ currencyCode: 'USD' }],
    });
    expect(currencies.findByCode('USD')).toMatchObject({ code: 'USD', name: 'US Dollar', symbol: '$' });
    expect(currencies.findByCode('usd')).toBeUndefined();

    // The second table replaces the first instead of being merged into it.
    await load({ status: 'ok', data: [YEN] });
    expect(currencies.findByCode('USD')).toBeUndefined();
  });

  it.each([{ status: 'error', data: { code: 'unauthorized' } }, null])(
    'keeps the table it has after %j',
    async (reply) => {
      await load({ status: 'ok', data: [DOLLAR] });
      expect(await load(reply)).toEqual({ status: 'ERROR' });
      expect(currencies.findByCode('USD')).toMatchObject({ currencyName: 'US Dollar' });
    },
  );
});
