import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GoogleService } from './google.service';

describe('geocode', () => {
  const point = { latitude: 45.5, longitude: -122.6 };
  const answer = (results: object[] | null, status: string) => {
    const geocode = (_request: object, done: (results: object[] | null, status: string) => void) =>
      done(results, status);
    vi.stubGlobal('google', {
      maps: {
        Geocoder: vi.fn(
          class {
            geocode = geocode;
          },
        ),
      },
    });
    return TestBed.inject(GoogleService).geocode(point);
  };

  beforeEach(() => TestBed.configureTestingModule({ providers: [provideHttpClient()] }));
  afterEach(() => vi.unstubAllGlobals());

  it('reads the address from the first result', async () => {
    const component = (long_name: string, ...types: string[]) => ({ long_name, types });
    const address_components = [
      component('12', 'street_number'),
      component('Oak Street', 'route'),
      component('Midtown', 'political', 'neighborhood'),
      component('Portland', 'locality', 'political'),
      component('Oregon', 'administrative_area_level_1', 'political'),
      component('United States', 'country', 'political'),
      component('97204', 'postal_code'),
    ];
    expect(
      await answer([{ address_components }, { address_components: [component('Rome', 'locality')] }], 'OK'),
    ).toEqual({
      status: 'OK',
      data: {
        address1: 'Oak Street',
        address2: 'Midtown',
        city: 'Portland',
        state: 'Oregon',
        zipCode: '97204',
        country: 'United States',
      },
    });
  });

  it('reports a point without an address', async () => {
    expect(await answer([], 'ZERO_RESULTS')).toEqual({ status: 'ERROR', data: null });
  });

  it('rejects without the maps script', async () => {
    await expect(TestBed.inject(GoogleService).geocode(point)).rejects.toThrow();
  });
});

it('gives the details of a place that Google knows, and no reason for another', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const service = TestBed.inject(GoogleService);
  const answer = (body: object) => {
    const request = ({ url, params }: { url: string; params: { get(name: string): string | null } }) =>
      url.endsWith('/maps/api/place/details/json') && params.get('placeid') === 'a+b/c';
    TestBed.inject(HttpTestingController).expectOne(request).flush(body);
  };

  const known = service.placeDetails('a+b/c');
  const details = { status: 'OK', result: { reviews: [] } };
  answer(details);
  expect(await known).toEqual(details);

  const unknown = service.placeDetails('a+b/c');
  answer({ status: 'NOT_FOUND' });
  await expect(unknown).rejects.toBeUndefined();
});
