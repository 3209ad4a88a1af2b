/*
 * Works in two steps. branchInit reads the link as a campaign or as a plain address and leaves
 * keys in web storage or a task in the queue. checkSharedContent then fetches what a stored key
 * stands for and shows it as a page or hands it on as a task. The second step follows at once only
 * if the app already stands; otherwise the keys wait in storage until it is called. A link that
 * cannot be read is logged, and content that cannot be fetched is passed over, so the app goes on
 * in both cases.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { ITask } from '../consumer/interfaces/task';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { Markers } from '../consumer/services/state/markers';
import { SharedService } from '../consumer/services/state/shared.service';
import { Tasks } from '../consumer/services/state/tasks';
import { UserService } from '../consumer/services/state/user.service';
import { RootNav } from '../navigation/root-nav';
import { ActivityIndicator } from '../platform/activity-indicator';
import { type LinkData, Links } from '../platform/links';
import { Profile } from '../platform/profile';
import { webStorage } from '../platform/web-storage';
import { type ISharedContent, SharedContent } from './shared-content';

/**
 * Only the kitchen key of a campaign link is measured against this; keys from plain addresses are
 * kept at any length.
 */
const KEY_LENGTH = 36;

/** Turns the link that opened the app into stored keys or tasks, and opens what the keys stand for. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly links = inject(Links);
  readonly arrivals = this.links.arrivals;
  private readonly profile = inject(Profile);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly tasks = inject(Tasks);
  private readonly sharedContent = inject(SharedContent);
  private readonly markers = inject(Markers);
  private readonly rootNav = inject(RootNav);
  private readonly indicator = inject(ActivityIndicator);

  /** `checkAfterSave`: the app stands already, so the content is opened at once. */
  async branchInit(checkAfterSave: boolean): Promise<void> {
    if (this.profile.isMobileWeb) return;
    try {
      const link = await this.links.take();
      const hasContent = link['+clicked_branch_link'] ? await this.followCampaign(link) : await this.followPlain(link);
      if (hasContent && checkAfterSave) await this.checkSharedContent();
    } catch (error) {
      console.log('The link could not be read', error);
    }
  }

  /** Opens the shared kitchen or menu whose key is stored, if there is one. */
  async checkSharedContent(): Promise<void> {
    this.indicator.show();
    try {
      const content = await this.sharedContent.checkBranchContent();
      // Nothing may cover the page that tells of the block.
      if (this.srvUser.get().isActive === false) return;
      // Comes before the opening, so that a page that fails to open is not tried again from the
      // same keys. A blocked account or a failed request never gets here, and nothing is cleared.
      this.sharedContent.clearBranchContentStorage();
      if (content) await this.open(content);
    } catch {
      // Nothing was shared, or the server could not hand it out.
    } finally {
      // Runs after the early return and after an error too, so the show() above always gets its
      // hide(), 800 ms later.
      setTimeout(() => this.indicator.hide(), 800);
    }
  }

  private async open({ action, data }: ISharedContent): Promise<void> {
    if (action === 'OPEN_BUSINESS') {
      await this.rootNav.open('PlaceDetailsPage', { place: data.business });
      return;
    }
    // Queued before either signal below is sent: a listener that works through the queue at once
    // must already find the offer in it.
    const task: ITask = { identifier: 'TABSPAGE', action: 'OPEN_OFFER', data: { offer: data.offer, addToCart: true } };
    this.tasks.addTaskInQueue(task);
    if (action === 'SWITCH_TO_GUEST') this.srvShared.$changeToGuest.next(true);
    else this.srvShared.$TabsAction.next({ action: 'FINISH_PENDING_TASKS', data: null });
  }

  /** Tells whether the link may have left a key. */
  private async followCampaign(link: LinkData): Promise<boolean> {
    switch (link['~campaign']) {
      case 'share_offer':
        keep('SHARED_OFFER_KEY', link.offerKey);
        return true;
      case 'share_business':
        // A key of another length is dropped along with its mark. The answer is true all the same,
        // and checkSharedContent then goes by whatever is stored.
        if (link.businessKey?.length === KEY_LENGTH) {
          keep('BUSINESS_SHARED_BY_QRCODE', 'true');
          keep('SHARED_BUSINESS_KEY', link.businessKey);
        }
        return true;
      // Leaves marks but nothing to open, hence false: branchInit does not go on to look for
      // shared content.
      case 'new_invite':
        keep('isNewInvite', 'true');
        keep('appReferrerCustomerKey', link.customerKey);
        return false;
      case 'host_mode':
        await this.wantHostMode();
        return false;
      default:
        return false;
    }
  }

  /**
   * Does nothing for a user with an email whose host mode is already on. For others the task must
   * be in the queue before $hostMode tells its listeners.
   */
  private async wantHostMode(): Promise<void> {
    const user = this.srvUser.get();
    if (user.email && user.isHostModeOn) return;
    this.tasks.addTaskInQueue(await this.hostModeTask(user.email));
    this.srvShared.$hostMode.next(true);
  }

  /**
   * Without an email the user has to sign up first. With one, the marker of the first run decides:
   * if it rejects, the task is addressed to ENTRY_POINT instead of TABSPAGE. That rejection is an
   * expected answer, so it is turned into a task here and does not reach the catch in branchInit.
   */
  private hostModeTask(email: string | null): Promise<ITask> | ITask {
    if (!email) return { identifier: 'TABSPAGE', action: 'OPEN_SIGNUP_MODAL' };
    return this.markers.getCategoriesFirstTime().then(
      () => ({ identifier: 'TABSPAGE', action: 'SWITCH_TO_HOST_MODE' }) as const,
      () => ({ identifier: 'ENTRY_POINT', action: 'GO_TO_HOST_MODE' }) as const,
    );
  }

  private async followPlain({ '+non_branch_link': link }: LinkData): Promise<boolean> {
    if (!link) return false;
    const [address] = link.split(/[?#]/);
    const key = address.slice(address.lastIndexOf('/') + 1);
    if (address.includes('share/business')) keep('SHARED_BUSINESS_KEY', key);
    else if (address.includes('share/offers')) keep('SHARED_OFFER_KEY', key);
    else return this.processUndefinedLink(key);
    return true;
  }

  /** Asks the server what a bare key stands for. */
  private async processUndefinedLink(key: string): Promise<boolean> {
    const { status, data } = await firstValueFrom(this.srvGW.getDataByKey(key));
    if (status !== 'ok') return false;
    // An answer of any other type stores nothing, yet still counts as a link that may have left a
    // key.
    if (data.type === 'business') keep('SHARED_BUSINESS_KEY', data.business.key);
    if (data.type === 'offer') keep('SHARED_OFFER_KEY', data.offer.key);
    return true;
  }
}

function keep(name: string, value = ''): void {
  // No address of the server can hold these: nothing would ever be found, nor the key be given up.
  if (value === '.' || value === '..') return;
  webStorage.setItem(name, value);
}
