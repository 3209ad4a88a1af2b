/*
 * Registers routes that need an answer but have little or nothing behind them. Each handler looks
 * up the caller first, as a customer or as a host, and then returns a fixed reply or a value
 * worked out from the world. The posts share one handler body, so another path of that kind needs
 * just a line in the list.
 */
import { ok, refuse } from '../http/replies';
import { customerOf, hostOf, originOf } from '../http/requests';
import { type Resource } from '../server';
import { activeKitchen, locationsOf } from '../town/kitchens';
import { listedMenus } from '../town/menus';

const NOTHING_TO_DO = [
  '/api/public/customer/temp',
  '/api/public/customer/temp/verify-phone',
  '/api/public/customer/temp/resend-code',
  '/api/public/offers/:id/notify-when-available',
  '/api/public/offers/:id/grab',
  '/api/public/reward-offers/:id/grab',
  '/api/public/offers/:id/redeem',
  '/api/public/auto-redeemed-offers',
  '/api/public/suggest-business',
  '/api/public/disputes',
  '/api/branch/url-data',
];

/** Requests that the app's clients can make, though no screen leads to them: answered, and nothing changes. */
export const unreached: Resource = (app, world) => {
  for (const path of NOTHING_TO_DO) {
    app.post(path, (request) => {
      // The customer is not used here; the call stays so that a request which customerOf rejects
      // does not reach ok().
      customerOf(request);
      return ok();
    });
  }

  for (const path of ['/api/public/coming-soon-offers/v2', '/api/public/loyalities']) {
    app.get(path, (request) => {
      customerOf(request);
      // This has the shape of a paged list with no page after it, so a client that pages stops at
      // once.
      return ok({ items: [], hasNextPage: false, totalRecords: 0 });
    });
  }

  app.get('/api/public/offers/active-count', (request) => ok(listedMenus(world, customerOf(request)).length));

  app.get('/api/public/reward-offers/key/:key', (request) => {
    customerOf(request);
    // No key is known here, so each lookup ends in not_found.
    return refuse('not_found');
  });

  app.get('/api/public/share-url/app', (request) => {
    customerOf(request);
    return ok({ url: `${originOf(request)}/` });
  });

  // The list comes from the host's active kitchen; the PUT below accepts a change and drops it.
  app.get('/api/business/locations', (request) => ok(locationsOf(activeKitchen(world, hostOf(request)))));

  app.put('/api/business/locations/:id', (request) => {
    hostOf(request);
    return ok();
  });

  // A second relay of chat messages, of the host's client.
  app.post('/api/:client/push', (request) => {
    hostOf(request);
    return ok();
  });
};
