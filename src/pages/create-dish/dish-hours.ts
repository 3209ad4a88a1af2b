import { fromServer } from '../../base/dates';
import type { IHourOption } from '../../consumer/interfaces/hour-option';
import type { IHostOffer, IMenuSlot } from '../../consumer/interfaces/offer';
import { Constants } from '../../consumer/services/backend/constants';
import { hoursOf, slotsOf, slotsToday, todayAt } from '../../consumer/services/menus/menu-times';

type Answer = 'YES' | 'NO';

interface IServing {
  startDate: string;
  endDate: string;
  isDeliverable: boolean;
  /** Only of a dish that is delivered. */
  deliveryEndTime?: string;
}

const hours = Constants.hours;
const [FIRST, LAST] = [hours[10], hours[21]];

/** From when to when a dish can be picked up, and from when to when it is delivered. */
export class DishHours {
  pickupSegment: Answer;
  deliverySegment: Answer = 'NO';
  /** Of the delivery. */
  startTime = FIRST;
  endTime = LAST;
  /** Only the first one shows and changes. */
  offerSlots: IMenuSlot[] = [
    {
      description: FIRST.formattedTime,
      dineInStart: todayAt(Number(FIRST.time)).toISOString(),
      dineInEnd: todayAt(Number(LAST.time)).toISOString(),
      time: Number(FIRST.time),
    },
  ];
  deliveryHours: IHourOption[] | null = hours.slice(10, 22);
  availabilityHours: IHourOption[] | null = hours.slice(10, 22);
  /** A dish from the other editor may end at midnight, which has no row in the common table. */
  readonly endHours: readonly IHourOption[];

  constructor(isPickupActive: boolean, stored?: IHostOffer) {
    this.pickupSegment = (stored ? stored.isShipable : isPickupActive) ? 'YES' : 'NO';
    const delivery = hoursOf(stored?.deliveryHours);
    const pickup = hoursOf(stored?.availabilityHours);
    const midnight = [...(delivery ?? []), ...(pickup ?? [])].find(({ time }) => time === '24');
    this.endHours = midnight ? [...hours, midnight] : hours;
    if (!stored) return;

    this.offerSlots = slotsToday(slotsOf(stored));
    if (!this.offerSlots.length) this.offerSlots = [{ dineInStart: '', dineInEnd: '' }];
    this.availabilityHours = pickup;
    if (!stored.isDeliverable) return;
    this.deliverySegment = 'YES';
    if (!delivery?.length) return;
    this.deliveryHours = delivery;
    this.startTime = this.rowOf(delivery[0].time) ?? FIRST;
    this.endTime = this.rowOf(delivery.at(-1)!.time) ?? LAST;
  }

  get slot(): IMenuSlot {
    return this.offerSlots[0];
  }

  /** What the host sees of them. */
  get shown(): string {
    const { pickupSegment, slot, deliverySegment, startTime, endTime } = this;
    const pickup = [pickupSegment, clockOf(slot.dineInStart), clockOf(slot.dineInEnd)];
    return [...pickup, deliverySegment, startTime.time, endTime.time].join();
  }

  get pickupStartRow(): IHourOption | undefined {
    return this.rowOf(clockOf(this.slot.dineInStart));
  }

  /** The other editor stores the minute before. */
  get pickupEndRow(): IHourOption | undefined {
    const hour = fromServer(this.slot.dineInEnd).add(1, 'minute').format('HH');
    return hour === '00' ? this.endHours.at(-1) : this.rowOf(hour);
  }

  setPickupStart({ time, formattedTime }: IHourOption): void {
    const { slot } = this;
    const hour = Number(time);
    slot.description = formattedTime;
    slot.dineInStart = todayAt(hour).toISOString();
    slot.time = hour;
    if (!slot.dineInEnd || `${time}:00` > endClockOf(slot.dineInEnd)) {
      slot.dineInEnd = todayAt(Math.min(hour + 2, 23)).toISOString();
    }
  }

  /** False if the pickup would end before it starts. */
  setPickupEnd({ time }: IHourOption): boolean {
    const { slot } = this;
    if (!slot.dineInStart || clockOf(slot.dineInStart) >= `${time}:00`) return false;
    slot.dineInEnd = todayAt(Number(time)).toISOString();
    return true;
  }

  setDeliveryStart(row: IHourOption): void {
    this.startTime = row;
    if (row.time > this.endTime.time) this.endTime = this.twoRowsAfterStart ?? this.endHours.at(-1)!;
  }

  /** A delivery that starts late in the evening can only end with the day. */
  settleDeliveryEnd(): void {
    if (!this.twoRowsAfterStart) this.endTime = this.endHours.at(-1)!;
  }

  /** False if the delivery would end before it starts. */
  setDeliveryEnd(row: IHourOption): boolean {
    if (this.startTime.time >= row.time) return false;
    this.endTime = row;
    return true;
  }

  /** The key of what is wrong with the answers and hours. */
  findFault(): string | undefined {
    const { dineInStart, dineInEnd } = this.slot;
    if (this.pickupSegment === 'NO' && this.deliverySegment === 'NO') return 'PLEASE_SELECT_ONE_OPT';
    const hasNoTime = clockOf(dineInStart) === endClockOf(dineInEnd);
    if (this.pickupSegment === 'YES' && hasNoTime) return 'PLEASE_SELECT_VALID_TIME_FORPICKUP';
    if (this.deliverySegment === 'NO' || this.startTime.time !== this.endTime.time) return undefined;
    return 'PLEASE_SELECT_VALID_TIME_FOR_Delivery';
  }

  /** What customers can choose from. An answer of "No" leaves its list as it was. */
  listHours(): void {
    if (this.deliverySegment === 'YES') {
      this.deliveryHours = this.rowsBetween(this.startTime.time, this.endTime.time);
    }
    if (this.pickupSegment === 'YES') {
      const { dineInStart, dineInEnd } = this.slot;
      this.availabilityHours = this.rowsBetween(clockOf(dineInStart), endClockOf(dineInEnd));
    }
  }

  /** When the dish is on offer today: from the earlier start to the earlier end. */
  servingToday(): IServing {
    const slots = slotsToday(this.offerSlots);
    const startDate = slots[0].dineInStart;
    const endDate = slots.at(-1)!.dineInEnd;
    if (this.deliverySegment === 'NO' || !this.deliveryHours?.length) {
      return { startDate, endDate, isDeliverable: false };
    }
    const deliveryStart = todayAt(Number(this.deliveryHours[0].time)).toISOString();
    const deliveryEndTime = todayAt(Number(this.deliveryHours.at(-1)!.time)).toISOString();
    return {
      startDate: startDate < deliveryStart ? startDate : deliveryStart,
      endDate: endDate < deliveryEndTime ? endDate : deliveryEndTime,
      isDeliverable: true,
      deliveryEndTime,
    };
  }

  private get twoRowsAfterStart(): IHourOption | undefined {
    return this.endHours[this.endHours.indexOf(this.startTime) + 2];
  }

  private rowOf(time: string): IHourOption | undefined {
    return this.endHours.find((row) => time.startsWith(row.time));
  }

  private rowsBetween(first: string, last: string): IHourOption[] {
    return this.endHours.filter(({ time }) => time >= first.slice(0, 2) && time <= last);
  }
}

/** Not the day: the wizard may stay open past midnight. */
function clockOf(time: string): string {
  return fromServer(time).format('HH:mm');
}

function endClockOf(time: string): string {
  const end = clockOf(time);
  return end === '00:00' ? '24:00' : end;
}
