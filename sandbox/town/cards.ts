/*
 * Decides whether a card can be used, which record is the default, and whether an order's charge
 * succeeds. `charge` only records a payment and reports the outcome; acting on a refusal is left
 * to its caller.
 */
import { roundToCents } from '../base/money';
import { type Card, type Customer, type Order } from '../store/records';
import { type World } from '../world';

/**
 * `Date.UTC` counts months from 0, so a month written 1 to 12 gives the start of the following
 * one: 6 and 2025 mean 1 July 2025. The card works through all of June, and 12 rolls over into
 * January.
 */
export const isExpired = ({ clock }: World, { expYear, expMonth }: Pick<Card, 'expYear' | 'expMonth'>): boolean =>
  Date.UTC(expYear, expMonth) <= clock.now();

/** Makes this the one that is used when nobody chooses: there is one among `all`. */
export function makeDefault<T extends { id: number; isDefault: boolean }>(all: T[], chosen: T): void {
  // Compares by identity: `chosen` must be an element of `all`, or no record stays the default.
  for (const record of all) record.isDefault = record === chosen;
}

/** Takes the money of an accepted card order; false when the card refuses. */
export function charge(world: World, order: Order): boolean {
  const { store, clock } = world;
  const card = store.cards.get(order.cardId);
  // A card that is no longer stored counts as refusing. The payment is written either way, as
  // "failed" and with empty last digits in that case.
  const works = !!card && card.behaviour !== 'charge_fails' && !isExpired(world, card);
  const { businessName, businessCurrency } = store.kitchens.need(order.businessId);
  const customer: Customer = store.customers.need(order.customerId);
  store.payments.add({
    customerId: customer.id,
    side: 'customer',
    description: `Your card was charged for purchasing ${order.lines[0].offerTitle}`,
    amount: roundToCents(order.orderTotal + order.orderServiceCharges),
    dateAdded: clock.time(),
    status: works ? 'success' : 'failed',
    last4: card?.last4 ?? '',
    metaData: JSON.stringify({
      offerId: order.offerId,
      businessName,
      customerName: `${customer.firstName} ${customer.lastName}`.trim(),
      firstName: customer.firstName,
      businessCurrency,
      billedCurrency: businessCurrency,
    }),
  });
  return works;
}
