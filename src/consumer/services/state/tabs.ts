import { Injectable, inject } from '@angular/core';
import type { PageParams } from '../../../navigation/pages';
import type { Tab } from '../../../navigation/tab-frame';
import { SharedService } from './shared.service';

/** The customer's tabs, from the start of the bar. */
export const CUSTOMER_TABS = [
  { label: 'HOME', icon: 'home', page: 'OffersPage' },
  { label: 'ORDERS', icon: 'receipt', page: 'MyOffersPage' },
  { label: 'HOME_CHEFS', icon: 'restaurant', page: 'PlaceListPage' },
  { label: 'MORE', icon: 'menu', page: 'MorePage' },
] as const satisfies readonly Tab[];

export type CustomerTab = (typeof CUSTOMER_TABS)[number]['label'];

export function tabIndex(name: CustomerTab): number {
  return CUSTOMER_TABS.findIndex(({ label }) => label === name);
}

/** The host's, likewise. */
export const HOST_TABS = [
  { label: 'MENU', icon: 'book', page: 'OffersList' },
  { label: 'ORDERS', icon: 'receipt', page: 'DeliverableOrdersPage' },
  null, // the place of the "+"
  { label: 'BILLING', icon: 'wallet', page: 'KitchenBillingPage' },
  { label: 'MORE', icon: 'menu', page: 'MorePage' },
] as const satisfies readonly (Tab | null)[];

type HostTab = NonNullable<(typeof HOST_TABS)[number]>['label'];

export function hostTabIndex(name: HostTab): number {
  return HOST_TABS.findIndex((tab) => tab?.label === name);
}

/** Under this name lies the page of the open tab, in capitals. */
export const ACTIVE_TAB = 'ACTIVE_TAB';

/** Commands to the customer's tab frame. */
@Injectable({ providedIn: 'root' })
export class Tabs {
  private readonly srvShared = inject(SharedService);

  selectTab(name: CustomerTab, params?: PageParams): void {
    this.srvShared.$TabsAction.next({ action: 'CHANGE_TAB', data: { index: tabIndex(name), params } });
  }

  hideTabs(): void {
    this.srvShared.$TabsAction.next({ action: 'HIDE_TABS', data: null });
  }

  showTabs(): void {
    this.srvShared.$TabsAction.next({ action: 'SHOW_TABS', data: null });
  }
}
