/** What the booking page sends to pick up two pieces of a menu at kitchen 101. */
export const booking = (more: object = {}, offerId = 201) => ({
  latitude: 45.5,
  longitude: -122.6,
  orderDescription: 'No onions, please.',
  paymentMethod: 'credit_card',
  businessId: 101,
  reservedSeats: 2,
  cardId: 101,
  items: [{ id: offerId, offerId, qty: 1, amount: 0.01, price: 0.01 }],
  dineInStart: '2025-06-10T18:00:00.000Z',
  dineInEnd: '2025-06-10T20:00:00.000Z',
  slotId: null,
  deliveryQuantity: 1,
  deliveryFee: 0,
  orderActionType: 'pickup',
  deliveryHour: '',
  addressId: 0,
  serviceCharges: 0,
  ...more,
});

/**
 * The same menu brought to address 11: `bookMenu` takes the number of pieces from
 * `deliveryQuantity` here and ignores `reservedSeats`. What a test passes in `more` is spread last
 * and wins over both sets of defaults.
 */
export const delivery = (more: object = {}) =>
  booking({
    orderActionType: 'delivery',
    reservedSeats: 0,
    deliveryQuantity: 3,
    deliveryHour: '2025-06-10T18:00:00.000Z',
    addressId: 11,
    ...more,
  });
