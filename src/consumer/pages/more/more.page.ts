/*
 * Shows the account menu and leads on to its pages, to sign-up, to log-out and to the other mode.
 * The counters live in Badges; this page keeps copies, refreshed on entry and whenever
 * $CountUpdate fires while the page is open. Entries that need an account send a guest to the
 * verification modal instead. Slow actions have a flag of their own, raised while they run.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { BusinessService } from '../../../biz/providers/business.service';
import { NavStack } from '../../../navigation/nav-stack';
import { PageTransitions } from '../../../navigation/page-transitions';
import { Permissions } from '../../../platform/permissions';
import { Profile } from '../../../platform/profile';
import { BusyDirective } from '../../components/busy/busy.directive';
import { PortraitComponent } from '../../components/photo/portrait.component';
import type { IBusiness } from '../../interfaces/business';
import { Accounts } from '../../services/account/accounts';
import { HostOnboarding } from '../../services/account/host-onboarding';
import { Restarts } from '../../services/account/restarts';
import { SavedCards } from '../../services/account/saved-cards';
import { SignIn } from '../../services/account/sign-in';
import { AppData } from '../../services/backend/app-data';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { NotificationAccess } from '../../services/device/notification-access';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { HostActions } from '../../services/kitchens/host-actions';
import { Badges } from '../../services/state/badges';
import { SharedService } from '../../services/state/shared.service';
import { UserService } from '../../services/state/user.service';
import { verificationProgress } from './verification-progress';

/** The last tab of both modes: the account, what belongs to it, and the way to the other mode. */
@Component({
  selector: 'page-more',
  imports: [BusyDirective, IonContent, IonIcon, PortraitComponent, TranslatePipe],
  templateUrl: './more.page.html',
  styleUrl: './more.page.scss',
})
export class MorePage implements OnInit {
  protected alertsCount = 0;
  protected unreadMessages = 0;
  protected isCheckingVerification = false;
  protected isFindingKitchen = false;
  protected isSwitching = false;
  protected readonly srvShared = inject(SharedService);

  /**
   * Has to stay above isHostModeOn, whose initialiser reads it; fields are set from top to bottom.
   */
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly accounts = inject(Accounts);
  private readonly appData = inject(AppData);
  private readonly savedCards = inject(SavedCards);
  private readonly signIn = inject(SignIn);
  private readonly onboarding = inject(HostOnboarding);
  private readonly restarts = inject(Restarts);
  private readonly hostActions = inject(HostActions);
  private readonly notifications = inject(NotificationAccess);
  private readonly diagnostic = inject(Permissions);
  private readonly counters = inject(Badges);
  private readonly stack = inject(NavStack);
  private readonly transitions = inject(PageTransitions);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly isIos = inject(Profile).isIos;
  private $CountUpdate?: Subscription;
  private alertsRequest?: Subscription;

  /** The mode that the tabs around this page belong to; the record's may have changed already. */
  protected readonly isHostModeOn = this.srvUser.get().isHostModeOn;

  ngOnInit() {
    void this.checkNotificationPermissionStatus();
  }

  ionViewWillEnter() {
    // Drops an earlier subscription first, so that two entries without a leave between them do not
    // end up with two.
    this.$CountUpdate?.unsubscribe();
    this.$CountUpdate = this.srvShared.$CountUpdate.subscribe(() => this.copyCounters());
    // Nothing was heard while the page was left, so the counters may have moved on since the last
    // copy.
    this.copyCounters();
    // A count still under way from the last entry is given up in favour of a new one.
    this.alertsRequest?.unsubscribe();
    this.alertsRequest = this.counters.loadAlertsCount();
    // The app was closed before the log-in had brought them, or they came to the account on another phone.
    if (this.isRegistered && !this.user.paymentCards.cards.length) void this.savedCards.lists.cards.complete();
  }

  ionViewDidEnter() {
    this.ga.trackView('MorePage');
  }

  ionViewWillLeave() {
    // The request for the alerts count is not stopped here; the next entry or openAlerts does
    // that.
    this.$CountUpdate?.unsubscribe();
  }

  /**
   * Read anew on each access, so the getters and methods that use it see the current record.
   */
  protected get user() {
    return this.srvUser.get();
  }

  protected get isRegistered(): boolean {
    return this.srvUser.isRegistered();
  }

  protected get progress() {
    return verificationProgress(this.user);
  }

  /**
   * The page's own number drops to 0 at once, but the shared one follows after the server has
   * confirmed. If there were 3 alerts and the call fails, Badges still holds 3, and the next
   * copyCounters brings the 3 back.
   */
  protected openAlerts(): void {
    this.alertsRequest?.unsubscribe(); // its number would count those that are seen now
    this.alertsCount = 0;
    this.srvGW.updateAlertsCount().subscribe({
      next: () => {
        this.counters.objBadgeCounts.alert = 0;
        this.counters.updateBadges();
      },
      error: () => undefined, // the mark on the tab stays
    });
    this.push('AlertsPage');
  }

  /** A guest signs up first and then taps again. */
  protected openPage(page: 'ChatlistPage' | 'ShippingAddressesPage'): void {
    if (this.isRegistered) this.push(page);
    else this.openVerificationModal();
  }

  protected openPayments(): void {
    if (this.isRegistered) this.moreExt('payment');
    else this.openVerificationModal();
  }

  protected moreExt(moreType: 'payment' | 'about'): void {
    this.slideOnIos();
    void this.stack.push('MoreExtPage', { moreType });
  }

  protected push(page: 'AlertsPage' | 'ChatlistPage' | 'LangModalPage' | 'ShippingAddressesPage'): void {
    this.slideOnIos();
    void this.stack.push(page);
  }

  protected editCustomer(): void {
    void this.stack.push('ModifyCustomerPage');
  }

  protected async edit(): Promise<void> {
    // An id of -1 means that no kitchen is at hand, so one is looked for first. Any result other
    // than "HAS_KITCHEN" ends the edit here.
    if (this.srvBusiness.get().id === -1) {
      this.isFindingKitchen = true;
      const result = await this.onboarding.becomeHost().finally(() => (this.isFindingKitchen = false));
      if (result !== 'HAS_KITCHEN') return;
    }
    // The kitchen is read again, as becomeHost may have changed it since the check. The form gets
    // a clone, so edits that are not saved stay out of the shared record.
    void this.stack.push('ModifyKitchenProfilePage', {
      isEditing: true,
      business: structuredClone(this.srvBusiness.get()),
      callback: (_status: string, saved: IBusiness) => {
        // Uses the saved kitchen handed to the callback, not the clone given to the form.
        if (saved.cashOnDeliveryActive) void this.hostActions.addCardModal(this.user, saved);
      },
    });
  }

  protected openVerificationModal(goToLogin = false): void {
    // A host who signs up gets "BUSINESS". A host who wants to log in gets "CUSTOMER", and so does
    // anyone in guest mode.
    const type = this.user.isHostModeOn && !goToLogin ? 'BUSINESS' : 'CUSTOMER';
    void this.signIn.openVerificationModal(
      type,
      ({ status, action }) => {
        if (status === 'SUCCESS' && action === 'MANAGER_AUTHORIZED') void this.counters.clearBadges();
      },
      goToLogin,
    );
  }

  protected async resendVerificationEmail(): Promise<void> {
    // Shares its flag with checkVerification, so neither of the two can start while the other is
    // running.
    if (this.isCheckingVerification) return;
    this.isCheckingVerification = true;
    const reply = await answerTo(this.srvGW.resendEmail());
    this.isCheckingVerification = false;
    this.srvToast.say(reply?.status === 'ok' ? 'EMAIL_RESENT_SUCCESSFULLY_MSG' : 'GENERAL_ERROR');
  }

  /**
   * Asks the server first and then looks at the account. A verified account needs no message.
   * Otherwise the toast tells "not verified yet" from a check that brought no result.
   */
  protected async checkVerification(): Promise<void> {
    if (this.isCheckingVerification) return;
    this.isCheckingVerification = true;
    const isKnown = await this.appData.checkEmailVerification();
    this.isCheckingVerification = false;
    if (this.accounts.isAccountVerified(false)) return;
    this.srvToast.say(isKnown ? 'EMAIL_NOT_VERIFIED_YET' : 'GENERAL_ERROR');
  }

  protected reqNotificationPermission(): void {
    void this.notifications.openNotificationSetting();
  }

  /** To the other mode. A customer without a kitchen becomes a host first. */
  protected async switchToHostMode(): Promise<void> {
    if (this.isSwitching) return;
    this.isSwitching = true;
    // The flag is lowered after a failure as well, so the switch can be tried again.
    await this.goToOtherMode().finally(() => (this.isSwitching = false));
  }

  protected async logout(): Promise<void> {
    if (await isYes(this.srvAlert.confirmAlert('LOGOUT_CONFIRMATION_MSG'))) await this.restarts.logout();
  }

  /**
   * Decides whether the switch may happen and then restarts in the opposite mode. Here any truthy
   * result of becomeHost is enough, while edit insists on "HAS_KITCHEN".
   */
  private async goToOtherMode(): Promise<void> {
    // Taken before the wait, so the text and the target mode both rest on the mode at the time of
    // the tap, even if becomeHost changes the record.
    const { isHostModeOn } = this.user;
    // The way back needs neither a kitchen nor the host's log-in.
    const isReady = isHostModeOn || (await this.onboarding.becomeHost());
    if (isReady) {
      const text = isHostModeOn ? 'SWITCHING_TO_GUEST_MODE' : 'SWITCHING_TO_HOME_CHEF';
      await this.restarts.switchMode(!isHostModeOn, text);
    }
  }

  /**
   * A status that cannot be read leaves the shared flag as it was. Any status but "authorized"
   * turns it on, so "denied" and a question not yet asked count alike.
   */
  private async checkNotificationPermissionStatus(): Promise<void> {
    const status = await this.diagnostic.status('notifications').catch(() => undefined);
    if (status) this.srvShared.showNotificationOffToast = status !== 'authorized';
  }

  /**
   * Copies both numbers from Badges, which also overwrites the 0 that openAlerts sets ahead of the
   * server.
   */
  private copyCounters(): void {
    const { alert, unreadMessages } = this.counters.objBadgeCounts;
    this.alertsCount = alert;
    this.unreadMessages = unreadMessages;
  }

  /**
   * Has to be called before the push it is meant for, as moreExt and push do.
   */
  private slideOnIos(): void {
    if (this.isIos) this.transitions.use('ios-transition');
  }
}
