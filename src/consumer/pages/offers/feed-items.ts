import { dayjs } from '../../../base/dates';
import { parseJson } from '../../../base/texts';
import type { IMenuSlot, IOffer } from '../../interfaces/offer';

/** The menus of a page: a group gives its first menu, then the others. */
export function processFeedItems(items: readonly IOffer[]): IOffer[] {
  const menus = items.flatMap((item) => (item.offers?.length ? [{ ...item, offers: [] }, ...item.offers] : item));
  return menus.map((menu) => ({ ...menu, isBlocked: false, isComingSoon: false }));
}

/** Writes on the label of the photo when the menu is served next. */
export function setExpired(menu: IOffer, translate: (key: string) => string): void {
  menu.bannerText = availability(menu, translate);
}

/** Reads the slots for the pages that follow. */
export function setCurrentSlot(menu: IOffer): void {
  const slots = parseJson<IMenuSlot[]>(menu.slots);
  if (!slots?.length) return;
  menu.parseSlots = slots;
  menu.offerStartTime = slots[slots.length - 1].dineInStart;
  menu.offerRemainingSeats = calculateSeats(menu);
  menu.offerEndTime = menu.endDate;
}

export function calculateSeats({ seatingCapacity, reservedSeats }: IOffer): number {
  return seatingCapacity - (reservedSeats ?? 0);
}

export const splitTime = (text: string) => text.split(' ');

/** Uncalled: the first name. */
export const splitName = (name: string) => splitTime(name)[0];

function availability({ isAvailableNow, nextAvailableOn }: IOffer, translate: (key: string) => string): string {
  if (isAvailableNow === 2) return translate('AVAILABLE');
  if (isAvailableNow === 0 || !nextAvailableOn) return '';
  const next = dayjs(nextAvailableOn); // wall time of the kitchen, not UTC
  if (next.isSame(dayjs().add(1, 'day'), 'day')) return translate('AVAILABLE_TOMORROW');
  return `${translate('NEXT_AVAIL_AT')} ${next.format('dddd')}`;
}
