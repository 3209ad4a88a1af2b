/*
 * Answers in the shapes that map and review clients expect, from local data instead of outside
 * services. The geocoder and the place search hand their query to the functions of the cities
 * module and wrap what comes back. The two review routes look up an id, refuse calls without a
 * key, and turn the same kind of stored review into two different formats. Stored reviews hold an
 * age in days, so their dates move along with the clock of the world.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { projectFolder } from '../base/project';
import { entryOf } from '../http/fields';
import { HttpError } from '../http/replies';
import { partOf, queryOf } from '../http/requests';
import { addressAt, findPlaces } from '../maps/cities';
import { homeReviews, placeReviews } from '../maps/reviews';
import { type Resource } from '../server';

/** Maps, place search and outside reviews. */
export const maps: Resource = (app, { clock }) => {
  // Counts back from the world's clock, not the system's, so a clock set by a test also moves the
  // review dates. One day is 86,400,000 ms.
  const before = (days: number) => new Date(clock.now() - days * 86_400_000);

  app.get('/maps/api/js', (_, reply) =>
    reply.type('text/javascript').send(readFileSync(join(projectFolder, 'dist/sandbox/maps.js'))),
  );

  app.get('/maps/geocode', (request) => {
    const query = queryOf(request);
    const parts = addressAt({ latitude: query.number('lat', 0), longitude: query.number('lng', 0) });
    // No address is a normal answer with its own status, not an HTTP error; results stays an array
    // so that callers can index it.
    return parts ? { status: 'OK', results: [{ address_components: parts }] } : { status: 'ZERO_RESULTS', results: [] };
  });

  app.get('/maps/places', (request) => {
    const query = queryOf(request);
    // Splitting an empty text gives [''], which filter(Boolean) turns into an empty list, meaning
    // no limit by country. 'us,es' becomes ['us', 'es'].
    const countries = query.text('country', '').split(',').filter(Boolean);
    return { predictions: findPlaces(query.text('input', ''), countries) };
  });

  app.get('/maps/api/place/details/json', (request) => {
    const query = queryOf(request);
    // Refusals of this route travel in the status field under HTTP 200, unlike the route below,
    // which answers with 401 and 404.
    if (!query.text('key', '')) return { status: 'REQUEST_DENIED' };
    const found = entryOf(placeReviews, query.text('placeid', ''));
    if (!found) return { status: 'NOT_FOUND' };
    const reviews = found.map(({ author, face, text, rating, daysAgo }) => ({
      author_name: author,
      profile_photo_url: `~/cdn/people/${face}.svg`,
      text,
      rating,
      time: Math.floor(before(daysAgo).getTime() / 1000),
    }));
    return { status: 'OK', result: { reviews } };
  });

  app.get('/v3/businesses/:id/reviews', (request) => {
    // Any key will do, but at least one character has to follow 'Bearer '.
    if (!/^Bearer ./.test(request.headers.authorization ?? '')) throw new HttpError(401, { error: 'unauthorized' });
    const id = partOf(request, 'id');
    const found = entryOf(homeReviews, id);
    if (!found) throw new HttpError(404, { error: 'not_found' });
    // Ids count from 1 within a business, as in home-102-1. The time drops its fraction and zone:
    // 2030-01-02T03:04:05.000Z becomes 2030-01-02 03:04:05.
    const reviews = found.map(({ author, face, text, rating, daysAgo }, index) => ({
      id: `${id}-${index + 1}`,
      text,
      rating,
      time_created: before(daysAgo).toISOString().slice(0, 19).replace('T', ' '),
      user: { name: author, image_url: `~/cdn/people/${face}.svg` },
    }));
    return { reviews };
  });
};
