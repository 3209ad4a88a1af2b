import { countryForE164Number, format } from './phone-numbers';

it.each([
  ['(503) 555-0123', 'us', '+15035550123'],
  ['+44 20 7946 0958', 'us', '+442079460958'],
  ['1', 'us', '+1'],
])('formats %s of %s', async (phone, country, formatted) => {
  expect(await format(phone, country)).toBe(formatted);
});

it.each([
  ['+15035550123', 'US'],
  ['+442079460958', 'GB'],
  ['5035550123', undefined],
])('finds the country of %s', async (phone, country) => {
  expect(await countryForE164Number(phone)).toBe(country);
});
