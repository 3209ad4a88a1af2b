import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import { Constants } from '../../../consumer/services/backend/constants';

const { hours } = Constants;

/** A run of hours, from a start to an end. */
export class HourRange {
  start?: IHourOption;
  end?: IHourOption;

  constructor(earlier?: IHourOption[] | null) {
    this.start = rowOf(earlier?.[0]);
    this.end = rowOf(earlier?.at(-1));
  }

  /** Both ends included. */
  get rows(): IHourOption[] {
    return hours.filter(({ time }) => this.start && this.end && time >= this.start.time && time <= this.end.time);
  }

  setStart(row: IHourOption): void {
    this.start = row;
    if (!this.end || row.time > this.end.time) this.setEndDefaultTime();
  }

  /** Two hours after the start, or as late as the day allows. */
  setEndDefaultTime(): void {
    if (this.start) this.end = hours[hours.indexOf(this.start) + 2] ?? hours.at(-1);
  }

  /** False if it would not be after the start. */
  setEnd(row: IHourOption): boolean {
    if (!this.start || row.time <= this.start.time) return false;
    this.end = row;
    return true;
  }
}

/** Midnight has no row: a menu that ends then counts as one without an end. */
function rowOf(hour?: IHourOption): IHourOption | undefined {
  return hours.find(({ time }) => time === hour?.time);
}
