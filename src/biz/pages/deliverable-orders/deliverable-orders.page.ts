/*
 * Shows a kitchen's orders, split into pickup and delivery, and keeps them current while the host
 * looks at them. Segment, filter and search text are gathered into one question, which goes to the
 * feed; the feed holds the rows. Loading takes one of three ways: restart when the old rows must
 * go at once, refresh when they may stay until the answer, takeInNewest when new orders should
 * join without moving the host's place. Results of restart, refresh and further pages end in
 * finish, which sets hasOrders, reports failures and announces the end of loading. Accepting or
 * rejecting runs under the loader and then looks for newer orders.
 */
import {
  type AfterViewInit,
  Component,
  type ElementRef,
  Injector,
  type OnInit,
  inject,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { interval } from 'rxjs';
import { LoadFailed } from '../../../consumer/components/load-failed/load-failed.component';
import { MyOffersSkeletonComponent } from '../../../consumer/components/my-offers-skeleton/my-offers-skeleton.component';
import { OrderDueComponent } from '../../../consumer/components/order-due/order-due.component';
import { OrderStateComponent } from '../../../consumer/components/order-state/order-state.component';
import { PortraitComponent } from '../../../consumer/components/photo/portrait.component';
import { SearchBar } from '../../../consumer/components/search-bar/search-bar.component';
import { OrderStatus } from '../../../consumer/interfaces/enums';
import { allOrders } from '../../../consumer/interfaces/order-filter';
import { CurrencyMakerPipe } from '../../../consumer/pipes/currency-maker.pipe';
import { HostSession } from '../../../consumer/services/account/host-session';
import type { LoadResult } from '../../../consumer/services/backend/paged-list';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostOrderActions, isWaiting } from '../../../consumer/services/orders/host-order-actions';
import { titleOf } from '../../../consumer/services/orders/order-record';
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
import { type ListedOrder, OrderFeed } from './order-feed';

/**
 * In milliseconds, the unit that interval takes.
 */
const MINUTE = 60_000;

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
  providers: [OrderFeed],
  templateUrl: './deliverable-orders.page.html',
  styleUrl: './deliverable-orders.page.scss',
})
export class DeliverableOrdersPage implements OnInit, AfterViewInit {
  /**
   * Comes from the component's own providers, so each page instance has its own list, and leaving
   * the page for good cancels what is still loading.
   */
  protected readonly feed = inject(OrderFeed);
  protected orderAction: 'pickup' | 'delivery' = 'pickup';
  /**
   * Read at the moment a request is made; changing it loads nothing by itself.
   */
  protected searchQuery = '';
  /** There is something to search in. */
  protected hasOrders = false;
  protected isFilteringOrders = false;
  /**
   * A template reaches only members of its class, so imported functions have to be held here.
   */
  protected readonly titleOf = titleOf;
  protected readonly isWaiting = isWaiting;

  private readonly content = viewChild(IonContent);
  private readonly entries = viewChild<ElementRef<HTMLElement>>('entries');
  /**
   * Unset until the scroll element has been awaited. Till then the page doesn't count as hidden,
   * and no place is held.
   */
  private scroller?: HTMLElement;
  private filterQuery = allOrders();
  private readonly hostSession = inject(HostSession);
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

  constructor() {
    // Rows of another kitchen are of no use, hence startOver. The other events only bring in what
    // is new, and do so silently: the host didn't ask, so a failure is swallowed.
    this.srvShared.$PageActions.pipe(takeUntilDestroyed()).subscribe(({ action }) => {
      if (action === 'ACTIVE_KITCHEN_CHANGED') void this.startOver();
      // Orders may have come while the app was away.
      if (action === 'HOST_ORDERS_CHANGED' || action === 'RESUMED') this.takeInNewest().catch(() => undefined);
    });
    // "Tomorrow" is drawn anew soon after midnight.
    interval(MINUTE).pipe(takeUntilDestroyed()).subscribe();
    // A full refresh, so unlike the quiet look above it scrolls to the top once loaded.
    this.hostShared.updateBusinessAlerts.pipe(takeUntilDestroyed()).subscribe(() => void this.refresh());
  }

  /**
   * Runs once for each page instance, whereas ionViewWillEnter runs at every entry. The page named
   * for fetching is the one that openOrder leads to.
   */
  ngOnInit() {
    this.ga.trackView('DeliverableOrdersPage');
    fetchWhenIdle('DeliverableOrderDetailPage');
  }

  /**
   * The assertion needs the content element to be in the template unconditionally; behind a
   * condition it could still be missing here.
   */
  async ngAfterViewInit(): Promise<void> {
    this.scroller = await this.content()!.getScrollElement();
  }

  /**
   * This also makes the first load: an empty feed has no answered question, so takeInNewest falls
   * back to refresh. Here a failed look is reported, because the host has just come to see the
   * list.
   */
  ionViewWillEnter() {
    void this.hostSession.updatePendingOrders();
    this.takeInNewest().catch(() => this.srvToast.say('GENERIC_API_ERROR'));
  }

  /** Nothing is known yet. */
  protected get isLoading(): boolean {
    // An empty answer ends this too: 0 rows are fewer than a page, so hasNext turns false. A
    // failure ends it through hasFailed.
    const { hasNext, hasFailed, rows } = this.feed.list;
    return hasNext && !hasFailed && !rows.length;
  }

  /**
   * Built anew at each read, so the counts follow the shared badges. The const assertion keeps the
   * actions as literals, which segmentChanged requires.
   */
  protected get segments() {
    const { pickupOrders, deliveryOrderes } = this.badges.objBadgeCounts;
    return [
      { action: 'pickup', text: 'PICKUP_ORDERS', count: pickupOrders },
      { action: 'delivery', text: 'DELIVERY_ORDERS', count: deliveryOrderes },
    ] as const;
  }

  /**
   * Choosing the current segment again keeps rows and filter. A real change drops the filter,
   * which was picked for the other kind of order, but keeps the search text.
   */
  protected segmentChanged(action: 'pickup' | 'delivery'): void {
    if (action === this.orderAction) return;
    this.orderAction = action;
    this.filterQuery = allOrders();
    void this.startOver();
  }

  /**
   * Leaving the modal without a choice changes nothing. Otherwise showLoader decides whether the
   * old rows vanish at once or stay until the answer is there.
   */
  protected async openFilter(): Promise<void> {
    const { filterQuery: selectedFilters, orderAction: orderActionType } = this;
    const chosen = await this.modals.open('ShippingFiltersPage', { selectedFilters, orderActionType });
    if (!chosen) return;
    this.filterQuery = chosen;
    this.isFilteringOrders = true;
    await (chosen.showLoader ? this.startOver() : this.refresh());
  }

  /**
   * A failed load comes back as a result, not as a rejection, so the gesture is completed in that
   * case as well.
   */
  protected async refreshAll(gesture?: { complete(): void }): Promise<void> {
    void this.hostSession.updatePendingOrders();
    await this.refresh();
    gesture?.complete();
  }

  /**
   * Only new rows move the host to the top; after a failure the old rows and the place among them
   * stay. The feed also calls this when it finds no place worth keeping.
   */
  protected async refresh(): Promise<void> {
    const result = await this.feed.refresh(this.question);
    if (result === 'loaded') void this.content()?.scrollToTop();
    this.finish(result);
  }

  /**
   * A next page fits only beneath rows that answer the current question. If the last search
   * failed, the rows belong to the one before, and the question is asked from the start instead.
   */
  protected async doInfinitScroll(gesture: { complete(): void }): Promise<void> {
    if (this.feed.isAnswered) this.finish(await this.feed.list.loadMore());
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
    // A completed order has no further step, so not even the sheet appears.
    if (shipStatus === OrderStatus.COMPLETED) return;
    const statuses: OrderStatus[] = [OrderStatus.PENDING, OrderStatus.PREPARING, OrderStatus.PREPARED];
    // A delivery by 'self' gets all six statuses, a pickup by 'self' five, as nothing is
    // dispatched there.
    if (shipType === 'delivery' && shippingHandler === 'self') statuses.push(OrderStatus.DISPATCHED);
    if (shippingHandler !== 'kitchnest') statuses.push(OrderStatus.COMPLETED);
    statuses.push(OrderStatus.CANCELLED);

    const title = this.translate.instant('UPDATE_ORDER_STATUS');
    // 'close' is added to the buttons but not to the statuses, so the search below finds nothing
    // for it and the order stays as it is.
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
    // With false the result serves as a status; without it, as the text kept in nextStatus.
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

  /**
   * An order that is still waiting after the step hasn't moved on, so there is nothing to take in.
   * A failed look is ignored, since the step itself is over by then.
   */
  private async act(order: ListedOrder, step: () => Promise<void>): Promise<void> {
    await this.srvLoader.cover(step);
    if (!isWaiting(order)) await this.takeInNewest().catch(() => undefined);
  }

  /**
   * The feed gets functions, not values, because the page may be hidden or scrolled while the
   * request runs. Callers during a running look share its promise, and each decides what a failure
   * means.
   */
  private takeInNewest(): Promise<void> {
    return this.feed.takeInNewest({
      // An element that isn't laid out, as in a tab out of sight, has a height of 0.
      isHidden: () => this.scroller?.clientHeight === 0,
      // The feed calls this only while it has rows, which the assertion on entries relies on.
      holdPlace: () => this.scroller && holdPlace(this.entries()!.nativeElement, this.scroller, this.injector),
      refresh: () => this.refresh(),
    });
  }

  /**
   * A new object at each read. The feed compares questions by their JSON text, so the keys must
   * keep the same order.
   */
  private get question() {
    const { shipType, orderStatus } = this.filterQuery;
    return { shipType, orderStatus, search: this.searchQuery, orderActionType: this.orderAction };
  }

  private async startOver(): Promise<void> {
    this.finish(await this.feed.restart(this.question));
  }

  /**
   * A stopped load changes nothing and isn't announced. A failure is put in a toast only when rows
   * are there; with an empty list, hasFailed is left to tell it.
   */
  private finish(result: LoadResult): void {
    if (result === 'stopped') return;
    const isFound = this.feed.list.rows.length > 0;
    if (result === 'failed' && isFound) this.srvToast.say('GENERIC_API_ERROR');
    // With 12 orders and a search that finds none, this stays true, so the search isn't taken for
    // an empty kitchen. Without a search, an empty answer sets it to false.
    if (result === 'loaded' && !(this.searchQuery && this.hasOrders)) this.hasOrders = isFound;
    // Sent after every load that wasn't stopped, not just after a change of kitchen. The
    // constructor listens to the same subject but ignores this action, so no loop arises.
    this.srvShared.$PageActions.next({ action: 'KITCHEN_CHANGED_FINISHED', data: { index: hostTabIndex('ORDERS') } });
  }
}
