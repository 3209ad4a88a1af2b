/**
 * Holds the value types of the map and converts between degrees and flat world units. Places may
 * arrive as plain literals; toLatLng turns them into LatLng objects, whose coordinates cannot
 * change afterwards. The two directions of the projection must stay inverse to each other, because
 * dragging and zooming go there and back.
 */
export class Point {
  constructor(
    public x: number,
    public y: number,
  ) {}
}

export class Size {
  constructor(
    public width: number,
    public height: number,
  ) {}
}

export interface LatLngLiteral {
  lat: number;
  lng: number;
}

export class LatLng {
  readonly #lat: number;
  readonly #lng: number;

  constructor(lat: number, lng: number) {
    this.#lat = Number(lat);
    this.#lng = Number(lng);
  }

  lat(): number {
    return this.#lat;
  }

  lng(): number {
    return this.#lng;
  }

  toJSON(): LatLngLiteral {
    return { lat: this.#lat, lng: this.#lng };
  }
}

export function toLatLng(point: LatLng | LatLngLiteral): LatLng {
  return point instanceof LatLng ? point : new LatLng(point.lat, point.lng);
}

const farthestNorth = 85.05112878;
const radians = Math.PI / 180;

/** Mercator: the world is 256 units wide at zoom 0, y grows southwards. */
export const projection = {
  fromLatLngToPoint(place: LatLng | LatLngLiteral): Point {
    const { lat, lng } = toLatLng(place).toJSON();
    // At a pole the sine would reach 1 or -1 and the logarithm infinity, so latitudes stop at the
    // edge of the square.
    const sine = Math.sin(Math.max(-farthestNorth, Math.min(farthestNorth, lat)) * radians);
    return new Point((lng / 360 + 0.5) * 256, (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * 256);
  },

  fromPointToLatLng({ x, y }: Point): LatLng {
    const lat = (2 * Math.atan(Math.exp((0.5 - y / 256) * 2 * Math.PI)) - Math.PI / 2) / radians;
    // The double remainder wraps negative x too: -4 counts as 252 and gives longitude 174.375.
    return new LatLng(lat, ((((x / 256) % 1) + 1) % 1) * 360 - 180);
  },
};

const equator = 40_075_016.686;

/** How many world units a length in metres takes at a latitude. */
export function metresToUnits(metres: number, latitude: number): number {
  // At latitude 60 the cosine halves the divisor, so lengths double.
  return (metres / (equator * Math.cos(latitude * radians))) * 256;
}
