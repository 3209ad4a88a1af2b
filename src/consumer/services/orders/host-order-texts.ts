import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dayjs, fromServer } from '../../../base/dates';
import { EOrderActionType, EReservationStatus } from '../../interfaces/enums';
import type { IHostOrder } from '../../interfaces/order';

/** The key of an order's status as its host reads it: who let the time run out is told so. */
export function hostStatusText(status: string): string {
  return `RESERVATION_STATUS_${status}${status === EReservationStatus.AUTO_CANCELLED ? '_YOU' : ''}`;
}

@Injectable({ providedIn: 'root' })
export class HostOrderTexts {
  private readonly translate = inject(TranslateService);

  /** When the customer wants the food: "Today 7 PM". Empty if the order doesn't tell. */
  time({ orderActionType, deliveryHour, dineInStart }: IHostOrder): string {
    const time = fromServer((orderActionType === EOrderActionType.Delivery ? deliveryHour : dineInStart) || null);
    if (!time.isValid()) return '';
    const today = dayjs();
    if (time.isSame(today, 'day')) return this.translate.instant('Today') + time.format('h A');
    if (time.isSame(today.add(1, 'day'), 'day')) return this.translate.instant('TOMORROW_AT') + time.format('h A');
    return time.format('MMM DD, YYYY - h A');
  }
}
