/*
 * Lets a start and an end hour be picked on a wheel and hands them back to the opener. On init a
 * HourRange is built from the earlier choice; setTime then changes one end of it at a time, and
 * done checks it before closing. With isForDelivery the answer is the rows and the on/off flag,
 * else one slot with the rows beside it. The inputs are copied once, so they must be set before
 * ngOnInit.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import { Constants } from '../../../consumer/services/backend/constants';
import { HourWheel } from '../../../consumer/services/dialogs/hour-wheel';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { slotBetween } from '../../../consumer/services/menus/menu-times';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';
import { HourRange } from './hour-range';

/** Uncalled: from which to which hour a menu is served or delivered. */
@Component({
  selector: 'page-delivery-time-selector',
  imports: [IonContent, IonIcon, TranslatePipe],
  templateUrl: './delivery-time-selector.page.html',
  styleUrl: './delivery-time-selector.page.scss',
})
export class DeliveryTimeSelectorPage implements OnInit {
  /** The earlier choice. */
  deliveryHours?: IHourOption[] | null;
  deliveryActive = false;
  /** Else the hours are those of the menu itself. */
  isForDelivery = false;

  protected range = new HourRange();
  protected timeOn = false;
  protected readonly back = closePage<PageAnswer<'DeliveryTimeSelectorPage'>>();
  private readonly wheel = inject(HourWheel);
  private readonly srvToast = inject(ToastService);

  ngOnInit(): void {
    this.range = new HourRange(this.deliveryHours);
    this.timeOn = this.deliveryActive;
  }

  protected async setTime(time: 'start-time' | 'end-time'): Promise<void> {
    const { range } = this;
    if (time === 'start-time') {
      const start = await this.wheel.choose('DELIVER_AT', Constants.hours, range.start);
      if (start) range.setStart(start);
    } else {
      // The wheel opens two hours after the start, whatever end was set before: a start of 14
      // gives 16. Without a start this does nothing, and the wheel gets no preset.
      range.setEndDefaultTime();
      const end = await this.wheel.choose('DELIVER_AT', Constants.hours, range.start && range.end);
      // The start is tested first because setEnd also answers false when there is none, and the
      // toast would then give the wrong reason.
      if (end && range.start && !range.setEnd(end)) this.srvToast.say('END_TIME_MUST_BE_AFTER_START_TIME');
    }
  }

  protected done(): void {
    const { start, end, rows } = this.range;
    if (!start || !end) {
      this.srvToast.say(this.isForDelivery ? 'PLEASE_SELECT_DELIVERY_TIME' : 'PLEASE_SELECT_TIME_FOR_MENU');
    } else if (start === end) {
      // setStart keeps an end that equals the new start, such as 20 until 20, so an empty range
      // can get this far.
      this.srvToast.say('END_TIME_MUST_BE_AFTER_START_TIME');
    } else if (this.isForDelivery) {
      void this.back({ data: rows, isDeliverable: this.timeOn });
    } else {
      const description = `${start.formattedTime}-${end.formattedTime}`;
      void this.back({ data: [slotBetween(start, end, description)], deliveryHours: rows });
    }
  }
}
