import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import en from '../../../assets/i18n/en.json';
import type { IOffer } from '../../interfaces/offer';
import { Constants } from '../backend/constants';
import { OfferTexts } from './offer-texts';

const offer = (values: Partial<IOffer> = {}) =>
  ({ id: 201, offerTitle: 'chicken karahi', discountedPrice: 12.5, businessCurrency: 'USD', ...values }) as IOffer;

describe('OfferTexts', () => {
  let texts: OfferTexts;

  beforeEach(() => {
    vi.stubEnv('TZ', 'America/Los_Angeles');
    vi.useFakeTimers({ now: new Date('2027-01-15T12:00:00-08:00'), toFake: ['Date'] });
    Constants.allCurrenciesObj = { usd: { currencyCode: 'USD', currencySymbol: '$' } as never };
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    TestBed.inject(TranslateService).setTranslation('en', en);
    texts = TestBed.inject(OfferTexts);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  /** A time of the server, so many minutes from now. */
  const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString().slice(0, -1);

  it.each([
    [undefined, '0 min'],
    [-3, '0 min'],
    [1, '1 mins'],
    [30.5, '30.5 mins'],
    [60, '1 hr'],
    [119, '1 hr'],
    [120, '2 hrs'],
  ])('says %s minutes as "%s"', (minutes, text) => {
    const words = { TEXT_min: 'min', TEXT_mins: 'mins', TEXT_hr: 'hr', TEXT_hrs: 'hrs' };
    Object.assign(Constants.translations, words);
    expect(texts.getTimeString(minutes)).toBe(text);
  });

  it.each([
    [-5, '-5 Minutes', '-5 Minutes'],
    [60, '1 Hour', ' 1 Hour '],
    [125, '2 Hours', ' 2 Hours And 5 Minutes'],
    [24 * 60, '24 Hours', '1 Day  '],
    [1500, '1 Day', '1 Day, 1 Hour '],
    [47 * 60 + 1, '1 Day', '1 Day, 23 Hours And 1 Minute'],
    [48 * 60, '2 Days', '2 Days  '],
  ])('counts %d minutes down as "%s" or "%s"', (minutes, short, long) => {
    const menu = offer({ endDate: inMinutes(minutes) });
    expect([texts.getRewardOfferExpiryTime(menu), texts.getRewardOfferExpiryTime(menu, true)]).toEqual([short, long]);
  });

  it.each([
    [19, undefined, true],
    [25, undefined, false],
    [-24 * 60, undefined, true],
    [-24 * 60, 25, false],
    [-24 * 60, 19, true],
    [24 * 60, undefined, false],
  ])('knows whether a menu has started that starts in %d minutes and repeats in %s', (start, repeat, isStarted) => {
    const nextRepeatDate = repeat ? inMinutes(repeat) : undefined;
    expect(texts.isStarted(offer({ startDate: inMinutes(start), nextRepeatDate }))).toBe(isStarted);
  });

  it('tells how long a menu, or a service, is still on offer', () => {
    const menu = offer({ endDate: inMinutes(0) });
    expect(texts.calculateOfferETA(menu)).toBe(-1);
    expect(texts.calculateOfferETA(menu, true)).toBe(7 * 24 * 60 - 1);
    expect(texts.isOfferValid(menu)).toBe(false);
    expect(texts.isOfferValid(offer({ endDate: inMinutes(1) }))).toBe(true);
    expect(texts.isOfferValid(offer())).toBe(false);
  });

  it.each([
    [{ discountType: 'percentage', discountValue: 20 }, '20% Off'],
    [{ discountType: 'amount', discountedPrice: '0' }, 'Free'],
    [{ discountType: 'price_off' }, '$ 12.5 Off'],
    [{ discountType: 'others', offerSubType: 'BUY' }, 'BUY Free'],
    [{}, undefined],
  ] as const)('writes the discount of %o as "%s"', (values, text) => {
    expect(texts.getOfferDiscountValue(offer(values))).toBe(text);
  });

  it.each([
    [{ discountType: 'amount' }, 1, 12],
    [{ discountType: 'others', offerSubType: 'BUY_ONE_GET_ONE_FREE' }, 2, 12],
    [{ discountType: 'others', offerSubType: 'BUY_TWO_GET_ONE_FREE' }, 3, 6],
    [{ discountType: 'others', offerSubType: 'BUY_ONE_GET_TWO_FREE', reservedPrice: '9' }, 3, 9],
    [{ discountType: 'others', offerSubType: 'SOMETHING_ELSE' }, undefined, undefined],
  ] as const)('counts and prices the dishes of %o', (values, dishes, price) => {
    const menu = offer({ discountedPrice: '12', ...values });
    expect(texts.getUnitPrice(menu)).toBe(price);
    expect(menu.reserveTypeQty).toBe(dishes);
  });

  it('rounds savings to steps of five', () => {
    const saved = (offerPrice: number, discountedPrice: number) =>
      texts.calculateAmountTypeOfferSavedPercentage(offer({ offerPrice, discountedPrice }));
    expect([saved(100, 63), saved(100, 107), saved(0, 5)]).toEqual([35, -5, NaN]);
  });

  it('writes the delivery fee and the subject of a shared menu', () => {
    expect(texts.prepShippingPrice(offer())).toBe('Free delivery');
    expect(texts.prepShippingPrice(offer({ shippingPrice: 3 }))).toBe('Delivery Fee $ 3');
    expect(texts.getOfferShareSubject(offer())).toBe('Chick... for $ 12.5, at Kitchnest!');
    const free = offer({ offerTitle: 'a big pot', discountedPrice: '0.00' });
    expect(texts.getOfferShareSubject(free)).toBe('A Big... for Free, at Kitchnest!');
    expect(texts.getOfferShareSubject(offer({ offerTitle: 'soup🍲' }))).toBe('Soup... for $ 12.5, at Kitchnest!');
  });
});
