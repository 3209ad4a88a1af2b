import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { NEVER, Subject, of, throwError } from 'rxjs';
import texts from '../../../assets/i18n/en.json';
import { Overlays } from '../../../navigation/overlays';
import type { IOffer } from '../../interfaces/offer';
import { Constants } from '../backend/constants';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { LocationService } from '../device/location.service';
import { AlertService } from '../dialogs/alert.service';
import { PopupControllerService } from '../dialogs/popup-controller.service';
import { OfferService } from './offer.service';

const ok = of({ status: 'ok', data: {} });
const server = {
  postWishList: vi.fn(),
  deleteWishList: vi.fn(),
  deleteSavedOffer: vi.fn(),
  blockOffer: vi.fn(),
  offerViewed: vi.fn(),
  notifyOffer: vi.fn(),
  redeemOffer: vi.fn(),
  autoRedeem: vi.fn(),
};
const alerts = { confirmAlert: vi.fn() };
const location = { getCurrentLocation: vi.fn() };
const popups = { present: vi.fn(), $IGWOfferReceiptModal: new Subject<{ title: string; onConfirm: () => void }>() };
const coords = { latitude: 45, longitude: -122 };

const offer = (values: Partial<IOffer> = {}) =>
  ({ id: 201, offerTitle: 'chicken karahi', discountedPrice: 12.5, businessCurrency: 'USD', ...values }) as IOffer;

describe('OfferService', () => {
  let srvOffer: OfferService;

  beforeEach(() => {
    vi.resetAllMocks();
    localStorage.clear();
    vi.stubEnv('TZ', 'America/Los_Angeles');
    vi.useFakeTimers({ now: new Date('2027-01-15T12:00:00-08:00'), toFake: ['Date'] });
    Constants.allCurrenciesObj = { usd: { currencyCode: 'USD', currencySymbol: '$' } as never };
    location.getCurrentLocation.mockResolvedValue({ coords });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'en' }),
        { provide: GullwingApiService, useValue: server },
        { provide: AlertService, useValue: alerts },
        { provide: LocationService, useValue: location },
        { provide: Overlays, useValue: {} },
        { provide: PopupControllerService, useValue: popups },
      ],
    });
    srvOffer = TestBed.inject(OfferService);
    TestBed.inject(TranslateService).setTranslation('en', texts);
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
    expect(srvOffer.getTimeString(minutes)).toBe(text);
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
    expect([srvOffer.getRewardOfferExpiryTime(menu), srvOffer.getRewardOfferExpiryTime(menu, true)]).toEqual([
      short,
      long,
    ]);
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
    expect(srvOffer.isStarted(offer({ startDate: inMinutes(start), nextRepeatDate }))).toBe(isStarted);
  });

  it('tells how long a menu, or a service, is still on offer', () => {
    const menu = offer({ endDate: inMinutes(0) });
    expect(srvOffer.calculateOfferETA(menu)).toBe(-1);
    expect(srvOffer.calculateOfferETA(menu, true)).toBe(7 * 24 * 60 - 1);
    expect(srvOffer.isOfferValid(menu)).toBe(false);
    expect(srvOffer.isOfferValid(offer({ endDate: inMinutes(1) }))).toBe(true);
    expect(srvOffer.isOfferValid(offer())).toBe(false);
  });

  it.each([
    [{ discountType: 'percentage', discountValue: 20 }, '20% Off'],
    [{ discountType: 'amount', discountedPrice: '0' }, 'Free'],
    [{ discountType: 'price_off' }, '$ 12.5 Off'],
    [{ discountType: 'others', offerSubType: 'BUY' }, 'BUY Free'],
    [{}, undefined],
  ] as const)('writes the discount of %o as "%s"', (values, text) => {
    expect(srvOffer.getOfferDiscountValue(offer(values))).toBe(text);
  });

  it.each([
    [{ discountType: 'amount' }, 1, 12],
    [{ discountType: 'others', offerSubType: 'BUY_ONE_GET_ONE_FREE' }, 2, 12],
    [{ discountType: 'others', offerSubType: 'BUY_TWO_GET_ONE_FREE' }, 3, 6],
    [{ discountType: 'others', offerSubType: 'BUY_ONE_GET_TWO_FREE', reservedPrice: '9' }, 3, 9],
    [{ discountType: 'others', offerSubType: 'SOMETHING_ELSE' }, undefined, undefined],
  ] as const)('counts and prices the dishes of %o', (values, dishes, price) => {
    const menu = offer({ discountedPrice: '12', ...values });
    expect(srvOffer.getUnitPrice(menu)).toBe(price);
    expect(menu.reserveTypeQty).toBe(dishes);
  });

  it('rounds savings to steps of five', () => {
    const saved = (offerPrice: number, discountedPrice: number) =>
      srvOffer.calculateAmountTypeOfferSavedPercentage(offer({ offerPrice, discountedPrice }));
    expect([saved(100, 63), saved(100, 107), saved(0, 5)]).toEqual([35, -5, NaN]);
  });

  it('writes the delivery fee and the subject of a shared menu', () => {
    expect(srvOffer.prepShippingPrice(offer())).toBe('Free delivery');
    expect(srvOffer.prepShippingPrice(offer({ shippingPrice: 3 }))).toBe('Delivery Fee $ 3');
    expect(srvOffer.getOfferShareSubject(offer())).toBe('Chick... for $ 12.5, at Kitchnest!');
    const free = offer({ offerTitle: 'a big pot', discountedPrice: '0.00' });
    expect(srvOffer.getOfferShareSubject(free)).toBe('A Big... for Free, at Kitchnest!');
  });

  it('keeps the wish of the customer when the server fails', () => {
    server.postWishList.mockReturnValue(throwError(() => new Error('offline')));
    server.deleteWishList.mockReturnValue(ok);
    const menu = offer({ isWishList: false });
    expect(srvOffer.toggleWishList(menu)).toBe(menu);
    expect(menu.isWishList).toBe(true);
    srvOffer.toggleWishList(menu);
    expect(menu.isWishList).toBe(false);
    expect([server.postWishList.mock.calls, server.deleteWishList.mock.calls]).toEqual([[[{ offerId: 201 }]], [[201]]]);
  });

  it.each([
    ['unsaveOffer', 'deleteSavedOffer'],
    ['blockOffer', 'blockOffer'],
  ] as const)('%s asks first and does not wait for the server', async (action, request) => {
    alerts.confirmAlert.mockRejectedValueOnce('cancel').mockResolvedValue('continue');
    server[request].mockReturnValue(NEVER);
    await expect(srvOffer[action](offer())).rejects.toBeDefined();
    expect(server[request]).not.toHaveBeenCalled();
    await srvOffer[action](offer());
    expect(server[request]).toHaveBeenCalledWith(201);
  });

  it('counts a view only from a known place', async () => {
    server.offerViewed.mockReturnValue(ok);
    location.getCurrentLocation.mockRejectedValueOnce(new Error('no fix'));
    await srvOffer.offerViewed(offer({ locationId: 7 }));
    expect(server.offerViewed).not.toHaveBeenCalled();
    await srvOffer.offerViewed(offer({ locationId: 7 }));
    expect(server.offerViewed).toHaveBeenCalledWith(201, 7, coords, 12.5);
  });

  it('remembers for the day that the customer wants to be told of the start', async () => {
    const menu = offer({ startDate: inMinutes(10) });
    server.notifyOffer.mockReturnValueOnce(of({ status: 'error', data: { code: 'not_found' } })).mockReturnValue(ok);
    await expect(srvOffer.notifyMe(menu)).rejects.toBeDefined();
    expect(srvOffer.isNotified(menu)).toBe(false);
    await srvOffer.notifyMe(menu);
    expect(server.notifyOffer).toHaveBeenLastCalledWith(201, -10);
    expect(localStorage.getItem('201_notify_clicked_2027-01-15')).toBe('true');
    expect([srvOffer.isNotified(menu), srvOffer.checkDispute(menu)]).toEqual([true, false]);
    vi.setSystemTime(new Date('2027-01-16T00:00:00-08:00'));
    expect(srvOffer.isNotified(menu)).toBe(false);
  });

  it('waits until the customer has confirmed a receipt', async () => {
    popups.$IGWOfferReceiptModal.subscribe(({ title, onConfirm }) => title === 'chicken karahi' && onConfirm());
    await srvOffer.openOfferReceiptModal(offer());
    expect(popups.present).toHaveBeenCalledOnce();
  });

  it('redeems a menu, or passes on why not', async () => {
    const refusal = { status: 'error', data: { code: 'too_far' } };
    server.redeemOffer.mockReturnValue(of(refusal));
    server.autoRedeem.mockReturnValue(of(refusal));
    await expect(srvOffer.redeemOffer(offer())).rejects.toEqual({ code: 'too_far' });
    await expect(srvOffer.autoRedeem(offer({ offerStatus: 'saved' }), 30)).resolves.toEqual(refusal);
    expect(server.autoRedeem.mock.calls[0][0]).toMatchObject({ source: 'saved', distance: 30, customerLatitude: 45 });
  });
});
