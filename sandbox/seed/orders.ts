/*
 * Stores a fixed set of orders, from long finished to still ahead, with times relative to the
 * world's clock. An entry names only a customer and a dish; seedOrders finds the kitchen through
 * the dish, lets newOrder fill in the rest, and then adds the fee, address and history. Customers,
 * addresses, kitchens and menus must therefore be stored first.
 */
import { newOrder } from '../store/defaults';
import { type Order } from '../store/records';
import { type World } from '../world';

/**
 * Any order field may be preset here. The two times are not order fields and are split off before
 * the rest goes to newOrder.
 */
interface SeedOrder extends Partial<Order> {
  id: number;
  customerId: number;
  offerId: number;
  /** When it is served, and when it was placed. */
  start: string;
  placed: string;
}

/**
 * For orders of customer 1001, with a saved card. The 101 is a card id and has nothing to do with
 * kitchen 101.
 */
const card = { paymentMethod: 'credit_card', cardId: 101 } as const;
const paidByCard = { paymentMethod: 'credit_card' } as const;
const done = { status: 'completed', shipStatus: 'completed', customerAction: 'yes' } as const;

/**
 * Some entries depend on other seed data: 3001 and 3002 have rating documents, and 3017 reserves
 * 20 seats, the full servingCapacity of dish 222.
 */
const orders: SeedOrder[] = [
  {
    id: 3001,
    customerId: 1001,
    offerId: 204,
    start: '-1d 18:00',
    placed: '-1d 15:20',
    ...card,
    ...done,
    orderServiceCharges: 1.25,
  },
  {
    id: 3002,
    customerId: 1001,
    offerId: 201,
    start: '-2d 19:00',
    placed: '-2d 16:45',
    ...card,
    orderActionType: 'delivery',
    status: 'delivered',
    shipStatus: 'completed',
    addressId: 11,
    orderServiceCharges: 1.25,
  },
  {
    id: 3003,
    customerId: 1001,
    offerId: 201,
    start: 'hour +2h',
    placed: '-40m',
    ...card,
    status: 'confirmed',
    orderServiceCharges: 1.25,
  },
  {
    id: 3004,
    customerId: 1015,
    offerId: 201,
    start: 'hour +3h',
    placed: '-12m',
    description: 'Extra pickles, please.',
  },
  {
    id: 3005,
    customerId: 1016,
    offerId: 201,
    start: 'hour +3h',
    placed: '-7m',
    orderActionType: 'delivery',
    description: 'The bell is broken, please knock.',
  },
  {
    id: 3006,
    customerId: 1014,
    offerId: 201,
    start: '-4d 18:00',
    placed: '-4d 12:10',
    ...paidByCard,
    ...done,
    reservedSeats: 2,
  },
  {
    id: 3007,
    customerId: 1015,
    offerId: 201,
    start: '-5d 19:00',
    placed: '-5d 17:05',
    ...paidByCard,
    ...done,
    reservedSeats: 2,
  },
  {
    id: 3008,
    customerId: 1016,
    offerId: 202,
    start: '-6d 18:00',
    placed: '-6d 16:30',
    ...paidByCard,
    ...done,
    reservedSeats: 2,
  },
  {
    id: 3009,
    customerId: 1017,
    offerId: 202,
    start: '-7d 20:00',
    placed: '-7d 18:15',
    ...paidByCard,
    ...done,
    reservedSeats: 2,
  },
  {
    id: 3010,
    customerId: 1018,
    offerId: 203,
    start: '-8d 13:00',
    placed: '-8d 10:40',
    ...paidByCard,
    ...done,
    reservedSeats: 2,
  },
  {
    id: 3011,
    customerId: 1019,
    offerId: 201,
    start: '-9d 19:00',
    placed: '-9d 17:20',
    ...paidByCard,
    orderActionType: 'delivery',
    status: 'delivered',
    shipStatus: 'completed',
  },
  { id: 3012, customerId: 1014, offerId: 203, start: '-10d 12:00', placed: '-10d 10:05', ...paidByCard, ...done },
  { id: 3013, customerId: 1020, offerId: 203, start: '-11d 13:00', placed: '-11d 09:50', ...paidByCard, ...done },
  { id: 3014, customerId: 1018, offerId: 201, start: '-12d 19:00', placed: '-12d 15:00', ...done, reservedSeats: 2 },
  { id: 3015, customerId: 1017, offerId: 202, start: '-13d 18:00', placed: '-13d 16:20', ...done },
  {
    id: 3016,
    customerId: 1015,
    offerId: 203,
    start: '-14d 13:00',
    placed: '-14d 11:25',
    status: 'checked_in',
    shipStatus: 'prepared',
  },
  {
    id: 3017,
    customerId: 1014,
    offerId: 222,
    start: 'today 12:00',
    placed: '-1d 09:30',
    ...paidByCard,
    orderActionType: 'reservation',
    status: 'confirmed',
    reservedSeats: 20,
  },
];

export function seedOrders(world: World): void {
  const { store } = world;
  for (const { start, placed, ...given } of orders) {
    const isDelivery = given.orderActionType === 'delivery';
    const kitchen = store.kitchens.need(store.menus.need(given.offerId).businessId);
    const order = newOrder(world, given);
    // Without an addressId the customer record supplies city, phone and position. The check for
    // address1 below tells the two kinds of record apart and falls back to a fixed street when the
    // field is absent.
    const home = given.addressId ? store.addresses.need(given.addressId) : store.customers.need(given.customerId);
    // A pending order has one history step and any other has two. Order 3001 gets pending at -1d
    // 15:20 and completed at -1d 18:00.
    const steps = [placed, ...(order.shipStatus === 'pending' ? [] : [start])];
    // Fees are in hundredths but totals are not: order 3002 stores 250 as its fee and adds 2.5 to
    // its total.
    const fee = isDelivery ? kitchen.deliveryFee : 0;
    // The history entries start with the date from newOrder, while relative holds the intended
    // time of each under a path such as history.0.dateAdded. Both are built from steps, so their
    // indexes match.
    store.orders.put({
      ...order,
      id: given.id,
      deliveryFee: fee,
      orderTotal: order.orderTotal + fee / 100,
      address: isDelivery
        ? {
            address1: 'address1' in home ? home.address1 : '1830 NW Flanders Street',
            address2: 'address1' in home ? home.address2 : 'Apartment 4',
            addressType: 'home',
            city: home.city,
            state: home.state,
            zipCode: home.zipCode,
            phone: home.phone,
            latitude: home.latitude,
            longitude: home.longitude,
          }
        : null,
      history: steps.map((_, index) => ({
        shipStatus: index ? order.shipStatus : 'pending',
        comments: '',
        dateAdded: order.dateAdded,
      })),
      relative: {
        dateAdded: placed,
        dineInStart: start,
        dineInEnd: `${start} +1h`,
        servingDay: start,
        ...(isDelivery && { deliveryHour: start }),
        ...Object.fromEntries(steps.map((time, index) => [`history.${index}.dateAdded`, time])),
      },
    });
  }
}
