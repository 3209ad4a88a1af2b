import { Component, type OnInit, booleanAttribute, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IBusiness } from '../../interfaces/business';
import type { IHostOffer } from '../../interfaces/offer';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { slotsOf } from '../../services/menus/menu-times';
import { nextServing } from '../../services/menus/repost';
import { DeterminateProgressBarComponent } from '../determinate-progress-bar/determinate-progress-bar.component';
import { PhotoDirective } from '../photo/photo.directive';

export type MenuRowAction = 'OPEN_DETAILS' | 'EDIT' | 'OPEN_ACTION_SHEET' | 'REPOST_MENU';

export interface IMenuRowEvent {
  action: MenuRowAction;
  data: { offer: IHostOffer };
}

/** A menu in its host's list. */
@Component({
  selector: 'item-list-kitchen-menu',
  imports: [CurrencyMakerPipe, DeterminateProgressBarComponent, IonIcon, PhotoDirective, TimePipe, TranslatePipe],
  templateUrl: './item-list-kitchen-menu.component.html',
  styleUrl: './item-list-kitchen-menu.component.scss',
})
export class ItemListKitchenMenuComponent implements OnInit {
  readonly menu = input.required<IHostOffer>();
  readonly business = input.required<Pick<IBusiness, 'businessCurrency'>>();
  /** The menu belongs to the history. */
  readonly isExpired = input(false, { transform: booleanAttribute });
  readonly onAction = output<IMenuRowEvent>();

  ngOnInit() {
    const menu = this.menu();
    menu.offerSlots = slotsOf(menu);
    menu.initDate = nextServing(menu.offerSlots)?.dineInStart ?? menu.initDate;
  }

  protected action(action: MenuRowAction): void {
    this.onAction.emit({ action, data: { offer: this.menu() } });
  }
}
