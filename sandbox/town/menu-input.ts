/*
 * Turns a host's request into a menu record, for new menus, for custom ones and for changes, and
 * puts a stored menu back on today's list. Creating and updating share one path: changed lays the
 * sent fields over a base, which is the stored menu or a fresh one, and refuses bad prices,
 * missing moments and kitchens of other accounts before anything is stored. updateMenu and
 * postToday take the menu as given, so its ownership has to be settled by the caller, for instance
 * through ownMenu.
 */
import { localDate, type Time, toMs } from '../base/times';
import {
  amount,
  Fields,
  flag,
  id,
  ids,
  json,
  type Kind,
  nullable,
  number,
  plain,
  recordList,
  text,
  time,
} from '../http/fields';
import { refuse } from '../http/replies';
import { newMenu } from '../store/defaults';
import { type Customer, type Menu, type Slot } from '../store/records';
import { type World } from '../world';
import { ownKitchen } from './kitchens';
import { offsetOfMenu } from './menus';
import { servingOn } from './servings';

/**
 * A title of blanks alone ends as undefined, just like a value that text cannot read.
 */
const title: Kind<string> = { read: (value) => text.read(value)?.trim() || undefined, empty: '' };
const category: Kind<number | ''> = { read: (value) => (value === '' ? '' : id.read(value)), empty: '' };

/**
 * These are taken over by their kind alone. Title, prices, dates and slots are read separately in
 * changed, because they fall back on the base menu or have limits of their own.
 */
const fields = {
  description: text,
  deliveryEndTime: time,
  deliveryHours: nullable(recordList),
  availabilityHours: nullable(recordList),
  orderBeforeTime: text,
  deliveryStartsAfter: text,
  isShipable: flag,
  isDeliverable: flag,
  isHostable: flag,
  isRemoteLocation: flag,
  isActive: flag,
  remoteAddress: json,
  isRepeatable: flag,
  repeatSchedule: text,
  cancelRepeatAfterDays: amount,
  offerType: text,
  latitude: number,
  longitude: number,
  categories: ids,
  categoryId: category,
  metaData: json,
  offerStyle: text,
  gender: text,
  minSeatsAllowed: amount,
  cookingTime: plain,
  shippingPrice: amount,
  shippingDuration: plain,
  servingCapacity: plain,
  tags: text,
  tagsSoundX: text,
  titleSoundX: text,
};

/** The app sends them, and wants them back as they were. */
const carried = [
  'qty',
  'originalQty',
  'maxReserveQty',
  'isBuyOnFly',
  'untilSoldOut',
  'instantExpireIn',
  'offerSubType',
  'limitPerCustomer',
  'promoCode',
  'mediaType',
  'notifySubscribers',
  'offPrice',
  'redeemRequired',
  'notifyUserType',
  'appointmentType',
  'appointmentUrl',
  'inActiveDays',
  'shippingHandler',
  'cookedBy',
  'discountType',
  'source',
  'isMultiLocated',
];

function priceOf(body: Fields, name: string, otherwise: number): number {
  const price = body.has(name) ? number.read(body.values[name]) : otherwise;
  // Zero is allowed. A fallback of NaN makes the price mandatory, since NaN >= 0 is false and
  // leads to the refusal.
  return price !== undefined && price >= 0 ? price : refuse('invalid_price');
}

const momentOf = (body: Fields, name: string, otherwise?: Time): Time =>
  body.time(name, otherwise) || refuse('missing_fields');

/** The whole list: a slot that is not sent, or sent as deleted, is gone. */
function slotsOf(body: Fields, stored: Slot[]): Slot[] {
  // New ids continue after the highest stored one: with slots 1 and 4 the next is 5. The 0 lets an
  // empty list start at 1, where Math.max alone would give -Infinity.
  let lastId = Math.max(0, ...stored.map((slot) => slot.id));
  const slots = body
    .list('offerSlots')
    .filter((slot) => !slot.flag('isDeleted', false))
    .map((slot) => {
      const { description, time, timeLimit } = slot.values;
      const known = stored.find((entry) => entry.id === slot.id('id', 0));
      // A sent id that matches no stored slot is replaced by a new number. Only the two moments
      // fall back on the stored slot; the other three values are taken as the request has them.
      return {
        id: known?.id ?? ++lastId,
        dineInStart: momentOf(slot, 'dineInStart', known?.dineInStart),
        dineInEnd: momentOf(slot, 'dineInEnd', known?.dineInEnd),
        description,
        time,
        timeLimit,
      };
    });
  // A sent list in which no slot remains is refused, so an update cannot leave a menu without
  // slots.
  return slots.length ? slots : refuse('missing_fields');
}

/** What a host's request makes of a menu: of a stored one, or of a new one with its usual values. */
function changed<T extends Omit<Menu, 'id'>>(world: World, host: Customer, body: Fields, menu: T): T {
  const given = body.present<Partial<Menu>>(fields);
  const startDate = momentOf(body, 'startDate', menu.startDate);
  const price = priceOf(body, 'price', menu.price);
  // The check is on the kitchen the menu will belong to, so a menu cannot be moved into a kitchen
  // of another account.
  const postedOffset = world.offsetOf(ownKitchen(world, host, body.id('businessId', menu.businessId)), host);
  // The order counts: sent fields cover the base, and the entries after them cover both. The last
  // ones start the menu's life anew by clearing offOn and endedAt. postedOn is the start's date at
  // the kitchen: 23:30 UTC on the 4th with an offset of 60 minutes gives the 5th.
  return {
    ...menu,
    ...given,
    businessId: body.id('businessId', menu.businessId),
    title: body.get(title, 'title', menu.title || undefined),
    price,
    discountedPrice: priceOf(body, 'discountedPrice', menu.discountedPrice),
    discountValue: priceOf(body, 'discountValue', menu.discountValue),
    startDate,
    endDate: momentOf(body, 'endDate', menu.endDate),
    slots: body.has('offerSlots') ? slotsOf(body, menu.slots) : menu.slots,
    carried: {
      ...menu.carried,
      ...Object.fromEntries(carried.filter((name) => body.has(name)).map((name) => [name, body.values[name]])),
    },
    photos: body.values['imageUrl'] === null ? [] : menu.photos,
    postedOn: localDate(toMs(startDate), postedOffset),
    postedOffset,
    offOn: null,
    endedAt: undefined,
    relative: undefined,
    dateAdded: world.clock.time(),
  };
}

export function createMenu(world: World, host: Customer, body: Fields): Menu {
  const { id: businessId } = ownKitchen(world, host, body.id('businessId'));
  const price = priceOf(body, 'price', NaN);
  // The empty title is no fallback in changed, so the title has to come from the request.
  // discountValue starts as the price and stays so unless one is sent.
  const fresh = { ...newMenu(world, { businessId, price }), title: '', discountValue: price, slots: [] };
  const menu = changed(world, host, body, fresh);
  // changed looks only at slots that were sent; a request without offerSlots keeps the empty list
  // and is caught here.
  if (!menu.slots.length) refuse('missing_fields');
  return world.store.menus.add(menu);
}

/** An order made to measure in a chat: a menu that no list shows. */
export function createCustomMenu(world: World, host: Customer, body: Fields): Menu {
  // The single slot spans the whole menu. Its moments are raw values here and are read in slotsOf
  // like any sent slot.
  const offerSlots = [{ dineInStart: body.values['startDate'], dineInEnd: body.values['endDate'] }];
  // The two names come last and so replace whatever the request sent under them.
  return createMenu(world, host, new Fields({ ...body.values, offerSlots, offerType: 'custom' }));
}

export function updateMenu(world: World, host: Customer, menu: Menu, body: Fields): Menu {
  // changed builds a new object, so a refusal on the way leaves the stored menu as it was.
  return world.store.menus.put(changed(world, host, body, menu));
}

/** Puts a menu on today's list, at its usual hours. */
export function postToday(world: World, host: Customer, menu: Menu): void {
  const offset = offsetOfMenu(world, menu, host);
  const today = localDate(world.clock.now(), offset);
  delete menu.endedAt;
  // A menu already posted for today keeps its hours; it is only switched on again and dated anew.
  if (menu.postedOn !== today) {
    // servingOn places the usual hours on today's date. Its day is split off because the menu
    // keeps it under the name postedOn.
    const { day, ...hours } = servingOn(menu, today, offset);
    Object.assign(menu, hours, { postedOn: day, postedOffset: offset });
  }
  menu.offOn = null;
  menu.dateAdded = world.clock.time();
  delete menu.relative;
}
