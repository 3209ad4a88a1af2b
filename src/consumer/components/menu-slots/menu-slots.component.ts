/*
 * Shows the times of a menu and lets a row be changed or removed through a popover. The parent's
 * list is filtered into a local copy without the deleted slots. An edit is only reported, while a
 * removal must pass a minimum check and a question before the slot leaves the copy and the parent
 * hears of it.
 */
import { Component, type OnInit, booleanAttribute, inject, input, linkedSignal, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { Popovers } from '../../../navigation/popovers';
import type { IMenuSlot } from '../../interfaces/offer';
import { TimePipe } from '../../pipes/time.pipe';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { timeLimitOf } from '../../services/menus/menu-times';

export type MenuSlotEvent =
  /** `index` counts the rows that show. */
  | { action: 'EDIT'; data: [isEditing: true, hour: IMenuSlot['time'], index: number] }
  | { action: 'REMOVE'; data: IMenuSlot };

/** The times at which a menu is eaten at the kitchen. Whoever shows them changes the list. */
@Component({
  selector: 'menu-slots',
  imports: [IonIcon, TimePipe, TranslatePipe],
  templateUrl: './menu-slots.component.html',
  styleUrl: './menu-slots.component.scss',
})
export class MenuSlotsComponent implements OnInit {
  readonly slots = input.required<IMenuSlot[]>();
  /** The rows offer to change and to remove them. */
  readonly isAddingMenu = input(true, { transform: booleanAttribute });
  /** The times are those of a stored menu. */
  readonly isShowUtcTime = input(false, { transform: booleanAttribute });
  readonly onAction = output<MenuSlotEvent>();

  /**
   * Writable, so a removal shows at once, yet worked out anew whenever the parent hands in another
   * array. Changing `isDeleted` inside the same array does not refresh it.
   */
  protected readonly copySlots = linkedSignal(() => this.slots().filter(({ isDeleted }) => !isDeleted));
  private readonly popovers = inject(Popovers);
  private readonly srvAlert = inject(AlertService);

  ngOnInit() {
    // Writes into the parent's own slot objects, deleted ones included.
    for (const slot of this.slots()) slot.timeLimit = [timeLimitOf(slot)];
  }

  protected async moreAction(event: Event, slot: IMenuSlot, index: number): Promise<void> {
    const action = await this.popovers.open('MenuslotPopoverPage', event);
    // Any other result, such as a popover closed without a choice, changes nothing.
    if (action === 'EDIT') this.onAction.emit({ action, data: [true, slot.time, index] });
    else if (action === 'REMOVE') await this.confirmRemoveSlot(slot);
  }

  private async confirmRemoveSlot(slot: IMenuSlot): Promise<void> {
    // Counts the rows left, not the input: of two slots with one marked `isDeleted`, the other
    // can't be removed.
    if (this.copySlots().length <= 1) {
      this.srvAlert.tell('ONE_SLOT_NEEDED');
      return;
    }
    if (!(await isYes(this.srvAlert.confirmAlert('CONFIRM_WANT_TO_DELETE_SLOT')))) return;
    // Compares objects, not times, so a second slot at the same time stays.
    this.copySlots.update((slots) => slots.filter((shown) => shown !== slot));
    this.onAction.emit({ action: 'REMOVE', data: slot });
  }
}
