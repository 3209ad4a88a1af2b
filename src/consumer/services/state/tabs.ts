import { Injectable, inject } from '@angular/core';
import type { PageParams } from '../../../navigation/pages';
import { Emitters } from './emitters';

/** Commands to the customer's tab frame. */
@Injectable({ providedIn: 'root' })
export class Tabs {
  private readonly emitters = inject(Emitters);

  selectTab(index: number, params?: PageParams): void {
    this.emitters.$TabsAction.next({ action: 'CHANGE_TAB', data: { index, params } });
  }

  hideTabs(): void {
    this.emitters.$TabsAction.next({ action: 'HIDE_TABS', data: null });
  }

  showTabs(): void {
    this.emitters.$TabsAction.next({ action: 'SHOW_TABS', data: null });
  }
}
