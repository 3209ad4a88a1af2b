/*
 * Lists a customer's orders at one kitchen, page by page. The paged list asks `getOrderHistory`
 * for a page, which turns the reply into rows with their lines and says whether more may follow.
 * Both ids have to be set before `ngOnInit`, which starts the first load; pulling down runs the
 * same `refresh`.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { ListEnd } from '../../consumer/components/list-end/list-end.component';
import { LoadFailed } from '../../consumer/components/load-failed/load-failed.component';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import type { IHostOrder } from '../../consumer/interfaces/order';
import { CurrencyMakerPipe } from '../../consumer/pipes/currency-maker.pipe';
import { PagedList, appendNew, itemsOf } from '../../consumer/services/backend/paged-list';
import { HostOrders } from '../../consumer/services/orders/host-orders';
import { type WithLines, titleOf, withLines } from '../../consumer/services/orders/order-record';
import { closePage } from '../../navigation/close-page';

/**
 * Also the measure for the end of the list: 20 orders mean that more may follow, 19 that this was
 * the last page. If the last page is exactly full, one more request finds it out.
 */
const PAGE_SIZE = 20;

/** Uncalled: what one customer has ordered at one of the host's kitchens. */
@Component({
  selector: 'page-customer-order-history',
  imports: [
    CurrencyMakerPipe,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    ListEnd,
    LoadFailed,
    PageHead,
    PhotoDirective,
    TranslatePipe,
  ],
  templateUrl: './customer-order-history.page.html',
})
export class CustomerOrderHistoryPage implements OnInit {
  customerId?: number;
  kitchenId?: number;

  /**
   * The loader is an arrow function, so the ids and `hostOrders`, which are set later, are read
   * when a page is asked for. The order id is what tells rows apart when a page is appended.
   */
  protected readonly orders = new PagedList<WithLines<IHostOrder>>(
    [(pageNumber) => this.getOrderHistory(pageNumber)],
    appendNew(({ orderId }) => orderId),
  );
  protected readonly titleOf = titleOf;
  protected readonly close = closePage();

  private readonly hostOrders = inject(HostOrders);

  constructor() {
    // A load still running when the page goes away has no list left to fill.
    inject(DestroyRef).onDestroy(() => this.orders.cancel());
  }

  ngOnInit() {
    void this.refresh();
  }

  protected async refresh(gesture?: { complete(): void }): Promise<void> {
    if (this.customerId && this.kitchenId) await this.orders.refresh();
    // Also reached when an id is missing and nothing was loaded, or the pull-down spinner would go
    // on turning.
    gesture?.complete();
  }

  private getOrderHistory(pageNumber: number) {
    return this.hostOrders.getOrdersOfCustomer(this.customerId!, this.kitchenId!, pageNumber, PAGE_SIZE).pipe(
      map(itemsOf),
      map((orders) => ({ rows: orders.map(withLines), hasNext: orders.length >= PAGE_SIZE })),
    );
  }
}
