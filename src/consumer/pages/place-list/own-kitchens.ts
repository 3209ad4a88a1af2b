/*
 * Mirrors the host's kitchens from the business store and opens the host's side in a chosen one.
 * The list is read again after count updates, app messages and switches. Only one switch runs at a
 * time, guarded by a flag that is raised before the first wait.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BusinessService, updateKitchens } from '../../../biz/providers/business.service';
import { RootNav } from '../../../navigation/root-nav';
import type { IBusiness } from '../../interfaces/business';
import { HostSession } from '../../services/account/host-session';
import { HostActions } from '../../services/kitchens/host-actions';
import { SharedService } from '../../services/state/shared.service';

/** Uncalled: the kitchens in which the customer is a host, to see and to switch between. */
@Injectable()
export class OwnKitchens {
  lstMyKitchens: IBusiness[] = [];
  isSwitchingBiz = false;

  private readonly srvBiz = inject(BusinessService);
  private readonly host = inject(HostSession);
  private readonly hostActions = inject(HostActions);
  private readonly rootNav = inject(RootNav);

  constructor() {
    const { $CountUpdate, $PageActions } = inject(SharedService);
    $CountUpdate.pipe(takeUntilDestroyed()).subscribe(() => this.getUserhKitchens());
    $PageActions.pipe(takeUntilDestroyed()).subscribe(({ action }) => {
      // updateKitchens() works on the existing rows and keeps those that have left the store, so
      // the list is emptied first to let a removed kitchen go.
      if (action === 'BUSINESS_REMOVED') this.lstMyKitchens = [];
      if (action === 'BUSINESS_REMOVED' || action === 'PLACES_LIST_REFRESH') this.getUserhKitchens();
    });
  }

  getUserhKitchens(): void {
    updateKitchens(this.lstMyKitchens, this.srvBiz.getAll());
  }

  async afterKitchenCreated(): Promise<void> {
    this.getUserhKitchens();
    // The last row is taken as the newest; an empty list gives undefined and nothing opens.
    const newest = this.lstMyKitchens.at(-1);
    if (newest) await this.setBusiness(newest);
  }

  /** Opens the host's side in this kitchen. */
  async setBusiness(kitchen: IBusiness): Promise<void> {
    if (this.isSwitchingBiz) return;
    // A blocked kitchen leads to the support and leaves the flags untouched.
    if (!kitchen.isActive) return this.hostActions.offerSupportFor(kitchen);

    this.isSwitchingBiz = kitchen.isLoading = true;
    // The selected kitchen opens directly; any other must be activated first, and if that fails
    // the page stays.
    if (kitchen.selected || (await this.activate(kitchen))) {
      // A failed push is swallowed so that the flags below are lowered in any case.
      await this.rootNav.stack.push('KitchenTabsPage', {}, 'ios-transition').catch(() => undefined);
    }
    this.isSwitchingBiz = kitchen.isLoading = false;
  }

  private async activate(kitchen: IBusiness): Promise<boolean> {
    const isActive = await this.host.setActiveKitchen(kitchen).then(
      () => true,
      () => false,
    );
    // After a refusal the store is unloaded before the list is read again, so the order of these
    // two lines matters.
    if (!isActive) this.srvBiz.unload();
    this.getUserhKitchens();
    return isActive;
  }
}
