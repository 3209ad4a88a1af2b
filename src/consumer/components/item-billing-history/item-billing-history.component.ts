/*
 * Shows one transaction and offers its `metaData` to the template only when that is an object.
 */
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { ITransaction } from '../../interfaces/transaction';
import { AmountPipe } from '../../pipes/amount.pipe';
import { TimePipe } from '../../pipes/time.pipe';

/** One payment of the billing history. */
@Component({
  selector: 'item-billing-history',
  imports: [AmountPipe, IonIcon, TimePipe, TranslatePipe],
  templateUrl: './item-billing-history.component.html',
  styleUrl: './item-billing-history.component.scss',
})
export class ItemBillingHistoryComponent {
  readonly transaction = input.required<ITransaction>();

  /**
   * `typeof null` is also 'object', so the first check is needed to sort out null. A text such as
   * 'abc' gives undefined as well, and the template can treat both like missing details.
   */
  protected readonly details = computed(() => {
    const { metaData } = this.transaction();
    return metaData && typeof metaData === 'object' ? metaData : undefined;
  });
}
