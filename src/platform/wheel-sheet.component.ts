import { Component, type OnInit } from '@angular/core';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { closePage } from '../navigation/close-page';
import type { WheelChoice } from './wheel-picker';

@Component({
  selector: 'app-wheel-sheet',
  imports: [IonPicker, IonPickerColumn, IonPickerColumnOption],
  template: `
    <div class="sheet">
      <div class="sheet-bar">
        <button type="button" (click)="close()">{{ cancelText }}</button>
        <span>{{ title }}</span>
        <button type="button" (click)="select()">{{ selectText }}</button>
      </div>
      <ion-picker [style.--columns]="columns.length">
        @for (labels of columns; track $index; let column = $index) {
          <ion-picker-column
            [attr.aria-label]="label"
            [value]="positions[column]"
            (ionChange)="positions[column] = +($event.detail.value ?? 0)"
          >
            @for (label of labels; track $index) {
              <ion-picker-column-option [value]="$index">
                <bdi>{{ label }}</bdi>
              </ion-picker-column-option>
            }
          </ion-picker-column>
        }
      </ion-picker>
    </div>
  `,
  styleUrl: './wheel-sheet.component.scss',
})
export class WheelSheet implements OnInit {
  title = '';
  columns: string[][] = [];
  presets: (string | undefined)[] = [];
  cancelText = '';
  selectText = '';

  /** Ionic notices the name of a column only once the column stands. */
  protected label?: string;
  protected positions: number[] = [];
  protected readonly close = closePage<WheelChoice[]>();

  ngOnInit() {
    this.positions = this.columns.map((labels, column) => Math.max(0, labels.indexOf(this.presets[column] ?? '')));
  }

  ionViewDidEnter() {
    this.label = this.title;
  }

  protected select(): void {
    const choices: WheelChoice[] = this.positions.map((index, column) => ({
      index,
      label: this.columns[column][index],
    }));
    void this.close(choices);
  }
}
