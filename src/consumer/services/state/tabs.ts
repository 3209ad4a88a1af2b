import { Injectable, inject } from '@angular/core';
import type { PageParams } from '../../../navigation/pages';
import { SharedService } from './shared.service';

/** Commands to the customer's tab frame. */
@Injectable({ providedIn: 'root' })
export class Tabs {
  private readonly srvShared = inject(SharedService);

  selectTab(index: number, params?: PageParams): void {
    this.srvShared.$TabsAction.next({ action: 'CHANGE_TAB', data: { index, params } });
  }

  hideTabs(): void {
    this.srvShared.$TabsAction.next({ action: 'HIDE_TABS', data: null });
  }

  showTabs(): void {
    this.srvShared.$TabsAction.next({ action: 'SHOW_TABS', data: null });
  }
}
