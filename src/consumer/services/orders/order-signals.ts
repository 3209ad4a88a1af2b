import { Injectable, inject } from '@angular/core';
import { DocumentStore, STORE_TIME } from '../../../platform/document-store/document-store';
import type { ReservationStatus } from '../../interfaces/enums';
import { UserService } from '../state/user.service';

type RatingMarker = '-RATE-A-KITCHEN' | '-RATE-A-GUEST';

/** Tells a customer that a host has moved one of the orders. */
interface IOrderSignal {
  /** The new status. */
  customer_order_status_changed: string;
}

/** The status in a signal that has not been given yet. */
const NO_CHANGE = 'true';

/**
 * Small documents by which devices tell each other that an order has moved, and what a user was asked already. They need
 * no sign-in to the store, unlike chats.
 */
@Injectable({ providedIn: 'root' })
export class OrderSignals {
  private readonly store = inject(DocumentStore);
  private readonly srvUser = inject(UserService);

  /** Makes the document that tells this customer of changes of their orders. */
  addUserToFirestore(): void {
    const signal = { customer_order_status_changed: NO_CHANGE };
    this.store.set(`users/${this.srvUser.get().id}`, signal).catch(() => undefined);
  }

  /** Tells this customer's open order page that a host has moved one of the orders. */
  changeStatusByKitchen(userId: number, status: ReservationStatus): void {
    // Two orders in a row may get the same status: only the time makes the second one a change.
    const signal = { customer_order_status_changed: status, updated: STORE_TIME };
    this.store.update(`users/${userId}`, signal).catch(() => undefined);
  }

  /**
   * Reports whenever a host has moved an order of this customer, with its new status, and at once about the last time, if
   * there was one. Returns what ends it.
   */
  reservationStatusChanged(report: (status?: string) => void): () => void {
    return this.store.follow<IOrderSignal>(`users/${this.srvUser.get().id}`, (signal) => {
      // The app was closed before the sign-in had ended: hosts can only change a document that is there.
      if (!signal) this.addUserToFirestore();
      const status = signal?.data?.customer_order_status_changed;
      if (!signal?.isPending) report(status === NO_CHANGE ? undefined : status);
    });
  }

  /** Keeps the question for a rating from coming back, on every device. */
  savelastRatingIDToFirebase(id: number, marker: RatingMarker): void {
    this.store.set(`ratings-review/${id}${marker}`, { [marker]: id }).catch(() => undefined);
  }

  /** Whether the kitchen of this order, or the guests of this menu, were rated on any device. */
  async isRated(id: number, marker: RatingMarker): Promise<boolean> {
    return (await this.store.get(`ratings-review/${id}${marker}`)) !== undefined;
  }

  /** Whether this host was asked about cash on delivery, on any device. */
  async checkIsCODPopupShow(userId: number): Promise<boolean> {
    return (await this.store.get(`business-users/${userId}`)) !== undefined;
  }

  updateCODPopupShow(userId: number): Promise<void> {
    return this.store.set(`business-users/${userId}`, { IsCODPopupShow: true });
  }
}
