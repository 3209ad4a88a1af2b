/*
 * Checks which requests the feed sends for chosen categories and what an empty category reply does
 * to the list. The server is a mock that answers with empty pages, and Modals is an empty object,
 * so these tests can't open a dialog. The position is set beforehand, because the feed throws
 * without one.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Modals } from '../../../navigation/modals';
import type { ICategory } from '../../interfaces/category';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { KitchenFeed } from './kitchen-feed';

describe('KitchenFeed', () => {
  const server = { getPlacesfeed: vi.fn(), getPlacesCategories: vi.fn() };
  let feed: KitchenFeed;

  beforeEach(() => {
    server.getPlacesfeed.mockReset().mockReturnValue(of({ status: 'ok', data: { items: [] } }));
    TestBed.configureTestingModule({
      providers: [KitchenFeed, { provide: GullwingApiService, useValue: server }, { provide: Modals, useValue: {} }],
    });
    feed = TestBed.inject(KitchenFeed);
    feed.coords = { latitude: 1, longitude: 2 };
  });

  it('asks all three feeds for the chosen categories, until the list is pulled down', async () => {
    // splice(0) empties the record of calls while reading it, so each check sees only the requests
    // since the previous one.
    const asked = () =>
      server.getPlacesfeed.mock.calls.splice(0).map(([options]) => [options.businessType, options.categoryList]);
    await feed.filterByCategory([{ id: 3 }, { id: 5 }] as ICategory[]);
    // Ids 3 and 5 are joined to '3,5', and one restart is expected to pass through the feeds in
    // this order.
    expect(asked()).toEqual(['subscribed', 'subscribed_categories', null].map((type) => [type, '3,5']));
    await feed.refresh(true);
    expect(asked()).toEqual(['subscribed', 'subscribed_categories', null].map((type) => [type, '']));
  });

  it('keeps the categories nearby, unless there are none', async () => {
    const data = [{ id: 3, iconUrl: 'icons/3.svg' }];
    server.getPlacesCategories.mockReturnValueOnce(of({ status: 'ok', data }));
    // The second reply is empty, so the category from the first must survive it.
    server.getPlacesCategories.mockReturnValueOnce(of({ status: 'ok', data: [] }));
    await feed.getCategories();
    await feed.getCategories();
    expect(feed.categories).toMatchObject([{ id: 3, imageUrl: 'icons/3-white.png' }]);
  });
});
