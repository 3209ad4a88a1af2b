/*
 * Handles what a host does with received orders: finding them, accepting or rejecting them,
 * handing them over, tracking their shipping and rating the guest. Routes that act on one order
 * fetch it with receivedOrder, which ties it to the host, before they change anything. Status
 * changes go through moveOrder, which decides whether the event fits the present status, and
 * notices follow the change so that they tell of the new state. The shipping status is kept apart,
 * with its own history on the order.
 */
import { HttpError, ok, refuse } from '../http/replies';
import { bodyOf, hostOf, idOf, matches, pageOf, partOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Order } from '../store/records';
import { charge } from '../town/cards';
import { answerCompletion } from '../town/completion';
import { activeKitchen, ownKitchen } from '../town/kitchens';
import { orderMoved, orderShipped } from '../town/notices';
import { isDelivery, isWaiting, moveOrder, type OrderEvent } from '../town/order-life';
import { newestFirst, orderForHost, receivedOrder } from '../town/orders';
import { ratingOf } from './customer-orders';

/** What hosts do with the orders of their kitchens, and with the guests who placed them. */
export const hostOrders: Resource = (app, world) => {
  const { store, clock } = world;

  app.get('/api/business/orders/active', (request) => {
    const kitchen = activeKitchen(world, hostOf(request));
    const query = queryOf(request);
    const status = query.text('orderStatus', 'all');
    const search = query.text('search', '').trim();
    const kind = query.text('orderActionType', '');
    // An empty kind, the status all and an empty search each switch their test off. With kind
    // pickup the comparison is against false, so the orders that isDelivery denies are kept.
    const isWanted = (order: Order) => {
      const { firstName, lastName } = store.customers.need(order.customerId);
      return (
        order.businessId === kitchen.id &&
        (!kind || isDelivery(order) === (kind === 'delivery')) &&
        (status === 'all' || order.status === status) &&
        (!search || matches(search, firstName, lastName))
      );
    };
    const page = pageOf(newestFirst(store.orders.all().filter(isWanted)), query);
    return ok({ ...page, items: page.items.map((order) => orderForHost(world, order)) });
  });

  app.get('/api/business/orders/customer', (request) => {
    const query = queryOf(request);
    // The kitchen comes from the query here, not from the active one, so ownKitchen has to tie it
    // to the host.
    const kitchen = ownKitchen(world, hostOf(request), query.id('businessId'));
    const shipStatus = query.text('shipStatus', 'all');
    const orders = store.orders
      .all()
      .filter((order) => order.businessId === kitchen.id && order.customerId === query.id('customerId'))
      .filter((order) => shipStatus === 'all' || order.shipStatus === shipStatus);
    const page = pageOf(newestFirst(orders), query);
    return ok({ ...page, items: page.items.map((order) => orderForHost(world, order)) });
  });

  app.get('/api/business/orders/:id', (request) => {
    const order = receivedOrder(world, hostOf(request), idOf(request));
    return ok({
      item: { order: { order: orderForHost(world, order), items: order.lines }, history: order.history },
    });
  });

  app.get('/api/business/shipping-history/:id', (request) =>
    ok(receivedOrder(world, hostOf(request), idOf(request)).history),
  );

  app.post('/api/business/orders/confirm', (request) => {
    const body = bodyOf(request);
    const order = receivedOrder(world, hostOf(request), body.id('orderId'));
    const notify = body.flag('notify', true);
    // "error" would mean that the customer's card refused.
    if (!isWaiting(order)) throw new HttpError(409, { status: 'error', data: { code: 'order_changed' } });
    // The check above must come before the charge, or a repeated confirm would take the money
    // again. Cash orders skip charge altogether.
    const isPaid = order.paymentMethod === 'cash' || charge(world, order);
    moveOrder(order, isPaid ? 'accept' : 'chargeFails');
    if (notify) orderMoved(world, order);
    // By now the order has moved on to its failed state and the customer may have been told; the
    // refusal undoes neither.
    return isPaid ? ok({ status: order.status }) : refuse('payment_error');
  });

  const move = (path: string, event: OrderEvent) =>
    app.post(`/api/business/orders/${path}`, (request) => {
      const body = bodyOf(request);
      const order = receivedOrder(world, hostOf(request), body.id('orderId'));
      const notify = body.flag('notify', true);
      // An event that does not fit the present status ends the request here, before a notice goes
      // out.
      if (!moveOrder(order, event)) refuse('order_changed');
      if (notify) orderMoved(world, order);
      return ok({ status: order.status });
    });
  move('reject-order', 'reject');
  move('delivered', 'deliver');
  move('check-in-confirmed', 'checkIn');

  app.post('/api/business/orders/add-action-order', (request) => {
    const body = bodyOf(request);
    const order = receivedOrder(world, hostOf(request), body.id('orderId'));
    order.actionDescription = body.text('comments', '');
    return ok();
  });

  app.post('/api/business/orders/update-status', (request) => {
    const body = bodyOf(request);
    const order = receivedOrder(world, hostOf(request), body.id('orderId'));
    const [shipStatus, comments] = [body.text('shipStatus'), body.text('comments', '')];
    // Notices are off unless asked for, while confirming, rejecting and handing over send them by
    // default.
    const notify = body.flag('notify', false);
    order.shipStatus = shipStatus;
    order.history.push({ shipStatus, comments, dateAdded: clock.time() });
    if (notify) orderShipped(world, order);
    return ok();
  });

  app.post('/api/business/orders/confirmed-order-reply', (request) => {
    const body = bodyOf(request);
    answerCompletion(world, receivedOrder(world, hostOf(request), body.id('orderId')), 'host', body.flag('reply'));
    return ok();
  });

  app.get('/api/business/rate-customer/:key/reviews', (request) => {
    // Called for its check alone, so that the reviews go to hosts and not to customers.
    hostOf(request);
    const guest = store.customers.all().find(({ key }) => key === partOf(request, 'key')) ?? refuse('not_found');
    const reviews = store.guestReviews.all().filter(({ customerId }) => customerId === guest.id);
    // filter made a new array, so reverse puts the latest first without touching the store.
    const page = pageOf(reviews.reverse(), queryOf(request));
    return ok({ ...page, items: page.items.map(({ name, rating, comment }) => ({ name, rating, comment })) });
  });

  app.post('/api/business/rate-customer/:key', (request) => {
    const body = bodyOf(request);
    const order = receivedOrder(world, hostOf(request), body.id('orderId'));
    // The key in the path must be that of the guest who placed the order.
    if (store.customers.need(order.customerId).key !== partOf(request, 'key')) refuse('not_found');
    const rating = ratingOf(body);
    const earlier = store.guestReviews.all().find(({ orderId }) => orderId === order.id);
    // Reusing the earlier id makes put overwrite that review, so rating 1 and then 5 for one order
    // leaves a single review with 5.
    store.guestReviews.put({
      id: earlier?.id ?? store.guestReviews.nextId(),
      customerId: order.customerId,
      businessId: order.businessId,
      orderId: order.id,
      name: store.kitchens.need(order.businessId).businessName,
      rating,
      comment: body.text('comments', ''),
      dateAdded: clock.time(),
    });
    return ok();
  });
};
