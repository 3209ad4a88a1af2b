import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** In place of a list that did not arrive: its arrow asks to pull the page down. */
@Component({
  selector: 'load-failed',
  host: { class: 'empty-state compact failed' },
  imports: [IonIcon, TranslatePipe],
  template: `
    <span class="icon-ground"><ion-icon name="arrow-down-outline" aria-hidden="true" /></span>
    <p>{{ 'GENERAL_ERROR' | translate }}</p>
  `,
})
export class LoadFailed {}
