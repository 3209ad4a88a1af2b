/*
 * Types the messages as a union told apart by `action`, so that a check of `action` narrows `data`
 * to what that message carries. The last four members must bring their `data`; the others may go
 * without.
 */
import type { ICreatedMenu } from './offer';
import type { PageParams } from '../../navigation/pages';

/** A message of $PageActions or $TabsAction. */
export type IPageAction =
  | {
      action: 'INITIALIZATION_START' | 'INITIALIZATION_PROGRESS' | 'INITIALIZATION_STOP' | 'TRY_AGAIN_INITIALIZATION';
      /**
       * Optional for all four, so a receiver has to cope with no text.
       */
      data?: string;
    }
  | {
      action:
        | 'CUSTOMER_LOGGED_IN'
        | 'ALL_AUTHS_COMPLETED'
        | 'PREPARE_CUSTOMER_LOG_OUT'
        | 'CUSTOMER_LOGGED_OUT'
        | 'EMAIL_VERIFIED'
        | 'PUSH_ENABLED'
        | 'KEYBOARD_OPENED'
        | 'KEYBOARD_CLOSED'
        | 'RESUMED'
        | 'ACTIVE_KITCHEN_CHANGED'
        | 'HOST_ORDERS_CHANGED'
        | 'BUSINESS_OFFERS_LIST_REFRESH'
        | 'SHOW_SCAN_POPUP'
        | 'PLACES_LIST_REFRESH'
        | 'OFFERS_LIST_REFRESH'
        | 'TABS_LOADED'
        | 'HIDE_TABS'
        | 'SHOW_TABS'
        | 'HIDE_TABS_SUB_PAGES'
        | 'SHOW_TABS_ONSUB_PAGES'
        | 'FINISH_PENDING_TASKS';
      /**
       * Allows null as well as nothing, but no payload: a message that needs one gets a member of
       * its own below.
       */
      data?: null;
    }
  | { action: 'KITCHEN_CHANGED_FINISHED'; data: { index: number } }
  | { action: 'NEW_MENU_ADDED'; data: ICreatedMenu }
  | { action: 'BUSINESS_REMOVED'; data: unknown }
  | { action: 'CHANGE_TAB'; data: { index: number; params?: PageParams } };
