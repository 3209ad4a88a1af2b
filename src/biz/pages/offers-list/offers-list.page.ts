/*
 * Keeps two lists, the dishes of today and the earlier ones, and loads them again whenever the
 * page is entered, the app resumes or a message reports a change. Row events go to MenuRowActions,
 * whose answer decides whether a row is dropped, taken off today or the lists reloaded. Changes
 * show at once, and the reload that follows replaces them with the server's state. Overlapping
 * loads are told apart by a counter, so a late reply can't overwrite newer rows.
 */
import { Component, DestroyRef, ElementRef, type OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { map, retry } from 'rxjs';
import {
  type IMenuRowEvent,
  ItemListKitchenMenuComponent,
} from '../../../consumer/components/item-list-kitchen-menu/item-list-kitchen-menu.component';
import { LoadFailed } from '../../../consumer/components/load-failed/load-failed.component';
import type { ICreatedMenu, IHostOffer, IPhotoItem } from '../../../consumer/interfaces/offer';
import type { IPageAction } from '../../../consumer/interfaces/page-action';
import { HostSession } from '../../../consumer/services/account/host-session';
import { type Reply, answerTo } from '../../../consumer/services/backend/backend-client';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { NotificationAccess } from '../../../consumer/services/device/notification-access';
import { onResume } from '../../../consumer/services/device/on-resume';
import { HostMenuActions } from '../../../consumer/services/menus/host-menu-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { MediaUploads } from '../../../consumer/services/photos/media-uploads';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { hostTabIndex } from '../../../consumer/services/state/tabs';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { FullOffersSkeleton } from '../../components/full-offers-skeleton/full-offers-skeleton.component';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService } from '../../providers/host-shared.service';
import { HostToastService } from '../../providers/host-toast.service';
import { GuestRatingPrompt } from './guest-rating-prompt';
import { MenuRowActions } from './menu-row-actions';

/**
 * The history is asked for as a single page of this size; older menus beyond it are not fetched.
 */
const HISTORY_SIZE = 100;
/** Before a load that failed is repeated, in milliseconds. */
const PAUSE = 1000;

/** The host's first tab: what the kitchen serves today, and what it served before. */
@Component({
  selector: 'page-offers-list',
  imports: [
    FullOffersSkeleton,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    ItemListKitchenMenuComponent,
    LoadFailed,
    TranslatePipe,
  ],
  providers: [GuestRatingPrompt, MenuRowActions],
  templateUrl: './offers-list.page.html',
  styleUrl: './offers-list.page.scss',
})
export class OffersList implements OnInit {
  protected todaysMenu: IHostOffer[] = [];
  protected lstMenu: IHostOffer[] = [];
  /**
   * True after the first load has ended, even if it failed. A change of kitchen sets it back.
   */
  protected isLoadedOnce = false;
  protected hasFailed = false;
  /** A row has gone before the server has agreed. */
  protected isRemoving = false;

  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * The number of the newest load. A load that finds another number here has been overtaken and
   * must not touch the lists.
   */
  private loads = 0;
  private readonly rowActions = inject(MenuRowActions);
  private readonly ratingPrompt = inject(GuestRatingPrompt);
  private readonly hostSession = inject(HostSession);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvUser = inject(UserService);
  private readonly hostMenus = inject(HostMenus);
  private readonly uploads = inject(MediaUploads);
  private readonly actions = inject(HostMenuActions);
  private readonly modals = inject(Modals);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvShared = inject(SharedService);
  private readonly notifications = inject(NotificationAccess);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly content = viewChild(IonContent);

  constructor() {
    this.srvShared.$PageActions.pipe(takeUntilDestroyed()).subscribe((message) => this.follow(message));
    this.hostShared.$MenuAction.pipe(takeUntilDestroyed()).subscribe((message) => {
      // The deleted id is enough to drop the row without a request. Other messages don't carry the
      // new state, so they need a reload.
      if (message.action === 'DEAL_DELETED') this.drop(message.id);
      else void this.refresh();
    });
    onResume(() => void this.refresh());
    // Raising the number makes a load that is still running count as overtaken, so it stops at its
    // next check.
    inject(DestroyRef).onDestroy(() => this.loads++);
  }

  ngOnInit() {
    this.ga.trackView('Host_OffersList');
    this.hostShared.setAWS();
    this.checkNotiPerm();
    void this.ratingPrompt.checkPendingKitchenRating();
  }

  /** A dish that was reserved meanwhile can't be changed any more. */
  ionViewWillEnter() {
    void this.refresh();
  }

  protected get business() {
    return this.srvBusiness.get();
  }

  protected async pull(refresher: IonRefresher): Promise<void> {
    await this.refresh();
    // Called after the load, so the sign of refreshing stays visible until then.
    await refresher.complete();
  }

  protected async onMenuAction(event: IMenuRowEvent): Promise<void> {
    // Kept from the event, since the lists may have been replaced while the action ran.
    const { offer } = event.data;
    const outcome = await this.rowActions.onMenuAction(event);
    if (outcome === 'GONE') this.drop(offer.id);
    if (outcome === 'NOT_TODAY') await this.removeFromTodaysMenu(offer);
    if (outcome === 'RELOAD') await this.refresh();
  }

  /** Uncalled: lets the host choose what is served today. */
  async selectMenuItems(): Promise<void> {
    const menus = await this.modals.open('SelectMenuItemsPage', { preSelect: this.todaysMenu });
    // Closing the page without a choice must not be taken as an empty menu for today.
    if (!menus) return;
    await this.actions.replaceTodaysMenu(this.todaysMenu, menus);
    await this.refresh();
  }

  private async removeFromTodaysMenu(offer: IHostOffer): Promise<void> {
    this.isRemoving = true;
    // Remembered before the row goes, so that a refusal can put it back. From [A, B, C], B has
    // place 1, and [A, C] becomes [A, B, C] again.
    const place = this.todaysMenu.findIndex(({ id }) => id === offer.id);
    // Computed anew at each call, because another load may have replaced the list during the
    // request.
    const others = () => this.todaysMenu.filter(({ id }) => id !== offer.id);
    this.showToday(others());
    const isRemoved = await this.actions.removeFromTodaysMenu(offer);
    if (!isRemoved) this.showToday([...others().slice(0, place), offer, ...others().slice(place)]);
    // Runs after a refusal as well, since the server may have removed the dish although the answer
    // was lost.
    await this.refresh();
    this.isRemoving = false;
  }

  /** The rows stay until the new ones are there, and if they don't come. */
  private async refresh(): Promise<void> {
    const load = ++this.loads;
    const isOver = () => load !== this.loads;
    // Undefined means that it couldn't be learnt, which counts as a failure below. A plain false
    // means that there is no kitchen, and the load ends without an error.
    const hasKitchen = await this.hostSession.hasKitchen().catch(() => undefined);
    // Repeated after each wait, as a newer load may have started meanwhile.
    if (isOver()) return;
    if (!hasKitchen) return this.finish(hasKitchen === undefined);
    const { photosUnderWay } = this.uploads; // the replies may not know of them yet
    const today = await dataOf(this.hostMenus.getTodays());
    if (isOver()) return;
    // Today's dishes appear before the history is requested, so the host doesn't wait for the
    // longer list.
    if (today) this.showToday(marked(today.item, photosUnderWay));
    // Sent even if today's menus couldn't be loaded, so those waiting for the change of kitchen
    // aren't held up.
    this.srvShared.$PageActions.next({ action: 'KITCHEN_CHANGED_FINISHED', data: { index: hostTabIndex('MENU') } });
    // Next to an old list of today, a new history could lack the dish that was just posted.
    const history = today && (await dataOf(this.hostMenus.getAll(1, HISTORY_SIZE)));
    if (isOver()) return;

    if (history) this.lstMenu = marked(history.items, photosUnderWay);
    // If today's menus failed, history is undefined too, so one check covers both requests.
    this.finish(!history);
  }

  private finish(hasFailed: boolean): void {
    this.isLoadedOnce = true;
    this.hasFailed = hasFailed;
    // The toast explains old rows that are still on show. With no rows at all, hasFailed alone
    // carries the news.
    if (hasFailed && this.todaysMenu.length + this.lstMenu.length) this.srvToast.say('MENUS_NOT_REFRESHED');
  }

  /** A dish that comes or goes changes the history, too, which may take long to load. */
  private showToday(menus: IHostOffer[]): void {
    const isToday = ({ id }: IHostOffer) => menus.some((menu) => menu.id === id);
    // With 1 and 2 today, 3 in the history and 2 and 4 as the new dishes, the history becomes 1
    // and 3. Dishes that leave today go to its front, and none stands in both lists.
    this.lstMenu = [...this.todaysMenu, ...this.lstMenu].filter((menu) => !isToday(menu));
    this.todaysMenu = menus;
    // The flag decides which buttons the sheet of a row offers, so it has to follow each move
    // between the lists.
    for (const menu of this.lstMenu) menu.isTodayMenuItem = false;
    for (const menu of menus) menu.isTodayMenuItem = true;
  }

  private follow({ action, data }: IPageAction): void {
    if (action === 'BUSINESS_OFFERS_LIST_REFRESH') void this.refresh();
    // A hidden list is refreshed when it is shown again.
    if (action === 'HOST_ORDERS_CHANGED' && this.page.getClientRects().length) void this.refresh();
    if (action === 'NEW_MENU_ADDED') void this.showNewMenu(data);
    if (action === 'ACTIVE_KITCHEN_CHANGED') {
      // The rows belong to the former kitchen and must not stay while the new one loads. Both
      // names share one empty array, which works because the methods here replace the lists
      // instead of changing them in place.
      this.todaysMenu = this.lstMenu = [];
      this.isLoadedOnce = false;
      void this.refresh();
    }
  }

  /** At once: were it missing from a list that fails to load, its host would post it twice. */
  private async showNewMenu({ data: reply }: ICreatedMenu): Promise<void> {
    // False or undefined if the menu wasn't created; the list is then just reloaded.
    const menu = reply.status === 'ok' && reply.data.item?.offer;
    if (menu) {
      // showToday clears the history of the new dishes but doesn't look for duplicates in the list
      // it is given. A menu already among today's would otherwise appear twice.
      this.drop(menu.id);
      this.showToday([...marked([menu], this.uploads.photosUnderWay), ...this.todaysMenu]);
    }
    void this.content()?.scrollToTop(500);
    await this.refresh();
    // Waits for the reload, but is sent whether or not it succeeded.
    this.srvShared.$PageActions.next({ action: 'SHOW_SCAN_POPUP', data: null });
  }

  private drop(id: number): void {
    this.todaysMenu = this.todaysMenu.filter((menu) => menu.id !== id);
    this.lstMenu = this.lstMenu.filter((menu) => menu.id !== id);
  }

  private checkNotiPerm(): void {
    const { alreadyRequested, hasPermission } = this.srvUser.get().permissions.notification;
    // Asks just those who have neither been asked before nor granted the permission.
    if (!alreadyRequested && !hasPermission) void this.notifications.openNotificationSetting();
  }
}

/** Nothing if it can't be had, not even the second time. */
function dataOf<Data>(request: Reply<Data>): Promise<Data | undefined> {
  // At most two requests, one second apart. The map has to stand before retry, so that its error
  // triggers the second one.
  const data = request.pipe(
    map((reply) => {
      // An error reply is an ordinary value to the stream. Thrown, it is repeated just like a
      // request that broke off.
      if (reply.status !== 'ok') throw new Error(reply.data.code);
      return reply.data;
    }),
    retry({ count: 1, delay: PAUSE }),
  );
  return answerTo(data);
}

function marked(menus: IHostOffer[], photosUnderWay: Map<number, IPhotoItem[]>): IHostOffer[] {
  // Writes to the given menus and returns the same objects in a new array. A menu without photos
  // under way gets undefined, which clears a local photo set earlier.
  return menus.map((menu) => Object.assign(menu, { localPhoto: photosUnderWay.get(menu.id)?.[0]?.mediaUrl }));
}
