/*
 * Moves stored orders and menus on in place, as time or the other side would. The order is changed
 * before any notice or signal goes out, so those work from the new status.
 */
import { bodyOf, idOf } from '../http/requests';
import { type Resource } from '../server';
import { orderMoved, orderStillConfirmed } from '../town/notices';

/** What becomes of orders and menus without the app, by time or by the other side. */
export const controlOrders: Resource = (app, world) => {
  const { store, clock } = world;

  app.post('/_sandbox/orders/:id/status', (request) => {
    const order = store.orders.need(idOf(request));
    const body = bodyOf(request);
    const [status, shipStatus] = [body.text('status'), body.text('shipStatus', order.shipStatus)];
    const [notify, signal] = [body.flag('notify', true), body.flag('signal', false)];
    Object.assign(order, { status, shipStatus });
    // Ends the tie to seeded times, as keepFromMoving does when a patch changes the status.
    delete order.relative;
    // History grows only when the body names a shipStatus, but naming the present one again still
    // adds an entry.
    if (body.has('shipStatus')) {
      order.history.push({ shipStatus, comments: '', dateAdded: clock.time() });
    }
    if (notify) orderMoved(world, order);
    if (signal) {
      // Paths under users/ count as changed even with equal data, so repeating a status still
      // reaches the listeners.
      const data = { customer_order_status_changed: order.status };
      world.documents.write([{ op: 'set', path: `users/${order.customerId}`, data }]);
    }
    return {};
  });

  app.post('/_sandbox/orders/:id/still-confirmed', (request) => {
    orderStillConfirmed(world, store.orders.need(idOf(request)));
    return {};
  });

  app.post('/_sandbox/menus/:id/end', (request) => {
    store.menus.need(idOf(request)).endedAt = clock.time();
    return {};
  });
};
