/*
 * Lets the customer choose one of three sort orders for the kitchens. A tap on a row only changes
 * the order held here; the tick closes the page with it as the answer, while the exit in the head
 * closes without one, so the choice is dropped.
 */
import { Component, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';
import { PageHead } from '../../components/page-head/page-head.component';
import { EOrderBy } from '../../interfaces/enums';

/** The order of the list of kitchens. */
@Component({
  selector: 'page-places-filter',
  imports: [IonContent, IonIcon, PageHead, TranslatePipe],
  template: `
    <header pageHead="FILTERS" exit="CLOSE" (closed)="close()">
      <button type="button" class="icon-button" [attr.aria-label]="'APPLY' | translate" (click)="close({ orderby })">
        <ion-icon name="gw-tick" aria-hidden="true" />
      </button>
    </header>
    <ion-content>
      <div class="inset">
        <h2 class="heading question" id="sort-kitchens">{{ 'SORT_BY' | translate }}</h2>
        <div class="rows with-icons" role="radiogroup" aria-labelledby="sort-kitchens">
          @for (option of options; track option.value) {
            <button
              type="button"
              class="row"
              role="radio"
              [attr.aria-checked]="option.value === orderby"
              (click)="orderby = option.value"
            >
              <i class="mark"></i>
              <span class="row-text">{{ option.text | translate }}</span>
            </button>
          }
        </div>
      </div>
    </ion-content>
  `,
})
export class PlacesFilterPage implements OnInit {
  /** Starts from the opener's order. */
  preselect = false;
  /**
   * Typed as a plain string because 'name' isn't taken from the enum as the other two values are.
   */
  orderby: string = EOrderBy.NEWEST;

  protected readonly options = [
    { value: EOrderBy.NEWEST, text: 'NEWEST' },
    { value: EOrderBy.NEAREST, text: 'NEAREST' },
    { value: 'name', text: 'NAME' },
  ];
  protected readonly close = closePage<PageAnswer<'PlacesFilterPage'>>();

  ngOnInit() {
    // An order handed in by the opener counts only together with the flag: 'name' stays 'name'
    // when the flag is set, and otherwise becomes NEWEST.
    if (!this.preselect) this.orderby = EOrderBy.NEWEST;
  }
}
