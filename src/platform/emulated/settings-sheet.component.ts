import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../navigation/close-page';
import type { Permission } from '../permissions';

const ROWS: { permission: Permission; label: string; icon: string }[] = [
  { permission: 'location', label: 'LOCATION', icon: 'location-outline' },
  { permission: 'notifications', label: 'NOTIFICATIONS', icon: 'notifications-outline' },
  { permission: 'camera', label: 'CAMERA', icon: 'camera-outline' },
  { permission: 'photos', label: 'PHOTOS', icon: 'images-outline' },
];

/** The app's page in the system settings of the emulated phone. */
@Component({
  selector: 'app-settings-sheet',
  imports: [IonIcon, IonToggle, TranslatePipe],
  template: `
    <div class="sheet">
      <h2 class="heading">{{ 'SETTINGS' | translate }}: {{ 'KITCHNEST' | translate }}</h2>
      <div class="rows with-icons">
        @for (row of rows; track row.permission) {
          <div class="row">
            <ion-icon [name]="row.icon" aria-hidden="true" />
            <ion-toggle
              class="row-text"
              justify="space-between"
              [checked]="allowed.has(row.permission)"
              (ionChange)="change(row.permission, $event.detail.checked)"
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
  allowed = new Set<Permission>();
  change!: (permission: Permission, isAllowed: boolean) => void;

  protected readonly rows = ROWS;
  protected readonly close = closePage();
}
