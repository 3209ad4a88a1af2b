/*
 * Publishes the map classes as google.maps on the page and lists the living maps under
 * sandboxMaps. Pages create a TrackedMap under the name Map, which enters itself in a shared list;
 * reading sandboxMaps turns that list into plain records with the circles and markers of each map.
 */
import { Circle } from './circle';
import * as event from './events';
import { LatLng, Point, Size } from './geometry';
import { CityMap, type MapOptions } from './map';
import { Animation, Marker } from './marker';
import { Autocomplete, Geocoder } from './places';

const alive: CityMap[] = [];

class TrackedMap extends CityMap {
  constructor(element: HTMLElement, options?: MapOptions) {
    super(element, options);
    alive.push(this);
  }
}

const overlays = <T>(map: CityMap, kind: new (...values: never[]) => T) =>
  [...map.overlays].filter((overlay): overlay is typeof overlay & T => overlay instanceof kind);

const key = new URL((document.currentScript as HTMLScriptElement).src).searchParams.get('key') ?? '';
if (key.length !== 39) console.warn('The maps key should have 39 characters.');

const page = window as unknown as { google?: { maps?: object }; sandboxMaps: object[] };
// A second load keeps the classes of the first, so instanceof still fits existing objects, and
// defining the property twice would throw.
if (!page.google?.maps) {
  page.google = {
    ...page.google,
    maps: {
      Animation,
      Circle,
      Geocoder,
      LatLng,
      Map: TrackedMap,
      MapTypeId: { ROADMAP: 'roadmap', SATELLITE: 'satellite' },
      Marker,
      Point,
      Size,
      event,
      places: { Autocomplete },
    },
  };
  Object.defineProperty(page, 'sandboxMaps', {
    get: () => {
      const shown = alive.filter((map) => map.element.isConnected);
      // Emptied in place, because the list is a constant. A map whose element has left the
      // document is dropped for good at this reading.
      alive.splice(0, alive.length, ...shown);
      return shown.map((map) => ({
        element: map.element,
        map,
        circles: overlays(map, Circle),
        markers: overlays(map, Marker),
      }));
    },
  });
}
