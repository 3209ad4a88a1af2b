import { Injectable, inject } from '@angular/core';
import { Overlays } from '../navigation/overlays';

interface WheelOptions {
  title: string;
  /** The labels of each column's rows. */
  columns: string[][];
  /** The label on which each column starts; its first row if missing. */
  presets?: (string | undefined)[];
  cancelText: string;
  selectText: string;
}

export interface WheelChoice {
  label: string;
  index: number;
}

/** Drawn by the app everywhere: what phones offer of their own only picks dates. */
@Injectable({ providedIn: 'root' })
export class WheelPicker {
  private readonly overlays = inject(Overlays);

  /** The chosen row of each column; undefined if the user cancels. */
  async show(options: WheelOptions): Promise<WheelChoice[] | undefined> {
    const { WheelSheet } = await import('./wheel-sheet.component');
    return this.overlays.sheet(WheelSheet, options.title, options);
  }
}
