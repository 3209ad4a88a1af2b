/*
 * Lists, removes and marks alerts, which sit in one store and are told apart by owner and side.
 * Lists are split by side, while the two bulk actions take every alert of the asker, whichever
 * side it is on. The handlers change the store directly, so the next list or count reflects them.
 */
import { type Fields } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { customerOf, hostOf, idOf, pageOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Side } from '../store/records';

/** The notices that wait in the More tab, one list a side. */
export const alerts: Resource = (app, { store }) => {
  const alertsOf = (owner: Customer) => store.alerts.all().filter(({ customerId }) => customerId === owner.id);

  function list(owner: Customer, side: Side, query: Fields) {
    // Filtering makes a new array, so the sort leaves the store's own order alone. Alerts with
    // equal dates fall back to the higher id first, which keeps the order fixed between pages.
    const alerts = alertsOf(owner)
      .filter((alert) => alert.side === side)
      .sort((a, b) => b.dateAdded.localeCompare(a.dateAdded) || b.id - a.id);
    const page = pageOf(alerts, query);
    const items = page.items.map(({ id, type, keyId, message, dateAdded }) => ({
      id,
      type,
      keyId,
      message,
      dateAdded,
    }));
    return ok({ ...page, items });
  }

  app.get('/api/public/customer-alerts', (request) => list(customerOf(request), 'customer', queryOf(request)));
  app.get('/api/business/business-alerts', (request) => list(hostOf(request), 'host', queryOf(request)));

  // The app removes alerts of either side as a customer, and does not say which list was on the screen.
  app.delete('/api/public/customer-alerts/delete-all', (request) => {
    for (const { id } of alertsOf(customerOf(request))) store.alerts.remove(id);
    return ok();
  });
  app.delete('/api/public/customer-alerts/:id', (request) => {
    const owner = customerOf(request);
    const alert = store.alerts.need(idOf(request));
    // Only the owner is compared, not the side, and refuse ends the request before anything is
    // removed.
    if (alert.customerId !== owner.id) refuse('not_found');
    store.alerts.remove(alert.id);
    return ok();
  });

  app.post('/api/public/customer-alerts/mark-all-checked', (request) => {
    for (const alert of alertsOf(customerOf(request))) alert.isSeen = true;
    return ok();
  });
};
