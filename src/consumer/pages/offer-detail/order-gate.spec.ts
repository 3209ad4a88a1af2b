/*
 * Fixes which reason OrderGate gives for refusing an order, and when a menu or its delivery ends.
 * The clock stands at one second before 22:00 in Los Angeles, so a test can cross the full hour by
 * setting the time. The gate works on the current time at each call of canOrder(), and the flags
 * checked afterwards are those that the call left behind.
 */
import type { IOffer } from '../../interfaces/offer';
import { OrderGate } from './order-gate';

/**
 * The menu's chatId is 1002 by default; a row that sets it to 1001 makes this user the owner.
 */
const customer = { id: 1001, isHostModeOn: false };
/**
 * The last entry is the one that matters: "22" means that the final delivery hour begins at 22:00.
 */
const hours = (last: string) => [
  { time: '17', formattedTime: '05 PM' },
  { time: last, formattedTime: last },
];

/** On offer now, for pickup and delivery. Local time is UTC - 8. */
const menu = (changes: object = {}) =>
  ({
    chatId: 1002,
    closedForOrders: false,
    offerStatus: '',
    startDate: '2027-01-15T09:00:00.000',
    endDate: '2027-01-16T07:00:00.000',
    isAvailableNow: 2,
    isHostable: true,
    isDeliverable: true,
    deliveryActive: true,
    isShipable: true,
    deliveryHours: hours('22'),
    ...changes,
  }) as IOffer;

const OWN = 'YOU_CANT_ORDER_FROM_YOUR_OWN_KITCHEN';
/**
 * The times of a record are UTC without saying so: 18:00 is 10:00 local time, twelve hours before
 * the clock of these tests.
 */
const ENDED = { endDate: '2027-01-15T18:00:00.000' };
const ONLY_DELIVERED = { isHostable: false };

describe('OrderGate', () => {
  beforeEach(() => {
    // Without a fixed zone the results would depend on the machine, as the records are in UTC and
    // the hours of delivery are local.
    vi.stubEnv('TZ', 'America/Los_Angeles');
    // Just Date is faked; timers and promises run as usual.
    vi.useFakeTimers({ now: new Date('2027-01-15T21:59:59-08:00'), toFake: ['Date'] });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  // Several rows hold two or more reasons at once, to fix which one wins: own kitchen, host mode,
  // closed, the state of the order, then expiry. A row with the owner in customer mode shows that
  // the own kitchen is refused in host mode alone. The number 0 means expired, whereas the text
  // "0" does not.
  it.each([
    ['', {}, {}],
    ['', { offerStatus: 'reserved' }, {}],
    ['', { offerStatus: 'confirmed' }, {}],
    [OWN, { chatId: 1001, closedForOrders: true, ...ENDED }, { isHostModeOn: true }],
    ['SWITCH_TO_GUEST_MODE_THIS_DEAL', { closedForOrders: true }, { isHostModeOn: true }],
    ['CLOSED_FOR_ORDERS', { closedForOrders: true, offerStatus: 'cancelled' }, {}],
    ['MENU_RESERVATION_REQUEST_CANCELLED', { offerStatus: 'cancelled', ...ENDED }, {}],
    ['MENU_RESERVATION_REQUEST_CANCELLED', { offerStatus: 'auto_cancel_reservation' }, {}],
    ['MENU_ALREADY_RESERVED_MSG', { offerStatus: 'checked_in' }, {}],
    ['MENU_ALREADY_DELIVERED_MSG', { offerStatus: 'delivered' }, {}],
    ['MENU_ALREADY_DELIVERED_MSG', { offerStatus: 'delivery' }, {}],
    ['MENU_RESERVATION_CANCELLED_INVALID_PAYMENT_METHOD', { offerStatus: 'payment_cancelled' }, {}],
    ['RESERVATION_REJECTED_BY_HOST', { offerStatus: 'rejected' }, {}],
    ['MENU_EXPIRED', ENDED, {}],
    ['MENU_EXPIRED', { isAvailableNow: 0 }, {}],
    ['', { isAvailableNow: 1 }, {}],
    ['', { isAvailableNow: '0' }, {}],
    ['ONLY_FOR_DELIVERY', ONLY_DELIVERED, {}],
    ['ONLY_FOR_DELIVERY', { ...ONLY_DELIVERED, chatId: 1001 }, {}],
    ['', { ...ONLY_DELIVERED, deliveryActive: false }, {}],
    // In UTC it is the next day already.
    ['', { ...ONLY_DELIVERED, startDate: '2027-01-16T01:00:00.000' }, {}],
  ])('says "%s" to a menu with %o and a user with %o', (message, changes, user) => {
    expect(new OrderGate(menu(changes)).canOrder({ ...customer, ...user })).toBe(message);
  });

  it('closes a menu at the very moment of its end', () => {
    // 06:00 UTC is 22:00 local time, one second ahead, so the menu is still open at the first
    // call.
    const gate = new OrderGate(menu({ endDate: '2027-01-16T06:00:00.000' }));
    expect(gate.canOrder(customer)).toBe('');
    expect(gate).toMatchObject({ isOfferExpired: false, isMenuDeliveryAvail: true });
    vi.setSystemTime(new Date('2027-01-15T22:00:00-08:00'));
    expect(gate.canOrder(customer)).toBe('MENU_EXPIRED');
    expect(gate).toMatchObject({ isOfferExpired: true, isMenuDeliveryAvail: false });
  });

  it('ends delivery, for the pages before and after too, when its last hour begins', () => {
    const offer = menu();
    const gate = new OrderGate(offer);
    gate.canOrder(customer);
    expect([gate.isMenuDeliveryAvail, offer.isDeliverable]).toEqual([true, true]);
    // The menu itself runs until 23:00 local time, so it can still be ordered while its delivery
    // is over. The gate writes that into the record, where other pages read it.
    vi.setSystemTime(new Date('2027-01-15T22:00:00-08:00'));
    expect(gate.canOrder(customer)).toBe('');
    expect([gate.isMenuDeliveryAvail, offer.isDeliverable]).toEqual([false, false]);
  });

  it('leaves the delivery of a later day alone', () => {
    // The last hour, 18:00, has passed today, but with isAvailableNow at 1 the menu is for later,
    // and so delivery stays on.
    const offer = menu({ isAvailableNow: 1, deliveryHours: hours('18') });
    const gate = new OrderGate(offer);
    gate.canOrder(customer);
    expect(gate).toMatchObject({ isAvailForLater: true, isMenuDeliveryAvail: true, isOfferExpired: false });
    expect(offer.isDeliverable).toBe(true);
  });
});
