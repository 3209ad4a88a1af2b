import { Injectable, type OnDestroy, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { fromServer } from '../../../base/dates';
import { NetworkService } from '../../../biz/providers/network.service';
import type { ICreatedMenu, IHostOffer, IMenuUpdate, INewMenu } from '../../interfaces/offer';
import { HostSession } from '../account/host-session';
import { answerTo } from '../backend/backend-client';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { MediaUploads } from '../photos/media-uploads';
import { MenuPhotos } from '../photos/menu-photos';
import { SharedService } from '../state/shared.service';
import { HostMenus, type SavedMenu } from './host-menus';
import { updateOf } from './menu-bodies';

/** An editor's own. */
export interface IMenuRequests {
  add: (menu: INewMenu) => SavedMenu;
  update: (menu: IMenuUpdate) => SavedMenu;
}

/** How a menu's editor, which provides this, saves it with its photos. What it sends, and where to, is its own. */
@Injectable()
export class MenuSaving implements OnDestroy {
  /** From the first tap on; once the menu is saved, until the editor has gone. */
  isSaving = false;

  /** A new menu whose answer never came: the server may have it all the same. */
  private unanswered?: INewMenu;
  /** What the server made of it. */
  private made?: IHostOffer;
  /** The last attempt failed: the server may have taken it all the same, or another phone has deleted the menu. */
  private isUnsure = false;
  private readonly hostSession = inject(HostSession);
  private readonly menuPhotos = inject(MenuPhotos);
  private readonly hostMenus = inject(HostMenus);
  private readonly uploads = inject(MediaUploads);
  private readonly srvShared = inject(SharedService);
  private readonly srvNetwork = inject(NetworkService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);

  ngOnDestroy(): void {
    if (this.isUnsure) this.srvShared.$PageActions.next({ action: 'BUSINESS_OFFERS_LIST_REFRESH' });
  }

  /** `leave` closes the editor; the photos follow after that. */
  addOffer(
    menu: INewMenu,
    requests: IMenuRequests,
    leave: (created: ICreatedMenu, stored: IHostOffer) => unknown,
  ): Promise<void> {
    return this.save(async () => {
      const reply = await this.create(menu, requests).catch(() => undefined);
      const stored = reply?.status === 'ok' && reply.data.item?.offer;
      if (!stored) return false;
      this.menuPhotos.publish(stored);
      const created: ICreatedMenu = { status: 'OK', data: reply, photos: this.menuPhotos.photos };
      void leave(created, stored);
      this.srvShared.$PageActions.next({ action: 'NEW_MENU_ADDED', data: created });
      return true;
    });
  }

  /** `prepare` gives what to send, if that can be learnt. */
  updateOffer(
    id: number,
    prepare: () => Promise<IMenuUpdate | undefined>,
    { update }: IMenuRequests,
    leave: () => unknown,
  ): Promise<void> {
    return this.save(async () => {
      // Without the stored photos, new ones would take their place.
      const hasPhotos = await this.menuPhotos.load(id);
      if (!hasPhotos && this.menuPhotos.photos.length) return false;
      const menu = await prepare();
      if (!menu) return false;

      const changes = this.menuPhotos.areAllRemoved ? { ...menu, imageUrl: null } : menu;
      const reply = await answerTo(update(changes));
      if (reply?.status !== 'ok' || !reply.data.item) return false;
      if (hasPhotos) this.menuPhotos.publish(menu);
      void leave();
      this.srvShared.$PageActions.next({ action: 'BUSINESS_OFFERS_LIST_REFRESH' });
      return true;
    });
  }

  /** Rejects without an answer; the next attempt begins with a look at what came of this one. */
  private async create(menu: INewMenu, { add, update }: IMenuRequests) {
    if (this.unanswered) this.made = await this.find(this.unanswered);
    this.unanswered = undefined;
    if (this.made) return firstValueFrom(update(updateOf(this.made, menu)));

    this.unanswered = menu;
    const reply = await firstValueFrom(add(menu));
    this.unanswered = undefined;
    return reply;
  }

  /** Rejects if the server cannot tell. */
  private async find(sent: INewMenu): Promise<IHostOffer | undefined> {
    const reply = await firstValueFrom(this.hostMenus.getTodays());
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    const { photosUnderWay } = this.uploads;
    return reply.data.item.find((menu) => !photosUnderWay.has(menu.id) && isMadeOf(sent, menu));
  }

  private async save(attempt: () => Promise<boolean>): Promise<void> {
    if (this.isSaving) return;
    if (!this.srvNetwork.allowProcessing()) {
      this.srvAlert.tell('NO_NETWORK_AVALIABLE');
      return;
    }
    this.isSaving = true;
    // The host's log-in may have been lost at the start.
    this.isUnsure = !(await this.hostSession.hasKitchen().then(attempt, () => false));
    if (!this.isUnsure) return;
    this.isSaving = false;
    this.srvToast.show({ message: 'ERROR_ADDING_OFFER', duration: 4000, showCloseButton: true }, true);
  }
}

/** A menu gets its photos only after the answer. */
function isMadeOf(sent: INewMenu, menu: IHostOffer): boolean {
  const isSame = (name: 'startDate' | 'endDate') => fromServer(menu[name]).isSame(fromServer(sent[name]));
  const hasSameName = menu.title === sent.title && Number(menu.price) === Number(sent.price);
  return !menu.imageUrl && hasSameName && isSame('startDate') && isSame('endDate');
}
