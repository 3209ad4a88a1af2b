/*
 * Tests which types of kitchens a refresh asks the server for, and that the one-time fetches run
 * once and in order. The server stub records the options of each request and answers with as many
 * kitchens as the case sets in found. The feed is one plain object that the cases overwrite, so a
 * test starts with what the one before left in it.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { IFeedOptions } from '../../interfaces/feed-options';
import { UserSync } from '../../services/account/user-sync';
import { CurrencyService } from '../../services/backend/currency.service';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { KitchenActions } from '../../services/kitchens/kitchen-actions';
import { Categories } from '../../services/menus/categories';
import { Badges } from '../../services/state/badges';
import { HomeKitchens } from './home-kitchens';
import { MenuFeed } from './menu-feed';

describe('HomeKitchens', () => {
  const asked: IFeedOptions[] = [];
  // Both values are inherited, so a spread would copy neither, and the check for latitude 45 below
  // would fail.
  const coords = Object.create({ latitude: 45, longitude: -122 }); // as browsers give them
  const feed = { coords, categoryList: '1', searchQuery: '', hasNearbyMenus: true };
  const steps: string[] = [];
  const step = (name: string) => async () => void steps.push(name);
  let found = 0;
  let status = 'ok';
  let kitchens: HomeKitchens;

  beforeEach(() => {
    // Emptied in place, because the stubs go on pushing into these same arrays.
    asked.length = steps.length = 0;
    const getPlacesfeed = (options: IFeedOptions) => {
      asked.push(options);
      return of({ status, data: { items: Array.from({ length: found }, (_, id) => ({ id })) } });
    };
    TestBed.configureTestingModule({
      providers: [
        HomeKitchens,
        { provide: MenuFeed, useValue: feed },
        { provide: GullwingApiService, useValue: { getPlacesfeed } },
        { provide: CurrencyService, useValue: { get: step('currencies') } },
        { provide: Categories, useValue: { getAllCats: step('categories') } },
        { provide: UserSync, useValue: { updateUserInfo: step('profile') } },
        { provide: Badges, useValue: { clearBadges: step('badges') } },
        { provide: KitchenActions, useValue: {} },
      ],
    });
    kitchens = TestBed.inject(HomeKitchens);
  });

  // Five kitchens fill a page with menus nearby, three without. One fewer, and the next type is
  // asked within the same refresh, down to null, the last. A search starts at that last type.
  it.each([
    [5, true, '', ['subscribed']],
    [4, true, '', ['subscribed', 'subscribed_categories', null]],
    [3, false, '', ['subscribed']],
    [2, false, '', ['subscribed', 'subscribed_categories', null]],
    [4, true, 'rice', [null]],
  ])('with %i kitchens a page, menus nearby %s and the search "%s" asks for %j', async (count, menus, query, types) => {
    found = count;
    Object.assign(feed, { hasNearbyMenus: menus, searchQuery: query });
    await kitchens.refreshKitchens();
    expect(asked.map(({ businessType }) => businessType)).toEqual(types);
    // The search text stays out of the request even in the row with rice: it only decides where
    // the sequence starts.
    expect(asked[0]).toMatchObject({ pageSize: 5, searchTerm: '', categoryList: '1', latitude: 45 });
  });

  it('fetches the rest once, after the first list that is complete', async () => {
    found = 5;
    // The loop assigns the outer status, which the stub reads at each request: one failed answer,
    // then two good ones, and still each step appears once.
    for (status of ['error', 'ok', 'ok']) await kitchens.refreshKitchens();
    expect(steps).toEqual(['categories', 'currencies', 'profile', 'badges']);
  });
});
