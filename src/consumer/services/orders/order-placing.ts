import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ErrorReports } from '../../../platform/error-reports';
import type { IOrder } from '../../interfaces/order';
import type { Reply } from '../backend/backend-client';
import { AlertService } from '../dialogs/alert.service';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';

/** What the booking page and the cart do with the answer to an order. */
@Injectable({ providedIn: 'root' })
export class OrderPlacing {
  private readonly srvAlert = inject(AlertService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly reports = inject(ErrorReports);

  /** Undefined if there is no order; the customer is told why. */
  async place(request: Reply<{ order: IOrder }>): Promise<IOrder | undefined> {
    try {
      const reply = await firstValueFrom(request);
      if (reply.status === 'ok') {
        this.srvShared.$OrderSeen.next(reply.data.order);
        return reply.data.order;
      }
      const { code } = reply.data;
      void this.report(code === 'invalid_card' ? 'INVALID_PAYMENT_METHOD' : code, reply);
    } catch (failure) {
      this.srvShared.$OrderSeen.next(undefined);
      void this.report('ERROR_WHILE_PLACING_ORDER', failure);
    }
    return undefined;
  }

  /** Ends in an error that nobody catches, for the error reports: what waits behind one may not be drawn. */
  private async report(text: string, message: unknown): Promise<never> {
    this.reports.sentryLog('SHOPPING_CART_CHECKOUT_ERROR', message);
    await this.srvAlert.tell(text);
    const { id: userId, firstName: username } = this.srvUser.get();
    throw new Error(JSON.stringify({ title: 'Shopping Cart Checkout Error', userId, username, message }));
  }
}
