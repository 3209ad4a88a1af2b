/*
 * Lists the host's active menus page by page, lets the host tick some and set the hours of each,
 * and closes with the ticked ones. Ticks are kept as ids apart from the rows, so a refresh doesn't
 * lose them, whereas hours are written straight into the menu objects. The wheel and the alerts
 * share one table of hours, and a change of the order hour sets the delivery hour as well.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';
import { FullOffersSkeleton } from '../../biz/components/full-offers-skeleton/full-offers-skeleton.component';
import { ListEnd } from '../../consumer/components/list-end/list-end.component';
import { LoadFailed } from '../../consumer/components/load-failed/load-failed.component';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import type { IHourOption } from '../../consumer/interfaces/hour-option';
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { ClockTimePipe } from '../../consumer/pipes/clock-time.pipe';
import { Constants } from '../../consumer/services/backend/constants';
import { type LoadResult, PagedList, pageOf } from '../../consumer/services/backend/paged-list';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { HourWheel } from '../../consumer/services/dialogs/hour-wheel';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { HostMenus } from '../../consumer/services/menus/host-menus';
import { closePage } from '../../navigation/close-page';
import { Overlays } from '../../navigation/overlays';
import type { PageAnswer } from '../../navigation/pages';

const PAGE_SIZE = 20;
/**
 * Serves as a time, as a translation key and as the value the template compares with. As a number
 * it is NaN.
 */
const ALL_DAY = 'ALL_DAY';

interface HourField {
  name: 'orderBeforeTime' | 'deliveryStartsAfter';
  label: string;
}

/**
 * Uncalled: which of the kitchen's menus are served today, until when customers order them and when delivery starts.
 */
@Component({
  selector: 'page-select-menu-items',
  imports: [
    ClockTimePipe,
    FullOffersSkeleton,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    ListEnd,
    LoadFailed,
    PageHead,
    PhotoDirective,
    TranslatePipe,
  ],
  templateUrl: './select-menu-items.page.html',
  styleUrl: './select-menu-items.page.scss',
})
export class SelectMenuItemsPage implements OnInit {
  /** Today's menus as they are. */
  preSelect: IHostOffer[] = [];

  protected readonly allDay = ALL_DAY;
  protected readonly fields: HourField[] = [
    { name: 'orderBeforeTime', label: 'ORDER_BEFORE' },
    { name: 'deliveryStartsAfter', label: 'DELIVERY_STARTS_AT' },
  ];
  protected readonly selected = new Set<number>();
  protected readonly close = closePage<PageAnswer<'SelectMenuItemsPage'>>();
  private readonly hostMenus = inject(HostMenus);
  private readonly wheel = inject(HourWheel);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  /**
   * The order matters: a place in this table is what the alerts answer with, and the next place is
   * taken as the hour after. ALL_DAY therefore has to stay last. The field must also stay below
   * translate, which it uses while being initialised.
   */
  private readonly hours: IHourOption[] = [
    ...Constants.hours.map(({ time, formattedTime }) => ({ time, formattedTime: withMinutes(formattedTime) })),
    { time: ALL_DAY, formattedTime: this.translate.instant(ALL_DAY) },
  ];

  protected readonly menus = new PagedList<IHostOffer>([
    (pageNumber) => this.hostMenus.getAll(pageNumber, PAGE_SIZE, 'active').pipe(map(pageOf)),
  ]);

  constructor() {
    // Loading is cancelled with the page, so that no request goes on for a list that is gone.
    inject(DestroyRef).onDestroy(() => this.menus.cancel());
  }

  ngOnInit() {
    // Ticks don't depend on rows, so they can be set before the first page of menus arrives.
    this.processMenuItems();
    void this.refresh();
  }

  /** Ticks the menus of today, and no others. */
  processMenuItems(): void {
    // Without menus of today, existing ticks are left as they are and not cleared.
    if (!this.preSelect.length) return;
    this.selected.clear();
    this.preSelect.forEach(({ id }) => this.selected.add(id));
  }

  protected get isLoaded(): boolean {
    // Rows on screen count as loaded even during a refresh. Without rows it takes an end of
    // loading without failure, so an empty list is loaded and a failed first attempt is not.
    return this.menus.rows.length > 0 || !(this.menus.isLoading || this.menus.hasFailed);
  }

  protected async refresh(refresher?: IonRefresher): Promise<void> {
    this.complain(await this.menus.refresh());
    // Comes after the loading, so that the pull indicator stays until the result is there. The
    // call from ngOnInit passes no refresher.
    await refresher?.complete();
  }

  protected complain(result: LoadResult): void {
    if (result === 'failed') this.srvAlert.tell('AN_ERROR_HAS_OCCURRED');
  }

  protected toggle({ id }: IHostOffer): void {
    // Set.delete tells whether the id was there, so one call both tests and unticks; only an id
    // that was missing is added.
    if (!this.selected.delete(id)) this.selected.add(id);
  }

  protected async selectHour(menu: IHostOffer, { name, label }: HourField): Promise<void> {
    const hour = await this.wheel.choose(label, this.hours);
    if (!hour) return;
    // indexOf compares by identity, so the wheel has to answer with an entry of this.hours itself,
    // not with a copy.
    if (name === 'orderBeforeTime') this.onOrderBeforeChange(this.hours.indexOf(hour), menu);
    else menu.deliveryStartsAfter = hour.time;
  }

  /** Today's menus on pages that the host has not scrolled to stay. */
  protected done(): void {
    const { rows } = this.menus;
    // If menus 5 and 40 were passed in and the rows hold 1 to 20, then 40 is unseen and goes back
    // in any case, while 5 goes back only if it is still ticked.
    const unseen = this.preSelect.filter((menu) => !rows.some(({ id }) => id === menu.id));
    // For loaded menus the row is handed back, not the object from preSelect, because the row
    // carries the hours set here.
    void this.close([...rows.filter(({ id }) => this.selected.has(id)), ...unseen]);
  }

  /** Uncalled: the same choice as a list. */
  async openOrderBeforeAlert(menu: IHostOffer): Promise<void> {
    const index = await this.chooseInAlert('ORDER_BEFORE', menu.orderBeforeTime);
    // Compared with undefined because 0, the first hour, is a valid index.
    if (index !== undefined) this.onOrderBeforeChange(index, menu);
  }

  /** Uncalled: the same choice as a list. */
  async openDeliveryAfterAlert(menu: IHostOffer): Promise<void> {
    const index = await this.chooseInAlert('DELIVERY_STARTS_AT', menu.deliveryStartsAfter);
    if (index === undefined) return;
    const { time } = this.hours[index];
    // The times are strings and are compared as numbers. Orders until 11 refuse 10, since 10 < 11,
    // but allow 11. A comparison with NaN is false, which lets ALL_DAY through.
    const isTooEarly = Number(time) < Number(menu.orderBeforeTime); // never with "ALL_DAY"
    if (isTooEarly) this.srvToast.say('DELIVERY_AFTER_INVALID');
    else menu.deliveryStartsAfter = time;
  }

  /** Delivery moves along, to the hour after. */
  private onOrderBeforeChange(index: number, menu: IHostOffer): void {
    const hour = this.hours[index];
    menu.orderBeforeTime = hour.time;
    // Orders until "13" give delivery from "14". The last entry has no successor, so it is used
    // for both.
    menu.deliveryStartsAfter = (this.hours[index + 1] ?? hour).time;
  }

  /** The chosen hour's place in the table. */
  private async chooseInAlert(title: string, current: string): Promise<number | undefined> {
    const { role, data } = await this.overlays.alert({
      header: this.translate.instant(title),
      inputs: this.hours.map(({ time, formattedTime }, value) => ({
        type: 'radio',
        label: `\u2066${formattedTime}\u2069`, // in Arabic, too, "AM" comes last
        value,
        checked: time === current,
      })),
      buttons: [
        { text: this.translate.instant('CANCEL'), role: 'cancel' },
        { text: this.translate.instant('OK'), role: 'accept' },
      ],
    });
    // The value of a row is its index, so this is a number, or undefined if OK was tapped with
    // nothing ticked. Leaving the alert in another way counts as no choice.
    return role === 'accept' ? data.values : undefined;
  }
}

/** "01 PM" as "1:00 PM". */
const withMinutes = (hour: string) => hour.replace(/^0?(\d+)/, '$1:00');
