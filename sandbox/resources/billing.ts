/*
 * Works out what a kitchen is due from served orders that are not settled yet, and takes requests
 * to pay it out. Both routes use the same balance, so the payable amount shown is the one a
 * request has to name. A request records the ids of the orders open at that moment but does not
 * settle them here. While it is pending, the kitchen cannot make another.
 */
import { roundToCents } from '../base/money';
import { ok, refuse } from '../http/replies';
import { bodyOf, hostOf } from '../http/requests';
import { type Resource } from '../server';
import { type Kitchen, type Order } from '../store/records';
import { activeKitchen } from '../town/kitchens';
import { isDelivery, isServed } from '../town/order-life';

const BILL_AFTER_AMOUNT = 10_000;
const PAYOUT_TYPES = ['paypal', 'bank_account', 'cheque'];

/** What the platform and the active kitchen owe each other. */
export const billing: Resource = (app, world) => {
  const { store, clock } = world;

  const total = (orders: Order[]) => roundToCents(orders.reduce((sum, { orderTotal }) => sum + orderTotal, 0));
  const pendingPayout = (kitchen: Kitchen) =>
    store.payouts.all().find(({ businessId, status }) => businessId === kitchen.id && status === 'pending');

  // Only served orders count, and isSettled parts the open ones from those already billed. Each
  // open order is then either cash or card, since any method other than cash counts as card.
  function balance(kitchen: Kitchen) {
    const served = store.orders.all().filter((order) => order.businessId === kitchen.id && isServed(order));
    const orders = served.filter(({ isSettled }) => !isSettled);
    const cash = orders.filter(({ paymentMethod }) => paymentMethod === 'cash');
    const cards = orders.filter(({ paymentMethod }) => paymentMethod !== 'cash');
    const totalAmount = total(orders);
    const fee = roundToCents((totalAmount * store.settings.feePerCent) / 100);
    // Cash orders are part of the total and so carry the fee too, but their money is not paid out
    // again. With 190 in total, 42 of it cash, and a fee of 10 per cent, 129 remains. Cash alone
    // makes the result negative: 50 gives 50 - 5 - 50 = -5.
    const payableAmount = roundToCents(totalAmount - fee - total(cash));
    return { orders, cash, cards, totalAmount, fee, payableAmount, settledCount: served.length - orders.length };
  }

  app.get('/api/business/billing', (request) => {
    const host = hostOf(request);
    const kitchen = activeKitchen(world, host);
    const { orders, cash, cards, totalAmount, fee, payableAmount, settledCount } = balance(kitchen);
    const deliveries = orders.filter(isDelivery);
    const payout = pendingPayout(kitchen);
    const lastPayment = store.payments
      .all()
      .filter(({ customerId, side, status }) => customerId === host.id && side === 'host' && status === 'success')
      .at(-1);
    return ok({
      remittance: { totalAmount, ordersCount: orders.length, payableAmount },
      remitanceDetails: {
        CashTotalAmount: total(cash),
        PendingCashCount: cash.length,
        CreditCardTotalAmount: total(cards),
        PendingCreditCardCount: cards.length,
      },
      billableAmount: fee,
      billingMethod: { Json: JSON.stringify(rules(store.settings.feePerCent)) },
      pendingPayoutRequest: payout
        ? {
            payoutType: payout.payoutType,
            amount: payout.amount,
            metaData: payout.metaData,
            dateAdded: payout.dateAdded,
          }
        : null,
      deliveries: { PendingCount: deliveries.length, TotalAmount: total(deliveries) },
      billAfterAmount: BILL_AFTER_AMOUNT,
      billedOrdersCount: settledCount,
      lastPayment: lastPayment
        ? { amount: lastPayment.amount, dateAdded: lastPayment.dateAdded, last4: lastPayment.last4 }
        : null,
    });
  });

  app.post('/api/business/payouts', (request) => {
    const kitchen = activeKitchen(world, hostOf(request));
    const body = bodyOf(request);
    const payoutType = body.text('payoutType');
    const amount = body.number('amount');
    if (!PAYOUT_TYPES.includes(payoutType)) refuse('missing_fields');
    const metaData = body.json('metaData');
    // Stands before the amount check, so a second request gets request_exists even when its amount
    // is right.
    if (pendingPayout(kitchen)) refuse('request_exists');
    const { orders, payableAmount } = balance(kitchen);
    // The difference is rounded to cents and may be one cent at most: against 129, 129.004 passes
    // and 128.98 fails. Zero or less is refused even when the balance itself is zero or negative.
    if (amount <= 0 || roundToCents(Math.abs(amount - payableAmount)) > 0.01) refuse('invalid_amount');
    // The ids fix which orders this payout covers, so orders served later wait for the next one.
    // They and businessId are taken out here to keep them from the reply.
    const { orderIds, businessId, ...payout } = store.payouts.add({
      businessId: kitchen.id,
      payoutType,
      amount,
      metaData,
      is_default: false,
      status: 'pending',
      dateAdded: clock.time(),
      orderIds: orders.map(({ id }) => id),
    });
    return ok(payout);
  });
};

/** The app shows `value.value`, the fee in per cent. */
const rules = (feePerCent: number) => ({
  type: 'chargeAfter',
  value: { billAfterAmount: BILL_AFTER_AMOUNT, chargeType: 'percent', value: feePerCent },
  afterMaxAmountCharge: { type: 'amount', value: 50 },
  belowMaxAmountCharge: { type: 'percent', value: 2 },
  maxAmount: 2500,
});
