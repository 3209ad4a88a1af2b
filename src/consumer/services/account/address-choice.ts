import { Injectable, inject } from '@angular/core';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import { UserService } from '../state/user.service';
import { SavedAddresses } from './saved-addresses';

/** The user's addresses on a page that lists them, and which one is chosen there. */
@Injectable()
export class AddressChoice {
  selectedId?: number;
  /** The server is asked for the list, or has not told it: that it is empty says nothing then. */
  state: 'loading' | 'loaded' | 'failed' = 'loading';

  private readonly srvUser = inject(UserService);
  private readonly savedAddresses = inject(SavedAddresses);

  /** The user record's own, the default one first. */
  get addresses(): readonly ISavedAddress[] {
    return this.srvUser.get().shippingAddress.addresses;
  }

  async begin(preSelect?: IShippingAddress): Promise<void> {
    this.selectedId = (preSelect ?? this.srvUser.getDefaultAddress())?.id;
    await this.load();
    this.selectedId ??= this.srvUser.getDefaultAddress()?.id;
  }

  async load(): Promise<void> {
    this.state = 'loading';
    this.state = (await this.savedAddresses.getAllAddresses()) ? 'loaded' : 'failed';
  }

  /** The chosen address, which becomes the default if there is none. */
  take(): ISavedAddress | undefined {
    const address = this.addresses.find(({ id }) => id === this.selectedId);
    if (address && !this.srvUser.getDefaultAddress()) void this.savedAddresses.makeDefaultAddress(address);
    return address;
  }
}
