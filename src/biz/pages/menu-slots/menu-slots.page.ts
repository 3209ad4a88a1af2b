/*
 * Lets a host add, move and remove the times of a menu in a working copy, and closes with the
 * result. Events from the list of slots either remove one or open the hour wheel, whose choice is
 * checked against the other starts before the copy changes. Nothing reaches the caller until the
 * page is done.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { MenuSlotsComponent, type MenuSlotEvent } from '../../../consumer/components/menu-slots/menu-slots.component';
import type { IMenuSlot } from '../../../consumer/interfaces/offer';
import { Constants } from '../../../consumer/services/backend/constants';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HourWheel } from '../../../consumer/services/dialogs/hour-wheel';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';
import { DineInSlots } from './dine-in-slots';

/**
 * Uncalled: the times at which guests can eat a menu at the kitchen. Hands back the slots, removed ones of a stored
 * menu too.
 */
@Component({
  selector: 'page-menu-slots',
  imports: [IonContent, IonIcon, MenuSlotsComponent, TranslatePipe],
  templateUrl: './menu-slots.page.html',
})
export class MenuSlotsPage implements OnInit {
  menuSlots: IMenuSlot[] = [];
  /** The slots are those of a stored menu. */
  isMenuSlotsEditing = false;

  protected menuSlotes!: DineInSlots;
  protected readonly close = closePage<PageAnswer<'MenuSlotsPage'>>();
  private readonly wheel = inject(HourWheel);
  private readonly srvAlert = inject(AlertService);

  /**
   * In the constructor the two fields above would still hold their defaults, so the copy is made
   * here.
   */
  ngOnInit(): void {
    this.menuSlotes = new DineInSlots(this.menuSlots, this.isMenuSlotsEditing);
  }

  protected actionCalled({ action, data }: MenuSlotEvent): void {
    // With REMOVE the data is the slot itself. Otherwise its third entry is an index into the
    // slots shown, not into the full list, which also holds deleted ones.
    if (action === 'REMOVE') this.menuSlotes.remove(data);
    else void this.selectDineInStart(this.menuSlotes.shown[data[2]]);
  }

  /** Of a new slot, or anew of this one. */
  protected async selectDineInStart(slot?: IMenuSlot): Promise<void> {
    // The time is text after a move and a number after an add, hence the conversion here and in
    // the search below.
    const hour = Number(slot ? slot.time : new Date().getHours());
    const preset = Constants.hours.find(({ time }) => Number(time) === hour);
    const start = await this.wheel.choose('START_TIME', Constants.hours, preset);
    if (!start) return;
    // The slot being moved is left out of the check, or its own start would keep it from going
    // from 14 to 15.
    if (!this.menuSlotes.isFree(start, slot)) this.srvAlert.tell('ALREADY_SLOT_PRESENT');
    else if (slot) this.menuSlotes.move(slot, start);
    else this.menuSlotes.add(start);
  }

  protected done(): void {
    void this.close(this.menuSlotes.handBack());
  }
}
