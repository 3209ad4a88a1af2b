/*
 * Answers address and place questions from a small built-in table of cities. Streets have no
 * coordinates in the table: streetsOf works them out from the order of the names, and both
 * addressAt and findPlaces rely on it, so a street found by name lies where its address is looked
 * up. Reordering a city's streets therefore moves them.
 */
import { type Point, distance } from '../http/requests';

/** The towns that the stand-in for geocoder and place search knows. */

interface City {
  name: string;
  state: string;
  country: string;
  countryCode: string;
  /**
   * Kept as text, because codes may begin with zeros, as "06000" does, or contain letters.
   */
  zipCode: string;
  latitude: number;
  longitude: number;
  /**
   * Needs at least one entry, as must the streets: the districts are dealt out by a remainder, and
   * the search for the nearest street fails on an empty list.
   */
  district: string[];
  streets: string[];
}

/**
 * Pairs are given as country name before code and latitude before longitude. Swapped values would
 * still compile, as both halves have the same type.
 */
const city = (
  name: string,
  state: string,
  [country, countryCode]: [string, string],
  zipCode: string,
  [latitude, longitude]: [number, number],
  district: string[],
  streets: string[],
): City => ({ name, state, country, countryCode, zipCode, latitude, longitude, district, streets });

const unitedStates: [string, string] = ['United States', 'US'];

const cities: City[] = [
  city(
    'Portland',
    'Oregon',
    unitedStates,
    '97205',
    [45.5231, -122.6765],
    ['Pearl District', 'Old Town', 'Goose Hollow', 'Nob Hill'],
    ['SW Morrison Street', 'NW Hoyt Street', 'W Burnside Street', 'SE Hawthorne Boulevard', 'NE Alberta Street'],
  ),
  city(
    'Seattle',
    'Washington',
    unitedStates,
    '98101',
    [47.6062, -122.3321],
    ['Belltown', 'Capitol Hill', 'Fremont'],
    ['Pine Street', 'Pike Street', 'Madison Street', 'Broadway East', 'Olive Way'],
  ),
  city(
    'Vancouver',
    'British Columbia',
    ['Canada', 'CA'],
    'V6B 1A1',
    [49.2827, -123.1207],
    ['Gastown', 'Yaletown', 'Kitsilano'],
    ['Granville Street', 'Robson Street', 'Davie Street', 'Main Street', 'Commercial Drive'],
  ),
  city(
    'Mexico City',
    'Mexico City',
    ['Mexico', 'MX'],
    '06000',
    [19.4326, -99.1332],
    ['Centro', 'Roma Norte', 'Condesa'],
    ['Avenida Juárez', 'Calle Madero', 'Calle Orizaba', 'Avenida Álvaro Obregón', 'Calle Colima'],
  ),
  city(
    'London',
    'England',
    ['United Kingdom', 'GB'],
    'EC1A 1BB',
    [51.5074, -0.1278],
    ['Soho', 'Clerkenwell', 'Shoreditch'],
    ['Old Street', 'Exmouth Market', 'Brick Lane', 'Columbia Road', 'Lamb’s Conduit Street'],
  ),
  city(
    'Madrid',
    'Community of Madrid',
    ['Spain', 'ES'],
    '28013',
    [40.4168, -3.7038],
    ['Malasaña', 'La Latina', 'Chueca'],
    ['Calle Mayor', 'Gran Vía', 'Calle de Fuencarral', 'Calle de Atocha', 'Calle del Pez'],
  ),
  city(
    'Dubai',
    'Dubai',
    ['United Arab Emirates', 'AE'],
    '00000',
    [25.2048, 55.2708],
    ['Jumeirah', 'Al Satwa', 'Deira'],
    ['Al Wasl Road', 'Jumeirah Street', 'Al Rigga Road', 'Sheikh Zayed Road', 'Al Diyafah Street'],
  ),
  city(
    'Lahore',
    'Punjab',
    ['Pakistan', 'PK'],
    '54000',
    [31.5204, 74.3587],
    ['Gulberg', 'Model Town', 'Anarkali'],
    ['Mall Road', 'Jail Road', 'Main Boulevard', 'Ferozepur Road', 'Food Street'],
  ),
  city(
    'Mumbai',
    'Maharashtra',
    ['India', 'IN'],
    '400001',
    [19.076, 72.8777],
    ['Bandra', 'Colaba', 'Dadar'],
    ['Hill Road', 'Linking Road', 'Marine Drive', 'Carter Road', 'Turner Road'],
  ),
  city(
    'Hong Kong',
    'Hong Kong Island',
    ['Hong Kong', 'HK'],
    '999077',
    [22.3193, 114.1694],
    ['Central', 'Wan Chai', 'Mong Kok'],
    ['Nathan Road', 'Queen’s Road', 'Hollywood Road', 'Temple Street', 'Lockhart Road'],
  ),
  city(
    'Tokyo',
    'Tokyo',
    ['Japan', 'JP'],
    '100-0001',
    [35.6762, 139.6503],
    ['Shibuya', 'Asakusa', 'Yanaka'],
    ['Omotesando', 'Takeshita Street', 'Chuo Street', 'Meiji Street', 'Yanaka Ginza'],
  ),
  city(
    'Sydney',
    'New South Wales',
    ['Australia', 'AU'],
    '2000',
    [-33.8688, 151.2093],
    ['Surry Hills', 'Newtown', 'The Rocks'],
    ['King Street', 'Crown Street', 'George Street', 'Oxford Street', 'Bourke Street'],
  ),
];

const kilometresPerDegree = 111.195;

/** The point so many kilometres north and east of another one. */
export function move({ latitude, longitude }: Point, north: number, east: number): Point {
  // Degrees of longitude shrink towards the poles: at latitude 60 the cosine is 0.5, so a
  // kilometre east takes twice the degrees it takes at the equator. At a pole itself the division
  // breaks down.
  const across = Math.cos((latitude * Math.PI) / 180);
  return {
    latitude: latitude + north / kilometresPerDegree,
    longitude: longitude + east / kilometresPerDegree / across,
  };
}

/** Where each street of a city lies: one further out than the other, all around the middle. */
const streetsOf = (town: City) =>
  town.streets.map((name, index) => {
    // Kilometres from the middle: 0.25 for the first street, 2.05 for the fifth.
    const away = 0.25 + index * 0.45;
    // Radians clockwise from north, about 137 degrees per street, which keeps neighbours in the
    // list apart. The first lies due north; the second, 0.7 km out, ends up about 0.52 km south
    // and 0.47 km east.
    const turn = index * 2.4;
    // Districts repeat when there are more streets than districts: with three of them, the fourth
    // street is in the first again.
    return {
      name,
      district: town.district[index % town.district.length]!,
      ...move(town, Math.cos(turn) * away, Math.sin(turn) * away),
    };
  });

function nearest<T extends Point>(point: Point, list: readonly T[]): T & { metres: number } {
  // Entries are copied, so the distance does not end up in the shared table.
  const measured = list.map((entry) => ({ ...entry, metres: distance(point, entry) }));
  // On a tie the earlier entry wins. Without a start value reduce throws on an empty list.
  return measured.reduce((best, entry) => (entry.metres < best.metres ? entry : best));
}

const park = { latitude: 45.509, longitude: -122.716 };

/** The parts of the address at a point, as the geocoder of a map service names them. */
export function addressAt(point: Point) {
  const town = nearest(point, cities);
  // Farther than 2,500 km from the nearest city there is no address. Anything closer gets one,
  // even at sea.
  if (town.metres > 2_500_000) return null;
  const street = nearest(point, streetsOf(town));
  // The short name repeats the long one unless given; only the country passes its own, such as
  // "US".
  const part = (long_name: string, types: string[], short_name = long_name) => ({ long_name, short_name, types });
  // Within 400 metres of the park the address begins with the district, so callers must cope with
  // a missing street and number.
  const inPark = distance(point, park) <= 400;
  // House numbers come from the distance to the street, so the same point keeps its number. They
  // run from 100 to 1899: 250 metres give 350, and 1,800 metres start again at 100.
  return [
    ...(inPark
      ? []
      : [part(String(100 + (Math.round(street.metres) % 1800)), ['street_number']), part(street.name, ['route'])]),
    part(street.district, ['political', 'sublocality', 'sublocality_level_1']),
    part(town.name, ['locality', 'political']),
    part(town.state, ['administrative_area_level_1', 'political']),
    part(town.country, ['country', 'political'], town.countryCode),
    part(town.zipCode, ['postal_code']),
  ];
}

/**
 * The coordinates are optional because the entry "nowhere" has none.
 */
interface Prediction extends Partial<Point> {
  id: string;
  description: string;
}

/** Cities and streets whose name contains the text; lower-case country codes narrow them. */
export function findPlaces(text: string, countries: string[]): Prediction[] {
  const wanted = text.trim().toLowerCase();
  if (!wanted) return [];
  // A fixed word that yields a place without coordinates. It is answered before the countries are
  // looked at, so no restriction hides it.
  if (wanted === 'nowhere') return [{ id: 'nowhere', description: 'Nowhere' }];
  // An empty list of countries lets all cities through.
  const towns = cities.filter((town) => !countries.length || countries.includes(town.countryCode.toLowerCase()));
  const all = towns.flatMap((town) => {
    const end = `${town.name}, ${town.state}, ${town.country}`;
    const { latitude, longitude } = town;
    // The city stands before its streets, and the stable sort below keeps that order among equals.
    return [
      { id: `${town.countryCode}-${town.name}`, description: end, latitude, longitude },
      ...streetsOf(town).map((street) => ({
        id: `${town.countryCode}-${town.name}-${street.name}`,
        description: `${street.name}, ${end}`,
        latitude: street.latitude,
        longitude: street.longitude,
      })),
    ];
  });
  // The description includes state and country, so "oregon" finds Portland and its five streets,
  // of which the last is then cut off.
  const found = all.filter(({ description }) => description.toLowerCase().includes(wanted));
  // 0 for a description that begins with the text, 1 for the others, which puts the beginnings
  // first. "king" thus lists King Street in Sydney before London, which matches only through
  // "United Kingdom".
  const starts = ({ description }: Prediction) => Number(!description.toLowerCase().startsWith(wanted));
  return found.sort((a, b) => starts(a) - starts(b)).slice(0, 5);
}
