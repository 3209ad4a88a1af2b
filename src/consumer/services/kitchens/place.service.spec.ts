/*
 * Checks following, blocking and sharing in `PlaceService` against a mocked server, with mocked
 * alerts, action sheet and share dialog. The option sheet and the translations are real, so the
 * tests see the buttons and texts that come out of them. The mocks are shared by all tests and
 * reset before each.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { Overlays } from '../../../navigation/overlays';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService } from '../dialogs/alert.service';
import { ShareService } from '../dialogs/share.service';
import { UserService } from '../state/user.service';
import { PlaceService } from './place.service';

const server = {
  blockPlace: vi.fn(),
  getBusinessByKey: vi.fn(),
  subscribeBusiness: vi.fn(),
  unsubscribeBusiness: vi.fn(),
};
const alerts = { confirmAlert: vi.fn(), tell: vi.fn() };
const overlays = { actionSheet: vi.fn() };
const shares = { share: vi.fn() };
const kitchen = { id: 101, name: "Omar's", profileThumb: 'omar.webp', shareUrl: 'https://k/1' } as IPlace;

describe('PlaceService', () => {
  let srvPlace: PlaceService;

  beforeEach(() => {
    // Clears recorded calls and scripted answers alike, so the two defaults for the alerts have to
    // be set again after it.
    vi.resetAllMocks();
    alerts.confirmAlert.mockResolvedValue('continue');
    alerts.tell.mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'en' }),
        { provide: GullwingApiService, useValue: server },
        { provide: AlertService, useValue: alerts },
        { provide: Overlays, useValue: overlays },
        { provide: ShareService, useValue: shares },
        { provide: UserService, useValue: { get: () => ({ id: 1001 }) } },
      ],
    });
    srvPlace = TestBed.inject(PlaceService);
    // The one text that is translated. Other keys come back as they are, which is why a key is
    // expected as the subject further down.
    TestBed.inject(TranslateService).setTranslation('en', { SHARE_BUSINESS_MESSAGE_TEXT: 'See {name}' });
  });

  // Fails anew for each subscriber, so one constant can serve several requests.
  const LOST = throwError(() => new Error('No network'));

  it.each([
    { fate: 'taken', reply: of({ status: 'ok' }), isDone: true },
    { fate: 'refused', reply: of({ status: 'error', data: {} }), isDone: false },
    { fate: 'lost', reply: LOST, isDone: false },
    { fate: 'lost, as the question about it', reply: LOST, isDone: false, isOffline: true },
    { fate: 'taken, but whose answer is lost', reply: LOST, isDone: true },
  ])('follows and leaves a kitchen: a request that is $fate', async ({ reply, isDone, isOffline }) => {
    server.subscribeBusiness.mockReturnValue(reply);
    server.unsubscribeBusiness.mockReturnValue(reply);
    for (const isWanted of [true, false]) {
      // What the server holds afterwards. If a request to follow isn't done, this is `false`; if a
      // request to leave isn't done, it is `true`.
      const isSubscribed = isDone === isWanted;
      // Read only when the first request got no "ok". If this question is lost too, `follow`
      // assumes that nothing changed.
      server.getBusinessByKey.mockReturnValue(isOffline ? LOST : of({ status: 'ok', data: { isSubscribed } }));
      expect(await srvPlace.follow(kitchen, isWanted)).toBe(isSubscribed);
    }
    // One request in each direction, with the id alone: a lost one is not sent again.
    expect([server.subscribeBusiness.mock.calls, server.unsubscribeBusiness.mock.calls]).toEqual([[[101]], [[101]]]);
    // The customer is told only if the kitchen did not end up as wanted, so a lost answer to a
    // request that was done stays silent.
    expect(alerts.tell.mock.calls).toEqual(isDone ? [] : [['GENERAL_ERROR'], ['GENERAL_ERROR']]);
  });

  it('blocks a kitchen, and tells the one refusal that the customer can do something about', async () => {
    // A refusal arrives as an ordinary reply with status "error", not as a failure of the stream.
    const refusal = (code: string) => of({ status: 'error', data: { code } });
    server.blockPlace
      .mockReturnValueOnce(refusal('transaction_in_progress'))
      .mockReturnValueOnce(refusal('not_found'))
      .mockReturnValue(of({ status: 'ok', data: {} }));
    // `blockPlace` rejects without a reason. Both refusals do so, but only the first one shows a
    // message.
    await expect(srvPlace.blockPlace(kitchen)).rejects.toBeUndefined();
    await expect(srvPlace.blockPlace(kitchen)).rejects.toBeUndefined();
    await expect(srvPlace.blockPlace(kitchen)).resolves.toMatchObject({ status: 'ok' });
    expect(server.blockPlace).toHaveBeenLastCalledWith({ customerId: 1001, businessId: 101 });
    expect(alerts.tell.mock.calls).toEqual([['TRANSACTION_IN_PROGRESS'], ['BLOCK_PLACE_SUCCESSFULLY']]);
  });

  it('offers to block only a kitchen that is not followed', async () => {
    // Closing the sheet is an answer too, "CANCEL", which `openPlaceOptions` turns into a
    // rejection.
    overlays.actionSheet.mockResolvedValueOnce('share').mockResolvedValue('CANCEL');
    await expect(srvPlace.openPlaceOptions(kitchen)).resolves.toBe('share');
    expect(shares.share).toHaveBeenCalledWith(
      "See Omar's",
      'KITCHNEST_KITCHEN_SHARE_SUBJECT',
      'omar.webp',
      'https://k/1',
    );

    await expect(srvPlace.openPlaceOptions({ ...kitchen, isSubscribed: true })).rejects.toBeUndefined();
    const offered = overlays.actionSheet.mock.calls.map(([{ buttons }]) =>
      buttons.map(({ data }: { data: string }) => data),
    );
    // `PlaceService` passes only "share" and "block"; the option sheet adds "CANCEL" at the end.
    expect(offered).toEqual([
      ['share', 'block', 'CANCEL'],
      ['share', 'CANCEL'],
    ]);
  });
});
