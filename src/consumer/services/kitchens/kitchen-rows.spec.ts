/*
 * Checks how kitchens that come once per location are merged into one row each, and which photo,
 * categories and distance a row gets from the server's record.
 */
import type { IPlace } from '../../interfaces/place';
import { keepNearest, toKitchenRow } from './kitchen-rows';

const kitchen = (fields: Partial<IPlace>) => ({ profileCover: '', dineInPhotos: null, ...fields }) as IPlace;

it('keeps each kitchen at its place in the list, with its nearest location', () => {
  const [far, other, near, same] = [
    { id: 1, distance: 900 },
    { id: 2, distance: 10 },
    { id: 1, distance: 300 },
    { id: 1, distance: 300 },
  ].map(kitchen);
  // The row at 300 replaces the one at 900 but stays ahead of `other`, as a `Map` keeps a key's
  // first position.
  expect(keepNearest([far], [other, near, same])).toEqual([near, other]);
  // At equal distances the row already held stays, hence `toBe` and not `toEqual`.
  expect(keepNearest([far], [near, same])[0]).toBe(near);
  expect(keepNearest([near], [far])).toEqual([near]);
});

it.each([
  [{ dineInPhotos: '[{"mediaUrl":"room"}]', profileCover: 'cover' }, 'room'],
  [{ dineInPhotos: '[]', profileCover: 'cover' }, 'cover'],
  [{ dineInPhotos: null, profileCover: '' }, null],
  [{ dineInPhotos: '[{', profileCover: 'cover' }, 'cover'],
])('shows for %j the photo %s', (fields, photo) => {
  const categoriesList = '{"data":[{"categoryTitle":"Soups"},{"categoryTitle":"Asian"}]}';
  const row = toKitchenRow(kitchen({ ...fields, categoriesList, latitude: 0, longitude: 1 }), {
    latitude: 0,
    longitude: 0,
  });
  // One degree along the equator, in meters: 6,371,000 × π / 180 ≈ 111,195.
  expect(row).toMatchObject({ photo, categories: 'Soups, Asian', distance: 111195 });
});
