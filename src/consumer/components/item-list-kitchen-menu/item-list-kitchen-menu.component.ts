/*
 * Draws a host's menu as a row and reports the taps on it through `onAction`, without carrying
 * them out. On start it works out the serving slots and the next date and writes them into the
 * menu object it was given, so whoever holds that object sees them too. It may also start a short
 * timer for a hint at the edit button, which ends with the row.
 */
import {
  Component,
  type ElementRef,
  type OnDestroy,
  type OnInit,
  booleanAttribute,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Profile } from '../../../platform/profile';
import type { IBusiness } from '../../interfaces/business';
import type { IHostOffer } from '../../interfaces/offer';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { PopoverService } from '../../services/dialogs/popover.service';
import { slotsOf } from '../../services/menus/menu-times';
import { nextServing } from '../../services/menus/repost';
import { DeterminateProgressBarComponent } from '../determinate-progress-bar/determinate-progress-bar.component';
import { PhotoDirective } from '../photo/photo.directive';

/** Uncalled: "SHARE_DEAL". No control of the row sends it. */
type MenuRowAction = 'OPEN_DETAILS' | 'EDIT' | 'OPEN_ACTION_SHEET' | 'REPOST_MENU' | 'SHARE_DEAL';

/**
 * `offer` is the row's own menu object, including the slots and date that were filled in on start.
 */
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
export class ItemListKitchenMenuComponent implements OnInit, OnDestroy {
  readonly menu = input.required<IHostOffer>();
  readonly business = input.required<Pick<IBusiness, 'businessCurrency'>>();
  /** The menu belongs to the history. */
  readonly isExpired = input(false, { transform: booleanAttribute });
  /** Points at the edit button, once, if the menu is one of today's. */
  readonly isShowToolTip = input(false, { transform: booleanAttribute });
  readonly onAction = output<IMenuRowEvent>();

  /**
   * Found only once the view is drawn, so it must not be read in `ngOnInit`; the hint reads it
   * later, from its timer.
   */
  private readonly moreOptions = viewChild.required<ElementRef<HTMLElement>>('moreOptions');
  private readonly isAndroid = inject(Profile).isAndroid;
  private readonly srvPopover = inject(PopoverService);
  private readonly translate = inject(TranslateService);
  private toolTip?: ReturnType<typeof setTimeout>;

  ngOnInit() {
    const menu = this.menu();
    // The slots come first, because the next serving is looked up among them.
    menu.offerSlots = slotsOf(menu);
    // Without a next serving, or without a dine-in start in it, the menu keeps the date it had.
    menu.initDate = nextServing(menu.offerSlots)?.dineInStart ?? menu.initDate;
    const hasHint = this.isShowToolTip() && menu.isTodayMenuItem && !this.isAndroid;
    // The wait lets the row be drawn before the popover is anchored to its button.
    if (hasHint) this.toolTip = setTimeout(() => this.showToolTip(), 400);
  }

  ngOnDestroy() {
    // A row that goes away within the 400 ms must not open a popover on a button that is gone.
    // Without a timer this does nothing.
    clearTimeout(this.toolTip);
  }

  protected action(action: MenuRowAction): void {
    this.onAction.emit({ action, data: { offer: this.menu() } });
  }

  private showToolTip(): void {
    const text: string = this.translate.instant('ADD_MORE_ITEMS_FOR_MENU');
    void this.srvPopover.showPopover(this.moreOptions().nativeElement, undefined, text);
  }
}
