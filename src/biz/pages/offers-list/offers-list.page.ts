import { Component, DestroyRef, type OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import {
  type IMenuRowEvent,
  ItemListKitchenMenuComponent,
} from '../../../consumer/components/item-list-kitchen-menu/item-list-kitchen-menu.component';
import { LoadFailed } from '../../../consumer/components/load-failed/load-failed.component';
import type { IHostOffer, IPhotoItem } from '../../../consumer/interfaces/offer';
import type { IPageAction } from '../../../consumer/interfaces/page-action';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { NotificationAccess } from '../../../consumer/services/device/notification-access';
import { HostMenuActions } from '../../../consumer/services/menus/host-menu-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { MediaUploads } from '../../../consumer/services/photos/media-uploads';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { FullOffersSkeleton } from '../../components/full-offers-skeleton/full-offers-skeleton.component';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService } from '../../providers/host-shared.service';
import { GuestRatingPrompt } from './guest-rating-prompt';
import { MenuRowActions } from './menu-row-actions';

const HISTORY_SIZE = 100;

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
  protected isLoadedOnce = false;
  protected hasFailed = false;
  /** A row has gone before the server has agreed. */
  protected isRemoving = false;

  private loads = 0;
  /** The day that today's menu is of. */
  private day = '';
  private readonly rowActions = inject(MenuRowActions);
  private readonly ratingPrompt = inject(GuestRatingPrompt);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvUser = inject(UserService);
  private readonly hostMenus = inject(HostMenus);
  private readonly uploads = inject(MediaUploads);
  private readonly actions = inject(HostMenuActions);
  private readonly modals = inject(Modals);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvShared = inject(SharedService);
  private readonly notifications = inject(NotificationAccess);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly content = viewChild(IonContent);

  constructor() {
    this.srvShared.$PageActions.pipe(takeUntilDestroyed()).subscribe((message) => this.follow(message));
    this.hostShared.$MenuAction.pipe(takeUntilDestroyed()).subscribe((message) => {
      if (message.action === 'DEAL_DELETED') this.drop(message.id);
      else void this.refresh();
    });
    inject(DestroyRef).onDestroy(() => this.loads++);
  }

  ngOnInit() {
    this.ga.trackView('Host_OffersList');
    this.hostShared.setAWS();
    this.checkNotiPerm();
    void this.refresh();
    void this.ratingPrompt.checkPendingKitchenRating();
  }

  protected get business() {
    return this.srvBusiness.get();
  }

  protected async pull(refresher: IonRefresher): Promise<void> {
    await this.refresh();
    await refresher.complete();
  }

  protected async onMenuAction(event: IMenuRowEvent): Promise<void> {
    const { offer } = event.data;
    const outcome = await this.rowActions.onMenuAction(event);
    if (outcome === 'GONE') this.drop(offer.id);
    if (outcome === 'NOT_TODAY') await this.removeFromTodaysMenu(offer);
    if (outcome === 'RELOAD') await this.refresh();
  }

  /** Lets the host choose what is served today. No control of this tab offers it. */
  async selectMenuItems(): Promise<void> {
    const menus = await this.modals.open('SelectMenuItemsPage', { preSelect: this.todaysMenu });
    if (!menus) return;
    await this.actions.replaceTodaysMenu(this.todaysMenu, menus);
    await this.refresh();
  }

  private async removeFromTodaysMenu(offer: IHostOffer): Promise<void> {
    this.isRemoving = true;
    this.todaysMenu = this.todaysMenu.filter((menu) => menu.id !== offer.id);
    await this.actions.removeFromTodaysMenu(offer);
    await this.refresh(); // also after a failure: the dish is on sale still
    this.isRemoving = false;
  }

  /** The rows stay until the new ones are there, and if they don't come. */
  private async refresh(): Promise<void> {
    const load = ++this.loads;
    const isOver = () => load !== this.loads;
    const day = new Date().toDateString();
    const { photosUnderWay } = this.uploads; // the replies may not know of them yet
    const today = await firstValueFrom(this.hostMenus.getTodays()).catch(() => undefined);
    if (isOver()) return;
    const todaysMenu = today?.status === 'ok' && marked(today.data.item, true, photosUnderWay);
    if (todaysMenu && !this.isLoadedOnce) this.todaysMenu = todaysMenu; // the history may take long
    this.srvShared.$PageActions.next({ action: 'KITCHEN_CHANGED_FINISHED', data: { index: 0 } });
    const history = await firstValueFrom(this.hostMenus.getAll(1, HISTORY_SIZE)).catch(() => undefined);
    if (isOver()) return;

    this.isLoadedOnce = true;
    this.hasFailed = !todaysMenu || history?.status !== 'ok';
    if (todaysMenu) {
      this.todaysMenu = todaysMenu;
      this.day = day;
    }
    if (history?.status === 'ok') this.lstMenu = marked(history.data.items, false, photosUnderWay);
    if (this.hasFailed && this.todaysMenu.length + this.lstMenu.length)
      this.hostShared.showMessage('GENERIC_API_ERROR');
  }

  private follow({ action }: IPageAction): void {
    if (action === 'BUSINESS_OFFERS_LIST_REFRESH') void this.refresh();
    if (action === 'RESUMED' && this.day !== new Date().toDateString()) void this.refresh();
    if (action === 'NEW_MENU_ADDED') void this.showNewMenu();
    if (action === 'ACTIVE_KITCHEN_CHANGED') {
      this.todaysMenu = this.lstMenu = [];
      this.isLoadedOnce = false;
      void this.refresh();
    }
  }

  private async showNewMenu(): Promise<void> {
    void this.content()?.scrollToTop(500);
    await this.refresh();
    this.srvShared.$PageActions.next({ action: 'SHOW_SCAN_POPUP', data: null });
  }

  private drop(id: number): void {
    this.todaysMenu = this.todaysMenu.filter((menu) => menu.id !== id);
    this.lstMenu = this.lstMenu.filter((menu) => menu.id !== id);
  }

  private checkNotiPerm(): void {
    const { alreadyRequested, hasPermission } = this.srvUser.get().permissions.notification;
    if (!alreadyRequested && !hasPermission) void this.notifications.openNotificationSetting();
  }
}

function marked(
  menus: IHostOffer[],
  isTodayMenuItem: boolean,
  photosUnderWay: Map<number, IPhotoItem[]>,
): IHostOffer[] {
  return menus.map((menu) => {
    const localPhoto = photosUnderWay.get(menu.id)?.[0]?.mediaUrl;
    return Object.assign(menu, { isTodayMenuItem, localPhoto });
  });
}
