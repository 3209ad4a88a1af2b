/*
 * Lists the customer's orders page by page and keeps them in step with changes made elsewhere.
 * Events set isOutdated; update(), called on entry, on resume and on a push notice, then fetches
 * as many rows as are shown and swaps them in. refresh() loads the list anew instead, for a
 * gesture or when update() finds no rows to keep. Both clear the flag before they ask and set it
 * again on failure, so a change reported during the request isn't lost.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, merge } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { fetchWhenIdle } from '../../../navigation/pages';
import { TabFrame } from '../../../navigation/tab-frame';
import { ListEnd } from '../../components/list-end/list-end.component';
import { LoadFailed } from '../../components/load-failed/load-failed.component';
import { MyOffersSkeletonComponent } from '../../components/my-offers-skeleton/my-offers-skeleton.component';
import { OrderStateComponent } from '../../components/order-state/order-state.component';
import { PageHead } from '../../components/page-head/page-head.component';
import { PhotoDirective } from '../../components/photo/photo.directive';
import type { IOrder } from '../../interfaces/order';
import { TimePipe } from '../../pipes/time.pipe';
import { ToFixedPipe } from '../../pipes/to-fixed.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PagedList, appendNew, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { onResume } from '../../services/device/on-resume';
import { ToastService } from '../../services/dialogs/toast.service';
import { type WithLines, amountPaid, titleOf, withLines } from '../../services/orders/order-record';
import { SharedService } from '../../services/state/shared.service';

/**
 * Besides setting the length of a page, this is the measure by which getOrders() tells whether
 * more may follow.
 */
const PAGE_SIZE = 10;
const EMPTY_TEXTS = { all: 'NO_ALL_ORDERS', reserved: 'NO_RESERVED_ORDERS' };

type ListedOrder = WithLines<IOrder>;

interface Indicator {
  complete(): void;
}

/** The customer's orders: a tab, and also a page of its own that a notice opens over the tabs. */
@Component({
  selector: 'page-my-offers',
  imports: [
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEnd,
    LoadFailed,
    MyOffersSkeletonComponent,
    OrderStateComponent,
    PageHead,
    PhotoDirective,
    TimePipe,
    ToFixedPipe,
    TranslatePipe,
  ],
  templateUrl: './my-offers.page.html',
})
export class MyOffersPage implements OnInit {
  /** Which orders: "reserved" are those that wait for their hosts. */
  selected: 'all' | 'reserved' = 'all';

  /**
   * toggle() and changeSegmentTab() address these by index, so their order matters.
   */
  protected segments = [
    { text: 'PENDING', action: 'reserved' as const, isActivated: false },
    { text: 'ALL', action: 'all' as const, isActivated: false },
  ];
  /**
   * The arrow puts off the call: srvGW is initialised further down, and selected must be read when
   * a page is asked for, not when the list is made. Rows are told apart by orderId.
   */
  protected readonly list = new PagedList<ListedOrder>(
    [(pageNumber) => this.getOrders(pageNumber)],
    appendNew(({ orderId }) => orderId),
  );
  protected readonly emptyTexts = EMPTY_TEXTS;
  protected readonly amountPaid = amountPaid;
  protected readonly makeOrderTitle = titleOf;
  /**
   * TabFrame can be injected just where something above the page provides it. Elsewhere inject()
   * gives null, which makes this false instead of throwing.
   */
  protected readonly isTab = !!inject(TabFrame, { optional: true });
  protected readonly close = closePage();

  private readonly stack = inject(NavStack);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvShared = inject(SharedService);
  private readonly srvToast = inject(ToastService);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly destroyRef = inject(DestroyRef);
  /** Something happened to the orders that the list doesn't show. */
  private isOutdated = false;

  constructor() {
    this.destroyRef.onDestroy(() => this.list.cancel());
    this.followOrders(); // first, or what follows would find the list up to date
    // The flag is already set when this runs, because followOrders() subscribed to the same event
    // earlier and subscribers are called in the order they came.
    this.srvShared.$CustomerOrderUpdatePushEvent.pipe(takeUntilDestroyed()).subscribe(() => void this.update());
    onResume(() => void this.update());
  }

  ngOnInit() {
    this.ga.trackView('MyOffersPage');
    this.segments.forEach((segment) => (segment.isActivated = segment.action === this.selected));
    const params = Constants.getTabsParams();
    if (params?.['for'] === 'MYOFFERSPAGE' && params['action'] === 'SELECT_PENDING') this.changeSegmentTab(0);
    void this.list.restart();
    fetchWhenIdle('OrderDetailPage');
  }

  /**
   * On the first entry nothing is outdated yet, so update() is true at once and the load begun in
   * ngOnInit isn't doubled.
   */
  async ionViewWillEnter() {
    if (!(await this.update())) this.srvToast.say('GENERAL_ERROR');
  }

  protected async refresh(gesture?: Indicator): Promise<void> {
    // Cleared before the request, not after it: an event that arrives while the answer is on its
    // way sets it again and leads to another update.
    this.isOutdated = false;
    const result = await this.list.refresh();
    gesture?.complete();
    if (result !== 'failed') return;
    this.isOutdated = true;
    // With rows on the screen a failure would go unnoticed, hence the toast. Without rows none is
    // shown.
    if (this.list.rows.length) this.srvToast.say('GENERAL_ERROR');
  }

  /** Uncalled: shows the other orders. */
  toggle(index: number): void {
    // The choice has to be stored before the restart, since getOrders() reads selected when it
    // builds the request.
    this.changeSegmentTab(index);
    this.selected = this.segments[index].action;
    void this.list.restart();
  }

  protected openOrder(order: ListedOrder): void {
    void this.stack.push('OrderDetailPage', { order, offerTitle: titleOf(order) });
  }

  /** Asks for as many orders as are shown, so that the customer keeps the place among them. False if none came. */
  private async update(): Promise<boolean> {
    const { rows, isMissing } = this.list;
    // refresh() clears isOutdated before its first await, so the next line returns true and the
    // outcome is left to refresh().
    if (isMissing || (this.isOutdated && !rows.length)) void this.refresh();
    if (!this.isOutdated) return true;
    // A second call during the request finds the flag down and returns true without sending the
    // same request again.
    this.isOutdated = false;
    // Rounded up to whole pages: 23 rows ask for 30, so hasNext is judged against a full last
    // page.
    const size = Math.ceil(rows.length / PAGE_SIZE) * PAGE_SIZE;
    const newest = await answerTo(this.getOrders(1, size));
    // If the list holds another array by now, it changed during the request. The answer is then
    // dropped, the flag goes up again, and the call below asks anew for the rows now there.
    if (newest && this.list.rows === rows) this.list.replace(newest, PAGE_SIZE);
    else this.isOutdated = true;
    // More may have happened meanwhile.
    return newest ? this.update() : this.destroyRef.destroyed;
  }

  private changeSegmentTab(index: number): void {
    this.segments.forEach((segment, at) => (segment.isActivated = at === index));
  }

  private getOrders(pageNumber: number, size = PAGE_SIZE) {
    // A full page counts as a sign of more: 10 orders for a size of 10 set hasNext, 9 do not. When
    // the total is exactly 10, the next page comes back empty and ends the list.
    return this.srvGW.getMyOrders(pageNumber, size, this.selected).pipe(
      map(itemsOf),
      map((orders) => ({ rows: orders.map(withLines), hasNext: orders.length >= size })),
    );
  }

  /**
   * Orders are placed, moved and cancelled on other pages, by their hosts, and before a log-in; while the app is in the
   * background, notices about those in the list don't reach it.
   */
  private followOrders(): void {
    // An $OrderSeen without an order counts as a change too, as nothing can be compared. A resume
    // counts just when there are rows that may have aged.
    const { $OrderSeen, $CustomerOrderUpdatePushEvent, $PageActions } = this.srvShared;
    merge(
      $OrderSeen.pipe(filter((order) => !order || !this.shows(order))),
      $CustomerOrderUpdatePushEvent,
      $PageActions.pipe(filter(({ action }) => action === 'CUSTOMER_LOGGED_IN')),
      $PageActions.pipe(filter(({ action }) => action === 'RESUMED' && this.list.rows.length > 0)),
    )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => (this.isOutdated = true));
  }

  /**
   * The status must match as well: an order listed as reserved that is seen as confirmed isn't
   * "shown", and so the list becomes outdated.
   */
  private shows({ orderId, offerStatus }: IOrder): boolean {
    return this.list.rows.some((row) => row.orderId === orderId && row.offerStatus === offerStatus);
  }
}
