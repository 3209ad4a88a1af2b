/*
 * Draws a row of stars with a bar for their share of all ratings. Each change of the inputs starts
 * a one-second wait, after which the share is worked out and the bar slides to its new length.
 */
import { Component, type OnChanges, type OnDestroy, input } from '@angular/core';

/** One row of a kitchen's ratings: how large a share gave this number of stars. */
@Component({
  selector: 'rating-reviews',
  template: `
    <span class="column"
      ><span class="stars" role="img" [attr.aria-label]="rating()" [style.--count]="rating()"></span
    ></span>
    <span class="progress"><i [style.--filled.%]="share"></i></span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      --star-size: 14px;
    }
    .column {
      display: flex;
      justify-content: flex-end;
      inline-size: calc(var(--star-size) * 5);
    }
    .stars {
      --value: 5;
      inline-size: calc(var(--star-size) * var(--count));
    }
    .progress {
      flex: 1;
      block-size: 6px;
    }
    i {
      background: var(--star);
      transition: inline-size 600ms ease-out;
    }
  `,
})
export class RatingReviewsComponent implements OnChanges, OnDestroy {
  readonly rating = input(0);
  readonly count = input(0);
  readonly totalRatings = input(0);

  protected share = 0;

  private update?: ReturnType<typeof setTimeout>;

  ngOnChanges() {
    // Inputs that change again within the second start the wait over, so only the last values are
    // used.
    clearTimeout(this.update);
    // 5 of 20 ratings give 25. With a total of 0 the division by `Infinity` gives 0, where 0 / 0
    // would be NaN.
    this.update = setTimeout(() => (this.share = (this.count() / (this.totalRatings() || Infinity)) * 100), 1000);
  }

  ngOnDestroy() {
    // Otherwise a waiting timer would still write to a row that is gone.
    clearTimeout(this.update);
  }
}
