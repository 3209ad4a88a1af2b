/*
 * Checks the records that newMenu and changedMenu build from one set of kitchen, context and typed
 * fields, with real MenuHours in between. The first test starts from nothing stored, the second
 * lays the same fields over a stored menu.
 */
import type { IBusiness } from '../../../consumer/interfaces/business';
import type { IHostOffer } from '../../../consumer/interfaces/offer';
import type { IMenuFields } from './edited-menu';
import { MenuHours } from './menu-hours';
import { changedMenu, newMenu } from './menu-record';

/**
 * The first category here is 2 while the menu has 7, so the tests can tell categoryId, taken from
 * the kitchen, from categories, taken from the menu.
 */
const business = { id: 101, categories: [{ id: 2 }, { id: 7 }] } as IBusiness;
const context = { metaData: '{"variations":[]}', titleSoundX: 'O260', locationId: 9 };
const offerData = {
  title: ' Okra ',
  description: '',
  price: '12.5',
  isDeliverable: false,
  isRepeatable: false,
  repeatSchedule: 'off',
  categories: [7],
} as unknown as IMenuFields;

it('makes a record of a new menu', () => {
  const menu = newMenu({ offerData, business, hours: new MenuHours('Midnight') }, context);
  // toMatchObject compares just the fields named here; others may be in the record too.
  expect(menu).toMatchObject({
    title: 'Okra',
    price: '12.5',
    discountedPrice: '12.5',
    isRepeatable: false,
    cancelRepeatAfterDays: 30,
    categoryId: 2,
    categories: [7],
    orderBeforeTime: '11',
    deliveryStartsAfter: '12',
    deliveryEndTime: '',
    availabilityHours: null,
    locations: [9],
    notify: true,
  });
  expect(JSON.parse(menu.deliveryHours as string)).toHaveLength(12);
});

it('sends a stored menu back with all that the editor does not know, but never deletes its photos by itself', () => {
  const slots = '[{"id":4,"dineInStart":"2026-12-20T17:00:00.000","dineInEnd":"2026-12-20T18:59:00.000"}]';
  const stored = { id: 7, slots, startDate: 'then', imageUrl: null, localPhoto: 'data:photo', viewCount: 3, tags: 'a' };
  const record = stored as unknown as IHostOffer;
  const hours = new MenuHours('Midnight', record);
  // The typed fields are spread last and so win over the stored ones, while startDate and the rest
  // stay as stored.
  const menu = changedMenu({ stored: record, offerData: { ...record, ...offerData }, business, hours }, context);
  expect(menu).toMatchObject({ id: 7, title: 'Okra', oldStartDate: 'then', viewCount: 3, tags: 'a', notify: false });
  expect(menu).toMatchObject({ shippingPrice: 0, cookedBy: 'Self' });
  expect(menu.offerSlots).toMatchObject([{ id: 4 }]);
  // The key itself must be absent, as a null would still be sent. toMatchObject would not notice a
  // surplus key.
  expect(menu).not.toHaveProperty('imageUrl');
  expect(menu).not.toHaveProperty('localPhoto');
});
