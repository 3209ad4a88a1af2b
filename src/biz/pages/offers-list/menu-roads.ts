/*
 * Leads the host from the list of menus to the editor, to a further kitchen, to sharing or out of
 * the kitchen's tabs, and fetches single menus. The state of the user decides whether a step comes
 * first, such as verifying the phone number. It keeps no state of its own and leaves the opening
 * of pages to the injected services.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { HostOnboarding } from '../../../consumer/services/account/host-onboarding';
import { Openers } from '../../../consumer/services/dialogs/openers';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { UserService } from '../../../consumer/services/state/user.service';
import { Modals } from '../../../navigation/modals';
import { RootNav } from '../../../navigation/root-nav';
import { BusinessService } from '../../providers/business.service';

/** Uncalled: where the host's menus can lead beside their rows. */
@Injectable({ providedIn: 'root' })
export class MenuRoads {
  private readonly srvUser = inject(UserService);
  private readonly srvBusiness = inject(BusinessService);
  private readonly hostMenus = inject(HostMenus);
  private readonly hostActions = inject(HostActions);
  private readonly onboarding = inject(HostOnboarding);
  private readonly openers = inject(Openers);
  private readonly modals = inject(Modals);
  private readonly rootNav = inject(RootNav);

  /** In the full editor, which tells the list. */
  async createMenu(): Promise<void> {
    if (!this.srvUser.get().isPhoneVerified) {
      const answer = await this.modals.open('PhoneAuthenticationPage', { isForBusiness: true });
      // Closing the page without finishing gives another answer than 'OK', and then the editor
      // must not open.
      if (answer !== 'OK') return;
    }
    await this.openers.createMenu();
  }

  /** A host may have several. */
  async addNewBiz(): Promise<void> {
    // A guest has no account that could own a kitchen, so signing up as a host takes the place of
    // the form.
    if (this.srvUser.isRegistered()) await this.modals.open('ModifyKitchenProfilePage', { isOwner: true });
    else await this.onboarding.becomeHost({ asksForCard: false });
  }

  /** Rejects if the server does not give it. */
  async getSingleOffer(offerId: number) {
    // Also rejects if the request itself fails or ends without a value, so callers have to handle
    // more than the error below.
    const reply = await firstValueFrom(this.hostMenus.get(offerId));
    if (reply.status !== 'ok' || !reply.data.item) throw new Error(`No menu ${offerId}`);
    const { offer, offerLocations } = reply.data.item;
    // A new object, so the offer in the reply stays without the added locations.
    return { ...offer, locations: offerLocations };
  }

  shareKitchen(): void {
    this.hostActions.shareKitchenAsOwner(this.srvBusiness.get());
  }

  closeKitchenTabs(): void {
    void this.rootNav.close('KitchenTabsPage');
  }
}
