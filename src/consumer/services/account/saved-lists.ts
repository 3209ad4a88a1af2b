import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { LoadingService } from '../../../navigation/loading.service';
import type { IApiResponse } from '../../interfaces/api-response';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import type { IUser } from '../../interfaces/user';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService, isYes } from '../dialogs/alert.service';
import { HostBilling } from '../kitchens/host-billing';
import { UserService } from '../state/user.service';

/** The customer's cards or the host's. */
export type CardList = keyof IUser['paymentCards'];

/** The user's cards and addresses: reloaded from the server into the user record, the default ones first. */
@Injectable({ providedIn: 'root' })
export class SavedLists {
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostBilling = inject(HostBilling);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);
  /** A list that was asked for before its last change is out of date. */
  private readonly changes = { addresses: 0, cards: 0, bizCards: 0 };
  /** Lists of cards as the server told them. Others, such as a stored one, may lack some. */
  private readonly complete = new WeakSet<IPaymentCard[]>();
  /** The server may have taken a new address without an answer. */
  private isUnanswered = false;

  getAllCards(list: CardList = 'cards'): Promise<boolean> {
    const changes = this.changes[list];
    const request = list === 'cards' ? this.srvGW.getAllCards() : this.hostBilling.getAllCards();
    return this.reload(request, (user, cards) => {
      if (changes !== this.changes[list]) return;
      user.paymentCards[list] = cards;
      this.complete.add(cards);
    });
  }

  /** The host's cards. */
  getAllBizCards(): Promise<boolean> {
    return this.getAllCards('bizCards');
  }

  /** Loads the cards unless the list at hand is known to have them all. Answers whether it has them now. */
  async completeCards(list: CardList): Promise<boolean> {
    return this.complete.has(this.srvUser.get().paymentCards[list]) || this.getAllCards(list);
  }

  /** The server may get or have a card that neither the list at hand has nor one that is still on its way. */
  doubtCards(list: CardList): void {
    this.changes[list]++;
    this.complete.delete(this.srvUser.get().paymentCards[list]);
  }

  /** After the server has taken it as such: see `afterChange`. */
  async keepDefaultCard(list: CardList, card: IPaymentCard): Promise<void> {
    const { paymentCards } = this.srvUser.get();
    await this.getAllCards(list);
    paymentCards[list] = withDefault(card)(paymentCards[list]);
    this.changes[list]++;
    await this.srvUser.save();
  }

  getAllAddresses(): Promise<boolean> {
    const { addresses: changes } = this.changes;
    return this.reload(this.srvGW.getAllAddresses(), (user, addresses) => {
      if (addresses.length && changes === this.changes.addresses) user.shippingAddress.addresses = addresses;
    });
  }

  async getDefaultAddress(): Promise<ISavedAddress | undefined> {
    await this.getAllAddresses();
    return this.srvUser.getDefaultAddress();
  }

  /** The new address, the default from now on; nothing if the server did not take it. */
  async addAddress(address: Partial<IShippingAddress>): Promise<ISavedAddress | undefined> {
    let item: ISavedAddress | undefined;
    if (this.isUnanswered) {
      if (!(await this.getAllAddresses())) return undefined;
      item = this.addresses.find((saved) => isSame(saved, address));
      this.isUnanswered = false;
    }
    item ??= await this.sendAddress(address);
    if (item) await this.afterChange(withDefault(item));
    return item;
  }

  /** Marks the address at once, and takes the mark back if the server does not. Gives nothing if the request seems lost. */
  async makeDefaultAddress(address: ISavedAddress): Promise<'ok' | 'error' | undefined> {
    address.isDefault = true;
    const reply = await answerTo(this.srvGW.updateAddress(address));
    if (reply?.status === 'ok') await this.afterChange(withDefault(address));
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
      await this.afterChange((addresses) => addresses.filter(({ id }) => id !== address.id));
    } else {
      await this.getAllAddresses(); // it has gone from there if only the answer was lost
    }
    this.srvLoader.hideLoading();
    if (!this.addresses.some(({ id }) => id === address.id)) return 'OK';

    const isNeeded = reply?.status === 'error' && reply.data.code === 'order_delivery_pending';
    this.srvAlert.tell(isNeeded ? 'ADDRESS_DELETE_ERROR_1' : 'GENERAL_ERROR');
    return 'ERROR';
  }

  async afterUserRegistration(): Promise<void> {
    await this.getAllCards();
    await this.getAllAddresses();
  }

  private get addresses(): ISavedAddress[] {
    return this.srvUser.get().shippingAddress.addresses;
  }

  private async sendAddress(address: Partial<IShippingAddress>): Promise<ISavedAddress | undefined> {
    const request = this.srvGW.addAddress({ ...address, isDefault: true });
    const reply = await answerTo(request);
    this.isUnanswered = !reply;
    return reply?.status === 'ok' ? reply.data.item : undefined;
  }

  /** The reloaded list may lack what was just changed, or not come at all: an order would go to the former default. */
  private async afterChange(change: (addresses: ISavedAddress[]) => ISavedAddress[]): Promise<void> {
    const user = this.srvUser.get();
    await this.getAllAddresses();
    user.shippingAddress.addresses = change(user.shippingAddress.addresses);
    this.changes.addresses++;
    await this.srvUser.save();
  }

  /** Answers whether the server told the list; if not, it stays as it was. */
  private async reload<Item extends { isDefault: boolean }>(
    request: Observable<IApiResponse<Item[]>>,
    keep: (user: IUser, items: Item[]) => void,
  ): Promise<boolean> {
    const user = this.srvUser.get();
    const reply = await answerTo(request);
    if (reply?.status !== 'ok' || !Array.isArray(reply.data)) return false;
    const isDefault = ({ isDefault }: Item) => isDefault;
    keep(user, [...reply.data.filter(isDefault), ...reply.data.filter((item) => !isDefault(item))]);
    await this.srvUser.save();
    return true;
  }
}

function isSame(saved: ISavedAddress, address: Partial<IShippingAddress>): boolean {
  const fields = ['address1', 'address2', 'city', 'state', 'zipCode'] as const;
  return fields.every((field) => (saved[field] || '') === (address[field] || ''));
}

function withDefault<Item extends { id: number; isDefault: boolean }>(item: Item) {
  return (items: Item[]): Item[] => [
    { ...item, isDefault: true },
    ...items.filter(({ id }) => id !== item.id).map((other) => ({ ...other, isDefault: false })),
  ];
}
