import { Component, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type Dayjs, dayjs, fromServer } from '../../../base/dates';
import type { IHostOrder } from '../../interfaces/order';

/** When the customer wants the food: "Today 7 PM". Empty if the order doesn't tell. */
@Component({
  selector: 'order-due',
  template: `<span dir="auto"
    >{{ day }}<bdi>{{ hour }}</bdi></span
  >`,
})
export class OrderDueComponent {
  readonly order = input.required<Pick<IHostOrder, 'orderActionType' | 'deliveryHour' | 'dineInStart'>>();

  private readonly translate = inject(TranslateService);

  protected get day(): string {
    const today = dayjs();
    if (this.time.isSame(today, 'day')) return this.translate.instant('Today');
    return this.time.isSame(today.add(1, 'day'), 'day') ? this.translate.instant('TOMORROW_AT') : '';
  }

  protected get hour(): string {
    if (!this.time.isValid()) return '';
    return this.time.format(this.day ? 'h A' : 'MMM DD, YYYY - h A');
  }

  private get time(): Dayjs {
    const { orderActionType, deliveryHour, dineInStart } = this.order();
    return fromServer((orderActionType === 'delivery' ? deliveryHour : dineInStart) || null);
  }
}
