/*
 * Works out ratings and follower counts anew on each call, so a changed review or customer shows
 * at once. Both ratings go through mean, and each call walks a whole table.
 */
import { type Customer, type Kitchen } from './records';
import { type World } from './world';

/** Values that follow from the records and are never stored. */

export function mean(ratings: number[]): number {
  // Ratings below 1 do not count. For 5, 4, 4 and 0 that leaves 13 / 3 = 4.33, rounded to 4.3;
  // with none left the result is 0 instead of a division by zero.
  const given = ratings.filter((rating) => rating >= 1);
  return given.length ? Math.round((given.reduce((sum, rating) => sum + rating, 0) / given.length) * 10) / 10 : 0;
}

export const kitchenRating = ({ store }: World, kitchen: Kitchen): number =>
  mean(
    store.reviews
      .all()
      .filter(({ businessId }) => businessId === kitchen.id)
      .map(({ rating }) => rating),
  );

export const guestRating = ({ store }: World, customer: Customer): number =>
  mean(
    store.guestReviews
      .all()
      .filter(({ customerId }) => customerId === customer.id)
      .map(({ rating }) => rating),
  );

export const subscribersCount = ({ store }: World, kitchen: Kitchen): number =>
  store.customers.all().filter(({ followedKitchens }) => followedKitchens.includes(kitchen.id)).length;
