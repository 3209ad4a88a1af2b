/*
 * Checks the exact text of three money writers: CurrencyMakerPipe, ToFixedPipe and the host side's
 * CurrencyMaker. The first two are injected and rely on the currency table and translation set up
 * before each test; the third is built with new and uses neither.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { CurrencyMaker } from '../../biz/pipes/currency-maker.pipe';
import type { ICurrency } from '../interfaces/currency';
import { Constants } from '../services/backend/constants';
import { CurrencyMakerPipe } from './currency-maker.pipe';
import { ToFixedPipe } from './to-fixed.pipe';

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' }), ToFixedPipe] });
  TestBed.inject(TranslateService).setTranslation('en', { FREE: 'Free' });
  // CAD is not in this table, so its cases show the form for other currencies: CA$1,234.50, with
  // no space after the symbol.
  Constants.allCurrenciesObj = {
    usd: { currencySymbol: '$' } as ICurrency,
    pkr: { currencySymbol: 'Rs.' } as ICurrency,
  };
});

describe('currencyMaker', () => {
  // A string keeps its decimals, as '12.50' does, unless they are all zeros, as in '12.00'.
  it.each([
    [0, 'USD', true, 'Free'],
    ['0.00', 'USD', true, 'Free'],
    [0, 'USD', false, '$ 0'],
    [0, 'CAD', false, 'CA$0'],
    [12.5, 'USD', true, '$ 12.5'],
    ['12.50', 'USD', true, '$ 12.50'],
    ['12.00', 'PKR', true, 'Rs. 12'],
    [12.5, 'usd', true, '$ 12.5'],
    [1234567.25, 'USD', true, '$ 1,234,567.25'],
    [1234.56789, 'USD', true, '$ 1,234.56789'],
    ['1,234,567', 'USD', true, '$ 1,234,567'],
    [1234567, 'CAD', true, 'CA$1,234,567'],
    [1234.5, 'CAD', true, 'CA$1,234.50'],
    [1.005, 'cad', true, 'CA$1.01'],
    [5, undefined, true, '5'],
    [undefined, 'USD', true, ''],
    [null, 'USD', true, ''],
  ])('writes %s in %s (zero rule %s) as "%s"', (amount, currency, checkZero, text) => {
    expect(TestBed.inject(CurrencyMakerPipe).transform(amount, currency, checkZero)).toBe(text);
  });
});

it('toFixed rounds before it writes', () => {
  const pipe = TestBed.inject(ToFixedPipe);
  // 30.004 rounds to 30.00 and is written as 30, while 29.4899 becomes 29.49.
  expect([29.4899, 28.5, 30.004, 0].map((total) => pipe.transform(total, 'USD'))).toEqual([
    '$ 29.49',
    '$ 28.5',
    '$ 30',
    'Free',
  ]);
});

it("the host's own money text knows neither the table nor a free price", () => {
  const pipe = new CurrencyMaker();
  // CAD gives C$ here, not CA$, and zero is written as $0 rather than Free.
  expect([pipe.transform(12.5, 'CAD'), pipe.transform(1200, 'PKR'), pipe.transform(0, 'USD')]).toEqual([
    'C$12.50',
    'Rs. 1,200',
    '$0',
  ]);
});
