/*
 * Shows a switch for each permission and hands every change straight to whoever opened the sheet.
 * It stores nothing itself: the opener passes in which switches are on and a function that keeps
 * the changes. The button only closes the sheet, as there is nothing left to save by then.
 */
import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../navigation/close-page';
import type { Permission } from '../permissions';
import { Profile } from '../profile';

/** "phone": the phone measures its position at all. */
export type Switch = Permission | 'phone';

/**
 * Each name is also the key under which the answer is kept, so renaming one would lose its kept
 * answer.
 */
const ROWS: { name: Switch; label: string; icon: string }[] = [
  { name: 'location', label: 'LOCATION', icon: 'location-outline' },
  { name: 'notifications', label: 'NOTIFICATIONS', icon: 'notifications-outline' },
  { name: 'camera', label: 'CAMERA', icon: 'camera-outline' },
  { name: 'photos', label: 'PHOTOS', icon: 'images-outline' },
];
/**
 * Without the const assertion the name would widen to string and no longer fit the Switch that the
 * template passes on.
 */
const PHONE = { name: 'phone' as const, label: 'LOCATION_OF_THE_PHONE', icon: 'navigate-outline' };

/** The app's page in the system settings of the emulated phone. */
@Component({
  selector: 'app-settings-sheet',
  imports: [IonIcon, IonToggle, TranslatePipe],
  template: `
    <div class="sheet">
      <h2 class="heading">{{ 'SETTINGS' | translate }}: {{ 'KITCHNEST' | translate }}</h2>
      <div class="rows with-icons">
        @for (row of rows; track row.name) {
          <div class="row">
            <ion-icon [name]="row.icon" aria-hidden="true" />
            <ion-toggle
              class="row-text"
              justify="space-between"
              [checked]="on.has(row.name)"
              (ionChange)="change(row.name, $event.detail.checked)"
            >
              {{ row.label | translate }}
            </ion-toggle>
          </div>
        }
      </div>
      <button type="button" class="button wide" (click)="close()">{{ 'DONE' | translate }}</button>
    </div>
  `,
})
export class SettingsSheet {
  /**
   * Gives the toggles their state at opening; a change is not written back to it.
   */
  on = new Set<Switch>();
  /**
   * Has no default, so the opener must pass it along.
   */
  change!: (name: Switch, isOn: boolean) => void;

  /** The app never asks an iPhone about the last one. */
  protected readonly rows = inject(Profile).isIos ? ROWS : [...ROWS, PHONE];
  protected readonly close = closePage();
}
