/*
 * Takes the customer from the home tab to other parts of the app. Some methods select another tab,
 * some push a page on the navigation stack, and the rest hand over to the opener, share and photo
 * services. They share no state and need no order of calls.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { NavStack } from '../../../navigation/nav-stack';
import type { ICreatedMenu } from '../../interfaces/offer';
import { Openers } from '../../services/dialogs/openers';
import { ShareService } from '../../services/dialogs/share.service';
import { Photos } from '../../services/photos/photos';
import { Tabs } from '../../services/state/tabs';

/** Uncalled: where the home tab can lead beside its dishes. */
@Injectable()
export class HomeRoads {
  private readonly tabs = inject(Tabs);
  private readonly openers = inject(Openers);
  private readonly srvShare = inject(ShareService);
  private readonly stack = inject(NavStack);
  /**
   * Kept for lookups at the moment of use: searchThImage resolves its two services through it, so
   * creating this class doesn't create them.
   */
  private readonly injector = inject(Injector);

  addNewBiz(): void {
    this.tabs.selectTab('HOME_CHEFS');
  }

  showNearbyPlacesTab(): void {
    this.tabs.selectTab('MORE');
  }

  async viewMoreKitchnes(): Promise<void> {
    await this.stack.push('PlaceListPage');
  }

  async openAnyModel(): Promise<void> {
    await this.stack.push('NewUpdatePage');
  }

  createMenu(): Promise<ICreatedMenu | undefined> {
    return this.openers.createMenu();
  }

  invitePeople(): void {
    this.srvShare.shareWebSite('INVITE_HOME_COOK_SHARE_TEXT');
  }

  /** Finds out what a photo shows. */
  async searchThImage(): Promise<void> {
    // Only now: it fetches the code of the camera, which the home tab does without.
    const photo = await this.injector.get(Photos).takePicture();
    if (!photo) return;
    const { RecokgnizationProvider } = await import('../../../biz/providers/recokgnization');
    // The class serves as its own injection token, so its module has to be imported before this
    // lookup.
    const keys = await this.injector.get(RecokgnizationProvider).ProcessImage(`data:image/png;base64,${photo}`);
    console.log('The photo shows', keys);
  }
}
