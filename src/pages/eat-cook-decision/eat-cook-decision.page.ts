import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { Markers } from '../../consumer/services/state/markers';
import { NavStack } from '../../navigation/nav-stack';

/**
 * Uncalled: the older first choice, which the entry page has replaced: to the dishes, or to the home chefs and
 * becoming one.
 */
@Component({
  selector: 'app-eat-cook-decision-page',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content [forceOverscroll]="false">
      <div class="empty-state filling">
        <img src="assets/pictures/logo-mark.svg" width="150" height="150" alt="Kitchnest" />
        <h1 class="heading" [innerHTML]="'ORDER_PICK_UP_FROM_NEARBY_KITCHENS' | translate"></h1>
        <button class="button" type="button" (click)="choose('eat')">{{ 'CONTINUE_AS_CUST' | translate }}</button>
        <button class="button outline" type="button" (click)="choose('cook')">
          {{ 'BECOME_HOME_COOK' | translate }}
        </button>
      </div>
    </ion-content>
  `,
})
export class EatCookDecisionPage {
  private readonly markers = inject(Markers);
  private readonly stack = inject(NavStack);

  protected choose(wantTo: 'eat' | 'cook'): void {
    // Else the start into host mode would ask for a first choice again.
    this.markers.setCategoriesFirstTime(true).catch(() => undefined);
    void this.stack.setRoot('TabsPage', { wantTo });
  }
}
