/*
 * Shows three pages in a tab frame, to try how tabs keep their pages apart.
 */
import { Component } from '@angular/core';
import { type Tab, TabFrame } from '../navigation/tab-frame';

@Component({
  selector: 'app-try-tabs-page',
  imports: [TabFrame],
  template: `<app-tab-frame [tabs]="tabs" />`,
})
export class TryTabsPage {
  /**
   * The first two tabs open the same page but get separate record objects, so counting in one does
   * not change the other.
   */
  protected readonly tabs: Tab[] = [
    { label: 'One', icon: 'home', page: 'TryPage', params: { title: 'One', record: { count: 1 } } },
    { label: 'Two', icon: 'menu', page: 'TryPage', params: { title: 'Two', record: { count: 1 } } },
    { label: 'Dialogs', icon: 'card', page: 'TryDialogsPage' },
  ];
}
