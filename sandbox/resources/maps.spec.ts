/*
 * Checks the map routes through real requests: address lookup by point, place search by text, and
 * reviews from two outside services. The answers have to be repeatable and agree with each other,
 * since a place that the search finds is fed back into the geocoder. The review tests take their
 * ids from the seeded kitchens, so a kitchen whose id has no reviews fails here.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

interface Part {
  long_name: string;
  types: string[];
}

describe('geocoder', () => {
  const address = async (lat: number, lng: number) => {
    const { body } = await sandbox.guest(`GET /maps/geocode?lat=${lat}&lng=${lng}`);
    // A point without an address has an empty result list, which leaves only the status in the
    // returned object.
    const parts: Part[] = body.results[0]?.address_components ?? [];
    // Turns the list of parts into one object keyed by the first type of each part, so {
    // long_name: 'Portland', types: ['locality', ...] } becomes locality: 'Portland'.
    return { status: body.status, ...Object.fromEntries(parts.map(({ long_name, types }) => [types[0], long_name])) };
  };

  it('names street, district, town, state, country and code, the same every time', async () => {
    const found = await address(45.5231, -122.6765);
    expect(found).toMatchObject({
      status: 'OK',
      route: expect.any(String),
      political: expect.any(String),
      locality: 'Portland',
      administrative_area_level_1: 'Oregon',
      country: 'United States',
      postal_code: '97205',
    });
    // Asks again for the same point: names that are made up must depend on the point alone, not on
    // chance or on earlier requests.
    expect(await address(45.5231, -122.6765)).toEqual(found);
  });

  it.each([
    ['the nearest town', 31.5, 74.3, { locality: 'Lahore', country: 'Pakistan' }],
    ['no street in the park', 45.509, -122.716, { locality: 'Portland', route: undefined }],
    ['nothing in the sea', 0, 0, { status: 'ZERO_RESULTS' }],
  ])('finds %s', async (_, lat, lng, expected) => {
    const found: Record<string, string> = await address(lat, lng);
    // Compares name by name, so that route: undefined also passes when the answer has no route at
    // all.
    for (const [name, value] of Object.entries(expected)) expect(found[name]).toBe(value);
  });
});

describe('place search', () => {
  const find = async (query: string) => (await sandbox.guest(`GET /maps/places?${query}`)).body.predictions;

  it('finds towns and streets, at most five, and only in the country that is asked for', async () => {
    const [first] = await find('input=portl');
    expect(first).toMatchObject({ description: 'Portland, Oregon, United States', latitude: 45.5231 });
    expect(await find('input=street')).toHaveLength(5);
    // Portland exists in the data, but under another country, so the filter has to leave nothing.
    expect(await find('input=portland&country=es')).toEqual([]);
    expect(await find('input=')).toEqual([]);
  });

  it('knows one place without a point', async () => {
    // An entry without latitude and longitude lets the app meet a place that it cannot put on a
    // map; toEqual makes sure that no point slips in.
    expect(await find('input=nowhere')).toEqual([{ id: 'nowhere', description: 'Nowhere' }]);
  });

  it('and the geocoder agree on the street', async () => {
    const [{ latitude, longitude }] = await find('input=alberta');
    const { body } = await sandbox.guest(`GET /maps/geocode?lat=${latitude}&lng=${longitude}`);
    // Index 1 relies on the order of the address parts, in which the street comes second.
    expect(body.results[0].address_components[1].long_name).toBe('NE Alberta Street');
  });
});

describe('outside reviews', () => {
  const place = async (query: string) => (await sandbox.guest(`GET /maps/api/place/details/json?${query}`)).body;

  it('come with the kitchens that carry an id', async () => {
    // Kitchens may carry one id, both or neither, so the two services are checked separately.
    for (const { googlePlaceId, yelpId } of sandbox.world.store.kitchens.all()) {
      if (googlePlaceId) expect((await place(`placeid=${googlePlaceId}&key=k`)).result.reviews).toHaveLength(2);
      if (!yelpId) continue;
      const response = await fetch(`${sandbox.origin}/v3/businesses/${yelpId}/reviews`, {
        headers: { Authorization: 'Bearer key' },
      });
      const { reviews } = (await response.json()) as { reviews: object[] };
      // The picture address must arrive with the full origin, although the route writes it with a
      // leading ~.
      expect(reviews[0]).toMatchObject({
        time_created: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
        user: { image_url: `${sandbox.origin}/cdn/people/dana.svg` },
      });
    }
  });

  it('need a key and a known id', async () => {
    expect(await place('placeid=place-102')).toEqual({ status: 'REQUEST_DENIED' });
    // The name constructor exists on every plain object, so a bare lookup by key would find
    // something; it must count as unknown, like other.
    for (const id of ['other', 'constructor']) {
      expect(await place(`placeid=${id}&key=k`)).toEqual({ status: 'NOT_FOUND' });
      expect((await sandbox.customer(`GET /v3/businesses/${id}/reviews`)).http).toBe(404);
    }
    // The id is a real one here, so only the absent Authorization header can cause the 401.
    expect((await sandbox.guest('GET /v3/businesses/home-102/reviews')).http).toBe(401);
  });
});
