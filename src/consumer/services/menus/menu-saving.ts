import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { NetworkService } from '../../../biz/providers/network.service';
import type { ICreatedMenu, IHostOffer, IMenuUpdate, INewMenu } from '../../interfaces/offer';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { MenuPhotos } from '../photos/menu-photos';
import { SharedService } from '../state/shared.service';
import type { SavedMenu } from './host-menus';

/** How a menu's editor, which provides this, saves it with its photos. What it sends, and where to, is its own. */
@Injectable()
export class MenuSaving {
  /** From the first tap on. */
  isSaving = false;

  private readonly menuPhotos = inject(MenuPhotos);
  private readonly srvShared = inject(SharedService);
  private readonly srvNetwork = inject(NetworkService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);

  /** `leave` closes the editor; the photos follow after that. */
  addOffer(
    menu: INewMenu,
    send: (menu: INewMenu) => SavedMenu,
    leave: (created: ICreatedMenu, stored: IHostOffer) => unknown,
  ): Promise<void> {
    return this.save(async () => {
      const reply = await firstValueFrom(send(menu)).catch(() => undefined);
      const stored = reply?.status === 'ok' && reply.data.item?.offer;
      if (!stored) return false;
      this.menuPhotos.publish(stored);
      const created: ICreatedMenu = { status: 'OK', data: reply, photos: this.menuPhotos.photos };
      void leave(created, stored);
      this.srvShared.$PageActions.next({ action: 'NEW_MENU_ADDED', data: created });
      return true;
    });
  }

  updateOffer(menu: IMenuUpdate, send: (menu: IMenuUpdate) => SavedMenu, leave: () => unknown): Promise<void> {
    return this.save(async () => {
      // Without the stored photos, new ones would take their place.
      const hasPhotos = await this.menuPhotos.load(menu.id);
      if (!hasPhotos && this.menuPhotos.photos.length) return false;

      const changes = this.menuPhotos.areAllRemoved ? { ...menu, imageUrl: null } : menu;
      const reply = await firstValueFrom(send(changes)).catch(() => undefined);
      if (reply?.status !== 'ok' || !reply.data.item) return false;
      if (hasPhotos) this.menuPhotos.publish(menu);
      void leave();
      this.srvShared.$PageActions.next({ action: 'BUSINESS_OFFERS_LIST_REFRESH' });
      return true;
    });
  }

  private async save(attempt: () => Promise<boolean>): Promise<void> {
    if (this.isSaving) return;
    if (!this.srvNetwork.allowProcessing()) {
      this.srvAlert.show('NO_NETWORK_AVALIABLE').catch(() => undefined);
      return;
    }
    this.isSaving = true;
    const isSaved = await attempt();
    this.isSaving = false;
    if (!isSaved) this.srvToast.show({ message: 'ERROR_ADDING_OFFER', duration: 4000, showCloseButton: true }, true);
  }
}
