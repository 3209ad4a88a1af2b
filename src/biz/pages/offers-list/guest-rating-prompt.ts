/*
 * Decides whether the host is asked to rate guests, and opens the modal for it. The checks run
 * from the kitchen through the last completed menu to an earlier rating, and the first that fails
 * ends the matter. The list of guests is requested last, when the question is really due.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { HostSession } from '../../../consumer/services/account/host-session';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { OrderSignals } from '../../../consumer/services/orders/order-signals';
import { Markers } from '../../../consumer/services/state/markers';
import { Modals } from '../../../navigation/modals';

/** Asks the host once for stars for the guests of the last serving. Where something can't be learnt, it stays silent. */
@Injectable()
export class GuestRatingPrompt {
  private readonly hostSession = inject(HostSession);
  private readonly markers = inject(Markers);
  private readonly signals = inject(OrderSignals);
  private readonly hostMenus = inject(HostMenus);
  private readonly modals = inject(Modals);
  /**
   * Tells whether the page that provides this service is still there when a reply comes late.
   */
  private readonly page = inject(DestroyRef);

  async checkPendingKitchenRating(): Promise<void> {
    if (!(await this.hostSession.hasKitchen().catch(() => false))) return; // the log-in tells of the last serving
    const menu = await this.markers.getLastCompletedMenu().catch(() => undefined);
    if (!menu || menu.isProcessed) return;
    // A failed lookup counts as already rated, so a host isn't asked twice by mistake.
    if (await this.signals.isRated(menu.id, '-RATE-A-GUEST').catch(() => true)) return;
    await this.openRateAGuestModal(menu.id);
  }

  async openRateAGuestModal(menuId: number): Promise<void> {
    const reply = await answerTo(this.hostMenus.getGuests(menuId));
    // There is nothing to ask without guests, and a modal must not open over another page once
    // this one is gone.
    if (reply?.status !== 'ok' || !reply.data.customers.length || this.page.destroyed) return;
    await this.modals.open('RateAGuestPage', { menuId, customers: reply.data.customers });
  }
}
