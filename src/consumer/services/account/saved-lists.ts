import { Injectable, inject } from '@angular/core';
import { type Observable, firstValueFrom } from 'rxjs';
import { LoadingService } from '../../../navigation/loading.service';
import type { IApiResponse } from '../../interfaces/api-response';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import type { IUser } from '../../interfaces/user';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService, isYes } from '../dialogs/alert.service';
import { HostBilling } from '../kitchens/host-billing';
import { UserService } from '../state/user.service';

/** The user's cards and addresses: reloaded from the server into the user record, the default ones first. */
@Injectable({ providedIn: 'root' })
export class SavedLists {
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostBilling = inject(HostBilling);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);

  getAllCards(): Promise<void> {
    return this.reload(this.srvGW.getAllCards(), (user, cards) => (user.paymentCards.cards = cards));
  }

  /** The host's cards; needs the host's log-in. */
  getAllBizCards(): Promise<void> {
    return this.reload(this.hostBilling.getAllCards(), (user, cards) => (user.paymentCards.bizCards = cards));
  }

  getAllAddresses(): Promise<void> {
    return this.reload(this.srvGW.getAllAddresses(), (user, addresses) => {
      if (addresses.length) user.shippingAddress.addresses = addresses;
    });
  }

  async getDefaultAddress(): Promise<ISavedAddress | undefined> {
    await this.getAllAddresses();
    return this.srvUser.getDefaultAddress();
  }

  /** Asks the user first. */
  async deleteAddress(address: ISavedAddress): Promise<'OK' | 'ERROR' | 'CANCELLED'> {
    if (address.isDefault) {
      this.srvAlert.tell('DEFAULT_ADDRESS_DELETE_ERROR');
      return 'ERROR';
    }
    const question = this.srvAlert.confirmAlert('ARE_YOU_SURE_YOU_WANT_TO_DELETE_THIS_ADDRESS');
    if (!(await isYes(question))) return 'CANCELLED';

    this.srvLoader.showLoading();
    const reply = await firstValueFrom(this.srvGW.deleteAddress(address.id)).catch(() => undefined);
    this.srvLoader.hideLoading();
    if (reply?.status === 'ok') {
      await this.getAllAddresses();
      return 'OK';
    }
    this.srvAlert.tell(reply?.data.code === 'order_delivery_pending' ? 'ADDRESS_DELETE_ERROR_1' : 'GENERAL_ERROR');
    return 'ERROR';
  }

  async afterUserRegistration(): Promise<void> {
    await this.getAllCards();
    await this.getAllAddresses();
  }

  /** Leaves the list as it was if the server does not send another one. */
  private async reload<Item extends { isDefault: boolean }>(
    request: Observable<IApiResponse<Item[]>>,
    keep: (user: IUser, items: Item[]) => void,
  ): Promise<void> {
    const user = this.srvUser.get();
    const reply = await firstValueFrom(request).catch(() => undefined);
    if (reply?.status !== 'ok' || !Array.isArray(reply.data)) return;
    const isDefault = ({ isDefault }: Item) => isDefault;
    keep(user, [...reply.data.filter(isDefault), ...reply.data.filter((item) => !isDefault(item))]);
    await this.srvUser.save();
  }
}
