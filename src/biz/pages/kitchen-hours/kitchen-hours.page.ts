/*
 * Edits a week of opening hours on a copy and sends the whole week at once. The hours are read
 * after the session has been refreshed; adding and removing ranges then pass through show, which
 * keeps the flat list and its grouping by day in step. Nothing reaches the server before update,
 * and the page closes only after a save that the server accepted.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import type { IOpenRange, IWorkingHours } from '../../../consumer/interfaces/working-hours';
import { ClockTimePipe } from '../../../consumer/pipes/clock-time.pipe';
import { HostSession } from '../../../consumer/services/account/host-session';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { HostKitchens } from '../../../consumer/services/kitchens/host-kitchens';
import {
  DAYS,
  type DayHours,
  SLOTS,
  groupIntoDays,
  readHours,
  refusalOf,
  withRange,
  withoutRange,
} from '../../../consumer/services/kitchens/week-hours';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { WheelPicker } from '../../../platform/wheel-picker';
import { BusinessService } from '../../providers/business.service';

/** Uncalled: the opening hours of the active kitchen's week. */
@Component({
  selector: 'page-kitchen-hours',
  imports: [ClockTimePipe, IonContent, IonIcon, PageHead, TranslatePipe],
  templateUrl: './kitchen-hours.page.html',
  styleUrl: './kitchen-hours.page.scss',
})
export class KitchenHoursPage implements OnInit {
  protected readonly days = DAYS;
  protected readonly hours = SLOTS;
  protected isLoading = true;
  /**
   * Stands in until ngOnInit has read the kitchen's own hours.
   */
  protected workingHours: IWorkingHours = { is_open_now: true, open: [] };
  protected groupByDays: DayHours[] = [];
  protected selectedDay = 0;
  /**
   * Like the end below, an index into SLOTS and not an hour of the clock.
   */
  protected selectedStartHour = 18;
  protected selectedEndHour = 35;

  protected readonly close = closePage();
  private readonly srvBusiness = inject(BusinessService);
  private readonly hostKitchens = inject(HostKitchens);
  private readonly host = inject(HostSession);
  private readonly wheel = inject(WheelPicker);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  async ngOnInit(): Promise<void> {
    await this.host.hasKitchen().catch(() => undefined); // the last save may not have been read back
    this.isLoading = false;
    // Must come after the wait above, or the hours from before the last save could be shown and
    // sent back. If the refresh failed, the ones held locally are used.
    this.workingHours = readHours(this.srvBusiness.get().workingHours);
    this.show(this.workingHours.open);
  }

  protected async selectDay(): Promise<void> {
    // The index in DAYS is also the day number that addTime puts into the range.
    this.selectedDay = await this.pick('SELECT_DAY', DAYS, this.selectedDay);
  }

  protected async selectStart(): Promise<void> {
    this.selectedStartHour = await this.pick('START_TIME', LABELS, this.selectedStartHour);
  }

  protected async selectEnd(): Promise<void> {
    this.selectedEndHour = await this.pick('END_TIME', LABELS, this.selectedEndHour);
  }

  protected addTime(): void {
    const range: IOpenRange = {
      day: this.selectedDay,
      start: SLOTS[this.selectedStartHour].time,
      end: SLOTS[this.selectedEndHour].time,
      is_overnight: false,
    };
    // Checked against the list as it stands, before the range is in it; a refused range leaves the
    // hours as they were.
    const refusal = refusalOf(range, this.workingHours.open);
    if (refusal) this.srvAlert.tell(refusal);
    else this.show(withRange(this.workingHours.open, range));
  }

  protected removeHour(range: IOpenRange): void {
    this.show(withoutRange(this.workingHours.open, range));
  }

  protected update(): void {
    void this.srvLoader.cover(() => this.save());
  }

  private async save(): Promise<void> {
    const { id } = this.srvBusiness.get();
    // The hours travel as JSON text. The same object later updates the local kitchen, so both hold
    // the same.
    const changes = { id, workingHours: JSON.stringify(this.workingHours) };
    const reply = await answerTo(this.hostKitchens.updateKitchen(id, changes));
    if (!reply) void this.host.initBiz().catch(() => undefined); // it may have arrived all the same
    // With no reply or a refusal the page stays open and the edited hours are kept, so the host
    // can try again.
    if (reply?.status !== 'ok') return this.srvToast.say(reply?.data.code ?? 'GENERAL_ERROR');
    // The local kitchen is updated first, so it has the new hours even if the reading back fails.
    // That failure does not keep the page open, since the save itself went through.
    await this.srvBusiness.set(changes);
    await this.host.initBiz().catch(() => undefined);
    await this.close();
  }

  private show(open: IOpenRange[]): void {
    // Only the list is replaced; is_open_now is sent back as it was read.
    this.workingHours.open = open;
    this.groupByDays = groupIntoDays(open);
  }

  /**
   * Shows one column and gives the index of the chosen label. The preset is found by its text, so
   * labels should differ from each other.
   */
  private async pick(title: string, labels: string[], index: number): Promise<number> {
    const choice = await this.wheel.show({
      title: this.translate.instant(title),
      columns: [labels],
      presets: [labels[index]],
      cancelText: this.translate.instant('CANCEL'),
      selectText: this.translate.instant('SELECT'),
    });
    // Cancelling gives back the old index, so callers can assign the result unchecked. The first
    // row has index 0, which ?? lets through and || would not.
    return choice?.[0].index ?? index;
  }
}

/**
 * In the order of SLOTS, so an index from the wheel fits both. It can stand below the class
 * because only methods read it, after the module has run; a static field would fail on it.
 */
const LABELS = SLOTS.map(({ formattedTime }) => formattedTime);
