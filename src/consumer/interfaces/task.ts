/*
 * Pairs each `action` with the data it needs, so that checking `action` narrows `data`;
 * `identifier` tells which receiver the task waits for.
 */
import type { IOffer } from './offer';
import type { IPushPayload } from './push-payload';

/** Work for a page that may not exist yet. */
export type ITask =
  | {
      identifier: 'TABSPAGE';
      action: 'SHOW_CUSTOMER_ORDERS' | 'SWITCH_TO_HOST_MODE' | 'OPEN_SIGNUP_MODAL';
      /**
       * Declared although it holds nothing, so that `data` can be read before `action` is checked.
       */
      data?: undefined;
    }
  | { identifier: 'TABSPAGE'; action: 'ORDER_REVIEW' | 'ORDER_PLACED'; data: { orderId: number | string } }
  | { identifier: 'TABSPAGE'; action: 'OPEN_OFFER'; data: { offer: IOffer; addToCart: boolean } }
  | { identifier: 'TABSPAGE'; action: 'OPEN_CHAT'; data: { convId: string } }
  | {
      identifier: 'TABSPAGE';
      action: 'order_still_at_confirmed_state_cust' | 'order_still_at_confirmed_state_business';
      data: IPushPayload;
    }
  | { identifier: 'ENTRY_POINT'; action: 'GO_TO_HOST_MODE'; data?: undefined };
