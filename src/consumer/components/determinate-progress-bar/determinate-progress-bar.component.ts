/*
 * Turns `value` and `total` into a percentage that serves both the width of the bar and the value
 * told to screen readers.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** A thin bar that is filled as far as a value has come towards the total. */
@Component({
  selector: 'determinate-progress-bar',
  host: { role: 'progressbar', '[attr.aria-label]': 'label', '[attr.aria-valuenow]': 'fill()' },
  template: `
    @if (showCount()) {
      <p class="small strong">
        <bdi>{{ value() }}/{{ total() }}</bdi>
      </p>
    }
    <div class="progress"><i [style.--filled.%]="fill()"></i></div>
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      text-align: end;
      margin-block-end: var(--space-1);
    }
    i {
      transition: inline-size 600ms ease-out;
    }
  `,
})
export class DeterminateProgressBarComponent {
  readonly value = input(0);
  readonly total = input(1);
  readonly showCount = input(false);

  protected readonly label = inject(TranslateService).instant('PROGRESS');
  /**
   * 3 of 4 gives 75, and 5 of 4 would give 125 but is capped at 100. A total of 0 is replaced by
   * Infinity, so the bar stays empty instead of getting NaN or Infinity.
   */
  protected readonly fill = computed(() => Math.min((this.value() / (this.total() || Infinity)) * 100, 100));
}
