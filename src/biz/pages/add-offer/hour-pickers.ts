/*
 * Connects the menu being edited with the dialogs that ask for its hours. The current hours come
 * from EditedMenu, a wheel or a page is shown, and the answer goes back through MenuHours; without
 * an answer there is nothing to write. The dine-in wheels change dineInTime, while the pages
 * replace the slots. Pages also renew the label of the dineInTime row.
 */
import { Injectable, inject } from '@angular/core';
import { dayjs, fromServer } from '../../../base/dates';
import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import { HourWheel } from '../../../consumer/services/dialogs/hour-wheel';
import { Modals } from '../../../navigation/modals';
import { EditedMenu } from './edited-menu';

/** Asks the host for the menu's hours, on wheels or on pages of their own. */
@Injectable()
export class HourPickers {
  private readonly menu = inject(EditedMenu);
  private readonly modals = inject(Modals);
  private readonly wheel = inject(HourWheel);

  async deliveryTimeSelector(): Promise<void> {
    const { hours, offerData, isEditing } = this.menu;
    const { deliveryHours } = hours;
    const deliveryActive = offerData.isDeliverable;
    const choice = await this.modals.open('DeliveryTimeSelectorPage', { deliveryHours, deliveryActive });
    // The page may close with nothing, or with an answer that lacks delivery hours; neither
    // changes the menu.
    if (!choice || !('deliveryHours' in choice)) return;
    hours.setTimings(choice, isEditing);
    // The first slot is the one that setTimings keeps, so its description names the row.
    this.menu.setOption('dineInTime', choice.data[0].description);
  }

  /** Uncalled: */
  async openOrderBeforeSelector(): Promise<void> {
    const row = await this.wheel.choose('ORDER_BEFORE', this.menu.hours.hours);
    // Moves the start of delivery as well, to the hour after the chosen one.
    if (row) this.menu.hours.onOrderBeforeChange(row);
  }

  /** Uncalled: */
  async openDeliveryAfterSelector(): Promise<void> {
    const row = await this.wheel.choose('DELIVERY_STARTS_AT', this.menu.hours.hours);
    if (row) this.menu.hours.deliveryStartsAfter = row;
  }

  /** Uncalled: proposes a time to eat at the kitchen. */
  setDineInTime(): void {
    const { hours, isEditing } = this.menu;
    hours.setDineInTime(isEditing);
    this.menu.setOption('dineInTime', hours.dineInTime.start?.formattedTime);
  }

  /** Uncalled: offers the hours from the next full one on. */
  async selectDineInStart(): Promise<void> {
    const { hours } = this.menu;
    // Two digits, as in the rows, so that comparing text puts the hours in order. After 11 PM this
    // is 00, and the rows from 01 on are offered.
    const next = dayjs().add(1, 'hour').format('HH');
    const start = await this.showHourSelector('START_TIME', ({ time }) => time >= next && time !== '24');
    if (start) hours.startDineIn(start);
  }

  /** Uncalled: */
  async selectDineInEnd(): Promise<void> {
    const { dineInTime } = this.menu.hours;
    const { start } = dineInTime;
    // An end is measured against the start, so there is nothing to offer before one is set.
    if (!start) return;
    const end = await this.showHourSelector('END_TIME', ({ time }) => time > start.time);
    if (end) dineInTime.end = end;
  }

  /** Uncalled: several times to eat at the kitchen. */
  async selectSlots(): Promise<void> {
    const { hours, isEditing } = this.menu;
    if (isEditing && !hours.offerSlots.length) return;
    // A single slot of a new menu is built again from dineInTime, because the wheels change that
    // and not the slots.
    if (!isEditing && hours.offerSlots.length === 1) hours.offerSlots = [hours.slotOfDineInTime()];
    const menuSlots = hours.offerSlots;
    const slots = await this.modals.open('MenuSlotsPage', { menuSlots, isMenuSlotsEditing: isEditing });
    if (!slots) return;
    // Must come before the label is read: it moves dineInTime to the first slot that is left.
    hours.setSlots(slots);
    const option = this.menu.optionOf('dineInTime');
    if (option && hours.offerSlots.length) option.defaultValue = hours.dineInTime.start?.formattedTime ?? '';
  }

  /**
   * Shows the rows that pass the test, preset to the local hour at which the stored menu starts.
   * There is no preset without a stored menu, nor for a start at midnight, which reads 00 and has
   * no row.
   */
  private showHourSelector(title: string, isOffered: (row: IHourOption) => boolean): Promise<IHourOption | undefined> {
    const { hours, stored } = this.menu;
    const preset = stored && hours.rowOf(fromServer(stored.startDate).format('HH'));
    return this.wheel.choose(title, hours.hours.filter(isOffered), preset);
  }
}
