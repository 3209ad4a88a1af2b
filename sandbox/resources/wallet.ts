/*
 * Serves cards, payments and addresses from the store. Listing cards, saving one and listing
 * payments exist for both sides and are registered in a loop; changing or removing a card and all
 * address routes are for customers only. Handlers find the caller first and check that a record is
 * the caller's before they change it. What goes out is stripped of inner fields such as
 * customerId.
 */
import { type FastifyRequest } from 'fastify';
import { fingerprint } from '../base/secrets';
import { amount, text } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, hostOf, idOf, pageOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Address, type Card, type Customer, type Side } from '../store/records';
import { makeDefault } from '../town/cards';
import { isDelivery, isWaiting } from '../town/order-life';

const sides: { path: string; side: Side; callerOf: (request: FastifyRequest) => Customer }[] = [
  { path: '/api/public', side: 'customer', callerOf: customerOf },
  { path: '/api/business', side: 'host', callerOf: hostOf },
];

/**
 * Names the fields to send, so customerId, side and behaviour stay inside, and so would a field
 * added to Card later.
 */
const cardRecord = ({ id, brand, last4, holderName, expMonth, expYear, isDefault }: Card) => {
  return { id, brand, last4, holderName, expMonth, expYear, isDefault };
};

/**
 * The only address fields that a request may write as they come. This keeps id and customerId out
 * of reach of the Object.assign in the PUT route.
 */
const addressFields = {
  address1: text,
  address2: text,
  addressType: text,
  city: text,
  state: text,
  zipCode: text,
  phone: text,
  latitude: amount,
  longitude: amount,
};

const addressRecord = ({ customerId, relative, ...address }: Address) => address;

/** Cards, addresses and what was paid. */
export const wallet: Resource = (app, world) => {
  const { store, clock } = world;

  // The same account can act as customer and as host, so the owner's id alone does not tell which
  // cards belong to a side.
  const cardsOf = (owner: Customer, side: Side) =>
    store.cards.all().filter((card) => card.customerId === owner.id && card.side === side);
  const addressesOf = (owner: Customer) => store.addresses.all().filter(({ customerId }) => customerId === owner.id);
  // Passes the record through if it is the owner's. Otherwise refuse ends the request, so callers
  // use the result without a check.
  const own = <T extends { customerId: number }>(owner: Customer, record: T): T =>
    record.customerId === owner.id ? record : refuse('not_found');

  for (const { path, side, callerOf } of sides) {
    // "10" is a part of the path that never changes.
    app.get(`${path}/cards/10`, (request) => ok(cardsOf(callerOf(request), side).map(cardRecord)));

    app.post(`${path}/cards`, (request) => {
      const owner = callerOf(request);
      const token = store.cardTokens.get(fingerprint(bodyOf(request).text('stripeToken')));
      if (!token) return refuse('invalid_token', { msg: 'This card cannot be saved. Please enter it again.' });
      // Removed before the check for a refusal, so a declined card uses up its token too.
      store.cardTokens.remove(token.id);
      // This id belongs to the token; it is left out so that the card gets its own from the store.
      const { id, ...face } = token;
      if (face.behaviour === 'refused') refuse('card_declined', { msg: 'Your card has insufficient funds.' });
      const card = store.cards.add({ ...face, customerId: owner.id, side, isDefault: true });
      // The list is read after the add, so it holds the new card as well as the former default.
      makeDefault(cardsOf(owner, side), card);
      if (side === 'host') {
        store.payments.add({
          customerId: owner.id,
          side,
          description: 'Card verification charge',
          amount: 1,
          dateAdded: clock.time(),
          status: 'success',
          last4: card.last4,
          metaData: '',
        });
      }
      return ok({ card: cardRecord(card) });
    });

    app.get(`${path}/payments`, (request) => {
      const owner = callerOf(request);
      // filter has made a new array, so sort leaves the store's order alone. Of two payments with
      // the same dateAdded, the one with the higher id comes first.
      const payments = store.payments
        .all()
        .filter((payment) => payment.customerId === owner.id && payment.side === side)
        .sort((a, b) => b.dateAdded.localeCompare(a.dateAdded) || b.id - a.id);
      const page = pageOf(payments, queryOf(request), 'limit');
      return ok({ ...page, items: page.items.map(({ customerId, side, relative, ...payment }) => payment) });
    });
  }

  app.put('/api/public/cards/:id', (request) => {
    const owner = customerOf(request);
    const card = own(owner, store.cards.need(idOf(request)));
    // A false or absent flag changes nothing; the default moves by choosing another card.
    if (bodyOf(request).flag('isDefault', false)) makeDefault(cardsOf(owner, card.side), card);
    return ok();
  });

  app.delete('/api/public/cards/:id', (request) => {
    const owner = customerOf(request);
    const card = own(owner, store.cards.need(idOf(request)));
    if (store.orders.all().some((order) => order.cardId === card.id && isWaiting(order))) {
      refuse('card_in_use', { msg: 'This card pays for an order that is not finished.' });
    }
    store.cards.remove(card.id);
    // Read after the removal, so next cannot be the removed card, and it is undefined when none is
    // left. A successor is needed only if the default went.
    const [next] = cardsOf(owner, card.side);
    if (card.isDefault && next) next.isDefault = true;
    return ok();
  });

  app.get('/api/public/addresses', (request) => ok(addressesOf(customerOf(request)).map(addressRecord)));

  app.post('/api/public/addresses', (request) => {
    const owner = customerOf(request);
    const body = bodyOf(request);
    // The later spread wins: fields that the body lacks keep the values of emptyAddress, so
    // addressType is 'home' unless given. That constant stands further down, which works because a
    // handler runs only after the module has loaded.
    const given = { ...emptyAddress, ...body.present(addressFields) };
    if (![given.address1, given.city, given.state].every((part) => part.trim())) refuse('missing_fields');
    const isDefault = body.flag('isDefault', false);
    const address = store.addresses.add({ ...given, customerId: owner.id, isDefault });
    if (isDefault) makeDefault(addressesOf(owner), address);
    return ok({ item: addressRecord(address) });
  });

  app.put('/api/public/addresses/:id', (request) => {
    const owner = customerOf(request);
    const address = own(owner, store.addresses.need(idOf(request)));
    const body = bodyOf(request);
    const isDefault = body.flag('isDefault', false);
    // Changes the stored record in place, and just the fields that the request brings.
    Object.assign(address, body.present(addressFields));
    if (isDefault) makeDefault(addressesOf(owner), address);
    return ok();
  });

  app.delete('/api/public/addresses/:id', (request) => {
    const owner = customerOf(request);
    const address = own(owner, store.addresses.need(idOf(request)));
    // A delivery holds its address while it waits and also once it is confirmed. An order that is
    // not a delivery never does.
    const isExpected = store.orders
      .all()
      .some(
        (order) =>
          order.addressId === address.id && isDelivery(order) && (isWaiting(order) || order.status === 'confirmed'),
      );
    if (isExpected) refuse('order_delivery_pending');
    store.addresses.remove(address.id);
    const [next] = addressesOf(owner);
    if (address.isDefault && next) next.isDefault = true;
    return ok();
  });
};

const emptyAddress = {
  address1: '',
  address2: '',
  addressType: 'home',
  city: '',
  state: '',
  zipCode: '',
  phone: '',
  latitude: 0,
  longitude: 0,
};
