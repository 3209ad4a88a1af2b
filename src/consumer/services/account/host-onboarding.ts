import { Injectable, inject } from '@angular/core';
import { Modals } from '../../../navigation/modals';
import { Constants } from '../backend/constants';
import { AlertService } from '../dialogs/alert.service';
import { HostActions } from '../kitchens/host-actions';
import { Badges } from '../state/badges';
import { UserService } from '../state/user.service';
import { HostSession } from './host-session';
import { SignIn } from './sign-in';

/** Nothing if the user left on the way, or the server could not be asked. */
export type HostOnboardingResult = 'HAS_KITCHEN' | 'NEW_KITCHEN' | undefined;

/** How a customer becomes a host. What follows is the page's. */
@Injectable({ providedIn: 'root' })
export class HostOnboarding {
  private readonly srvUser = inject(UserService);
  private readonly signIn = inject(SignIn);
  private readonly host = inject(HostSession);
  private readonly modals = inject(Modals);
  private readonly hostActions = inject(HostActions);
  private readonly badges = inject(Badges);
  private readonly srvAlert = inject(AlertService);

  /**
   * Signs a guest in and leads who has no kitchen through the phone check and the kitchen wizard. The kitchen is the
   * active one at the end. A new kitchen that takes cash needs a card of its host, who is asked for it if `asksForCard`.
   */
  async becomeHost({ asksForCard = true } = {}): Promise<HostOnboardingResult> {
    if (!this.srvUser.isRegistered() && !(await this.signUp())) return undefined;
    // An account may have its kitchen although the host's log-in hasn't ended yet, or has failed.
    const hasKitchen = await this.hasKitchen().catch(() => undefined);
    if (hasKitchen === undefined) {
      this.srvAlert.tell('GENERAL_ERROR');
      return undefined;
    }
    return hasKitchen ? 'HAS_KITCHEN' : this.addKitchen(asksForCard);
  }

  private async hasKitchen(): Promise<boolean> {
    if (await this.host.hasKitchen()) return true;
    // Another phone may have made one since the log-in.
    await this.host.initBiz().catch(() => undefined);
    return this.host.hasKitchen();
  }

  private signUp(): Promise<boolean> {
    return new Promise((resolve) => {
      void this.signIn.openVerificationModal('BUSINESS', ({ status, action }) => {
        if (action === 'CUSTOMER_LOGGED_IN') return; // the host's side follows
        if (status === 'SUCCESS') void this.badges.clearBadges();
        resolve(status !== 'REJECT');
      });
    });
  }

  private async addKitchen(asksForCard: boolean): Promise<HostOnboardingResult> {
    if (!this.srvUser.get().isPhoneVerified && Constants.isProd) {
      const answer = await this.modals.open('PhoneAuthenticationPage', { isForBusiness: true });
      if (answer !== 'OK') return undefined;
    }
    const result = await this.modals.open('ModifyKitchenProfilePage', { isOwner: true });
    if (result?.status !== 'OK') return undefined;
    const { business } = result;
    if (asksForCard && business?.cashOnDeliveryActive)
      await this.hostActions.addCardModal(this.srvUser.get(), business);
    return 'NEW_KITCHEN';
  }
}
