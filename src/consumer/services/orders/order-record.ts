import { parseJson } from '../../../base/texts';
import type { ICustOrderItem, IOrder } from '../../interfaces/order';

/** The lines of an order from a list, where they travel as text. */
export function linesOf({ items }: Pick<IOrder, 'items'>): ICustOrderItem[] {
  return (typeof items === 'string' ? parseJson<ICustOrderItem[]>(items) : items) ?? [];
}

export type WithLines<Order> = Order & { items: ICustOrderItem[] };

/** The order itself, with its lines parsed. */
export function withLines<Order extends Pick<IOrder, 'items'>>(order: Order): WithLines<Order> {
  return Object.assign(order, { items: linesOf(order) });
}

/** "Soup, Bread" */
export function titleOf({ items }: { items: ICustOrderItem[] }): string {
  return items.map(({ offerTitle }) => offerTitle).join(', ');
}

/** All that the customer pays, in units of `currency`. */
export function amountPaid({ orderServiceCharges, orderTotal }: Pick<IOrder, 'orderServiceCharges' | 'orderTotal'>) {
  return (orderServiceCharges ?? 0) + orderTotal;
}

/** In units of `businessCurrency`. */
export function deliveryFee({ shipPrice }: Pick<IOrder, 'shipPrice'>): number {
  return shipPrice / 100;
}

/** The menus alone, in units of `businessCurrency`. */
export function orderPrice(order: Pick<IOrder, 'orderTotal' | 'shipPrice'>): number {
  return order.orderTotal - deliveryFee(order);
}
