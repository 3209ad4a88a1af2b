import { Component, type DoCheck, computed, inject, input, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { fromServer } from '../../../base/dates';
import type { IHostOrder } from '../../interfaces/order';

/** When the customer wants the food: "Today 7 PM". Empty if the order doesn't tell. */
@Component({
  selector: 'order-due',
  template: `<span dir="auto"
    >{{ day }}<bdi>{{ day ? due().hour : due().date }}</bdi></span
  >`,
})
export class OrderDueComponent implements DoCheck {
  readonly order = input.required<Pick<IHostOrder, 'orderActionType' | 'deliveryHour' | 'dineInStart'>>();

  private readonly translate = inject(TranslateService);
  private readonly time = signal('');

  /** Worked out once: a list may show hundreds. */
  protected readonly due = computed(() => {
    const time = fromServer(this.time() || null);
    return {
      day: time.toDate().toDateString(),
      dayBefore: time.subtract(1, 'day').toDate().toDateString(),
      hour: time.format('h A'),
      date: time.isValid() ? time.format('MMM DD, YYYY - h A') : '',
    };
  });

  /** Orders change in place. */
  ngDoCheck() {
    const { orderActionType, deliveryHour, dineInStart } = this.order();
    this.time.set(orderActionType === 'delivery' ? deliveryHour : dineInStart);
  }

  /** Asked each time: the app may stay open overnight. */
  protected get day(): string {
    const today = new Date().toDateString();
    if (this.due().day === today) return this.translate.instant('Today');
    return this.due().dayBefore === today ? this.translate.instant('TOMORROW_AT') : '';
  }
}
