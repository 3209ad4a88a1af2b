import { Component, type OnInit, input } from '@angular/core';

type Rating = number | null | undefined;

/** Five stars for a rating, in halves. The classes `small` and `white` change size and colour. */
@Component({
  selector: 'rating-stars',
  template: `
    <span class="stars" role="img" [attr.aria-label]="(value ?? 0) + ' / 5'" [style.--value]="stars"></span>
    @if (showRatingCount()) {
      <b class="strong">{{ value }}</b>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 6px;
      vertical-align: middle;
    }
    :host(.small) {
      --star-size: 14px;
    }
    :host(.white) {
      --star: var(--surface);
      --star-empty: var(--shade);
    }
  `,
})
export class RatingStarsComponent implements OnInit {
  readonly rating = input<Rating>(0);
  readonly gwRating = input<Rating>(0);
  readonly googleRating = input<Rating>(0);
  readonly yelpRating = input<Rating>(0);
  /** Shows the best of the four ratings. */
  readonly shouldShowMaximum = input(false);
  readonly showRatingCount = input(false);

  protected value: Rating;
  protected stars = 0;

  ngOnInit() {
    const ratings = [this.rating(), this.gwRating(), this.googleRating(), this.yelpRating()];
    this.value = this.shouldShowMaximum() ? Math.max(...ratings.map((rating) => rating ?? 0)) : this.rating();
    this.stars = starsFor(this.value ?? 0);
  }
}

/** From 0.8 on a star is full, above 0.2 it is half. Counted in tenths, where these limits are exact. */
export function starsFor(rating: number): number {
  const tenths = Math.min(Math.max(rating * 10, 0), 50);
  const whole = Math.floor(tenths / 10);
  const rest = tenths - whole * 10;
  if (rest >= 8) return whole + 1;
  return rest > 2 ? whole + 0.5 : whole;
}
