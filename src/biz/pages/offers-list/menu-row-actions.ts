/*
 * Turns an event from a menu row into an action and answers with what the list must do next.
 * Opening, editing and sharing are finished here, whereas dropping a row, taking it off today and
 * reloading are left to the list, which owns the rows. Deleting and reposting talk to the server
 * first, and their result decides the answer.
 */
import { Injectable, inject } from '@angular/core';
import { dayjs } from '../../../base/dates';
import type { IMenuRowEvent } from '../../../consumer/components/item-list-kitchen-menu/item-list-kitchen-menu.component';
import type { IHostOffer } from '../../../consumer/interfaces/offer';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { Openers } from '../../../consumer/services/dialogs/openers';
import { HostMenuActions } from '../../../consumer/services/menus/host-menu-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { getLastHour } from '../../../consumer/services/menus/repost';
import { LoadingService } from '../../../navigation/loading.service';
import { HostToastService } from '../../providers/host-toast.service';
import { HostSharedService, type ISheetButton } from '../../providers/host-shared.service';

/**
 * The returnText values are compared as plain text in showMenuOptions, so a change here needs the
 * same change there.
 */
const EDIT: ISheetButton = { text: 'EDIT_TEXT', returnText: 'edit' };
const SHARE: ISheetButton = { text: 'SHARE_DEAL', returnText: 'share' };
const REMOVE: ISheetButton = { text: 'REMOVE_FROM_TODAYS_MENU', returnText: 'remove_from_today' };
const DELETE: ISheetButton = { text: 'DELETE_BUTTON', returnText: 'delete' };

/** What the list has to do afterwards. When only an answer may have been lost, it asks what there is. */
type Outcome = 'GONE' | 'NOT_TODAY' | 'RELOAD' | undefined;

/** Carries out what the rows of the host's menus report. */
@Injectable()
export class MenuRowActions {
  private readonly actions = inject(HostMenuActions);
  private readonly hostMenus = inject(HostMenus);
  private readonly openers = inject(Openers);
  private readonly hostShared = inject(HostSharedService);
  private readonly srvToast = inject(HostToastService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);

  async onMenuAction({ action, data: { offer } }: IMenuRowEvent): Promise<Outcome> {
    // Stands before the check below, so a menu that can't be changed can still be opened.
    if (action === 'OPEN_DETAILS') {
      await this.openers.navigateFromRoot('OffersDetail', { offerData: offer }, 'ios-transition');
      return undefined;
    }
    // Everything from here on needs a menu that may be changed, sharing from the row included.
    if (!this.actions.canModifyMenu(offer)) return undefined;
    if (action === 'OPEN_ACTION_SHEET') return this.showMenuOptions(offer);
    if (action === 'REPOST_MENU') return this.repostMenu(offer);
    if (action === 'SHARE_DEAL') this.actions.shareOffer(offer);
    if (action === 'EDIT') await this.actions.editMenu(offer);
    return undefined;
  }

  private async showMenuOptions(menu: IHostOffer): Promise<Outcome> {
    // A dish of today offers no deletion; it has to be taken off today first.
    const buttons = menu.isTodayMenuItem ? [EDIT, SHARE, REMOVE] : [EDIT, DELETE];
    const { action } = await this.hostShared.openSheet({ buttons, translateButtons: true, showCancelButton: true });
    if (action === 'edit') await this.actions.editMenu(menu);
    if (action === 'share') this.actions.shareOffer(menu);
    if (action === 'delete') return this.deleteMenu(menu);
    if (action === 'suspend') await this.actions.toggleMenuSuspension(menu); // Uncalled: no button gives it
    // Cancelling ends here too, as does each choice that has already been carried out above.
    if (action !== 'remove_from_today') return undefined;
    const isSure = await isYes(this.srvAlert.confirmAlert('REMOVE_FROM_TODAYS_MENU_CONFIRMATION'));
    // Nothing has been removed yet. The list does it on this answer, because it hides the row
    // before the server agrees.
    return isSure ? 'NOT_TODAY' : undefined;
  }

  private async deleteMenu(menu: IHostOffer): Promise<Outcome> {
    const isDeleted = await this.actions.deleteOffer(menu);
    // Three results: undefined leaves the list alone, true drops the row, and false reloads, as
    // the menu may be gone although no success was reported.
    if (isDeleted === undefined) return undefined;
    return isDeleted ? 'GONE' : 'RELOAD';
  }

  /** At once while its hours are still to come today; else the host chooses others in the editor. */
  private async repostMenu(menu: IHostOffer): Promise<Outcome> {
    // Gives undefined after a failure, 'RELOAD' after a repost, or the menu itself if its hours
    // have passed. The editor opens after this block, so the loader doesn't cover it.
    const rest = await this.srvLoader.cover(async () => {
      // The row may be old, so the hours are judged by a fresh copy.
      const latest = await this.hostMenus.read(menu);
      if (!latest) {
        this.srvToast.say('GENERIC_API_ERROR');
        return undefined;
      }
      // With a last hour of 14, the menu is reposted at 13:59, but from 14:00 on it goes to the
      // editor.
      if (getLastHour(latest) <= dayjs().hour()) return latest;
      await this.actions.repostMenu(latest);
      return 'RELOAD';
    });
    if (!rest || rest === 'RELOAD') return rest;
    await this.actions.editMenu(rest);
    return undefined;
  }
}
