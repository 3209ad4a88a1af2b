import { Component } from '@angular/core';
import type { IMenuSlot } from '../../../consumer/interfaces/offer';

/** The times at which guests can eat a menu at the kitchen. */
@Component({ selector: 'page-menu-slots', template: '' })
export class MenuSlotsPage {
  menuSlots!: IMenuSlot[];
  /** The slots are those of a stored menu. */
  isMenuSlotsEditing = false;
}
