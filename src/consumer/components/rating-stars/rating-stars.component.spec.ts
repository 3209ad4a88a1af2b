/*
 * Checks how ratings are rounded to half stars, and that the best of several ratings is the one
 * shown.
 */
import { TestBed } from '@angular/core/testing';
import { RatingStarsComponent, starsFor } from './rating-stars.component';

// The rows lie close to the limits: 0.2 gives nothing and 0.21 a half, 4.79 gives 4.5 and 4.8 a
// full 5. 3.2 guards the counting in tenths, since 3.2 - 3 comes out slightly above 0.2. Ratings
// outside 0 to 5 are cut to that range.
it.each([
  [-1, 0],
  [0.2, 0],
  [0.21, 0.5],
  [0.8, 1],
  [1.2, 1],
  [3.2, 3],
  [3.5, 3.5],
  [4.1, 4],
  [4.79, 4.5],
  [4.8, 5],
  [7, 5],
])('draws a rating of %d as %d stars', (rating, stars) => {
  expect(starsFor(rating)).toBe(stars);
});

it('shows the best of the ratings that there are', async () => {
  const fixture = TestBed.createComponent(RatingStarsComponent);
  // The null counts as 0, so 4.6 wins over 3.2 and 4.5.
  const ratings = { rating: 3.2, gwRating: null, googleRating: 4.6, yelpRating: 4.5 };
  Object.entries(ratings).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  fixture.componentRef.setInput('shouldShowMaximum', true);
  fixture.componentRef.setInput('showRatingCount', true);
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent.trim()).toBe('4.6');
});
