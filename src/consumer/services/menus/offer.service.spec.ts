/*
 * Checks the menu actions of OfferService with the server, dialogs and location replaced by mocks,
 * while the marks kept per day go through real local storage. Most cases look at which request
 * goes out with which arguments, and whether the returned promise depends on the server's reply.
 * The clock stands still at noon of 2027-01-15 in Los Angeles, because those marks carry the local
 * date in their key.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, Subject, of, throwError } from 'rxjs';
import { Overlays } from '../../../navigation/overlays';
import type { IOffer } from '../../interfaces/offer';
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
  ({ id: 201, offerTitle: 'chicken karahi', discountedPrice: 12.5, ...values }) as IOffer;

describe('OfferService', () => {
  let srvOffer: OfferService;

  beforeEach(() => {
    // Drops return values as well as calls, so each test has to say what the requests it triggers
    // return. A request without one gives undefined, and subscribing to that throws.
    vi.resetAllMocks();
    localStorage.clear();
    vi.stubEnv('TZ', 'America/Los_Angeles');
    // Only `Date` is faked. Timers and promises stay real, so awaits go on as usual while
    // `setSystemTime` can still move the day.
    vi.useFakeTimers({ now: new Date('2027-01-15T12:00:00-08:00'), toFake: ['Date'] });
    location.getCurrentLocation.mockResolvedValue({ coords });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: GullwingApiService, useValue: server },
        { provide: AlertService, useValue: alerts },
        { provide: LocationService, useValue: location },
        { provide: Overlays, useValue: {} },
        { provide: PopupControllerService, useValue: popups },
      ],
    });
    srvOffer = TestBed.inject(OfferService);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  /** A time of the server, so many minutes from now. */
  const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString().slice(0, -1);

  it('keeps the wish of the customer when the server fails', () => {
    server.postWishList.mockReturnValue(throwError(() => new Error('offline')));
    server.deleteWishList.mockReturnValue(ok);
    const menu = offer({ isWishList: false });
    // The same object comes back, changed in place, so a list that holds the menu shows the new
    // wish without being reloaded.
    expect(srvOffer.toggleWishList(menu)).toBe(menu);
    expect(menu.isWishList).toBe(true);
    srvOffer.toggleWishList(menu);
    expect(menu.isWishList).toBe(false);
    // The two requests differ in form: adding posts an object with the offer's id, removing passes
    // the bare id. The failed post does not stop the second toggle from sending its delete.
    expect([server.postWishList.mock.calls, server.deleteWishList.mock.calls]).toEqual([[[{ offerId: 201 }]], [[201]]]);
  });

  it.each([
    ['unsaveOffer', 'deleteSavedOffer'],
    ['blockOffer', 'blockOffer'],
  ] as const)('%s asks first and does not wait for the server', async (action, request) => {
    // The first question is refused, the later ones are agreed to.
    alerts.confirmAlert.mockRejectedValueOnce('cancel').mockResolvedValue('continue');
    // A request that never answers: an action that waited for the reply would hang here until the
    // test times out.
    server[request].mockReturnValue(NEVER);
    await expect(srvOffer[action](offer())).rejects.toBeDefined();
    expect(server[request]).not.toHaveBeenCalled();
    await srvOffer[action](offer());
    expect(server[request]).toHaveBeenCalledWith(201);
  });

  it('counts a view only from a known place', async () => {
    server.offerViewed.mockReturnValue(ok);
    // Only the first lookup fails. The second falls back to the coordinates set in `beforeEach`,
    // and the view is then sent with place and price.
    location.getCurrentLocation.mockRejectedValueOnce(new Error('no fix'));
    await srvOffer.offerViewed(offer({ locationId: 7 }));
    expect(server.offerViewed).not.toHaveBeenCalled();
    await srvOffer.offerViewed(offer({ locationId: 7 }));
    expect(server.offerViewed).toHaveBeenCalledWith(201, 7, coords, 12.5);
  });

  it('remembers for the day that the customer wants to be told of the start', async () => {
    const menu = offer({ startDate: inMinutes(10) });
    // The refusal arrives as a normal emission, not as an error of the stream, so `notifyMe` has
    // to look at `status` itself. No mark may be left behind in that case.
    server.notifyOffer.mockReturnValueOnce(of({ status: 'error', data: { code: 'not_found' } })).mockReturnValue(ok);
    await expect(srvOffer.notifyMe(menu)).rejects.toBeDefined();
    expect(srvOffer.isNotified(menu)).toBe(false);
    await srvOffer.notifyMe(menu);
    // `MINUTES_AHEAD` is taken off the time until the start, and the result is sent as it is. For
    // a menu ten minutes away it is negative.
    expect(server.notifyOffer).toHaveBeenLastCalledWith(201, -10);
    expect(localStorage.getItem('201_notify_clicked_2027-01-15')).toBe('true');
    // Each kind of mark has its own key, so asking to be notified does not count as a dispute.
    expect([srvOffer.isNotified(menu), srvOffer.checkDispute(menu)]).toEqual([true, false]);
    // Midnight in Los Angeles is already 08:00 UTC, so the mark ends with the local day and not
    // with the UTC one. The old entry stays in storage, but the key asked for now ends in
    // 2027-01-16.
    vi.setSystemTime(new Date('2027-01-16T00:00:00-08:00'));
    expect(srvOffer.isNotified(menu)).toBe(false);
  });

  it('waits until the customer has confirmed a receipt', async () => {
    // Has to be subscribed before the call, since a Subject does not repeat what it sent earlier.
    // Calling `onConfirm` is what resolves the promise.
    popups.$IGWOfferReceiptModal.subscribe(({ title, onConfirm }) => title === 'chicken karahi' && onConfirm());
    await srvOffer.openOfferReceiptModal(offer());
    expect(popups.present).toHaveBeenCalledOnce();
  });

  it('redeems a menu, or passes on why not', async () => {
    const refusal = { status: 'error', data: { code: 'too_far' } };
    server.redeemOffer.mockReturnValue(of(refusal));
    server.autoRedeem.mockReturnValue(of(refusal));
    await expect(srvOffer.redeemOffer(offer())).rejects.toEqual({ code: 'too_far' });
    // Unlike `redeemOffer`, which rejects with the reply's data, `autoRedeem` resolves with the
    // whole refusal and leaves it to the caller to read the status.
    await expect(srvOffer.autoRedeem(offer({ offerStatus: 'saved' }), 30)).resolves.toEqual(refusal);
    expect(server.autoRedeem.mock.calls[0][0]).toMatchObject({ source: 'saved', distance: 30, customerLatitude: 45 });
  });
});
