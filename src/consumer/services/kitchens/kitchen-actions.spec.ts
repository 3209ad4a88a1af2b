import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { PagedList } from '../backend/paged-list';
import { AlertService } from '../dialogs/alert.service';
import { KitchenActions } from './kitchen-actions';
import { PlaceService } from './place.service';

describe('KitchenActions', () => {
  const server = { subscribeBusiness: vi.fn(), unsubscribeBusiness: vi.fn() };
  const srvPlace = { openPlaceOptions: vi.fn(), blockPlace: vi.fn() };
  const tell = vi.fn().mockResolvedValue(undefined);
  let list: PagedList<IPlace>;
  let actions: KitchenActions;

  beforeEach(() => {
    tell.mockClear();
    TestBed.configureTestingModule({
      providers: [
        KitchenActions,
        { provide: GullwingApiService, useValue: server },
        { provide: PlaceService, useValue: srvPlace },
        { provide: AlertService, useValue: { tell } },
        { provide: NavStack, useValue: {} },
      ],
    });
    actions = TestBed.inject(KitchenActions);
    list = new PagedList<IPlace>([]);
    list.rows = [{ id: 1 }, { id: 2 }] as IPlace[];
  });

  it.each([
    ['taken', of({ status: 'ok' }), true, 0],
    ['refused', of({ status: 'error', data: {} }), false, 1],
    ['lost', throwError(() => new Error('No network')), false, 1],
  ])('follows and unfollows: a request that is %s', async (_, reply, isDone, alerts) => {
    server.subscribeBusiness.mockReturnValue(reply);
    server.unsubscribeBusiness.mockReturnValue(reply);
    const [first, second] = list.rows;
    await actions.onActionPerform({ action: 'SUBSCRIBE', place: first }, list);
    await actions.onActionPerform({ action: 'UNSUBSCRIBE', place: second }, list);
    expect(list.rows).toMatchObject([
      { isSubscribed: isDone, isLoading: false },
      { isSubscribed: !isDone, isLoading: false },
    ]);
    expect(tell).toHaveBeenCalledTimes(2 * alerts);
  });

  it('drops a kitchen only after it was blocked', async () => {
    const [place] = list.rows;
    const ask = () => actions.onActionPerform({ action: 'SHOW_OPTIONS', place }, list);
    srvPlace.openPlaceOptions
      .mockRejectedValueOnce(undefined)
      .mockResolvedValueOnce('share')
      .mockResolvedValue('block');
    srvPlace.blockPlace.mockRejectedValueOnce(undefined).mockResolvedValue({ status: 'ok' });
    for (const left of [2, 2, 2, 1]) {
      await ask();
      expect(list.rows).toHaveLength(left);
    }
    expect(place.isBlocked).toBe(true);
  });
});
