import { Component } from '@angular/core';
import type { IHourOption } from '../../../consumer/interfaces/hour-option';

/** From which to which hour a menu is served or delivered. */
@Component({ selector: 'page-delivery-time-selector', template: '' })
export class DeliveryTimeSelectorPage {
  /** The earlier choice. */
  deliveryHours?: IHourOption[] | null;
  deliveryActive = false;
  /** Else the hours are those of the menu itself. */
  isForDelivery = false;
}
