/*
 * Checks the way from a stored kitchen to the host's form and back to what is sent. Units are
 * converted in both directions: the record has metres and minor units of the currency, the form
 * kilometres and whole units. The later tests look at updates, where only fields that differ from
 * an earlier form replace those of the stored kitchen. The last table lets two phones change the
 * same kitchen and checks whose values are sent.
 */
import type { IBusiness } from '../../consumer/interfaces/business';
import type { ICategory } from '../../consumer/interfaces/category';
import type { ICurrency } from '../../consumer/interfaces/currency';
import { emptyUser } from '../../consumer/interfaces/default-user';
import { changesOf, currencyAt, formOf, isCurrencyChanged, newForm, newKitchen } from './kitchen-form';

const currency = (currencyCode: string, country: string, countryCode: string, isZeroDecimal = false) =>
  ({ currencyCode, country, countryCode, isZeroDecimal }) as ICurrency;
const currencies = [
  currency('USD', 'United States', 'US'),
  currency('EUR', 'Spain', 'ES'),
  currency('JPY', 'Japan', 'JP', true),
];
const categories = (...ids: number[]) => ids.map((id) => ({ id }) as ICategory);
/**
 * Holds just the fields these tests need. A fee of 250 is 2.50 dollars in the form, and a radius
 * of 3000 is 3 kilometres.
 */
const kitchen = (fields: Partial<IBusiness> = {}) =>
  ({
    id: 101,
    businessName: 'Second',
    businessCurrency: 'USD',
    categories: categories(1, 23),
    deliveryFee: 250,
    deliveryRadius: 3000,
    businessRules: '[]',
    managerEmail: 'host@example.com',
    pendingOrders: 2,
    workingHours: '{}',
    seatingCapacity: 8,
    dineInPhotos: '{}',
    ...fields,
  }) as IBusiness;

it('gives everything back as it was when nothing is changed', () => {
  // The rules must not be empty here, since formOf replaces an empty list with the default ones.
  const stored = kitchen({ latitude: 45.5, longitude: -122.6, city: 'Portland', businessRules: '[{"id":13}]' });
  const changes = changesOf(stored, formOf(stored, currencies));
  // These two are in the stored record but are not the host's to edit, so they are taken out of
  // what is expected.
  const { managerEmail, pendingOrders, ...sent } = stored as IBusiness & { managerEmail: string };
  expect([managerEmail, pendingOrders]).toEqual(['host@example.com', 2]);
  expect(changes).toMatchObject({ ...sent, categories: [1, 23], isCategoryUpdated: false });
  // One check for each field: a negated arrayContaining with both names would already pass if just
  // one of them was missing.
  expect(Object.keys(changes)).not.toEqual(expect.arrayContaining(['managerEmail']));
  expect(Object.keys(changes)).not.toEqual(expect.arrayContaining(['pendingOrders']));

  const withoutRange = kitchen({ deliveryRadius: 0 }); // its form shows the usual one
  // Form and baseline both turn 0 into 5000, so no change is found, and the number comes from the
  // fallback in changesOf.
  expect(changesOf(withoutRange, formOf(withoutRange, currencies)).deliveryRadius).toBe(5000);
});

// In floating point 2.3 times 100 is slightly less than 230, so the product has to be rounded. The
// yen has no minor unit and is sent as it is.
it.each([
  { currencyCode: 'USD', fee: 2.3, sent: 230 },
  { currencyCode: 'JPY', fee: 500, sent: 500 },
  { currencyCode: 'USD', fee: 0, sent: 0 },
])('sends a fee of $fee $currencyCode as $sent, again and again', ({ currencyCode, fee, sent }) => {
  const selectedCurrency = currencies.find((row) => row.currencyCode === currencyCode);
  // newKitchen reads the position without a check, so a form without one would throw.
  const position = { latitude: 0, longitude: 0 };
  const form = { ...newForm('Amna'), position, selectedCurrency, deliveryFee: fee, deliveryRadius: 2.5 };
  // If newKitchen wrote the converted numbers back into the form, the second attempt would send
  // 23000 instead of 230.
  for (const attempt of [1, 2]) {
    const record = newKitchen(form, emptyUser(), 'serial', 'cover');
    expect(record, `attempt ${attempt}`).toMatchObject({ deliveryFee: sent, deliveryRadius: 2500 });
  }
  const stored = kitchen({ businessCurrency: currencyCode, deliveryFee: sent });
  expect(formOf(stored, currencies).deliveryFee).toBe(fee);
});

// Order doesn't matter, so 23 and 1 are no change. 12 and 3 have the same digits in a row as 1 and
// 23, which a comparison of joined text without separators would take for equal.
it.each([
  { chosen: [23, 1], changed: false },
  { chosen: [12, 3], changed: true },
  { chosen: [1], changed: true },
  { chosen: [1, 23, 4], changed: true },
])('compares the categories $chosen with 1 and 23', ({ chosen, changed }) => {
  const form = { ...formOf(kitchen(), currencies), kitchenCats: categories(...chosen) };
  expect(changesOf(kitchen(), form).isCategoryUpdated).toBe(changed);
});

it('keeps a currency that the table lacks', () => {
  const stored = kitchen({ businessCurrency: 'XAF' });
  // No row matches, so selectedCurrency stays undefined and the stored code is used in its place.
  const form = formOf(stored, currencies);
  expect(changesOf(stored, form).businessCurrency).toBe('XAF');
  expect(isCurrencyChanged(stored, form)).toBe(false);
  expect(isCurrencyChanged(stored, { ...form, selectedCurrency: currencies[1] })).toBe(true);
});

// Case is ignored. If the place and the user's country match different rows, the later row wins,
// whichever of the two it matched: "jp" gives JPY, but "us" still gives EUR.
it.each([
  { country: 'SPAIN', user: 'xx', code: 'EUR' },
  { country: 'Spain', user: 'jp', code: 'JPY' },
  { country: 'Spain', user: 'us', code: 'EUR' },
  { country: '', user: null, code: undefined },
])('finds the currency of "$country" for a user from $user', ({ country, user, code }) => {
  // The added row has neither country nor code, and it must not match an empty country or a
  // missing user code.
  const rows = [...currencies, { currencyCode: 'XXX' } as ICurrency];
  expect(currencyAt(country, user, rows)?.currencyCode).toBe(code);
});

it('sends the seats, the cover and the photos that the host left', () => {
  const photo = (name: string) => ({ mediaType: 'image', mediaUrl: `cdn/${name}.jpg`, mimeType: 'jpeg' });
  const stored = kitchen({ dineInPhotos: JSON.stringify([photo('a'), photo('b')]), profileCover: 'cdn/old.jpg' });
  const form = formOf(stored, currencies);
  expect(changesOf(stored, form)).toMatchObject({ dineInPhotos: stored.dineInPhotos, profileCover: 'cdn/old.jpg' });

  // Changing this form is harmless to the comparison, as changesOf makes its own baseline from the
  // stored kitchen. Photos are matched by URL, and those left are sent as they were stored.
  form.photos.shift();
  form.profileCover = 'cdn/new.jpg';
  form.seatingOptions = [{ value: 'other', customValue: '12', isSelected: true }];
  const dineInPhotos = JSON.stringify([photo('b')]);
  expect(changesOf(stored, form)).toMatchObject({ dineInPhotos, profileCover: 'cdn/new.jpg', seatingCapacity: 12 });
});

const address = { address1: 'Main St 1', city: 'Portland', latitude: 45.5, longitude: -122.6 };
// Each case gives the other phone's changes in "there" and this host's in "here". Address fields
// count as one unit, and so do pickup and delivery: a change to one field sends the whole unit
// from this form. That is why Door 3 goes out with Main St 1 and not with Oak St 2.
it.each([
  {
    case: 'leaves what only the other has changed',
    there: { cashOnDeliveryActive: false, deliveryFee: 450, address2: null, categories: categories(1, 23, 4) },
    here: { customName: 'Ours' },
    sent: {
      businessName: 'Ours',
      cashOnDeliveryActive: false,
      deliveryFee: 450,
      address2: null,
      categories: [1, 23, 4],
    },
  },
  {
    case: 'goes before the other',
    there: { businessName: 'Theirs', categories: categories(1, 4) },
    here: { customName: 'Ours', kitchenCats: categories(23) },
    sent: { businessName: 'Ours', categories: [23], isCategoryUpdated: true },
  },
  {
    case: 'never turns off both pickup and delivery',
    there: { pickupActive: false },
    here: { deliveryActive: false },
    sent: { pickupActive: true, deliveryActive: false },
  },
  {
    case: 'never mixes two addresses',
    there: { address1: 'Oak St 2', city: 'Salem', latitude: 44.9, longitude: -123 },
    here: { address2: 'Door 3' },
    sent: { ...address, address2: 'Door 3' },
  },
])('a change that meets one of another phone $case', ({ there, here, sent }) => {
  const opened = kitchen({ ...address, pickupActive: true, deliveryActive: true, cashOnDeliveryActive: true });
  const form = formOf(opened, currencies);
  const latest = { ...opened, ...there } as IBusiness;
  // The form as it was opened is the baseline. Compared with the latest kitchen instead, each
  // change from the other phone would look like one made here and be overwritten with old values.
  expect(changesOf(latest, { ...form, ...here }, [form])).toMatchObject(sent);
});
