import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { IOffer } from '../interfaces/offer';
import { StorageService } from './storage.service';

interface ICartVariation {
  title: string;
  price: number;
  qty: number;
  inCart?: boolean;
}

export interface ICartItem extends IOffer {
  variations: ICartVariation[];
}

interface ICartOrder {
  status: string;
  /** The newest first. */
  offers: ICartItem[];
}

export type ICartAction =
  | { action: 'ITEM_ADDED' | 'ITEM_REMOVED' | 'ITEM_UPDATED'; data: ICartItem }
  | { action: 'CART_CLEARED'; data?: undefined };

const CART_ITEMS = 'CART_ITEMS';

/** Menus put aside for one order, all from one kitchen. */
@Injectable({ providedIn: 'root' })
export class CartManagerService {
  readonly $CartAction = new Subject<ICartAction>();

  private readonly srvStorage = inject(StorageService);
  /** By the kitchen's id; one at most. */
  private cart: Record<string, ICartOrder> = {};

  async loadFromStorage(): Promise<void> {
    try {
      this.cart = (await this.srvStorage.getItem<Record<string, ICartOrder> | null>(CART_ITEMS)) ?? {};
    } catch {
      await this.srvStorage.setItem(CART_ITEMS, this.cart).catch(() => undefined);
    }
  }

  /** The held list itself, not a copy. */
  getCurrentOrder(): ICartOrder {
    return Object.values(this.cart)[0] ?? { status: '', offers: [] };
  }

  async getOrderItemsCount(): Promise<number> {
    const variations = this.getCurrentOrder().offers.flatMap((item) => item.variations);
    return variations.reduce((sum, { qty }) => sum + qty, 0);
  }
}
