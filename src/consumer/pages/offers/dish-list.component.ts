import { ChangeDetectionStrategy, ChangeDetectorRef, Component, computed, inject, input, output } from '@angular/core';
import type { Point } from '../../../base/distance';
import { PhotoDirective } from '../../components/photo/photo.directive';
import type { IOffer } from '../../interfaces/offer';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { TimePipe } from '../../pipes/time.pipe';

/** The browser skips whole groups that are far from the screen. */
const GROUP_SIZE = 2;

/**
 * The dishes of the home tab. It is checked only when it gets another list or comes back, not with every event of the
 * app: a customer can scroll through a thousand dishes. Only the pages of a dish and of its booking change what a record
 * shows.
 */
@Component({
  selector: 'dish-list',
  imports: [CurrencyMakerPipe, GeolocationPipe, PhotoDirective, TimePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './dish-list.component.html',
  styleUrl: './dish-list.component.scss',
})
export class DishList {
  readonly offers = input.required<readonly IOffer[]>();
  readonly coords = input<Point | null>();
  readonly opened = output<IOffer>();

  protected readonly groups = computed(() => {
    const offers = this.offers();
    const starts = Array.from({ length: Math.ceil(offers.length / GROUP_SIZE) }, (_, index) => index * GROUP_SIZE);
    return starts.map((start) => offers.slice(start, start + GROUP_SIZE));
  });
  private readonly changes = inject(ChangeDetectorRef);

  /** For what those pages have taken over meanwhile. */
  showChanges(): void {
    this.changes.markForCheck();
  }
}
