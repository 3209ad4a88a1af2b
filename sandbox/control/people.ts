/*
 * Applies outside decisions to the stored customer, kitchen or payout that the id in the path
 * names. Some routes only set one flag. Others have consequences: a declined identity loses its
 * pictures, an approval decision sends a push to the kitchen's owner, and a processed payout
 * settles its orders.
 */
import { bodyOf, idOf } from '../http/requests';
import { sendPush } from '../post/boxes';
import { type Resource } from '../server';
import { verifyEmail } from '../town/accounts';
import { type World } from '../world';

/** What people outside the app decide: about accounts, kitchens and payouts. */
export const controlPeople: Resource = (app, world) => {
  const { store } = world;

  app.post('/_sandbox/customers/:id/identity', (request) => {
    const customer = store.customers.need(idOf(request));
    // There are three outcomes, so null is looked for in the raw values before flag reads a
    // boolean. Only false clears the photos and the selfie below; null and true leave them in
    // place.
    const accepted = bodyOf(request).values['accepted'] === null ? null : bodyOf(request).flag('accepted');
    customer.isGovernmentIdVerified = accepted;
    if (accepted === false) Object.assign(customer, { governmentIdPhotos: null, selfie: null });
    return {};
  });

  app.post('/_sandbox/customers/:id/active', (request) => {
    store.customers.need(idOf(request)).isActive = bodyOf(request).flag('active');
    return {};
  });

  app.post('/_sandbox/customers/:id/email', (request) => {
    const customer = store.customers.need(idOf(request));
    if (bodyOf(request).flag('verified')) verifyEmail(world, customer);
    else customer.isEmailVerified = false;
    return {};
  });

  app.post('/_sandbox/kitchens/:id/approval', (request) => {
    approve(world, idOf(request), bodyOf(request).flag('approved'));
    return {};
  });

  app.post('/_sandbox/kitchens/:id/active', (request) => {
    store.kitchens.need(idOf(request)).isActive = bodyOf(request).flag('active');
    return {};
  });

  app.post('/_sandbox/kitchens/:id/closed', (request) => {
    store.kitchens.need(idOf(request)).closedForOrders = bodyOf(request).flag('closed');
    return {};
  });

  app.post('/_sandbox/payouts/:id/processed', (request) => {
    const payout = store.payouts.need(idOf(request));
    payout.status = 'processed';
    for (const id of payout.orderIds) {
      // Ids without a stored order are skipped, so one missing order does not stop the others from
      // being settled. Repeating the call changes nothing more.
      const order = store.orders.get(id);
      if (order) order.isSettled = true;
    }
    return {};
  });
};

/**
 * Calls sendPush each time, even when the flag already had this value, so approving twice means
 * two pushes. The message and the payload both follow the new value, not a change from the old
 * one.
 */
function approve(world: World, id: number, approved: boolean): void {
  const kitchen = world.store.kitchens.need(id);
  kitchen.isVerified = approved;
  sendPush(world, {
    customerId: kitchen.customerId,
    side: 'host',
    message: approved ? `${kitchen.businessName} is approved.` : `${kitchen.businessName} is not approved any more.`,
    payload: approved ? 'type=business_approved' : 'type=business_unapproved',
  });
}
