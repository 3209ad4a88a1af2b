import { dayjs, fromServer } from '../../../base/dates';
import type { IHostOffer, IMenuSlot, IMenuUpdate } from '../../interfaces/offer';
import { storedMenu } from './menu-bodies';
import { endMovedToToday, hoursOf, movedToToday, slotsOf, slotsToday, todayAt } from './menu-times';

/** The hour of the device's clock at which it is too late to serve the menu again today as it is. */
export function getLastHour(menu: IHostOffer): number {
  const lastDelivery = menu.isDeliverable ? hoursOf(menu.deliveryHours)?.at(-1) : undefined;
  if (lastDelivery) {
    const end = todayAt(Number(lastDelivery.time));
    if (fromServer(menu.endDate).startOf('second').isSame(end)) return Number(lastDelivery.time);
  }
  const lastSlot = slotsOf(menu).at(-1);
  return fromServer(lastSlot?.dineInStart ?? menu.startDate).hour();
}

/** The slot that is served next today: the record's `initDate` tells the menu's page. */
export function nextServing(slots: IMenuSlot[]): IMenuSlot | undefined {
  return slots.find(({ dineInStart }) => fromServer(dineInStart).hour() > dayjs().hour());
}

/** The menu as it is, at the same hours of today. */
export function repostBody(menu: IHostOffer, locationId: number): IMenuUpdate {
  const hours = menu.isDeliverable ? hoursOf(menu.deliveryHours) : null;
  return {
    ...storedMenu(menu),
    startDate: movedToToday(menu.startDate).toISOString(),
    endDate: endMovedToToday(menu.endDate, menu.startDate).toISOString(),
    offerSlots: slotsToday(slotsOf(menu)),
    locations: [locationId],
    ...(hours?.length && {
      deliveryEndTime: todayAt(Number(hours.at(-1)!.time)).toISOString(),
      deliveryHours: JSON.stringify(hours),
    }),
  };
}
