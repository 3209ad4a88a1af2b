/*
 * Lists card payments page by page, from the host's billing or the customer's, depending on the
 * mode the user was in when the page was created. The paged list calls the loader for each page,
 * and the loader turns the details of the payments from text into records before the list gets
 * them. The first page is requested on opening, and pulling down loads the list again.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { type Observable, map, tap } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { ItemBillingHistoryComponent } from '../../components/item-billing-history/item-billing-history.component';
import { ListEnd } from '../../components/list-end/list-end.component';
import { LoadFailed } from '../../components/load-failed/load-failed.component';
import { PageHead } from '../../components/page-head/page-head.component';
import { EPages } from '../../interfaces/enums';
import type { ITransaction } from '../../interfaces/transaction';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type LoadResult, type Page, PagedList, pageOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { HostBilling } from '../../services/kitchens/host-billing';
import { UserService } from '../../services/state/user.service';
import { readDetails } from './transactions';

/**
 * Sent with both kinds of request, so host and customer get pages of the same length.
 */
const PAGE_SIZE = 10;

/** What was paid by card: by the customer, or by the host in host mode. */
@Component({
  selector: 'page-billing-history',
  imports: [
    IonContent,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    ItemBillingHistoryComponent,
    ListEnd,
    LoadFailed,
    PageHead,
    TranslatePipe,
  ],
  templateUrl: './billing-history.page.html',
})
export class BillingHistoryPage implements OnInit {
  protected readonly close = closePage();
  private readonly stack = inject(NavStack);
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostBilling = inject(HostBilling);
  private readonly srvToast = inject(ToastService);
  private readonly ga = inject(GoogleAnalyticsService);
  /**
   * Read once, so all pages of one list come from the same source even if the mode changes while
   * it is open.
   */
  private readonly isForHost = inject(UserService).get().isHostModeOn;

  protected readonly payments = new PagedList<ITransaction>([(pageNumber) => this.getPage(pageNumber)]);

  constructor() {
    // Ends the list's work together with the page.
    inject(DestroyRef).onDestroy(() => this.payments.cancel());
  }

  ngOnInit() {
    void this.payments.restart();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BILLING_HISTORY);
  }

  protected async refresh(refresher: IonRefresher): Promise<void> {
    this.tell(await this.payments.refresh());
    // Runs after a failed refresh as well, since failure arrives as a result; otherwise the pull
    // indicator would stay.
    await refresher.complete();
  }

  protected tell(result: LoadResult): void {
    // The toast is for a failure while payments are on show. With no rows it stays silent.
    if (result === 'failed' && this.payments.rows.length) this.srvToast.say('GENERAL_ERROR');
  }

  /** Uncalled: opens a payment. No row of the list asks for it. */
  onTransactionAction({ action, data }: { action: string; data: ITransaction }): void {
    if (action === 'OPEN_DETAILS') void this.stack.push('BillingDetailPage', { transaction: data });
  }

  /**
   * Both sources are brought into one shape, so the list needn't know which was asked.
   */
  private getPage(pageNumber: number): Observable<Page<ITransaction>> {
    const request = this.isForHost
      ? this.hostBilling.getPayments(pageNumber, PAGE_SIZE)
      : this.srvGW.getBillingHistory(pageNumber, PAGE_SIZE);
    // The details are read in place, on the same objects that the list then receives. The text
    // '{"offerId":"12"}' becomes an object with that key, while a text that can't be parsed
    // becomes an empty one and doesn't make the page fail.
    return request.pipe(
      map(pageOf),
      tap(({ rows }) => rows.forEach(readDetails)),
    );
  }
}
