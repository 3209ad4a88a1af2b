/*
 * Builds a working record for a kind named in a request. Defaults come first and the given values
 * go over them, so a caller sends only what matters to it. Kinds that belong to somebody first
 * pass through having, which refuses when an owner's id is absent. The result is handed back for
 * the caller to store, but a kitchen can also add a manager to the store on the way.
 */
import { localDate, toMs } from '../base/times';
import { type Values } from '../http/fields';
import { refuse } from '../http/replies';
import { newCustomer, newKitchen, newManager, newMenu, newOrder } from '../store/defaults';
import { passwordOf } from '../town/accounts';
import { type World } from '../world';

type Ids<K extends string> = { [name in K]: number } & Values;

/** What belongs to somebody has to say to whom. */
function having<K extends string>(given: Values, ...names: K[]): Ids<K> {
  // Only undefined counts as absent, so null, 0 and an empty text pass. The cast below checks
  // nothing either: an id sent as text stays text in spite of the number type.
  for (const name of names) if (given[name] === undefined) refuse('missing_fields', { msg: `Needed: ${name}` });
  return given as Ids<K>;
}

/** A record of this kind that works, with whatever is given put over it. */
export function newRecord(world: World, kind: string, given: Values): object {
  const { store, clock } = world;
  const dateAdded = clock.time();
  switch (kind) {
    case 'customers': {
      const customer = newCustomer(world, { isEmailVerified: true, isPhoneVerified: true, ...given });
      // An empty password falls back to the seed password and then to the fixed default. The
      // customer has to be complete by now, because passwordOf takes the whole record along with
      // the text.
      const password = customer.password || (world.options.seedPassword ?? 'home-cooked');
      return { ...customer, password: passwordOf(password, customer) };
    }
    case 'kitchens': {
      const kitchen = newKitchen(world, { isVerified: true, ...having(given, 'customerId') });
      // The id is settled here because the manager made below needs it too. An id in the request
      // is used before a new one is drawn.
      const id = (given['id'] as number | undefined) ?? store.kitchens.nextId();
      // Without a manager its owner could not log in as a host.
      const isManaged = store.managers.all().some(({ customerId }) => customerId === kitchen.customerId);
      if (!isManaged) store.managers.add(newManager(world, { ...kitchen, id }));
      return { ...kitchen, id };
    }
    case 'managers': {
      const { activeBusinessId } = having(given, 'activeBusinessId');
      // The kitchen named by activeBusinessId supplies the defaults, and the given values are
      // spread last to win over them.
      return { ...newManager(world, store.kitchens.need(activeBusinessId)), ...given };
    }
    case 'menus': {
      const menu = newMenu(world, having(given, 'businessId'));
      // Without slots in the request the menu keeps just its first default slot, stretched from
      // startDate to endDate. The day in postedOn is worked out from the start date in the menu's
      // own offset, so it follows a given startDate unless it is given itself.
      const [slot] = menu.slots;
      return {
        ...menu,
        slots: given['slots'] ?? [{ ...slot, dineInStart: menu.startDate, dineInEnd: menu.endDate }],
        postedOn: given['postedOn'] ?? localDate(toMs(menu.startDate), menu.postedOffset),
      };
    }
    case 'orders':
      return newOrder(world, having(given, 'customerId', 'offerId'));
    case 'cards':
      return {
        ...{ side: 'customer', brand: 'Visa', last4: '4242', holderName: '', expMonth: 12, expYear: 2099 },
        ...{ behaviour: 'works', isDefault: false },
        ...having(given, 'customerId'),
      };
    case 'addresses': {
      // Both country fields are taken out, so an address has them only when the request gives
      // them.
      const { countryISO, country, ...place } = store.settings.place;
      return {
        ...place,
        ...{ address1: '', address2: '', addressType: 'home', phone: '', isDefault: false },
        ...having(given, 'customerId'),
      };
    }
    case 'payments':
      return {
        ...{ side: 'customer', description: '', amount: 1, status: 'success', last4: '4242', metaData: '', dateAdded },
        ...having(given, 'customerId'),
      };
    case 'reviews':
      // Only businessId is demanded. A given dateAdded does not carry over to dateUpdated, which
      // keeps the clock's time unless it is given as well.
      return {
        ...{ customerId: 0, orderId: 0, name: '', thumbUrl: '', comment: '', reply: null, rating: 5 },
        ...{ dateAdded, dateUpdated: dateAdded },
        ...having(given, 'businessId'),
      };
    case 'guestReviews':
      return {
        ...{ businessId: 0, orderId: 0, name: '', comment: '', rating: 5, dateAdded },
        ...having(given, 'customerId'),
      };
    case 'alerts':
      return {
        ...{ side: 'customer', type: '', keyId: '', message: '', isSeen: false, dateAdded },
        ...having(given, 'customerId'),
      };
    case 'payouts':
      // With the empty orderIds, marking the payout as processed later settles no orders, so a
      // caller who wants that has to give the ids.
      return {
        ...{ payoutType: 'paypal', amount: 0, metaData: '{}', is_default: false, status: 'pending' },
        ...{ orderIds: [], dateAdded },
        ...having(given, 'businessId'),
      };
    case 'categories':
      return { title: '', group: 'general,all', parentId: null, iconUrl: '', ...given };
    case 'currencies':
      return {
        ...{ currencyCode: '', currencyName: '', currencySymbol: '', minValue: 0.5, currentExchangeRate: 1 },
        ...{ country: '', countryCode: '', isZeroDecimal: false },
        ...given,
      };
    case 'devices':
      return {
        ...{ side: 'customer', serialNumber: '', deviceToken: '', appVersion: '', appVersionCode: '', osVersion: '' },
        ...{ voipToken: null, deviceModel: '', deviceChannel: '', deviceUuid: '', utcOffset: null, timezone: '' },
        ...having(given, 'customerId'),
      };
    default:
      // A kind without a case gets no defaults and no check for an owner.
      return given;
  }
}
