import { Component } from '@angular/core';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/** A dine-in slot as the popover shows it. */
export interface PopoverSlot {
  _dineInStart: string;
  _dineInEnd: string;
  isDisabled?: boolean;
}

/** Explains the control that it points at, or offers dine-in slots and closes with the position of the chosen one. */
@Component({
  selector: 'page-popover',
  templateUrl: './popover.page.html',
  styleUrl: './popover.page.scss',
})
export class PopoverPage {
  text = '';
  menuSlots: PopoverSlot[] = [];

  protected readonly close = closePage<PageAnswer<'PopoverPage'>>();
}
