import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderStatus } from '../../interfaces/enums';

/** How many of the four steps are done in each status; none in any other. */
const STEPS_DONE: Partial<Record<string, number>> = {
  [OrderStatus.PENDING]: 1,
  [OrderStatus.PREPARING]: 2,
  [OrderStatus.PREPARED]: 3,
  [OrderStatus.DISPATCHED]: 3,
  [OrderStatus.COMPLETED]: 4,
};

/** Uncalled: how far the kitchen is with an order. */
@Component({
  selector: 'order-status',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './order-status.component.html',
  styleUrl: './order-status.component.scss',
})
export class OrderStatusComponent {
  readonly order = input<{ shipType?: string }>({});
  readonly status = input('');
  /** Why the order was cancelled. */
  readonly description = input('');

  protected readonly isCancelled = computed(() => this.status() === OrderStatus.CANCELLED);
  protected readonly lstOrderStatus = computed(() => {
    const third = this.order().shipType === 'pickup' ? 'READY_TO_PICKUP' : 'FOOD_ON_YOUR_WAY';
    const done = STEPS_DONE[this.status()] ?? 0;
    return ['ORDER_RECEIVED', 'PREPARING_FOOD', third, 'COMPLETED'].map((msg, step) => ({ msg, active: step < done }));
  });
}
