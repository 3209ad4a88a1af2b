import { Injectable } from '@angular/core';

export interface WheelOptions {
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

@Injectable({ providedIn: 'root' })
export class WheelPicker {
  /** The chosen row of each column; undefined if the user cancels. */
  show!: (options: WheelOptions) => Promise<WheelChoice[] | undefined>;
}
