import { Component, DestroyRef, type ElementRef, Injector, type OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, interval, map, scan, startWith, tap, withLatestFrom } from 'rxjs';
import { LoadFailed } from '../../../consumer/components/load-failed/load-failed.component';
import { MyOffersSkeletonComponent } from '../../../consumer/components/my-offers-skeleton/my-offers-skeleton.component';
import { OrderDueComponent } from '../../../consumer/components/order-due/order-due.component';
import { OrderStateComponent } from '../../../consumer/components/order-state/order-state.component';
import { PortraitComponent } from '../../../consumer/components/photo/portrait.component';
import { SearchBar } from '../../../consumer/components/search-bar/search-bar.component';
import { OrderStatus, type ReservationStatus } from '../../../consumer/interfaces/enums';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import { allOrders } from '../../../consumer/interfaces/order-filter';
import { CurrencyMakerPipe } from '../../../consumer/pipes/currency-maker.pipe';
import { HostSession } from '../../../consumer/services/account/host-session';
import {
  type LoadResult,
  type Page,
  PagedList,
  appendNew,
  itemsOf,
} from '../../../consumer/services/backend/paged-list';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostOrderActions, isWaiting } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import { type WithLines, titleOf, withLines } from '../../../consumer/services/orders/order-record';
import { ShipStatus } from '../../../consumer/services/orders/ship-status';
import { Badges } from '../../../consumer/services/state/badges';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { hostTabIndex } from '../../../consumer/services/state/tabs';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { fetchWhenIdle } from '../../../navigation/pages';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService } from '../../providers/host-shared.service';
import { HostToastService } from '../../providers/host-toast.service';
import { holdPlace } from './hold-place';

const PAGE_SIZE = 15;
/** If even more has come in, there is no place worth keeping. */
const MOST_NEW_PAGES = 5;
const MINUTE = 60_000;

interface ListedOrder extends WithLines<IHostOrder> {
  /** The status that it had when the filter let it through. */
  listedStatus?: ReservationStatus;
  /** The search and filter that it answers. */
  question?: string;
  isChangingStatus?: boolean;
  /** The text of what the kitchen does next. */
  nextStatus?: string;
}

type OrderState = Pick<IHostOrder, 'status' | 'shipStatus'>;

const join = appendNew<ListedOrder>(({ orderId }) => orderId);

/** The host's second tab: the orders of the active kitchen. */
@Component({
  selector: 'page-deliverable-orders',
  imports: [
    CurrencyMakerPipe,
    IonContent,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonRefresher,
    IonRefresherContent,
    LoadFailed,
    MyOffersSkeletonComponent,
    OrderDueComponent,
    OrderStateComponent,
    PortraitComponent,
    SearchBar,
    TranslatePipe,
  ],
  templateUrl: './deliverable-orders.page.html',
  styleUrl: './deliverable-orders.page.scss',
})
export class DeliverableOrdersPage implements OnInit {
  protected readonly list = new PagedList<ListedOrder>([(pageNumber) => this.getOrders(pageNumber)], join);
  protected orderAction: 'pickup' | 'delivery' = 'pickup';
  protected searchQuery = '';
  /** There is something to search in. */
  protected hasOrders = false;
  protected isFilteringOrders = false;
  protected readonly titleOf = titleOf;
  protected readonly isWaiting = isWaiting;

  private readonly content = viewChild(IonContent);
  private readonly entries = viewChild<ElementRef<HTMLElement>>('entries');
  private filterQuery = allOrders();
  private readonly hostSession = inject(HostSession);
  private readonly hostOrders = inject(HostOrders);
  private readonly actions = inject(HostOrderActions);
  private readonly badges = inject(Badges);
  private readonly shipStatus = inject(ShipStatus);
  private readonly hostActions = inject(HostActions);
  private readonly business = inject(BusinessService).get();
  private readonly srvShared = inject(SharedService);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly rootNav = inject(RootNav);
  private readonly translate = inject(TranslateService);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly injector = inject(Injector);
  /** Orders may have come that the list doesn't show. */
  private isOutdated = false;
  private update?: Promise<void>;

  constructor() {
    this.srvShared.$PageActions.pipe(takeUntilDestroyed()).subscribe(({ action }) => {
      if (action === 'ACTIVE_KITCHEN_CHANGED') void this.startOver();
      // Orders may have come while the app was away.
      if (action === 'HOST_ORDERS_CHANGED' || action === 'RESUMED') this.takeInNewest().catch(() => undefined);
    });
    this.srvShared.$HostOrderSeen.pipe(takeUntilDestroyed()).subscribe((order) => {
      const row = this.list.rows.find(({ orderId }) => orderId === order.orderId);
      if (row) Object.assign(row, stateOf(order));
    });
    // "Tomorrow" is drawn anew soon after midnight.
    interval(MINUTE).pipe(takeUntilDestroyed()).subscribe();
    this.hostShared.updateBusinessAlerts.pipe(takeUntilDestroyed()).subscribe(() => void this.refresh());
    inject(DestroyRef).onDestroy(() => this.list.cancel());
  }

  ngOnInit() {
    this.ga.trackView('DeliverableOrdersPage');
    fetchWhenIdle('DeliverableOrderDetailPage');
  }

  ionViewWillEnter() {
    void this.hostSession.updatePendingOrders();
    this.takeInNewest().catch(() => this.srvToast.say('GENERIC_API_ERROR'));
  }

  /** Nothing is known yet. */
  protected get isLoading(): boolean {
    return this.list.hasNext && !this.list.hasFailed && !this.list.rows.length;
  }

  protected get segments() {
    const { pickupOrders, deliveryOrderes } = this.badges.objBadgeCounts;
    return [
      { action: 'pickup', text: 'PICKUP_ORDERS', count: pickupOrders },
      { action: 'delivery', text: 'DELIVERY_ORDERS', count: deliveryOrderes },
    ] as const;
  }

  protected segmentChanged(action: 'pickup' | 'delivery'): void {
    if (action === this.orderAction) return;
    this.orderAction = action;
    this.filterQuery = allOrders();
    void this.startOver();
  }

  protected async openFilter(): Promise<void> {
    const { filterQuery: selectedFilters, orderAction: orderActionType } = this;
    const chosen = await this.modals.open('ShippingFiltersPage', { selectedFilters, orderActionType });
    if (!chosen) return;
    this.filterQuery = chosen;
    this.isFilteringOrders = true;
    await (chosen.showLoader ? this.startOver() : this.refresh());
  }

  protected async refreshAll(gesture?: { complete(): void }): Promise<void> {
    void this.hostSession.updatePendingOrders();
    await this.refresh();
    gesture?.complete();
  }

  /** The rows stay until the new ones are there, and if they don't come. */
  protected async refresh(): Promise<void> {
    const result = await this.list.refresh();
    if (result === 'loaded') void this.content()?.scrollToTop();
    this.finish(result);
  }

  protected async doInfinitScroll(gesture: { complete(): void }): Promise<void> {
    if (this.isAnswered) this.finish(await this.list.loadMore());
    else await this.refresh();
    gesture.complete();
  }

  protected openOrder(orderDetail: ListedOrder): void {
    void this.rootNav.open('DeliverableOrderDetailPage', { orderDetail });
  }

  protected accept(order: ListedOrder): Promise<void> {
    return this.act(order, () => this.actions.accept(order));
  }

  protected reject(order: ListedOrder): Promise<void> {
    return this.act(order, () => this.actions.reject(order));
  }

  /** Uncalled: */
  async orderDilivered(order: ListedOrder): Promise<void> {
    if (await this.srvLoader.cover(() => this.actions.markAsDelivered(order))) await this.refresh();
  }

  /** Uncalled: lets the host choose how far the order is. */
  async showOrderOptions(order: ListedOrder): Promise<void> {
    const { shipStatus, shipType, shippingHandler } = order;
    if (shipStatus === OrderStatus.COMPLETED) return;
    const statuses: OrderStatus[] = [OrderStatus.PENDING, OrderStatus.PREPARING, OrderStatus.PREPARED];
    if (shipType === 'delivery' && shippingHandler === 'self') statuses.push(OrderStatus.DISPATCHED);
    if (shippingHandler !== 'kitchnest') statuses.push(OrderStatus.COMPLETED);
    statuses.push(OrderStatus.CANCELLED);

    const title = this.translate.instant('UPDATE_ORDER_STATUS');
    const buttons = [...statuses, 'close'].map((word) => ({ text: word.toUpperCase(), returnText: word }));
    const { action } = await this.hostShared.openSheet({ title, buttons, translateButtons: true });
    const chosen = statuses.find((status) => status === action);
    if (chosen) await this.updateOrderStatus(order, chosen);
  }

  async updateOrderStatus(order: ListedOrder, status: OrderStatus): Promise<void> {
    await this.shipStatus.updateOrderStatus(order, status);
  }

  /** Uncalled: */
  async changeOrderStatusToNext(order: ListedOrder): Promise<void> {
    const next = this.shipStatus.getNextOrderStatus(order, false);
    if (!next) return;
    order.isChangingStatus = true;
    await this.updateOrderStatus(order, next);
    order.nextStatus = this.shipStatus.getNextOrderStatus(order);
    order.isChangingStatus = false;
  }

  /** Uncalled: */
  openChangeStatusPage(orderDetail: ListedOrder): void {
    void this.modals.open('ChangeShippingStatusPage', { orderDetail });
  }

  /** Uncalled: */
  openKitchenProfile(): void {
    void this.stack.push('KitchenProfilePage');
  }

  /** Uncalled: takes away the tabs that this page is in. */
  closeKitchenTabs(): void {
    void this.rootNav.close('KitchenTabsPage');
  }

  /** Uncalled: */
  shareKitchen(): void {
    this.hostActions.shareKitchenAsOwner(this.business);
  }

  /** Uncalled: */
  showLoader(): void {
    this.srvLoader.showLoading('', true, 1000);
  }

  private async act(order: ListedOrder, step: () => Promise<void>): Promise<void> {
    await this.srvLoader.cover(step);
    if (!isWaiting(order)) await this.takeInNewest().catch(() => undefined);
  }

  /** One at a time: whatever happens meanwhile is worth one more look, however much it is. */
  private takeInNewest(): Promise<void> {
    this.isOutdated = true;
    return (this.update ??= this.catchUp());
  }

  private async catchUp(): Promise<void> {
    try {
      while (this.isOutdated) await this.loadNewest();
    } finally {
      this.update = undefined;
    }
  }

  /** The host keeps the place in the list. */
  private async loadNewest(): Promise<void> {
    this.isOutdated = false;
    const { rows } = this.list;
    if (!this.isAnswered) return this.refresh();
    const scroller = await this.content()?.getScrollElement();
    const newest = await this.loadDownTo(rows);
    // Where nobody sees the list, it has no place to keep. It asks again as it comes back.
    if (scroller?.clientHeight === 0) return;
    if (this.list.rows !== rows || !this.isAnswered) return this.loadNewest();
    if (!newest) return this.refresh();
    if (scroller) holdPlace(this.entries()!.nativeElement, scroller, this.injector);
    this.list.replace(newest, PAGE_SIZE);
  }

  /** These rows with the newest above them, page by page until one of these comes again; undefined if none does. */
  private async loadDownTo(held: readonly ListedOrder[]): Promise<Page<ListedOrder> | undefined> {
    const { orderStatus } = this.filterQuery;
    const ids = held.map(({ orderId }) => orderId);
    const newest: ListedOrder[] = [];
    for (let pageNumber = 1; pageNumber <= MOST_NEW_PAGES; pageNumber++) {
      const { rows, hasNext } = await firstValueFrom(this.getOrders(pageNumber));
      newest.push(...rows);
      if (!hasNext) return { rows: newest, hasNext };
      const known = rows.map(({ orderId }) => ids.indexOf(orderId)).filter((index) => index >= 0);
      if (!known.length) continue;
      const older = held.slice(known.at(-1)! + 1);
      // What the host has moved on since no longer belongs to the filter.
      const wanted = older.filter(({ status, listedStatus }) => orderStatus === 'all' || status === listedStatus);
      return { rows: [...newest, ...wanted], hasNext: this.list.hasNext };
    }
    return undefined;
  }

  /** A search or filter whose answer was lost leaves the rows of the one before. */
  private get isAnswered(): boolean {
    return this.list.rows[0]?.question === JSON.stringify(this.question);
  }

  private get question() {
    const { shipType, orderStatus } = this.filterQuery;
    return { shipType, orderStatus, search: this.searchQuery, orderActionType: this.orderAction };
  }

  /** The rows belong to another question, and go at once. */
  private async startOver(): Promise<void> {
    this.finish(await this.list.restart());
  }

  private finish(result: LoadResult): void {
    if (result === 'stopped') return;
    const isFound = this.list.rows.length > 0;
    if (result === 'failed' && isFound) this.srvToast.say('GENERIC_API_ERROR');
    if (result === 'loaded' && !(this.searchQuery && this.hasOrders)) this.hasOrders = isFound;
    this.srvShared.$PageActions.next({ action: 'KITCHEN_CHANGED_FINISHED', data: { index: hostTabIndex('ORDERS') } });
  }

  private getOrders(pageNumber: number) {
    const question = JSON.stringify(this.question);
    // What the app learns of an order meanwhile is newer than the answer.
    const seenMeanwhile = this.srvShared.$HostOrderSeen.pipe(
      scan((seen, order) => new Map(seen).set(order.orderId, stateOf(order)), new Map<number, OrderState>()),
      startWith(new Map<number, OrderState>()),
    );
    return this.hostOrders.getOrders({ ...this.question, pageNumber, pageSize: PAGE_SIZE }).pipe(
      map(itemsOf),
      withLatestFrom(seenMeanwhile),
      map(([orders, seen]) =>
        orders.map((order) => {
          const row = { ...withLines(order), listedStatus: order.status, question };
          return Object.assign(row, seen.get(order.orderId));
        }),
      ),
      tap((rows) => rows.forEach((row) => this.actions.takeAnswer(row))),
      map((rows) => ({ rows, hasNext: rows.length >= PAGE_SIZE })),
    );
  }
}

function stateOf({ status, shipStatus }: IHostOrder): OrderState {
  return { status, shipStatus };
}
