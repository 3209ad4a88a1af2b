/*
 * Tests the place page's actions on dishes, the loading of the full record and the ways to other
 * pages. Services are stubbed and the template is empty, so each test calls the page's methods
 * directly, on a place and two dishes set before it.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { IOffer } from '../../interfaces/offer';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { MessagesService } from '../../services/chat/messages.service';
import { Directions } from '../../services/device/directions';
import { LocationService } from '../../services/device/location.service';
import { AlertService } from '../../services/dialogs/alert.service';
import { WebPages } from '../../services/dialogs/web-pages';
import { PlaceService } from '../../services/kitchens/place.service';
import { Menus } from '../../services/menus/menus';
import { OfferService } from '../../services/menus/offer.service';
import { Modals } from '../../../navigation/modals';
import { PlaceDetailsPage } from './place-details.page';

describe('PlaceDetailsPage', () => {
  const push = vi.fn();
  const leadTo = vi.fn();
  const getBusinessLocations = vi.fn();
  // The stub toggles the mark on the dish object itself, and its action stream never emits, so
  // actions reach the page only through the tests' own calls.
  const srvOffer = {
    blockOffer: vi.fn(),
    toggleWishList: (offer: IOffer) => Object.assign(offer, { isWishList: !offer.isWishList }),
  };
  let page: PlaceDetailsPage;

  beforeEach(() => {
    // Resetting also removes return values set by an earlier test, so blockOffer succeeds with
    // undefined unless a test says otherwise.
    vi.resetAllMocks();
    // The page asks for these when it is created, but empty objects are enough for what is tested
    // here.
    const others = [MessagesService, LocationService, AlertService, WebPages, PlaceService, Menus, Modals];
    TestBed.configureTestingModule({
      providers: [
        { provide: NavStack, useValue: { push } },
        { provide: GullwingApiService, useValue: { getBusinessLocations } },
        { provide: Directions, useValue: { leadTo } },
        {
          provide: OfferService,
          useValue: { ...srvOffer, OfferItemActionEmitter: { pipe: () => ({ subscribe: vi.fn() }) } },
        },
        ...others.map((token) => ({ provide: token, useValue: {} })),
      ],
    });
    TestBed.overrideComponent(PlaceDetailsPage, { set: { template: '', imports: [] } });
    page = TestBed.createComponent(PlaceDetailsPage).componentInstance;
    page.place = { id: 7, name: 'Green Corner' } as IPlace;
    page['menus'].kitchenMenus = [{ id: 1 }, { id: 2 }] as IOffer[];
  });

  it('marks a dish, and hides it once the customer has agreed', async () => {
    const [first] = page['menus'].kitchenMenus;
    await page['onOfferAction']('ADD_WISHLIST', first);
    expect(page['menus'].kitchenMenus).toMatchObject([{ id: 1, isWishList: true }, { id: 2 }]);
    // Stands for a customer who declines; it holds for one call only.
    srvOffer.blockOffer.mockRejectedValueOnce('cancel');
    // The first attempt is rejected and leaves both dishes, the second goes through and leaves
    // one.
    for (const left of [2, 1]) {
      await page['onOfferAction']('HIDE', first);
      expect(page['menus'].kitchenMenus).toHaveLength(left);
    }
  });

  it('stays followed when the full record was on its way meanwhile', async () => {
    // A Subject keeps the reply open until the test sends it, which leaves room for a change in
    // between.
    const reply = new Subject();
    getBusinessLocations.mockReturnValue(reply);
    const isLoaded = page['loadPlace']();
    // Set while the request is on its way. The reply still says false, so the page must take the
    // city from it but keep its own newer mark.
    page.place.isSubscribed = true;
    reply.next({ status: 'ok', data: { business: { id: 7, city: 'Portland', isSubscribed: false } } });
    await isLoaded;
    expect(page.place).toMatchObject({ city: 'Portland', isSubscribed: true });
  });

  it('leads to the kitchen and to its other pages', () => {
    page.getDirectionsToPlaceLocation();
    // The place goes along as the target and its name as the label.
    expect(leadTo).toHaveBeenCalledWith(page.place, 'Green Corner');
    page.openPage('PlaceDetailsPage');
    expect(push).toHaveBeenCalledWith('PlaceDetailsPage', { place: page.place });
  });
});
