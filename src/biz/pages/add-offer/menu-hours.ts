import { dayjs, fromServer } from '../../../base/dates';
import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import type { IHostOffer, IMenuSlot } from '../../../consumer/interfaces/offer';
import { Constants } from '../../../consumer/services/backend/constants';
import { hoursOf, slotBetween, slotsOf, slotsToday, todayAt } from '../../../consumer/services/menus/menu-times';
import type { MenuTimings } from '../../../navigation/page-answers';

interface IServing {
  startDate: string;
  endDate: string;
  isDeliverable: boolean;
  /** Only of a menu that is delivered. */
  deliveryEndTime?: string;
}

/** When a menu of this editor is served, ordered and delivered. What ends, ends a minute before the hour. */
export class MenuHours {
  /** The common table has no midnight. */
  readonly hours: readonly IHourOption[];
  orderBefore: IHourOption;
  deliveryStartsAfter: IHourOption;
  dineInTime: { start?: IHourOption; end?: IHourOption } = {};
  offerSlots: IMenuSlot[];
  /** As the slot editor handed them back, with those that the server is to drop. */
  originalSLotsArr: IMenuSlot[] = [];
  deliveryHours: IHourOption[] | null;

  constructor(midnight: string, stored?: IHostOffer) {
    this.hours = [...Constants.hours, { time: '24', formattedTime: midnight }];
    this.orderBefore = this.rowOf(stored?.orderBeforeTime) ?? this.hours[10];
    this.deliveryStartsAfter = this.rowOf(stored?.deliveryStartsAfter) ?? this.hours[11];
    if (stored) {
      this.offerSlots = changeSlotTime(slotsOf(stored));
      this.deliveryHours = hoursOf(stored.deliveryHours);
    } else {
      this.dineInTime = { start: this.hours[10], end: this.hours[21] };
      this.offerSlots = [this.slotOfDineInTime()];
      this.deliveryHours = this.hours.slice(10, 22);
    }
  }

  /** The label of the hour at which the menu begins; none for midnight. */
  get startLabel(): string | undefined {
    const [first] = this.offerSlots;
    return first && this.rowOf(fromServer(first.dineInStart).format('HH'))?.formattedTime;
  }

  /** Two hours from now, or late in the evening as soon as it can. A stored menu keeps its slots. */
  setDineInTime(isEditing: boolean): void {
    const [first] = this.offerSlots;
    const hour = isEditing && first ? fromServer(first.dineInStart).hour() : Math.min(dayjs().hour() + 2, 23);
    this.startDineIn(this.hours[Math.max(hour, 1) - 1]);
    if (!isEditing) this.offerSlots = [this.slotOfDineInTime()];
  }

  /** Two hours long, as far as the day goes. */
  startDineIn(start: IHourOption): void {
    const index = this.hours.indexOf(start);
    this.dineInTime = { start, end: this.hours[index + 2] ?? this.hours[index + 1] };
  }

  slotOfDineInTime(): IMenuSlot {
    const { start, end } = this.dineInTime;
    return slotBetween(start!, end!, start!.formattedTime);
  }

  onOrderBeforeChange(row: IHourOption): void {
    this.orderBefore = row;
    this.deliveryStartsAfter = this.hours[this.hours.indexOf(row) + 1] ?? row;
  }

  /** The one slot takes the place of all others. */
  setTimings({ data: [slot], deliveryHours }: MenuTimings, isEditing: boolean): void {
    this.deliveryHours = deliveryHours;
    this.offerSlots = [isEditing ? { ...slot, id: this.offerSlots[0]?.id, isDeleted: false } : slot];
    this.originalSLotsArr = [];
  }

  setSlots(slots: IMenuSlot[]): void {
    this.originalSLotsArr = structuredClone(slots);
    this.offerSlots = slots.filter(({ isDeleted }) => !isDeleted);
    const start = this.rowOf(String(this.offerSlots[0]?.time).padStart(2, '0'));
    if (start) this.startDineIn(start);
  }

  /** The key of what is missing. */
  findFault(isDeliverable: boolean): string | undefined {
    if (!this.offerSlots[0]?.dineInStart) return 'ADD_TIME_FOR_MENU';
    return isDeliverable && !this.deliveryHours?.length ? 'PLEASE_SELECT_DELIVERY_TIME' : undefined;
  }

  /** When the menu is on offer today: from the earlier start to the later end. */
  servingToday(isDeliverable: boolean): IServing {
    const slots = slotsToday(this.offerSlots);
    const startDate = slots[0].dineInStart;
    const endDate = slots.at(-1)!.dineInEnd;
    if (!isDeliverable) return { startDate, endDate, isDeliverable };

    const deliveryStart = todayAt(Number(this.deliveryHours![0].time)).toISOString();
    const deliveryEndTime = todayAt(Number(this.deliveryHours!.at(-1)!.time), -1).toISOString();
    return {
      startDate: startDate < deliveryStart ? startDate : deliveryStart,
      endDate: endDate > deliveryEndTime ? endDate : deliveryEndTime,
      isDeliverable,
      deliveryEndTime,
    };
  }

  rowOf(time?: string): IHourOption | undefined {
    return this.hours.find((row) => row.time === time);
  }
}

/** Today, from a whole hour on. */
function changeSlotTime(slots: IMenuSlot[]): IMenuSlot[] {
  return slotsToday(slots)
    .map((slot) => ({ ...slot, dineInStart: todayAt(fromServer(slot.dineInStart).hour()).toISOString() }))
    .sort((one, other) => one.dineInStart.localeCompare(other.dineInStart));
}
