import { Component, type OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter, firstValueFrom } from 'rxjs';
import { capitalize, supplant } from '../../../base/texts';
import { StringManipulatePipe } from '../../../consumer/pipes/string-manipulate.pipe';
import { TimePipe } from '../../../consumer/pipes/time.pipe';
import { ToFixedPipe } from '../../../consumer/pipes/to-fixed.pipe';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { Constants } from '../../../consumer/services/backend/constants';
import { Prices } from '../../../consumer/services/backend/prices';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostBilling } from '../../../consumer/services/kitchens/host-billing';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { Modals } from '../../../navigation/modals';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService } from '../../providers/host-shared.service';
import { NetworkService } from '../../providers/network.service';
import { NOTHING_BILLED, beneficiaryOf, feeOf, minimumPayout } from './billing-rules';

/** The host's tab about money: what the active kitchen has taken, what the platform keeps, and the way to the rest. */
@Component({
  selector: 'page-kitchen-billing',
  imports: [
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    StringManipulatePipe,
    TimePipe,
    ToFixedPipe,
    TranslatePipe,
  ],
  templateUrl: './kitchen-billing.page.html',
  styleUrl: './kitchen-billing.page.scss',
})
export class KitchenBillingPage implements OnInit {
  protected billing = NOTHING_BILLED;
  protected isLoadedOnce = false;
  protected hasFailed = false;
  /** A request was taken; the sums may not tell yet. */
  protected isPayoutRequested = false;
  protected readonly payoutEmails = inject(PayoutEmails);
  protected readonly feeOf = feeOf;
  protected readonly beneficiaryOf = beneficiaryOf;
  protected readonly capitalize = capitalize;

  private loads = 0;
  private readonly business = inject(BusinessService).get();
  private readonly hostBilling = inject(HostBilling);
  private readonly prices = inject(Prices);
  private readonly modals = inject(Modals);
  private readonly network = inject(NetworkService);
  private readonly srvShared = inject(SharedService);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvAlert = inject(AlertService);
  private readonly translate = inject(TranslateService);

  constructor() {
    inject(GoogleAnalyticsService).trackView('KitchenBillingPage');
    this.srvShared.$PageActions
      .pipe(
        filter(({ action }) => action === 'ACTIVE_KITCHEN_CHANGED'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.showOtherKitchen());
  }

  ngOnInit() {
    void this.load();
  }

  protected get currency(): string {
    return this.business.businessCurrency || 'USD';
  }

  protected get minimum() {
    const { AppSettings, allCurrencies } = Constants;
    return minimumPayout(AppSettings.getMinReqPayoutUSD(), this.business.businessCurrency, allCurrencies);
  }

  /** There is nothing to show. */
  protected get isMissing(): boolean {
    return this.hasFailed && this.billing === NOTHING_BILLED;
  }

  /** A zero is an amount here, not "Free". */
  protected money(amount: number): string {
    return this.prices.format(Number(amount.toFixed(2)), this.currency, false);
  }

  protected async refresh(refresher?: IonRefresher): Promise<void> {
    if (this.network.allowProcessing()) {
      await this.load();
      if (this.hasFailed && !this.isMissing) this.hostShared.showMessage('GENERIC_API_ERROR');
    }
    await refresher?.complete();
  }

  protected async requestPayOut(): Promise<void> {
    const { payableAmount } = this.billing.remittance;
    const { amount, text } = this.minimum;
    if (payableAmount < amount) {
      const refusal = supplant(this.translate.instant('AMOUT_SHOULD_BE_GREATER_THAN'), { minCurrVal: text });
      this.srvAlert.show(refusal, true).catch(() => undefined);
      return;
    }
    const isTaken = await this.modals.open('PayoutRequestPage', { payoutOrInvoice: payableAmount });
    if (isTaken === undefined) return;
    this.isPayoutRequested = isTaken;
    // A refusal, too, means that the sums here are old.
    await this.refresh();
  }

  protected addPaymentMethod(): void {
    void this.modals.open('PayoutEmailsLsPage');
  }

  private showOtherKitchen(): void {
    this.billing = NOTHING_BILLED;
    this.isPayoutRequested = false;
    void this.load();
  }

  /** The sums stay if no new ones come. */
  private async load(): Promise<void> {
    const load = ++this.loads;
    const reply = await firstValueFrom(this.hostBilling.getBilling()).catch(() => undefined);
    if (load === this.loads) {
      this.isLoadedOnce = true;
      this.hasFailed = reply?.status !== 'ok';
      if (reply?.status === 'ok') {
        this.billing = { ...this.billing, pendingPayoutRequest: null, ...reply.data };
        this.isPayoutRequested = false;
      }
    }
    this.srvShared.$PageActions.next({ action: 'KITCHEN_CHANGED_FINISHED', data: { index: 3 } });
  }
}
