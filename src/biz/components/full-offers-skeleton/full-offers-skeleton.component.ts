/*
 * Draws a column of identical blank rows, each with a square, three lines beside it and one line
 * below. The number of rows comes in as an input, and a computed list of that length drives the
 * loop in the template. Screen readers skip the whole, as the shapes carry no information.
 */
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** Stands in for the host's menus that are still loading. */
@Component({
  selector: 'gw-full-offers-skeleton',
  imports: [IonIcon],
  host: { 'aria-hidden': 'true' },
  template: `
    @for (_ of rows(); track $index) {
      <div class="menu">
        <div class="placeholder side"></div>
        <div class="texts">
          <p class="placeholder line-block" style="inline-size: 75%"></p>
          <p class="line">
            <span class="placeholder line-block"></span>
            <ion-icon name="gw-app-more" />
          </p>
          <p class="line">
            <span class="placeholder line-block"></span>
            <span class="placeholder line-block"></span>
            <span class="placeholder line-block"></span>
          </p>
        </div>
        <p class="line">
          <span class="placeholder line-block"></span>
          <span class="placeholder star"></span>
        </p>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* As large as a .dish-row */
    .menu {
      display: grid;
      grid-template: 80px 32px / 80px 1fr;
      gap: var(--space-3);
      padding-block: var(--space-4);
    }
    .side {
      border-radius: var(--radius);
    }
    .texts {
      display: grid;
      align-content: space-evenly;
    }
    .line {
      align-items: center;
      gap: var(--space-2);
    }
    .menu > .line {
      grid-column: 1 / -1;
    }
    .line > .line-block {
      flex: 1;
    }
    ion-icon {
      font-size: 24px;
      color: var(--line-strong);
    }
    .star {
      inline-size: 24px;
      block-size: 24px;
      border-radius: 0;
      clip-path: polygon(50% 0, 61% 35%, 98% 35%, 68% 57%, 79% 91%, 50% 70%, 21% 91%, 32% 57%, 2% 35%, 39% 35%);
    }
  `,
})
export class FullOffersSkeleton {
  /**
   * Becomes an array length, so it must be a whole number from 0 up: 0 draws nothing, while -1 or
   * 2.5 throws a RangeError.
   */
  readonly fakeOffersCount = input(10);

  /**
   * Only the length matters: 3 gives three empty slots. As these can't be told apart, the template
   * tracks them by index, and a changed count keeps the rows that are already drawn.
   */
  protected readonly rows = computed(() => new Array<void>(this.fakeOffersCount()));
}
