import { Injectable, inject } from '@angular/core';
import { LoadingService } from '../../../navigation/loading.service';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService, isYes } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { SavedList } from './saved-list';

/** The customer's delivery addresses. */
@Injectable({ providedIn: 'root' })
export class SavedAddresses {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);
  private readonly list = new SavedList(
    this.srvUser,
    ({ shippingAddress }) => shippingAddress.addresses,
    () => this.srvGW.getAllAddresses(),
    { mayBecomeEmpty: false },
  );

  /** Answers whether they came; if not, those at hand stay. */
  getAllAddresses(): Promise<boolean> {
    return this.list.reload();
  }

  async getDefaultAddress(): Promise<ISavedAddress | undefined> {
    await this.getAllAddresses();
    return this.srvUser.getDefaultAddress();
  }

  /** The new address, the default from now on; nothing if the server did not take it. */
  async addAddress(address: Partial<IShippingAddress>): Promise<ISavedAddress | undefined> {
    let item: ISavedAddress | undefined;
    if (this.list.isComplete === false) {
      if (!(await this.getAllAddresses())) return undefined;
      item = this.list.entries.find((saved) => isSame(saved, address));
    }
    item ??= await this.sendAddress(address);
    if (item) await this.list.keepDefault(item);
    return item;
  }

  /** Marks the address at once, and takes the mark back if the server does not. Gives nothing if the request seems lost. */
  async makeDefaultAddress(address: ISavedAddress): Promise<'ok' | 'error' | undefined> {
    address.isDefault = true;
    const reply = await answerTo(this.srvGW.updateAddress(address));
    if (reply?.status === 'ok') await this.list.keepDefault(address);
    else address.isDefault = false;
    if (reply) return reply.status;
    await this.getAllAddresses(); // it is the default all the same if only the answer was lost
    return this.srvUser.getDefaultAddress()?.id === address.id ? 'ok' : undefined;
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
    const reply = await answerTo(this.srvGW.deleteAddress(address.id));
    if (reply?.status === 'ok') {
      await this.list.change((addresses) => addresses.filter(({ id }) => id !== address.id));
    } else {
      await this.getAllAddresses(); // it has gone from there if only the answer was lost
    }
    this.srvLoader.hideLoading();
    if (!this.list.entries.some(({ id }) => id === address.id)) return 'OK';

    const isNeeded = reply?.status === 'error' && reply.data.code === 'order_delivery_pending';
    this.srvAlert.tell(isNeeded ? 'ADDRESS_DELETE_ERROR_1' : 'GENERAL_ERROR');
    return 'ERROR';
  }

  private async sendAddress(address: Partial<IShippingAddress>): Promise<ISavedAddress | undefined> {
    const reply = await answerTo(this.srvGW.addAddress({ ...address, isDefault: true }));
    if (!reply) this.list.doubt();
    return reply?.status === 'ok' ? reply.data.item : undefined;
  }
}

function isSame(saved: ISavedAddress, address: Partial<IShippingAddress>): boolean {
  const fields = ['address1', 'address2', 'city', 'state', 'zipCode'] as const;
  return fields.every((field) => (saved[field] || '') === (address[field] || ''));
}
