/*
 * Holds the host's tabs and the state around them: the active kitchen, the list of kitchens, the
 * selected tab, the orders badge and a lock while a switch or log-in is under way. Kitchens are
 * read from BusinessService at the start and again after a fetch, an onboarding or a message that
 * the kitchen has changed. Messages on $PageActions go to follow, those on $TabsAction to obey,
 * which also runs the host's queued tasks. The list, not the business object, tells whether there
 * is a kitchen, because the business can be present with the id -1.
 */
import { Component, DestroyRef, type ElementRef, type OnDestroy, type OnInit, inject, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import type { IBusiness } from '../../../consumer/interfaces/business';
import { EActivateKitchenStates } from '../../../consumer/interfaces/enums';
import type { IPageAction } from '../../../consumer/interfaces/page-action';
import { StringManipulatePipe } from '../../../consumer/pipes/string-manipulate.pipe';
import { HostOnboarding, type HostOnboardingResult } from '../../../consumer/services/account/host-onboarding';
import { HostSession } from '../../../consumer/services/account/host-session';
import { Restarts } from '../../../consumer/services/account/restarts';
import { DeliveredMarks } from '../../../consumer/services/chat/delivered-marks';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { PopoverService } from '../../../consumer/services/dialogs/popover.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { Texts } from '../../../consumer/services/menus/texts';
import { OrderSignals } from '../../../consumer/services/orders/order-signals';
import { Badges } from '../../../consumer/services/state/badges';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { HOST_TABS, hostTabIndex } from '../../../consumer/services/state/tabs';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { PageTransitions } from '../../../navigation/page-transitions';
import { fetchWhenIdle } from '../../../navigation/pages';
import { RootNav } from '../../../navigation/root-nav';
import { TabFrame } from '../../../navigation/tab-frame';
import { BusinessService, updateKitchens } from '../../providers/business.service';
import { HostTasks } from './host-tasks';

/**
 * The order of these positions matters, since canScan allows only tabs that come before BILLING.
 */
const [MENU, ORDERS, BILLING, MORE] = (['MENU', 'ORDERS', 'BILLING', 'MORE'] as const).map(hostTabIndex);
const LAST_STEP = 7;

/** The tabs of the host's side, around the active kitchen. */
@Component({
  selector: 'app-kitchen-tabs-page',
  imports: [IonIcon, IonSpinner, StringManipulatePipe, TabFrame, TranslatePipe],
  templateUrl: './kitchen-tabs.page.html',
  styleUrl: './kitchen-tabs.page.scss',
})
export class KitchenTabsPage implements OnInit, OnDestroy {
  protected readonly tabs = HOST_TABS;
  protected lstMyKitchens: IBusiness[] = [];
  protected business?: IBusiness;
  protected selectedKitchenTab = MENU;
  /**
   * Lock against overlapping switches: createMenuPage, addNewBiz and activateKitchen return at
   * once while it is set. It is released at the end of createMenuPage, in reload, on a failed
   * activation, or when the selected tab reports KITCHEN_CHANGED_FINISHED.
   */
  protected isSwitchingBiz = false;
  protected isLoadingBusiness = true;
  protected isKeyboardOpen = false;
  protected step = 1;
  protected badges: Record<number, string> = {};

  private readonly scanButton = viewChild<ElementRef<HTMLElement>>('scanButton');
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly srvShared = inject(SharedService);
  private readonly onboarding = inject(HostOnboarding);
  private readonly counters = inject(Badges);
  private readonly hostActions = inject(HostActions);
  private readonly hostSession = inject(HostSession);
  private readonly srvUser = inject(UserService);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvAlert = inject(AlertService);
  private readonly signals = inject(OrderSignals);
  private readonly srvPopover = inject(PopoverService);
  private readonly translate = inject(TranslateService);
  private readonly texts = inject(Texts);
  private readonly restarts = inject(Restarts);
  private readonly tasks = inject(HostTasks);
  private readonly transitions = inject(PageTransitions);
  private readonly rootNav = inject(RootNav);
  private readonly modals = inject(Modals);
  private readonly lifetime = inject(DestroyRef);

  protected user = this.srvUser.get();
  /**
   * Ends at log-out as well as at destruction. A closed Subscription ends whatever is added to it,
   * so after a log-out this instance cannot listen through it again.
   */
  private $session = new Subscription();
  /**
   * Kept out of $session, so unsubEvents leaves it running and only ngOnDestroy ends it.
   */
  private $changeView = Subscription.EMPTY;
  private readonly $marks = inject(DeliveredMarks).markReceivedAsDelivered();

  ngOnInit(): void {
    this.ga.trackView('KitchenTabsPage');
    this.texts.translatedConstants(); // alerts lead hosts to dishes, too, which tell how far they are
    this.transitions.use('wp-transition');
    this.listenEvents();
    // Must come before updateBookingTabTitle, which does nothing without a business. The
    // completeTask below handles what was queued before $TabsAction is heard.
    this.getUserKitchens();
    void this.checkIfCodPopUpShown();
    this.completeTask();
    this.isLoadingBusiness = false;
    this.updateBookingTabTitle();
    this.subEvents();
    fetchWhenIdle('DeliverableOrdersPage', 'KitchenBillingPage', 'MorePage', 'CreateDishPage', 'ScanPage');
  }

  ngOnDestroy(): void {
    this.unsubEvents();
    this.$changeView.unsubscribe();
    this.$marks.unsubscribe();
  }

  protected get hasKitchen(): boolean {
    return this.lstMyKitchens.length > 0;
  }

  /** The host's log-in restores the active kitchen; until then the list tells which one it was. */
  protected get kitchenName(): string | undefined {
    return this.business?.businessName || this.lstMyKitchens.find(({ selected }) => selected)?.businessName;
  }

  protected get isEmptyState(): boolean {
    return !this.hasKitchen && this.selectedKitchenTab === MENU && !this.isLoadingBusiness;
  }

  protected get isBlocked(): boolean {
    // An id of -1 marks the absence of a kitchen, so such a host is neither blocked here nor
    // unapproved below.
    return !!this.business && !this.business.isActive && this.business.id !== -1;
  }

  protected get isOnMore(): boolean {
    return this.selectedKitchenTab === MORE;
  }

  protected get isUnapproved(): boolean {
    return !!this.business && !this.business.isVerified && this.business.id !== -1 && !this.isOnMore;
  }

  protected get canScan(): boolean {
    return !!this.business?.isVerified && this.business.id !== -1 && this.selectedKitchenTab < BILLING;
  }

  protected get hiddenTabs(): number[] {
    // Hands out one of two constant arrays, so repeated reads give the same reference and change
    // detection sees no change. They can stand below the class, as the getter runs only after the
    // module has loaded.
    return this.hasKitchen ? NO_TABS : WITHOUT_KITCHEN;
  }

  protected tabChanged(index: number): void {
    this.selectedKitchenTab = index;
    if (index === MENU) this.step = 1;
  }

  /** The first tap turns the button into "START", the next one adds the kitchen. */
  protected continue(): void {
    if (this.step < LAST_STEP) this.step = LAST_STEP;
    else void this.addNewBiz();
  }

  /** The wizard needs the active kitchen, which only the host's log-in tells. */
  protected async createMenuPage(): Promise<void> {
    if (this.isSwitchingBiz) return;
    this.isSwitchingBiz = true;
    // Only a rejection counts as a failure: a host without a kitchen resolves to false and still
    // gets the wizard.
    const isLoggedIn = await this.hostSession.hasKitchen().then(
      () => true,
      () => false,
    );
    this.isSwitchingBiz = false;
    // The page may have gone during the log-in; then neither the wizard nor an error should come
    // up.
    if (this.lifetime.destroyed) return;
    if (isLoggedIn) void this.modals.open('CreateDishPage');
    else this.srvAlert.tell('GENERAL_ERROR');
  }

  protected openScanner(): void {
    void this.rootNav.stack.push('ScanPage');
  }

  protected openContactPage(): void {
    void this.rootNav.stack.push('ContactSupportPage');
  }

  protected async addNewBiz(): Promise<HostOnboardingResult> {
    // To editKitchen, the undefined of a call that meets the lock looks like an onboarding that
    // led to no kitchen, so it stops there too.
    if (this.isSwitchingBiz) return undefined;
    this.isSwitchingBiz = true;
    const result = await this.onboarding.becomeHost({ asksForCard: false });
    this.reload();
    return result;
  }

  /** Uncalled: a host switches kitchens elsewhere. */
  async activateKitchen(kitchen: IBusiness): Promise<void> {
    if (this.isSwitchingBiz) return;
    if (!kitchen.isActive) {
      this.hostActions.offerSupportFor(kitchen);
      return;
    }
    if (kitchen.selected) return;
    this.isSwitchingBiz = true;
    const failures: string[] = [
      EActivateKitchenStates.ACTIVE_KITCHEN_UPDATE_FAILED,
      EActivateKitchenStates.BIZ_AUTH_FAILED,
    ];
    // Success does not release the lock here; that is left to reload on ACTIVE_KITCHEN_CHANGED or
    // to KITCHEN_CHANGED_FINISHED. The two failure states release it at once, so another kitchen
    // can be tried.
    await this.hostSession
      .setActiveKitchen(kitchen, (status) => {
        if (failures.includes(status)) this.isSwitchingBiz = false;
      })
      .catch(() => undefined);
  }

  private getUserKitchens(): void {
    this.business = this.srvBusiness.get();
    // The array itself is updated; no method here assigns lstMyKitchens anew.
    updateKitchens(this.lstMyKitchens, this.srvBusiness.getAll());
  }

  private updateBookingTabTitle(): void {
    if (!this.business) return;
    const { pendingOrders, deliveryOrders, pickupOrders } = this.business;
    // Missing counts are taken as 0: 2, 1 and undefined give '3', while a sum of 0 gives an empty
    // text instead of '0'.
    const count = (pendingOrders || 0) + (deliveryOrders || 0) + (pickupOrders || 0);
    this.badges = { [ORDERS]: count > 0 ? String(count) : '' };
  }

  /** Asked once for each account, whatever device it is on, and once on each device. */
  private async checkIfCodPopUpShown(): Promise<void> {
    // Held on to, because CUSTOMER_LOGGED_IN may replace this.user during the await, and the marks
    // belong to the account that was asked about.
    const { user } = this;
    // A failed check counts as not shown, so the offer then depends on this device's own mark.
    const wasShown = await this.signals.checkIsCODPopupShow(user.id!).catch(() => false);
    if (this.lifetime.destroyed) return;
    // Read before the mark is set, as it also decides below. If the account had the offer on
    // another device, this one is marked and stays silent.
    const isHandledHere = user.config.isCodPopupShown;
    if (!isHandledHere) {
      user.config.isCodPopupShown = true;
      this.srvUser.save();
    }
    if (wasShown || isHandledHere) return;

    this.signals.updateCODPopupShow(user.id!).catch(() => undefined);
    const offer = this.srvAlert.kitchenCreatePopup(
      this.translate.instant('ENABLE_CASH_ON_DELIVERY'),
      { ContinueText: 'ENABLE_NOW' },
      'CASH_ON_DELIVERY',
      '<img src="assets/pictures/illustration-cash.svg" width="50%" alt="">',
    );
    if (await isYes(offer)) await this.editKitchen();
  }

  private async editKitchen(): Promise<void> {
    // Only a kitchen that was there before is opened for editing; a new one or an onboarding
    // without a result ends here. addNewBiz has run reload by then, so the clone below is taken
    // from the kitchen just read.
    if (this.business?.id === -1 && (await this.addNewBiz()) !== 'HAS_KITCHEN') return;
    void this.rootNav.stack.push('ModifyKitchenProfilePage', {
      isEditing: true,
      slideToCOD: true,
      business: structuredClone(this.business),
      callback: (_status: string, saved: IBusiness) => {
        if (saved.cashOnDeliveryActive) void this.hostActions.addCardModal(this.user, saved);
      },
    });
  }

  private listenEvents(): void {
    this.$session.add(this.srvShared.$PageActions.subscribe((message) => this.follow(message)));
  }

  private subEvents(): void {
    this.$changeView = this.srvShared.$changeToGuest.subscribe(() => void this.goToGuestMode());
    this.$session.add(this.srvShared.$CountUpdate.subscribe(() => this.copyCounters()));
    this.$session.add(this.srvShared.$TabsAction.subscribe((command) => this.obey(command)));
    this.$session.add(this.srvShared.$bizVerfication.subscribe(() => void this.refetch()));
  }

  private unsubEvents(): void {
    this.$session.unsubscribe();
  }

  private follow(message: IPageAction): void {
    switch (message.action) {
      case 'ALL_AUTHS_COMPLETED':
      case 'ACTIVE_KITCHEN_CHANGED':
        this.reload();
        break;
      case 'RESUMED':
        // Orders and the kitchen's approval may have moved on while the app was away.
        if (this.hasKitchen) void this.refetch();
        break;
      case 'CUSTOMER_LOGGED_IN':
        this.user = this.srvUser.get();
        break;
      case 'KITCHEN_CHANGED_FINISHED':
        // The report names a tab by its index; one from a tab that is not selected must not
        // release the lock.
        if (message.data.index === this.selectedKitchenTab) this.isSwitchingBiz = false;
        this.updateBookingTabTitle();
        break;
      case 'PREPARE_CUSTOMER_LOG_OUT':
        this.unsubEvents();
        break;
      case 'KEYBOARD_OPENED':
        this.isKeyboardOpen = true;
        break;
      case 'KEYBOARD_CLOSED':
        this.isKeyboardOpen = false;
        break;
      case 'SHOW_SCAN_POPUP':
        this.showPopover();
        break;
    }
  }

  private reload(): void {
    this.getUserKitchens();
    this.isSwitchingBiz = false;
    this.updateBookingTabTitle();
  }

  private obey({ action }: IPageAction): void {
    // Resets the flag even if KEYBOARD_CLOSED never came. The queue is then run for every command,
    // whatever its action.
    if (action === 'SHOW_TABS') this.isKeyboardOpen = false;
    this.completeTask();
  }

  /** From here on the badge counts the orders of all kitchens of this host. */
  private copyCounters(): void {
    const { pendingOrders, deliveryOrderes, pickupOrders } = this.counters.objBadgeCounts;
    // Writes into the object that BusinessService handed out, so the kitchen's own counts are
    // overwritten: a badge of '1' becomes '3' when the counters say 2, 1 and 0.
    if (this.business) Object.assign(this.business, { pendingOrders, deliveryOrders: deliveryOrderes, pickupOrders });
    this.updateBookingTabTitle();
  }

  private async refetch(): Promise<void> {
    await this.hostSession.fetchBusinesses();
    this.getUserKitchens();
  }

  private completeTask(): void {
    this.tasks.completeTask();
  }

  private async goToGuestMode(): Promise<void> {
    await this.restarts.switchMode(false, 'SWITCHING_TO_GUEST_MODE');
  }

  private showPopover(): void {
    // The conditions are checked when the two seconds are over, not when the message arrives: by
    // then the button may be gone or covered, or the popover already shown.
    setTimeout(() => {
      const anchor = this.scanButton()?.nativeElement;
      if (!anchor || !isInSight(anchor) || this.user.config.isScanPopupShowed) return;
      this.srvPopover.showScanPopover(anchor, 'isScanPopupShowed', this.translate.instant('TAP_HERE_TO_SCAN_'));
    }, 2000);
  }
}

/** The host may have opened something over it. */
function isInSight(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect();
  // Probes the centre: a button of 60 by 60 at 100, 600 is tested at 130, 630. contains() is true
  // for the button itself and for what lies inside it, and false for the null that
  // elementFromPoint gives outside the viewport.
  return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
}

const NO_TABS: number[] = [];
const WITHOUT_KITCHEN = [ORDERS, BILLING];
