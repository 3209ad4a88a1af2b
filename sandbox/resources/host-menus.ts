/*
 * Lets a host list, create, edit and delete menus, post them for today, replace their photos and
 * see who came to the latest serving. Handlers find the host with hostOf, and those that name a
 * menu by id go through ownMenu before they read or change it. Changes are written straight onto
 * the stored record, so the next request sees them without a separate save. Whether a menu counts
 * as today's depends on the clock, which moves it from GetTodayMenu to the history without a
 * write.
 */
import { localDate } from '../base/times';
import { entryOf } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { bodyOf, hostOf, idOf, pageOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Menu } from '../store/records';
import { menuSales, menuCounts } from '../town/derived';
import { activeKitchen, locationsOf } from '../town/kitchens';
import { createCustomMenu, createMenu, postToday, updateMenu } from '../town/menu-input';
import { menuForHost, offsetOfMenu, ownMenu } from '../town/menus';
import { menuPosted } from '../town/notices';
import { isGuest } from '../town/order-life';
import { servingOn, todaysServing } from '../town/servings';

/** The menus of a host: today's list, the history, and what the editors save. */
export const hostMenus: Resource = (app, world) => {
  const { store, clock } = world;
  const offer = (menu: Menu, host: Customer) => ok({ item: { offer: menuForHost(world, menu, host) } });

  const isToday = (menu: Menu, host: Customer) => !!todaysServing(menu, clock.now(), offsetOfMenu(world, menu, host));

  /** The active kitchen's menus, last posted first. */
  function menusOf(host: Customer): Menu[] {
    const kitchen = activeKitchen(world, host);
    // Custom menus stay out of the lists here. Ties on the posting day fall to dateAdded and then
    // to the higher id, so the order is fixed and pages do not overlap.
    return store.menus
      .all()
      .filter((menu) => menu.businessId === kitchen.id && !menu.isDeleted && menu.offerType !== 'custom')
      .sort((a, b) => b.postedOn.localeCompare(a.postedOn) || b.dateAdded.localeCompare(a.dateAdded) || b.id - a.id);
  }

  for (const path of ['/api/business/offers/v2', '/api/business/offers']) {
    app.post(path, (request) => {
      const host = hostOf(request);
      const body = bodyOf(request);
      // Read before createMenu stores anything, so a request that fails on the flag leaves no menu
      // behind.
      const notify = body.flag('notify', false);
      const menu = createMenu(world, host, body);
      if (notify) menuPosted(world, menu);
      return offer(menu, host);
    });

    app.put(`${path}/:id`, (request) => {
      const host = hostOf(request);
      return offer(updateMenu(world, host, ownMenu(world, host, idOf(request)), bodyOf(request)), host);
    });
  }

  app.post('/api/business/offers/custom', (request) => {
    const host = hostOf(request);
    return ok(menuForHost(world, createCustomMenu(world, host, bodyOf(request)), host));
  });

  app.get('/api/business/offers', (request) => {
    const host = hostOf(request);
    const query = queryOf(request);
    // With offerType=active the list holds active menus, today's included. With another value or
    // none it holds the menus not served today, active or not.
    const menus = menusOf(host).filter((menu) =>
      query.text('offerType', '') === 'active' ? menu.isActive : !isToday(menu, host),
    );
    const page = pageOf(menus, query);
    return ok({ ...page, items: page.items.map((menu) => menuForHost(world, menu, host)) });
  });

  app.get('/api/business/offers/GetTodayMenu', (request) => {
    const host = hostOf(request);
    const menus = menusOf(host).filter((menu) => isToday(menu, host));
    return ok({ item: menus.map((menu) => menuForHost(world, menu, host)) });
  });

  app.get('/api/business/offers/:id', (request) => {
    const host = hostOf(request);
    const menu = ownMenu(world, host, idOf(request));
    return ok({
      item: {
        offer: menuForHost(world, menu, host),
        offerLocations: locationsOf(store.kitchens.need(menu.businessId)).map(({ locationId }) => ({ id: locationId })),
        orderAndSales: { totalSales: menuSales(world, menu), totalOrders: menuCounts(world, menu).totalOrders },
        offerCategories: menu.categories.map((categoryId) => ({ categoryId })),
      },
    });
  });

  app.delete('/api/business/offers/:id', (request) => {
    // Marks the record instead of removing it, so orders that hold this menu's id can still find
    // it, while menusOf leaves it out.
    ownMenu(world, hostOf(request), idOf(request)).isDeleted = true;
    return ok();
  });

  app.get('/api/business/offers-media/:id/media', (request) =>
    ok(ownMenu(world, hostOf(request), idOf(request)).photos),
  );

  app.put('/api/business/offers/media/:id', (request) => {
    const menu = ownMenu(world, hostOf(request), idOf(request));
    // Ids are never given twice, so that an editor does not take a new photo for the one it knew.
    const firstId = Math.max(0, ...menu.photos.map(({ id }) => id)) + 1;
    // The new list replaces the old one, so photos that stay get new ids too. With ids 4 and 7
    // stored, two accepted photos become 8 and 9; with none stored, numbering starts at 1.
    // Filtering comes before the numbering, so skipped data: addresses leave no gaps.
    menu.photos = bodyOf(request)
      .list('media')
      .filter((photo) => !photo.text('mediaUrl').startsWith('data:'))
      .map((photo, index) => ({
        id: firstId + index,
        mediaType: photo.text('mediaType', 'image'),
        mediaUrl: photo.text('mediaUrl'),
        mimeType: photo.text('mimeType', 'image/jpeg'),
      }));
    return ok();
  });

  type Times = Pick<Menu, 'orderBeforeTime' | 'deliveryStartsAfter'>;
  const listActions: { [action: string]: (menu: Menu, host: Customer, times: Times) => void } = {
    suspend(menu, host) {
      // The day is taken at the same offset that isToday uses, so both agree on which day it is.
      menu.offOn = localDate(clock.now(), offsetOfMenu(world, menu, host));
      delete menu.relative;
    },
    activate(menu, host, times) {
      postToday(world, host, menu);
      // Comes after postToday so that the requested times win over whatever it sets.
      Object.assign(menu, times);
    },
  };

  app.post('/api/business/offers/SuspendOrActivate', (request) => {
    const host = hostOf(request);
    const body = bodyOf(request);
    const act = entryOf(listActions, body.text('action')) ?? refuse('missing_fields');
    // Resolves the whole list before the first menu changes, so one id that ownMenu refuses cannot
    // leave the work half done. A time left out keeps the menu's present one.
    const entries = body.list('offers').map((entry) => {
      const menu = ownMenu(world, host, entry.id('id'));
      const times = {
        orderBeforeTime: entry.text('time', menu.orderBeforeTime),
        deliveryStartsAfter: entry.text('deliveryStartsAfter', menu.deliveryStartsAfter),
      };
      return { menu, times };
    });
    for (const { menu, times } of entries) act(menu, host, times);
    return ok();
  });

  app.post('/api/business/offers/:id/SuspendOrActivate', (request) => {
    ownMenu(world, hostOf(request), idOf(request)).isActive = bodyOf(request).flag('isActive');
    return ok();
  });

  app.get('/api/business/offers/offer-confirmed-customers/:id', (request) => {
    const host = hostOf(request);
    const menu = ownMenu(world, host, idOf(request));
    const startOf = (day: string) => servingOn(menu, day, offsetOfMenu(world, menu, host)).startDate;
    // Orders for a serving still to come are left out, so a booking for tonight does not show at
    // noon.
    const guests = store.orders
      .all()
      .filter((order) => order.offerId === menu.id && isGuest(order) && startOf(order.servingDay) <= clock.time());
    // Picks the latest day that has guests: 2025-06-08, 2025-06-10 and 2025-06-09 give 2025-06-10,
    // as text order is date order when the year comes first. With no guests the posting day stands
    // in.
    const day =
      guests
        .map(({ servingDay }) => servingDay)
        .sort()
        .at(-1) ?? menu.postedOn;
    const ofThatDay = guests.filter(({ servingDay }) => servingDay === day);
    return ok({
      offer: { title: menu.title, startDate: startOf(day) },
      customers: ofThatDay.map(({ id, customerId }) => {
        const { key, firstName, thumbUrl } = store.customers.need(customerId);
        return { key, firstName, thumb: thumbUrl, orderId: id };
      }),
    });
  });

  app.get('/api/business/ratings/unique', (request) => {
    const kitchen = activeKitchen(world, hostOf(request));
    const raters = store.reviews.all().filter(({ businessId }) => businessId === kitchen.id);
    // A guest counts once: reviews by customers 1001, 1001 and 1002 give 2.
    return ok(new Set(raters.map(({ customerId }) => customerId)).size);
  });
};
