/*
 * Adds a dish to the wish list with the server's consent, then tries to remove it and is refused.
 * DishRoads gets a plain object for its Dish, and what OfferService emits is collected as text.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject, of } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { IOffer } from '../../interfaces/offer';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { OfferService } from '../../services/menus/offer.service';
import { Dish } from './dish';
import { DishRoads } from './dish-roads';

it('keeps a wish only if the server does, and tells the lists', async () => {
  const server = { postWishList: vi.fn(() => of({ status: 'ok' })), deleteWishList: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      DishRoads,
      { provide: Dish, useValue: { offer: { id: 201, isWishList: false } as IOffer, isWishedOffer: false } },
      { provide: GullwingApiService, useValue: server },
      { provide: ModalController, useValue: {} },
      { provide: NavStack, useValue: {} },
    ],
  });
  const roads = TestBed.inject(DishRoads);
  const told: string[] = [];
  // The flag is written into the text at the moment of the event, since later changes to the same
  // offer object would alter a stored reference.
  TestBed.inject(OfferService).OfferItemActionEmitter.subscribe(({ action, offer }) =>
    told.push(`${action} ${offer?.isWishList}`),
  );
  const refusal = new Subject();
  server.deleteWishList.mockReturnValue(refusal);
  await roads.wishList();
  // Not awaited, so that the request can be checked while its answer is still open.
  const undone = roads.wishList();
  expect(server.deleteWishList).toHaveBeenCalledWith(201);
  refusal.next({ status: 'error', data: {} });
  await undone;
  // The refused removal puts the mark back to true, and so the second message says "added" again.
  expect(told).toEqual(['ADDED_TO_WISHLIST true', 'ADDED_TO_WISHLIST true']);
});
