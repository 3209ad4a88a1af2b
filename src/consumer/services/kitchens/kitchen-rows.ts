import { type Point, metersBetween } from '../../../base/distance';
import { parseJson } from '../../../base/texts';
import type { IOfferMedia } from '../../interfaces/offer';
import type { IPlace, IPlaceCategories } from '../../interfaces/place';

/** Reads what a list of kitchens shows out of the server's record. */
export function toKitchenRow(kitchen: IPlace, position: Point): IPlace {
  const photos = photosOf(kitchen);
  const profileCover = kitchen.profileCover || null;
  return Object.assign(kitchen, {
    profileCover,
    distance: metersBetween(position, kitchen),
    dineInPhotosParsed: photos,
    photo: photos[0]?.mediaUrl ?? profileCover,
    categories: categoriesOf(kitchen).join(', '),
  });
}

/** Titles of what the kitchen cooks. */
export function categoriesOf({ categoriesList }: IPlace): string[] {
  const list = typeof categoriesList === 'string' ? parseJson<IPlaceCategories>(categoriesList) : categoriesList;
  return (list?.data ?? []).map(({ categoryTitle }) => categoryTitle);
}

/** Of the dining room. */
export function photosOf({ dineInPhotos }: Pick<IPlace, 'dineInPhotos'>): IOfferMedia[] {
  const photos = parseJson<IOfferMedia[]>(dineInPhotos);
  return Array.isArray(photos) ? photos : [];
}

/** The server sends a kitchen once for each of its locations: the list keeps its place and shows the nearest one. */
export function keepNearest(held: readonly IPlace[], arrived: readonly IPlace[]): readonly IPlace[] {
  const rows = new Map(held.map((kitchen) => [kitchen.id, kitchen]));
  for (const kitchen of arrived) {
    const known = rows.get(kitchen.id);
    if (!known || kitchen.distance! < known.distance!) rows.set(kitchen.id, kitchen);
  }
  return [...rows.values()];
}
