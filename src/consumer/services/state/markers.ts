import { Injectable, inject } from '@angular/core';
import type { ICategory } from '../../interfaces/category';
import type { ILastCompleted } from '../../interfaces/last-completed';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { StorageService } from './storage.service';

const LAST_PAYMENT = 'SHOPPING_CART_LAST_USED_PAYMENT_METHOD';

/** The choice of categories at the first run; there is one once the entry page was passed. */
interface IFirstCategories {
  isSkipped: boolean;
  data: ICategory[] | null;
}

type Payment = IPaymentCard | 'CASH_ON_DELIVERY' | null;

/** What the app remembers between runs. The reads reject if there is nothing. */
@Injectable({ providedIn: 'root' })
export class Markers {
  private readonly srvStorage = inject(StorageService);

  getLastCompletedOrder(): Promise<ILastCompleted> {
    return this.srvStorage.getItem<ILastCompleted>('LAST_COMPLETED_ORDER');
  }

  getLastCompletedMenu(): Promise<ILastCompleted> {
    return this.srvStorage.getItem<ILastCompleted>('LAST_COMPLETED_MENU');
  }

  getCategoriesFirstTime(): Promise<IFirstCategories> {
    return this.srvStorage.getItem<IFirstCategories>('categoriesShowed');
  }

  /** Rejects if the storage fails. */
  async setCategoriesFirstTime(isSkipped: boolean, data: ICategory[] | null = null): Promise<void> {
    await this.srvStorage.setItem<IFirstCategories>('categoriesShowed', { isSkipped, data });
  }

  /** How the customer paid last, in the cart or for a dish alone. */
  getLastPayment(): Promise<Payment> {
    return this.srvStorage.getItem<Payment>(LAST_PAYMENT);
  }

  async setLastPayment(payment: Payment = null): Promise<void> {
    await this.srvStorage.setItem(LAST_PAYMENT, payment).catch(() => undefined);
  }

  /** What was completed last is to be rated once, so a record of the same order or menu stays. */
  async rememberCompleted(key: 'LAST_COMPLETED_ORDER' | 'LAST_COMPLETED_MENU', id: number): Promise<void> {
    const last = await this.srvStorage.getItem<ILastCompleted>(key).catch(() => undefined);
    if (last?.id === id) return;
    const completed: ILastCompleted = { id, isRated: false, isProcessed: false };
    await this.srvStorage.setItem(key, completed).catch(() => undefined);
  }

  /** The customer has seen the rating page for it. */
  saveLastCompletedOrder(id: number): Promise<void> {
    return this.markAsProcessed('LAST_COMPLETED_ORDER', id);
  }

  /** The host has seen the rating page for its guests. */
  saveLastCompletedMenu(id: number): Promise<void> {
    return this.markAsProcessed('LAST_COMPLETED_MENU', id);
  }

  /** Another one may have been completed while the page stood. */
  private async markAsProcessed(key: 'LAST_COMPLETED_ORDER' | 'LAST_COMPLETED_MENU', id: number): Promise<void> {
    const last = await this.srvStorage.getItem<ILastCompleted>(key).catch(() => null);
    if (last?.id === id) await this.srvStorage.setItem(key, { ...last, isProcessed: true }).catch(() => undefined);
  }
}
