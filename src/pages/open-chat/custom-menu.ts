import { parseJson } from '../../base/texts';
import type { IChatMessage } from '../../consumer/interfaces/conversation';

/** What a host has put together for one customer. */
export interface ICustomMenu {
  offer: { id: number; price: number };
  variations: { title: string; price: number; qty: number }[];
  currency: string;
  /** The customer has it in the cart. */
  isGrabbed: boolean;
}

type MenuRecord = ICustomMenu['offer'] & { metaData: string };

/** undefined for a message without one, and for one that can't be read. */
export function customMenuOf({ type, params }: IChatMessage): ICustomMenu | undefined {
  const offer = type === 'custom_menu' ? parseJson<MenuRecord>(params) : undefined;
  const menu = parseJson<Omit<ICustomMenu, 'offer'>>(offer?.metaData);
  return offer && Array.isArray(menu?.variations) ? { ...menu, offer } : undefined;
}

/** The same menu for the message, marked as taken. */
export function grabbed({ params }: IChatMessage): string {
  const offer = parseJson<MenuRecord>(params)!;
  const metaData = JSON.stringify({ ...parseJson<object>(offer.metaData), isGrabbed: true });
  return JSON.stringify({ ...offer, metaData });
}
