/*
 * Checks the Booking on its own: seats, prices, times, missing choices and the request that is
 * finally sent. Each test opens a menu through the helper, makes its choices and reads the
 * getters. Clock, currencies and settings are shared state that the code reads at the moment of
 * each call, so they are set before every test and put back afterwards.
 */
import type { ICurrency } from '../../interfaces/currency';
import { EOrderActionType } from '../../interfaces/enums';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IMenuSlot, IOffer } from '../../interfaces/offer';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import { AppSettings } from '../../services/backend/app-settings';
import { Constants } from '../../services/backend/constants';
import { Booking } from './booking';

const { Delivery, Pickup } = EOrderActionType;
const THREE_PM: IHourOption = { time: '15', formattedTime: '03 PM' };
const ELEVEN_PM: IHourOption = { time: '23', formattedTime: '11 PM' };
const CARD = { id: 101 } as IPaymentCard;

/**
 * Seats are counted from reservedSeats alone, so the times are left out and added only where a
 * test needs them.
 */
const slot = (reservedSeats: number) => ({ id: 1, reservedSeats }) as IMenuSlot;

/**
 * The fields of the test are spread last and win over the defaults: a menu of 20 seats at 8.3 with
 * one empty slot. Booking injects nothing, so it can be built with new.
 */
function open(menu: Partial<IOffer>, kind: EOrderActionType = Pickup, isAvailForLater = false): Booking {
  const booking = new Booking();
  const all = { id: 201, businessCurrency: 'USD', discountedPrice: '8.3', seatingCapacity: 20, minSeatsAllowed: 1 };
  booking.open({ ...all, offerSlots: [slot(0)], ...menu } as IOffer, kind, isAvailForLater);
  return booking;
}

describe('Booking', () => {
  beforeEach(() => {
    // Noon, so that both 3 PM and 11 PM are still to come when a test chooses them.
    vi.useFakeTimers({ now: new Date(2027, 0, 15, 12) });
    Constants.allCurrencies = [
      { currencyCode: 'USD', currentExchangeRate: 1 } as ICurrency,
      { currencyCode: 'SAR', currentExchangeRate: 3.75 } as ICurrency,
    ];
    // The value arrives as a text. It gives a charge of 0.5 at a rate of 1, and of 1.88 at 3.75.
    Constants.AppSettings = new AppSettings([{ key: 'ORDER_SERVICE_CHARGES_IN_CENTS', value: '0.5' }]);
  });
  afterEach(() => {
    vi.useRealTimers();
    // Constants outlives the test, so what was put there would otherwise leak into the next one.
    Constants.allCurrencies = [];
    Constants.AppSettings = new AppSettings();
  });

  // The three numbers are the quantity set at first, the least and the most. With 18 of 20 seats
  // taken and a smallest order of 4, a single slot gives 2, 1 and 2. With a second slot the
  // quantity stays at 4 and the most is the full capacity, as the other slot may have room.
  it.each([
    { is: 'free seats', slots: [slot(3)], least: 1, seats: [1, 1, 17] },
    { is: 'fewer than the smallest order', slots: [slot(18)], least: 4, seats: [2, 1, 2] },
    { is: 'fewer, but another slot', slots: [slot(18), slot(0)], least: 4, seats: [4, 4, 20] },
    { is: 'no seat', slots: [slot(20)], least: 1, seats: [0, 1, 0] },
    { is: 'more taken than there was', slots: [slot(23)], least: 1, seats: [0, 1, 0] },
    { is: 'no slot', slots: [], least: 0, seats: [1, 1, 20] },
  ])('counts what can be ordered where there is $is', ({ slots, least, seats }) => {
    const booking = open({ offerSlots: slots, minSeatsAllowed: least });
    expect([booking.reserveSeats, booking.minReserveSeats, booking.maxReserveSeats]).toEqual(seats);
  });

  // Two at 8.3 plus a fee of 250 hundredths make 19.1. The service charge is 0.5 times 3.75, or
  // 1.875, rounded to 1.88, which brings the card total to 20.98.
  it('adds the fee to a delivery and the service charge to what a card pays', () => {
    const booking = open({ deliveryFee: 250, businessCurrency: 'SAR' }, Delivery);
    booking.deliveryQuantity = 2;
    expect(booking.serviceCharges).toBe(1.88);
    expect(booking.totalAmount).toBeCloseTo(20.98);
    booking.paymentMethod = 'cash';
    expect(booking.totalAmount).toBeCloseTo(19.1);
    expect([booking.totalAmountForCash(), booking.totalAmountForCard()]).toEqual(['19.10', '20.98']);
  });

  // Prices are compared as numbers, so '15.00' equals 15, and a fee of null equals 0. A changed
  // fee counts only for a delivery, while a changed currency counts even if the amount stays.
  it.each([
    { is: 'the same as a text', now: { discountedPrice: '15.00' }, isNew: false, total: 30 },
    { is: 'less', now: { discountedPrice: '12.5', offerPrice: 15 }, isNew: true, total: 25 },
    { is: 'the same in another currency', now: { businessCurrency: 'SAR' }, isNew: true, total: 30 },
    { is: 'the same with a fee that only deliveries pay', now: { deliveryFee: 250 }, isNew: false, total: 30 },
    { is: 'the same', kind: Delivery, now: {}, isNew: false, total: 30 },
    { is: 'the same with another word for no fee', kind: Delivery, now: { deliveryFee: 0 }, isNew: false, total: 30 },
    { is: 'the same with a new fee', kind: Delivery, now: { deliveryFee: 250 }, isNew: true, total: 32.5 },
  ])('takes over what the menu costs by now: $is', ({ kind, now, isNew, total }) => {
    const menu = { discountedPrice: 15, deliveryFee: null as unknown as number, businessCurrency: 'USD' };
    const booking = open({ ...menu, cashOnDeliveryActive: true }, kind);
    // Both quantities are set, so the same numbers serve pickups and deliveries. The menu allows
    // cash, which open then selects, so no service charge enters the totals: 15 times 2 plus 2.5
    // is 32.5.
    booking.reserveSeats = booking.deliveryQuantity = 2;
    expect(booking.updatePrice({ ...menu, ...now } as IOffer)).toBe(isNew);
    expect(booking.totalAmount).toBe(total);
    // The first call has already taken over the new price, so the same reply is no news the second
    // time.
    expect(booking.updatePrice({ ...menu, ...now } as IOffer)).toBe(false);
  });

  // Only the numbers 0 and 1 take the menu off. The text '0' and a reply without the field leave
  // the 2 in place.
  it.each([
    { isAvailableNow: 2, isOff: false },
    { isAvailableNow: 1, isOff: true },
    { isAvailableNow: 0, isOff: true },
    { isAvailableNow: '0', isOff: false },
    { isAvailableNow: undefined, isOff: false },
  ])('takes the menu for off today only if the server says so: $isAvailableNow', ({ isAvailableNow, isOff }) => {
    const booking = open({ isAvailableNow: 2 });
    expect(booking.updateDay({ isAvailableNow } as IOffer)).toBe(isOff);
    expect(booking.menu.isAvailableNow).toBe(isOff ? isAvailableNow : 2);
  });

  it('charges no service that the server does not know', () => {
    // Without currencies the rate counts as 1, so the charge stays at 0.5. Without the setting it
    // falls to 0.
    Constants.allCurrencies = [];
    expect(open({}).serviceCharges).toBe(0.5);
    Constants.AppSettings = new AppSettings();
    expect(open({}).serviceCharges).toBe(0);
  });

  // In the United States summer time begins on this day, which has only 23 hours. Adding 23 hours
  // to midnight would give midnight of the 15th there, instead of 11 PM.
  it('puts an hour on the day on which the menu is served, summer time or not', () => {
    const booking = open({ nextAvailableOn: '2027-03-14T00:00:00.000' }, Pickup, true);
    booking.chooseHour(ELEVEN_PM);
    expect(booking.menuTimeSlots).toEqual({
      start: new Date(2027, 2, 14, 23).toISOString(),
      end: new Date(2027, 2, 15, 1).toISOString(),
    });
  });

  // At 15:30 the hour has begun while 11 PM is still to come, so it is dropped. At 23:30 both have
  // begun, the whole list is offered again and 3 PM stands. A day later the list means 3 PM of the
  // new day, which is another moment than the one chosen.
  it.each([
    { at: 14, isPast: false },
    { at: 15, isPast: true },
    { at: 23, isPast: false }, // the kitchen may still agree to any of its hours
    { at: 24 + 14, isPast: true },
  ])('$at:30 hours into the day, 3 PM has to be chosen again: $isPast', ({ at, isPast }) => {
    const hours = [THREE_PM, ELEVEN_PM];
    // A pickup reads availabilityHours only if isShipable is set; otherwise the hours would be
    // taken from the slots.
    const booking = open({ isShipable: true, availabilityHours: JSON.stringify(hours) });
    booking.chooseHour(THREE_PM);
    // Hours above 23 roll over: 38:30 on the 15th is 14:30 on the 16th.
    vi.setSystemTime(new Date(2027, 0, 15, at, 30));
    expect(booking.dropPastHour()).toBe(isPast);
    expect(booking.menuTimeSlots === undefined).toBe(isPast);
  });

  it('takes a slot with seats left as the server gave it', () => {
    const times = { dineInStart: '2027-01-15T20:00:00.000', dineInEnd: '2027-01-15T22:00:00.000' };
    const booking = open({}, EOrderActionType.Reservation);
    // The full slot must leave no trace, so the times are checked before the second slot is taken.
    expect(booking.chooseSlot({ ...slot(20), ...times })).toBe(false);
    expect(booking.menuTimeSlots).toBeUndefined();
    expect(booking.chooseSlot({ ...slot(17), ...times })).toBe(true);
    expect(booking.maxReserveSeats).toBe(3);
    // The times go out as the very texts of the slot, without a detour through a date that would
    // change their form.
    expect(booking.request({ latitude: 1, longitude: 2 })).toMatchObject({ ...times, slotId: 1, reservedSeats: 1 });
  });

  it('asks for one missing choice after the other, cards first', () => {
    // The menu allows no cash, so the method stays at credit card and the card is asked for first.
    const booking = open({}, Delivery);
    expect(booking.missingChoice).toBe('SELECT_PAYMENT_METHOD');
    booking.selectedCard = CARD;
    expect(booking.missingChoice).toBe('PLEASE_SELECT_DELIVERY_TIME');
    booking.chooseHour(ELEVEN_PM);
    expect(booking.missingChoice).toBe('PLEASE_SELECT_DELIVERY_ADDRESS');
    booking.shippingAddress = { id: 11 } as ISavedAddress;
    expect(booking.missingChoice).toBeUndefined();
  });

  it('orders a copy of the menu, and leaves the record of the other pages as it was', () => {
    const menu = { offerStatus: '', metaData: 'as sent', offerSlots: [slot(0)], dineInStart: 'as sent' };
    const booking = open(menu, Delivery);
    // A deep copy, because a shallow one would share the slots and hide a change made inside them.
    const before = structuredClone(booking.menu);
    // Differs from the position passed to request below, which proves that a delivery takes its
    // coordinates from the address.
    const home = { id: 11, latitude: 45.5, longitude: -122.6 } as ISavedAddress;
    Object.assign(booking, { selectedCard: CARD, shippingAddress: home });
    booking.chooseHour(ELEVEN_PM);

    const request = booking.request({ latitude: 1, longitude: 2 });
    expect(request).toMatchObject({ latlng: home, reservedSeats: 0, deliveryQuantity: 1, addressId: 11, cardId: 101 });
    // The changed metaData and offerStatus appear in the order line only. The amount has become a
    // number, though the menu holds a text.
    expect(request.items).toMatchObject([{ offerId: 201, amount: 8.3, metaData: '{}', offerStatus: 'delivery' }]);
    expect(booking.menu).toEqual(before);
  });
});
