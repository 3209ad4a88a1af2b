/*
 * Lists alerts page by page and lets the user open, refresh or delete them. PagedList holds the
 * rows and fetches them through getAlerts, which leaves out ids in deletedIds. A deletion takes
 * its rows off the screen first and asks the server afterwards; if that fails, the ids are
 * released and the list is marked as failed. Loading stops when the page is left, and starts over
 * on return if nothing had arrived by then.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { ListEnd } from '../../consumer/components/list-end/list-end.component';
import { LoadFailed } from '../../consumer/components/load-failed/load-failed.component';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { SkeletonAlertsItemComponent } from '../../consumer/components/skeleton-alerts-item/skeleton-alerts-item.component';
import type { IAlert } from '../../consumer/interfaces/alert';
import { type AlertType, EPages } from '../../consumer/interfaces/enums';
import { FromNowPipe } from '../../consumer/pipes/from-now.pipe';
import { SubStringPipe } from '../../consumer/pipes/sub-string.pipe';
import { type Reply, answerTo } from '../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { type LoadResult, PagedList, pageOf } from '../../consumer/services/backend/paged-list';
import { HostAlerts } from '../../consumer/services/chat/host-alerts';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { AlertRoads } from './alert-roads';
import { PlainTextPipe } from './plain-text.pipe';

/**
 * Has to be the same for each page that getAlerts asks for, or rows would be skipped or repeated.
 * Half of it, 20 rows, is the mark below which deleting one alert loads more.
 */
const PAGE_SIZE = 40;
/**
 * Partial, since not each type has an icon; a lookup for one without gives undefined.
 */
const ICONS: Partial<Record<AlertType, string>> = {
  offer: 'restaurant-outline',
  order: 'receipt-outline',
  review: 'star-outline',
  redeemed: 'qr-code-outline',
  order_still_at_confirmed_state: 'bag-check-outline',
};

/** What happened lately, for the customer or, in host mode, for the host. */
@Component({
  selector: 'page-alerts',
  imports: [
    FromNowPipe,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    ListEnd,
    LoadFailed,
    PageHead,
    PlainTextPipe,
    SkeletonAlertsItemComponent,
    SubStringPipe,
    TranslatePipe,
  ],
  providers: [AlertRoads],
  templateUrl: './alerts.page.html',
})
export class AlertsPage implements OnInit {
  /**
   * An arrow function, because source and deletedIds are initialised further down. The first load
   * is asked for in ngOnInit, when both are there.
   */
  protected readonly list = new PagedList<IAlert>([(pageNumber) => this.getAlerts(pageNumber)]);
  protected readonly roads = inject(AlertRoads);
  protected readonly icons = ICONS;
  protected readonly close = closePage();

  /** Also while the server has not answered yet: a page that comes meanwhile still has them. */
  private readonly deletedIds = new Set<number>();
  private readonly srvGW = inject(GullwingApiService);
  /**
   * Settled when the page is created; a later change of mode doesn't affect this instance. It
   * decides only where alerts are loaded from: deletions go through srvGW in either mode.
   */
  private readonly source = inject(UserService).get().isHostModeOn ? inject(HostAlerts) : this.srvGW;
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.list.cancel());
  }

  ngOnInit() {
    void this.list.restart();
  }

  ionViewWillEnter() {
    // Leaving the page cancels a load, which may leave the list empty with more to come. The check
    // of isLoading avoids a second start beside the one from ngOnInit, and hasNext keeps a list
    // known to be empty from loading again.
    const { rows, hasNext, isLoading } = this.list;
    // Another page came over this one before the first alerts were there.
    if (!rows.length && hasNext && !isLoading) void this.list.restart();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.ALERTS);
  }

  ionViewWillLeave() {
    this.list.cancel();
  }

  protected async refresh(refresher: IonRefresher): Promise<void> {
    // The refresher is completed only afterwards, so it stays visible for as long as the load
    // takes.
    this.tell(await this.list.refresh());
    await refresher.complete();
  }

  protected tell(result: LoadResult): void {
    // The toast is for failures that leave rows on the screen; with an empty list nothing is said
    // here.
    if (result === 'failed' && this.list.rows.length) this.srvToast.say('GENERAL_ERROR');
  }

  protected async deleteAlert(alert: IAlert): Promise<void> {
    this.list.remove(alert);
    await this.waitFor(this.srvGW.deleteSingleAlert(alert.id), [alert]);
    // A list that doesn't fill the screen can't be scrolled to the next alerts.
    if (this.list.rows.length < PAGE_SIZE / 2) void this.list.loadMore();
  }

  protected async deleteAll(): Promise<void> {
    if (!(await isYes(this.srvAlert.confirmAlert('CONFIRM_WANT_TO_DELETE_ALL_ALERTS')))) return;
    // Fetched before the list is cleared, because waitFor needs the ids. This relies on clear
    // giving the list a new array instead of emptying this one.
    const { rows } = this.list;
    this.list.clear();
    await this.waitFor(this.srvGW.deleteAllAlert(), rows);
  }

  /** Rows that could not be deleted are back with the next load. */
  private async waitFor(deletion: Reply, rows: readonly IAlert[]): Promise<void> {
    // Noted before the wait, so that a page arriving meanwhile is filtered. After a success the
    // ids stay, as a page requested before the deletion may still come in later.
    rows.forEach(({ id }) => this.deletedIds.add(id));
    const reply = await answerTo(deletion);
    // The server is asked a second time only if it didn't confirm the deletion.
    if (reply?.status === 'ok' || (await this.areGone(rows))) return;
    rows.forEach(({ id }) => this.deletedIds.delete(id));
    // Set by hand, since it was a deletion that failed and not a load of the list.
    this.list.hasFailed = true;
    this.tell('failed');
  }

  /** Also if only the answer was lost. False if nobody knows. */
  private async areGone(rows: readonly IAlert[]): Promise<boolean> {
    // With 12 rows left after deleting one, 52 are requested as a single page: enough for the 12,
    // the deleted one and 39 new ones. After deleting all, the list is empty and 40 are requested.
    const size = this.list.rows.length + PAGE_SIZE; // has room for those that came since
    const reply = await answerTo(this.source.loadAlerts(size, 1));
    // One surviving id is enough for false, and so is a missing or refused reply; the rows then
    // count as not deleted.
    return reply?.status === 'ok' && !reply.data.items.some(({ id }) => rows.some((row) => row.id === id));
  }

  /**
   * If 2 of 40 rows are marked as deleted, 38 are passed on. hasNext stays as the server's page
   * gave it, so even a page with no rows left doesn't end the list.
   */
  private getAlerts(pageNumber: number) {
    return this.source.loadAlerts(PAGE_SIZE, pageNumber).pipe(
      map(pageOf),
      map(({ rows, hasNext }) => ({ rows: rows.filter(({ id }) => !this.deletedIds.has(id)), hasNext })),
    );
  }
}
