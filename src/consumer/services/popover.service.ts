import { Injectable } from '@angular/core';

/** A slot as the popover shows it. */
export interface PopoverSlot {
  _dineInStart: string;
  _dineInEnd: string;
  isDisabled?: boolean;
}

@Injectable({ providedIn: 'root' })
export class PopoverService {
  /** Once it is closed, the flag of this name in the user's `showPopover` is set. */
  showPopover!: (anchor: Element, flagName?: string) => Promise<void>;
  /** Once it is closed, the flag of this name in the user's `config` is set. */
  showScanPopover!: (anchor: Element, flagName?: string) => Promise<void>;
  showTimeSelector!: (anchor: Element, slots: PopoverSlot[], callback?: (index?: number) => void) => Promise<void>;
}
