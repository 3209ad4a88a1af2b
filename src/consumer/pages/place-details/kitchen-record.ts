import type { IPlace } from '../../interfaces/place';

const PLACE_FIELDS = [
  'locationKey',
  'locationName',
  'address1',
  'address2',
  'city',
  'state',
  'zipCode',
  'country',
  'latitude',
  'longitude',
] as const;

/** The full record of a kitchen, at the place that was opened: the record itself tells of the kitchen's first one. */
export function atLocation(kitchen: IPlace, locations: IPlace[] | undefined, locationKey: string): IPlace {
  const location = locations?.find((place) => place.locationKey === locationKey);
  if (!location) return kitchen;
  const fields = PLACE_FIELDS.filter((field) => location[field] !== undefined).map((field) => [field, location[field]]);
  return Object.assign(kitchen, Object.fromEntries(fields));
}
