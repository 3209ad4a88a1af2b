/*
 * Turns a tap on an alert into a page or a question. The alert's type selects a road, which
 * fetches what keyId refers to and then pushes a page or opens a popup. Meanwhile a loader is
 * shown and further taps are ignored. Whatever goes wrong on a road rejects its promise, and open
 * turns that into one general error message. Alerts without a road just show their text.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IAlert } from '../../consumer/interfaces/alert';
import { HostSession } from '../../consumer/services/account/host-session';
import type { Reply } from '../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { HostOrders } from '../../consumer/services/orders/host-orders';
import { OrderCompletion } from '../../consumer/services/orders/order-completion';
import { UserService } from '../../consumer/services/state/user.service';
import { LoadingService } from '../../navigation/loading.service';
import { NavStack } from '../../navigation/nav-stack';

/** Where a tap on an alert leads. */
@Injectable()
export class AlertRoads {
  /**
   * True from the start of a road until it settles, so that a double tap doesn't push the same
   * page twice.
   */
  private isOnTheWay = false;
  private readonly stack = inject(NavStack);
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostSession = inject(HostSession);
  private readonly hostOrders = inject(HostOrders);
  private readonly completion = inject(OrderCompletion);
  private readonly srvUser = inject(UserService);
  private readonly srvLoader = inject(LoadingService);
  private readonly srvAlert = inject(AlertService);

  async open(alert: IAlert): Promise<void> {
    if (this.isOnTheWay) return;
    // This call already starts the request; the promise is only awaited below. Undefined means
    // that there is nothing to fetch.
    const road = this.roadOf(alert);
    if (!road) return this.showText(alert);

    this.isOnTheWay = true;
    this.srvLoader.showLoading();
    // Both outcomes become a boolean, so the loader and the flag are reset after a failure too,
    // and the caller sees no rejection from the road.
    const isOpen = await road.then(
      () => true,
      () => false,
    );
    this.srvLoader.hideLoading();
    this.isOnTheWay = false;
    if (!isOpen) this.srvAlert.tell('GENERAL_ERROR');
  }

  /** Rejects if what the alert is about can't be had; nothing for an alert that is only a text. */
  private roadOf(alert: IAlert): Promise<unknown> | undefined {
    switch (alert.type) {
      case 'offer':
        return this.openMenu(alert);
      case 'order':
      case 'review':
        return this.openOrder(alert);
      case 'redeemed':
        return this.openHostOrder(alert);
      case 'order_still_at_confirmed_state':
        // The mode at the time of the tap counts, not the one in which the alert was loaded.
        return this.srvUser.get().isHostModeOn ? this.askHost(alert) : this.askCustomer(alert);
      case '':
        return undefined;
      default:
        // Stops compiling once the type gets a value without a case above. At run time a value
        // unknown to the app still ends here and is shown as text.
        alert.type satisfies never;
        return undefined;
    }
  }

  private async openMenu({ keyId }: IAlert): Promise<void> {
    const offer = await dataOf(this.srvGW.getOfferById(keyId));
    await this.stack.push('OfferDetailPage', { offer });
  }

  private async openOrder({ keyId }: IAlert): Promise<void> {
    const { order } = await dataOf(this.srvGW.getOrderDetail(keyId));
    await this.stack.push('OrderDetailPage', { order });
  }

  private async openHostOrder({ keyId }: IAlert): Promise<void> {
    // Comes before the fetch: if it rejects, the order is neither requested nor shown.
    await this.hostSession.kitchenCheckAndAuth();
    const orderDetail = await this.hostOrders.get(keyId);
    await this.stack.push('DeliverableOrderDetailPage', { orderDetail });
  }

  private async askCustomer(alert: IAlert): Promise<void> {
    const { order } = await dataOf(this.srvGW.getOrderDetail(alert.keyId));
    // A customer who has already acted on the order gets only the text. The popup is not awaited,
    // or the loader would stay up until the question is answered.
    if (order.customerAction) await this.showText(alert);
    else void this.completion.orderCustCompletePopup(alert);
  }

  private async askHost(alert: IAlert): Promise<void> {
    const order = await this.hostOrders.get(alert.keyId);
    // The same rule as for the customer, but judged by the host's own action on the order.
    if (order.businessAction) await this.showText(alert);
    else void this.completion.orderCompletePopup(alert);
  }

  private async showText(alert: IAlert): Promise<void> {
    await this.stack.push('AlertDetailPage', { alert });
  }
}

/**
 * Takes the first reply and lets only the data of an "ok" through. Any other status is thrown as
 * an error with the reply's code, so the roads need no checks of their own; a stream that ends
 * without a reply rejects as well.
 */
async function dataOf<Data>(request: Reply<Data>): Promise<Data> {
  const reply = await firstValueFrom(request);
  if (reply.status !== 'ok') throw new Error(reply.data.code);
  return reply.data;
}
