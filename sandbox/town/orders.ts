/*
 * Finds orders for the two sides and shapes them into replies. `placedOrder` and `receivedOrder`
 * let a customer or a host reach just their own orders. `common` builds the fields that both sides
 * share, and `orderForCustomer` and `orderForHost` add to them or replace some for their reader.
 */
import { refuse } from '../http/replies';
import { type Customer, type Order } from '../store/records';
import { type World } from '../world';
import { guestRating } from './derived';
import { isDelivery } from './order-life';

/** An order that this customer placed, or the refusal "not_found". */
export function placedOrder({ store }: World, customer: Customer, id: number): Order {
  const order = store.orders.get(id);
  // An order of another customer is refused just like an unknown id, so the reply does not tell
  // the two apart.
  return order?.customerId === customer.id ? order : refuse('not_found');
}

/** An order at one of this host's kitchens, removed ones included, or the refusal "not_found". */
export function receivedOrder({ store }: World, host: Customer, id: number): Order {
  const order = store.orders.get(id);
  // An order does not name its host, so ownership goes through the kitchen.
  return order && store.kitchens.get(order.businessId)?.customerId === host.id ? order : refuse('not_found');
}

/**
 * Sorts the given array in place and returns it, so pass one that may be reordered. Orders with
 * the same `dateAdded` go by id, the higher first.
 */
export const newestFirst = (orders: Order[]): Order[] =>
  orders.sort((a, b) => b.dateAdded.localeCompare(a.dateAdded) || b.id - a.id);

/** What both sides read alike. */
function common({ store }: World, order: Order) {
  // Name, cover and place of the kitchen are read now, not when the order was placed: a renamed
  // kitchen shows its new name on old orders too.
  const kitchen = store.kitchens.need(order.businessId);
  // An order without an address gives four empty strings.
  const { address1 = '', address2 = '', city = '', state = '' } = order.address ?? {};
  return {
    orderId: order.id,
    orderActionType: order.orderActionType,
    shipStatus: order.shipStatus,
    dateAdded: order.dateAdded,
    dineInStart: order.dineInStart,
    dineInEnd: order.dineInEnd,
    deliveryHour: order.deliveryHour,
    reservedSeats: order.reservedSeats,
    deliveryQuantity: order.deliveryQuantity,
    paymentMethod: order.paymentMethod,
    cardId: order.cardId,
    orderTotal: order.orderTotal,
    orderServiceCharges: order.orderServiceCharges,
    shipPrice: order.deliveryFee,
    deliveryFee: order.deliveryFee,
    currency: order.businessCurrency,
    businessCurrency: order.businessCurrency,
    description: order.description,
    actionDescription: order.actionDescription,
    businessId: kitchen.id,
    businessKey: kitchen.key,
    businessName: kitchen.businessName,
    chatId: kitchen.customerId,
    profileCover: kitchen.profileCover,
    offerId: order.offerId,
    latitude: kitchen.latitude,
    longitude: kitchen.longitude,
    address1: kitchen.address1,
    address2: kitchen.address2,
    city: kitchen.city,
    state: kitchen.state,
    zipCode: kitchen.zipCode,
    shippingAddress1: address1,
    shippingAddress2: address2,
    shippingCity: city,
    shippingState: state,
  };
}

export const linesText = ({ lines }: Order): string => JSON.stringify(lines);

/**
 * The order's own status is called `offerStatus` here, but `status` for the host.
 */
export const orderForCustomer = (world: World, order: Order) => ({
  ...common(world, order),
  offerStatus: order.status,
  customerAction: order.customerAction,
});

export function orderForHost(world: World, order: Order) {
  const customer = world.store.customers.need(order.customerId);
  // These replace the kitchen's coordinates from `common`, so they must stay below its spread. The
  // customer's own coordinates step in when the order has no address at all, not when its address
  // lacks them.
  const { latitude, longitude } = order.address ?? customer;
  return {
    ...common(world, order),
    latitude,
    longitude,
    status: order.status,
    businessAction: order.businessAction,
    customerId: customer.id,
    customerKey: customer.key,
    firstName: customer.firstName,
    lastName: customer.lastName,
    thumbUrl: customer.thumbUrl,
    rating: guestRating(world, customer),
    isEmailVerified: customer.isEmailVerified,
    isPhoneVerified: customer.isPhoneVerified,
    isGovernmentIdVerified: customer.isGovernmentIdVerified === true,
    shippingPhone: order.address?.phone ?? '',
    shipType: isDelivery(order) ? 'delivery' : 'pickup',
    shippingHandler: world.store.kitchens.need(order.businessId).deliveryHandler,
    // Opened from a push, the page has this record alone and takes the dish from its lines.
    items: linesText(order),
  };
}
