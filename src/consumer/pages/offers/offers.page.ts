/*
 * Shows the home tab and decides when its menus are loaded, refreshed or dropped. The state of the
 * list lives in MenuFeed and that of the kitchens in HomeKitchens, both provided by the page
 * itself, so they begin and end with it. Loading starts in ngOnInit; later refreshes come from
 * entering the tab, from the app resuming on another day and from the customer. Messages from the
 * rest of the app arrive through two subscriptions, which end at logout or when the page is
 * destroyed.
 */
import {
  Component,
  DestroyRef,
  type DoCheck,
  Injector,
  type OnInit,
  afterNextRender,
  effect,
  inject,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import { LoadingService } from '../../../navigation/loading.service';
import { onBackKey } from '../../../navigation/on-back-key';
import { fetchWhenIdle } from '../../../navigation/pages';
import { RootNav } from '../../../navigation/root-nav';
import { whenIdle } from '../../../navigation/when-idle';
import { Profile } from '../../../platform/profile';
import { webStorage } from '../../../platform/web-storage';
import { AppLogo } from '../../components/app-logo/app-logo.component';
import { LoadFailed } from '../../components/load-failed/load-failed.component';
import { SearchBar } from '../../components/search-bar/search-bar.component';
import { SkeletonNearbyMenuComponent } from '../../components/skeleton-nearby-menu/skeleton-nearby-menu.component';
import type { ICategory } from '../../interfaces/category';
import type { IPageAction } from '../../interfaces/page-action';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { Maps } from '../../services/device/maps';
import { KitchenActions } from '../../services/kitchens/kitchen-actions';
import { type OfferItemAction, OfferService } from '../../services/menus/offer.service';
import { SharedService } from '../../services/state/shared.service';
import { ACTIVE_TAB, Tabs } from '../../services/state/tabs';
import { UserService } from '../../services/state/user.service';
import { DishList } from './dish-list.component';
import { HomeKitchens } from './home-kitchens';
import { HomePrompts } from './home-prompts';
import { HomeRoads } from './home-roads';
import { MenuActions } from './menu-actions';
import { type Indicator, MenuFeed } from './menu-feed';

/**
 * The number of listed menus from which the category capsules are worth their row: 11 is enough,
 * 10 is not.
 */
const CAPSULES_FROM = 11;

/** The customer's home tab: what home cooks nearby offer today. */
@Component({
  selector: 'page-offers',
  imports: [
    AppLogo,
    DishList,
    IonContent,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonRefresher,
    IonRefresherContent,
    LoadFailed,
    SearchBar,
    SkeletonNearbyMenuComponent,
    TranslatePipe,
  ],
  providers: [HomeKitchens, HomePrompts, HomeRoads, KitchenActions, MenuActions, MenuFeed],
  templateUrl: './offers.page.html',
  styleUrl: './offers.page.scss',
})
export class OffersPage implements DoCheck, OnInit {
  protected readonly feed = inject(MenuFeed);
  protected readonly prompts = inject(HomePrompts);
  protected readonly menus = inject(MenuActions);
  protected readonly kitchens = inject(HomeKitchens);
  protected readonly roads = inject(HomeRoads);
  protected showSearch = false;
  /** They keep their place while dishes or capsules are on their way, so that the list doesn't jump. */
  protected hasCapsules = true;

  private readonly srvShared = inject(SharedService);
  private readonly tabs = inject(Tabs);
  private readonly maps = inject(Maps);
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvOffer = inject(OfferService);
  private readonly srvLoader = inject(LoadingService);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;
  private readonly rootNav = inject(RootNav);
  private readonly injector = inject(Injector);
  private readonly searchBar = viewChild.required(SearchBar);
  private readonly content = viewChild.required(IonContent);
  /**
   * Not required, unlike the two above: it is undefined while no list is rendered, and the scroll
   * effect in the constructor relies on seeing it come and go.
   */
  private readonly dishList = viewChild(DishList);
  private readonly $events = new Subscription();

  /**
   * A copy for the template. notifyMe has to set it together with the flag in the user record.
   */
  protected notifyOnFirstActiveDeal = this.srvUser.get().notifyOnFirstActiveDeal;

  constructor() {
    // The filter has to be in place before ngOnInit starts the first refresh, which is called
    // without an indicator and therefore keeps it.
    const params = Constants.getTabsParams<{ cat?: ICategory[]; canGoBack?: boolean }>();
    this.feed.selectedCats = params?.cat ?? [];
    this.feed.canGoBack = params?.canGoBack ?? false;
    inject(DestroyRef).onDestroy(() => this.$events.unsubscribe());
    // An open search row takes the key for itself: it closes and the handler answers true. With
    // the row closed it answers false.
    onBackKey(() => {
      if (!this.showSearch) return false;
      this.toggleSearch();
      return true;
    });
    // Each new list begins at its top, wherever the one before was left.
    effect(() => void (this.dishList() && this.content().scrollToTop()));
  }

  /**
   * The subscriptions come before the first load, so that a message sent while the menus are on
   * their way isn't missed.
   */
  ngOnInit(): void {
    this.ga.trackView('Offers');
    this.oneTimeSubscribeEvents();
    this.prompts.start();
    void this.showFirstDishes();
  }

  /**
   * Settles whether the capsules have a row, but only once the answer is known; until then the
   * last decision stands. With 12 menus and 5 categories the row shows, with 10 menus it goes.
   * After a capsule was tapped it stays however few menus are left, or the customer couldn't undo
   * the filter there.
   */
  ngDoCheck(): void {
    const { listCat, lstOffers, isSearchingThroughCats, isLoadingCapsules } = this.feed;
    const isOnItsWay = lstOffers.length ? isLoadingCapsules && !listCat.length : this.isRequesting;
    if (isOnItsWay) return;
    this.hasCapsules = isSearchingThroughCats || (listCat.length > 0 && lstOffers.length >= CAPSULES_FROM);
  }

  ionViewWillEnter(): void {
    this.tabs.showTabs();
    this.dishList()?.showChanges();
    // A refresh on its way brings the menus of today anyway, and a second one would only repeat
    // it.
    if (this.feed.isRequesting) return;
    if (!this.feed.isOfToday) this.startNewDay();
    else if (this.feed.isMissing) void this.feed.refreshAll();
  }

  protected get isRequesting(): boolean {
    return this.feed.isRequesting || this.kitchens.isRequesting;
  }

  /** A browser asks for the position by itself. */
  protected get canShareLocation(): boolean {
    return this.prompts.allowPermToast && this.srvShared.showLocationOffToast && !this.isMobileWeb;
  }

  protected toggleSearch(): void {
    this.showSearch = !this.showSearch;
    this.tabs.showTabs();
    if (this.showSearch) {
      // The bar can take the focus only once the row is rendered. The injector is passed because
      // this runs outside an injection context.
      afterNextRender(() => this.searchBar().focus(), { injector: this.injector });
    } else {
      this.searchBar().reset();
      void this.feed.endSearch();
    }
  }

  /**
   * Loading kitchens count as busy here too, which MenuFeed doesn't check itself. The indicator
   * has to be completed even when nothing is loaded, or it would go on looking busy.
   */
  protected loadMore(indicator: Indicator): void {
    if (this.isRequesting) indicator.complete();
    else void this.feed.loadMore(indicator);
  }

  /** The tabs lie above the page that the customer came from. */
  protected goBack(): void {
    void this.rootNav.stack.pop();
  }

  /**
   * The flags change only after the server has agreed, so a refusal leaves the record and the
   * template as they were.
   */
  protected async notifyMe(): Promise<void> {
    this.srvLoader.showLoading();
    const request = this.srvGW.updateUser(this.srvUser.get().id!, { notifyOnFirstActiveDeal: true });
    const reply = await answerTo(request);
    if (reply?.status === 'ok') {
      // Read again after the wait, so that a record replaced in the meantime isn't changed through
      // an old reference.
      const user = this.srvUser.get();
      user.notifyOnFirstActiveDeal = this.notifyOnFirstActiveDeal = true;
      await this.srvUser.save();
    }
    this.srvLoader.hideLoading();
  }

  /** All else waits for them: it would keep a slow phone busy. */
  private async showFirstDishes(): Promise<void> {
    // Resolves after the first page has arrived or failed, so the work below is scheduled in both
    // cases.
    await this.feed.refreshAll();
    whenIdle(() => {
      void this.prompts.checkPendingOrderRating();
      void this.maps.injectScripts();
    });
    fetchWhenIdle('OfferDetailPage', 'MyOffersPage', 'PlaceListPage', 'MorePage');
  }

  private oneTimeSubscribeEvents(): void {
    this.$events.add(this.srvOffer.OfferItemActionEmitter.subscribe((message) => this.followMenu(message)));
    this.$events.add(this.srvShared.$PageActions.subscribe((message) => this.followApp(message)));
  }

  private followMenu(message: OfferItemAction): void {
    // A message that comes while another tab is marked as active is dropped, not kept for later.
    if (webStorage.getItem(ACTIVE_TAB) === 'OFFERSPAGE') this.feed.follow(message);
  }

  private followApp({ action }: IPageAction): void {
    if (action === 'CUSTOMER_LOGGED_IN') void this.kitchens.refreshKitchens();
    if (action === 'ACTIVE_KITCHEN_CHANGED') this.kitchens.refreshMyActiveKitchen();
    // Resuming on the same day leaves the list and its scroll position alone.
    if (action === 'RESUMED' && !this.feed.isOfToday) this.startNewDay();
    if (action === 'KEYBOARD_CLOSED') this.tabs.showTabs();
    if (action === 'PREPARE_CUSTOMER_LOG_OUT') this.unsubscribeEvents();
  }

  /** The dishes of an earlier day are over. */
  private startNewDay(): void {
    void this.content().scrollToTop();
    void this.feed.refreshAll();
  }

  /**
   * Runs when a logout is being prepared, ahead of the page's own end. A closed Subscription can't
   * be reopened, so this page follows no more messages afterwards; the second unsubscribe on
   * destruction does nothing. Releasing the feed also cancels a page that is still loading.
   */
  private unsubscribeEvents(): void {
    this.$events.unsubscribe();
    this.feed.release();
    this.kitchens.release();
  }
}
