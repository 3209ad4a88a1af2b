/*
 * Answers a customer on routes with nothing behind them: posts get a bare ok, lists are empty and
 * a reward key is not found. Only the count of active offers is worked out from the world. The
 * caller is looked up first in every handler.
 */
import { availabilityFor, listedMenus } from '../menus';
import { ok, refuse } from '../replies';
import { customerOf } from '../requests';
import { type Resource } from '../server';

const ignored = [
  '/api/public/offers/:id/notify-when-available',
  '/api/public/offers/:id/grab',
  '/api/public/reward-offers/:id/grab',
  '/api/public/offers/:id/redeem',
  '/api/public/auto-redeemed-offers',
  '/api/public/disputes',
];
const emptyLists = ['/api/public/coming-soon-offers/v2', '/api/public/loyalities'];

/** Requests about menus and orders that the app can make and no screen does. They change nothing. */
export const unused: Resource = (app, world) => {
  for (const path of ignored) {
    app.post(path, (request) => {
      customerOf(request);
      return ok();
    });
  }
  for (const path of emptyLists) {
    app.get(path, (request) => {
      customerOf(request);
      return ok({ items: [], hasNextPage: false, totalRecords: 0 });
    });
  }
  app.get('/api/public/offers/active-count', (request) => {
    const asker = customerOf(request);
    // Being listed is not enough: a menu counts only if isAvailableNow is 2 for this asker, so the
    // number can be below the length of the list.
    return ok(
      listedMenus(world, asker).filter((menu) => availabilityFor(world, menu, asker).isAvailableNow === 2).length,
    );
  });
  app.get('/api/public/reward-offers/key/:key', (request) => {
    customerOf(request);
    return refuse('not_found');
  });
};
