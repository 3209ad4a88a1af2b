import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { FullOffersSkeleton } from '../../biz/components/full-offers-skeleton/full-offers-skeleton.component';
import { BusinessService } from '../../biz/providers/business.service';
import { HostSharedService } from '../../biz/providers/host-shared.service';
import { HostToastService } from '../../biz/providers/host-toast.service';
import { DeterminateProgressBarComponent } from '../../consumer/components/determinate-progress-bar/determinate-progress-bar.component';
import {
  type IMenuRowEvent,
  ItemListKitchenMenuComponent,
} from '../../consumer/components/item-list-kitchen-menu/item-list-kitchen-menu.component';
import { ListEnd } from '../../consumer/components/list-end/list-end.component';
import { LoadFailed } from '../../consumer/components/load-failed/load-failed.component';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { StringManipulatePipe } from '../../consumer/pipes/string-manipulate.pipe';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { Constants } from '../../consumer/services/backend/constants';
import { type LoadResult, PagedList, pageOf } from '../../consumer/services/backend/paged-list';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { HostActions } from '../../consumer/services/kitchens/host-actions';
import { HostKitchens } from '../../consumer/services/kitchens/host-kitchens';
import { HostMenuActions } from '../../consumer/services/menus/host-menu-actions';
import { HostMenus } from '../../consumer/services/menus/host-menus';
import { SharedService } from '../../consumer/services/state/shared.service';
import { closePage } from '../../navigation/close-page';
import { NavStack } from '../../navigation/nav-stack';
import { RootNav } from '../../navigation/root-nav';

const PAGE_SIZE = 10;
const CHANGES = ['BUSINESS_OFFERS_LIST_REFRESH', 'NEW_MENU_ADDED'];

/** Uncalled: all menus of the active kitchen that customers can see. */
@Component({
  selector: 'page-kitchen-menu',
  imports: [
    DeterminateProgressBarComponent,
    FullOffersSkeleton,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ItemListKitchenMenuComponent,
    ListEnd,
    LoadFailed,
    PageHead,
    StringManipulatePipe,
    TranslatePipe,
  ],
  templateUrl: './kitchen-menu.page.html',
  styleUrl: './kitchen-menu.page.scss',
})
export class KitchenMenuPage implements OnInit {
  /** How many customers have rated the kitchen, and how many must before it sells to everyone. */
  protected ttlRatings = 0;
  protected readonly requiredRatings = Constants.BUSINESS_ACTIVATE_AFTERS_USERS;
  protected readonly close = closePage();

  private readonly srvBusiness = inject(BusinessService);
  private readonly hostMenus = inject(HostMenus);
  private readonly hostKitchens = inject(HostKitchens);
  private readonly actions = inject(HostMenuActions);
  private readonly hostActions = inject(HostActions);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvAlert = inject(AlertService);
  private readonly stack = inject(NavStack);
  private readonly rootNav = inject(RootNav);

  protected business = this.srvBusiness.get();
  protected readonly menus = new PagedList<IHostOffer>([
    (pageNumber) => this.hostMenus.getAll(pageNumber, PAGE_SIZE, 'active').pipe(map(pageOf)),
  ]);

  constructor() {
    const messages = inject(SharedService).$PageActions.pipe(takeUntilDestroyed());
    messages.subscribe(({ action }) => CHANGES.includes(action) && void this.refresh());
    inject(DestroyRef).onDestroy(() => this.menus.cancel());
  }

  ngOnInit() {
    void this.refresh();
  }

  ionViewWillEnter() {
    this.business = this.srvBusiness.get();
  }

  protected async refresh(refresher?: IonRefresher): Promise<void> {
    void this.getActivationStatus();
    this.complain(await this.menus.refresh());
    await refresher?.complete();
  }

  protected complain(result: LoadResult): void {
    if (result === 'failed' && this.menus.rows.length) this.srvToast.say('GENERIC_API_ERROR');
  }

  protected createMenu(): void {
    void this.stack.push('AddOffer');
  }

  protected async onMenuAction({ action, data: { offer } }: IMenuRowEvent): Promise<void> {
    if (action === 'OPEN_DETAILS') await this.stack.push('OffersDetail', { offerData: offer });
    if (action === 'OPEN_ACTION_SHEET') await this.showMenuOptions(offer);
    if (action === 'SHARE_DEAL') this.shareOffer(offer);
    if (action === 'EDIT') this.editMenu(offer);
  }

  private shareOffer(menu: IHostOffer): void {
    this.actions.shareNewMenu(menu);
  }

  /** Uncalled: */
  async toggleMenuSuspension(menu: IHostOffer): Promise<void> {
    await this.actions.toggleMenuSuspension(menu, this.tell);
  }

  /** Uncalled: */
  shareKitchen(): void {
    this.hostActions.shareKitchenAsOwner(this.business);
  }

  /** Uncalled: */
  openKitchenProfile(): void {
    void this.stack.push('KitchenProfilePage');
  }

  /** Uncalled: takes away the tabs that this page is in. */
  closeKitchenTabs(): void {
    void this.rootNav.close('KitchenTabsPage');
  }

  private async showMenuOptions(menu: IHostOffer): Promise<void> {
    const buttons = [
      { text: 'EDIT', returnText: 'edit' },
      { text: 'DELETE', returnText: 'delete' },
    ];
    const { action } = await this.hostShared.openSheet({ buttons, translateButtons: true, showCancelButton: true });
    if (action === 'edit') this.editMenu(menu);
    else await this.deleteMenu(menu);
  }

  private editMenu(menu: IHostOffer): void {
    void this.stack.push('AddOffer', { editOfferDate: menu, isEditing: true });
  }

  private async deleteMenu(menu: IHostOffer): Promise<void> {
    if (menu.redeemCount > 0) return this.tell('CAN_NOT_DELETE_ACTIVE_OFFER_ITS_REDEEMED');
    if (!(await this.actions.deleteOffer(menu, this.tell))) return;
    const row = this.menus.rows.find(({ id }) => id === menu.id);
    if (row) this.menus.remove(row);
    await this.menus.loadMore(); // a short list can't be scrolled to the next page
  }

  private async getActivationStatus(): Promise<void> {
    const reply = await answerTo(this.hostKitchens.countRatings());
    if (reply?.status === 'ok') this.ttlRatings = reply.data;
  }

  private readonly tell = (message: string): void => {
    this.srvAlert.tell(message);
  };
}
