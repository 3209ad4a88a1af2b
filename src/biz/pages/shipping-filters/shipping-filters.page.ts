/*
 * Edits a copy of the order filter it is given and closes with a filter in either case. `ngOnInit`
 * prepares that copy and picks the list of statuses to offer; `applyFilter` hands back the edited
 * copy, while `clearFilter` drops it and answers with `allOrders()`.
 */
import { Component, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import type { EOrderActionType, ReservationStatus } from '../../../consumer/interfaces/enums';
import { type IOrderFilter, allOrders } from '../../../consumer/interfaces/order-filter';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';

/**
 * Serves each kind of order except reservations, so the default `pickup` gets it too.
 */
const DELIVERY: ReservationStatus[] = [
  'delivery',
  'confirmed',
  'delivered',
  'completed',
  'cancelled',
  'payment_cancelled',
  'expired',
  'rejected',
];
/**
 * Has `reserved` and `checked_in` where the other list has `delivery` and `delivered`.
 */
const RESERVATION: ReservationStatus[] = [
  'reserved',
  'confirmed',
  'checked_in',
  'completed',
  'cancelled',
  'payment_cancelled',
  'expired',
  'rejected',
];

/** Chooses the status of the orders that a host's list shows, and hands the filter back. */
@Component({
  selector: 'page-shipping-filters',
  imports: [IonContent, PageHead, TranslatePipe],
  templateUrl: './shipping-filters.page.html',
})
export class ShippingFiltersPage implements OnInit {
  /** Stays as it is: the page works on a copy. */
  selectedFilters = allOrders();
  orderActionType: EOrderActionType = 'pickup';

  protected filter!: IOrderFilter;
  protected statuses!: ReservationStatus[];
  protected readonly dismiss = closePage<PageAnswer<'ShippingFiltersPage'>>();

  ngOnInit() {
    this.filter = { ...this.selectedFilters };
    // Chosen once, so `orderActionType` must be set before the page initialises.
    this.statuses = this.orderActionType === 'reservation' ? RESERVATION : DELIVERY;
  }

  protected textOf(status: ReservationStatus): string {
    // `expired` has a text key of its own; `confirmed` becomes `RESERVATION_STATUS_confirmed`.
    return status === 'expired' ? 'EXPIRED' : `RESERVATION_STATUS_${status}`;
  }

  protected applyFilter(): void {
    // The two flags stand after the spread so that they win over values in the copy.
    void this.dismiss({ ...this.filter, isFiltering: true, showLoader: true });
  }

  protected clearFilter(): void {
    void this.dismiss(allOrders());
  }

  /** Uncalled: leaves without a filter. */
  close(): void {
    this.clearFilter();
  }

  /** Uncalled: the status that goes with the chosen kind. */
  changeShipStatus(): void {
    this.filter.shipStatus = this.filter.shipType === 'delivery' ? 'pending' : 'all';
  }
}
