import { dayjs, fromServer } from '../../../base/dates';
import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import type { IMenuSlot } from '../../../consumer/interfaces/offer';
import { timeLimitOf } from '../../../consumer/services/menus/menu-times';

const MOST = 3;

/** The slots of a menu while its host changes them. The menu's own list stays as it is. */
export class DineInSlots {
  /** Those that the server has to drop included. */
  list: IMenuSlot[];

  constructor(slots: IMenuSlot[], isStored: boolean) {
    this.list = structuredClone(slots);
    if (isStored) for (const slot of this.list) slot.time = startHourOf(slot);
    this.label();
    if (isStored) this.sort();
  }

  get shown(): IMenuSlot[] {
    return this.list.filter(({ isDeleted }) => !isDeleted);
  }

  get hasRoom(): boolean {
    return this.shown.length < MOST;
  }

  /** Whether a slot may start at this hour: two hours lie between one start and the next. */
  isFree({ time }: IHourOption, moved?: IMenuSlot): boolean {
    return this.shown.every((slot) => slot === moved || Math.abs(startHourOf(slot) - Number(time)) >= 2);
  }

  add(start: IHourOption): void {
    this.list = [...this.list, { ...timesFrom(start), time: Number(start.time) }];
    this.label();
    this.sort();
  }

  move(slot: IMenuSlot, start: IHourOption): void {
    Object.assign(slot, timesFrom(start), { time: start.time });
    this.label();
    this.sort();
  }

  remove(slot: IMenuSlot): void {
    if (slot.id) slot.isDeleted = true;
    else this.list.splice(this.list.indexOf(slot), 1);
  }

  /** null if there are none. */
  handBack(): IMenuSlot[] | null {
    const slots = this.list.map(({ description: _, ...slot }) => ({
      ...slot,
      dineInStart: fromServer(slot.dineInStart).toISOString(),
      dineInEnd: fromServer(slot.dineInEnd).toISOString(),
    }));
    return slots.length ? slots : null;
  }

  private label(): void {
    for (const slot of this.list) slot.timeLimit = [timeLimitOf(slot)];
  }

  /** Into a new list, which is what those who show it notice. */
  private sort(): void {
    this.list = [...this.list].sort((one, other) => Number(one.time) - Number(other.time));
  }
}

function startHourOf({ dineInStart }: IMenuSlot): number {
  return fromServer(dineInStart).hour();
}

/** Two hours of today, at most until midnight. */
function timesFrom({ time }: IHourOption): Pick<IMenuSlot, 'dineInStart' | 'dineInEnd'> {
  const hour = Number(time);
  const at = (value: number) => dayjs().hour(value).minute(0).second(0);
  return {
    dineInStart: at(hour).toISOString(),
    dineInEnd: at(Math.min(hour + 2, 24))
      .subtract(1, 'minute')
      .toISOString(),
  };
}
