/*
 * Holds the made-up records that the look page shows. Each list mixes records that differ in their
 * optional fields, so that a component is seen both with a value and without it. `samples` lets
 * the records stay partial while they carry the full type, which means that the compiler does not
 * report a field that a component needs and a record lacks. The small helpers above the data build
 * picture paths and house rules in one form.
 */
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import type { IOffer } from '../../consumer/interfaces/offer';
import type { IPlace } from '../../consumer/interfaces/place';
import type { ITransaction } from '../../consumer/interfaces/transaction';

/** Only what the components read. */
const samples = <T>(records: Partial<T>[]) => records as T[];

/**
 * `picture('stew')` gives 'assets/pictures/stew.webp'. There is no leading slash, so the path is
 * resolved against the base address of the app.
 */
const picture = (name: string) => `assets/pictures/${name}.webp`;

/**
 * The point from which the places lie at different distances: the first is a little over 2 km
 * away, the second only about 100 m, so near and far can both be seen.
 */
export const home = { latitude: 45.5231, longitude: -122.6765 };

/**
 * The first place has a photo, a rating with a fraction and a Google rating; the second has no
 * photo, a whole rating of 3 and a Yelp rating instead. Keep these differences when changing the
 * records.
 */
export const places = samples<IPlace>([
  {
    id: 1,
    name: 'Amna’s Kitchen',
    photo: picture('stew'),
    categories: 'Soups, Noodles',
    gwRating: 4.4,
    googleRating: 4.5,
    latitude: 45.5412,
    longitude: -122.6631,
    isSubscribed: false,
  },
  {
    id: 2,
    name: 'La Mesa De Lucía',
    categories: 'Mexican, Desserts',
    gwRating: 3,
    yelpRating: 4.8,
    latitude: 45.5237,
    longitude: -122.6755,
    isSubscribed: true,
  },
]);

/**
 * The prices cover both zeros: 12.5 with free shipping, and a price of 0 with 2.5 for shipping.
 * `orderBeforeTime` is a string in both forms, '19' and 'ALL_DAY'. The dates have no zone at the
 * end, so a Date made from them takes them as local time.
 */
export const offers = samples<IOffer>([
  {
    id: 1,
    offerTitle: 'Chicken Korma With Rice',
    offerImageUrl: picture('curry'),
    discountedPrice: 12.5,
    shippingPrice: 0,
    businessCurrency: 'USD',
    businessName: 'Amna’s Kitchen',
    dineInStart: '2026-09-04T02:00:00.000',
    orderBeforeTime: '19',
    isWishList: true,
  },
  {
    id: 2,
    offerTitle: 'Beef Empanadas With Tomato Salsa',
    offerImageUrl: picture('empanadas'),
    discountedPrice: 0,
    shippingPrice: 2.5,
    businessCurrency: 'USD',
    businessName: 'La Mesa De Lucía',
    dineInStart: '2026-09-05T01:00:00.000',
    orderBeforeTime: 'ALL_DAY',
    isWishList: false,
    isOldMenu: true,
  },
]);

/**
 * The second record has no `metaData`, so whoever shows it must manage without a business name and
 * currency. The amount 1234.5 shows grouping and a missing second decimal, and `last4` is a string
 * because '0341' would lose its zero as a number.
 */
export const transactions = samples<ITransaction>([
  {
    description: 'Chicken Korma With Rice, Garden Salad Bowl',
    last4: '4242',
    status: 'success',
    dateAdded: '2026-09-04T02:10:00.000',
    amount: 1234.5,
    metaData: { businessName: 'Amna’s Kitchen', businessCurrency: 'CAD' },
  },
  { description: 'Pancakes', last4: '0341', status: 'failed', dateAdded: '2026-09-03T17:40:00.000', amount: 9 },
]);

/**
 * `extra` is spread last so that it wins over the defaults: with `{ type: 'add', extraValue: '…'
 * }` the type becomes 'add', and without it the rule stays a 'toggle'.
 */
const rule = (group: IHouseRule['group'], label: string, value: boolean, extra: Partial<IHouseRule> = {}) => ({
  group,
  label,
  value,
  type: 'toggle',
  ...extra,
});

/**
 * `businessRules` is a string of JSON and not an array, so the reader has to parse it. Both groups
 * hold rules that are true and rules that are false.
 */
export const kitchen = {
  name: 'Amna’s Kitchen',
  businessRules: JSON.stringify([
    rule('RULE', 'SUITABLE_FOR_CHILDREN(2-12)', true),
    rule('RULE', 'SUITABLE_FOR_INFACTS(0-2)', true),
    rule('RULE', 'PET_ALLOWED', false),
    rule('RULE', 'SMOKING_ALLOWD', false),
    rule('RULE', 'ADDITIONAL_RULES', false, { type: 'add', extraValue: 'Please take your shoes off at the door.' }),
    rule('ABOUT', 'MUST_CLIMB_STAIRS', true),
    rule('ABOUT', 'NOISY', false),
    rule('ABOUT', 'PET_IN_HOME', true),
    rule('ABOUT', 'PARKING_AVAILBILITY', true),
    rule('ABOUT', 'SURVEILIANCE_OR_RECORDING_DEVICES', false),
  ]),
};

/**
 * The bold tag is part of the sample, to show what becomes of markup in a description. The space
 * before the first closing quote keeps 'roast' and 'and' apart when the halves are joined.
 */
export const description =
  'I learned to cook from my grandmother in Lahore. <b>Everything is made the same day</b>, with spices that I roast ' +
  'and grind at home. Tell me if you like it mild: I am happy to cook it your way, and there is always more rice.';

export const photos = ['curry', 'paella', 'pie'].map((name) => ({ mediaUrl: picture(name) }));
