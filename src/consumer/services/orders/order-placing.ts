import { ErrorHandler, Injectable, inject } from '@angular/core';
import { ErrorReports } from '../../../platform/error-reports';
import type { IOrder } from '../../interfaces/order';
import { AlertService, isYes } from '../dialogs/alert.service';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { type EarlierOrder, type NewOrder, UnansweredOrders } from './unanswered-orders';

/** What the booking page and the cart do with the answer to an order. */
@Injectable({ providedIn: 'root' })
export class OrderPlacing {
  private readonly srvAlert = inject(AlertService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly reports = inject(ErrorReports);
  private readonly errors = inject(ErrorHandler);
  private readonly unanswered = inject(UnansweredOrders);

  /** Undefined if there is no order, and the customer was told why, or if a later CONFIRM deals with it. */
  async place(order: NewOrder, isLatest = () => true): Promise<IOrder | undefined> {
    try {
      const reply = await this.unanswered.send(order);
      if (reply.status === 'ok') {
        this.srvShared.$OrderSeen.next(reply.data.order);
        return isLatest() ? reply.data.order : undefined;
      }
      const { code } = reply.data;
      if (isLatest()) void this.report(code === 'invalid_card' ? 'INVALID_PAYMENT_METHOD' : code, reply);
    } catch (failure) {
      this.srvShared.$OrderSeen.next(undefined);
      if (isLatest()) void this.report('ERROR_WHILE_PLACING_ORDER', failure);
    }
    return undefined;
  }

  /** Beside an order that was placed without its customer knowing, who is asked unless it is the same. */
  async isWantedToo(choice: string, earlier: EarlierOrder): Promise<boolean> {
    if (choice === earlier.choice) return false;
    const isWanted = await isYes(this.srvAlert.confirmAlert('EARLIER_ORDER_WAS_PLACED'));
    if (isWanted) this.unanswered.see(earlier.order);
    return isWanted;
  }

  private async report(text: string, message: unknown): Promise<void> {
    this.reports.sentryLog('SHOPPING_CART_CHECKOUT_ERROR', message);
    await this.srvAlert.tell(text);
    const { id: userId, firstName: username } = this.srvUser.get();
    // Thrown where nobody waits, it would hold back all promises until the next timer or tap: zone.js forgets them.
    const title = 'Shopping Cart Checkout Error';
    this.errors.handleError(new Error(JSON.stringify({ title, userId, username, message })));
  }
}
