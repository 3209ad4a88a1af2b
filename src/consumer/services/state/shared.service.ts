import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { IBadgeCounts } from '../../interfaces/badge-counts';
import type { IHostOrder, IOrder } from '../../interfaces/order';
import type { IPageAction } from '../../interfaces/page-action';

/** Where parts of the app that never call each other meet. Nothing is replayed to a listener that comes later. */
@Injectable({ providedIn: 'root' })
export class SharedService {
  /** Commands to the customer's tab frame. */
  readonly $TabsAction = new Subject<IPageAction>();
  readonly $PageActions = new Subject<IPageAction>();
  /** "INIT": set up push notifications now. */
  readonly $PushAction = new Subject<'INIT'>();
  /** The badge counters changed. */
  readonly $CountUpdate = new Subject<IBadgeCounts | void>();
  /** A kitchen was approved or unapproved. */
  readonly $bizVerfication = new Subject<true>();
  /** The host's frame is to switch to customer mode. */
  readonly $changeToGuest = new Subject<true>();
  /** A link to host mode queued its task. */
  readonly $hostMode = new Subject<true>();
  /** The customer's tab frame is to go back one page. */
  readonly $tabsBack = new Subject<true>();
  /**
   * An order of the customer as the server has it now: lists of orders see what they lack. Undefined if an order may have
   * been placed and the answer was lost.
   */
  readonly $OrderSeen = new Subject<IOrder | undefined>();
  /** An order at the host's kitchens, whose state has been read or changed: the host's list shows it. */
  readonly $HostOrderSeen = new Subject<IHostOrder>();
  /** An order of the customer changed. */
  readonly $CustomerOrderUpdatePushEvent = new Subject<{ orderId: number | string }>();

  /** A chat push shows a banner; the open conversation switches that off. */
  showInAppChatNoti = true;
  /** The home feed may hint that the location is off. */
  showLocationOffToast = true;
  /** The More page may hint that notifications are off. */
  showNotificationOffToast = false;
}
