/*
 * Registers the public routes through which a customer finds menus nearby and opens one, plus a
 * POST that records a view. The list routes share menusNear, which joins each listed menu with its
 * distance and its availability for the asker, so the count, the categories and the feed start
 * from the same set. The feed then narrows, sorts, groups and pages that set before
 * menuForCustomer shapes the entries. Routes that name a single menu go through menuOf instead,
 * which also accepts menus that the lists leave out.
 */
import { localDate } from '../base/times';
import { type Fields, entryOf } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { customerOf, distance, idOf, matches, pageOf, partOf, pointOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Menu } from '../store/records';
import { guestRating } from '../town/derived';
import { categoriesOf } from '../town/kitchens';
import { availabilityFor, listedMenus, menuForCustomer, offsetOfMenu } from '../town/menus';
import { isGuest } from '../town/order-life';
import { type Availability } from '../town/servings';

/**
 * Extends Availability so that an entry can be handed to menuForCustomer as the availability
 * already worked out for this asker.
 */
interface Found extends Availability {
  menu: Menu;
  metres: number;
}

/** The menus that customers find near them, and what they open from there. */
export const customerMenus: Resource = (app, world) => {
  const { store, clock } = world;

  /** Listed menus that can be ordered, today or later, around the point of the query. */
  function menusNear(asker: Customer, query: Fields): Found[] {
    const point = pointOf(query, asker, world);
    // A missing or zero radius falls back to the setting, and a zero setting to Infinity, which
    // lets every distance pass. The limit itself is inside: with 5000, a menu at exactly 5000
    // metres stays.
    const radius = query.number('radiusInMeters', 0) || store.settings.feedRadius || Infinity;
    return listedMenus(world, asker)
      .map((menu) => ({ menu, metres: distance(point, menu), ...availabilityFor(world, menu, asker) }))
      .filter(({ isAvailableNow, metres }) => isAvailableNow && metres <= radius);
  }

  // Counts menus, not groups, and takes no notice of a search text or of chosen categories.
  app.get('/api/public/offers-feed/get-total-offers-feed-count', (request) =>
    ok(menusNear(customerOf(request), queryOf(request)).length),
  );

  app.get('/api/public/offer-categories', (request) => {
    const offered = new Set(menusNear(customerOf(request), queryOf(request)).flatMap(({ menu }) => menu.categories));
    return ok(store.categories.all().filter(({ id }) => offered.has(id)));
  });

  // Each comparator sorts upwards by its own measure, except that expiring_soon puts the higher
  // isAvailableNow first: 2 against 1 gives 1 - 2 = -1, so the 2 leads. Equal values are then
  // settled by the earlier end of the serving.
  const orders: { [orderBy: string]: (a: Found, b: Found) => number } = {
    expiring_soon: (a, b) => b.isAvailableNow - a.isAvailableNow || a.serving.endDate.localeCompare(b.serving.endDate),
    date: (a, b) => a.menu.dateAdded.localeCompare(b.menu.dateAdded),
    distance: (a, b) => a.metres - b.metres,
  };

  app.get('/api/public/offers-feed/v4', (request) => {
    const asker = customerOf(request);
    const query = queryOf(request);
    const search = query.text('searchTerm', '').trim();
    // Splitting an empty text gives one empty part, which Number would turn into category 0, so
    // empty parts go first: "3,,5" becomes [3, 5].
    const categories = query.text('filterCategories', '').split(',').filter(Boolean).map(Number);
    const found = menusNear(asker, query)
      .filter(({ menu }) => !categories.length || menu.categories.some((id) => categories.includes(id)))
      .filter(({ menu }) => !search || matches(search, ...textsOf(menu)));
    const orderBy = query.text('orderBy', 'expiring_soon');
    // An unknown orderBy sorts like expiring_soon.
    found.sort(entryOf(orders, orderBy) ?? orders['expiring_soon']);
    // Only the date order has a direction, and it is newest first unless the query says otherwise.
    if (orderBy === 'date' && query.text('orderByDirection', 'desc') === 'desc') found.reverse();

    // A Map keeps the order of insertion, so a group stands where its best sorted menu stood.
    const groups = new Map<number, Found[]>();
    for (const one of found) {
      // With groupDeals the menus 201 and 202 of kitchen 101 share the key 101. Without it they
      // get -201 and -202, so each menu is a group of one.
      const key = query.flag('groupDeals', false) ? one.menu.businessId : -one.menu.id;
      groups.set(key, [...(groups.get(key) ?? []), one]);
    }
    // Paging comes after grouping, so a page counts groups and never splits one.
    const page = pageOf([...groups.values()], query);
    const shown = (one: Found, others?: object[]) => menuForCustomer(world, one.menu, asker, one, others);
    return ok({
      ...page,
      items: page.items.map(([first, ...rest]) =>
        shown(
          first,
          rest.map((one) => shown(one)),
        ),
      ),
    });
  });

  function textsOf(menu: Menu): string[] {
    const { businessName } = store.kitchens.need(menu.businessId);
    return [menu.title, menu.description, businessName, ...categoriesOf(world, menu).map(({ title }) => title)];
  }

  /** Also menus that have ended and custom ones, which no list shows. */
  function menuOf(menu: Menu | undefined): Menu {
    // The test for a missing menu has to come first, as the others read its fields. Keeping the
    // result in a const lets TypeScript narrow menu in the return below.
    const isGone = !menu || menu.isDeleted || !menu.isActive || store.kitchens.need(menu.businessId).isDeleted;
    return isGone ? refuse('not_found') : menu;
  }

  for (const path of ['/api/public/offers/:id', '/api/public/offers/v2/:id', '/api/public/reward-offers/:id']) {
    app.get(path, (request) => {
      const asker = customerOf(request);
      const offer = menuForCustomer(world, menuOf(store.menus.get(idOf(request))), asker);
      // Some screens read the menu itself, others its copy in `offer`.
      return ok({ ...offer, offer });
    });
  }

  app.get('/api/public/offers/key/:key', (request) => {
    const asker = customerOf(request);
    const menu = store.menus.all().find(({ key }) => key === partOf(request, 'key'));
    return ok(menuForCustomer(world, menuOf(menu), asker));
  });

  app.get('/api/public/offers/:id/confirmed-customers', (request) => {
    const asker = customerOf(request);
    const menu = menuOf(store.menus.get(idOf(request)));
    // Guests are those of the serving day that this asker is shown, so orders for other days don't
    // appear.
    const { day } = availabilityFor(world, menu, asker).serving;
    const guests = store.orders
      .all()
      .filter((order) => order.offerId === menu.id && order.servingDay === day && isGuest(order))
      .filter(({ customerId }) => customerId !== asker.id);
    return ok(
      guests.map(({ customerId, reservedSeats }) => {
        // Just these few fields of a guest go out to other customers, not the whole record.
        const guest = store.customers.need(customerId);
        const { thumbUrl, firstName } = guest;
        return { thumbUrl, firstName, rating: guestRating(world, guest), reservedSeats };
      }),
    );
  });

  app.post('/api/public/offers/:id/viewed', (request) => {
    const asker = customerOf(request);
    const menu = menuOf(store.menus.get(idOf(request)));
    // Every call adds an entry, also for a customer who has looked before. The day follows the
    // menu's offset rather than UTC.
    menu.views.push({ customerId: asker.id, day: localDate(clock.now(), offsetOfMenu(world, menu, asker)) });
    return ok();
  });
};
