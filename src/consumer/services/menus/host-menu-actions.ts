import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../../base/dates';
import { supplant } from '../../../base/texts';
import { BusinessService } from '../../../biz/providers/business.service';
import { HostToastService } from '../../../biz/providers/host-toast.service';
import { NetworkService } from '../../../biz/providers/network.service';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import type { IHostOffer } from '../../interfaces/offer';
import { type Reply, answerTo } from '../backend/backend-client';
import { Prices } from '../backend/prices';
import { AlertService, isYes } from '../dialogs/alert.service';
import { ShareService } from '../dialogs/share.service';
import { Kitchens } from '../kitchens/kitchens';
import { HostMenus, type ITodaysMenu } from './host-menus';
import { todayAt } from './menu-times';
import { repostBody } from './repost';

/** Shows how it went. The message is a key. */
type Tell = (message: string) => void;

/** What a host does with a menu of their list. */
@Injectable({ providedIn: 'root' })
export class HostMenuActions {
  private readonly hostMenus = inject(HostMenus);
  private readonly kitchens = inject(Kitchens);
  private readonly prices = inject(Prices);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvNetwork = inject(NetworkService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvShare = inject(ShareService);
  private readonly srvLoader = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);

  private readonly toast: Tell = (message) => this.srvToast.say(message);

  /** Not while guests have reserved it for today, which the host is told. */
  canModifyMenu({ isTodayMenuItem, checkInCount, confirmedCount }: IHostOffer): boolean {
    const canModify = !isTodayMenuItem || !(checkInCount || confirmedCount);
    if (!canModify) this.srvAlert.tell('NOT_ALLOWED_TO_REMOVE_ACTIVE_MENU');
    return canModify;
  }

  /** Lists hear of a saved change from the editor itself. */
  async editMenu(menu: IHostOffer): Promise<void> {
    await this.modals.open('CreateDishPage', { isEditing: true, editOfferDate: menu, skipSharing: true });
  }

  shareOffer({ title: menuTitle, imageUrl, shortUrl }: IHostOffer): void {
    const text = supplant(this.translate.instant('KITCHEN_MENU_SHARE_MSG_COVID19'), { menuTitle });
    this.srvShare.canShareVia('more', text, '', imageUrl ?? '', shortUrl);
  }

  /** Invites to the kitchen's own table. */
  shareNewMenu({ title: menuTitle, price, orderBeforeTime, shortUrl }: IHostOffer): void {
    const hasLimit = orderBeforeTime && orderBeforeTime !== 'ALL_DAY';
    const key = hasLimit ? 'KITCHEN_MENU_SHARE_MSG_WITH_ORDER_BEFORE' : 'KITCHEN_MENU_SHARE_MSG';
    const text = supplant(this.translate.instant(key), {
      menuTitle,
      price: this.prices.format(Number(price), this.kitchens.ActiveKitchenCurrency?.code),
      kitchenName: this.srvBusiness.get().businessName,
      orderBefore: dayjs(todayAt(Number(orderBeforeTime))).format('h A'),
    });
    this.srvShare.share(text, 'Kitchnest', '', shortUrl);
  }

  /** Serves the menu today at its usual hours. */
  async repostMenu(menu: IHostOffer): Promise<boolean> {
    const body = repostBody(menu, this.srvBusiness.getManager().locationId!);
    return this.isDone(this.hostMenus.repostMenu(body), () => this.areServed([menu], true));
  }

  async removeFromTodaysMenu(...menus: IHostOffer[]): Promise<boolean> {
    return this.isDone(this.hostMenus.removeFromTodays(menus.map(entryOf)), () => this.areServed(menus, false));
  }

  /** Serves these menus today in place of those before. */
  async replaceTodaysMenu(before: IHostOffer[], menus: IHostOffer[]): Promise<void> {
    const dropped = before.filter(({ id }) => !menus.some((menu) => menu.id === id));
    // Those that were on the list say nothing about their new hours.
    const added = this.isDone(this.hostMenus.addToTodays(menus.map(entryOf)), async () => false);
    if (dropped.length) await this.removeFromTodaysMenu(...dropped);
    await added;
  }

  /** Asks first. Gives nothing if the server was not asked to delete it. */
  async deleteOffer({ id }: IHostOffer, tell = this.toast, tellSuccess = tell): Promise<boolean | undefined> {
    if (!this.srvNetwork.allowProcessing()) {
      this.srvAlert.tell('NO_NETWORK_AVALIABLE');
      return undefined;
    }
    if (!(await isYes(this.srvAlert.confirmAlert('CONFIRM_SINGLE_OFFER_DELETE')))) return undefined;
    this.srvLoader.showLoading();
    const isDeleted = await this.isDone(this.hostMenus.delete(id), () => this.isMissing(id), tell);
    this.srvLoader.hideLoading();
    if (isDeleted) tellSuccess('OFFER_DELETED_SUCCESSFULL');
    return isDeleted;
  }

  /** Asks first. Customers see no suspended menu. */
  async toggleMenuSuspension(menu: IHostOffer, tell = this.toast): Promise<boolean> {
    const [question, success] = menu.isActive
      ? ['CONFIRM_SUSPEND_MESSAGE', 'CONFIRM_SUSPENDED_SUCCESSFULLY']
      : ['CONFIRM_UNSUSPEND_MESSAGE', 'CONFIRM_UNSUSPENDED_SUCCESSFULLY'];
    if (!(await isYes(this.srvAlert.confirmAlert(question)))) return false;
    this.srvLoader.showLoading();
    const isActive = !menu.isActive;
    const isChanged = await this.isDone(
      this.hostMenus.setActive(menu.id, isActive),
      async () => (await this.hostMenus.read(menu))?.isActive === isActive,
      tell,
    );
    this.srvLoader.hideLoading();
    if (isChanged) {
      menu.isActive = isActive;
      tell(success);
    }
    return isChanged;
  }

  /** Tells the host if not. `holds` asks the server what there is, for only the answer may have been lost. */
  private async isDone(request: Reply, holds: () => Promise<boolean>, tell = this.toast): Promise<boolean> {
    const reply = await answerTo(request);
    const isDone = reply?.status === 'ok' || (await holds());
    if (!isDone) tell('GENERIC_API_ERROR');
    return isDone;
  }

  /** Whether today's list has all of the menus, or none of them. */
  private async areServed(menus: IHostOffer[], isWanted: boolean): Promise<boolean> {
    const reply = await answerTo(this.hostMenus.getTodays());
    if (reply?.status !== 'ok') return false;
    const ids = reply.data.item.map(({ id }) => id);
    return menus.every(({ id }) => ids.includes(id) === isWanted);
  }

  private async isMissing(id: number): Promise<boolean> {
    const reply = await answerTo(this.hostMenus.get(id));
    return reply?.status === 'error' && reply.data.code === 'not_found';
  }
}

function entryOf({ id, orderBeforeTime: time, deliveryStartsAfter }: IHostOffer): ITodaysMenu {
  return { id, time, deliveryStartsAfter };
}
