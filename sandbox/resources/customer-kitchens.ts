/*
 * Serves the pages where a customer searches kitchens, opens one, reads its menus and reviews, and
 * follows it. The lists of kitchens start from kitchensFor, which drops invisible kitchens and
 * those the asker blocked, then pass through arrange for search and order, and pageOf cuts the
 * page. A single kitchen is looked up by key without that filter, and only a removed one is
 * refused. Follows are a list of ids on the customer record, which the feed and the subscriptions
 * list both read.
 */
import { type Fields, entryOf } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, distance, idOf, matches, pageOf, partOf, pointOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Kitchen, type KitchenLocation } from '../store/records';
import { ratingCounts } from '../town/derived';
import { isVisible } from '../town/kitchen-facts';
import { categoriesOf, kitchenForCustomer, locationsOf } from '../town/kitchens';
import { availabilityFor, listedMenus, menuForCustomer } from '../town/menus';

/**
 * One row of a list: a kitchen at one of its locations, with the distance from the asker's point.
 * A kitchen with two locations can make two rows.
 */
interface Found {
  kitchen: Kitchen;
  location: KitchenLocation;
  metres: number;
}

/**
 * Each comparator already puts the usual start first: nearest, newest, or the beginning of the
 * alphabet. Reversing is left to arrange, which does it for names alone.
 */
const orders: { [orderBy: string]: (a: Found, b: Found) => number } = {
  distance: (a, b) => a.metres - b.metres,
  date: (a, b) => b.kitchen.dateAdded.localeCompare(a.kitchen.dateAdded),
  name: (a, b) => a.kitchen.businessName.localeCompare(b.kitchen.businessName),
};

/** The kitchens that customers find, look at and follow. */
export const customerKitchens: Resource = (app, world) => {
  const { store } = world;

  const kitchensFor = (asker: Customer) =>
    store.kitchens.all().filter((kitchen) => isVisible(kitchen) && !asker.blockedKitchens.includes(kitchen.id));

  /** Searches and sorts as the query asks; nearest first unless it names another order. */
  function arrange(locations: Omit<Found, 'metres'>[], asker: Customer, query: Fields): Found[] {
    const point = pointOf(query, asker, world);
    const search = query.text('searchTerm', '').trim();
    // Both spellings are read because the subscriptions page sends the lower-case one. A missing
    // or unknown name ends up as distance.
    const orderBy = query.text('orderBy', '') || query.text('orderby', '');
    const found = locations
      .filter(({ kitchen, location }) => !search || matches(search, ...textsOf(kitchen), location.city))
      .map((one) => ({ ...one, metres: distance(point, one.location) }))
      .sort(entryOf(orders, orderBy) ?? orders['distance']);
    // The app sends some direction with every order, but the farthest or the oldest are never wanted first.
    const isReversed = orderBy === 'name' && query.text('orderByDirection', 'asc') === 'desc';
    return isReversed ? found.reverse() : found;
  }

  const textsOf = (kitchen: Kitchen) => [
    kitchen.businessName,
    kitchen.businessDescription,
    ...categoriesOf(world, kitchen).map(({ title }) => title),
  ];

  const kitchenByKey = (key: string): Kitchen =>
    store.kitchens.all().find((kitchen) => kitchen.key === key && !kitchen.isDeleted) ?? refuse('not_found');

  app.get('/api/public/business-feed', (request) => {
    const asker = customerOf(request);
    const query = queryOf(request);
    // Splitting an empty text gives one empty part, which Number would turn into category 0.
    // Dropping it leaves an empty list, which means no category filter; 17 becomes [17].
    const wanted = query.text('searchInCategories', '').split(',').filter(Boolean).map(Number);
    // A radius of zero or none falls through to the setting, and when that is empty too to
    // Infinity, which keeps every row.
    const radius = query.number('radiusInMeters', 0) || store.settings.feedRadius || Infinity;
    const shares = (kitchen: Kitchen, ids: number[]) => kitchen.categories.some((id) => ids.includes(id));
    const types: { [searchType: string]: (kitchen: Kitchen) => boolean } = {
      subscribed: ({ id }) => asker.followedKitchens.includes(id),
      subscribed_categories: (kitchen) => shares(kitchen, asker.followedCategories),
    };
    const isWanted = entryOf(types, query.text('searchType', '')) ?? (() => true);
    // Kitchens are filtered before they are spread into rows, so a kitchen without locations gives
    // no row at all.
    const locations = kitchensFor(asker)
      .filter((kitchen) => isWanted(kitchen) && (!wanted.length || shares(kitchen, wanted)))
      .flatMap((kitchen) => locationsOf(kitchen).map((location) => ({ kitchen, location })));
    // The radius is applied before the page is cut, so totals and page borders count only the rows
    // within reach.
    const page = pageOf(
      arrange(locations, asker, query).filter(({ metres }) => metres <= radius),
      query,
    );
    return ok({
      ...page,
      items: page.items.map(({ kitchen, location }) => kitchenForCustomer(world, kitchen, asker, location)),
    });
  });

  app.get('/api/public/business-categories', (request) => {
    // A category used only by invisible or blocked kitchens is left out.
    const used = new Set(kitchensFor(customerOf(request)).flatMap(({ categories }) => categories));
    return ok(store.categories.all().filter(({ id }) => used.has(id)));
  });

  // Blocked and unapproved kitchens are answered too: the pages of past orders need them.
  app.get('/api/public/business/:key', (request) =>
    ok(kitchenForCustomer(world, kitchenByKey(partOf(request, 'key')), customerOf(request))),
  );

  app.get('/api/public/business/v2/:key', (request) => {
    const asker = customerOf(request);
    const kitchen = kitchenByKey(partOf(request, 'key'));
    return ok({ business: kitchenForCustomer(world, kitchen, asker), locations: locationsOf(kitchen) });
  });

  // Parts a kitchen's menus by whether isAvailableNow is above zero. The > binds tighter than ===,
  // so menus with 1 or 2 belong to the coming list and those with 0 to the history. Coming menus
  // are sorted by that number, highest first, and past ones by the latest end of serving.
  const menusOf = (request: Parameters<typeof idOf>[0], isComing: boolean) => {
    const asker = customerOf(request);
    const kitchen = store.kitchens.need(idOf(request));
    const found = listedMenus(world, asker)
      .filter(({ businessId }) => businessId === kitchen.id)
      .map((menu) => ({ menu, available: availabilityFor(world, menu, asker) }))
      .filter(({ available }) => available.isAvailableNow > 0 === isComing)
      .sort((a, b) =>
        isComing
          ? b.available.isAvailableNow - a.available.isAvailableNow
          : b.available.serving.endDate.localeCompare(a.available.serving.endDate),
      );
    const page = pageOf(found, queryOf(request));
    return ok({
      ...page,
      items: page.items.map(({ menu, available }) => menuForCustomer(world, menu, asker, available)),
    });
  };
  app.get('/api/public/business/:id/:locationKey/feed', (request) => menusOf(request, true));
  app.get('/api/public/business/:id/:locationKey/history-feed', (request) => menusOf(request, false));

  app.get('/api/public/business/:key/ratings', (request) => {
    // The result is not used: the call is there so that a request without a customer is turned
    // away.
    customerOf(request);
    return ok(ratingCounts(world, kitchenByKey(partOf(request, 'key'))));
  });

  app.get('/api/public/business/:key/reviews', (request) => {
    customerOf(request);
    const kitchen = kitchenByKey(partOf(request, 'key'));
    // A rating or a comment is enough to be shown; a review with neither is skipped and does not
    // count towards the pages.
    const reviews = store.reviews
      .all()
      .filter(({ businessId, rating, comment }) => businessId === kitchen.id && (rating > 0 || comment))
      .sort((a, b) => b.dateAdded.localeCompare(a.dateAdded))
      .map(({ id, name, thumbUrl, comment, reply, rating, dateAdded, dateUpdated }) => {
        return { id, name, thumbUrl, comment, reply, rating, dateAdded, dateUpdated };
      });
    return ok(pageOf(reviews, queryOf(request)));
  });

  const unfollow = (customer: Customer, kitchenId: number) => {
    customer.followedKitchens = customer.followedKitchens.filter((id) => id !== kitchenId);
  };
  const follow = (customer: Customer, kitchen: Kitchen) => {
    // Removing the id first keeps it in the list at most once, so following twice changes no
    // count. A kitchen followed again moves to the end.
    unfollow(customer, kitchen.id);
    customer.followedKitchens.push(kitchen.id);
    return ok();
  };

  app.post('/api/public/subscriptions/add', (request) =>
    follow(customerOf(request), store.kitchens.need(bodyOf(request).id('businessId'))),
  );

  app.post('/api/public/subscriptions/delete', (request) => {
    // An unknown kitchen is refused even here. One that is merely not followed is accepted, as the
    // filter then removes nothing.
    unfollow(customerOf(request), store.kitchens.need(bodyOf(request).id('businessId')).id);
    return ok();
  });

  app.post('/api/public/subscriptions/key/:key', (request) =>
    follow(customerOf(request), kitchenByKey(partOf(request, 'key'))),
  );

  app.get('/api/public/subscriptions', (request) => {
    const asker = customerOf(request);
    const query = queryOf(request);
    // Going through kitchensFor hides a followed kitchen while it is blocked or invisible, but its
    // id stays on the customer. Each kitchen gives one row here, and its distance is that of its
    // first location.
    const followed = kitchensFor(asker)
      .filter(({ id }) => asker.followedKitchens.includes(id))
      .map((kitchen) => ({ kitchen, location: locationsOf(kitchen)[0] }));
    const page = pageOf(arrange(followed, asker, query), query);
    return ok({ ...page, items: page.items.map(({ kitchen }) => kitchenForCustomer(world, kitchen, asker)) });
  });
};
