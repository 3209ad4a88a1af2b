/*
 * Checks how `KitchenActions` changes the rows of a list after `PlaceService` has answered. The
 * service is a mock, so each test scripts its answers and then looks at `list.rows`. The list is
 * built anew before each test.
 */
import { TestBed } from '@angular/core/testing';
import { NavStack } from '../../../navigation/nav-stack';
import type { IPlace } from '../../interfaces/place';
import { PagedList } from '../backend/paged-list';
import { KitchenActions } from './kitchen-actions';
import { PlaceService } from './place.service';

describe('KitchenActions', () => {
  const srvPlace = { follow: vi.fn(), openPlaceOptions: vi.fn(), blockPlace: vi.fn() };
  let list: PagedList<IPlace>;
  let actions: KitchenActions;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [KitchenActions, { provide: PlaceService, useValue: srvPlace }, { provide: NavStack, useValue: {} }],
    });
    actions = TestBed.inject(KitchenActions);
    list = new PagedList<IPlace>([]);
    list.rows = [{ id: 1 }, { id: 2 }] as IPlace[];
  });

  it('shows whether a kitchen is followed, on all its rows of a list that came meanwhile', async () => {
    const [place] = list.rows;
    // Replaces the rows while the request is still running, so `place` is no longer among them.
    // The expectation holds only if rows are looked up by id afterwards: both rows with id 1
    // change, id 2 stays as it was.
    srvPlace.follow.mockImplementationOnce(async () => {
      list.rows = [{ id: 1 }, { id: 1 }, { id: 2 }] as IPlace[];
      return false;
    });
    await actions.onActionPerform({ action: 'SUBSCRIBE', place }, list);
    const unfollowed = { id: 1, isSubscribed: false, isLoading: false };
    expect(list.rows).toEqual([unfollowed, unfollowed, { id: 2 }]);
  });

  it('drops a kitchen only after it was blocked', async () => {
    const [place] = list.rows;
    const ask = () => actions.onActionPerform({ action: 'SHOW_OPTIONS', place }, list);
    srvPlace.openPlaceOptions
      .mockRejectedValueOnce(undefined)
      .mockResolvedValueOnce('share')
      .mockResolvedValue('block');
    srvPlace.blockPlace.mockRejectedValueOnce(undefined).mockResolvedValue({ status: 'ok' });
    // Four rounds: the sheet is closed, "share" is chosen, the block is refused, the block
    // succeeds. Only the last one takes the row out.
    for (const left of [2, 2, 2, 1]) {
      await ask();
      expect(list.rows).toHaveLength(left);
    }
    expect(place.isBlocked).toBe(true);
  });
});
