/*
 * Offers three repeat schedules as rows and closes the page with the schedule held at that moment.
 * A schedule passed in is taken over in `ngOnInit` and marks its row; `selectRepost` later
 * replaces both the mark and the schedule together, and `done` hands the result back.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IRepostSchedule } from '../../../consumer/interfaces/offer';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';

interface IRow {
  text: string;
  schedule: IRepostSchedule;
}

const ROWS: IRow[] = [
  { text: 'DO_NOT_REPEAT', schedule: { cancelRepeatAfterDays: 0, isRepeatable: false, repeatSchedule: 'off' } },
  { text: 'DAILY', schedule: { cancelRepeatAfterDays: 30, isRepeatable: true, repeatSchedule: 'daily' } },
  { text: 'WEEKEND', schedule: { cancelRepeatAfterDays: 30, isRepeatable: true, repeatSchedule: 'weekend' } },
];

/** Uncalled: whether and when a menu is posted again by itself. Hands back the schedule. */
@Component({
  selector: 'page-schedule-menu',
  imports: [IonContent, IonIcon, TranslatePipe],
  templateUrl: './schedule-menu.page.html',
  styleUrl: './schedule-menu.page.scss',
})
export class ScheduleMenuPage implements OnInit {
  scheduleData?: IRepostSchedule | null;

  protected readonly repeateableFor = ROWS;
  protected selected = ROWS[0];
  protected sechduleMenu: IRepostSchedule = {
    isRepeatable: false,
    repeatSchedule: 'off',
    cancelRepeatAfterDays: 30,
  };

  protected readonly close = closePage<PageAnswer<'ScheduleMenuPage'>>();
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit(): void {
    this.ga.trackView('ScheduleMenuPage');
    if (!this.scheduleData) return;
    this.sechduleMenu = this.scheduleData;
    const { isRepeatable, repeatSchedule } = this.scheduleData;
    // Matches by `repeatSchedule` alone: a stored daily schedule of 10 days still marks the DAILY
    // row, and `done` returns it with its own 10 days unless a row is picked.
    const stored = ROWS.find(({ schedule }) => schedule.repeatSchedule === repeatSchedule);
    if (isRepeatable && stored) this.selected = stored;
  }

  protected selectRepost(row: IRow): void {
    this.selected = row;
    // The rows are constants that outlive the page, so a copy goes out; otherwise a receiver
    // changing its answer would change the row itself.
    this.sechduleMenu = { ...row.schedule };
  }

  protected done(): void {
    void this.close(this.sechduleMenu);
  }
}
