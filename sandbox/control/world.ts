/*
 * Opens the sandbox's state to direct reading and changing: records by kind, clock, settings and a
 * full reset. The kind in a path is matched against a fixed list before it picks a table of the
 * store. Record bodies go in through withTimes, which makes relative times absolute, and records
 * come out through withoutSecrets. Patches change the stored object itself, so other holders of
 * that object see the change.
 */
import { type FastifyRequest } from 'fastify';
import { resolveTime, type Time, toMs } from '../base/times';
import { type Values, nullable, utcOffset } from '../http/fields';
import { refuse } from '../http/replies';
import { bodyOf, partOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Row, type Settings } from '../store/records';
import { type Keyed, Numbered, type Store } from '../store/store';
import { passwordOf } from '../town/accounts';
import { type World } from '../world';
import { newRecord } from './new-records';

/**
 * The satisfies clause makes the compiler refuse a name that Store lacks, while as const keeps the
 * exact names that recordsOf needs as keys.
 */
const KINDS = [
  'customers',
  'managers',
  'kitchens',
  'menus',
  'orders',
  'cards',
  'addresses',
  'payments',
  'reviews',
  'guestReviews',
  'alerts',
  'payouts',
  'categories',
  'currencies',
  'devices',
  'documents',
] as const satisfies (keyof Store)[];

/**
 * Texts are resolved as times only under these names, at any depth of a body; a text such as "+2h"
 * under another name stays as it is.
 */
const TIME_FIELDS = [
  'dateAdded',
  'dateUpdated',
  'startDate',
  'endDate',
  'deliveryEndTime',
  'dineInStart',
  'dineInEnd',
  'deliveryHour',
];

type Found = [record: { id: string | number }, records: Keyed<{ id: string | number }>];

/** Starting over, the records as they are, the clock and the settings. */
export const controlWorld: Resource = (app, world) => {
  const { store, clock } = world;

  app.post('/_sandbox/reset', (request) => {
    const body = bodyOf(request);
    const now = body.text('now', '');
    // Any other seed, a misspelt one too, means full.
    const seed = body.text('seed', 'full') === 'empty' ? 'empty' : 'full';
    const place = body.values['place'] as Partial<Settings['place']>;
    // The new time is resolved before reset is called, so "+2h" counts from the clock as it stood
    // until then.
    world.reset({ seed, place }, now ? toMs(timeOf(world, now)) : null);
    const keys = (records: { id: number; key: string }[]) => records.map(({ id, key }) => ({ id, key }));
    return {
      customers: keys(store.customers.all()),
      kitchens: keys(store.kitchens.all()),
      menus: keys(store.menus.all()),
      orders: store.orders.all().map(({ id }) => ({ id })),
    };
  });

  app.get('/_sandbox/state/:kind', (request) =>
    recordsOf(store, partOf(request, 'kind'))
      .all()
      .map((record) => withoutSecrets(record)),
  );

  app.get('/_sandbox/state/:kind/*', (request) => withoutSecrets(find(store, request)[0]));

  app.post('/_sandbox/state/:kind', (request) => {
    const kind = partOf(request, 'kind');
    const records = recordsOf(store, kind);
    const given = withTimes(world, bodyOf(request).values) as Values;
    const id = records instanceof Numbered ? records.nextId() : '';
    // The drawn id stands before the spread, so an id in the made record wins over it.
    return withoutSecrets(records.put({ id, ...newRecord(world, kind, given) }));
  });

  app.patch('/_sandbox/state/:kind/*', (request) => {
    const [record] = find(store, request);
    // The id is split off, so a patch cannot change the one its record is filed under.
    const { id, ...changes } = withTimes(world, bodyOf(request).values) as Values;
    // A new password gets the same treatment as in newRecord. It is worked out from the record as
    // it is before the other changes land.
    if (typeof changes['password'] === 'string')
      changes['password'] = passwordOf(changes['password'], record as Customer);
    keepFromMoving(record as Row, Object.keys(changes));
    return withoutSecrets(Object.assign(record, changes));
  });

  app.delete('/_sandbox/state/:kind/*', (request) => {
    const [record, records] = find(store, request);
    records.remove(record.id);
    return {};
  });

  const clockState = () => ({ now: clock.time(), timezoneOffset: clock.timezoneOffset });
  app.get('/_sandbox/clock', clockState);
  app.post('/_sandbox/clock', (request) => {
    const body = bodyOf(request);
    const now = body.text('now', '');
    // Each call hands both values to the clock, and one that is left out goes as null.
    clock.set(now ? toMs(timeOf(world, now)) : null, body.get(nullable(utcOffset), 'timezoneOffset', null));
    return clockState();
  });

  app.get('/_sandbox/settings', () => store.settings);
  app.patch('/_sandbox/settings', (request) => {
    // The two nested records are split off to be merged field by field; assigned with the others,
    // they would be replaced whole. A patch of { place: { country } } thus leaves the rest of the
    // place alone. One that is left out is undefined, which Object.assign skips.
    const { place, appSettings, ...others } = bodyOf(request).values as Partial<Settings>;
    Object.assign(store.settings, others);
    Object.assign(store.settings.place, place);
    Object.assign(store.settings.appSettings, appSettings);
    return store.settings;
  });
};

function recordsOf(store: Store, kind: string): Keyed<{ id: string | number }> {
  // The name has to be in the list, so settings, which is also a member of the store, is answered
  // with not_found.
  const known = KINDS.find((name) => name === kind) ?? refuse('not_found');
  return store[known] as unknown as Keyed<{ id: string | number }>;
}

function find(store: Store, request: FastifyRequest): Found {
  const records = recordsOf(store, partOf(request, 'kind'));
  const id = partOf(request, '*');
  // Ids in a path are text while Numbered tables count in numbers, so "12" has to become 12 first.
  // Other ids stay text and may contain slashes, since the routes end in a wildcard.
  return [records.need(records instanceof Numbered ? Number(id) : id), records];
}

function withoutSecrets(record: object): object {
  // The rest pattern makes a shallow copy, so the stored record keeps these three fields.
  const { password, resetCode, relative, ...shown } = record as Partial<Customer>;
  return shown;
}

function timeOf({ clock }: World, text: string): Time {
  return resolveTime(text, clock.now(), clock.timezoneOffset) ?? refuse('missing_fields', { msg: `No time: ${text}` });
}

/** Times may be told from now ("+2h", "today 18:00"), also inside of lists. */
function withTimes(world: World, value: unknown): unknown {
  if (Array.isArray(value)) return value.map((entry) => withTimes(world, entry));
  if (typeof value !== 'object' || value === null) return value;
  // Builds new objects and leaves the body untouched. For { slots: [{ dineInStart: '+2h' }] } the
  // walk goes through the record, the list and the inner record before timeOf resolves the text.
  // An empty text is kept, so a time can be blanked.
  return Object.fromEntries(
    Object.entries(value).map(([name, entry]) => [
      name,
      TIME_FIELDS.includes(name) && typeof entry === 'string' && entry ? timeOf(world, entry) : withTimes(world, entry),
    ]),
  );
}

/** A seeded time that was changed by hand stays where it was put, and all of them once the record moves on. */
function keepFromMoving(record: Row, changed: string[]): void {
  // Without relative the loop below has nothing to go through. Otherwise the first name of each
  // dotted path decides: changing slots drops each path that starts with "slots.", because the
  // patch replaces the whole list.
  if (changed.includes('status')) delete record.relative;
  for (const path of Object.keys(record.relative ?? {})) {
    if (changed.includes(path.split('.')[0])) delete record.relative![path];
  }
}
