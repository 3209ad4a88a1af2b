/*
 * Runs the tab of nearby kitchens: it finds the position, hands it to the feed and then has the
 * feed fetch the rows. Opening, pulling, resuming and account messages all go through load(),
 * which keeps that order. Streams shared with the rest of the app also reach the page: follow
 * changes and blocks adjust the rows already loaded without asking the server. Opened with the
 * launch action "cook", it starts the way to becoming a host as well.
 */
import { Component, type OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { NavStack } from '../../../navigation/nav-stack';
import { KitchenCards } from '../../components/kitchen-cards/kitchen-cards.component';
import { ListEnd } from '../../components/list-end/list-end.component';
import { LoadFailed } from '../../components/load-failed/load-failed.component';
import { SearchBar } from '../../components/search-bar/search-bar.component';
import { SkeletonPlacesComponent } from '../../components/skeleton-places/skeleton-places.component';
import { EPages } from '../../interfaces/enums';
import type { IPageAction } from '../../interfaces/page-action';
import { Accounts } from '../../services/account/accounts';
import { HostOnboarding } from '../../services/account/host-onboarding';
import { Restarts } from '../../services/account/restarts';
import { SignIn } from '../../services/account/sign-in';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { LocationService } from '../../services/device/location.service';
import { onResume } from '../../services/device/on-resume';
import { ShareService } from '../../services/dialogs/share.service';
import { KitchenActions } from '../../services/kitchens/kitchen-actions';
import { PlaceService } from '../../services/kitchens/place.service';
import { type OfferItemAction, OfferService } from '../../services/menus/offer.service';
import { Badges } from '../../services/state/badges';
import { SharedService } from '../../services/state/shared.service';
import { Tabs } from '../../services/state/tabs';
import { UserService } from '../../services/state/user.service';
import { KitchenFeed } from './kitchen-feed';
import { OwnKitchens } from './own-kitchens';

/** The tab with the kitchens around the customer. */
@Component({
  selector: 'page-place-list',
  imports: [
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    KitchenCards,
    ListEnd,
    LoadFailed,
    SearchBar,
    SkeletonPlacesComponent,
    TranslatePipe,
  ],
  providers: [KitchenActions, KitchenFeed, OwnKitchens],
  templateUrl: './place-list.page.html',
  styleUrl: './place-list.page.scss',
})
export class PlaceListPage implements OnInit {
  /** "cook": the customer wants to become a host. */
  launchAction = '';

  /**
   * One feed per page, provided by this component, so its search and filters aren't shared with
   * another open list.
   */
  protected readonly feed = inject(KitchenFeed);
  protected readonly actions = inject(KitchenActions);
  /** The position comes first. */
  protected isLocating = true;
  /** The page lies above another one, not in its tab. */
  protected readonly canGoBack = inject(NavStack).isDeep();

  private readonly searchBar = viewChild(SearchBar);
  private readonly ownKitchens = inject(OwnKitchens);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly srvLocation = inject(LocationService);
  private readonly srvShare = inject(ShareService);
  private readonly accounts = inject(Accounts);
  private readonly signIn = inject(SignIn);
  private readonly onboarding = inject(HostOnboarding);
  private readonly restarts = inject(Restarts);
  private readonly badges = inject(Badges);
  private readonly tabs = inject(Tabs);
  private readonly stack = inject(NavStack);
  private readonly ga = inject(GoogleAnalyticsService);
  private isSearching = false;

  constructor() {
    // Coming back to the app is treated like entering the page: a list that is missing gets
    // another try.
    onResume(() => this.ionViewWillEnter());
    this.srvShared.$PageActions.pipe(takeUntilDestroyed()).subscribe((message) => this.followApp(message));
    const changes = inject(OfferService).OfferItemActionEmitter;
    changes.pipe(takeUntilDestroyed()).subscribe((change) => this.followSubscription(change));
    const blocks = inject(PlaceService).PlaceItemActionEmitter;
    blocks.pipe(takeUntilDestroyed()).subscribe(({ action }) => {
      // Blocked kitchens leave the list at once, through a new array and without a request.
      if (action === 'UPDATE_PLACE_LIST') this.list.rows = this.list.rows.filter(({ isBlocked }) => !isBlocked);
    });
  }

  async ngOnInit(): Promise<void> {
    // Not waited for, so the list loads behind whatever dialog this opens.
    if (this.launchAction === 'cook') this.addNewBiz();
    await this.load();
  }

  ionViewWillEnter(): void {
    // On the first entry ngOnInit() is already loading and isLocating is true, so no second load
    // starts beside it.
    if (this.list.isMissing && !this.isRequesting) void this.load();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.PLACES_LIST);
    // Reads the host's kitchens again on each entry, as they may have changed while another page
    // was open.
    this.ownKitchens.getUserhKitchens();
  }

  protected get list() {
    return this.feed.list;
  }

  protected get isRequesting(): boolean {
    // Finding the position counts as part of the request, since the list itself isn't loading yet
    // during that time.
    return this.isLocating || this.list.isLoading;
  }

  /** They stay while other kitchens take the place of these: someone may be typing. */
  protected get hasControls(): boolean {
    // The controls disappear only when there are no rows and nothing is being asked for.
    return this.list.rows.length > 0 || this.isRequesting;
  }

  protected goBack(): void {
    void this.stack.pop();
  }

  protected async pull(refresher: IonRefresher): Promise<void> {
    // The refresher is released after both the position and the rows have been dealt with.
    await this.load(true);
    await refresher.complete();
  }

  protected invitePeople(): void {
    this.srvShare.shareWebSite('INVITE_HOME_COOK_SHARE_TEXT');
  }

  /** Uncalled: */
  async toggleSearch(): Promise<void> {
    this.isSearching = !this.isSearching;
    if (this.isSearching) return this.searchBar()?.focus();
    this.searchBar()?.reset();
    await this.feed.search();
  }

  /** Uncalled: */
  showNearbyPlacesTab(): void {
    this.tabs.selectTab('MORE');
  }

  private async load(isPulled = false): Promise<void> {
    this.isLocating = true;
    // The pull is made known to the location service too. A failure becomes undefined and doesn't
    // stop the load.
    const position = await this.srvLocation.getCurrentLocation(undefined, isPulled).catch(() => undefined);
    // If the position can't be found, the last known one stays in use. If there never was one,
    // coords remains undefined and the feed's loaders throw 'No position'.
    this.feed.coords = position?.coords ?? this.feed.coords;
    // Lowered before the refresh, because from here on the list's own isLoading reports the
    // progress.
    this.isLocating = false;
    await this.feed.refresh(isPulled);
  }

  private addNewBiz(): void {
    // Three ways lead on from here: sign in first, become a host at once with a verified account,
    // or go to the MORE tab with an unverified one.
    if (!this.srvUser.isRegistered()) {
      // After a customer login the method runs again and now gets to the check of the account.
      // That action is looked at first, so a login that also reports SUCCESS doesn't start the
      // host's side directly.
      void this.signIn.openVerificationModal('', ({ status, action }) => {
        if (action === 'CUSTOMER_LOGGED_IN') this.addNewBiz();
        else if (status === 'SUCCESS') this.startAsHost();
      });
    } else if (this.accounts.isAccountVerified()) {
      void this.becomeHost();
    } else {
      this.tabs.selectTab('MORE');
    }
  }

  private async becomeHost(): Promise<void> {
    // The app switches to the host's mode only if the onboarding reports success; otherwise the
    // customer stays here.
    if (await this.onboarding.becomeHost()) await this.restarts.switchMode(true, 'SWITCHING_TO_HOME_CHEF');
  }

  private startAsHost(): void {
    this.srvShared.$PageActions.next({ action: 'OFFERS_LIST_REFRESH' });
    // This one also comes back to this page: followApp() loads the list, and OwnKitchens reads its
    // kitchens again.
    this.srvShared.$PageActions.next({ action: 'PLACES_LIST_REFRESH' });
    void this.badges.clearBadges();
  }

  /**
   * Handles messages from anywhere in the app, including those sent by startAsHost(). Actions not
   * named here are ignored.
   */
  private followApp({ action }: IPageAction): void {
    // A new account follows other kitchens.
    if (action === 'PLACES_LIST_REFRESH' || action === 'CUSTOMER_LOGGED_IN') void this.load();
    // The tabs make room while the keyboard is open and return when it closes.
    if (action === 'KEYBOARD_OPENED') this.tabs.hideTabs();
    if (action === 'KEYBOARD_CLOSED') this.tabs.showTabs();
  }

  /** Another page followed or unfollowed a kitchen. */
  private followSubscription({ action, offer, place }: OfferItemAction): void {
    if (action !== 'BUSINESS_SUBSCRIPTION_CHANGED') return;
    // The message holds an offer or a place; the kitchen's id is businessId in the first and id in
    // the second.
    const id = offer ? offer.businessId : place.id;
    const isSubscribed = Boolean((offer ?? place).isSubscribed);
    // Changes the flag on the loaded rows themselves, so the list keeps its order and scroll
    // position. If the kitchen isn't among them, nothing happens.
    this.list.rows.filter((row) => row.id === id).forEach((row) => (row.isSubscribed = isSubscribed));
  }
}
