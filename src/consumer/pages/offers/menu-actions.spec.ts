/*
 * Checks how MenuActions changes the list of the home tab and the cart marks on its menus. The
 * feed, the cart and the services that ask or tell the server are small doubles, while
 * OfferActions is the real class, so hiding and unsaving run through its code. Most outcomes are
 * read from the offers array, which the feed double shares with the tests.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { IOffer } from '../../interfaces/offer';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PlaceService } from '../../services/kitchens/place.service';
import { OfferService } from '../../services/menus/offer.service';
import { CartManagerService } from '../../services/orders/cart-manager.service';
import { MenuActions } from './menu-actions';
import { MenuFeed } from './menu-feed';

describe('MenuActions', () => {
  let offers: IOffer[];
  let agrees: boolean;
  let actions: MenuActions;
  // Reads the flag at the time of the call, so one test can play a refusal first and an agreement
  // next. The rejection has to be swallowed by onOfferAction, or the awaiting test would fail.
  const answer = () => (agrees ? Promise.resolve() : Promise.reject());
  const getOfferById = vi.fn(() => of({ status: 'ok', data: {} }));
  const cart = { offers: [] as object[] };

  beforeEach(() => {
    agrees = true;
    getOfferById.mockClear();
    // Menus 1 and 2 belong to place 7 and menu 3 to place 8. Hiding the first therefore leaves 2
    // and 3, while blocking its place leaves only 3.
    offers = [1, 2, 3].map((id) => ({ id, businessId: id < 3 ? 7 : 8, offerStatus: 'saved' }) as IOffer);
    const feed = {
      // A getter, because remove puts a new array into the variable; a plain property would go on
      // showing the first one.
      get lstOffers() {
        return offers;
      },
      remove: (isGone: (offer: IOffer) => boolean) => (offers = offers.filter((offer) => !isGone(offer))),
    };
    const srvOffer = { unsaveOffer: answer, blockOffer: answer };
    TestBed.configureTestingModule({
      providers: [
        MenuActions,
        { provide: MenuFeed, useValue: feed },
        { provide: OfferService, useValue: srvOffer },
        { provide: PlaceService, useValue: { blockPlace: answer } },
        { provide: GullwingApiService, useValue: { getOfferById } },
        { provide: CartManagerService, useValue: { getCurrentOrder: () => cart } },
        { provide: NavStack, useValue: {} },
      ],
    });
    actions = TestBed.inject(MenuActions);
  });

  it.each([
    ['HIDE', [2, 3]],
    ['BLOCK_PLACE', [3]],
  ] as const)('%s takes menus from the list, once the customer has agreed', async (action, left) => {
    agrees = false;
    await actions.onOfferAction({ action, offer: offers[0] });
    expect(offers).toHaveLength(3);
    agrees = true;
    await actions.onOfferAction({ action, offer: offers[0] });
    expect(offers.map(({ id }) => id)).toEqual(left);
  });

  it('forgets that a menu was saved, once the customer has agreed', async () => {
    const action = { action: 'DELETE_UNSAVE', offer: offers[0] } as const;
    agrees = false;
    await actions.onOfferAction(action);
    expect([offers[0].offerStatus, getOfferById.mock.calls.length]).toEqual(['saved', 0]);
    agrees = true;
    await actions.onOfferAction(action);
    expect([offers[0].offerStatus, getOfferById.mock.calls.length]).toEqual(['', 1]);
  });

  it('marks what is in the cart, until it is taken out', () => {
    // Builds new objects for each menu, since syncWithCart writes into them and a shared array
    // would carry the marks of one menu to the others.
    const variations = () => ['Small', 'Large'].map((title) => ({ title, price: 5 }));
    offers.forEach((offer) => (offer.variations = variations()));
    cart.offers = [1, 2].map((id) => ({
      id,
      reservedQty: 3,
      variations: [{ title: 'Large', price: 5, qty: 2, inCart: true }],
    }));
    actions.syncWithCart();
    expect(offers[0]).toMatchObject({ inCart: true, reservedQty: 3 });
    expect(offers[0].variations).toMatchObject([{ inCart: false }, { inCart: true, qty: 2 }]);
    // Menu 3 isn't in the cart, so syncWithCart skips it and the mark stays undefined instead of
    // turning false.
    expect(offers[2].inCart).toBeUndefined();

    actions.itemRemovedFromCart({ id: 1 } as IOffer);
    expect(offers.map(({ inCart }) => inCart)).toEqual([false, true, undefined]);
    expect(offers[0].variations![1].qty).toBeUndefined();
    actions.cartCleared();
    // Clearing goes through the whole list, so menu 3 now gets an explicit false as well.
    expect(offers.map(({ inCart }) => inCart)).toEqual([false, false, false]);
  });
});
