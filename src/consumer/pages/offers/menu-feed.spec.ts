/*
 * Checks how MenuFeed pages through the menus nearby, narrows them down and recovers when a
 * request fails. The server double records the options of each feed request in asked and replies
 * with the next entry of answers, so a test sets up its replies first, drives the feed and then
 * compares page numbers, filters and rows. NearbyDishes and the paged list are the real classes,
 * which makes position, count and paging part of what is checked.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { type Observable, Subject, of, throwError } from 'rxjs';
import { Modals } from '../../../navigation/modals';
import type { IFeedOptions } from '../../interfaces/feed-options';
import type { IOffer } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { LocationService } from '../../services/device/location.service';
import { ShareService } from '../../services/dialogs/share.service';
import { UserService } from '../../services/state/user.service';
import { MenuFeed } from './menu-feed';

const ASIAN = { id: 1, title: 'Asian', group: 'all', parentId: null, iconUrl: '' };
const GREEK = { id: 19, title: 'Greek', group: 'all', parentId: 4, iconUrl: '' };

/**
 * The ids run on from the second argument: menus(2, 31) gives 31 and 32. All belong to place 7.
 */
const menus = (count: number, from = 1) =>
  Array.from({ length: count }, (_, index) => ({ id: from + index, businessId: 7, slots: '[]' }) as IOffer);
const ok = <Data>(data: Data) => of({ status: 'ok', data });
const page = (...items: IOffer[]) => ok({ items });
/**
 * A reply that arrives but carries no data to use, unlike throwError below, where the request
 * itself breaks off.
 */
const REFUSAL = of({ status: 'error', data: { code: 'no' } });

describe('MenuFeed', () => {
  let feed: MenuFeed;
  let asked: IFeedOptions[];
  let answers: Observable<unknown>[];
  const server = { hasNearbyMenus: vi.fn(), getCatsByOffers: vi.fn(), getOffersfeed: vi.fn() };
  const location = { getCurrentLocation: vi.fn(), getLastLocation: vi.fn() };
  const open = vi.fn();
  const user = { config: { viewType: 'list' } };
  const saveUser = vi.fn().mockResolvedValue(user);
  const indicator = () => ({ complete: vi.fn() });

  beforeEach(() => {
    asked = [];
    answers = [];
    // The doubles outlive a single test, so their usual replies are set again here; otherwise a
    // refusal set by one test would reach the next.
    server.hasNearbyMenus.mockReturnValue(ok(40));
    server.getCatsByOffers.mockReturnValue(ok([ASIAN, GREEK]));
    server.getOffersfeed.mockImplementation((options: IFeedOptions) => {
      asked.push(options);
      // Once the prepared replies are used up, the server sends an empty page, which counts as a
      // success.
      return answers.shift() ?? page();
    });
    location.getCurrentLocation.mockResolvedValue({ coords: { latitude: 1, longitude: 2 } });
    location.getLastLocation.mockResolvedValue({ coords: { latitude: 3, longitude: 4 } });
    TestBed.configureTestingModule({
      providers: [
        MenuFeed,
        { provide: GullwingApiService, useValue: server },
        { provide: LocationService, useValue: location },
        { provide: Modals, useValue: { open } },
        { provide: ShareService, useValue: {} },
        { provide: UserService, useValue: { get: () => user, save: saveUser } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    feed = TestBed.inject(MenuFeed);
  });

  afterEach(() => vi.useRealTimers());

  // Whether there is a next page depends on the count after groups are spread out. 25 rows with 2
  // × 3 more make 31 and the feed goes on; 20 rows with 3 × 3 more make 29 and it ends.
  it.each([
    [25, 2, 3, 31, true],
    [20, 3, 3, 29, false],
  ])('counts a page of %i rows, %i of them with %i more menus, as %i', async (rows, groups, more, count, hasNext) => {
    const items = menus(rows);
    // The ids start at 100, 200 and so on, clear of the rows' own, because a menu whose id is
    // already listed wouldn't be added again.
    items.slice(0, groups).forEach((head, index) => (head.offers = menus(more, 100 * (index + 1))));
    answers = [page(...items)];
    await feed.refreshAll();
    expect(feed.lstOffers).toHaveLength(count);

    // At the end of the feed this call sends no request; it only turns the infinite scroller off.
    await feed.loadMore(indicator());
    expect(asked.map(({ pageNumber }) => pageNumber)).toEqual(hasNext ? [1, 2] : [1]);
    expect(feed.enableInfiniteScroller).toBe(hasNext);
  });

  it('asks for the next page also after one that brought nothing new', async () => {
    // The second page repeats ids 1 to 30, so the list doesn't grow. It is still a full page, and
    // that is what lets the third one be asked for.
    answers = [page(...menus(30)), page(...menus(30)), page(...menus(2, 31))];
    await feed.refreshAll();
    await feed.loadMore(indicator());
    expect(feed.lstOffers).toHaveLength(30);
    await feed.loadMore(indicator());
    expect(feed.lstOffers).toHaveLength(32);
  });

  it('asks for no menus where there are none, and for a failed page again', async () => {
    server.hasNearbyMenus.mockReturnValue(ok(0));
    await feed.refreshAll();
    expect([feed.hasNearbyMenus, feed.isRequesting, asked.length]).toEqual([false, false, 0]);

    server.hasNearbyMenus.mockReturnValue(ok(40));
    for (const failure of [REFUSAL, throwError(() => new Error('No network'))]) {
      // Page 2 fails once and then succeeds. The failure must leave the 30 rows, the busy flags
      // and the page number so that the next call can simply try again.
      answers = [page(...menus(30)), failure, page(...menus(2, 31))];
      await feed.refreshAll();
      const failed = indicator();
      await feed.loadMore(failed);
      expect(failed.complete).toHaveBeenCalled();
      expect([feed.lstOffers.length, feed.isRequesting, feed.isLoadingMore]).toEqual([30, false, false]);
      await feed.loadMore(indicator());
      expect([feed.lstOffers.length, feed.enableInfiniteScroller]).toEqual([32, true]);
      // splice also empties the record, so the second kind of failure starts counting from
      // nothing.
      expect(asked.splice(0).map(({ pageNumber }) => pageNumber)).toEqual([1, 2, 2]);
    }
  });

  it('uses the last position where none can be measured', async () => {
    location.getCurrentLocation.mockRejectedValue(new Error('No position'));
    await feed.refreshAll();
    expect(server.hasNearbyMenus).toHaveBeenCalledWith(3, 4);
    expect(asked[0]).toMatchObject({ latitude: 3, longitude: 4 });
  });

  it('tells a feed that failed from one without menus, also where there were none before', async () => {
    // The first refresh finds a count of 0 and sends no feed request. After that the count is
    // refused, and the menus are asked for all the same, so the result depends on the feed's own
    // reply: first a refusal, then an empty page.
    server.hasNearbyMenus.mockReturnValueOnce(ok(0)).mockReturnValue(REFUSAL);
    await feed.refreshAll();
    expect([feed.lstOffers.length, feed.hasFailed]).toEqual([0, false]);
    answers = [REFUSAL];
    await feed.refreshAll();
    expect([feed.lstOffers.length, feed.hasFailed]).toEqual([0, true]);
    await feed.refreshAll();
    expect([feed.lstOffers.length, feed.hasFailed]).toEqual([0, false]);
  });

  it('is out of date on a later day, until a refresh succeeds', async () => {
    // Only Date is faked, so real timers keep running for whatever the code awaits.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 15, 12) });
    await feed.refreshAll();
    expect(feed.isOfToday).toBe(true);
    vi.setSystemTime(new Date(2027, 0, 16, 0, 1));
    answers = [REFUSAL];
    await feed.refreshAll();
    // refreshAll sets the day before it asks and puts the earlier one back after a failure;
    // without that, the old menus would pass for those of the 16th.
    expect(feed.isOfToday).toBe(false);
    await feed.refreshAll();
    expect(feed.isOfToday).toBe(true);
  });

  it('lets a search overtake a running page, whose indicator then ends', async () => {
    // The Subject never emits, so page 2 stays on its way until something overtakes it.
    answers = [page(...menus(30)), new Subject()];
    await feed.refreshAll();
    const scroller = indicator();
    const more = feed.loadMore(scroller);
    const refused = indicator();
    await feed.loadMore(refused);
    // The second call finds the feed busy and ends its own indicator at once, while the first
    // still waits for its page.
    expect([refused.complete.mock.calls.length, scroller.complete.mock.calls.length]).toEqual([1, 0]);

    feed.searchQuery = 'rice';
    answers = [page(...menus(30, 500))];
    await feed.search();
    // This promise settles only if the overtaken request is given up; otherwise the test would
    // hang here.
    await more;
    expect(scroller.complete).toHaveBeenCalled();
    await feed.loadMore(indicator());
    // The first two requests are page 1 and the overtaken page 2, both from before the search.
    expect(asked.slice(2)).toMatchObject([
      { searchTerm: 'rice', pageNumber: 1 },
      { searchTerm: 'rice', pageNumber: 2 },
    ]);
  });

  // The text is trimmed before it is measured, so " ri " counts as two letters, one short of a
  // search.
  it.each(['', ' ri '])('takes "%s" for no search: it only brings back all menus after one', async (text) => {
    answers = [page(...menus(30)), page(), page(...menus(30))];
    await feed.refreshAll();
    // Of the four steps only two send a request: "rice" starts a search and the text after it ends
    // that search. The first and the last find no search to end.
    for (const query of [text, 'rice', text, text]) {
      feed.searchQuery = query;
      await feed.search();
    }
    await feed.loadMore(indicator());
    expect(asked.map(({ searchTerm, pageNumber }) => [searchTerm, pageNumber])).toEqual([
      ['', 1],
      ['rice', 1],
      ['', 1],
      ['', 2],
    ]);
  });

  it('filters by capsules and by the choice in the category picker', async () => {
    await feed.refreshAll();
    const marks = () => feed.listCat.map((capsule) => feed.isSelected(capsule));
    // The third step takes Asian out again, since choosing a selected category removes it.
    for (const capsule of [ASIAN, GREEK, ASIAN]) await feed.selectCat(capsule);
    expect([marks(), feed.isSearchingThroughCats]).toEqual([[false, true], true]);

    // A picker closed without a choice leaves the filter alone, a repeated category counts once,
    // and an empty choice clears the filter.
    for (const [choice, expected] of [
      [undefined, [false, true]],
      [
        [GREEK, ASIAN, GREEK],
        [true, true],
      ],
      [[], [false, false]],
    ]) {
      open.mockResolvedValueOnce(choice);
      await feed.openCategoriesFilter();
      expect(marks()).toEqual(expected);
    }
    const preselected = open.mock.calls.map(([name, { preSelect }]) => [name, preSelect]);
    expect(preselected).toEqual(['19', '19', '19,1'].map((ids) => ['CategoriesSelectionPage', ids]));
    // One request for the first load, three for the capsules and two for the choices; the
    // dismissed picker causes none.
    expect(asked.map(({ categoryList }) => categoryList)).toEqual(['', '1', '1,19', '19', '19,1', '']);

    await feed.selectCat(GREEK);
    await feed.refreshAll();
    expect(marks()).toEqual([false, true]);
    server.getCatsByOffers.mockReturnValue(REFUSAL);
    // A refresh with an indicator drops the filter, while the one above, without it, kept Greek.
    // The refused categories leave the earlier capsules in place, so there are still two marks.
    await feed.refreshAll(indicator());
    expect(marks()).toEqual([false, false]);
  });

  it('takes the order and the layout that the customer chooses', async () => {
    await feed.refreshAll();
    for (const choice of [
      undefined,
      { orderby: 'expiring_soon', viewType: 'grid' },
      { orderby: 'distance', viewType: 'grid' },
    ]) {
      // The reset also forgets earlier calls, so the check after the loop sees only the third
      // opening, which is offered the grid saved by the second.
      open.mockReset().mockResolvedValueOnce(choice);
      await feed.openMoreFilters();
    }
    expect(open).toHaveBeenCalledWith('OffersFilterPage', {
      preselect: true,
      orderby: 'expiring_soon',
      viewType: 'grid',
    });
    expect(saveUser).toHaveBeenCalledTimes(2);
    // The second choice changes only the layout and keeps the order, so it is saved without asking
    // for menus again.
    expect(asked.map(({ orderBy }) => orderBy)).toEqual(['expiring_soon', 'distance']);
  });

  it('takes over what other pages changed', async () => {
    answers = [page(...menus(3))];
    await feed.refreshAll();
    feed.follow({ action: 'BUSINESS_SUBSCRIPTION_CHANGED', place: { id: 7, isSubscribed: true } as IPlace });
    feed.follow({ action: 'ADDED_TO_WISHLIST', offer: { id: 2, isWishList: true } as IOffer });
    const changed = { id: 3, offerTitle: 'New' } as IOffer;
    feed.follow({ action: 'UPDATE_OFFER', offer: changed });
    expect(feed.lstOffers.slice(0, 2)).toMatchObject([
      { isSubscribed: true },
      { isSubscribed: true, isWishList: true },
    ]);
    expect(feed.lstOffers[2]).toBe(changed);

    const group = { id: 3, businessId: 7, offers: menus(2, 10) } as IOffer;
    feed.follow({ action: 'UPDATE_OFFER', offer: group });
    feed.follow({ action: 'BUSINESS_SUBSCRIPTION_CHANGED', offer: { businessId: 7, isSubscribed: false } as IOffer });
    // Id 3 now heads a group, and a group is searched by its members only, so nothing is marked
    // for it. Menu 1 and member 11 are blocked but stay in the list.
    for (const id of [1, 3, 11]) feed.follow({ action: 'REMOVE_OFFER', offer: { id } as IOffer });
    const all = feed.lstOffers.flatMap((menu) => [menu, ...(menu.offers ?? [])]);
    expect(all.filter(({ isBlocked }) => isBlocked).map(({ id }) => id)).toEqual([1, 11]);
    expect(all.map(({ isSubscribed }) => isSubscribed)).toEqual([false, false, false, false, false]);
  });

  it('asks for nothing more once its page is gone', async () => {
    const refresh = feed.refreshAll();
    // Destroys the feed while it is still looking around. refreshAll notices this after its wait
    // and stops before it asks for menus.
    TestBed.resetTestingModule();
    await refresh;
    expect(asked).toEqual([]);
  });
});
