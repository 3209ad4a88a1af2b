import { Component } from '@angular/core';

/** Whether a menu is shared at the table. */
@Component({ selector: 'page-select-menu-style', template: '' })
export class SelectMenuStylePage {
  preSelect?: string;
  /** Only explains the styles. */
  viewOnly = false;
}
