/*
 * Keeps the billing sums of the active kitchen up to date and starts payout requests from them.
 * Entering the page takes the opener's reply once or asks the server; resuming the app, a change
 * of kitchen, a pull to refresh and the end of a payout request ask it too. Every reply that
 * counts goes through arrangeBillingModal, which sets the sums and the flags together. The card
 * that the host pays with is a separate matter, taken from storage, the user's default or a picker
 * page.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { capitalize, supplant } from '../../../base/texts';
import { LoadFailed } from '../../../consumer/components/load-failed/load-failed.component';
import type { IApiResponse } from '../../../consumer/interfaces/api-response';
import type { IKitchenBilling } from '../../../consumer/interfaces/billing';
import type { IPaymentCard } from '../../../consumer/interfaces/payment-card';
import { StringManipulatePipe } from '../../../consumer/pipes/string-manipulate.pipe';
import { TimePipe } from '../../../consumer/pipes/time.pipe';
import { ToFixedPipe } from '../../../consumer/pipes/to-fixed.pipe';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { Constants } from '../../../consumer/services/backend/constants';
import { Prices } from '../../../consumer/services/backend/prices';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { onResume } from '../../../consumer/services/device/on-resume';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostBilling } from '../../../consumer/services/kitchens/host-billing';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { StorageService } from '../../../consumer/services/state/storage.service';
import { hostTabIndex } from '../../../consumer/services/state/tabs';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';
import { HostToastService } from '../../providers/host-toast.service';
import { NetworkService } from '../../providers/network.service';
import { NOTHING_BILLED, beneficiaryOf, feeOf, minimumPayout } from './billing-rules';

/**
 * Under another key, loadBillingMethod would miss the card kept so far and fall back on the
 * default.
 */
const BILLING_METHOD = 'KITCHEN_BILLING_METHOD';

/** The host's tab about money: what the active kitchen has taken, what the platform keeps, and the way to the rest. */
@Component({
  selector: 'page-kitchen-billing',
  imports: [
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    LoadFailed,
    StringManipulatePipe,
    TimePipe,
    ToFixedPipe,
    TranslatePipe,
  ],
  templateUrl: './kitchen-billing.page.html',
  styleUrl: './kitchen-billing.page.scss',
})
export class KitchenBillingPage {
  /** The sums, if the opener has them already. */
  billingServerInfo?: IApiResponse<IKitchenBilling>;

  /**
   * Replace this object, never change it in place: it starts as the shared NOTHING_BILLED, and
   * isMissing compares by identity.
   */
  protected billing = NOTHING_BILLED;
  /**
   * True after the first reply that counts, even a failed one.
   */
  protected isLoadedOnce = false;
  /**
   * Tells of the latest reply that counted; older sums may still be on show beside it.
   */
  protected hasFailed = false;
  /** A request was taken; the sums may not tell yet. */
  protected isPayoutRequested = false;
  protected readonly payoutEmails = inject(PayoutEmails);
  /**
   * A template reaches only members of its class, hence these fields for imported functions.
   */
  protected readonly feeOf = feeOf;
  protected readonly beneficiaryOf = beneficiaryOf;
  protected readonly capitalize = capitalize;
  /** What the host pays with. */
  protected billingCard?: IPaymentCard & { icon: string };

  /**
   * The number of the newest load, by which an older one knows that it is outdated.
   */
  private loads = 0;
  private readonly business = inject(BusinessService).get();
  private readonly hostBilling = inject(HostBilling);
  private readonly prices = inject(Prices);
  private readonly modals = inject(Modals);
  private readonly network = inject(NetworkService);
  private readonly srvShared = inject(SharedService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvAlert = inject(AlertService);
  private readonly translate = inject(TranslateService);
  private readonly srvUser = inject(UserService);
  private readonly srvStorage = inject(StorageService);
  private readonly hostActions = inject(HostActions);
  private readonly stack = inject(NavStack);
  private readonly rootNav = inject(RootNav);

  constructor() {
    inject(GoogleAnalyticsService).trackView('KitchenBillingPage');
    // Without an argument takeUntilDestroyed needs an injection context, so this must stay in the
    // constructor.
    this.srvShared.$PageActions.pipe(takeUntilDestroyed()).subscribe(({ action }) => {
      // load posts to this same subject; without the test for the action, each load would start
      // another.
      if (action === 'ACTIVE_KITCHEN_CHANGED') this.showOtherKitchen();
    });
    onResume(() => {
      // Not reload: a failure in the background sets the flag but shows no toast.
      void this.load();
      void this.payoutEmails.refresh();
    });
  }

  /** What is payable changes with each order, and a payout of an old balance is refused. */
  ionViewWillEnter() {
    if (this.billingServerInfo) this.arrangeBillingModal(this.billingServerInfo);
    else void this.reload();
    // Used up, so the next time the page is entered it asks the server.
    this.billingServerInfo = undefined;
    void this.payoutEmails.refresh();
  }

  protected get currency(): string {
    return this.business.businessCurrency || 'USD';
  }

  protected get minimum() {
    const { AppSettings, allCurrencies } = Constants;
    // The raw code is passed, not the getter with its USD: without a code the text is then "$25"
    // rather than "USD 25".
    return minimumPayout(AppSettings.getMinReqPayoutUSD(), this.business.businessCurrency, allCurrencies);
  }

  /** There is nothing to show. */
  protected get isMissing(): boolean {
    // Sums that are all zero but came from the server are a different object, so they do not count
    // as missing.
    return this.hasFailed && this.billing === NOTHING_BILLED;
  }

  /** A zero is an amount here, not "Free". */
  protected money(amount: number): string {
    // Rounds to cents first: 12.3456 is formatted as 12.35.
    return this.prices.format(Number(amount.toFixed(2)), this.currency, false);
  }

  protected async refresh(refresher?: IonRefresher): Promise<void> {
    if (this.network.allowProcessing()) await this.reload();
    // Also done when the network check says no, or the spinner would go on turning.
    await refresher?.complete();
  }

  protected async requestPayOut(): Promise<void> {
    const { payableAmount } = this.billing.remittance;
    const { amount, text } = this.minimum;
    // The minimum itself is enough: with a minimum of 20, a balance of 19.99 is refused and 20
    // goes on.
    if (payableAmount < amount) {
      const refusal = supplant(this.translate.instant('AMOUT_SHOULD_BE_GREATER_THAN'), { minCurrVal: text });
      this.srvAlert.tell(refusal, true);
      return;
    }
    const isTaken = await this.modals.open('PayoutRequestPage', { payoutOrInvoice: payableAmount });
    // Set before the load, which clears it again once new sums have come. If that load fails, the
    // flag stays and still tells of the request.
    this.isPayoutRequested = !!isTaken;
    // After a refusal the sums here are old, and a request whose answer was lost may be pending. The host has been told
    // how it ended, and no more.
    await this.load();
  }

  protected addPaymentMethod(): void {
    void this.modals.open('PayoutEmailsLsPage');
  }

  /** Uncalled: what the host paid with before. */
  async loadBillingMethod(): Promise<void> {
    // Undefined means that nothing could be read; null is a value that was kept. The catch keeps
    // the two apart.
    const stored = await this.srvStorage.getItem<IPaymentCard | null>(BILLING_METHOD).catch(() => undefined);
    const card = stored ?? this.srvUser.getDefaultPaymentMethod();
    if (!card) return;
    // Only a missing entry is filled with the default; a kept null is left alone. If writing
    // fails, the card is still used.
    if (stored === undefined) await this.srvStorage.setItem(BILLING_METHOD, card).catch(() => undefined);
    this.processCard(card);
  }

  /** Uncalled: */
  async changeBillingMethod(): Promise<void> {
    const card = await this.modals.open('CreditCardsPage', { mode: 'SELECT' });
    if (card && card !== 'cash') this.processCard(card);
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

  private processCard(card: IPaymentCard): void {
    // "American Express" gives card-american-express.svg. The card is copied, so the stored or
    // picked object gets no icon.
    this.billingCard = { ...card, icon: `card-${card.brand.toLowerCase().replace(' ', '-')}.svg` };
  }

  private showOtherKitchen(): void {
    // Reset at once, so that the former kitchen's sums are not shown while the new ones load, nor
    // after a failure. A load still under way for the former kitchen is outdated by the new one.
    this.billing = NOTHING_BILLED;
    this.isPayoutRequested = false;
    void this.load();
  }

  private async reload(): Promise<void> {
    await this.load();
    // The toast is for old sums that stay on show; with none at all, isMissing tells of the
    // failure instead.
    if (this.hasFailed && !this.isMissing) this.srvToast.say('GENERIC_API_ERROR');
  }

  private async load(): Promise<void> {
    const load = ++this.loads;
    const reply = await answerTo(this.hostBilling.getBilling());
    // If load 2 starts while load 1 is waiting, the reply to 1 finds 1 against 2 and is dropped,
    // whichever arrives first.
    if (load === this.loads) this.arrangeBillingModal(reply);
    // Posted after every reply, be it good, failed or outdated.
    this.srvShared.$PageActions.next({ action: 'KITCHEN_CHANGED_FINISHED', data: { index: hostTabIndex('BILLING') } });
  }

  /** The sums stay if no new ones come. */
  private arrangeBillingModal(reply?: IApiResponse<IKitchenBilling>): void {
    this.isLoadedOnce = true;
    this.hasFailed = reply?.status !== 'ok';
    if (reply?.status !== 'ok') return;
    // The order matters: a reply without a pending request clears the old one, and a reply with
    // one overrides the null. Other fields that the reply lacks keep their values.
    this.billing = { ...this.billing, pendingPayoutRequest: null, ...reply.data };
    this.isPayoutRequested = false;
  }
}
