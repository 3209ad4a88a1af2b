import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { UserService } from '../state/user.service';
import { SavedLists } from './saved-lists';

/** The user's addresses on a page that lists them, and which one is chosen there. */
@Injectable()
export class AddressChoice {
  selectedId?: number;

  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly savedLists = inject(SavedLists);

  /** The user record's own, the default one first. */
  get addresses(): readonly ISavedAddress[] {
    return this.srvUser.get().shippingAddress.addresses;
  }

  begin(preSelect?: IShippingAddress): void {
    this.selectedId = (preSelect ?? this.srvUser.getDefaultAddress())?.id;
  }

  /** The chosen address, which becomes the default if there is none. */
  take(): ISavedAddress | undefined {
    const address = this.addresses.find(({ id }) => id === this.selectedId);
    if (address && !this.srvUser.getDefaultAddress()) void this.setAsDefault(address);
    return address;
  }

  private async setAsDefault(address: ISavedAddress): Promise<void> {
    address.isDefault = true;
    const reply = await firstValueFrom(this.srvGW.updateAddress(address)).catch(() => undefined);
    if (reply?.status === 'ok') await this.savedLists.getAllAddresses();
  }
}
