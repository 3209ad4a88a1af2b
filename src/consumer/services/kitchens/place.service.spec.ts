import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { Overlays } from '../../../navigation/overlays';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService } from '../dialogs/alert.service';
import { ShareService } from '../dialogs/share.service';
import { UserService } from '../state/user.service';
import { PlaceService } from './place.service';

const server = { blockPlace: vi.fn() };
const alerts = { confirmAlert: vi.fn(), tell: vi.fn() };
const overlays = { actionSheet: vi.fn() };
const shares = { share: vi.fn() };
const kitchen = { id: 101, name: "Omar's", profileThumb: 'omar.webp', shareUrl: 'https://k/1' } as IPlace;

describe('PlaceService', () => {
  let srvPlace: PlaceService;

  beforeEach(() => {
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
    TestBed.inject(TranslateService).setTranslation('en', { SHARE_BUSINESS_MESSAGE_TEXT: 'See {name}' });
  });

  it('blocks a kitchen, and tells the one refusal that the customer can do something about', async () => {
    const refusal = (code: string) => of({ status: 'error', data: { code } });
    server.blockPlace
      .mockReturnValueOnce(refusal('transaction_in_progress'))
      .mockReturnValueOnce(refusal('not_found'))
      .mockReturnValue(of({ status: 'ok', data: {} }));
    await expect(srvPlace.blockPlace(kitchen)).rejects.toBeUndefined();
    await expect(srvPlace.blockPlace(kitchen)).rejects.toBeUndefined();
    await expect(srvPlace.blockPlace(kitchen)).resolves.toMatchObject({ status: 'ok' });
    expect(server.blockPlace).toHaveBeenLastCalledWith({ customerId: 1001, businessId: 101 });
    expect(alerts.tell.mock.calls).toEqual([['TRANSACTION_IN_PROGRESS'], ['BLOCK_PLACE_SUCCESSFULLY']]);
  });

  it('offers to block only a kitchen that is not followed', async () => {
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
    expect(offered).toEqual([
      ['share', 'block', 'CANCEL'],
      ['share', 'CANCEL'],
    ]);
  });
});
