import { Injectable, inject } from '@angular/core';
import { Modals } from '../../../navigation/modals';
import { OrderSignals } from '../orders/order-signals';
import { BusinessManagerService } from '../state/business-manager.service';
import { SharedService } from '../state/shared.service';
import { Tabs } from '../state/tabs';
import { HostSession } from './host-session';

export type IVerificationResult =
  /** The page was closed without an account. */
  | { status: 'REJECT'; action?: undefined }
  | { status: 'SUCCESS'; action: 'CUSTOMER_LOGGED_IN' }
  /** The host's side is ready, too, or could not be started. */
  | { status: 'SUCCESS' | 'ERROR'; action: 'MANAGER_AUTHORIZED' };

/** Where a guest tries something that needs an account. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly modals = inject(Modals);
  private readonly signals = inject(OrderSignals);
  private readonly srvBizManager = inject(BusinessManagerService);
  private readonly host = inject(HostSession);
  private readonly srvShared = inject(SharedService);
  private readonly tabs = inject(Tabs);

  /** After a sign-in the callback runs twice: at once for the customer, later for the host's side of the account. */
  async openVerificationModal(
    type: string,
    callback?: (result: IVerificationResult) => void,
    goToLogin?: boolean,
  ): Promise<void> {
    const params = { type: type === 'BUSINESS' ? 'Business' : 'CUST', goToLogin };
    const answer = await this.modals.open('SignupPage', params);
    setTimeout(() => this.tabs.showTabs(), 100);
    if (answer !== 'OK') {
      callback?.({ status: 'REJECT' });
      return;
    }
    this.signals.addUserToFirestore();
    this.srvShared.$PageActions.next({ action: 'CUSTOMER_LOGGED_IN' });
    callback?.({ status: 'SUCCESS', action: 'CUSTOMER_LOGGED_IN' });
    await this.startHostSide(callback);
  }

  private async startHostSide(callback?: (result: IVerificationResult) => void): Promise<void> {
    this.srvBizManager.clearMemory(); // the kitchens of the account before
    try {
      await this.host.initBiz();
    } catch {
      callback?.({ status: 'ERROR', action: 'MANAGER_AUTHORIZED' });
      this.srvShared.$PageActions.next({ action: 'ALL_AUTHS_COMPLETED' });
      return;
    }
    callback?.({ status: 'SUCCESS', action: 'MANAGER_AUTHORIZED' });
  }
}
