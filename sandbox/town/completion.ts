/*
 * Records one side's yes or no about an order, moves the order on, and sends notices only when
 * that move succeeded.
 */
import { refuse } from '../http/replies';
import { type Order, type Side } from '../store/records';
import { type World } from '../world';
import { askForReview, orderMoved } from './notices';
import { moveOrder } from './order-life';

/** One side's answer to "was this order completed?". */
export function answerCompletion(world: World, order: Order, side: Side, yes: boolean): void {
  const field = side === 'customer' ? 'customerAction' : 'businessAction';
  if (order.status === 'disputed' || order[field]) refuse('order_already_disputed');
  // Stored before the move: a yes that comes after the other side's yes is kept, though the order
  // is already completed.
  order[field] = yes ? 'yes' : 'no';
  if (!moveOrder(order, yes ? 'sayYes' : 'sayNo')) return;
  if (yes) askForReview(world, order);
  else if (side === 'host') orderMoved(world, order);
}
