import { DOCUMENT, Injectable, inject } from '@angular/core';
import type { PageParams } from '../../../navigation/pages';
import { Emitters } from './emitters';

/** Commands to the customer's tab frame. */
@Injectable({ providedIn: 'root' })
export class Tabs {
  private readonly emitters = inject(Emitters);
  private readonly document = inject(DOCUMENT);

  selectTab(index: number, params?: PageParams): void {
    this.emitters.$TabsAction.next({ action: 'CHANGE_TAB', data: { index, params } });
  }

  hideTabs(): void {
    this.emitters.$TabsAction.next({ action: 'HIDE_TABS', data: null });
  }

  showTabs(): void {
    // The host's frame hides its tab bar with this class while the keyboard is open.
    this.document.querySelectorAll('ion-tab-bar').forEach((bar) => bar.classList.remove('d-none'));
    this.emitters.$TabsAction.next({ action: 'SHOW_TABS', data: null });
  }
}
