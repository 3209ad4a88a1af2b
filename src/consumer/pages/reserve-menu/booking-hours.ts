import { type Dayjs, dayjs, fromServer } from '../../../base/dates';
import { parseJson } from '../../../base/texts';
import { EOrderActionType } from '../../interfaces/enums';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IMenuSlot, IOffer } from '../../interfaces/offer';
import { Constants } from '../../services/backend/constants';

type MenuHours = Pick<IOffer, 'availabilityHours' | 'deliveryHours' | 'isShipable' | 'offerSlots'>;

/** The hours of that day to choose from: those still to come or, once all have begun, the menu's whole list. */
export function hoursOf(menu: MenuHours, kind: EOrderActionType, day: Dayjs): IHourOption[] {
  const isPickup = kind === EOrderActionType.Pickup;
  const own = readHours(isPickup ? menu.isShipable && menu.availabilityHours : menu.deliveryHours);
  if (!own.length) return hoursOfSlots(menu.offerSlots ?? []);
  const toCome = own.filter((hour) => timeAt(hour, day).isAfter(dayjs()));
  return toCome.length ? toCome : own;
}

/** The hour on the clock of that day: days on which summer time begins or ends have no even hours since midnight. */
export function timeAt({ time }: IHourOption, day: Dayjs): Dayjs {
  return day.hour(Number(time)).startOf('hour');
}

/** Leaves out what the table lacks: the server's lists may hold "Midnight". */
function readHours(hours: string | IHourOption[] | null | false): IHourOption[] {
  const rows = typeof hours === 'string' ? parseJson<IHourOption[]>(hours) : hours;
  const labels = (rows || []).map(({ formattedTime }) => formattedTime);
  return Constants.hours.filter(({ formattedTime }) => labels.includes(formattedTime));
}

function hoursOfSlots(slots: IMenuSlot[]): IHourOption[] {
  if (!slots.length) return [];
  const start = fromServer(slots[0].dineInStart);
  const end = fromServer(slots.at(-1)!.dineInEnd);
  const endHour = end.isAfter(start, 'day') ? 24 : end.hour();
  return Constants.hours.filter(({ time }) => Number(time) >= start.hour() && Number(time) < endHour);
}
