/*
 * Lets a customer keep a wish list, hide menus, block kitchens and choose categories. Each list is
 * an array of ids on the customer record with the newest entry last, and the routes change it
 * through add and remove; the categories are replaced as a whole instead. Routes that show a list
 * look the ids up in the store and leave out deleted records before they cut the page.
 */
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, idOf, pageOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer } from '../store/records';
import { isVisible } from '../town/kitchen-facts';
import { kitchenForCustomer } from '../town/kitchens';
import { menuForCustomer } from '../town/menus';
import { isWaiting } from '../town/order-life';

type ListName = 'wishList' | 'savedMenus' | 'hiddenMenus' | 'blockedKitchens' | 'followedKitchens';

/**
 * An id that is not listed is no error. A new array is assigned, so one read earlier keeps its
 * entries.
 */
function remove(customer: Customer, list: ListName, id: number) {
  customer[list] = customer[list].filter((listed) => listed !== id);
  return ok();
}

/** Puts an entry at the end, once. */
function add(customer: Customer, list: ListName, id: number) {
  // Removing first moves a repeated entry to the end: adding 204 to 204, 203 gives 203, 204.
  remove(customer, list, id);
  customer[list].push(id);
  return ok();
}

/** What a customer keeps, hides and blocks. */
export const lists: Resource = (app, world) => {
  const { store } = world;

  app.get('/api/public/category/subscription', (request) => {
    const { followedCategories } = customerOf(request);
    return ok(store.categories.all().map((one) => ({ ...one, isSubscribed: followedCategories.includes(one.id) })));
  });

  app.post('/api/public/category/subscription', (request) => {
    const customer = customerOf(request);
    // Categories that are unmarked or not sent are no longer followed. The assignment comes last,
    // so an id that need refuses leaves the old choice in place.
    customer.followedCategories = bodyOf(request)
      .list('categoryList')
      .filter((category) => category.flag('isSubscribed', false))
      .map((category) => store.categories.need(category.id('id')).id);
    return ok();
  });

  app.get('/api/public/wishlist', (request) => {
    const customer = customerOf(request);
    // Ids without a record drop out through the empty array. filter returns a copy, so reverse
    // shows the newest entry first without turning the stored list round.
    const menus = customer.wishList
      .flatMap((id) => store.menus.get(id) ?? [])
      .filter((menu) => menu.isActive && !menu.isDeleted && isVisible(store.kitchens.need(menu.businessId)))
      .reverse();
    const page = pageOf(menus, queryOf(request));
    return ok({ ...page, items: page.items.map((menu) => menuForCustomer(world, menu, customer)) });
  });

  app.post('/api/public/wishlist', (request) =>
    add(customerOf(request), 'wishList', store.menus.need(bodyOf(request).id('offerId')).id),
  );
  // The menu is not looked up, so an entry can be removed even when its record is gone.
  app.delete('/api/public/wishlist/:id', (request) => remove(customerOf(request), 'wishList', idOf(request)));
  app.delete('/api/public/customer-offers/:id', (request) => remove(customerOf(request), 'savedMenus', idOf(request)));

  app.post('/api/public/offers/:id/block', (request) =>
    add(customerOf(request), 'hiddenMenus', store.menus.need(idOf(request)).id),
  );
  app.post('/api/public/offers/:id/unblock', (request) => remove(customerOf(request), 'hiddenMenus', idOf(request)));

  app.get('/api/public/offers/blocked', (request) => {
    const hidden = customerOf(request)
      .hiddenMenus.flatMap((id) => store.menus.get(id) ?? [])
      .filter(({ isDeleted }) => !isDeleted)
      .map(({ id, title, photos }) => ({ id, imageUrl: photos[0]?.mediaUrl ?? '', title }))
      .reverse();
    return ok(pageOf(hidden, queryOf(request)));
  });

  app.get('/api/public/block-business', (request) => {
    const customer = customerOf(request);
    const kitchens = customer.blockedKitchens
      .flatMap((id) => store.kitchens.get(id) ?? [])
      .filter(({ isDeleted }) => !isDeleted);
    const page = pageOf(kitchens, queryOf(request));
    return ok({ ...page, items: page.items.map((kitchen) => kitchenForCustomer(world, kitchen, customer)) });
  });

  app.post('/api/public/block-business', (request) => {
    const customer = customerOf(request);
    const { id } = store.kitchens.need(bodyOf(request).id('businessId'));
    // Orders that wait or are confirmed count as open; those in another state do not stand in the
    // way of a block.
    const isBusy = store.orders
      .all()
      .some(
        (order) =>
          order.customerId === customer.id &&
          order.businessId === id &&
          (isWaiting(order) || order.status === 'confirmed'),
      );
    if (isBusy) refuse('transaction_in_progress');
    // A blocked kitchen is no longer followed, and lifting the block does not bring that back.
    remove(customer, 'followedKitchens', id);
    return add(customer, 'blockedKitchens', id);
  });

  app.post('/api/public/block-business/delete', (request) =>
    remove(customerOf(request), 'blockedKitchens', bodyOf(request).id('businessId')),
  );
};
