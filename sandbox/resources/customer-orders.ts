/*
 * Registers the customer's routes for placing, listing, reading, cancelling and rating orders, for
 * answering whether an order was completed, and for the courier's fee. The handlers read the
 * request, leave the work on orders to the town modules and shape the reply. An order named in a
 * request is fetched by placedOrder together with the asking customer, before anything is changed.
 * Notices go out after the change has been made, so a refusal sends none.
 */
import { type Fields } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, idOf, pageOf, partOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Order } from '../store/records';
import { bookMenu } from '../town/booking';
import { courierFee, orderCart } from '../town/cart';
import { answerCompletion } from '../town/completion';
import { orderCancelled, orderPlaced } from '../town/notices';
import { isWaiting, moveOrder } from '../town/order-life';
import { linesText, newestFirst, orderForCustomer, placedOrder } from '../town/orders';
import { type World } from '../world';

/** What a customer orders, cancels and rates. */
export const customerOrders: Resource = (app, world) => {
  const { store, clock } = world;

  // Both ways of ordering have the same signature and return the stored order. A refusal inside
  // order leaves the handler before the notice is sent.
  const place = (path: string, order: (world: World, customer: Customer, body: Fields) => Order) =>
    app.post(path, (request) => {
      const placed = order(world, customerOf(request), bodyOf(request));
      orderPlaced(world, placed);
      return ok({ order: orderForCustomer(world, placed) });
    });
  place('/api/public/orders/v2', bookMenu);
  place('/api/public/orders', orderCart);

  app.get('/api/public/orders', (request) => {
    const customer = customerOf(request);
    const query = queryOf(request);
    // The word reserved stands for whatever isWaiting accepts; other words are compared with the
    // stored status as they are.
    const wanted = query.text('status', 'all');
    const orders = store.orders
      .all()
      .filter(({ customerId }) => customerId === customer.id)
      .filter((order) => wanted === 'all' || (wanted === 'reserved' ? isWaiting(order) : order.status === wanted));
    const page = pageOf(newestFirst(orders), query);
    return ok({
      ...page,
      items: page.items.map((order) => ({ ...orderForCustomer(world, order), items: linesText(order) })),
    });
  });

  app.get('/api/public/orders/:id', (request) => {
    const order = placedOrder(world, customerOf(request), idOf(request));
    return ok({ order: orderForCustomer(world, order), items: order.lines });
  });

  app.put('/api/public/orders/:id/v2/cancel', (request) => {
    const order = placedOrder(world, customerOf(request), idOf(request));
    // moveOrder changes the order itself and tells whether the step was possible. If it wasn't,
    // refuse ends the request before the notice.
    if (!moveOrder(order, 'cancel')) refuse('not_cancellable');
    orderCancelled(world, order);
    return ok();
  });

  app.post('/api/public/orders/confirmed-order-reply', (request) => {
    const body = bodyOf(request);
    answerCompletion(
      world,
      placedOrder(world, customerOf(request), body.id('orderId')),
      'customer',
      body.flag('reply'),
    );
    return ok();
  });

  app.post('/api/public/rate-business/:key', (request) => {
    const customer = customerOf(request);
    const body = bodyOf(request);
    const order = placedOrder(world, customer, body.id('orderId'));
    // The key has to be that of the order's own kitchen, so an order from one kitchen can't be
    // used to rate another.
    if (store.kitchens.need(order.businessId).key !== partOf(request, 'key')) refuse('not_found');
    const rating = ratingOf(body);
    // Taking over the id of an earlier review makes put replace it, which keeps one review for
    // each order. The new record starts afresh: an earlier reply is dropped and dateAdded is
    // renewed.
    const earlier = store.reviews.all().find(({ orderId }) => orderId === order.id);
    store.reviews.put({
      id: earlier?.id ?? store.reviews.nextId(),
      businessId: order.businessId,
      customerId: customer.id,
      orderId: order.id,
      name: customer.firstName,
      thumbUrl: customer.thumbUrl,
      comment: body.text('comments', ''),
      reply: null,
      rating,
      dateAdded: clock.time(),
      dateUpdated: clock.time(),
    });
    return ok();
  });

  app.get('/api/public/customer/deliveries/qoute', (request) => {
    const { latitude, longitude } = customerOf(request);
    const query = queryOf(request);
    // The place is the first part of the query's names: Pickup reads PickupLatitude and
    // PickupLongitude. A coordinate that is missing is taken from the customer's own position.
    const point = (place: string) => ({
      latitude: query.number(`${place}Latitude`, latitude),
      longitude: query.number(`${place}Longitude`, longitude),
    });
    return ok({ fee: courierFee(point('Pickup'), point('Dropoff')) });
  });
};

/** 0 to 5 stars. */
export function ratingOf(body: Fields): number {
  // Fractions such as 4.5 pass, as only the range is checked.
  const rating = body.number('rating');
  return rating >= 0 && rating <= 5 ? rating : refuse('invalid_rating');
}
