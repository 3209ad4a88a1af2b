/*
 * Lets the user pick one value for each of two questions and closes with both. The questions are
 * data: a row's field names the property that a tap overwrites, and the same property tells which
 * row is chosen. Defaults are set once at the start, unless the opener asks for its own values to
 * stay.
 */
import { Component, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { EOrderBy, EViewBy } from '../../consumer/interfaces/enums';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/** Uncalled: chooses the order and the layout of the dishes, and hands both back. */
@Component({
  selector: 'page-offers-filter',
  imports: [IonContent, IonIcon, TranslatePipe],
  templateUrl: './offers-filter.page.html',
  styleUrl: './offers-filter.page.scss',
})
export class OffersFilterPage implements OnInit {
  /** Start from the opener's values, also where it has none. */
  preselect = false;
  /**
   * A plain string, not the enum: an opener may pass an order that has no row here, and apply
   * hands it back unchanged if the user doesn't choose another.
   */
  orderby!: string;
  viewType!: EViewBy | null;

  protected readonly questions = [
    {
      field: 'orderby',
      title: 'SORT_BY',
      options: [
        { value: EOrderBy.NEWEST, text: 'NEWEST' },
        { value: EOrderBy.NEAREST, text: 'NEAREST' },
      ],
    },
    {
      field: 'viewType',
      title: 'VIEW_AS',
      options: [
        { value: EViewBy.GRID, text: 'GRID_VIEW' },
        { value: EViewBy.LIST, text: 'LIST_VIEW' },
      ],
    },
  ] as const;
  protected readonly close = closePage<PageAnswer<'OffersFilterPage'>>();

  ngOnInit(): void {
    // With preselect even missing values stay missing, so no default is chosen behind the opener's
    // back.
    if (this.preselect) return;
    this.orderby = EOrderBy.NEWEST;
    this.viewType = EViewBy.GRID;
  }

  protected choose(field: 'orderby' | 'viewType', value: string): void {
    Object.assign(this, { [field]: value });
  }

  protected apply(): void {
    void this.close({ orderby: this.orderby, viewType: this.viewType });
  }
}
