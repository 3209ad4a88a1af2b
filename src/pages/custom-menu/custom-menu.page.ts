/*
 * Collects typed lines into an order, sends it for the kitchen and closes with the reply's data.
 * `addItem` checks the typed line and moves it into `lines`, from which the total is worked out
 * anew at each reading. `createMenu` sends lines, total and currency together, and on failure
 * leaves the page open with its lines, so the host can try again. The kitchen has to be set in
 * `ngOnInit` before the currency, the symbol or the order can be read.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { BusinessService } from '../../biz/providers/business.service';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { refuseField } from '../../consumer/components/refuse-field';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import type { IBusiness } from '../../consumer/interfaces/business';
import { AmountPipe } from '../../consumer/pipes/amount.pipe';
import { ToFixedPipe } from '../../consumer/pipes/to-fixed.pipe';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { CurrencyService } from '../../consumer/services/backend/currency.service';
import { keyboardMode } from '../../consumer/services/device/keyboard-mode';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { HostMenus } from '../../consumer/services/menus/host-menus';
import { closePage } from '../../navigation/close-page';
import { LoadingService } from '../../navigation/loading.service';
import type { PageAnswer } from '../../navigation/pages';
import { type ICustomMenuLine, faultIn, lineOf, newLine, totalOf } from './custom-order';

/** Uncalled: where a host puts an order together that a customer has asked for in the chat. */
@Component({
  selector: 'page-custom-menu',
  imports: [AmountPipe, IonContent, IonIcon, PageHead, TextFieldComponent, ToFixedPipe, TranslatePipe],
  templateUrl: './custom-menu.page.html',
  styleUrl: './custom-menu.page.scss',
})
export class CustomMenuPage implements OnInit {
  /** The kitchen of the chat; else the active one. */
  myKitchen?: IBusiness;

  protected kitchen!: IBusiness;
  protected typed = newLine();
  protected lines: readonly ICustomMenuLine[] = [];

  private isSending = false;
  private readonly dismiss = closePage<PageAnswer<'CustomMenuPage'>>();
  private readonly refuse = refuseField();
  private readonly srvBusiness = inject(BusinessService);
  private readonly currencies = inject(CurrencyService);
  private readonly hostMenus = inject(HostMenus);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);

  constructor() {
    keyboardMode('none');
  }

  ngOnInit() {
    // A kitchen that was passed in without a currency is passed over too, since the prices need
    // one.
    this.kitchen = this.myKitchen?.businessCurrency ? this.myKitchen : this.srvBusiness.get();
  }

  protected get currency(): string {
    return this.kitchen.businessCurrency || 'USD';
  }

  protected get symbol(): string {
    // The symbol falls back on its own, for a currency code that the list does not know.
    return this.currencies.findByCode(this.currency)?.currencySymbol ?? '$';
  }

  protected get total(): number {
    return totalOf(this.lines);
  }

  protected close(): void {
    // Closes without an answer, unlike `createMenu`, which gives the caller a status and the new
    // order's data.
    void this.dismiss();
  }

  protected addItem(): void {
    const fault = faultIn(this.typed);
    if (fault) {
      // What was typed stays in the fields, so the host corrects just the one that was refused.
      this.refuse(fault.field);
      this.srvToast.say(fault.message);
      return;
    }
    // The typed price is for the whole line and `lineOf` turns it into one per piece: 4 for 10
    // becomes 2.5 each.
    this.lines = [...this.lines, lineOf(this.typed)];
    this.typed = newLine();
  }

  protected async removeItem(line: ICustomMenuLine): Promise<void> {
    const isSure = await isYes(this.srvAlert.confirmAlert('Are you sure to remove this item?'));
    // Compared by identity, so of two lines with the same content only the chosen one goes.
    if (isSure) this.lines = this.lines.filter((other) => other !== line);
  }

  protected async createMenu(): Promise<void> {
    // A second tap while the first order is on its way would send it twice.
    if (this.isSending) return;
    this.isSending = true;
    this.srvLoader.showLoading();
    const reply = await answerTo(this.hostMenus.addCustomOrder(this.order()));
    this.srvLoader.hideLoading();
    this.isSending = false;
    // A missing reply and one with another status end in the same alert.
    if (reply?.status === 'ok') await this.dismiss({ status: 'OK', data: reply.data });
    else this.srvAlert.tell('GENERIC_API_ERROR');
  }

  private order() {
    const { id: businessId, latitude, longitude } = this.kitchen;
    const now = new Date().toISOString();
    // `price` is the rounded total, while the lines in `metaData` carry prices per piece. Start
    // and end are the same moment, taken once above.
    return {
      price: this.total,
      metaData: JSON.stringify({ variations: this.lines, currency: this.currency, isGrabbed: false }),
      startDate: now,
      endDate: now,
      businessId,
      latitude,
      longitude,
      locations: [this.srvBusiness.getManager().locationId!],
    };
  }
}
