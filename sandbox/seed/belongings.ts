/*
 * Fills in the cards, addresses, payments and alerts of the two ready accounts. Tables hold the
 * data, and one function turns them into records; a payment finds its owner through the card with
 * the same last4. The settings, customers, kitchens and menus must be in the store before, as they
 * are looked up on the way. Times in the tables are offsets, stored beside the time of seeding.
 */
import { move } from '../maps/cities';
import { type Alert, type Card, type Payment } from '../store/records';
import { type World } from '../world';

/**
 * Holder and expiry are missing because they are worked out at seeding. Each last4 has to be
 * unique in this table, since payments are matched by it.
 */
const cards: Omit<Card, 'holderName' | 'expMonth' | 'expYear'>[] = [
  { id: 101, customerId: 1001, side: 'customer', brand: 'Visa', last4: '4242', behaviour: 'works', isDefault: true },
  {
    id: 102,
    customerId: 1001,
    side: 'customer',
    brand: 'Visa',
    last4: '0341',
    behaviour: 'charge_fails',
    isDefault: false,
  },
  { id: 103, customerId: 1002, side: 'host', brand: 'MasterCard', last4: '4444', behaviour: 'works', isDefault: true },
];

/**
 * A row without a status counts as 'success', and its last4 must be that of a seeded card.
 */
type SeedPayment = [when: string, amount: number, what: number | 'check', last4: string, status?: 'failed'];

/** Menu ids, or the check of a new card. */
const payments: SeedPayment[] = [
  ['-70d 10:15', 1, 'check', '4444'],
  ['-64d 18:20', 1, 'check', '4242'],
  ['-64d 18:35', 15.25, 204, '4242'],
  ['-52d 19:05', 12.25, 207, '4242'],
  ['-41d 12:40', 14.25, 212, '4242'],
  ['-33d 17:55', 1, 'check', '0341'],
  ['-33d 18:10', 11.25, 205, '0341', 'failed'],
  ['-33d 18:15', 11.25, 205, '4242'],
  ['-20d 19:30', 19.25, 241, '4242'],
  ['-12d 18:45', 10.25, 202, '4242'],
  ['-2d 16:50', 16.25, 201, '4242'],
  ['-1d 15:25', 15.25, 204, '4242'],
  ['-35m', 13.75, 201, '4242'],
];

const longNotice =
  '<p><strong>Your address list has grown up.</strong></p><p>You can now keep a home, a work and any other address, ' +
  'and choose between them while you order. The address that you used last comes first.</p>' +
  '<ul><li>Add a floor or a bell name, so that your host finds you.</li><li>Drag the map until the pin stands on your door.</li>' +
  '<li>Remove an address once no open delivery needs it.</li></ul><p>Enjoy your meal!</p>';

/**
 * keyId is '' for a notice that points at no record; otherwise it is an id whose kind depends on
 * type, such as 204 for an offer or 3003 for an order. It is stored without a lookup.
 */
type SeedAlert = [
  customerId: number,
  side: Alert['side'],
  type: string,
  keyId: number | '',
  message: string,
  ago: string,
];

const alerts: SeedAlert[] = [
  [1001, 'customer', '', '', longNotice, '-6d 11:00'],
  [
    1001,
    'customer',
    '',
    '',
    'Welcome to Kitchnest! Follow a kitchen and you will hear about its new dishes first.',
    '-3d 09:30',
  ],
  [1001, 'customer', 'review', 3001, "How was <b>Lamb Karahi</b>? Rate Amina's Home Kitchen.", '-1d 20:00'],
  [1001, 'customer', 'offer', 204, "Amina's Home Kitchen serves <b>Lamb Karahi</b> today.", '-5h'],
  [
    1001,
    'customer',
    'order',
    3003,
    "Omar's Home Kitchen confirmed your order of <b>Chicken Shawarma Plate</b>.",
    '-35m',
  ],
  [
    1002,
    'host',
    '',
    '',
    'Your kitchen profile is complete. Kitchens with three photos or more get twice as many orders.',
    '-4d 10:00',
  ],
  [1002, 'host', 'redeemed', 3004, 'Leila wants to pick up <b>Chicken Shawarma Plate</b>.', '-12m'],
  [1002, 'host', 'redeemed', 3005, 'Tom ordered <b>Chicken Shawarma Plate</b> for delivery.', '-7m'],
];

/** What the ready accounts keep besides their orders. */
export function seedBelongings(world: World): void {
  const { store, clock } = world;
  // Counted from the sandbox's clock and not the machine's, so the cards are valid at the
  // sandbox's time: a start in 2025 gives 2028.
  const expYear = new Date(clock.now()).getUTCFullYear() + 3;
  // Payments and alerts share this one time; where each of them lies is told by its relative
  // offset, such as '-2d 16:50'.
  const dateAdded = clock.time();
  for (const card of cards) {
    const { firstName, lastName } = store.customers.need(card.customerId);
    store.cards.put({ ...card, holderName: `${firstName} ${lastName}`, expMonth: 8, expYear });
  }

  // Both addresses are set off from the place in the settings, so their city and coordinates
  // follow it when the sandbox starts elsewhere. The street lines stay the same.
  const { place } = store.settings;
  const { city, state, zipCode } = place;
  const town = { customerId: 1001, city, state, zipCode, phone: store.customers.need(1001).phone };
  store.addresses.put({
    ...town,
    ...move(place, 1, 0),
    id: 11,
    address1: '1830 NW Flanders Street',
    address2: 'Apartment 4',
    addressType: 'home',
    isDefault: true,
  });
  store.addresses.put({
    ...town,
    ...move(place, -0.5, 0),
    id: 12,
    address1: '520 SW Yamhill Street',
    address2: 'Floor 3',
    addressType: 'work',
    isDefault: false,
  });

  for (const [when, amount, what, last4, status = 'success'] of payments) {
    // For example, '0341' leads to card 102 and so to customer 1001, while '4444' leads to the
    // host, 1002. A last4 that is not in cards would make find return undefined, and the
    // destructuring would throw.
    const { customerId, side } = cards.find((card) => card.last4 === last4)!;
    store.payments.add({
      ...paymentFor(world, what),
      customerId,
      side,
      amount,
      last4,
      status,
      dateAdded,
      relative: { dateAdded: when },
    });
  }
  // All alerts start unseen: five for customer 1001 and three for host 1002.
  for (const [customerId, side, type, keyId, message, ago] of alerts) {
    store.alerts.add({
      customerId,
      side,
      type,
      keyId,
      message,
      isSeen: false,
      dateAdded,
      relative: { dateAdded: ago },
    });
  }
}

/**
 * Gives a payment its text and details. A check concerns no menu, so its metaData is empty; for a
 * menu the details are packed into a JSON string, with the names as they are at seeding. The buyer
 * is fixed as 1001, which holds as long as only that customer's cards pay for menus.
 */
function paymentFor({ store }: World, what: number | 'check'): Pick<Payment, 'description' | 'metaData'> {
  if (what === 'check') return { description: 'Card verification charge', metaData: '' };
  const menu = store.menus.need(what);
  const { businessName, businessCurrency } = store.kitchens.need(menu.businessId);
  const { firstName, lastName } = store.customers.need(1001);
  return {
    description: `Your card was charged for purchasing ${menu.title}`,
    metaData: JSON.stringify({
      offerId: menu.id,
      businessName,
      customerName: `${firstName} ${lastName}`,
      firstName,
      businessCurrency,
      billedCurrency: businessCurrency,
    }),
  };
}
