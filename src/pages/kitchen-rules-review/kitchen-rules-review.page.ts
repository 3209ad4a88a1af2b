import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import { closePage } from '../../navigation/close-page';
import { RulesChecklistComponent } from './rules-checklist.component';

/** Uncalled: the rules of a kitchen, to read before a booking. */
@Component({
  selector: 'page-kitchen-rules-review',
  imports: [IonContent, IonIcon, RulesChecklistComponent, TranslatePipe],
  template: `
    <header class="page-head">
      <button type="button" class="icon-button" [attr.aria-label]="'CLOSE' | translate" (click)="close()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    </header>
    <ion-content>
      <div class="inset">
        @let name = place.name || place.businessName;
        <rules-checklist group="RULE" [name]="name" [rules]="place.parseBusinessRules ?? []" />
        @if (showKitchenAbout) {
          <hr />
          <rules-checklist group="ABOUT" [name]="name" [rules]="place.parseBusinessRules ?? []" />
        }
      </div>
    </ion-content>
  `,
  styles: `
    hr {
      block-size: 1px;
      margin-block: var(--space-3);
      background: var(--line);
    }
  `,
})
export class KitchenRulesReviewPage {
  /** A kitchen or a menu of it, whose rules are parsed already. */
  place: { name?: string; businessName?: string; parseBusinessRules?: IHouseRule[] } = {};
  /** What there is to know about the dining room follows. */
  showKitchenAbout = false;

  protected readonly close = closePage();
}
