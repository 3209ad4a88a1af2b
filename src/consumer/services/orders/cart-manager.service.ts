/*
 * Keeps the customer's cart in memory, stores it after every change and tells subscribers what
 * happened. Adding, removing, updating and clearing first alter the cart and then go through
 * `changed`, which shows the toast if asked, saves and sends the event. The cart holds menus of
 * one kitchen at a time, and each menu once. Loading replaces the cart without sending an event,
 * so whoever shows it has to read it again afterwards.
 */
import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { parseJson } from '../../../base/texts';
import type { IMenuVariation, IOffer } from '../../interfaces/offer';
import { AlertService, isYes } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { StorageService } from '../state/storage.service';

export interface ICartItem extends IOffer {
  /** The chosen ones. */
  variations: IMenuVariation[];
  /** What a host has put together in a chat. */
  menu?: unknown;
}

export interface ICartOrder {
  status: string;
  /** The newest first. */
  offers: ICartItem[];
}

type ICartAction =
  | { action: 'ITEM_ADDED' | 'ITEM_REMOVED' | 'ITEM_UPDATED'; data: ICartItem }
  | { action: 'CART_CLEARED'; data?: undefined };

const CART_ITEMS = 'CART_ITEMS';

/** Menus put aside for one order, all from one kitchen. */
@Injectable({ providedIn: 'root' })
export class CartManagerService {
  readonly $CartAction = new Subject<ICartAction>();

  private readonly srvStorage = inject(StorageService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  /** By the kitchen's id; one at most. */
  private cart: Record<string, ICartOrder> = {};

  /**
   * An empty result keeps the cart in memory. A failed read does too, and writes that cart to
   * storage.
   */
  async loadFromStorage(): Promise<void> {
    try {
      this.cart = (await this.srvStorage.getItem<Record<string, ICartOrder> | null>(CART_ITEMS)) ?? this.cart;
    } catch {
      this.saveToStorage();
    }
  }

  saveToStorage(): void {
    // Not awaited, and a failure is dropped: the cart in memory stays valid for this session.
    this.srvStorage.setItem(CART_ITEMS, this.cart).catch(() => undefined);
  }

  /** The held list itself, not a copy. */
  getCurrentOrder(): ICartOrder {
    // With no order this is a fresh object that is not tied to the cart, so changes made to it are
    // lost.
    return Object.values(this.cart)[0] ?? { status: '', offers: [] };
  }

  async getOrderItemsCount(): Promise<number> {
    const variations = this.getCurrentOrder().offers.flatMap((item) => item.variations);
    return variations.reduce((sum, { qty = 0 }) => sum + qty, 0);
  }

  isOfferInCart(offer?: IOffer): boolean {
    return Boolean(offer && this.getMenu(offer));
  }

  /**
   * Needs both ids: a menu is looked for only under its own kitchen.
   */
  getMenu({ id, businessId }: IOffer): ICartItem | undefined {
    return this.cart[businessId]?.offers.find((item) => item.id === id);
  }

  /** Menus of another kitchen make room for this one if the customer agrees; if not, `callback` hears of it. */
  async addToCart(offer: IOffer, showToast = false, callback?: (answer: 'CANCELLED') => void): Promise<void> {
    const item = cartItem(offer);
    if (this.isOfferInCart(item)) return this.srvAlert.tell('CART_MENU_ALREADY_ADDED');
    const { offers } = this.getCurrentOrder();
    // One entry is enough to compare, as all held menus share a kitchen.
    if (offers.length && offers[0].businessId !== item.businessId) {
      if (!(await this.agreesToLeaveKitchen())) return callback?.('CANCELLED');
      this.clearCart(showToast);
    }
    // Reads the order anew, because `offers` from above still lists the former kitchen's menus
    // after `clearCart`.
    this.cart = { [item.businessId]: { status: '', offers: [item, ...this.getCurrentOrder().offers] } };
    this.changed({ action: 'ITEM_ADDED', data: item }, showToast && 'Added to cart');
  }

  removeItem(item: ICartItem, showToast = false): void {
    const order = this.cart[item.businessId];
    if (!order) return;
    // Compares ids, so an outdated copy of the entry is enough to remove it.
    order.offers = order.offers.filter(({ id }) => id !== item.id);
    this.changed({ action: 'ITEM_REMOVED', data: item }, showToast && 'Removed');
    // Runs after the removal was announced, so subscribers get `ITEM_REMOVED` and then
    // `CART_CLEARED`. No toast is asked for here, which leaves a single message.
    if (!order.offers.length) this.clearCart();
  }

  /** Takes a changed copy of an entry. What is no longer chosen of the menu leaves it. */
  updateItem(item: ICartItem, showToast = false): void {
    const offers = this.cart[item.businessId]?.offers ?? [];
    const index = offers.findIndex(({ id }) => id === item.id);
    if (index < 0) return;
    // Changes the passed object itself, which then becomes the held entry. The caller should not
    // go on using it as a draft.
    item.variations = item.variations.filter(({ inCart }) => inCart);
    offers[index] = item;
    this.changed({ action: 'ITEM_UPDATED', data: item }, showToast && 'Updated');
  }

  clearCart(showToast = false): void {
    this.cart = {};
    this.changed({ action: 'CART_CLEARED' }, showToast && 'Cart Cleared');
  }

  /**
   * Callers must have altered the cart before this, since it is saved as it stands and subscribers
   * may read it at once. The event does not wait for the storage.
   */
  private changed(event: ICartAction, message: string | false): void {
    if (message) this.srvToast.say(message);
    this.saveToStorage();
    this.$CartAction.next(event);
  }

  private agreesToLeaveKitchen(): Promise<boolean> {
    return isYes(this.srvAlert.confirmAlert('CART_ONE_KITCHEN_AT_A_TIME'));
  }
}

/**
 * Makes a copy, so the offer passed in keeps its full list of variations while the cart holds the
 * chosen ones. For a custom offer the parsed `metaData` comes along as `menu`.
 */
function cartItem(offer: IOffer): ICartItem {
  const variations = (offer.variations ?? []).filter(({ inCart }) => inCart);
  const menu = offer.offerType === 'custom' ? { menu: parseJson(offer.metaData) } : {};
  // A missing or zero `reservedQty` becomes 1.
  return { ...offer, ...menu, reservedQty: offer.reservedQty || 1, variations };
}
