/*
 * Hosts the customer's tab bar and links it to the rest of the app. Commands from SharedService
 * switch tabs or run pending tasks, while cart and counter events become badge texts. ngOnInit
 * fixes the tabs and the starting index before it calls tabChanged, which reads the tabs, and then
 * subscribes. The subscriptions gather in $events and end together in ngOnDestroy.
 */
import { Component, type OnDestroy, type OnInit, inject, viewChild } from '@angular/core';
import { Subscription } from 'rxjs';
import { PageTransitions } from '../../../navigation/page-transitions';
import { RootNav } from '../../../navigation/root-nav';
import { type Tab, TabFrame } from '../../../navigation/tab-frame';
import { webStorage } from '../../../platform/web-storage';
import type { IPageAction } from '../../interfaces/page-action';
import { Constants } from '../../services/backend/constants';
import { DeliveredMarks } from '../../services/chat/delivered-marks';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { Texts } from '../../services/menus/texts';
import { CartManagerService } from '../../services/orders/cart-manager.service';
import { Badges } from '../../services/state/badges';
import { SharedService } from '../../services/state/shared.service';
import { ACTIVE_TAB, CUSTOMER_TABS, type CustomerTab, tabIndex } from '../../services/state/tabs';
import { CustomerTasks } from './customer-tasks';

/** The four tabs of the customer's side. */
@Component({
  selector: 'app-tabs-page',
  imports: [TabFrame],
  template: `
    <app-tab-frame [tabs]="tabs" [firstIndex]="selectedIndex" [badges]="badges" (tabChange)="tabChanged($event)" />
  `,
})
export class TabsPage implements OnInit, OnDestroy {
  pageParams?: boolean;
  /** "cook": straight to the home chefs, and on to becoming one. */
  wantTo?: string;

  protected tabs: readonly Tab[] = CUSTOMER_TABS;
  protected selectedIndex = 0;
  /**
   * Keyed by tab index, as tabIndex gives it; an empty text clears a badge.
   */
  protected badges: Record<number, string> = {};

  /**
   * A required query throws when read before the view exists, so it is read only when a command
   * arrives.
   */
  private readonly frame = viewChild.required(TabFrame);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly srvShared = inject(SharedService);
  private readonly texts = inject(Texts);
  private readonly counters = inject(Badges);
  private readonly srvCart = inject(CartManagerService);
  private readonly tasks = inject(CustomerTasks);
  private readonly deliveredMarks = inject(DeliveredMarks);
  private readonly transitions = inject(PageTransitions);
  private readonly rootNav = inject(RootNav);
  private readonly $events = new Subscription();

  ngOnInit(): void {
    const wantsToCook = this.wantTo === 'cook';
    if (wantsToCook) {
      const wish = { launchAction: 'cook' };
      // Copies the one tab that gets parameters, since CUSTOMER_TABS is shared and must stay as it
      // is.
      this.tabs = CUSTOMER_TABS.map((tab) => (tab.label === 'HOME_CHEFS' ? { ...tab, params: wish } : tab));
      this.selectedIndex = tabIndex('HOME_CHEFS');
    }
    // Called by hand so that the starting tab is stored and its transition set without waiting for
    // a tabChange.
    this.tabChanged(this.selectedIndex);

    this.ga.trackView('TabsPage');
    this.subscribe();
    this.markMore();
    // Counts once the stored cart has been read; later changes arrive through $CartAction.
    void this.srvCart.loadFromStorage().then(() => this.countCart());
    this.texts.translatedConstants();
    this.tasks.finishPendingTasks();
    this.$events.add(this.deliveredMarks.markReceivedAsDelivered());
    this.subEvents();
  }

  ngOnDestroy(): void {
    this.unsubEvent();
  }

  protected tabChanged(index: number): void {
    // Upper case is both the stored form and the one compared below, so 'MorePage' would match as
    // 'MOREPAGE'.
    const page = this.tabs[index].page.toUpperCase();
    webStorage.setItem(ACTIVE_TAB, page);
    this.transitions.use(page === 'MOREPAGE' ? 'ios-transition' : 'wp-transition');
  }

  private subscribe(): void {
    this.$events.add(this.srvShared.$TabsAction.subscribe((command) => this.obey(command)));
    this.$events.add(this.srvCart.$CartAction.subscribe(() => this.countCart()));
    this.$events.add(this.srvShared.$CountUpdate.subscribe(() => this.markMore()));
  }

  private subEvents(): void {
    this.$events.add(this.srvShared.$hostMode.subscribe(() => this.tasks.finishPendingTasks()));
    this.$events.add(this.srvShared.$tabsBack.subscribe(() => void this.rootNav.stack.pop()));
  }

  private unsubEvent(): void {
    this.$events.unsubscribe();
  }

  private obey(command: IPageAction): void {
    switch (command.action) {
      case 'CHANGE_TAB':
        // Set before the switch, so that the tab being opened can find its parameters.
        Constants.setTabsParams(command.data.params);
        void this.frame().select(command.data.index);
        break;
      case 'FINISH_PENDING_TASKS':
        this.tasks.finishPendingTasks();
        break;
    }
  }

  private async countCart(): Promise<void> {
    // A failed count leaves the old badge standing. A count of 3 shows "3", and 0 clears the
    // badge.
    const count = await this.srvCart.getOrderItemsCount().catch(() => undefined);
    if (count !== undefined) this.setBadge('ORDERS', count > 0 ? String(count) : '');
  }

  private markMore(): void {
    // With alert 0 and unreadMessages 2 the tab gets "!"; the mark is cleared when both are 0.
    const { alert, unreadMessages } = this.counters.objBadgeCounts;
    this.setBadge('MORE', alert > 0 || unreadMessages > 0 ? '!' : '');
  }

  private setBadge(tab: CustomerTab, text: string): void {
    // Builds a new object, because the frame's input is compared by reference and would miss a
    // change inside the old one.
    this.badges = { ...this.badges, [tabIndex(tab)]: text };
  }
}
