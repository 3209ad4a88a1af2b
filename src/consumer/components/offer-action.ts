import type { IOffer } from '../interfaces/offer';

/** What the customer did with the card of a menu. The page that shows the card does what follows from it. */
export interface OfferAction {
  action: 'OPEN_DETAILS' | 'ADD_WISHLIST' | 'REMOVE_WISHLIST' | 'HIDE' | 'DELETE_UNSAVE' | 'BLOCK_PLACE' | 'SHARE';
  offer: IOffer;
}
