import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import { closePage } from '../../navigation/close-page';
import { RulesChecklistComponent } from './rules-checklist.component';

/** Uncalled: what there is to know about a kitchen's dining room, to read before a booking. */
@Component({
  selector: 'page-kitchen-about-review',
  imports: [IonContent, IonIcon, RulesChecklistComponent, TranslatePipe],
  template: `
    <ion-content>
      <header class="page-head">
        <button type="button" class="icon-button" [attr.aria-label]="'CLOSE' | translate" (click)="close()">
          <ion-icon name="close-outline" aria-hidden="true" />
        </button>
      </header>
      <div class="inset">
        <rules-checklist group="ABOUT" [name]="place.name" [rules]="place.parseBusinessRules ?? []" />
      </div>
    </ion-content>
  `,
})
export class KitchenAboutReviewPage {
  /** A kitchen whose rules are parsed already. */
  place: { name?: string; parseBusinessRules?: IHouseRule[] } = {};

  protected readonly close = closePage();
}
